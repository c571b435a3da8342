/*
 * Holds the rules of the form that makes a quotation, apart from drawing and fetching.
 * `openingForm` and `partyOf` both read the route's texts, one for the fields and one for the
 * guests, and `withHotel` gives the changes that come with another hotel. `quotationBody` then
 * checks the form and joins it with the party into the payload, or refuses with a message and,
 * where one is to blame, the field. `addedQuotation` picks the new record out by comparing the
 * lists from before and after.
 */
import type { Quotation, QuotationPayload } from '@/core/domain/bookings/quotation';
import { refused, type BuildResult } from '@/core/domain/build-result';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { areDates } from '@/core/format/calendar';
import { getDefaultCheckInDate, getDefaultCheckOutDate } from '@/core/format/dates';
import { moneyOf, separatorIssue } from '@/core/format/number-text';
import { counted } from '@/core/format/words';
import type { RouteTexts } from '@/core/navigation/use-route-texts';

/** Percents of the hotel's rate, or an amount for the whole stay. */
export const MARKUPS = [
  { value: '5', label: '5%' },
  { value: '10', label: '10%' },
  { value: '15', label: '15%' },
  { value: '20', label: '20%' },
  { value: '25', label: '25%' },
  { value: 'fixed', label: 'Fixed' },
] as const;
/**
 * Derived from `MARKUPS`, so a new entry there widens it. Any value but 'fixed' must be numeric
 * text, because `quotationBody` turns it into the percent with `Number`.
 */
type Markup = (typeof MARKUPS)[number]['value'];
const USUAL_MARKUP: Markup = '15';

/**
 * Every field is text, with '' for not chosen or not filled in. `fixedMarkup` counts only while
 * `markup` is 'fixed'.
 */
export interface QuotationForm {
  hotelId: string;
  roomId: string;
  ratePlanId: string;
  clientName: string;
  clientEmail: string;
  clientPhone: string;
  checkIn: string;
  checkOut: string;
  markup: Markup;
  fixedMarkup: string;
  notes: string;
}

/**
 * Each date may arrive under two names, of which `checkIn` and `checkOut` win. `||` also passes
 * over an empty text, so the dates fall back to the defaults instead of opening blank.
 */
export const openingForm = (params: RouteTexts): QuotationForm => ({
  hotelId: params.hotelId ?? '',
  roomId: params.roomId ?? '',
  ratePlanId: params.ratePlanId ?? '',
  clientName: '',
  clientEmail: '',
  clientPhone: '',
  checkIn: params.checkIn || params.checkInDate || getDefaultCheckInDate(),
  checkOut: params.checkOut || params.checkOutDate || getDefaultCheckOutDate(),
  markup: USUAL_MARKUP,
  fixedMarkup: '',
  notes: '',
});

/**
 * Another hotel, of which room and plan are still to be chosen. A markup typed as an amount goes where the currency is
 * another: 5000 rupees are not 5000 dollars.
 */
export function withHotel(
  { hotelId, markup }: QuotationForm,
  chosenId: string,
  hotels: Pick<Hotel, 'id' | 'currency'>[],
): Partial<QuotationForm> {
  // A hotel that isn't in the list has the currency undefined, which differs from a real one, so
  // the typed amount is then dropped.
  const currencyOf = (wanted: string) => hotels.find(({ id }) => id === wanted)?.currency;
  const isOtherMoney = hotelId !== '' && currencyOf(hotelId) !== currencyOf(chosenId);
  // Only the changes, to be merged into the form. Amount and kind of markup go together, since
  // 'fixed' with an empty amount counts as 0; a percent fits any currency and stays.
  return {
    hotelId: chosenId,
    roomId: '',
    ratePlanId: '',
    ...(isOtherMoney && { fixedMarkup: '', markup: markup === 'fixed' ? USUAL_MARKUP : markup }),
  };
}

/**
 * The part of the payload that comes from the route and not from the form.
 */
type Party = Pick<QuotationPayload, 'numAdults' | 'numChildren' | 'numRooms'>;

