import type { Sent } from '@/core/api/replies';
import type { AgreedPricing, Booking, OfflineBookingMeta } from '@/core/domain/bookings/booking';
import { bookingOf } from '@/core/testing/records';
import { actionFailure, netAmount, offlineFacts, outstandingOf } from './booking-rules';

const booking = (members: Sent<Booking>) => bookingOf({ id: '1', bookingReference: 'TLV-1', ...members });

test.each([
  [{ totalAmount: 1000, amountPaid: 999.996 }, 0],
  [{ totalAmount: '1000.00', amountPaid: '250.10' }, 749.9],
  [{ totalAmount: 1000 }, 1000],
  [{ totalAmount: 1000, amountPaid: 1200 }, 0],
  [{ status: 'cancelled', totalAmount: 1000 }, 0],
] as const)('what is due of %j is %d', (amounts, due) => {
  expect(outstandingOf(booking(amounts))).toBe(due);
});

test.each([800, 1000])('with a discount of 200, a subtotal of %d and the tax make the total', (subtotal) => {
  expect(netAmount(booking({ subtotal, discountAmount: 200, taxAmount: '96.00', totalAmount: 896 }))).toBe(
    800,
  );
});

describe('a booking that the property recorded', () => {
  const facts = (offline: OfflineBookingMeta, bookingSource?: string) =>
    offlineFacts(booking({ bookingSource, currency: 'INR' }), offline).map(
      ({ label, value }) => `${label} ${value}`,
    );

  test('says where it came from and which bookings belong to it', () => {
    const group = {
      reference: 'GRP-7',
      index: 2,
      count: 3,
      bookings: ['A', 'B', 'C'].map((bookingReference) => ({ bookingReference })),
    };
    const offline = { recordedVia: 'front_desk', sourceDetail: 'TravelDesk', group, paymentReference: '' };
    expect(facts(offline, 'ota')).toEqual([
      'Source: OTA (front desk)',
      'From: TravelDesk',
      'Linked group: GRP\u20117 (2/3) · A, B, C',
    ]);
    expect(facts({})).toEqual(['Source: —']);
  });

  test.each<[string, AgreedPricing | undefined, string | undefined]>([
    [
      'per person, with children and tax',
      { mode: 'per_person', perPersonRate: 1500, perChildRate: 500, children: 1, ratesIncludeTax: true },
      'Agreed price: ₹1,500.00/adult, ₹500.00/child/night incl. GST',
    ],
    [
      'per person, adults only',
      { mode: 'per_person', perPersonRate: 1500, perChildRate: 1500, children: 0 },
      'Agreed price: ₹1,500.00/adult/night',
    ],
    [
      'for the room',
      { mode: 'room', nightlyRate: '4000', extraAdultRate: 800, extraChildRate: '0', ratesIncludeTax: true },
      'Agreed rate: ₹4,000.00/room/night + ₹800.00/extra adult (incl. GST)',
    ],
    ['for the stay', { mode: 'stay_total', stayTotal: 9000 }, undefined],
  ])('shows a price agreed %s', (_name, agreedPricing, shown) => {
    expect(facts({ agreedPricing })[1]).toBe(shown);
  });

  test('shows the price on an old record', () => {
    expect(facts({ agreedNightlyRate: 3500 })[1]).toBe('Agreed rate: ₹3,500.00/room/night');
  });
});

test('several reasons of a refusal are shown as they came', () => {
  const refusal = { response: { status: 400, data: { message: ['status is wrong', 'reason is short'] } } };
  expect(actionFailure(refusal, 'Failed')).toBe('["status is wrong","reason is short"]');
});
