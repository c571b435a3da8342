import type { BookedStay } from '../../bookings/stays';
import { nightsOf } from '../../dates';
import { partOf, percentOf, sumOf, toPaise } from '../../money';
import type { FolioLineRecord, FolioRecord } from './folio-types';

export type NewLine = Pick<FolioLineRecord, 'kind' | 'category' | 'description' | 'amount'> &
  Partial<FolioLineRecord>;

export function folioTotals({ lines }: FolioRecord) {
  const total = (isCharge: boolean) =>
    sumOf(lines.filter(({ kind }) => (kind === 'charge') === isCharge).map(({ amount }) => amount));
  const chargesTotal = total(true);
  const creditsTotal = total(false);
  return { chargesTotal, creditsTotal, balance: toPaise(chargesTotal - creditsTotal) };
}

/** `day` is the business day on which the line is posted. */
export function addLine(folio: FolioRecord, id: string, day: string, line: NewLine): FolioLineRecord {
  const added: FolioLineRecord = {
    id,
    taxAmount: 0,
    taxPercent: 0,
    reversedAmount: 0,
    serviceDate: day,
    businessDate: day,
    paymentMethod: null,
    ref: null,
    ...line,
  };
  folio.lines.push(added);
  return added;
}

/** The charge for one night of a stay: an equal share of what the booking costs. */
export function roomNight({ reservation: { booking }, stay }: BookedStay, date: string): NewLine {
  const nights = nightsOf(booking.checkInDate, booking.checkOutDate);
  const share = (total: number) =>
    partOf(
      total,
      nights.length * booking.numRooms,
      (stay.roomIndex - 1) * nights.length + nights.indexOf(date),
    );
  return {
    kind: 'charge',
    category: 'room',
    description: booking.roomType,
    amount: share(booking.totalAmount),
    taxAmount: share(Number(booking.taxAmount)),
    taxPercent: percentOf(Number(booking.taxAmount), Number(booking.subtotal)),
    serviceDate: date,
    ref: date,
  };
}

/** This room's part of what was paid with the booking; nothing when nothing was. */
export function bookingPayment({ reservation: { booking }, stay }: BookedStay): NewLine | undefined {
  return booking.amountPaid > 0
    ? {
        kind: 'payment',
        category: 'advance',
        description: `Paid with booking ${booking.bookingReference}`,
        amount: partOf(booking.amountPaid, booking.numRooms, stay.roomIndex - 1),
        paymentMethod: booking.metadata.paymentMethod ?? 'online',
        ref: booking.id,
      }
    : undefined;
}
