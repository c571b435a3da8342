/*
 * Lists four coupons and one deal, with end dates counted from the hotel date of the given moment.
 * Each entry spreads the shared coupon terms first and then overrides what differs, so a term
 * added to the shared part reaches all of them, the deal included.
 */
import { addDays, hotelDate, hotelTime } from '../dates';
import type { Promotion } from './promotions';
import { sampleId } from './sample-hotels';

export function samplePromotions(now: Date): Promotion[] {
  const today = hotelDate(now);
  // Ends at 23:59 hotel time of that day, stored as a UTC instant. A negative count gives a
  // promotion that is already over: -5 ended five days ago.
  const endOf = (days: number) => hotelTime(addDays(today, days), '23:59').toISOString();
  // `as const` keeps `kind` the literal 'COUPON' instead of widening it to string. The deal
  // replaces it after the spread.
  const coupon = {
    kind: 'COUPON',
    minBookingAmount: 0,
    minStayNights: 1,
    firstBookingOnly: false,
    bookingEndAt: null,
  } as const;
  return [
    {
      ...coupon,
      id: 'welcome',
      code: 'WELCOME10',
      title: '10% off your first stay',
      description: 'New here? Take 10% off your first booking, up to ₹1,500.',
      discount: '10% off',
      percent: 10,
      maxDiscount: 1500,
      firstBookingOnly: true,
    },
    {
      ...coupon,
      id: 'longer',
      code: 'UNWIND12',
      title: 'Two nights or more, 12% less',
      description: '12% off stays of two nights or more, up to ₹2,500.',
      discount: '12% off',
      percent: 12,
      maxDiscount: 2500,
      minBookingAmount: 6000,
      minStayNights: 2,
      bookingEndAt: endOf(45),
    },
    {
      ...coupon,
      id: 'pune',
      code: 'PUNEDESK',
      title: 'Working from Pune',
      description: '₹800 off at Deccan Gate for business trips.',
      discount: 'Up to ₹800 off',
      percent: 15,
      maxDiscount: 800,
      hotelIds: [sampleId('a', 7)],
    },
    {
      ...coupon,
      id: 'monsoon',
      code: 'RAINCHECK',
      title: 'Monsoon sale',
      description: '20% off, for a few days only.',
      discount: '20% off',
      percent: 20,
      maxDiscount: 5000,
      bookingEndAt: endOf(-5),
    },
    {
      ...coupon,
      id: 'week',
      kind: 'DEAL',
      title: 'Stay three nights, save 8%',
      description: 'Applied by itself at our hill and beach hotels.',
      discount: '8% off',
      percent: 8,
      maxDiscount: Infinity,
      minStayNights: 3,
      hotelIds: [4, 6, 11, 12].map((number) => sampleId('a', number)),
    },
  ];
}
