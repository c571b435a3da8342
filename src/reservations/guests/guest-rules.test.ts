import type { Sent } from '@/core/api/replies';
import type { Booking, GuestDetail } from '@/core/domain/bookings/booking';
import { bookingOf } from '@/core/testing/records';
import {
  averageText,
  deriveGuests,
  filterGuests,
  guestInitials,
  guestKey,
  guestStats,
  spendText,
} from './guest-rules';

let count = 0;
const stay = (
  checkInDate: string,
  guestDetails: Sent<GuestDetail>[],
  totalAmount: Booking['totalAmount'] = 100,
) => {
  count += 1;
  const id = String(count);
  return bookingOf({ id, bookingReference: id, checkInDate, guestDetails, totalAmount, currency: 'INR' });
};
const asha = { firstName: 'Asha', lastName: 'Rao', email: 'asha@mail.example' };
const ben = { firstName: 'Ben', lastName: 'Gurung ', email: '' };

test('a guest is known by e-mail address, else by name', () => {
  expect(guestKey({ ...asha, email: ' ASHA@mail.example ' })).toBe('asha@mail.example');
  expect(guestKey(ben)).toBe('name:ben gurung');
  expect(guestKey({ firstName: '', lastName: '', email: ' ' })).toBe('');
});

test('the stays of a guest come together, each once and whole', () => {
  const bookings = [
    stay('2026-03-01', [{ ...asha, phone: ' ' }, { ...asha, email: 'Asha@mail.example' }, ben], '250.50'),
    stay('2026-05-01', [
      { firstName: 'A.', email: 'ASHA@mail.example ', phone: '98110', nationality: 'Nepal' },
    ]),
    stay('2026-04-01', [{ firstName: 'Zoya', nationality: ' India ' }]),
    bookingOf({ id: 'x', bookingReference: 'x', guestName: 'Nobody' }),
  ];
  const guests = deriveGuests(bookings);
  expect(guests.map(({ key }) => key)).toEqual(['asha@mail.example', 'name:zoya', 'name:ben gurung']);
  expect(guests[0]).toMatchObject({
    firstName: 'Asha',
    phone: '98110',
    totalSpend: [{ currency: 'INR', amount: 350.5, stays: 2 }],
    firstStay: '2026-03-01',
    lastStay: '2026-05-01',
    visits: [{ checkInDate: '2026-05-01' }, { checkInDate: '2026-03-01' }],
  });
  expect(guests[2]?.totalSpend).toMatchObject([{ amount: 250.5 }]);
  expect(guestStats(guests)).toEqual({ total: 3, repeat: 1, international: 1 });

  const found = (query: string) => filterGuests(guests, query).map(({ firstName }) => firstName);
  expect(found('  ')).toHaveLength(3);
  expect(found('asha RAO')).toEqual(['Asha']);
  expect(found('9811')).toEqual(['Asha']);
  expect(found('india')).toEqual(['Zoya']);
  expect(deriveGuests(undefined)).toEqual([]);
});

test('spending in two currencies stays apart', () => {
  const [guest] = deriveGuests([
    stay('2026-03-01', [asha], 9000),
    { ...stay('2026-04-01', [asha], '80.50'), currency: 'USD' },
    { ...stay('2026-05-01', [asha], 1000), currency: undefined },
  ]);
  expect(guest && [spendText(guest), averageText(guest)]).toEqual([
    '₹10,000.00 + $80.50',
    '₹5,000.00 · $80.50',
  ]);
});

test('initials need no full name', () => {
  expect(guestInitials({ firstName: 'asha', lastName: 'rao' })).toBe('AR');
  expect(guestInitials({ firstName: '', lastName: 'rao' })).toBe('R');
  expect(guestInitials({ firstName: '', lastName: '' })).toBe('?');
});
