/*
 * Holds the quotation records, which start with the samples, and answers the questions asked about
 * one of them. Status, availability and price changes are worked out on each call from the record,
 * the clock and the hotel's data, so there is no stored state to keep in step. The view for
 * clients mixes the two: amounts come from the record as quoted, while hotel, room, plan and
 * policy are looked up anew.
 */
import type { QuotationStatus } from '../../src/core/domain/bookings/quotation';
import { restrictions } from '../bookings/availability';
import { hotelDate, nightsOf } from '../dates';
import type { Offer } from '../hotels/hotel-types';
import { offerFor } from '../hotels/hotels';
import { effectivePolicy } from '../hotels/policies';
import { Failure, text } from '../http';
import { records, type World } from '../world';
import type { QuotationRecord } from './quotation-types';
import { quote } from './quoted-price';
import { sampleQuotations } from './sample-quotations';

export const quotationRecords = records((world) => ({
  quotations: sampleQuotations(world),
}));

/**
 * A record without a plan holds null, which offerFor takes as undefined.
 */
export const offerOfQuotation = (world: World, { roomId, ratePlanId }: QuotationRecord): Offer =>
  offerFor(world, roomId, ratePlanId ?? undefined);

export function quotationStatus(world: World, quotation: QuotationRecord): QuotationStatus {
  // The order decides. A booking outranks an answer, and an answer outranks the expiry, so a
  // quotation accepted in time doesn't expire later. Expiry in turn outranks viewed and sent.
  if (quotation.convertedBookingId) return 'converted';
  if (quotation.answer) return quotation.answer;
  // Dates are compared as text, and an equal date still holds: with validUntil 2026-03-09 it
  // expires on 2026-03-10.
  if (quotation.validUntil < hotelDate(world.now())) return 'expired';
  if (quotation.viewedAt) return 'viewed';
  return quotation.invitation ? 'sent' : 'draft';
}

/** Refuses a stay that can't be had any more. */
export function checkIsFree(world: World, quotation: QuotationRecord): void {
  // Arrival on the present day is still allowed.
  if (quotation.stay.checkInDate < hotelDate(world.now())) {
    throw new Failure(409, 'The check-in date has passed.');
  }
  // Several reasons may apply, but the first one alone is reported.
  const [reason] = restrictions(world, offerOfQuotation(world, quotation), quotation.stay);
  if (reason) throw new Failure(409, `${reason}.`);
}

/** Whether the client would pay something else today. */
export function hasNewPrice(world: World, quotation: QuotationRecord): boolean {
  const { stay, markup, price } = quotation;
  // Compares totals with tax, using the stored markup, so a changed rate or tax shows up as a new
  // price.
  return quote(world, offerOfQuotation(world, quotation), stay, markup).total !== price.total;
}

/** What everybody may see of a quotation. */
export function commonView(world: World, quotation: QuotationRecord) {
  const { id, quotationRef, client, stay, price, notes, validUntil } = quotation;
  const offer = offerOfQuotation(world, quotation);
  const { hotel, room, plan } = offer;
  // The agent's account may be gone; the fields drawn from it then fall back to null.
  const agent = world.accounts.get(quotation.agentId);
  const terms = ['paymentPolicy', 'cancellationPolicy', 'amendmentPolicy'].map((key) =>
    text(agent?.metadata[key]),
  );
  return {
    id,
    quotationRef,
    clientName: client.name,
    agentName: agent ? `${agent.firstName} ${agent.lastName}` : null,
    agentCompany: agent?.companyName ?? null,
    agentEmail: text(agent?.metadata.contactEmail) || (agent?.email ?? null),
    hotelName: hotel.name,
    hotelAddress: [hotel.addressLine1, hotel.city, hotel.state, hotel.country].filter(Boolean).join(', '),
    roomType: room.roomType,
    mealPlan: plan.mealPlan,
    checkInDate: stay.checkInDate,
    checkOutDate: stay.checkOutDate,
    nightsCount: nightsOf(stay.checkInDate, stay.checkOutDate).length,
    numRooms: stay.numRooms,
    numAdults: stay.numAdults,
    numChildren: stay.children.length,
    currency: room.currency,
    roomPrice: price.room,
    extraAdultCharges: price.extraAdults,
    extraChildCharges: price.extraChildren,
    gstPercent: price.gstPercent,
    gstAmount: price.gst,
    discountAmount: 0,
    clientPrice: price.total,
    grandTotal: price.total,
    validUntil,
    notes,
    termsAndConditions: terms.filter(Boolean).join('\n\n') || null,
    effectivePolicy: effectivePolicy(world, offer, stay),
  };
}
