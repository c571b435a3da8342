/**
 * What a check or a payload builder gives: the value to send, or the text that the screen shows unchanged, with the entry
 * that it is about, which the form then brings into sight.
 */
export type BuildResult<Value> = { ok: true; value: Value } | { ok: false; error: string; field?: string };

export const refused = (error: string, field?: string) => ({ ok: false, error, field }) as const;

/** What the builder of a body that holds only changes says when the record is already as the form has it. */
export const NOTHING_CHANGED = 'Nothing has changed.';
