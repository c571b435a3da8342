/*
 * Checks the labels, order and signs of the price lines, the agent's figures and the total. The
 * cases change a few fields of one plain stay and give amounts both as numbers and as decimal
 * strings. 'USD' is passed as the fallback throughout, so the rupee signs also prove that the
 * price's own currency wins.
 */
import type { StayPricing } from '@/core/domain/bookings/booking';
import { priceSummary } from './pricing-summary-rules';

const STAY: StayPricing = {
  currency: 'INR',
  roomType: 'Lake Room',
  numRooms: 1,
  nightsCount: 2,
  roomPrice: 8000,
  taxAmount: 960,
  finalTotal: 8960,
  paymentPolicy: { availableOptions: [] },
};

/**
 * Compares only the texts; the `discount` and `oneLine` flags are not looked at.
 */
const linesOf = (price: StayPricing) =>
  priceSummary(price, 'USD', false).lines.map(({ label, value }) => `${label}: ${value}`);

test('a plain stay has the stay, the room price, the taxes and the total', () => {
  expect(linesOf(STAY)).toEqual([
    'Lake Room × 1 room(s): 2 night(s)',
    'Room Base Total: ₹8,000.00',
    'Taxes & Fees (GST/VAT): +₹960.00',
  ]);
  expect(priceSummary(STAY, 'USD', false).total).toBe('₹8,960.00');
});

test.each<[string, Partial<StayPricing>, string[]]>([
  [
    'extra guests stand before the taxes',
    { extraAdultCharges: '500.00', extraChildCharges: 250 },
    ['Extra Adult Charges: +₹500.00', 'Extra Child Charges: +₹250.00', 'Taxes & Fees (GST/VAT): +₹960.00'],
  ],
  [
    'the older tax figure stands in for a tax of nothing',
    { taxAmount: '0.00', taxes: 120 },
    ['Taxes & Fees (GST/VAT): +₹120.00'],
  ],
  ['no tax', { taxAmount: undefined }, ['Taxes & Fees (GST/VAT): +₹0.00']],
  [
    'the sum of all discounts is not shown beside the deal and the coupon',
    {
      autoDiscountAmount: 500,
      couponDiscountAmount: 100,
      appliedPromotions: { code: 'UNWIND12' },
      discountAmount: 600,
    },
    ['Taxes & Fees (GST/VAT): +₹960.00', 'Special deal: -₹500.00', 'Coupon UNWIND12: -₹100.00'],
  ],
  [
    'a discount of neither kind',
    { autoDiscountAmount: '0.00', couponDiscountAmount: 0, discountAmount: 300 },
    ['Taxes & Fees (GST/VAT): +₹960.00', 'Promotional Discount: -₹300.00'],
  ],
])('%s', (_, change, lines) => {
  // The stay and the room price come first in each case and don't change, so they are cut off.
  expect(linesOf({ ...STAY, ...change }).slice(2)).toEqual(lines);
});

test("the agent's terms show only to an agent, as far as the price carries them", () => {
  const price = { ...STAY, clientPrice: 9500, agentMargin: 540 };
  // The price carries the terms but no agent books; the next line has it the other way round.
  // Either alone must give no block.
  expect(priceSummary(price, 'USD', false).agent).toBeUndefined();
  expect(priceSummary(STAY, 'USD', true).agent).toBeUndefined();
  expect(priceSummary(price, 'USD', true).agent).toEqual({ netRate: undefined, markup: '+₹540.00' });
});

// The second row matters because '0.00' is a truthy string: a plain `||` between the two totals
// would stop at it and show $0.00.
test.each([
  [{ finalTotal: 0, grandTotal: 5000 }, '$5,000.00'],
  [{ finalTotal: '0.00', grandTotal: '5000.00' }, '$5,000.00'],
  [{ finalTotal: 0, grandTotal: 0 }, '$0.00'],
  [{}, '—'],
])('the total of %j without a currency is %s', (price, total) => {
  // Only these two fields are taken from STAY, which leaves the currency out and brings in the
  // dollar fallback.
  const { roomType, paymentPolicy } = STAY;
  expect(priceSummary({ roomType, paymentPolicy, ...price }, 'USD', false).total).toBe(total);
});
