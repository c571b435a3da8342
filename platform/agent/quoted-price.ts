/*
 * Prices a stay for the client by scaling the hotel's net price with the agent's markup. One
 * factor spreads the markup over nights and extra charges alike, so the tax can be worked out
 * night by night.
 */
import { priceStay, taxPercent } from '../bookings/stay-price';
import type { StayRequest } from '../bookings/stay-request';
import type { Offer } from '../hotels/hotel-types';
import { percentOf, sumOf, toPaise } from '../money';
import type { World } from '../world';
import type { QuotationRecord, QuotedPrice } from './quotation-types';

/** The agent's net price with the margin on top; tax counts on what the client pays. */
export function quote(
  world: World,
  offer: Offer,
  stay: StayRequest,
  { markupType, markupPercent = 0, fixedMarkupAmount = 0 }: QuotationRecord['markup'],
): QuotedPrice {
  const { nights, subtotal, extraAdultCharges, extraChildCharges } = priceStay(world, offer, stay);
  const markup = toPaise(markupType === 'fixed' ? fixedMarkupAmount : (subtotal * markupPercent) / 100);
  // A net 10000 with 10 percent gives a markup of 1000 and a factor of 1.1. A free stay takes 1,
  // which avoids dividing by zero.
  const factor = subtotal > 0 ? (subtotal + markup) / subtotal : 1;
  // The tax rate goes by the price of one room: a night of 8800 for two rooms is rated at 4400.
  const gst = sumOf(
    nights.map(({ price }) => (price * factor * taxPercent(offer, (price * factor) / stay.numRooms)) / 100),
  );
  const sold = toPaise(subtotal + markup);
  // The room's part is what remains after these, so the rounded parts still add up to the sold
  // price.
  const extraAdults = toPaise(extraAdultCharges * factor);
  const extraChildren = toPaise(extraChildCharges * factor);
  return {
    netRate: subtotal,
    markup,
    gstPercent: percentOf(gst, sold),
    gst,
    room: toPaise(sold - extraAdults - extraChildren),
    extraAdults,
    extraChildren,
    total: toPaise(sold + gst),
  };
}
