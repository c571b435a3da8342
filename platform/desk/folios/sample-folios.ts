/*
 * Builds the bills that the sample world starts with. For each organized hotel it takes the stays
 * that are in house or left within 31 days, opens a bill for the guest and, where someone else
 * pays for the room, a second one, then posts advance, nights and extras. The Haveli afterwards
 * gets four bills written by hand, has its oldest company bills settled, and gets invoices for
 * what is closed. Ids and numbers come from running counts shared by the inner functions, so
 * changing the order of calls renumbers what follows.
 */
import { staysOf, stayStatus, type BookedStay } from '../../bookings/stays';
import { addDays, hotelTime, nightsOf } from '../../dates';
import { businessDate } from '../../hotels/business-day';
import { hotelRecords } from '../../hotels/hotels';
import { settingsOf } from '../../hotels/settings';
import { withId } from '../../http';
import { toPaise } from '../../money';
import { sampleId } from '../../sample-id';
import { organizedHotels } from '../../staff/members';
import type { World } from '../../world';
import { roomPayer } from './billing';
import { addLine, bookingPayment, folioTotals, roomNight, type NewLine } from './folio-lines';
import type { FolioRecord } from './folio-types';
import { invoiceNumber, invoiceOf } from './invoices';

const HAVELI = sampleId('hotel', 2);

/** How many bills the Haveli has open: just more than fit on a page. */
const OPEN_AT_THE_HAVELI = 51;

/**
 * The amount includes tax, and taxAmount says how much of it is tax. A minibar charge of 450 at 18
 * percent has 81 of tax and an amount of 531, the figure that the reversed minibar line below
 * repeats.
 */
function charge(category: string, description: string, net: number, taxPercent: number): NewLine {
  const taxAmount = toPaise((net * taxPercent) / 100);
  return {
    kind: 'charge',
    category,
    description,
    amount: toPaise(net + taxAmount),
    taxAmount,
    taxPercent,
  };
}

const EXTRAS: NewLine[] = [
  charge('food', 'Dinner, Courtyard Restaurant', 1840, 5),
  charge('laundry', 'Laundry, 6 pieces', 540, 18),
  charge('food', 'Room service', 760, 5),
  charge('transport', 'Car from the airport', 1200, 5),
  charge('food', 'High tea', 980, 5),
  charge('spa', 'Abhyanga massage, 60 minutes', 2200, 18),
];

const METHODS = ['upi', 'card', 'cash', 'upi', 'bank_transfer'];

/** What guests in house have had besides the room, by the number of their booking; and days before the business day. */
const AT_THE_DESK: Record<number, [line: NewLine, daysAgo: number][]> = {
  52: [[charge('food', 'Lunch, Courtyard Restaurant', 1260, 5), 0]],
  57: [[charge('laundry', 'Laundry, 3 pieces', 500, 18), 1]],
  58: [[charge('food', 'Dinner, Courtyard Restaurant', 1790, 5), 1]],
  59: [[charge('transport', 'Day trip to Amber Fort', 2800, 5), 0]],
  60: [
    [charge('food', 'Dinner, Courtyard Restaurant', 2150, 5), 1],
    [{ ...charge('minibar', 'Minibar', 450, 18), reversedAmount: 531 }, 1],
    [{ ...charge('minibar', 'Minibar: not taken by the guest', 450, 18), kind: 'allowance' }, 0],
  ],
};

