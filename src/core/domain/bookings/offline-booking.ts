/*
 * Carries an offline booking from typed form to request body and from reply to result. A form
 * starts empty or from rooms picked on the rack, `stayIssue` guards the quote and `formIssue` the
 * recording, and both return the first message to show or null. `quotePayload` then asks for the
 * price and `createPayload` extends that same body to record the booking. Amounts stay as typed
 * text in the form and become numbers through `typedAmount`, which gives NaN for unreadable text.
 * The payload builders check nothing themselves, so the matching issue function has to have
 * returned null first.
 */
import { EMAIL } from '@/core/domain/patterns';
import { separatorIssue, ungrouped } from '@/core/format/number-text';
import { counted } from '@/core/format/words';
import { listOf, madeRecordOf, type Gaps } from '../../api/replies';
import { utcDateText, utcMidnight } from '../../format/calendar';
import { amountOf, type Amount } from '../amount';
import { lookUp, memberOf } from '../look-up';
import { bookingGaps, type AgreedPricing, type Booking } from './booking';

// Bookings that reach a property outside the platform and are recorded by its staff. The hotelier's reservations and
// the operations front desk share this form. The property's calendar is India's, wherever the phone is.

export const MAX_ROOM_LINES = 10;
/**
 * Counted after blank ids are dropped; `rackLine` refuses a line with more.
 */
const MAX_ROOMS_PER_LINE = 50;

/**
 * The source type is derived from these values, so a new entry also needs a label in
 * `BOOKING_SOURCE_LABELS` before the code compiles. An empty `detailLabel` also means that
 * `createPayload` does not send the typed detail for that source.
 */
export const OFFLINE_SOURCES = [
  { value: 'walk_in', label: 'Walk-in', hint: 'Guest arrived at the property', detailLabel: '' },
  { value: 'phone', label: 'Phone', hint: 'Booked over a call', detailLabel: '' },
  { value: 'whatsapp', label: 'WhatsApp', hint: 'Booked over WhatsApp chat', detailLabel: '' },
  {
    value: 'direct',
    label: 'Direct / Email',
    hint: 'Email, website enquiry, repeat guest',
    detailLabel: 'How they reached you',
  },
  {
    value: 'travel_agent',
    label: 'Travel agent',
    hint: 'Offline agent not on Talvor',
    detailLabel: 'Agent / agency name',
  },
  {
    value: 'ota',
    label: 'Other OTA',
    hint: 'Travel sites, booking portals… entered by hand',
    detailLabel: 'OTA name',
  },
  {
    value: 'corporate',
    label: 'Corporate',
    hint: 'Company or contract booking',
    detailLabel: 'Company name',
  },
] as const;
type OfflineSource = (typeof OFFLINE_SOURCES)[number]['value'];

export const OFFLINE_PAYMENT_METHODS = [
  { value: 'cash', label: 'Cash' },
  { value: 'upi', label: 'UPI' },
  { value: 'card', label: 'Card' },
  { value: 'bank_transfer', label: 'Bank transfer' },
  { value: 'cheque', label: 'Cheque' },
  { value: 'other', label: 'Other' },
] as const;
type OfflinePaymentMethod = (typeof OFFLINE_PAYMENT_METHODS)[number]['value'];

/** Shorter than the form's own labels: these stand on every recorded booking. */
export const BOOKING_SOURCE_LABELS: Readonly<Record<OfflineSource, string>> = {
  direct: 'Direct',
  walk_in: 'Walk-in',
  phone: 'Phone',
  whatsapp: 'WhatsApp',
  travel_agent: 'Travel agent',
  ota: 'OTA',
  corporate: 'Corporate',
};

export function sourceLabel(source: string | null | undefined): string {
  // A source without a label is shown by its own value, so bookings from other channels stay
  // readable; null and empty text become a dash.
  return source ? (lookUp(BOOKING_SOURCE_LABELS, source) ?? source) : '—';
}

