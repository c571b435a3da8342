import {
  collectionBody,
  collectionIssue,
  collectionKey,
  newCollection,
  type CollectionEntries,
} from './collection-rules';

const AMOUNT = 'Enter an amount greater than 0 with at most two decimals.';
const COMMAS = 'Enter the amount without commas or blanks, for example 4500 or 249.50.';
const BALANCE = 'Amount cannot exceed the outstanding balance of ₹100.00.';
const REFERENCE = 'Enter the card slip, UPI or bank reference for non-cash payments.';

const cash = newCollection(100);

test.each<[Partial<CollectionEntries>, string | null]>([
  [{ amount: '100' }, null],
  [{ amount: ' 12.5 ' }, null],
  [{ amount: '100.01' }, BALANCE],
  [{ amount: '1,000' }, BALANCE],
  [{ amount: '49,50' }, COMMAS],
  ...['', '0', '0.00', '100.001', '1e2', '.5', '5.', '-5', '+5'].map(
    (amount) => [{ amount }, AMOUNT] satisfies [object, string],
  ),
  [{ method: 'card', reference: '  ' }, REFERENCE],
  [{ method: 'upi', reference: '4411' }, null],
])('%j is answered with %p', (entries, issue) => {
  expect(collectionIssue({ ...cash, ...entries }, 100, 'INR')).toBe(issue);
});

test('sends the whole balance unless told otherwise, and nothing that is blank', () => {
  expect(collectionBody({ ...cash, amount: '1,749.90', reference: ' ' })).toEqual({
    amount: 1749.9,
    method: 'cash',
  });
  expect(newCollection(0).amount).toBe('');
  expect(collectionKey()).toMatch(/^fd_[0-9a-z]{8,}_[0-9a-z]{1,8}$/);
});
