/*
 * Builds a fixed list of promotions whose dates move with the given moment, so the same offers are
 * open or already over whenever it is called. Each entry states only what differs from a set of
 * shared defaults, and the two are merged at the end, where the id is derived from the entry's
 * place in the list. The order is therefore part of what callers depend on: code that looks up an
 * offer by id finds it by position.
 */
import { addDays, hotelDate } from '../../dates';
import { sampleId } from '../../sample-id';
import type { PromotionRecord } from './promotion-types';

/**
 * Points at the twelfth entry below, OPENING. An offer inserted before that entry would move it to
 * 13 and leave this constant naming another one, so new offers belong at the end.
 */
export const USED_UP_OFFER = sampleId('promotion', 12);

export function samplePromotions(now: Date): PromotionRecord[] {
  const today = hotelDate(now);
  const day = (days: number) => addDays(today, days);
  // Fills the scope fields together so that they agree: `hotel(4, 6, 11, 12)` puts the id of hotel
  // 4 in hotelId and all four ids in hotelIds. `as const` keeps scope a literal, which would
  // otherwise widen to string.
  const hotel = (...numbers: number[]) => {
    const hotelIds = numbers.map((number) => sampleId('hotel', number));
    return { scope: 'HOTEL', hotelId: hotelIds[0] ?? null, hotelIds } as const;
  };
  // Merging is shallow, so within one call the offers that keep the empty hotelIds or
  // blackoutDates share these very arrays. Replace them on a record rather than pushing into them.
  const usual: Omit<PromotionRecord, 'id' | 'code' | 'title' | 'discountValue'> = {
    kind: 'COUPON',
    channel: 'PUBLIC',
    fundedBy: 'PLATFORM',
    discountType: 'PERCENTAGE',
    maxDiscount: null,
    minBookingAmount: null,
    minStayNights: null,
    scope: 'PLATFORM',
    hotelId: null,
    hotelIds: [],
    city: null,
    bookingStartAt: null,
    bookingEndAt: null,
    validFrom: null,
    validUntil: null,
    blackoutDates: [],
    usageLimit: null,
    perUserLimit: 1,
    firstBookingOnly: false,
    isActive: true,
  };
  // An explicit null counts as an override: HILLS-AND-BEACHES and BARAAT replace the default
  // perUserLimit of 1 with it, while an entry that leaves the field out keeps 1.
  const offers: (Partial<PromotionRecord> & Pick<PromotionRecord, 'code' | 'title' | 'discountValue'>)[] = [
    {
      code: 'WELCOME10',
      title: '10% off your first stay',
      description: 'New here? Take 10% off your first booking, up to ₹1,500.',
      discountValue: 10,
      maxDiscount: 1500,
      firstBookingOnly: true,
    },
    {
      code: 'UNWIND12',
      title: 'Two nights or more, 12% less',
      description: '12% off stays of two nights or more, up to ₹2,500.',
      discountValue: 12,
      maxDiscount: 2500,
      minBookingAmount: 6000,
      minStayNights: 2,
      bookingEndAt: day(45),
    },
    {
      ...hotel(7),
      code: 'PUNEDESK',
      title: 'Working from Pune',
      description: 'Up to ₹800 off at Deccan Gate for business trips.',
      discountValue: 15,
      maxDiscount: 800,
    },
    {
      code: 'RAINCHECK',
      title: 'Monsoon sale',
      description: '20% off, for a few days only.',
      discountValue: 20,
      maxDiscount: 5000,
      bookingEndAt: day(-5),
    },
    {
      ...hotel(4, 6, 11, 12),
      kind: 'AUTO',
      code: 'HILLS-AND-BEACHES',
      title: 'Stay three nights, save 8%',
      description: 'Applied by itself at our hill and beach hotels.',
      discountValue: 8,
      minStayNights: 3,
      perUserLimit: null,
    },
    {
      city: 'Varanasi',
      code: 'GHATLIGHT',
      title: 'A boat ride on us',
      description: '₹400 off two nights or more in Varanasi.',
      discountType: 'FIXED_AMOUNT',
      discountValue: 400,
      minStayNights: 2,
    },
    {
      ...hotel(2),
      fundedBy: 'HOTEL',
      code: 'COURTYARD500',
      title: 'Folk music evenings',
      description: '₹500 off your stay, with a seat at the musicians’ feet. Not on wedding nights.',
      discountType: 'FIXED_AMOUNT',
      discountValue: 500,
      minBookingAmount: 4000,
      validUntil: day(90),
      blackoutDates: [day(19), day(20), day(33)],
    },
    {
      ...hotel(2, 10),
      fundedBy: 'HOTEL',
      code: 'TOWN-AND-DUNES',
      title: 'From the old town to the dunes',
      description: '15% off two nights or more, at the Haveli and at the camp.',
      discountValue: 15,
      maxDiscount: 3000,
      minStayNights: 2,
      bookingEndAt: day(60),
    },
    {
      ...hotel(2),
      fundedBy: 'HOTEL',
      code: 'BARAAT',
      title: 'Wedding season',
      description: 'For guests of the wedding party.',
      discountValue: 12,
      perUserLimit: null,
      isActive: false,
    },
    {
      ...hotel(2),
      fundedBy: 'HOTEL',
      code: 'KITES',
      title: 'Kite festival',
      description: 'Watch it from our roof, 10% off.',
      discountValue: 10,
      validFrom: day(-40),
      validUntil: day(-32),
      bookingEndAt: day(-35),
    },
    {
      ...hotel(10),
      code: 'FIRSTDUNE',
      title: 'Your first night under the stars',
      description: '10% off at Dune & Lantern Camp, paid for by Talvor.',
      discountValue: 10,
      maxDiscount: 1200,
      firstBookingOnly: true,
    },
    {
      ...hotel(14),
      fundedBy: 'HOTEL',
      code: 'OPENING',
      title: 'Opening offer',
      description: '20% off for the first three guests.',
      discountValue: 20,
      usageLimit: 3,
    },
  ];
  // The later spread wins, so an offer overrides the defaults, and the id comes last so that no
  // entry can set its own.
  return offers.map((offer, index) => ({ ...usual, ...offer, id: sampleId('promotion', index + 1) }));
}
