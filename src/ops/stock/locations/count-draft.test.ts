import { addToDraft } from '@/core/device/drafts';
import { authStorage } from '@/core/session/storage';
import { countDraft, draftFrom } from './count-draft';

const TODAY = '2026-01-11';
const STORE = 'store';
const begun = { businessDate: TODAY, locationId: STORE, notes: '', sent: null };
const textOf = (...changes: object[]) => changes.map((change) => `\n${JSON.stringify(change)}`).join('');

test('the last of each figure counts, also when the business day was closed during the counting', () => {
  const text = textOf(
    { counts: { milk: '1' } },
    { ...begun, businessDate: '2026-01-10' },
    { counts: { milk: '12' } },
    { counts: { ghee: '0' } },
    begun,
  );
  expect(draftFrom(text, TODAY)).toEqual({
    locationId: STORE,
    counts: { milk: '12', ghee: '0' },
    notes: '',
    sent: null,
  });
});

const milk = { counts: { milk: '1' } };
test('a line that was cut off when the app ended costs no other figure, before or after it', () => {
  addToDraft('asha', 'stock-take-haveli', textOf(begun, milk) + '\n{"counts":{"ghee":"4');
  const draft = countDraft('asha', 'haveli');
  expect(draft.restore(TODAY, [STORE])?.counts).toEqual({ milk: '1' });
  draft.add({ counts: { rice: '7' } });
  expect(draft.restore(TODAY, [STORE])?.counts).toEqual({ milk: '1', rice: '7' });
  draft.drop();
});

test.each([
  ['nothing', ''],
  ['what was typed yesterday', textOf(milk, { ...begun, businessDate: '2026-01-10' })],
  ['figures without their place', textOf(milk)],
  ['figures that were taken back', textOf(begun, milk, { counts: { milk: ' ' } })],
  ['another shape', textOf(begun, { counts: { milk: 1 } })],
  ['a request without its key', textOf(begun, milk, { sent: { lines: [] } })],
  ['no record at all', 'null\n7\n'],
])('%s gives no stock take', (_, text) => {
  expect(draftFrom(text, TODAY)).toBeNull();
});

test('a stock take is there for whoever typed it, until they sign out or somebody else signs in', async () => {
  const signIn = (userId: string) =>
    authStorage.saveAuthData({ accessToken: 'a', refreshToken: 'r', userId });
  const type = () => addToDraft('asha', 'stock-take-haveli', textOf(begun, milk));
  const restored = (userId: string) => countDraft(userId, 'haveli').restore(TODAY, [STORE])?.counts;

  await signIn('asha');
  type();
  expect(restored('ravi')).toBeUndefined();
  // Her session has expired.
  await authStorage.clearAuthData();
  await signIn('asha');
  expect(restored('asha')).toEqual({ milk: '1' });

  await signIn('ravi');
  expect(restored('asha')).toBeUndefined();
  type();
  await authStorage.takeAuthData();
  expect(restored('asha')).toBeUndefined();

  type();
  expect(countDraft('asha', 'haveli').restore(TODAY, ['kitchen'])).toBeNull();
  expect(restored('asha')).toBeUndefined();
});