/** "rate" is the hotel's own rate plan; the others are prices agreed with the guest. */
export type PriceMode = 'rate' | 'room' | 'per_person' | 'stay_total';

/** One room category of the booking. Prices are texts as typed. */
export interface RoomLine {
  /**
   * Tells lines apart within the app, even two with the same room category; it is not part of the
   * request.
   */
  key: string;
  roomId: string;
  /** Empty for the category's default pricing. */
  ratePlanId: string;
  /**
   * When rooms were picked on the rack, this has to equal the number of picked rooms, or
   * `lineIssue` objects.
   */
  numRooms: number;
  /** Over all rooms of the line. */
  numAdults: number;
  /**
   * One entry per child, so its length is the number of children; whole years from 5 to 11 pass
   * `lineIssue`.
   */
  childAges: number[];
  /** Per child: with a bed, without one, or null to let the platform decide. */
  childBeds: (boolean | null)[];
  /**
   * Decides which of the price texts below are checked, estimated and sent. The others may keep
   * what was typed before a change of mode, without effect.
   */
  priceMode: PriceMode;
  /**
   * For one room, covering the base occupancy; adults beyond that are priced by `extraAdultRate`.
   */
  nightlyRate: string;
  extraAdultRate: string;
  extraChildRate: string;
  perPersonRate: string;
  /** Empty for the adult's price. */
  perChildRate: string;
  stayTotal: string;
  /** The numbered rooms chosen on the room rack, and their numbers in the same order. */
  roomUnitIds?: string[];
  /**
   * For display only: the request carries the ids, not these. An entry is empty when the rack's
   * numbers could not be paired with the ids.
   */
  roomNumbers?: string[];
}

export interface OfflineForm {
  hotelId: string;
  checkInDate: string;
  checkOutDate: string;
  rooms: RoomLine[];
  /**
   * Concerns agreed prices alone; it is not sent while every line uses the hotel's own rate.
   */
  ratesIncludeTax: boolean;
  source: OfflineSource;
  sourceDetail: string;
  externalReference: string;
  guestFirstName: string;
  guestLastName: string;
  guestPhone: string;
  guestEmail: string;
  companyName: string;
  gstin: string;
  billingState: string;
  specialRequests: string;
  internalNotes: string;
  /**
   * Text as typed. The payment method and reference travel only when this comes to more than zero.
   */
  amountCollected: string;
  paymentMethod: OfflinePaymentMethod;
  paymentReference: string;
  sendGuestConfirmation: boolean;
}

/** Rooms picked on the room rack for a new reservation. */
export interface RackPrefill {
  checkInDate: string;
  checkOutDate: string;
  lines: RackLine[];
}

interface RackLine {
  roomId: string;
  categoryName?: string;
  roomUnitIds: string[];
  roomNumbers: string[];
}

export interface OfflineQuoteLine {
  roomId?: string | null;
  roomType: string;
  numRooms?: number | null;
  nightsCount?: number | null;
  nightlyRate?: Amount | null;
  subtotal?: Amount | null;
  totalAmount?: Amount | null;
  /** What the hotel's own rate would have charged, before GST. */
  computedRoomAmount?: Amount | null;
  agreedPricing?: AgreedPricing | null;
}

/** A stay of one line may come without `lines`; the quote itself then carries that line's members. */
export interface OfflineQuote extends OfflineQuoteLine {
  totalAmount: Amount;
  currency?: string | null;
  taxPercent?: number | null;
  taxAmount?: Amount | null;
  lines: OfflineQuoteLine[];
}

export const offlineQuoteGaps: Gaps<OfflineQuote> = { roomType: '', lines: [{ roomType: '' }] };

export interface OfflineResult {
  booking: Booking;
  /** Set when the room lines became several bookings, one each. */
  groupReference: string;
  linkedBookings: Booking[];
  /** The front desk's reply also lists the stays it opened. */
  stays: {
    id: string;
    bookingId?: string | null;
    roomNumber: string;
    roomIndex?: number | null;
    arrivalDate?: string | null;
  }[];
}

