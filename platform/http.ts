import type { Context } from 'hono';

/** Thrown by any handler; answered as the platform's failure envelope. */
export class Failure extends Error {
  constructor(
    readonly status: 400 | 401 | 403 | 404 | 409 | 410 | 413 | 422 | 429 | 500 | 503,
    message: string,
  ) {
    super(message);
  }
}

/** Every successful reply is an envelope whose `data` holds the result. */
export function ok(c: Context, data: unknown = null, status: 200 | 201 = 200) {
  return c.json({ data }, status);
}

export async function body(c: Context): Promise<Record<string, unknown>> {
  const parsed: unknown = await c.req.json().catch(() => ({}));
  return typeof parsed === 'object' && parsed !== null && !Array.isArray(parsed)
    ? (parsed as Record<string, unknown>)
    : {};
}

/** A member of a body as trimmed text; empty when it is missing or no text. */
export const text = (value: unknown): string => (typeof value === 'string' ? value.trim() : '');
