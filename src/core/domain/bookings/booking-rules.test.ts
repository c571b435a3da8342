import type { Sent } from '../../api/replies';
import { bookingOf } from '../../testing/records';
import type { Booking } from './booking';
import { baseAmount } from './booking-rules';

// With 900.10 for extra guests, and 18 % tax on what the discount leaves.
const DISCOUNTED = {
  discountAmount: '400.00',
  totalRoomAmount: 4000,
  taxAmount: 810.02,
  totalAmount: '5310.12',
};

test.each<[Sent<Booking>, ReturnType<typeof baseAmount>]>([
  [{ ...DISCOUNTED, subtotal: '4500.10' }, 4900.1],
  [{ ...DISCOUNTED, subtotal: '4900.10' }, 4900.1],
  [{ subtotal: 0, discountAmount: 900, totalAmount: 0 }, 900],
  [{ totalRoomAmount: '0.00', roomRate: 800, totalAmount: 944 }, 800],
  [{ subtotal: '0.00', totalRoomAmount: '0.00', roomRate: 0, totalAmount: '900.00' }, 900],
  [{ grandTotal: 900 }, 900],
  [{}, undefined],
])('the price before discount and tax of %j is %p', (members, base) => {
  expect(baseAmount(bookingOf(members))).toBe(base);
});
