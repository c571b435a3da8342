import { bookingRecords } from '../../bookings/bookings';
import { inHouse, staysOf } from '../../bookings/stays';
import { createPlatform } from '../../platform';
import { sampleId } from '../../sample-id';
import { issueLink, linkedStay, revokeLink } from '../guests/guest-links';
import { roomPayer } from './billing';
import { foliosOf, folioTotals } from './folios';

const haveli = sampleId('hotel', 2);

test('the desk’s figures, rooms and bills come from the same stays', async () => {
  const { act, world } = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
  const guests = inHouse(world, haveli);
  const { data } = await act('staff', `GET /ops/properties/${haveli}/front-desk/dashboard`);
  expect(data.inHouse).toBe(guests.length);
  expect(data.arrivals.total).toBeGreaterThan(0);
  expect(data.rooms).toMatchObject({ total: 25, occupied: guests.length, blocked: 1 });

  // No two guests in one room.
  const rooms = guests.map(({ stay }) => stay.roomUnitId);
  expect(new Set(rooms).size).toBe(guests.length);

  const owed = (name: string) => {
    const guest = guests.find(({ reservation }) => reservation.booking.guestName === name);
    const [folio] = guest ? foliosOf(world, guest.stay.id) : [];
    return folio && folioTotals(folio).balance;
  };
  // Three nights, paid with the booking, are all charged; of four nights to be paid at the hotel there were two.
  expect(owed('Gurpreet Gill')).toBe(0);
  expect(owed('Farida Contractor')).toBe(15_540);
});

test('a guest’s link opens their stay until it is replaced, revoked or out of date', () => {
  let now = new Date('2026-03-02T09:00:00Z');
  const { world } = createPlatform({ now: () => now });
  const [guest] = inHouse(world, haveli);
  if (!guest) throw new Error('Nobody is in house.');
  const first = issueLink(world, guest).token;
  const second = issueLink(world, guest).token;
  expect(linkedStay(world, first)).toBeUndefined();
  expect(linkedStay(world, second)?.stay).toBe(guest.stay);

  guest.stay.status = 'checked_out';
  guest.stay.checkedOutAt = now.toISOString();
  now = new Date('2026-03-05T08:00:00Z');
  expect(linkedStay(world, second)).toBeDefined();
  now = new Date('2026-03-05T10:00:00Z');
  expect(linkedStay(world, second)).toBeUndefined();

  const [other] = staysOf(world, haveli);
  const token = other && issueLink(world, other).token;
  revokeLink(world, other?.stay.id ?? '');
  expect(linkedStay(world, token ?? '')).toBeUndefined();
});

test.each([
  ['full_prepayment', 'agent'],
  ['partial_deposit', 'guest'],
  ['pay_at_hotel', 'guest'],
] as const)('the room that an agent books with %s is paid by the %s', (paymentOption, payer) => {
  const { reservations } = bookingRecords(createPlatform().world);
  const found = reservations.find(({ booking }) => booking.travelAgent);
  if (!found) throw new Error('No agent has booked');
  expect(roomPayer({ ...found, paymentOption }).type).toBe(payer);
});

test.each([
  ['agent', 'agent'],
  ['guest', 'guest'],
])(
  'a room to be paid at the hotel for which the %s pays online is on the bill of the %s',
  async (who, payer) => {
    const { act, world } = createPlatform();
    const found = bookingRecords(world).reservations.find(
      ({ booking, paymentOption, stays }) =>
        booking.travelAgent && paymentOption === 'pay_at_hotel' && stays[0]?.status === 'reserved',
    );
    if (!found) throw new Error('No client of an agent is to pay at the hotel');
    const { id: bookingId, guestEmail } = found.booking;
    const payment = { bookingId, guestEmail, paymentType: 'balance' };
    const { data } = await act(who, 'POST /payments/cashfree/create-order', payment);
    await act(who, 'POST /payments/cashfree/simulate', { orderId: data.orderId, outcome: 'paid' });
    expect(found.booking.paymentStatus).toBe('paid');
    expect(roomPayer(found).type).toBe(payer);
  },
);
