/*
 * Lists offers for guests and lets hoteliers and administrators keep them. Everything works on the
 * one list in the promotion records, which is changed in place. Whatever is created or replaced
 * passes through one function that checks the form, the owner, the dates and the code before
 * anything is stored. Changes to a stored offer first check who may touch it as it stands. Guests
 * get a reduced view, while those who manage offers get the record with its number of uses.
 */
import { Hono, type Context } from 'hono';
import { z } from 'zod';
import { hotelTime } from '../../dates';
import { managedHotel, manages } from '../../hotels/hotel-access';
import { hotelRecords } from '../../hotels/hotels';
import { body, Failure, ID, ok, read, withId } from '../../http';
import type { World } from '../../world';
import { readStay } from '../stay-request';
import type { PromotionRecord } from './promotion-types';
import { isRunning, promotionRecords, refusal, targetHotels, usageCount, worksSomewhere } from './promotions';

const words = z.string().trim();
const date = z.iso.date('Please write dates like 2026-12-31.').nullish();
/**
 * Null and a left-out value both pass. So does 0, which the checks on a stay treat like no limit.
 */
const limit = (name: string, message = `${name} must be a number of 0 or more.`) =>
  z.number(message).min(0, message).nullish();
const wholeLimit = (name: string, message = `${name} must be a whole number of 0 or more.`) =>
  z.number(message).int(message).min(0, message).nullish();

/** An offer is saved whole: a limit that is left out is gone. */
const offerInput = z.object({
  title: words.min(1, 'Enter an offer title.').max(120),
  description: words.optional(),
  kind: z.enum(['AUTO', 'COUPON']),
  code: words
    .toUpperCase()
    .regex(/^[A-Z0-9_-]{1,30}$/, 'A code has up to 30 letters, digits, “_” and “-”.')
    .optional(),
  discountType: z.enum(['PERCENTAGE', 'FIXED_AMOUNT']),
  discountValue: z.number('Enter a discount value.').positive('Enter a discount value.'),
  maxDiscount: limit('The maximum discount'),
  minBookingAmount: limit('The minimum booking'),
  minStayNights: wholeLimit('The minimum nights'),
  scope: z.enum(['PLATFORM', 'HOTEL']),
  hotelIds: z.array(z.string()).default([]),
  city: words.nullish(),
  bookingStartAt: date,
  bookingEndAt: date,
  validFrom: date,
  validUntil: date,
  blackoutDates: z.array(z.iso.date()).default([]),
  usageLimit: wholeLimit('The number of uses'),
  perUserLimit: wholeLimit('The number of uses per guest'),
  firstBookingOnly: z.boolean().default(false),
  isActive: z.boolean().default(true),
  fundedBy: z.enum(['PLATFORM', 'HOTEL']).optional(),
});

/**
 * Groups digits the Indian way: 150000 becomes ₹1,50,000.
 */
const rupees = (amount: number) => `₹${amount.toLocaleString('en-IN')}`;

/** The saving in words. */
function saving({ discountType, discountValue, maxDiscount }: PromotionRecord): string {
  // A cap is named only for percentages: 20 with a cap of 1000 reads "20% off, up to ₹1,000".
  if (discountType === 'FIXED_AMOUNT') return `${rupees(discountValue)} off`;
  return `${discountValue}% off${maxDiscount ? `, up to ${rupees(maxDiscount)}` : ''}`;
}

/** What guests learn of an offer. */
const publicOffer = (promotion: PromotionRecord) => {
  // Fields are picked one by one, so a field added to the record stays hidden from guests until it
  // is added here.
  const { id, kind, title, description, minBookingAmount, minStayNights, firstBookingOnly } = promotion;
  // A deal's code is sent as null, since guests can't type it in. The last booking day counts in
  // full, so its end is given as 23:59 in hotel time.
  return {
    id,
    kind,
    title,
    description,
    minBookingAmount,
    minStayNights,
    firstBookingOnly,
    code: kind === 'COUPON' ? promotion.code : null,
    discount: saving(promotion),
    bookingEndAt: promotion.bookingEndAt && hotelTime(promotion.bookingEndAt, '23:59').toISOString(),
  };
};

