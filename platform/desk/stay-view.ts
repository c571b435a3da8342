import type { Stay, StayBooking, StayFolio, StayGuest, StayRoom } from '../../src/ops/core/records/stay';
import type { Reservation } from '../bookings/booking-types';
import { guestsOfRoom, stayStatus, type BookedStay } from '../bookings/stays';
import { hotelDate } from '../dates';
import { foodRecords } from '../food/food';
import { totalsOf } from '../food/order-state';
import { businessDate } from '../hotels/business-day';
import { blockOn, roomUnitRecords, type RoomUnitRecord } from '../hotels/room-units';
import { inWords, sumOf, toPaise } from '../money';
import { tasksOf, type TaskRecord } from '../staff/tasks';
import type { World } from '../world';
import { isAgentBooking } from './folios/billing';
import { foliosOf, folioTotals } from './folios/folios';
import { fullName, guestOfStay, needsFormC, shownId } from './guests/guests';

export function unitOf(world: World, roomUnitId: string | null): RoomUnitRecord | undefined {
  return roomUnitRecords(world).units.find(({ id }) => id === roomUnitId);
}

const roomOf = (unit: RoomUnitRecord | undefined): StayRoom | null =>
  unit ? { number: unit.number, housekeepingStatus: unit.housekeepingStatus } : null;

/** A guest may come once the booking stands, or when they pay at the hotel. */
export function checkInAllowed({ booking, paymentOption }: Reservation): boolean {
  const { status } = booking;
  return (
    status === 'confirmed' ||
    status === 'modified' ||
    (status === 'pending' && paymentOption === 'pay_at_hotel')
  );
}

/** What was paid at the desk for a room: payments settle what its guests had besides it first. */
function paidAtDesk(world: World, stayId: string): number {
  const lines = foliosOf(world, stayId).flatMap((folio) => folio.lines);
  const signed = lines
    .filter(({ category }) => category !== 'room' && category !== 'advance')
    .map(({ kind, amount }) => (kind === 'charge' ? -amount : amount));
  return Math.max(0, sumOf(signed));
}

/** With the booking and at the desk. */
export function paidOn(world: World, { booking, stays }: Reservation): number {
  const atDesk = sumOf(stays.map(({ id }) => paidAtDesk(world, id)));
  const bills = stays.flatMap(({ id }) => foliosOf(world, id));
  // At the last check-out the booking has taken over what was paid at the desk.
  const isOver = booking.status === 'completed' && bills.every(({ status }) => status === 'closed');
  const paid = isOver ? Math.max(booking.amountPaid, atDesk) : sumOf([booking.amountPaid, atDesk]);
  return Math.min(booking.totalAmount, paid);
}

export const dueOn = (world: World, reservation: Reservation): number =>
  toPaise(reservation.booking.totalAmount - paidOn(world, reservation));

export function paymentStatusOf(world: World, reservation: Reservation): StayBooking['paymentStatus'] {
  const { paymentStatus } = reservation.booking;
  if (paymentStatus && !['pending', 'partially_paid', 'paid'].includes(paymentStatus)) return paymentStatus;
  if (dueOn(world, reservation) <= 0) return 'paid';
  return paidOn(world, reservation) > 0 ? 'partially_paid' : 'pending';
}

function bookingOf(world: World, reservation: Reservation): StayBooking {
  const { booking } = reservation;
  return {
    reference: booking.bookingReference,
    status: booking.status,
    checkInAllowed: checkInAllowed(reservation),
    numRooms: booking.numRooms,
    source: booking.bookingSource ?? 'direct',
    paymentStatus: paymentStatusOf(world, reservation),
    isAgentBooking: isAgentBooking(reservation),
    specialRequests: booking.specialRequests || null,
    currency: booking.currency,
    guestPhone: booking.guestPhone || null,
    guestEmail: booking.guestEmail || null,
  };
}

/** Food that is neither paid nor on the guest's bill: nobody asks for the money once they have left. */
function unpaidFood(world: World, { reservation, stay }: BookedStay): string | undefined {
  const orders = foodRecords(world).orders.filter(
    (order) => order.stayId === stay.id && !order.cancelled && !order.settled && totalsOf(order).total > 0,
  );
  if (orders.length === 0) return undefined;
  const numbers = orders.map(({ orderNumber }) => orderNumber).join(', ');
  const total = sumOf(orders.map((order) => totalsOf(order).total));
  return `Food order${orders.length > 1 ? 's' : ''} ${numbers} not paid yet: ${inWords(total, reservation.booking.currency)}`;
}

