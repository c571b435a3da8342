import { AxiosError, AxiosHeaders, type AxiosResponse } from 'axios';
import type { PagedList } from './api-client';

// A platform leaves out what it doesn't have, or sends `null` for it. Services complete each reply as it arrives, so that
// no screen has to think of it.

type IsPlain<Value> = Value extends readonly unknown[] | object ? false : true;

/** What stands for nothing: a text's '', a list's [], or what its items and inner records may lack. */
type Blank<Value> = Value extends readonly (infer Item)[]
  ? [] | (Item extends object ? [Gaps<Item>] : never)
  : Value extends string
    ? ''
    : Value extends object
      ? Gaps<Value>
      : never;

/** The lists and inner records that the type promises. */
type Promised<Data> = {
  [Name in keyof Data]-?: undefined extends Data[Name]
    ? never
    : null extends Data[Name]
      ? never
      : IsPlain<Data[Name]> extends true
        ? never
        : Name;
}[keyof Data];

/**
 * What replies may lack of a record, beside its type: `const menuGaps: Gaps<OutletMenu> = { outlet: outletGaps,
 * categories: [categoryGaps], uncategorized: [dishGaps] }`. Lists and inner records that the type promises have to be
 * named, texts may be. What is not named stays as it came: numbers, dates, choices, and `null` where it has a meaning.
 */
export type Gaps<Data> = { [Name in Promised<Data>]: Blank<Data[Name]> } & {
  [Name in keyof Data]?: Blank<NonNullable<Data[Name]>>;
};

/** A record as the platform may send it, and as a test writes it down. */
export type Sent<Data> = Data extends readonly (infer Item)[]
  ? Sent<Item>[]
  : Data extends object
    ? { [Name in keyof Data]?: Sent<Data[Name]> | null }
    : Data;

type Fields = Record<string, unknown>;

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function filled(value: unknown, blank: unknown): unknown {
  if (blank === '') return value ?? '';
  if (!Array.isArray(blank)) return completed(isRecord(value) ? value : {}, blank as object);
  const list: unknown[] = Array.isArray(value) ? value : [];
  const [item] = blank as object[];
  return item ? list.filter(isRecord).map((one) => completed(one, item)) : list;
}

function completed(record: Fields, gaps: object): Fields {
  const parts = Object.entries(gaps).map(([name, blank]) => [name, filled(record[name], blank)]);
  return { ...record, ...Object.fromEntries(parts) };
}

/** A record that isn't there is one that was not found, whatever the status of the reply. */
function notFound(): AxiosError {
  const config = { headers: new AxiosHeaders() };
  const response: AxiosResponse = { status: 404, statusText: '', data: {}, headers: {}, config };
  return new AxiosError('Not found', AxiosError.ERR_BAD_REQUEST, config, null, response);
}

export function recordOf<Data extends object>(data: Data | null | undefined, gaps: Gaps<Data>): Data {
  if (!isRecord(data)) throw notFound();
  return completed(data, gaps) as Data;
}

/**
 * The record that the platform has just made. A reply without it was cut short on its way: whether it was made is as
 * unknown as without any reply.
 */
export function madeRecordOf<Data extends { id: string }>(
  data: Data | null | undefined,
  gaps: Gaps<Data>,
): Data {
  if (!isRecord(data) || !data.id) throw new AxiosError('Network Error', AxiosError.ERR_NETWORK);
  return completed(data, gaps) as Data;
}

/** A list reply; anything that is not a list counts as an empty one, and what is no record is left out. */
export function listOf<Item>(data: Item[] | null | undefined, gaps?: Gaps<Item>): Item[] {
  return filled(data, gaps ? [gaps] : []) as Item[];
}

/** A list that some replies wrap once more in `data`. */
export function nestedListOf<Item>(
  data: Item[] | { data?: Item[] } | null | undefined,
  gaps?: Gaps<Item>,
): Item[] {
  return listOf(Array.isArray(data) ? data : data?.data, gaps);
}

/** The platform's own page, or a bare list as the only page. */
export function pageOf<Item>(
  data: Item[] | Partial<PagedList<Item>> | null | undefined,
  asked: { page?: number; limit?: number },
  defaultLimit: number,
  gaps?: Gaps<Item>,
): PagedList<Item> {
  const items = nestedListOf(data, gaps);
  const { page, limit, total, totalPages } = Array.isArray(data) || !data ? {} : data;
  const size = limit ?? (asked.limit || defaultLimit);
  return {
    data: items,
    total: total ?? items.length,
    page: page ?? (asked.page || 1),
    limit: size,
    totalPages: totalPages ?? Math.max(1, Math.ceil((total ?? items.length) / size)),
  };
}
