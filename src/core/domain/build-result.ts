/** What a check or a payload builder gives: the value to send, or the text that the screen shows unchanged. */
export type BuildResult<Value> = { ok: true; value: Value } | { ok: false; error: string };

export const refused = (error: string) => ({ ok: false, error }) as const;
