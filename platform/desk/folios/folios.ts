import type { Folio } from '../../../src/ops/core/records/folio';
import { inHouse, type BookedStay } from '../../bookings/stays';
import { addDays, hotelDate, hotelTime, nightsOf } from '../../dates';
import { foodRecords } from '../../food/food';
import { roomBillLines } from '../../food/room-bill';
import { businessDate } from '../../hotels/business-day';
import { Failure } from '../../http';
import { sumOf } from '../../money';
import { records, type World } from '../../world';
import { roomPayer } from './billing';
import { addLine, bookingPayment, folioTotals, roomNight, type NewLine } from './folio-lines';
import type { FolioLineRecord, FolioRecord } from './folio-types';
import { sampleFolios } from './sample-folios';

export { folioTotals } from './folio-lines';

export const folioRecords = records((world) => {
  const folios = sampleFolios(world);
  for (const order of foodRecords(world).orders) {
    const folio = folios.find(({ stayId, type }) => stayId === order.stayId && type === 'guest');
    if (folio) for (const line of roomBillLines(order)) addLine(folio, world.id(), order.businessDate, line);
  }
  return { folios };
});

/** Every bill of a stay, the guest's own first. */
export function foliosOf(world: World, stayId: string): FolioRecord[] {
  return folioRecords(world).folios.filter((folio) => folio.stayId === stayId);
}

/** Adds a line on the open business day. */
export function post(world: World, folio: FolioRecord, line: NewLine): FolioLineRecord {
  if (folio.status !== 'open') throw new Failure(409, `Folio ${folio.folioNumber} is closed.`);
  return addLine(folio, world.id(), businessDate(world, folio.hotelId), line);
}

/** What guests owe themselves, over all their own bills. */
export function guestOwes(world: World, stayId: string): number {
  return sumOf(
    foliosOf(world, stayId)
      .filter(({ type }) => type === 'guest')
      .map((folio) => folioTotals(folio).balance),
  );
}

/**
 * Opens the bills of a stay that checks in: the guest's own, and another where a company or an agent pays for the room.
 * What was paid with the booking stands on the room's bill as a payment.
 */
export function openFolios(world: World, guest: BookedStay, guestName: string): void {
  const payer = roomPayer(guest.reservation);
  const own = open(world, guest, 'guest', guestName);
  const room = payer.type === 'guest' ? own : open(world, guest, payer.type, payer.name);
  const advance = bookingPayment(guest);
  if (advance) post(world, room, advance);
}

function open(
  world: World,
  { reservation, stay }: BookedStay,
  type: FolioRecord['type'],
  billToName: string,
): FolioRecord {
  const { folios } = folioRecords(world);
  const folio: FolioRecord = {
    id: world.id(),
    hotelId: reservation.hotelId,
    folioNumber: `F-${1001 + folios.length}`,
    type,
    status: 'open',
    currency: reservation.booking.currency,
    billToName,
    stayId: stay.id,
    createdAt: world.now().toISOString(),
    lines: [],
    invoices: [],
  };
  folios.push(folio);
  return folio;
}

/**
 * Charges a night of a stay to whoever pays for the room, once. Whoever stays longer than booked settles that at the
 * desk.
 */
export function chargeNight(world: World, guest: BookedStay, night: string): void {
  const { booking, hotelId } = guest.reservation;
  if (night < booking.checkInDate || night >= booking.checkOutDate) return;
  const open = foliosOf(world, guest.stay.id).filter(({ status }) => status === 'open');
  const folio = open.find(({ type }) => type !== 'guest') ?? open[0];
  const isCharged = open.some(({ lines }) =>
    lines.some(({ category, ref }) => category === 'room' && ref === night),
  );
  if (!folio || isCharged) return;
  const day = businessDate(world, hotelId);
  // A closed day's figures stand.
  post(world, folio, { ...roomNight(guest, night), businessDate: night > day ? night : day });
}

/**
 * Charges the nights that guests have slept and no night audit has closed yet: whoever leaves before it runs has to
 * find them on the bill.
 */
export function chargeNightsSlept(world: World, hotelId: string): void {
  const nights = nightsOf(businessDate(world, hotelId), hotelDate(world.now()));
  if (nights.length === 0) return;
  for (const guest of inHouse(world, hotelId)) {
    const since = new Date(guest.stay.checkedInAt ?? 0);
    // Whoever comes after midnight sleeps the night before.
    for (const night of nights) {
      if (since < hotelTime(addDays(night, 1), '06:00')) chargeNight(world, guest, night);
    }
  }
}

export function wireFolio(folio: FolioRecord): Folio {
  const { lines: _, invoices: __, hotelId: ___, ...members } = folio;
  return { ...members, ...folioTotals(folio) };
}