const DAY = 86_400_000;
/**
 * Five and a half hours in milliseconds. A constant is enough because India keeps the same offset
 * all year.
 */
const INDIA_OFFSET = 19_800_000;

export function istToday(now: number = Date.now()): string {
  // Shifts the instant by India's offset and then reads the UTC date, so the phone's own time zone
  // never enters: 20:00 UTC on 4 March becomes 01:30 on 5 March.
  return utcDateText(now + INDIA_OFFSET);
}

/** Null for a text that names no day, so that a half-typed date can be passed as it is. */
export function addDays(date: string, days: number): string | null {
  const midnight = utcMidnight(date);
  // Compared with null and not by truth, because midnight on 1 January 1970 is 0 and still a valid
  // day.
  return midnight === null ? null : utcDateText(midnight + days * DAY);
}

export function earliestCheckIn(now: number = Date.now()): string {
  return istToday(now - DAY);
}

/**
 * Gives 0 for a reversed, equal or unreadable pair, so callers need a single test for less than
 * one night. Both ends are UTC midnights, which keeps daylight saving changes on the phone out of
 * the count.
 */
export function nightsBetween(from: string, to: string): number {
  const start = utcMidnight(from);
  const end = utcMidnight(to);
  return start === null || end === null ? 0 : Math.max(0, Math.round((end - start) / DAY));
}

/**
 * Shared by all lines made in this session; it keeps keys distinct when several lines are made
 * within one millisecond.
 */
let lineCount = 0;

export function emptyRoomLine(): RoomLine {
  lineCount += 1;
  return {
    key: `line-${Date.now().toString(36)}-${lineCount}`,
    roomId: '',
    ratePlanId: '',
    numRooms: 1,
    numAdults: 2,
    childAges: [],
    childBeds: [],
    priceMode: 'rate',
    nightlyRate: '',
    extraAdultRate: '',
    extraChildRate: '',
    perPersonRate: '',
    perChildRate: '',
    stayTotal: '',
  };
}

export function emptyOfflineForm(hotelId = ''): OfflineForm {
  // Read once, so that both dates come from the same instant. With two readings around midnight
  // the default stay could span two nights and not one.
  const now = Date.now();
  return {
    hotelId,
    checkInDate: istToday(now),
    checkOutDate: istToday(now + DAY),
    rooms: [emptyRoomLine()],
    ratesIncludeTax: false,
    source: 'walk_in',
    sourceDetail: '',
    externalReference: '',
    guestFirstName: '',
    guestLastName: '',
    guestPhone: '',
    guestEmail: '',
    companyName: '',
    gstin: '',
    billingState: '',
    specialRequests: '',
    internalNotes: '',
    amountCollected: '',
    paymentMethod: 'cash',
    paymentReference: '',
    sendGuestConfirmation: false,
  };
}

export function prefilledOfflineForm(hotelId: string, prefill: RackPrefill): OfflineForm {
  // Later members override the empty form's. Each picked room counts as one room with two adults,
  // so three ids give 3 rooms and 6 adults, which satisfies the room count check in `lineIssue`.
  // The lists are copied so that changes to the form leave the rack's choice alone.
  return {
    ...emptyOfflineForm(hotelId),
    checkInDate: prefill.checkInDate,
    checkOutDate: prefill.checkOutDate,
    rooms: prefill.lines.map((line) => ({
      ...emptyRoomLine(),
      roomId: line.roomId,
      numRooms: line.roomUnitIds.length,
      numAdults: line.roomUnitIds.length * 2,
      roomUnitIds: [...line.roomUnitIds],
      roomNumbers: [...line.roomNumbers],
    })),
  };
}

/**
 * Fixed width with leading zeros, which makes comparing two such texts the same as comparing the
 * dates.
 */
const DATE_FORM = /^\d{4}-\d{2}-\d{2}$/;

const isFilledText = (value: unknown): value is string => typeof value === 'string' && value !== '';

const textOf = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : '';

