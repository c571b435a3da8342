/*
 * Runs the rules of the stay screens on plain literals, with no server and no mocks. Each rule is
 * given only the fields it reads. The expectations fix the order of the tabs, the smallest balance
 * that counts and the shape of a request.
 */
import { buildRequest, hasBalance, hasCheckedOut, requestStatusLabel, stayTabs } from './stay-rules';

test.each([
  [{}, ['home']],
  [{ ordering: true, bill: true, expressCheckout: true }, ['home', 'order', 'bill']],
  [{ bill: true, requests: true, ordering: false }, ['home', 'requests', 'bill']],
])('a stay with %j has the tabs %j', (features, tabs) => {
  expect(stayTabs({ features })).toEqual(tabs);
});

test('a guest who has still to arrive has not checked out', () => {
  expect(['post_stay', 'in_house', 'pre_arrival'].map((mode) => hasCheckedOut({ mode }))).toEqual([
    true,
    false,
    false,
  ]);
});

test('less than a paisa is no balance', () => {
  const owes = (balance: number | string) =>
    hasBalance({ folio: { balance, folioNumber: 'F1', currency: 'INR', charges: 0, credits: 0 } });
  // The bound itself is excluded, so 0.009 owes nothing; '0.01' shows that an amount may come as
  // text.
  expect([0.009, '0.01', -5].map(owes)).toEqual([false, true, false]);
  expect(hasBalance({ folio: null })).toBe(false);
});

test('a request says what is wanted, and a note when there is one', () => {
  expect(buildRequest('towels', '  ', 'k')).toEqual({
    ok: true,
    value: { type: 'towels', idempotencyKey: 'k' },
  });
  // 601 characters go in, 600 are left after the trim and 500 after the cut, so the leading space
  // costs the note nothing.
  expect(buildRequest('other', ` ${'x'.repeat(600)}`, 'k')).toMatchObject({
    value: { message: 'x'.repeat(500) },
  });
  expect(buildRequest('massage', '', 'k')).toEqual({ ok: false, error: 'Choose what you need.' });
  expect(['verified', 'toString'].map(requestStatusLabel)).toEqual(['Done', 'toString']);
});
