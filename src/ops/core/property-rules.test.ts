/*
 * Checks the two decisions that `OpsProvider` rests on: which property is open, and which status
 * follows from both readings and the choice. Plain objects stand for the readings, so neither a
 * query client nor the phone's storage is needed.
 */
import { AxiosError, type AxiosResponse } from 'axios';
import { currentProperty, opsStatus } from './property-rules';
import type { OpsContext, OpsProperty } from './records/property';

const property = (propertyId: string): OpsProperty => ({
  propertyId,
  name: propertyId,
  role: 'owner',
  organizationId: 'o',
});
const [a, b] = [property('a'), property('b')];
const contextOf = (propertyId: string): OpsContext => ({
  propertyId,
  role: 'owner',
  permissions: [],
  businessDate: '2026-01-11',
});
/**
 * Without a status the error carries no response, as when the server can't be reached; that must
 * give 'error', not a refusal.
 */
const failed = (status?: number) =>
  new AxiosError('no', undefined, undefined, undefined, status ? ({ status } as AxiosResponse) : undefined);

const none = { storedId: null, pickedId: null };

// The last two rows differ only in `pickedId`: the missing 'x' gives way to 'a' when merely
// stored, but leaves nothing open when picked.
test.each([
  ['nothing is open before the phone was asked', [a], null, null],
  ['the only property opens unasked', [a], none, 'a'],
  ['several are to choose from', [a, b], none, null],
  ['the stored one opens', [a, b], { storedId: 'b', pickedId: null }, 'b'],
  ['a stored one that is gone gives way to the only one', [a], { storedId: 'x', pickedId: null }, 'a'],
  ['a picked one that is gone is not replaced', [a], { storedId: 'x', pickedId: 'x' }, null],
])('%s', (_, list, choice, expected) => {
  expect(currentProperty(list, choice)?.propertyId ?? null).toBe(expected);
});

const list = (data: OpsProperty[] | undefined, error: Error | null = null) => ({ data, error });
const context = (data?: OpsContext, error: Error | null = null) => ({ data, error });

// A 404 means 'unavailable' on the list but 'choose' on the context. Errors count even beside
// earlier data, and a context of 'b' while 'a' is open is still 'loading', so the rights of one
// property don't open another.
test.each([
  ['unavailable', list(undefined, failed(404)), none, context()],
  ['error', list(undefined, failed(500)), none, context()],
  ['error', list([a], failed()), none, context(contextOf('a'))],
  ['loading', list(undefined), none, context()],
  ['loading', list([a]), null, context()],
  ['no-properties', list([]), none, context()],
  ['choose', list([a, b]), none, context()],
  ['choose', list([a]), none, context(contextOf('a'), failed(403))],
  ['choose', list([a]), none, context(undefined, failed(404))],
  ['error', list([a]), none, context(contextOf('a'), failed())],
  ['loading', list([a]), none, context()],
  ['loading', list([a]), none, context(contextOf('b'))],
  ['ready', list([a]), none, context(contextOf('a'))],
] as const)('the status is %s (%#)', (expected, properties, choice, access) => {
  expect(opsStatus(properties, choice, access)).toBe(expected);
});