/**
 * Returns null for an entry without a room id or with no usable unit ids, and `parseRackPrefill`
 * then refuses the whole choice. The entry comes from parsed JSON, so each member is checked
 * before use.
 */
function rackLine(entry: unknown): RackLine | null {
  const roomId = memberOf(entry, 'roomId');
  const unitIds = memberOf(entry, 'roomUnitIds');
  const numbers = memberOf(entry, 'roomNumbers');
  const categoryName = memberOf(entry, 'categoryName');
  // Blank ids are dropped before the counts below, so "a", "", "b", "c" is a line of three rooms
  // and needs three numbers.
  const roomUnitIds = Array.isArray(unitIds) ? unitIds.filter(isFilledText) : [];
  if (!isFilledText(roomId) || roomUnitIds.length < 1 || roomUnitIds.length > MAX_ROOMS_PER_LINE) return null;
  // Numbers are paired with ids by position. When the counts differ no pairing can be relied on,
  // so each room gets an empty number and not somebody else's.
  return {
    roomId,
    ...(typeof categoryName === 'string' && { categoryName }),
    roomUnitIds,
    roomNumbers:
      Array.isArray(numbers) && numbers.length === roomUnitIds.length
        ? numbers.map(textOf)
        : roomUnitIds.map(() => ''),
  };
}

/** Reads the room rack's choice from the route: all of it, or null when any part is malformed. */
export function parseRackPrefill(params: {
  checkIn?: unknown;
  checkOut?: unknown;
  rooms?: unknown;
}): RackPrefill | null {
  const { checkIn, checkOut, rooms } = params;
  // A route parameter can also be missing or a list, and only plain text can be matched and parsed
  // below.
  if (typeof checkIn !== 'string' || typeof checkOut !== 'string' || typeof rooms !== 'string') return null;
  // Comparing the texts works because both have passed the date pattern first. Equal dates are
  // refused, since a stay needs a night.
  if (!DATE_FORM.test(checkIn) || !DATE_FORM.test(checkOut) || checkOut <= checkIn) return null;
  let entries: unknown;
  try {
    entries = JSON.parse(rooms);
  } catch {
    return null;
  }
  if (!Array.isArray(entries) || entries.length < 1 || entries.length > MAX_ROOM_LINES) return null;
  // Bad entries are removed only to be counted: a shorter list than the original means at least
  // one was malformed.
  const lines = entries.map(rackLine).filter((line) => line !== null);
  return lines.length === entries.length ? { checkInDate: checkIn, checkOutDate: checkOut, lines } : null;
}

const isBlank = (text: string) => text.trim() === '';

/** To the nearest hundredth, halves upwards: 1.005 is 1.01, though its binary form lies just below the half. */
const toHundredths = (value: number) => Math.round(Number((value * 100).toPrecision(15))) / 100;

/**
 * `ungrouped` takes out thousands commas, so "28,784" reads as 28784, while "249,50" stays
 * unreadable and gives NaN. Callers must allow for NaN, for which every comparison is false.
 */
function typedAmount(text: string): number {
  const value = Number(ungrouped(text));
  return Number.isFinite(value) ? toHundredths(value) : NaN;
}

/**
 * Keeps blank apart from zero: a blank price is left out of the request, whereas "0" is sent as an
 * agreed price of nothing.
 */
const optionalAmount = (text: string) => (isBlank(text) ? undefined : typedAmount(text));

/** What has been paid already; 0 for a text that is no amount. */
export const collectedOf = ({ amountCollected }: Pick<OfflineForm, 'amountCollected'>) =>
  typedAmount(amountCollected) || 0;

const optionalText = (text: string) => text.trim() || undefined;

/**
 * Accepts blank and zero. A negative amount gets the same message as text that is no number; a
 * misplaced comma is explained first.
 */
function optionalPriceIssue(name: string, text: string): string | null {
  if (isBlank(text) || typedAmount(text) >= 0) return null;
  return separatorIssue(text) ?? `${name} must be a number`;
}

