/*
 * Turns a price agreed between hotel and guest into the same StayPrice shape that the hotel's own
 * rates give. The stay is first priced the usual way, which supplies the dates of the nights and a
 * figure to compare with. Then the agreed terms become one sum for the whole stay, which is parted
 * into subtotal and tax and spread over the nights. When nothing was agreed, the usual price goes
 * back unchanged and without pricing.
 */
import { z } from 'zod';
import type { AgreedPricing } from '../../src/core/domain/bookings/booking';
import { priceStay, taxPercent, type StayPrice } from '../bookings/stay-price';
import type { StayRequest } from '../bookings/stay-request';
import type { Offer } from '../hotels/hotel-types';
import { Failure } from '../http';
import { partOf, sumOf, toPaise } from '../money';
import type { World } from '../world';

/**
 * The minimum is checked on the number as sent, before toPaise changes it. A field left out stays
 * undefined, which is how termsOf tells which kind of price was agreed.
 */
const price = (least: number) =>
  z
    .number('An agreed price must be a number.')
    .min(least, least ? 'An agreed price must be at least 1.' : 'A price cannot be negative.')
    .transform(toPaise)
    .optional();

/** The prices that a hotel may have agreed with its guest, of which one kind at a time is sent. */
export const agreedInput = {
  nightlyRate: price(1),
  extraAdultRate: price(0),
  extraChildRate: price(0),
  perPersonRate: price(1),
  perChildRate: price(0),
  stayTotal: price(1),
};

type Agreed = z.output<z.ZodObject<typeof agreedInput>>;

/** What was agreed for the whole stay, and how. */
function termsOf(
  { plan }: Offer,
  stay: StayRequest,
  nights: number,
  agreed: Agreed,
): { entered: number; pricing: AgreedPricing } | undefined {
  const children = stay.children.length;
  const { nightlyRate, extraAdultRate = 0, extraChildRate = 0, perPersonRate, stayTotal } = agreed;
  // The order decides when several kinds are sent: the stay total wins over the price per person,
  // and that over the nightly rate.
  if (stayTotal !== undefined) return { entered: stayTotal, pricing: { mode: 'stay_total', stayTotal } };
  if (perPersonRate !== undefined) {
    // Children pay the adult rate unless a rate for them was sent. A sent 0 stays 0, as the
    // default replaces undefined only.
    const { perChildRate = perPersonRate } = agreed;
    // Two adults at 1000 and one child at 500 for three nights make (2000 + 500) * 3 = 7500.
    return {
      entered: toPaise((stay.numAdults * perPersonRate + children * perChildRate) * nights),
      pricing: { mode: 'per_person', perPersonRate, perChildRate, children },
    };
  }
  // Extra rates without a nightly rate agree nothing, so the hotel's own rates apply.
  if (nightlyRate === undefined) return undefined;
  // The base occupancy counts for all rooms together: five adults in two rooms for two leave one
  // extra adult.
  const extraAdults = Math.max(0, stay.numAdults - plan.baseOccupancy * stay.numRooms);
  const perNight = stay.numRooms * nightlyRate + extraAdults * extraAdultRate + children * extraChildRate;
  return {
    entered: toPaise(perNight * nights),
    pricing: { mode: 'room', nightlyRate, extraAdults, extraAdultRate, children, extraChildRate },
  };
}

/** The rate of tax of a room night whose price holds the tax already. */
function includedPercent(offer: Offer, roomNight: number): number {
  // The rate depends on the price before tax, which is not known yet. So the low rate is tried
  // first: with a low rate of 5, a room night of 1050 is 1000 before tax, and 5 holds only if
  // taxPercent gives 5 for 1000.
  const [low, high] = [taxPercent(offer, 0), taxPercent(offer, Infinity)];
  return taxPercent(offer, roomNight / (1 + low / 100)) === low ? low : high;
}

/** The stay's price as agreed, or by the hotel's own rates when nothing was. */
export function offlinePrice(
  world: World,
  offer: Offer,
  stay: StayRequest,
  agreed: Agreed,
  ratesIncludeTax: boolean,
): { price: StayPrice; computed: number; pricing?: AgreedPricing } {
  const usual = priceStay(world, offer, stay);
  const nights = usual.nights.length;
  const terms = termsOf(offer, stay, nights, agreed);
  if (!terms) return { price: usual, computed: usual.subtotal };

  const { entered, pricing } = terms;
  const roomNight = entered / nights / stay.numRooms;
  const percent = ratesIncludeTax ? includedPercent(offer, roomNight) : taxPercent(offer, roomNight);
  // With tax included, 1050 at 5 percent gives a subtotal of 1000 and keeps 1050 as total. Without
  // it, 1000 is the subtotal and 1050 the total.
  const subtotal = ratesIncludeTax ? toPaise(entered / (1 + percent / 100)) : entered;
  const total = ratesIncludeTax ? entered : toPaise(entered * (1 + percent / 100));
  // Finite rates can still overflow to Infinity once they are multiplied by guests and nights.
  if (!Number.isFinite(total)) throw new Failure(400, 'This price is too large.');
  return {
    computed: usual.subtotal,
    pricing: { ...pricing, ratesIncludeTax },
    price: {
      nights: usual.nights.map((night, index) => {
        const part = partOf(subtotal, nights, index);
        return {
          date: night.date,
          rule: 'Agreed price',
          base: part,
          festive: 0,
          weekend: 0,
          adults: 0,
          children: 0,
          discount: 0,
          price: part,
        };
      }),
      base: subtotal,
      festive: 0,
      weekend: 0,
      roomPrice: subtotal,
      extraAdultCharges: 0,
      extraChildCharges: 0,
      dealDiscount: 0,
      couponDiscount: 0,
      subtotal,
      taxed: [{ paid: subtotal, percent }],
      taxAmount: sumOf([total, -subtotal]),
      total,
    },
  };
}
