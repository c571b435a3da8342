import { hashKey } from '@tanstack/react-query';

type Fields = Record<string, unknown>;

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const isSame = (one: unknown, other: unknown) =>
  Object.is(one, other) || hashKey([one]) === hashKey([other]);

/**
 * `mine`, which was `before` when it was edited, for a server that holds `now` by then. Of a record each field is merged
 * by itself, of a list each item: what others have changed beside mine stays.
 */
export function mergeEdits(before: unknown, mine: unknown, now: unknown): unknown {
  if (isSame(before, now)) return mine;
  if (isSame(mine, before) || isSame(mine, now)) return now;
  if (isRecord(mine) && isRecord(now)) {
    const old = isRecord(before) ? before : {};
    const names = Object.keys({ ...now, ...mine });
    return Object.fromEntries(names.map((name) => [name, mergeEdits(old[name], mine[name], now[name])]));
  }
  if (Array.isArray(mine) && Array.isArray(now)) {
    return mergeLists(Array.isArray(before) ? before : [], mine, now);
  }
  return mine;
}

function mergeLists(before: unknown[], mine: unknown[], now: unknown[]): unknown[] {
  // Two of one name can't be told apart.
  if ([before, mine, now].some(hasTwins)) return mine;
  const find = (list: unknown[], item: unknown) => list.find((other) => isOne(item, other));
  return [
    ...now.flatMap((item) => {
      const own = find(mine, item);
      if (own !== undefined) return [mergeEdits(find(before, item), own, item)];
      return find(before, item) === undefined ? [item] : [];
    }),
    ...mine.filter((item) => find(before, item) === undefined && find(now, item) === undefined),
  ];
}

/** What an item is known by among its like, while it has no id. */
const labelOf = ({ key, type, code, name }: Fields) => String(key ?? type ?? code ?? name).trim();

function isOne(one: unknown, other: unknown): boolean {
  if (!isRecord(one) || !isRecord(other)) return one === other;
  return one.id && other.id ? one.id === other.id : labelOf(one) === labelOf(other);
}

const hasTwins = (list: unknown[]) =>
  list.some((item, index) => list.slice(index + 1).some((other) => isOne(item, other)));