function priceIssue(line: RoomLine): string | null {
  switch (line.priceMode) {
    case 'room':
      // Negated so that NaN fails too: `typedAmount(...) < 1` would be false for unreadable text
      // and let it through. The other required prices follow the same rule.
      if (!(typedAmount(line.nightlyRate) >= 1)) {
        return separatorIssue(line.nightlyRate) ?? 'Enter the agreed room rate per night';
      }
      return (
        optionalPriceIssue('Extra adult price', line.extraAdultRate) ??
        optionalPriceIssue('Child price', line.extraChildRate)
      );
    case 'per_person':
      if (!(typedAmount(line.perPersonRate) >= 1)) {
        return separatorIssue(line.perPersonRate) ?? 'Enter the price per person per night';
      }
      return optionalPriceIssue('Per child price', line.perChildRate);
    case 'stay_total':
      if (typedAmount(line.stayTotal) >= 1) return null;
      return separatorIssue(line.stayTotal) ?? 'Enter the total price for the stay';
    case 'rate':
      return null;
  }
}

/**
 * Returns the first problem only. The room category comes first and the picked rooms last, so
 * staff are led through the line one message at a time.
 */
export function lineIssue(line: RoomLine): string | null {
  if (!line.roomId) return 'Choose a room category';
  if (line.numRooms < 1) return 'At least 1 room';
  // The adults are counted over the whole line, so 2 rooms with 1 adult would leave a room without
  // one.
  if (line.numAdults < line.numRooms) return 'At least 1 adult per room';
  if (line.childAges.some((age) => !Number.isInteger(age) || age < 5 || age > 11)) {
    return 'Children must be 5–11 years old';
  }
  const issue = priceIssue(line);
  if (issue) return issue;
  const chosen = line.roomUnitIds?.length ?? 0;
  // Applies only to rooms picked on the rack: two picked rooms with a count of 1 would leave open
  // which of them is booked.
  if (chosen > 0 && chosen !== line.numRooms) {
    return `Book ${counted(chosen, 'room')}, one for each room chosen`;
  }
  return null;
}

/** What keeps the stay from being priced. */
export function stayIssue(form: OfflineForm, now: number = Date.now()): string | null {
  if (!form.hotelId) return 'Choose a property';
  if (!form.checkInDate || !form.checkOutDate) return 'Choose the stay dates';
  // Both texts are year-month-day, so their text order is the order of the days. Yesterday is
  // allowed.
  if (form.checkInDate < earliestCheckIn(now)) return 'Check-in can be yesterday at the earliest';
  // Also catches dates that name no day, because `nightsBetween` gives 0 for those.
  if (nightsBetween(form.checkInDate, form.checkOutDate) < 1) return 'Check-out must be after check-in';
  if (form.rooms.length === 0) return 'Add a room category';
  for (const [index, line] of form.rooms.entries()) {
    const issue = lineIssue(line);
    // The line number starts at 1 and is left out when there is only one line to mean.
    if (issue) return form.rooms.length > 1 ? `Room ${index + 1}: ${issue}` : issue;
  }
  return null;
}

/**
 * An optional plus, a digit, then 6 to 18 digits, blanks or hyphens. "123456" falls one short;
 * separators count towards the length.
 */
const PHONE = /^\+?\d[\d\s-]{6,18}$/;

/** What keeps the booking from being recorded; `total` is null while there is no quote. */
export function formIssue(form: OfflineForm, total: number | null, now: number = Date.now()): string | null {
  // The stay comes first, so a form that passes here can also be priced.
  const issue = stayIssue(form, now);
  if (issue) return issue;
  if (isBlank(form.guestFirstName)) return "Enter the guest's first name";
  if (!PHONE.test(form.guestPhone.trim())) return 'Enter a valid guest phone number';
  const hasEmail = !isBlank(form.guestEmail);
  if (hasEmail && !EMAIL.test(form.guestEmail.trim())) return 'Guest email looks wrong';
  // Asked after the address has been checked, so a confirmation is accepted only with a
  // well-formed address.
  if (form.sendGuestConfirmation && !hasEmail) return "Add the guest's email to send a confirmation";
  const collected = typedAmount(form.amountCollected);
  if (!(collected >= 0)) {
    return separatorIssue(form.amountCollected) ?? 'Amount collected must be a number';
  }
  // The margin of half a hundredth absorbs binary rounding in the total. Against 1000, an amount
  // of 1000.01 is still refused.
  if (total !== null && collected > total + 0.005) return 'Amount collected is more than the booking total';
  return null;
}

