/** What every record has by its nature. All else can be missing from a reply. */
const PROMISED =
  /^(id|data|total|page|limit|totalPages|status|role|type|name|title|currency|number|date)$|Id$|Number$|Reference$|Date$|At$|Name$|Status$/;

type Json = null | boolean | number | string | Json[] | { [name: string]: Json };

/** A reply without its inner lists and records, and without the texts and numbers that nobody promises. */
export function withGaps(reply: Json, gap: 'absent' | null, depth = 0): Json {
  if (Array.isArray(reply)) return reply.map((item) => withGaps(item, gap, depth));
  if (reply === null || typeof reply !== 'object') return reply;
  const members = Object.entries(reply).flatMap(([name, value]): [string, Json][] => {
    // The envelope, and the record or list in it.
    if (depth === 0 || (depth === 1 && name === 'data')) return [[name, withGaps(value, gap, depth + 1)]];
    if (PROMISED.test(name) && (value === null || typeof value !== 'object')) return [[name, value]];
    return gap === null ? [[name, null]] : [];
  });
  return Object.fromEntries(members);
}
