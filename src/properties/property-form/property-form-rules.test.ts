import type { Hotel } from '@/core/domain/hotels/hotel';
import { hotelOf } from '@/core/testing/records';
import {
  keptDespiteRemoval,
  PROPERTY_POLICIES,
  propertyEntries,
  propertyPayload,
  validate,
  withDeposit,
  type PropertyEntries,
} from './property-form-rules';
import { findCreated, saveReport } from './property-save-rules';
import { categoriesToSend, newRoomCategory } from './room-category-rules';
import { readTaxRate, taxInfoOf } from './tax-info-rules';

const hotel = hotelOf({
  id: 'h1',
  name: 'Mill House',
  addressLine1: '4 Weir Lane',
  city: 'Mandi',
  state: 'Himachal Pradesh',
  country: 'India',
  phone: '+91 1905 555',
  website: 'https://mill.example',
  starRating: 0,
});

/** The body that an edit sends, as JSON carries it. */
function sent(record: Hotel, edited: Partial<PropertyEntries> = {}, isAdmin = false) {
  const entries = { ...propertyEntries(record), ...edited };
  return JSON.parse(JSON.stringify(propertyPayload(entries, { isAdmin, hotel: record })));
}

test('what is emptied is left out, and times get their usual value back', () => {
  const body = sent(hotel, { phoneNumber: ' ', website: '', email: ' Desk@Mill.Example ', checkOutTime: '' });
  expect(body).toMatchObject({ email: 'desk@mill.example', checkOutTime: '12:00', starRating: 4 });
  expect(body).not.toHaveProperty('phoneNumber');
  expect(body).not.toHaveProperty('website');
});

test('only an administrator sends owner, commission and lock', () => {
  const owned = { ...hotel, ownerId: 'u1', commissionRate: 0 };
  expect(sent(owned)).not.toHaveProperty('ownerId');
  expect(sent(owned)).not.toHaveProperty('commissionRate');
  expect(sent(owned, {}, true)).toMatchObject({ ownerId: 'u1', commissionRate: 0 });
  expect(sent(owned, { ownerId: null }, true)).not.toHaveProperty('ownerId');
});

test('an edit leaves to the platform what the hotel has no setting of its own for', () => {
  const settings = ['payAtHotelEnabled', 'partialDepositEnabled', 'advancePaymentPercent', 'commissionRate'];
  const plain = sent(hotel, { phoneNumber: '+91 1905 556' }, true);
  expect(settings.filter((name) => name in plain)).toEqual([]);
  expect(sent(hotel, { advancePaymentPercent: 40, commissionRate: 12 }, true)).toMatchObject({
    payAtHotelEnabled: true,
    partialDepositEnabled: true,
    advancePaymentPercent: 40,
    commissionRate: 12,
  });
  expect(sent({ ...hotel, payAtHotelEnabled: false })).toHaveProperty('payAtHotelEnabled', false);
});

test('an edit keeps the policies that the form does not show, and promises nothing that was emptied', () => {
  const policies = [
    { type: 'pool', description: 'Closes at 8.' },
    { type: 'cancellation', description: '' },
    { type: 'cancellation', description: 'Groups: 30 days.' },
  ];
  const body = sent({ ...hotel, policies });
  expect(body.policies).toHaveLength(PROPERTY_POLICIES.length + 2);
  expect(body.policies[0]).toEqual({ type: 'cancellation', description: '' });
  expect(body.policies[1]).toEqual({ type: 'pets', description: 'Pets not allowed.' });
  expect(body.policies.slice(-2)).toEqual([policies[0], policies[2]]);
});

test('an edit stores example rooms only after they were changed, and stored ones as they came', () => {
  expect(sent(hotel)).not.toHaveProperty('customRoomCategories');
  const [first] = propertyEntries(hotel).customRoomCategories;
  const changed = first ? [{ ...first, totalRooms: 3 }] : [];
  expect(sent(hotel, { customRoomCategories: changed }).customRoomCategories).toEqual(changed);

  const stored = { id: 'c1', name: 'Loft', code: 'LOF', totalRooms: '2', basePrice: '4200.00', maxAdults: 0 };
  expect(sent({ ...hotel, customRoomCategories: [stored] }).customRoomCategories).toEqual([
    { ...stored, currency: 'INR' },
  ]);
});

