import type { Account } from '../accounts/accounts';
import { toPaise } from '../money';
import { sampleId } from '../sample-id';
import { records, type World } from '../world';

/** What the platform earns on a guest's booking, in percent. */
export interface PricingValues {
  publicMarkupPercent: number;
  /** The least share of the selling price that the platform keeps. */
  publicMinMarginPercent: number;
}

/** A hotel's own values; null follows the platform. */
type PricingOverride = { [Key in keyof PricingValues]: number | null };

export const pricingRecords = records(() => ({
  platform: { publicMarkupPercent: 0, publicMinMarginPercent: 0 } as PricingValues,
  overrides: new Map<string, PricingOverride>([
    // Neither hotel is on sale yet.
    [sampleId('hotel', 13), { publicMarkupPercent: 12, publicMinMarginPercent: 8 }],
    [sampleId('hotel', 15), { publicMarkupPercent: 15, publicMinMarginPercent: null }],
  ]),
}));

export function effectivePricing(world: World, hotelId: string): PricingValues {
  const { platform, overrides } = pricingRecords(world);
  const own = overrides.get(hotelId);
  return {
    publicMarkupPercent: own?.publicMarkupPercent ?? platform.publicMarkupPercent,
    publicMinMarginPercent: own?.publicMinMarginPercent ?? platform.publicMinMarginPercent,
  };
}

/** Times what a hotel's rate is sold to somebody. Guests pay the platform's markup, agents and hotels never do. */
export function priceFactor(world: World, hotelId: string, buyer: Account | undefined): number {
  if (buyer && buyer.role !== 'guest') return 1;
  const { publicMarkupPercent, publicMinMarginPercent } = effectivePricing(world, hotelId);
  return Math.max(1 + publicMarkupPercent / 100, 1 / (1 - publicMinMarginPercent / 100));
}

/** A list with prices as somebody sees it. */
export function pricedFor<Item extends { hotelId: string; basePrice: number }>(
  world: World,
  buyer: Account | undefined,
  items: Item[],
): Item[] {
  return items.map((item) => {
    const factor = priceFactor(world, item.hotelId, buyer);
    const price = toPaise(item.basePrice * factor);
    return factor === 1 ? item : { ...item, basePrice: price, pricePerNight: price };
  });
}
