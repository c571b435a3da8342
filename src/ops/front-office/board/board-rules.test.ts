import type { Stay } from '../../core/records/stay';
import { byBooking, stayCaption, stayPills } from './board-rules';

const stay = {
  id: 's1',
  bookingId: 'b1',
  status: 'checked_in',
  categoryName: 'Royal Chamber',
  arrivalDate: '2026-03-01',
  departureDate: '2026-03-03',
  adults: 2,
  children: 1,
  room: { number: '201', housekeepingStatus: 'clean' },
  booking: { reference: 'TLV-1', currency: 'INR', bookingBalance: '500.00' },
  folios: [
    { type: 'guest', balance: '120.50' },
    { type: 'company', balance: 900 },
  ],
  alerts: [] as string[],
} as Stay;

test.each<[Partial<Stay>, string[]]>([
  [{}, ['Checked In', 'Clean', 'Owes ₹120.50']],
  [{ folios: [], departureDate: '2026-03-02' }, ['Checked In', 'Clean']],
  [{ folios: [], departureDate: '2026-03-01' }, ['Checked In', 'Clean', 'Overdue']],
  [
    { folios: [], checkoutRequestedAt: '2026-03-02T05:00:00Z', openGuestRequests: 1, alerts: ['Old', 'New'] },
    ['Checked In', 'Clean', 'Checking out', '1 guest request', 'New'],
  ],
  [
    { status: 'reserved', room: null, departureDate: '2026-03-01', openGuestRequests: 2 },
    ['Reserved', 'No room', 'Due ₹500.00', '2 guest requests'],
  ],
])('what the desk sees of a stay with %j', (change, pills) => {
  expect(stayPills({ ...stay, ...change }, '2026-03-02').map(({ text }) => text)).toEqual(pills);
});

test('rooms of one booking stand together where its first one stood', () => {
  const [a, b, c, lone] = ['a', 'b', 'a', ''].map((bookingId, index) => ({
    ...stay,
    id: String(index),
    bookingId,
  }));
  expect(byBooking([a, b, c, lone] as Stay[])).toEqual([[a, c], [b], [lone]]);
  expect(stayCaption(stay).replace(/\s/g, ' ')).toBe('TLV-1 · Royal Chamber · 01 Mar → 03 Mar · 2A 1C');
});
