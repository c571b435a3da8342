import { mergeEdits } from './merge-edits';

test('two managers edit different lines of the guest information, and both keep theirs', () => {
  const lines = (text: string) =>
    text.split(', ').map((line) => {
      const [key = '', value = ''] = line.split('=');
      return { key, value };
    });
  const before = lines('Wi-Fi=old, Reception=9, Pool=7-19, Bar=18-23');
  const edited = lines('Wi-Fi=old, Reception=0, Pool=7-19, Spa=dial 4');
  const latest = lines('Wi-Fi=new, Reception=9, Bar=18-23, Gym=open');
  expect(mergeEdits(before, edited, latest)).toEqual(lines('Wi-Fi=new, Reception=0, Gym=open, Spa=dial 4'));
});

test('a row that was added without an answer is found again by its name', () => {
  const size = { name: 'Size', options: [{ name: 'Large', price: '40' }] };
  const stored = { id: 'g1', name: 'Size', options: [{ id: 'o1', name: 'Large', price: '40' }] };
  const spice = { id: 'g2', name: 'Spice', options: [] };
  expect(mergeEdits([], [size], [stored])).toEqual([stored]);
  expect(mergeEdits([spice], [spice, size], [{ ...spice, name: 'Heat' }])).toEqual([
    { ...spice, name: 'Heat' },
    size,
  ]);
});

test('of a record each field is merged by itself, and mine wins where both changed one', () => {
  const before = { bank: 'HDFC', account: '1', upi: 'a@upi' };
  expect(
    mergeEdits(before, { ...before, account: '2', upi: 'b@upi' }, { ...before, bank: 'SBI', upi: 'c@upi' }),
  ).toEqual({
    bank: 'SBI',
    account: '2',
    upi: 'b@upi',
  });
});