/** What whoever deals with the guest should know. The last one also shows on cards. */
function alertsOf(world: World, one: BookedStay): string[] {
  const { booking, hotelId } = one.reservation;
  const status = stayStatus(one);
  if (status !== 'reserved' && status !== 'checked_in') return [];
  const guest = guestOfStay(world, one);
  const unit = unitOf(world, one.stay.roomUnitId);
  const day = businessDate(world, hotelId);
  const isDue = status === 'reserved' && booking.checkInDate <= day;
  const isStillTaken =
    isDue &&
    unit &&
    guestsOfRoom(world, unit, { from: day, to: booking.checkOutDate }).some(
      ({ stay }) => stay.id !== one.stay.id,
    );
  return [
    status === 'reserved' &&
      booking.checkInDate < day &&
      booking.checkInDate < hotelDate(world.now()) &&
      'Expected on an earlier day',
    isStillTaken && `Room ${unit.number} is not free yet`,
    isDue && unit && blockOn(world, unit.id, day) && `Room ${unit.number} is out of order`,
    status === 'checked_in' && unpaidFood(world, one),
    status === 'reserved' && guest.isBlacklisted && 'Flagged guest: a supervisor must check them in',
  ].filter((alert) => typeof alert === 'string');
}

function stayFolios(world: World, stayId: string): StayFolio[] {
  return foliosOf(world, stayId).map((folio) => ({
    id: folio.id,
    folioNumber: folio.folioNumber,
    type: folio.type,
    status: folio.status,
    balance: folioTotals(folio).balance,
  }));
}

const isOpen = ({ status }: TaskRecord) => status === 'open' || status === 'in_progress';

function requestsOf(world: World, { reservation, stay }: BookedStay): TaskRecord[] {
  return tasksOf(world, reservation.hotelId).filter(
    ({ source, stayId }) => source === 'guest' && stayId === stay.id,
  );
}

type ListedStay = Omit<Stay, 'guestRequests'>;

function baseStay(world: World, one: BookedStay): ListedStay {
  const { reservation, stay } = one;
  const { booking } = reservation;
  return {
    id: stay.id,
    bookingId: booking.id,
    status: stayStatus(one),
    guestName: fullName(guestOfStay(world, one)),
    categoryName: booking.roomType,
    arrivalDate: booking.checkInDate,
    departureDate: booking.checkOutDate,
    adults: stay.adults,
    children: stay.children,
    roomIndex: stay.roomIndex,
    room: roomOf(unitOf(world, stay.roomUnitId)),
    booking: bookingOf(world, reservation),
    folios: stayFolios(world, stay.id),
    alerts: alertsOf(world, one),
    checkoutRequestedAt: stay.checkoutRequestedAt,
  };
}

/** A stay in the lists of the front desk. */
export function listedStay(world: World, one: BookedStay): ListedStay {
  const stay = baseStay(world, one);
  return {
    ...stay,
    booking: stay.booking && { ...stay.booking, bookingBalance: dueOn(world, one.reservation) },
    openGuestRequests: requestsOf(world, one).filter(isOpen).length,
  };
}

/** One stay with all that the desk works on. */
export function detailedStay(world: World, one: BookedStay, mayReadId: boolean): Stay {
  const guest = guestOfStay(world, one);
  const guestProfile: StayGuest = {
    firstName: guest.firstName,
    lastName: guest.lastName,
    isVip: guest.isVip,
    phone: guest.phone,
    email: guest.email,
    nationality: guest.nationality,
    idType: guest.idType,
    idNumber: shownId(guest, mayReadId),
    requiresFormC: needsFormC(guest),
  };
  return {
    ...baseStay(world, one),
    roomUnitId: one.stay.roomUnitId,
    guestProfile,
    guestRequests: requestsOf(world, one)
      .sort(
        (first, second) =>
          Number(isOpen(second)) - Number(isOpen(first)) || second.createdAt.localeCompare(first.createdAt),
      )
      .map(({ id, title, status, priority, description, createdAt, completedAt }) => ({
        id,
        title,
        status,
        priority,
        message: description,
        createdAt,
        completedAt,
      })),
  };
}
