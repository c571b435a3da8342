/*
 * Pins down the lines made from a price, their signs and order, and the short texts for guests and
 * plan terms. The price cases spread one shared price and override single fields, so the amounts
 * they leave alone stay at 6000 plus 12% tax, which is 720.
 */
import { guestsLine, planTerms, stayPriceLines } from './stay-price-rules';

const price = {
  nightsCount: 2,
  baseRoomRateTotal: 6000,
  subtotal: 6000,
  taxPercent: 12,
  taxAmount: 720,
  totalAmount: 6720,
};

test('only what changes the price has a line', () => {
  // Zero counts as no change whether it comes as a number or as text.
  const unchanged = { ...price, seasonalAdjustmentsTotal: 0, weekendAdjustmentsTotal: '0.00' };
  // The surcharge of -1 gets no line, since that line needs an amount above zero, while the other
  // two adjustments need only differ from zero.
  expect(stayPriceLines({ ...unchanged, occupancySurchargesTotal: -1 }, 'INR')).toEqual([
    { label: 'Base Room Rate (2 nights)', amount: '₹6,000.00' },
    { label: 'Subtotal', amount: '₹6,000.00' },
    { label: 'Taxes & Fees (12%)', amount: '+₹720.00' },
  ]);
});

test('what is added carries a plus, what is taken off its minus', () => {
  const changed = {
    ...price,
    nightsCount: 1,
    seasonalAdjustmentsTotal: -500,
    weekendAdjustmentsTotal: '300.00',
    occupancySurchargesTotal: 100,
  };
  // The slice stops before subtotal and tax, which the first test covers.
  expect(stayPriceLines(changed, 'INR').slice(0, 4)).toEqual([
    { label: 'Base Room Rate (1 night)', amount: '₹6,000.00' },
    { label: 'Seasonal Adjustments', amount: '-₹500.00' },
    { label: 'Weekend Premium', amount: '+₹300.00' },
    { label: 'Extra Occupancy Surcharges', amount: '+₹100.00' },
  ]);
});

test('the party and the terms name only what there is', () => {
  expect(guestsLine(2, 0, 1)).toBe('2 Ad (1 Rm)');
  expect(guestsLine(2, 2, 1)).toBe('2 Ad, 2 Ch (1 Rm)');

  const plan = {
    id: 'p',
    name: 'Saver',
    mealPlan: 'half_board',
    cancellationPolicy: 'free_cancellation',
  } as const;
  expect(planTerms(plan).map(({ text }) => text)).toEqual(['half_board', 'free_cancellation']);
  expect(
    planTerms({ ...plan, cancellationDays: 3, minNights: 2, maxNights: 9 }).map(({ text }) => text),
  ).toEqual(['half_board', 'free_cancellation (Up to 3 days prior to check-in)', '2 night(s)', '9 night(s)']);
});
