import type { StayPricing } from '@/core/domain/bookings/booking';
import { stayPricingOf } from '@/core/testing/records';
import { countsOf, openingForm, orderIssue, utrText } from './client-form-rules';
import { bookingBody, stayRequest } from './client-order-rules';
import { paymentWays } from './payment-way-rules';

const stay = {
  hotelId: 'h1',
  roomId: 'r1',
  ratePlanId: '',
  checkInDate: '2026-10-05',
  checkOutDate: '2026-10-07',
  numRooms: 1,
  numAdults: 2,
  numChildren: 2,
};
const price = stayPricingOf({
  roomType: 'Suite',
  grandTotal: '1180.00',
  effectivePolicy: { cancellationPolicy: 'free_cancellation' },
});
const form = {
  ...openingForm({}),
  firstName: ' Asha ',
  lastName: 'Menon',
  email: ' Asha@Mail.example ',
  mobile: '+91 98765 43210',
};

test('the form opens with counts that will be booked, and typed ones stay within their limits', () => {
  const opened = openingForm({ numRooms: '02', adults: '99', children: 'x', checkIn: '2026-10-05' });
  expect(opened).toMatchObject({ rooms: '2', adults: '40', children: '0', checkIn: '2026-10-05' });
  expect(openingForm({ numRooms: '0' })).toMatchObject({ rooms: '1', adults: '2' });
  expect(countsOf({ ...form, rooms: '', adults: '0', children: '25' })).toEqual({
    rooms: 1,
    adults: 1,
    children: 20,
  });
});

test('a stay is priced once it is whole, with the beds that somebody has chosen', () => {
  const children = { ages: [5, 5], beds: [null, null] };
  expect(stayRequest({ ...stay, checkOutDate: stay.checkInDate }, children)).toBeNull();
  expect(stayRequest({ ...stay, roomId: '' }, children)).toBeNull();
  const request = stayRequest(stay, children);
  expect(request).toMatchObject({ childAges: [5, 5] });
  expect(request).not.toHaveProperty('childBeds');
  expect(request).not.toHaveProperty('ratePlanId');
  expect(stayRequest(stay, { ...children, beds: [null, false] })?.childBeds).toEqual([null, false]);
});

test('the ways to pay that the price allows', () => {
  const paymentPolicy: StayPricing['paymentPolicy'] = {
    availableOptions: ['pay_at_hotel', 'partial_deposit'],
    advancePaymentPercent: 25,
    options: { partial_deposit: { dueNow: 295 } },
  };
  expect(paymentWays({ ...price, paymentPolicy })).toEqual([
    { option: 'partial_deposit', label: 'Pay 25% now', dueNow: 295 },
    { option: 'pay_at_hotel', label: 'Guest pays at hotel' },
  ]);
  expect(paymentWays(null)).toEqual([]);
});

test('what is paid now names how, and a transfer its reference', () => {
  const utr = utrText('hdfc-r5 2026');
  expect(utr).toBe('HDFCR52026');
  const body = (option: 'full_prepayment' | 'pay_at_hotel') =>
    bookingBody(stay, { ...form, payBy: 'bank_transfer', utr }, price, 'half_board', option);
  expect(body('full_prepayment')).toMatchObject({
    mealPlan: 'half_board',
    guestDetails: [{ firstName: 'Asha', email: 'asha@mail.example' }],
    guestEmail: 'asha@mail.example',
    source: 'travel_agent',
    paymentMethod: 'bank_transfer',
    utrNumber: utr,
  });
  const atHotel = body('pay_at_hotel');
  expect(Object.keys(atHotel)).not.toEqual(expect.arrayContaining(['paymentMethod']));
  expect(Object.keys(atHotel)).not.toEqual(expect.arrayContaining(['utrNumber']));
  // Nobody could pay for it.
  const free = { ...price, grandTotal: 0, paymentPolicy: { availableOptions: ['pay_at_hotel' as const] } };
  expect(bookingBody(stay, form, free, null, 'full_prepayment').paymentOption).toBe('pay_at_hotel');
  expect(orderIssue({ ...form, payBy: 'bank_transfer', utr: 'HDFC1' }, price, 'full_prepayment')?.field).toBe(
    'utr',
  );
  expect(orderIssue({ ...form, mobile: ' ' }, price, 'pay_at_hotel')?.field).toBe('mobile');
  expect(orderIssue(form, price, 'pay_at_hotel')).toBeNull();
});
