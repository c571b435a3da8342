import { actionError, apiStatus, sentMessage } from '@/core/api/api-error';
import { CancellationPolicy, UserRole } from '@/core/domain/enums';
import { memberOf } from '@/core/domain/look-up';
import { moneyText } from '@/core/format/money-text';
import { counted } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';

// A travel agent's quotation as the client sees it who opens its link.

interface SharedQuotePolicy {
  /** A `CancellationPolicy`, as far as this app knows it. */
  cancellationPolicy: string | null;
  /** Hours before arrival. */
  cancellationHours: number | null;
  refundPercent: number | null;
  /** The hotel's own wording. */
  cancellationDescription: string | null;
}

export interface SharedQuote {
  id: string;
  quotationRef: string;
  /** "SENT", "VIEWED", "ACCEPTED", "CONVERTED", "CANCELLED" for declined or withdrawn, "EXPIRED". */
  status: string;
  hotelName: string;
  hotelAddress: string | null;
  roomType: string;
  mealPlan: string | null;
  checkInDate: string;
  checkOutDate: string;
  nightsCount: number;
  numRooms: number;
  numAdults: number;
  numChildren: number;
  numInfants: number;
  roomPrice: number;
  extraAdultCharges: number;
  extraChildCharges: number;
  extraInfantCharges: number;
  extraBedCharges: number;
  childWithBedCharges: number;
  childNoBedCharges: number;
  gstPercent: number;
  gstAmount: number;
  discountAmount: number;
  grandTotal: number;
  currency: string;
  clientName: string | null;
  agentName: string | null;
  agentCompany: string | null;
  agentEmail: string | null;
  /** A date or an instant. */
  validUntil: string | null;
  /** The account that has saved the quotation. */
  claimedCustomerId: string | null;
  notes: string | null;
  termsAndConditions: string | null;
  policy: SharedQuotePolicy;
}

const textOf = (value: unknown) => (typeof value === 'string' && value.trim() ? value : null);

function optionalNumber(value: unknown): number | null {
  if (value == null || value === '') return null;
  const number = Number(value);
  return Number.isFinite(number) ? number : null;
}

/** Null for anything that is no quotation. */
export function normalizeQuote(record: unknown): SharedQuote | null {
  const id = memberOf(record, 'id');
  if (typeof id !== 'string') return null;

  const text = (name: string) => textOf(memberOf(record, name));
  const number = (name: string) => optionalNumber(memberOf(record, name)) ?? 0;
  const effective =
    memberOf(record, 'effectivePolicy') ?? memberOf(memberOf(record, 'metadata'), 'effectivePolicy');
  const term = (name: keyof SharedQuotePolicy) => memberOf(effective, name) ?? memberOf(record, name);

  return {
    id,
    quotationRef: text('quotationRef') ?? '',
    status: text('status') ?? 'SENT',
    hotelName: text('hotelName') ?? 'Hotel',
    hotelAddress: text('hotelAddress'),
    roomType: text('roomType') ?? 'Room',
    mealPlan: text('mealPlan'),
    checkInDate: text('checkInDate') ?? '',
    checkOutDate: text('checkOutDate') ?? '',
    nightsCount: number('nightsCount'),
    numRooms: number('numRooms') || 1,
    numAdults: number('numAdults'),
    numChildren: number('numChildren'),
    numInfants: number('numInfants'),
    roomPrice: number('roomPrice'),
    extraAdultCharges: number('extraAdultCharges'),
    extraChildCharges: number('extraChildCharges'),
    extraInfantCharges: number('extraInfantCharges'),
    extraBedCharges: number('extraBedCharges'),
    childWithBedCharges: number('childWithBedCharges'),
    childNoBedCharges: number('childNoBedCharges'),
    gstPercent: number('gstPercent'),
    gstAmount: number('gstAmount'),
    discountAmount: number('discountAmount'),
    grandTotal: number(memberOf(record, 'grandTotal') == null ? 'clientPrice' : 'grandTotal'),
    currency: (text('currency') ?? 'INR').toUpperCase(),
    clientName: text('clientName'),
    agentName: text('agentName'),
    agentCompany: text('agentCompany'),
    agentEmail: text('agentEmail'),
    validUntil: text('validUntil'),
    claimedCustomerId: text('claimedCustomerId'),
    notes: text('notes'),
    termsAndConditions: text('termsAndConditions'),
    policy: {
      cancellationPolicy: textOf(term('cancellationPolicy')),
      cancellationHours: optionalNumber(term('cancellationHours')),
      refundPercent: optionalNumber(term('refundPercent')),
      cancellationDescription: textOf(term('cancellationDescription')),
    },
  };
}

export type QuoteView = 'open' | 'accepted' | 'declined' | 'expired';
type QuoteState = Pick<SharedQuote, 'status' | 'validUntil'>;

