import type { Context } from 'hono';
import { z } from 'zod';

/** Thrown by any handler; answered as the platform's failure envelope. */
export class Failure extends Error {
  constructor(
    readonly status: 400 | 401 | 403 | 404 | 409 | 410 | 413 | 422 | 429 | 500 | 503,
    message: string,
  ) {
    super(message);
  }
}

/** In a path: a record's id and no other word, so that "/hotels/my-hotels" may be added before or after it. */
export const ID = ':id{[0-9A-Fa-f-]{36}}';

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

/** What a request holds, as the schema has it; anything else is refused with the schema's words. */
export function read<Output>(schema: z.ZodType<Output>, input: unknown): Output {
  const result = schema.safeParse(input);
  if (result.success) return result.data;
  const [issue] = result.error.issues;
  // The schema's own words don't say which member they are about.
  const where = issue?.message.startsWith('Invalid') ? `${issue.path.join('.')}: ` : '';
  throw new Failure(400, `${where}${issue?.message}`);
}

export function withId<Item extends { id: string }>(items: Item[], id: string, what: string): Item {
  const item = items.find((one) => one.id === id);
  if (!item) throw new Failure(404, `${what} not found.`);
  return item;
}

/** One page of a list, by the request's `page` and `limit`. */
export function pageOf<Item>(c: Context, items: Item[], { usual = 20, most = 100 } = {}) {
  const { page, limit } = read(
    z.object({
      page: z.coerce.number().int().min(1).default(1),
      limit: z.coerce.number().int().min(1).max(most).default(usual),
    }),
    c.req.query(),
  );
  return {
    data: items.slice((page - 1) * limit, page * limit),
    total: items.length,
    page,
    limit,
    totalPages: Math.ceil(items.length / limit),
  };
}