test.each([
  [' usd ', 'USD'],
  ['RUPEE', 'INR'],
  [undefined, 'INR'],
])('currency %j is sent as %s', (currency, expected) => {
  const category = { name: 'Loft', code: 'LOF', totalRooms: 1, basePrice: 1, currency };
  expect(categoriesToSend([category])[0]?.currency).toBe(expected);
});

test('a room added to a hotel that sells in dollars is priced in dollars', () => {
  const loft = { name: 'Loft', code: 'LOF', totalRooms: 1, basePrice: 90, currency: 'USD' };
  expect(categoriesToSend([loft, newRoomCategory([loft])])[1]).toMatchObject({
    code: 'RM2',
    currency: 'USD',
  });
});

const room = (part: object) => ({ name: 'Loft', code: 'LOF', totalRooms: 1, basePrice: 0, ...part });

test.each<[string, Partial<PropertyEntries>, string | undefined, string?]>([
  ['all in order', {}, undefined],
  ['two letters among blanks, and no city', { name: '  ab  ', city: '' }, 'basic', 'Property name'],
  ['a short address', { addressLine1: '4 We' }, 'location', 'Address Line 1'],
  ['no country', { country: ' ' }, 'location', 'Country'],
  ['no rooms', { customRoomCategories: [] }, 'rooms', 'At least one'],
  [
    'an empty first category before a nameless second',
    { customRoomCategories: [room({ totalRooms: 0 }), room({ name: ' ' })] },
    'rooms',
    'Room category "Loft" must have at least 1 room.',
  ],
  ['a nameless category', { customRoomCategories: [room({}), room({ name: ' ' })] }, 'rooms', 'All room'],
  ['a negative price', { customRoomCategories: [room({ basePrice: '-1' })] }, 'rooms', 'cannot be negative'],
])('checks %s', (_case, edited, tab, message = '') => {
  const issue = validate({ ...propertyEntries(hotel), ...edited });
  expect(issue?.tab).toBe(tab);
  expect(issue?.message ?? '').toContain(message);
});

test('a deposit that is switched on is never one of nothing', () => {
  const entries = { ...propertyEntries(hotel), advancePaymentPercent: 0 };
  expect(withDeposit(true, entries).advancePaymentPercent).toBe(25);
  expect(withDeposit(true, { ...entries, advancePaymentPercent: 40 }).advancePaymentPercent).toBe(40);
  expect(withDeposit(false, entries).advancePaymentPercent).toBe(0);
});

test.each([
  ['7.', 7, '7.'],
  ['7.5', 7.5, '7.5'],
  ['7,5', 7.5, '7.5'],
  ['.', null, '.'],
  [' ', null, ''],
  ['0', 0, '0'],
  ['150', undefined, undefined],
  ['1e1', undefined, undefined],
])('the tax rate %j', (typed, rate, text) => {
  expect(readTaxRate(typed)?.rate).toBe(rate);
  expect(readTaxRate(typed)?.text).toBe(text);
});

test('tax details start from the hotel, with a rate of 0 and a usual SAC code', () => {
  const taxInfo = taxInfoOf({ ...hotel, taxInfo: { ...hotel.taxInfo, taxPercent: 0 } });
  expect(taxInfo).toMatchObject({ legalName: 'Mill House', taxPercent: 0, sacCode: '996311' });
  expect(taxInfoOf()).toMatchObject({ legalName: '', taxPercent: null });
});

test('what was removed in vain is named, beside photos that failed', () => {
  const kept = keptDespiteRemoval({ phoneNumber: '', website: '', email: '', name: 'Mill' }, hotel);
  expect(kept).toEqual(['Phone Number', 'Website URL']);
  const photos = { failed: ['cover photo', 'gallery photos'], isUnsure: false };
  const report = saveReport({ isNew: false, photos, kept });
  expect(report).toMatchObject({ title: 'Hotel saved, images not uploaded', isIncomplete: true });
  expect(report.message).toMatch(/failed to upload: cover photo, gallery photos\..*Phone Number, Website/s);
});

test('a hotel created without an answer is found by its name and address', () => {
  const body = sent(hotel);
  const namesake = { ...hotel, id: 'h0', city: 'Kullu' };
  expect(findCreated([namesake, { ...hotel, name: 'MILL HOUSE' }], body)?.id).toBe('h1');
  expect(findCreated([namesake], body)).toBeUndefined();
});
