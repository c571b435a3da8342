import { captured } from '@/core/testing/captured-requests';
import {
  codeText,
  emptiedFields,
  formOfPromotion,
  needsRupees,
  newPromotionForm,
  normalise,
  offerLabel,
  promotionIssue,
  promotionPayload,
  shownOffers,
  targetHotelIds,
  type PromotionForm,
} from './offer-rules';
import { offersService } from './offers-service';

test('an offer is read with stand-ins for what it leaves out', () => {
  expect(
    normalise({ id: 7, name: 'Diwali', kind: 'auto', discountValue: '12.50', maxDiscount: '0' }),
  ).toMatchObject({
    id: '7',
    title: 'Diwali',
    kind: 'COUPON',
    channel: 'ALL',
    fundedBy: 'PLATFORM',
    discountType: 'FIXED_AMOUNT',
    discountValue: 12.5,
    maxDiscount: 0,
    usageLimit: null,
    scope: 'PLATFORM',
    hotelIds: [],
    isActive: false,
  });
  expect(targetHotelIds({ hotelId: 'x', hotelIds: ['x', 'y'] })).toEqual(['x', 'y']);
});

test.each([
  ['PERCENTAGE', 12.5, 150000, '12.5% OFF · up to ₹1,50,000'],
  ['PERCENTAGE', 10, 0, '10% OFF'],
  ['FIXED_AMOUNT', 500, 100, '₹500 OFF'],
] as const)('%s of %p, at most %p', (discountType, discountValue, maxDiscount, label) => {
  expect(offerLabel({ discountType, discountValue, maxDiscount })).toBe(label);
});

const COMMAS = 'Enter the amount without commas or blanks, for example 4500 or 249.50.';
const coupon: PromotionForm = { ...newPromotionForm(false, []), title: ' Diwali ', code: 'DIWALI25' };

test.each<[Partial<PromotionForm>, string | null]>([
  [{}, null],
  [{ title: ' ', code: '' }, 'Enter an offer title.'],
  [{ code: ' ' }, 'Enter a coupon code.'],
  [{ code: ' ', kind: 'AUTO' }, null],
  [{ discountValue: '' }, 'Enter a discount value.'],
  [{ discountValue: '-5' }, 'Enter a discount value.'],
  [{ discountValue: '1,200', discountType: 'FIXED_AMOUNT' }, null],
  [{ discountValue: '249,50', discountType: 'FIXED_AMOUNT' }, COMMAS],
  [{ discountValue: '90' }, null],
  [{ discountValue: '90.5' }, 'Percentage discount cannot exceed 90%.'],
  [{ discountValue: '9000', discountType: 'FIXED_AMOUNT' }, null],
  [{ maxDiscount: '-1' }, 'Max discount must be a number of 0 or more, or blank.'],
  [{ maxDiscount: '1,200', minBookingAmount: '249,50' }, COMMAS],
  [{ maxDiscount: '0', usageLimit: '-1' }, 'Total uses must be a number of 0 or more, or blank.'],
  [{ scope: 'HOTEL' }, 'Choose at least one hotel.'],
  [{ bookingStartAt: '2025-03-10', bookingEndAt: '2025-03-10' }, null],
  [
    { bookingStartAt: '2025-03-11', bookingEndAt: '2025-03-10' },
    'Booking window end must be on or after its start.',
  ],
  [{ validFrom: '2025-03-11', validUntil: '2025-03-10' }, 'Stay window end must be on or after its start.'],
  [{ validUntil: '2025-03-10' }, null],
])('an offer with %j: %p', (change, message) => {
  expect(promotionIssue({ ...coupon, ...change })?.message ?? null).toBe(message);
});

test.each<[Partial<PromotionForm>, boolean]>([
  [{}, false],
  [{ maxDiscount: '0' }, false],
  [{ discountType: 'FIXED_AMOUNT' }, true],
  [{ maxDiscount: '500' }, true],
  [{ minBookingAmount: '2,000' }, true],
  [{ minBookingAmount: '2,000', hotelIds: ['rupees', 'silent'] }, false],
])('an offer with %j, also for a hotel priced in dollars, needs rupees: %p', (change, needed) => {
  const hotels = [{ id: 'rupees', currency: 'INR' }, { id: 'silent' }, { id: 'dollars', currency: 'USD' }];
  const form: PromotionForm = { ...coupon, scope: 'HOTEL', hotelIds: ['rupees', 'dollars'], ...change };
  expect(needsRupees(form, hotels)).toBe(needed);
  expect(promotionIssue(form)).toBeNull();
});

