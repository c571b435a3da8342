import { amountOf } from '@/core/domain/amount';
import {
  addDays,
  agreedEstimate,
  emptyOfflineForm,
  linePersons,
  nightsBetween,
  prefilledOfflineForm,
  type OfflineForm,
  type OfflineQuote,
  type OfflineQuoteLine,
  type OfflineResult,
  type RackPrefill,
  type RoomLine,
} from '@/core/domain/bookings/offline-booking';
import { money } from '@/core/format/display';
import { counted } from '@/core/format/words';

/** Who records the booking: a hotelier for one of their hotels, or the front desk of the open property. */
export type OfflineMode = 'hotelier' | 'ops';

export function startingForm(hotelId: string | undefined, prefill: RackPrefill | null): OfflineForm {
  return hotelId && prefill ? prefilledOfflineForm(hotelId, prefill) : emptyOfflineForm(hotelId);
}

const isRackLine = (line: RoomLine) => !!line.roomUnitIds?.length;

/** The numbered rooms were chosen on the room rack: then the lines and their room categories are fixed. */
export const isRackBooking = (form: OfflineForm) => form.rooms.some(isRackLine);

type Dates = Partial<Pick<OfflineForm, 'checkInDate' | 'checkOutDate'>>;

/** Another check-in with as many nights as before. */
export function movedTo(checkInDate: string, form: OfflineForm): Dates {
  const nights = Math.max(1, nightsBetween(form.checkInDate, form.checkOutDate));
  return { checkInDate, checkOutDate: addDays(checkInDate, nights) ?? form.checkOutDate };
}

/** Nothing while the check-in names no day to count from. */
export function withNights(nights: number, { checkInDate }: OfflineForm): Dates {
  const checkOutDate = addDays(checkInDate, nights);
  return checkOutDate ? { checkOutDate } : {};
}

/** The first line begins with the first category of its hotel, further ones without any. */
export function firstRoomFilled(rooms: RoomLine[], categoryIds: readonly string[]): RoomLine[] | null {
  const [first, ...others] = rooms;
  const [roomId] = categoryIds;
  if (!first || !roomId || isRackLine(first) || categoryIds.includes(first.roomId)) return null;
  return [{ ...first, roomId, ratePlanId: '' }, ...others];
}

export function personsText(line: RoomLine): { total: number; detail: string } {
  const children = line.childAges.length;
  const party =
    children > 0 ? ` (${counted(line.numAdults, 'adult')} + ${counted(children, 'child', 'children')})` : '';
  const rooms = isRackLine(line) ? ` in ${counted(line.numRooms, 'room')}` : '';
  return { total: linePersons(line), detail: party + rooms };
}

export function stayTotalLabel(line: RoomLine, nights: number): string {
  const rooms = line.numRooms > 1 ? `, all ${line.numRooms} rooms` : '';
  return `Total for ${counted(nights || '…', 'night')}${rooms}`;
}

/** What the agreed price comes to, as far as the app can tell; nothing while there is none. */
export function estimateText(
  line: RoomLine,
  nights: number,
  ratesIncludeTax: boolean,
  currency: string,
): string | null {
  const estimate = agreedEstimate(line, nights);
  if (estimate === null) return null;
  const factors = {
    rate: '',
    room: `${counted(line.numRooms, 'room')} × ${counted(nights, 'night')} = `,
    per_person: `${counted(linePersons(line), 'person')} × ${counted(nights, 'night')} = `,
    stay_total: 'Stay total ',
  };
  const tax = ratesIncludeTax ? 'incl. GST' : '+ GST';
  return `${factors[line.priceMode]}${money(estimate, currency)} ${tax}. The summary below shows the final price.`;
}

/** Why nothing is recorded yet: the price is no longer the one that the user has seen. */
export function priceObjection(latest: OfflineQuote, shown: OfflineQuote): string | null {
  const [now, before] = [latest, shown].map(({ totalAmount, currency }) => money(totalAmount, currency));
  return now === before ? null : `Nothing was recorded: the total is now ${now}, no longer ${before}.`;
}

/** A quote without lines is its own only one. */
export const quoteLines = (quote: OfflineQuote): OfflineQuoteLine[] =>
  quote.lines.length > 0 ? quote.lines : [quote];

/** What was agreed, beside what the hotel's own rate would have been. */
export function agreedText(line: OfflineQuoteLine, currency: string): string | null {
  const agreed = line.agreedPricing;
  if (!agreed) return null;
  const price = (amount: Parameters<typeof money>[0]) => money(amount, currency);
  const children = amountOf(agreed.children);

  let terms: string;
  if (agreed.mode === 'stay_total') {
    terms = `${price(agreed.stayTotal ?? agreed.enteredTotal)} for the stay`;
  } else if (agreed.mode === 'per_person') {
    const child = children ? ` + ${price(agreed.perChildRate)}/child` : '';
    terms = `${price(agreed.perPersonRate)}/adult${child} per night`;
  } else {
    const adults = agreed.extraAdults
      ? ` + ${agreed.extraAdults} extra adult × ${price(agreed.extraAdultRate)}`
      : '';
    const child =
      children && amountOf(agreed.extraChildRate)
        ? ` + ${children} child × ${price(agreed.extraChildRate)}`
        : '';
    terms = `${price(agreed.nightlyRate)}/room${adults}${child} per night`;
  }
  const tax = agreed.ratesIncludeTax ? ' incl. GST' : ' + GST';
  return `Agreed: ${terms}${tax}. Hotel rate would be ${price(line.computedRoomAmount)} before GST.`;
}

export function resultTitle({ booking, groupReference, linkedBookings }: OfflineResult): string {
  return linkedBookings.length > 0
    ? `${linkedBookings.length} linked bookings recorded · ${groupReference}`
    : `Booking ${booking.bookingReference} recorded`;
}
