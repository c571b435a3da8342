import { buildSupplier, supplierForm, type SupplierForm } from './supplier-rules';

const DAYS = 'Credit days: a whole number from 0 to 365.';

test.each<[Partial<SupplierForm>, unknown]>([
  [{ name: ' A ' }, 'Enter the supplier name (2-150 characters).'],
  [{ contactName: 'x'.repeat(101) }, 'Keep the contact name under 100 characters.'],
  [{ phone: '12345' }, 'Phone: 6-30 digits, spaces, +, ( ) or -.'],
  [{ email: 'sales@mandi' }, 'Enter a valid email address.'],
  [{ gstin: '27ABCDE1234F1Z' }, 'GSTIN must be 15 characters, e.g. 27ABCDE1234F1Z5.'],
  [{ paymentTermsDays: '366' }, DAYS],
  [{ paymentTermsDays: '1.5' }, DAYS],
  [{ notes: 'x'.repeat(1001) }, 'Keep the address and notes under 1000 characters.'],
  [
    {
      phone: '(0141) 237-8811',
      email: ' Sales@Mandi.IN ',
      gstin: ' 27abcde1234f1z5 ',
      paymentTermsDays: '',
      notes: ' ',
    },
    {
      name: 'Mandi',
      contactName: null,
      phone: '(0141) 237-8811',
      email: 'sales@mandi.in',
      gstin: '27ABCDE1234F1Z5',
      address: null,
      paymentTermsDays: 0,
      notes: null,
    },
  ],
])('a supplier with %j', (typed, expected) => {
  const result = buildSupplier({ ...supplierForm(), name: 'Mandi', ...typed }, true);
  expect(result.ok ? result.value : result.error).toEqual(expected);
});

test('only a stored supplier can be switched off', () => {
  const result = buildSupplier({ ...supplierForm(), name: 'Mandi', isActive: false }, false);
  expect(result).toMatchObject({ value: { isActive: false } });
});