const sent = (form: PromotionForm, isHotelier = false): unknown =>
  JSON.parse(JSON.stringify(promotionPayload(form, isHotelier)));

test('what is blank isn’t sent, but the minimum booking', () => {
  const plain = {
    title: 'Diwali',
    kind: 'COUPON',
    code: 'DIWALI25',
    discountType: 'PERCENTAGE',
    discountValue: 10,
    minBookingAmount: 0,
    channel: 'PUBLIC',
    scope: 'PLATFORM',
    hotelIds: [],
    blackoutDates: [],
    firstBookingOnly: false,
    currency: 'INR',
    isActive: true,
    fundedBy: 'PLATFORM',
  };
  expect(sent(coupon)).toEqual(plain);
  expect(sent({ ...coupon, city: ' Goa ', maxDiscount: ' 1,500 ' })).toEqual({
    ...plain,
    city: 'Goa',
    maxDiscount: 1500,
  });
  expect(sent({ ...coupon, city: 'Goa', scope: 'HOTEL', hotelIds: ['a', 'b'] })).toEqual({
    ...plain,
    scope: 'HOTEL',
    hotelId: 'a',
    hotelIds: ['a', 'b'],
  });
  expect(sent(coupon, true)).not.toHaveProperty('fundedBy');
});

test('an edited deal keeps its internal code, and a cap of 0 stays none', () => {
  const deal = { id: 'd', title: 'Deal', kind: 'AUTO', code: 'AUTO-1', discountValue: 500, maxDiscount: 0 };
  const form = formOfPromotion(normalise({ ...deal, bookingEndAt: '2025-03-10T18:30:00Z' }));
  expect(form).toMatchObject({ code: '', discountValue: '500', maxDiscount: '', bookingEndAt: '2025-03-10' });
  expect(sent(form)).not.toHaveProperty('code');
  expect(sent(form)).not.toHaveProperty('maxDiscount');
});

test('the list shows offers of a kind, and for a hotel also those of all hotels', () => {
  const offers = [
    { id: 'deal', kind: 'AUTO', scope: 'HOTEL', hotelIds: ['b'] },
    { id: 'coupon', scope: 'HOTEL', hotelId: 'a', isActive: true },
    { id: 'everywhere', city: 'Goa', isActive: true },
  ].map(normalise);
  const shown = (...filter: [Parameters<typeof shownOffers>[1], string]) =>
    shownOffers(offers, ...filter).map(({ id }) => id);
  expect(shown('all', 'a')).toEqual(['coupon', 'everywhere']);
  expect(shown('auto', '')).toEqual(['deal']);
  expect(shown('coupon', '')).toEqual(['coupon', 'everywhere']);
  expect(shown('inactive', '')).toEqual(['deal']);
  expect(emptiedFields({ ...coupon, maxDiscount: '500', city: 'Goa' }, { ...coupon, city: 'Pune' })).toEqual([
    'Max discount',
  ]);
});

test('a hotelier with one hotel has it chosen', () => {
  expect(newPromotionForm(true, [{ id: 'h' }])).toMatchObject({ scope: 'HOTEL', hotelIds: ['h'] });
  expect(newPromotionForm(true, [{ id: 'h' }, { id: 'i' }]).hotelIds).toEqual([]);
  expect(newPromotionForm(false, [{ id: 'h' }]).hotelIds).toEqual([]);
  expect(codeText(`diwali 25!${'x'.repeat(30)}`)).toBe(`DIWALI25${'X'.repeat(22)}`);
});

test('the service reads both forms of the list and sends each change', async () => {
  captured.requests = [];
  for (const data of [[{ id: 'a' }], { data: [{ id: 'a' }] }]) {
    captured.data = data;
    expect(await offersService.findAll()).toMatchObject([{ id: 'a', kind: 'COUPON' }]);
  }
  captured.data = 'none';
  expect(await offersService.findAll()).toEqual([]);
  await offersService.setActive('a/1', false);
  await offersService.delete('a1');
  expect(captured.requests.slice(3)).toEqual([
    'PATCH /promotions/a%2F1 {"isActive":false}',
    'DELETE /promotions/a1',
  ]);
});