/** At the start every stay of the last weeks has its bill, and some people without a stay have one. */
export function sampleFolios(world: World): FolioRecord[] {
  const folios: FolioRecord[] = [];
  // Counts lines across all bills and hotels, so no two lines get the same id.
  let lines = 0;

  const add = (folio: FolioRecord, day: string, line: NewLine) => {
    lines += 1;
    return addLine(folio, sampleId('folio line', lines), day, line);
  };
  // Settles whatever is owed at that moment in one payment, so every charge must be posted before
  // it. A bill with nothing owing, or with money to spare, gets no payment line.
  const pay = (folio: FolioRecord, day: string, paymentMethod: string) => {
    const { balance } = folioTotals(folio);
    if (balance <= 0) return;
    add(folio, day, {
      kind: 'payment',
      category: 'payment',
      description: 'Payment received',
      amount: balance,
      paymentMethod,
    });
  };
  const open = (
    hotelId: string,
    type: FolioRecord['type'],
    billToName: string,
    createdAt: string,
    stayId: string | null,
  ): FolioRecord => {
    // Id and number follow from how many bills exist already: the first is F-1001, the second
    // F-1002. The bill has to be pushed before the next one is opened, or both would carry the
    // same number.
    const folio: FolioRecord = {
      id: sampleId('folio', folios.length + 1),
      hotelId,
      folioNumber: `F-${1001 + folios.length}`,
      type,
      status: 'open',
      currency: 'INR',
      billToName,
      stayId,
      createdAt,
      lines: [],
      invoices: [],
    };
    folios.push(folio);
    return folio;
  };

  // Gives back the guest's own bill and the one that bears the room. They are the same object when
  // the guest pays for the room, which the caller checks with room !== own.
  function billsOf(guest: BookedStay, day: string): { own: FolioRecord; room: FolioRecord } {
    const { reservation, stay } = guest;
    const { booking, hotelId } = reservation;
    const since = stay.checkedInAt ?? booking.createdAt;
    const own = open(hotelId, 'guest', booking.guestName, since, stay.id);
    const payer = roomPayer(reservation);
    const room = payer.type === 'guest' ? own : open(hotelId, payer.type, payer.name, since, stay.id);
    const advance = bookingPayment(guest);
    if (advance) add(room, booking.checkInDate, advance);
    // The open business day is charged when it closes.
    const until = booking.checkOutDate < day ? booking.checkOutDate : day;
    // With a business day of 1 March, a stay from 26 February to 3 March is charged for 26, 27 and
    // 28 February. A guest who has left is charged up to the check-out date.
    for (const date of nightsOf(booking.checkInDate, until)) add(room, date, roomNight(guest, date));
    return { own, room };
  }

  for (const hotelId of organizedHotels(world)) {
    const day = businessDate(world, hotelId);
    // Sorted by check-in time because the position in this list picks the extra and the payment
    // method below, and the order of the bills decides which count as oldest.
    const stays = staysOf(world, hotelId)
      .filter((one) => ['checked_in', 'checked_out'].includes(stayStatus(one)))
      .filter(({ reservation }) => reservation.booking.checkOutDate >= addDays(day, -31))
      .sort((one, other) => (one.stay.checkedInAt ?? '').localeCompare(other.stay.checkedInAt ?? ''));
    stays.forEach((guest, index) => {
      const { booking } = guest.reservation;
      const { own, room } = billsOf(guest, day);
      if (guest.stay.status === 'checked_in') {
        // Object keys are strings, so each is turned back into a number to build the booking id it
        // stands for. A booking that isn't in the table adds no lines.
        const extras = Object.entries(AT_THE_DESK).find(
          ([number]) => booking.id === sampleId('booking', Number(number)),
        );
        for (const [line, daysAgo] of extras?.[1] ?? []) add(own, addDays(day, -daysAgo), line);
        // Guests in house keep their bills open, without the extras and payment of those who have
        // left.
        return;
      }
      // The divisor is two more than the list is long, so with six extras the positions 6 and 7 of
      // every eight find nothing and those guests have no extra.
      const extra = EXTRAS[index % (EXTRAS.length + 2)];
      const last = addDays(booking.checkOutDate, -1);
      if (extra) add(own, last, extra);
      // Comes after the extra, so that the balance being paid includes it and the bill closes at
      // zero.
      pay(own, booking.checkOutDate, METHODS[index % METHODS.length] ?? 'upi');
      own.status = 'closed';
      // A room billed to someone else stays open until it is paid, unless the advance already
      // covers it.
      if (room !== own && folioTotals(room).balance <= 0) room.status = 'closed';
    });
  }

  const day = businessDate(world, HAVELI);
  const at = (daysAgo: number, time = '12:10') => hotelTime(addDays(day, -daysAgo), time).toISOString();

  const friends = open(HAVELI, 'guest', 'Yusuf Merchant', at(1, '21:40'), sampleId('stay', 56));
  add(friends, addDays(day, -1), charge('food', 'Dinner for six, Courtyard Restaurant', 7400, 5));

  const lunch = open(HAVELI, 'guest', 'Rotary Club of Jaipur', at(4), null);
  add(lunch, addDays(day, -4), charge('banquet', 'Lunch for 24 in the inner courtyard', 31_200, 5));

  // Holds a payment and no charge, so the money stands to the payer's credit.
  const music = open(HAVELI, 'guest', 'Chandpole Merchants’ Association', at(2), null);
  add(music, addDays(day, -2), {
    kind: 'payment',
    category: 'advance',
    description: 'Advance for an evening of folk music',
    amount: 25_000,
    paymentMethod: 'bank_transfer',
  });

  const wedding = open(HAVELI, 'guest', 'Shekhawat–Rathi wedding', at(21), null);
  const hall = add(
    wedding,
    addDays(day, -21),
    charge('banquet', 'Both courtyards for a wedding', 240_000, 18),
  );
  // Marks the whole charge as taken back. The allowance below has the same amount, 283,200 with
  // tax, so the bill can close without a payment.
  hall.reversedAmount = hall.amount;
  add(wedding, addDays(day, -13), {
    ...charge('banquet', 'Wedding called off: courtyards taken back', 240_000, 18),
    kind: 'allowance',
  });
  wedding.status = 'closed';

  // Companies pay by transfer, weeks later. The oldest bills are paid.
  const inHouse = new Set(
    staysOf(world, HAVELI)
      .filter((one) => stayStatus(one) === 'checked_in')
      .map(({ stay }) => stay.id),
  );
  // Counted after the four bills above were added, so those of them still open are among the 51.
  const openAtHaveli = folios.filter(({ hotelId, status }) => hotelId === HAVELI && status === 'open');
  // With 60 bills open, the first 9 company bills are taken; with 51 or fewer, none. Guests in
  // house are left out, as their nights are still being charged.
  const oldest = openAtHaveli
    .filter(({ type, stayId }) => type === 'company' && !inHouse.has(stayId ?? ''))
    .slice(0, Math.max(0, openAtHaveli.length - OPEN_AT_THE_HAVELI));
  for (const folio of oldest) {
    pay(folio, addDays(day, -6), 'bank_transfer');
    folio.status = 'closed';
  }

  // Has to come last, since it picks the bills by their final status.
  issueInvoices(
    world,
    folios.filter(({ hotelId, status }) => hotelId === HAVELI && status === 'closed'),
  );
  return folios;
}