/** `today` is the date in UTC, as the server counts. */
export function quoteView({ status, validUntil }: QuoteState, today: string): QuoteView {
  if (status === 'ACCEPTED' || status === 'CONVERTED') return 'accepted';
  if (status === 'CANCELLED') return 'declined';
  const isPast = validUntil !== null && validUntil < today;
  return status === 'EXPIRED' || isPast ? 'expired' : 'open';
}

/** Whether the client may still accept or decline. */
export function canRespond(quote: QuoteState, today: string): boolean {
  return quoteView(quote, today) === 'open' && ['SENT', 'VIEWED'].includes(quote.status);
}

interface QuoteLine {
  label: string;
  /** A discount is negative. */
  amount: number;
}

export function quoteLines(quote: SharedQuote): QuoteLine[] {
  const priceByBed = quote.childWithBedCharges + quote.childNoBedCharges > 0;
  const charges: QuoteLine[] = [
    { label: 'Extra adult charges', amount: quote.extraAdultCharges },
    // The two lines after it price the same children.
    { label: 'Extra child charges', amount: priceByBed ? 0 : quote.extraChildCharges },
    { label: 'Child with bed', amount: quote.childWithBedCharges },
    { label: 'Child without bed', amount: quote.childNoBedCharges },
    { label: 'Infant charges', amount: quote.extraInfantCharges },
    { label: 'Extra bed charges', amount: quote.extraBedCharges },
  ];
  return [
    { label: `Room accommodation (${counted(quote.nightsCount, 'night')})`, amount: quote.roomPrice },
    ...charges.filter(({ amount }) => amount > 0),
    ...(quote.discountAmount > 0 ? [{ label: 'Discount', amount: -quote.discountAmount }] : []),
    {
      label: quote.gstPercent === 0 ? 'Taxes & GST' : `Taxes & GST (${quote.gstPercent}%)`,
      amount: quote.gstAmount,
    },
  ];
}

export function quoteMoney(amount: number, currency = 'INR'): string {
  try {
    return moneyText(currency === 'INR' ? 'en-IN' : 'en-US', amount, currency, { maximumFractionDigits: 2 });
  } catch {
    return `${currency} ${amount.toFixed(2)}`;
  }
}

export function quoteGuests(
  quote: Pick<SharedQuote, 'numRooms' | 'numAdults' | 'numChildren' | 'numInfants'>,
): string {
  const parts = [counted(quote.numRooms, 'room'), counted(quote.numAdults, 'adult')];
  if (quote.numChildren > 0) parts.push(counted(quote.numChildren, 'child', 'children'));
  if (quote.numInfants > 0) parts.push(counted(quote.numInfants, 'infant'));
  return parts.join(' · ');
}

/** Null when the quotation says nothing about cancelling. */
export function cancellationSummary(
  policy: SharedQuotePolicy,
): { title: string; text: string; tone: Tone } | null {
  const { cancellationPolicy, cancellationHours, cancellationDescription } = policy;
  if (!cancellationPolicy && !cancellationDescription && cancellationHours === null) return null;
  if (cancellationPolicy === CancellationPolicy.NON_REFUNDABLE) {
    return {
      title: 'Non-refundable',
      text: cancellationDescription ?? 'This reservation cannot be cancelled or modified for a refund.',
      tone: 'danger',
    };
  }
  const text =
    cancellationDescription ??
    `Cancel up to ${cancellationHours || 24} hours before arrival for a refund under these terms.`;
  return cancellationPolicy === CancellationPolicy.PARTIAL_REFUND
    ? { title: `Partial refund (${policy.refundPercent ?? 50}%)`, text, tone: 'warning' }
    : { title: 'Free cancellation', text, tone: 'success' };
}

/** Who may save a shared quotation to their account. */
export const CLAIM_ROLES: readonly UserRole[] = [UserRole.GUEST, UserRole.TRAVEL_AGENT, UserRole.SUPER_ADMIN];

export function canClaim(role: UserRole | null | undefined): boolean {
  return role != null && CLAIM_ROLES.includes(role);
}

/** `text` is what the server says, or else the reason of the failure. */
export function quoteErrorMessage(status: number | null | undefined, text?: string | null): string {
  switch (status) {
    case 404:
      return 'This quotation link is invalid. Check you have the whole link, or ask your travel agent for a new one.';
    case 410:
      return text || 'This quotation has expired or was withdrawn. Ask your travel agent for a new one.';
    case 409:
      return (
        text ||
        'The price has changed since this quotation was made. Ask your travel agent for a new quotation.'
      );
    case 429:
      return 'Too many attempts. Please wait a minute and try again.';
    default:
      return text || 'Something went wrong. Please try again.';
  }
}

/** Why a request for the quotation failed. */
export function quoteFailureText(failure: unknown): string {
  const sent = sentMessage(failure);
  const text = Array.isArray(sent) ? sent.join(', ') : actionError(failure, '');
  return quoteErrorMessage(apiStatus(failure), text);
}
