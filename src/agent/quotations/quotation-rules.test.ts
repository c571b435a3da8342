/*
 * Tests the rules of the quotation form and of the quotation itself as plain functions, with
 * nothing drawn or sent. One form and one party are shared, and each case spreads its changes over
 * a copy, so the cases can't disturb one another. Tables cover the refusals, the actions for a
 * status and the fallbacks of the cancellation terms. `toMatchObject` checks only the keys that a
 * case names.
 */
import type { Sent } from '@/core/api/replies';
import type { Quotation } from '@/core/domain/bookings/quotation';
import { quotationOf } from '@/core/testing/records';
import {
  amountText,
  openingForm,
  partyOf,
  quotationBody,
  withHotel,
  type QuotationForm,
} from './quotation-form-rules';
import { getStatusBadge, quotationActions, quotationTerms } from './quotation-rules';

/**
 * The blanks and capitals are there to be trimmed and lowered by `quotationBody`. Both dates are
 * given, so the defaults don't enter the results.
 */
const form: QuotationForm = {
  ...openingForm({ hotelId: 'h', roomId: 'r', checkIn: '2026-10-05', checkOut: '2026-10-08' }),
  clientName: ' Asha Menon ',
  clientEmail: ' Asha@Mail.example ',
};
/**
 * 'x' is no number, so the children fall back to 0.
 */
const party = partyOf({ adults: '4', numRooms: '2', children: 'x' });

test('a quotation is for the party that was searched for', () => {
  expect(partyOf({})).toEqual({ numAdults: 2, numChildren: 0, numRooms: 1 });
  // `toEqual` would report an additional key, so this also proves that the empty rate plan, phone
  // and notes are left out.
  expect(quotationBody(form, party)).toEqual({
    ok: true,
    value: {
      hotelId: 'h',
      roomId: 'r',
      clientName: 'Asha Menon',
      clientEmail: 'asha@mail.example',
      checkInDate: '2026-10-05',
      checkOutDate: '2026-10-08',
      numAdults: 4,
      numChildren: 0,
      numRooms: 2,
      markupType: 'percent',
      markupPercent: 15,
      validDays: 7,
    },
  });
});

test('a markup typed in rupees is not taken for dollars', () => {
  // The form starts at 'h': 'near' shares its currency and 'far' doesn't.
  const hotels = [
    { id: 'h', currency: 'INR' },
    { id: 'near', currency: 'INR' },
    { id: 'far', currency: 'USD' },
  ];
  const fixed: QuotationForm = { ...form, markup: 'fixed', fixedMarkup: '5000' };
  // `withHotel` returns only the changes, so they are laid over the form before comparing.
  expect({ ...fixed, ...withHotel(fixed, 'near', hotels) }).toMatchObject({
    roomId: '',
    fixedMarkup: '5000',
  });
  // Emptied alone, it would sell the stay at cost.
  expect({ ...fixed, ...withHotel(fixed, 'far', hotels) }).toMatchObject({ markup: '15', fixedMarkup: '' });
});

// A text is the refusal expected, an object a part of the payload. '₹ 12,34,567.50' has ten
// characters beside the commas once the sign and blank are gone, so `amountText` keeps
// '12,34,567.5', which is the same amount. 30 February has the right pattern but is no real date.
// The row that lacks both room and client name shows which check comes first.
test.each<[Partial<QuotationForm>, object | string]>([
  [
    { markup: 'fixed', fixedMarkup: '1500.50' },
    { markupType: 'fixed', fixedMarkupAmount: 1500.5 },
  ],
  [{ markup: 'fixed' }, { markupType: 'fixed', fixedMarkupAmount: 0 }],
  [{ markup: 'fixed', fixedMarkup: '1.500.00' }, 'Enter the markup as an amount, such as 1500.'],
  [{ markup: 'fixed', fixedMarkup: amountText('₹ 12,34,567.50') }, { fixedMarkupAmount: 1234567.5 }],
  [
    { markup: 'fixed', fixedMarkup: amountText('₹ 1500,50') },
    'Enter the amount without commas or blanks, for example 4500 or 249.50.',
  ],
  [{ markup: '5', fixedMarkup: '1.500.00' }, { markupPercent: 5 }],
  [{ checkIn: '05/10/2026' }, 'Enter the dates as YYYY-MM-DD.'],
  [{ checkOut: '2026-02-30' }, 'Enter the dates as YYYY-MM-DD.'],
  [{ roomId: '', clientName: '' }, 'Please select a hotel and room category.'],
  [{ clientEmail: ' ' }, 'Please enter the client name and email address.'],
])('a form with %j', (change, expected) => {
  const body = quotationBody({ ...form, ...change }, party);
  expect(body).toMatchObject(
    typeof expected === 'string' ? { ok: false, error: expected } : { ok: true, value: expected },
  );
});

// The columns are status, badge and allowed actions. 'constructor' is a name that plain objects
// inherit, so a bare index into the badges would find a function there; it must count as unknown.
test.each([
  ['draft', 'neutral', 'share accept convert delete'],
  ['accepted', 'success', 'share convert delete'],
  ['expired', 'danger', 'share delete'],
  ['converted', 'gold', ''],
  ['constructor', 'neutral', 'share delete'],
])('a quotation that is %s', (status, badge, actions) => {
  // `Object.entries` keeps the order in which `quotationActions` writes its keys, and the expected
  // texts rely on that order.
  const allowed = Object.entries(quotationActions(status)).filter(([, isAllowed]) => isAllowed);
  expect([getStatusBadge(status), allowed.map(([name]) => name).join(' ')]).toEqual([badge, actions]);
});

// 0 hours removes the deadline but stays in the sentence. In the third case the policy within
// `metadata` wins over the quotation's own, its 0% is kept, and the missing hours become 24.
test.each<[Sent<Quotation>, object]>([
  [{}, { title: 'Free Cancellation Policy', deadline: '24h before arrival', source: null }],
  [
    { cancellationHours: 0 },
    { deadline: null, text: 'Cancel up to 0 hours before check-in for a full refund.' },
  ],
  [
    {
      cancellationPolicy: 'free_cancellation',
      metadata: {
        effectivePolicy: {
          cancellationPolicy: 'partial_refund',
          refundPercent: 0,
          source: 'date_range_rule',
          minStayNights: 3,
        },
      },
    },
    {
      title: 'Partial Refund (0%)',
      text: 'Cancel 24 hours or more before check-in for a 0% refund. No refund after that.',
      source: 'DATE RANGE RULE',
      minStay: 'Minimum stay requirement: 3 nights.',
    },
  ],
  [
    { effectivePolicy: { cancellationPolicy: 'non_refundable' }, cancellationDescription: 'Own words.' },
    { title: 'Non-Refundable Policy', text: 'Own words.' },
  ],
])('the terms of a quotation with %j', (terms, expected) => {
  expect(quotationTerms(quotationOf(terms))).toMatchObject(expected);
});