/** For whom the stay was searched. */
export function partyOf(params: RouteTexts): Party {
  // Only one to three digits count as a number. For adults '4' gives 4 and '0' is raised to 1,
  // while 'x', '-1' and '1000' all give the usual 2.
  const count = (text: string | undefined, usual: number, least: number) =>
    /^\d{1,3}$/.test(text ?? '') ? Math.max(Number(text), least) : usual;
  return {
    numAdults: count(params.adults, 2, 1),
    numChildren: count(params.children, 0, 0),
    numRooms: count(params.numRooms, 1, 1),
  };
}

export function partyLine({ numAdults, numChildren, numRooms }: Party): string {
  const children = numChildren > 0 ? `, ${counted(numChildren, 'Child', 'Children')}` : '';
  return `👥 ${counted(numAdults, 'Adult')}${children} • 🚪 ${counted(numRooms, 'Room')}`;
}

/** Nine characters beside the commas, which are read later: they may group digits, or stand for the point. */
export const amountText = (typed: string) =>
  /^(,*[0-9.]){0,9},?/.exec(typed.replace(/[^0-9.,]/g, ''))?.[0] ?? '';

/**
 * The checks run in order and the first that fails is the only one reported, so a form without
 * room and name is told about the room.
 */
export function quotationBody(form: QuotationForm, party: Party): BuildResult<QuotationPayload> {
  const clientName = form.clientName.trim();
  const clientEmail = form.clientEmail.trim().toLowerCase();
  const clientPhone = form.clientPhone.trim();
  const notes = form.notes.trim();
  // Null means that the typed amount can't be read. That matters only for a fixed markup: with 5%
  // chosen, a leftover '1.500.00' doesn't hold the form back.
  const fixedMarkupAmount = form.fixedMarkup === '' ? 0 : moneyOf(form.fixedMarkup);

  if (!form.hotelId || !form.roomId) return refused('Please select a hotel and room category.');
  if (!clientName || !clientEmail) {
    return refused(
      'Please enter the client name and email address.',
      clientName ? 'clientEmail' : 'clientName',
    );
  }
  if (!areDates(form.checkIn, form.checkOut)) {
    // The second call tests check-in alone: if it is sound, the trouble lies with check-out.
    return refused('Enter the dates as YYYY-MM-DD.', areDates(form.checkIn) ? 'checkOut' : 'checkIn');
  }
  // Sent as 0 it would sell the stay at cost.
  if (form.markup === 'fixed' && fixedMarkupAmount === null) {
    // A comma that can't be read gets its own advice, as in '1500,50'; other unreadable text gets
    // the general message.
    const error = separatorIssue(form.fixedMarkup) ?? 'Enter the markup as an amount, such as 1500.';
    return refused(error, 'fixedMarkup');
  }
  // Spreading an empty text adds no key, so an optional field that wasn't filled in is absent from
  // the payload and not sent as ''.
  return {
    ok: true,
    value: {
      hotelId: form.hotelId,
      roomId: form.roomId,
      ...(form.ratePlanId && { ratePlanId: form.ratePlanId }),
      clientName,
      clientEmail,
      ...(clientPhone && { clientPhone }),
      checkInDate: form.checkIn,
      checkOutDate: form.checkOut,
      ...party,
      ...(form.markup === 'fixed'
        ? { markupType: 'fixed', fixedMarkupAmount: fixedMarkupAmount ?? 0 }
        : { markupType: 'percent', markupPercent: Number(form.markup) }),
      validDays: 7,
      ...(notes && { notes }),
    },
  };
}

/** The one that the form has made, among those that `before` didn't hold. */
export const addedQuotation = (
  now: Quotation[],
  before: Quotation[],
  { clientEmail, checkIn, checkOut }: QuotationForm,
) =>
  now.find(
    (one) =>
      one.clientEmail.toLowerCase() === clientEmail.trim().toLowerCase() &&
      one.checkInDate === checkIn &&
      one.checkOutDate === checkOut &&
      !before.some(({ id }) => id === one.id),
  );