const closedOn = ({ lines }: FolioRecord) => lines.at(-1)?.businessDate ?? '';

/** One for each closed bill. The last one was written to the wrong name at first. */
function issueInvoices(world: World, closed: FolioRecord[]): void {
  const hotel = withId(hotelRecords(world).hotels, HAVELI, 'Hotel');
  const settings = settingsOf(world, HAVELI);
  // Invoices and credit notes share one count, so they form a single series that starts at 181.
  let count = 0;
  const issue = (folio: FolioRecord, kind: 'tax_invoice' | 'credit_note', issueDate: string) => {
    count += 1;
    const number = invoiceNumber(settings.invoicePrefix, issueDate, 180 + count);
    const invoice = invoiceOf(folio, hotel, settings, {
      id: sampleId('invoice', count),
      invoiceNumber: number,
      kind,
      issueDate,
    });
    folio.invoices.push(invoice);
    return invoice;
  };

  // Sorted by closing date so that the numbers rise with the dates. A bill without a charge gets
  // no invoice.
  const billed = closed
    .filter(({ lines }) => lines.some(({ kind }) => kind === 'charge'))
    .sort((one, other) => closedOn(one).localeCompare(closedOn(other)));
  billed.forEach((folio, index) => {
    const first = issue(folio, 'tax_invoice', closedOn(folio));
    if (folio.lines.some(({ kind }) => kind === 'allowance')) issue(folio, 'credit_note', closedOn(folio));
    if (index === billed.length - 1) {
      // The cancelled invoice stays on the bill and keeps its number; its replacement takes the
      // next one.
      first.status = 'cancelled';
      issue(folio, 'tax_invoice', closedOn(folio));
    }
  });
}
