import { readableError } from '@/core/api/readable-error';
import { newBookingKey } from '@/core/domain/bookings/order-rules';
import { nextPaymentChoice, paymentEntries } from '@/guest/payment/payment-choice-rules';
import { sampleAccounts } from '../../../platform/accounts/sample-accounts';
import { bookingPayload, checkedOrder, detailsOfUser, type Order } from './booking-submission-rules';
import { firstPriceTerms, pricingRequest, stayOfCheckout, validGstin } from './checkout-rules';
import { clockText } from './hold-time';

const params = {
  hotelId: 'h',
  roomId: 'r',
  ratePlanId: 'p',
  checkInDate: '2028-03-05',
  checkOutDate: '2028-03-08',
};

test('counts that no booking has become the usual ones, and ages fit the children', () => {
  expect(
    stayOfCheckout({ ...params, numAdults: '0', numRooms: 'abc', numChildren: 'Infinity' }),
  ).toMatchObject({ numAdults: 2, numRooms: 1, numChildren: 0 });
  expect(stayOfCheckout({ ...params, numChildren: '1e9' }).numChildren).toBe(100);
  const ages = (numChildren: string, childAges: string) =>
    firstPriceTerms(stayOfCheckout({ numChildren }), { childAges }).ages;
  expect(ages('3', '7,,9')).toEqual([7, 9, 5]);
  expect(ages('1', '4,12')).toEqual([4]);
});

test('a price request says only what there is to say', () => {
  const stay = stayOfCheckout(params);
  const plain = { ...params, numRooms: 1, numAdults: 2, numChildren: 0 };
  expect(pricingRequest(stay, { ages: [], beds: [] })).toEqual(plain);
  expect(
    pricingRequest(
      { ...stay, numChildren: 2 },
      { ages: [5, 9], beds: [null, false], gstin: 'G', couponCode: 'C' },
    ),
  ).toEqual({
    ...plain,
    numChildren: 2,
    childAges: [5, 9],
    childBeds: [null, false],
    gstin: 'G',
    couponCode: 'C',
  });
});

test.each([
  [' 27abcde1234f1z5 ', '27ABCDE1234F1Z5'],
  ['27ABCDE1234F1Z', undefined],
  ['27ABCDE1234F0Z5', undefined],
])('GSTIN %j', (typed, gstin) => expect(validGstin(typed)).toBe(gstin));

test('the ways to pay are those on offer, in one order', () => {
  const entries = paymentEntries({
    roomType: '',
    finalTotal: '8960.00',
    currency: 'INR',
    paymentPolicy: { availableOptions: ['pay_at_hotel', 'partial_deposit', 'full_prepayment'] },
  });
  expect(entries.map(({ title, dueNow }) => [title, dueNow])).toEqual([
    ['Pay full amount now', '₹8,960.00'],
    ['Pay a deposit now', undefined],
    ['Pay at hotel', undefined],
  ]);
  expect(entries[1]?.description).toBe('Advance ₹0.00 now online. Balance ₹0.00 payable at the hotel.');
  expect(entries[2]?.description).toContain('₹8,960.00 due at the property');

  const nothing = { availableOptions: [], options: null };
  expect(paymentEntries({ roomType: '', paymentPolicy: nothing })).toEqual([]);
  expect(nextPaymentChoice(nothing, 'pay_at_hotel', true)).toBeNull();
});

test.each([
  ['the default until the guest chooses', 'full_prepayment', false, 'pay_at_hotel'],
  ['what the guest chose while it is offered', 'full_prepayment', true, 'full_prepayment'],
  ['the default when it is offered no more', 'partial_deposit', true, 'pay_at_hotel'],
] as const)('a new price keeps %s', (_, current, guestChose, choice) => {
  const availableOptions = ['pay_at_hotel' as const, 'full_prepayment' as const];
  expect(nextPaymentChoice({ availableOptions, defaultOption: 'pay_at_hotel' }, current, guestChose)).toBe(
    choice,
  );
  expect(nextPaymentChoice({ availableOptions, defaultOption: 'partial_deposit' }, null, false)).toBe(
    'full_prepayment',
  );
});

const order: Order = {
  stay: stayOfCheckout(params),
  terms: { ages: [], beds: [] },
  details: {
    ...detailsOfUser(sampleAccounts.guest),
    lastName: ' Iyer ',
    email: ' Ananya@Mail.example ',
    mobile: '+919876543210',
    gstText: ' 27abc ',
  },
  price: { roomType: '', finalTotal: 8960, paymentPolicy: { availableOptions: [] } },
  paymentOption: 'partial_deposit',
  hold: { holdId: 'hold', holdToken: 'token', expiresAt: '2028-01-01T00:00:00Z' },
};

test('the first thing that is wrong with an order is told', () => {
  const { details } = order;
  const error = (change: Partial<Parameters<typeof checkedOrder>[0]>) => {
    const result = checkedOrder({ ...order, ...change });
    return result.ok ? null : result.error;
  };
  expect(error({ details: { ...details, lastName: ' ', mobile: '12345' } })).toMatch(/^Please fill in/);
  expect(error({ details: { ...details, mobile: '12345' }, price: null })).toMatch(/^Enter a valid mobile/);
  expect(error({ price: null, paymentOption: null })).toMatch(/^We could not confirm the price/);
  expect(error({ paymentOption: null, hold: null })).toBe('Please choose how you would like to pay.');
  expect(error({ hold: null })).toMatch(/hold has expired/);
  expect(error({})).toBeNull();
});

test('a booking carries the tidied details, the hold and the key', () => {
  const key = newBookingKey(1_700_000_000_000, 0.5);
  expect(key).toBe('mob_1700000000000_i0000000');
  expect(bookingPayload(order, key)).toEqual({
    ...order.stay,
    guestFirstName: 'Ananya',
    guestLastName: 'Iyer',
    guestEmail: 'ananya@mail.example',
    guestPhone: '+919876543210',
    paymentOption: 'partial_deposit',
    paymentMethod: 'cashfree',
    holdId: 'hold',
    holdToken: 'token',
    idempotencyKey: key,
    gstin: '27abc',
  });
});

test('several messages of a refusal stand on lines of their own', () => {
  const refusal = { response: { data: { message: ['One.', 'Two.'] } } };
  expect(readableError(refusal, 'Failed.')).toBe('One.\nTwo.');
  expect(readableError({}, 'Failed.')).toBe('Failed.');
});

test.each([
  [65, '1:05'],
  [600, '10:00'],
  [0, '0:00'],
])('%i seconds read %s', (seconds, text) => expect(clockText(seconds)).toBe(text));