// The request bodies. A member that is undefined does not travel: JSON has no such value.

function agreedPrices(line: RoomLine) {
  // Sends the prices of the chosen mode alone, so text left over from another mode cannot reach
  // the platform as a second, conflicting price. An unreadable price would be NaN here, which JSON
  // writes as null; `lineIssue` has to rule that out beforehand.
  switch (line.priceMode) {
    case 'room':
      return {
        nightlyRate: typedAmount(line.nightlyRate),
        extraAdultRate: optionalAmount(line.extraAdultRate),
        extraChildRate: optionalAmount(line.extraChildRate),
      };
    case 'per_person':
      return {
        perPersonRate: typedAmount(line.perPersonRate),
        perChildRate: optionalAmount(line.perChildRate),
      };
    case 'stay_total':
      return { stayTotal: typedAmount(line.stayTotal) };
    case 'rate':
      return {};
  }
}

export function linePayload(line: RoomLine) {
  // Gives exactly one entry per child, in the order of the ages: ages 6 and 8 with beds [true]
  // become [true, null]. Surplus entries are dropped. When no child has a choice, the whole list
  // is left out of the body.
  const beds = line.childAges.map((_, child) => line.childBeds[child] ?? null);
  return {
    roomId: line.roomId,
    ratePlanId: optionalText(line.ratePlanId),
    numRooms: line.numRooms,
    numAdults: line.numAdults,
    numChildren: line.childAges.length,
    childAges: line.childAges.length > 0 ? line.childAges : undefined,
    childBeds: beds.some((bed) => bed !== null) ? beds : undefined,
    ...agreedPrices(line),
    roomUnitIds: line.roomUnitIds?.length ? line.roomUnitIds : undefined,
  };
}

/**
 * One line with an agreed price is enough, because the tax flag is sent once for the whole booking
 * and not per line.
 */
export function hasAgreedPrices(form: OfflineForm): boolean {
  return form.rooms.some((line) => line.priceMode !== 'rate');
}

export function quotePayload(form: OfflineForm) {
  // The request has the first line's members at its top level and the rest in a list, so the order
  // of the form's lines matters. A form without lines adds no room members at all, a case
  // `stayIssue` reports.
  const [first, ...others] = form.rooms.map(linePayload);
  return {
    hotelId: form.hotelId,
    checkInDate: form.checkInDate,
    checkOutDate: form.checkOutDate,
    ...first,
    additionalRooms: others.length > 0 ? others : undefined,
    ratesIncludeTax: (hasAgreedPrices(form) && form.ratesIncludeTax) || undefined,
    gstin: optionalText(form.gstin),
    billingState: optionalText(form.billingState),
  };
}

/**
 * Builds on `quotePayload`, so the stay is recorded with the same rooms, prices and tax details it
 * was quoted with. A change there alters both requests.
 */
