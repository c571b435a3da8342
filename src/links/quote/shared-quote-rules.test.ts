import {
  cancellationSummary,
  canClaim,
  canRespond,
  normalizeQuote,
  quoteErrorMessage,
  quoteGuests,
  quoteLines,
  quoteMoney,
  quoteView,
  type SharedQuote,
} from './shared-quote-rules';

function quote(record: object = {}): SharedQuote {
  const read = normalizeQuote({ id: 'q1', ...record });
  if (!read) throw new Error('No quotation');
  return read;
}

test('a record is read with defaults for what it leaves out', () => {
  expect([null, [], 'q1', { id: 1 }].map(normalizeQuote)).toEqual([null, null, null, null]);
  expect(quote({ hotelName: ' ', numRooms: 0, currency: 'inr', clientPrice: '1500.50' })).toMatchObject({
    status: 'SENT',
    hotelName: 'Hotel',
    numRooms: 1,
    currency: 'INR',
    grandTotal: 1500.5,
    validUntil: null,
  });
  expect(quote({ grandTotal: 0, clientPrice: 900, roomPrice: 'soon' })).toMatchObject({
    grandTotal: 0,
    roomPrice: 0,
  });
});

test('each term comes from the policy in force, else from the record', () => {
  const { policy } = quote({
    metadata: { effectivePolicy: { cancellationHours: null, refundPercent: 0 } },
    cancellationHours: 48,
    refundPercent: 80,
  });
  expect(policy).toMatchObject({ cancellationHours: 48, refundPercent: 0 });
});

test.each([
  ['VIEWED', '2026-10-05', 'open', true],
  ['SENT', '2026-10-05T20:00:00Z', 'open', true],
  ['SENT', '2026-10-04', 'expired', false],
  ['ACCEPTED', '2026-10-04', 'accepted', false],
  ['CONVERTED', null, 'accepted', false],
  ['CANCELLED', null, 'declined', false],
  ['EXPIRED', null, 'expired', false],
  ['ON_HOLD', null, 'open', false],
])('%s until %p is %s on 5 October', (status, validUntil, view, mayRespond) => {
  const state = { status, validUntil };
  expect([quoteView(state, '2026-10-05'), canRespond(state, '2026-10-05')]).toEqual([view, mayRespond]);
});

test('the price is shown in lines, and each child once', () => {
  const lines = (record: object) =>
    quoteLines(quote(record)).map(({ label, amount }) => `${label}: ${amount}`);
  expect(lines({ nightsCount: 1, roomPrice: 5000, extraChildCharges: 800 })).toEqual([
    'Room accommodation (1 night): 5000',
    'Extra child charges: 800',
    'Taxes & GST: 0',
  ]);
  expect(
    lines({
      nightsCount: 2,
      extraChildCharges: 800,
      childNoBedCharges: 500,
      discountAmount: '300',
      gstPercent: 18,
      gstAmount: 90,
    }),
  ).toEqual([
    'Room accommodation (2 nights): 0',
    'Child without bed: 500',
    'Discount: -300',
    'Taxes & GST (18%): 90',
  ]);
});

test('amounts and party in words', () => {
  expect(quoteMoney(123456.5)).toBe('₹1,23,456.50');
  expect(quoteMoney(123456.5, 'USD')).toBe('$123,456.50');
  expect(quoteMoney(10, 'rupees')).toBe('rupees 10.00');
  expect(quoteGuests(quote({ numAdults: 2, numChildren: 1 }))).toBe('1 room · 2 adults · 1 child');
  expect(quoteGuests(quote({ numRooms: 2, numChildren: 2, numInfants: 1 }))).toBe(
    '2 rooms · 0 adults · 2 children · 1 infant',
  );
});

test.each([
  [{ refundPercent: 50 }, null, null],
  [{ cancellationPolicy: 'non_refundable' }, 'Non-refundable', /cannot be cancelled/],
  [{ cancellationPolicy: 'partial_refund', cancellationHours: 48 }, 'Partial refund (50%)', /up to 48 hours/],
  [{ cancellationPolicy: 'partial_refund', refundPercent: 0 }, 'Partial refund (0%)', /up to 24 hours/],
  [{ cancellationHours: 0 }, 'Free cancellation', /up to 24 hours/],
  [{ cancellationDescription: 'Own words.' }, 'Free cancellation', /^Own words\.$/],
])('the terms %j read %p', (terms, title, text) => {
  const summary = cancellationSummary(quote(terms).policy);
  expect(summary).toEqual(title && { title, text: expect.stringMatching(text), tone: expect.any(String) });
});

test('some failures are told in fixed words', () => {
  expect(quoteErrorMessage(404, 'Not found')).toMatch(/^This quotation link is invalid/);
  expect(quoteErrorMessage(410)).toMatch(/^This quotation has expired/);
  expect(quoteErrorMessage(409, 'Now 12,000')).toBe('Now 12,000');
  expect(quoteErrorMessage(429, 'Throttled')).toMatch(/^Too many attempts/);
  expect(quoteErrorMessage(null, '')).toBe('Something went wrong. Please try again.');
});

test('hotel staff have no account to save a quotation to', () => {
  expect((['guest', 'staff', 'hotelier', null] as const).map(canClaim)).toEqual([true, false, false, false]);
});