export function promotionRoutes(world: World): Hono {
  const routes = new Hono();
  const all = () => promotionRecords(world).promotions;
  // The count is worked out for each answer and put on a copy, so the stored record never holds a
  // number that could go stale.
  const withUses = (promotion: PromotionRecord) => ({
    ...promotion,
    usageCount: usageCount(world, promotion),
  });

  /** What a guest can use for a stay. */
  routes.get('/promotions', (c) => {
    const stay = readStay(world, c.req.query());
    const account = world.maybeSignedIn(c);
    // Without a known hotel, only offers for the whole platform with no city remain.
    const hotel = hotelRecords(world).hotels.find(({ id }) => id === c.req.query('hotelId'));
    // Somebody who isn't signed in has no earlier bookings to find, so offers for a first booking
    // or with a limit per guest are still listed. They can be refused later, when the booking
    // brings an email or phone number.
    const customer = { account, email: account?.email, phone: account?.phoneNumber };
    // The price isn't known here, so a minimum amount doesn't hide an offer; it is sent along
    // instead.
    return ok(
      c,
      all()
        .filter((promotion) => !refusal(world, promotion, hotel, stay, customer))
        .map(publicOffer),
    );
  });

  routes.get('/hotels/promotions', (c) =>
    ok(
      c,
      all()
        .filter(
          (promotion) =>
            promotion.kind === 'COUPON' && isRunning(world, promotion) && worksSomewhere(world, promotion),
        )
        .map(publicOffer),
    ),
  );

  // Ids that belong to no hotel drop out.
  const targets = (promotion: PromotionRecord) =>
    hotelRecords(world).hotels.filter(({ id }) => targetHotels(promotion).includes(id));

  /** Those that a hotelier's own hotels take part in; every offer for an administrator. */
  routes.get('/promotions/all', (c) => {
    const account = world.signedIn(c);
    if (account.role !== 'hotelier' && account.role !== 'super_admin') {
      throw new Failure(403, 'Only hoteliers have offers.');
    }
    // Offers for the whole platform are left out for hoteliers, even where their hotels benefit.
    return ok(
      c,
      all()
        .filter(
          (promotion) =>
            account.role === 'super_admin' ||
            (promotion.scope === 'HOTEL' && targets(promotion).some((hotel) => manages(account, hotel))),
        )
        .map(withUses),
    );
  });

  /** Refuses an offer that others pay for, or that reaches somebody else's hotels. */
  function checkOwner(c: Context, promotion: PromotionRecord): void {
    const account = world.signedIn(c);
    if (account.role === 'super_admin') return;
    if (promotion.scope !== 'HOTEL')
      throw new Failure(403, 'Please choose the hotels that this offer is for.');
    // Called only for its refusal. One hotel that the account doesn't manage is enough to refuse
    // the whole offer.
    for (const id of targetHotels(promotion)) managedHotel(world, c, id);
    if (promotion.fundedBy === 'PLATFORM') {
      throw new Failure(403, 'Talvor pays for this offer. Please ask us to change it.');
    }
  }

  /** The offer as the form has it, with what the form doesn't send from the stored one. */
  function offerFrom(c: Context, input: Record<string, unknown>, stored?: PromotionRecord): PromotionRecord {
    // These two are taken out of the form because they have rules of their own: a code may be kept
    // or made up, and a hotelier's choice of who pays is ignored.
    const { code, fundedBy, ...form } = read(offerInput, input);
    const isAdmin = world.signedIn(c).role === 'super_admin';
    const isForHotels = form.scope === 'HOTEL';
    const [from, until] = [form.bookingStartAt, form.bookingEndAt];
    // Needed before the record is built: a deal without a code gets one from the id, and the
    // search for a taken code skips this id.
    const id = stored?.id ?? world.id();
    // Left-out limits are written as null, not left undefined or missing, because replacing an
    // offer copies these fields over the stored ones and has to clear the old values.
    const offer: PromotionRecord = {
      ...form,
      id,
      code: code ?? stored?.code ?? (form.kind === 'AUTO' ? `DEAL-${id.slice(0, 8).toUpperCase()}` : ''),
      channel: 'PUBLIC',
      fundedBy: isAdmin ? (fundedBy ?? 'PLATFORM') : (stored?.fundedBy ?? 'HOTEL'),
      maxDiscount: form.maxDiscount ?? null,
      minBookingAmount: form.minBookingAmount ?? null,
      minStayNights: form.minStayNights ?? null,
      hotelId: isForHotels ? (form.hotelIds[0] ?? null) : null,
      hotelIds: isForHotels ? form.hotelIds : [],
      city: isForHotels ? null : form.city || null,
      bookingStartAt: from ?? null,
      bookingEndAt: until ?? null,
      validFrom: form.validFrom ?? null,
      validUntil: form.validUntil ?? null,
      usageLimit: form.usageLimit ?? null,
      perUserLimit: form.perUserLimit ?? null,
    };
    // For a replacement this is the second check. The first covered the stored offer, this one
    // covers the new hotels, so an owner can't extend an offer to somebody else's.
    checkOwner(c, offer);
    if (!offer.code) throw new Failure(400, 'Enter a coupon code.');
    if (offer.discountType === 'PERCENTAGE' && offer.discountValue > 90) {
      throw new Failure(400, 'Percentage discount cannot exceed 90%.');
    }
    // Catches an empty choice as well as ids that match no hotel.
    if (isForHotels && targets(offer).length === 0) throw new Failure(400, 'Choose at least one hotel.');
    // ISO dates sort as text, so plain comparison works. Start and end may be the same day.
    if (from && until && from > until) {
      throw new Failure(400, 'Booking window end must be on or after its start.');
    }
    if (offer.validFrom && offer.validUntil && offer.validFrom > offer.validUntil) {
      throw new Failure(400, 'Stay window end must be on or after its start.');
    }
    // Codes from the form are already in capitals, so "welcome10" meets WELCOME10. Leaving out its
    // own id lets an offer keep its code when it is saved again.
    if (all().some((other) => other.id !== id && other.code === offer.code)) {
      throw new Failure(409, `The code ${offer.code} is taken. Please choose another one.`);
    }
    return offer;
  }

  function ownOffer(c: Context): PromotionRecord {
    const offer = withId(all(), c.req.param('id') ?? '', 'Offer');
    checkOwner(c, offer);
    return offer;
  }

  routes.post('/promotions', async (c) => {
    const offer = offerFrom(c, await body(c));
    all().push(offer);
    return ok(c, withUses(offer), 201);
  });

  routes.put(`/promotions/${ID}`, async (c) => {
    const stored = ownOffer(c);
    // offerFrom runs before anything is copied, so a refused form leaves the stored offer as it
    // was. Copying into the same object keeps its place in the list, which decides between equally
    // good deals.
    return ok(c, withUses(Object.assign(stored, offerFrom(c, await body(c), stored))));
  });

  routes.patch(`/promotions/${ID}`, async (c) => {
    const stored = ownOffer(c);
    // Only the switch is read; other fields in the request change nothing.
    stored.isActive = read(z.object({ isActive: z.boolean() }), await body(c)).isActive;
    return ok(c, withUses(stored));
  });

  routes.delete(`/promotions/${ID}`, (c) => {
    // ownOffer throws before splice runs, so a refused request removes nothing.
    all().splice(all().indexOf(ownOffer(c)), 1);
    return ok(c);
  });

  return routes;
}