export function createPayload(form: OfflineForm, idempotencyKey: string) {
  // True only for a source with a non-empty detail label, so text typed under an earlier source
  // does not travel with one that has no such field.
  const takesDetail = OFFLINE_SOURCES.some((source) => source.value === form.source && source.detailLabel);
  const takesReference = form.source === 'ota' || form.source === 'travel_agent';
  // With nothing collected, the payment method is left out too; otherwise the form's default of
  // cash would be recorded for a payment that never took place.
  const collected = typedAmount(form.amountCollected);
  return {
    ...quotePayload(form),
    source: form.source,
    sourceDetail: takesDetail ? optionalText(form.sourceDetail) : undefined,
    externalReference: takesReference ? optionalText(form.externalReference) : undefined,
    guestFirstName: form.guestFirstName.trim(),
    guestLastName: optionalText(form.guestLastName),
    guestPhone: form.guestPhone.trim(),
    guestEmail: optionalText(form.guestEmail),
    companyName: optionalText(form.companyName),
    specialRequests: optionalText(form.specialRequests),
    internalNotes: optionalText(form.internalNotes),
    ...(collected > 0 && {
      amountCollected: collected,
      paymentMethod: form.paymentMethod,
      paymentReference: optionalText(form.paymentReference),
    }),
    sendGuestConfirmation: (form.sendGuestConfirmation && !isBlank(form.guestEmail)) || undefined,
    idempotencyKey,
  };
}

export function linePersons(line: RoomLine): number {
  return line.numAdults + line.childAges.length;
}

/** What an agreed price comes to for the stay, shown until the platform's quote is there. */
export function agreedEstimate(line: RoomLine, nights: number, baseOccupancy = 2): number | null {
  // Covers unreadable dates as well, since `nightsBetween` gives 0 for them.
  if (nights < 1) return null;
  const children = line.childAges.length;
  switch (line.priceMode) {
    case 'rate':
      return null;
    case 'stay_total': {
      const total = typedAmount(line.stayTotal);
      // Already covers all nights and rooms of the line, so it is returned without multiplying.
      return total >= 1 ? total : null;
    }
    case 'per_person': {
      const adultPrice = typedAmount(line.perPersonRate);
      // A blank child price falls back to the adult's, while "0" keeps children free. With `||` in
      // place of `??`, zero would be charged as an adult.
      const childPrice = optionalAmount(line.perChildRate) ?? adultPrice;
      if (!(adultPrice >= 1 && childPrice >= 0)) return null;
      return toHundredths((line.numAdults * adultPrice + children * childPrice) * nights);
    }
    case 'room': {
      const roomPrice = typedAmount(line.nightlyRate);
      if (!(roomPrice >= 1)) return null;
      // The base occupancy covers adults only and is pooled over the rooms: 5 adults in 2 rooms of
      // 2 leave 1 extra. Children are charged separately, from the first one.
      const extraAdults = Math.max(0, line.numAdults - line.numRooms * baseOccupancy);
      const perNight =
        line.numRooms * roomPrice +
        extraAdults * typedAmount(line.extraAdultRate) +
        children * typedAmount(line.extraChildRate);
      // Zero times NaN is still NaN, so an unreadable extra price gives null even when nobody
      // would be charged for it.
      return Number.isFinite(perNight) ? toHundredths(perNight * nights) : null;
    }
  }
}

/** The platform answers with the result itself or with the plain booking. */
export function toOfflineResult(reply: unknown): OfflineResult {
  // Takes the wrapped booking when there is one and the reply itself otherwise. An empty reply
  // throws "Network Error", because the booking may have been recorded all the same; the attempt
  // then has to be repeated with the same idempotency key.
  const booking = madeRecordOf((memberOf(reply, 'booking') ?? reply) as Booking, bookingGaps);
  // Members that a plain booking lacks become an empty text or list, so callers need not know
  // which form the reply had.
  return {
    booking,
    groupReference: textOf(memberOf(reply, 'groupReference')),
    linkedBookings: listOf(memberOf(reply, 'linkedBookings') as Booking[], bookingGaps),
    stays: listOf(memberOf(reply, 'stays') as OfflineResult['stays'], { roomNumber: '' }),
  };
}

export function resultTotal(result: OfflineResult): number {
  // The linked list already contains the main booking, so it is used in its place and not in
  // addition: 1000 and 2000.5 make 3000.5. `amountOf` turns each total into a number first, since
  // amounts may arrive as text and would otherwise be joined, not added.
  const bookings = result.linkedBookings.length > 0 ? result.linkedBookings : [result.booking];
  return toHundredths(bookings.reduce((sum, booking) => sum + amountOf(booking.totalAmount), 0));
}
