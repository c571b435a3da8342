/** A discount that the platform or a hotel gives to guests. Amounts are rupees, dates both included. */
export interface PromotionRecord {
  id: string;
  /** A coupon is typed in; "AUTO" applies by itself. */
  kind: 'AUTO' | 'COUPON';
  /** A deal that applies by itself has one for the hotel's books only. */
  code: string;
  title: string;
  description?: string;
  channel: 'PUBLIC';
  fundedBy: 'PLATFORM' | 'HOTEL';
  discountType: 'PERCENTAGE' | 'FIXED_AMOUNT';
  discountValue: number;
  maxDiscount: number | null;
  minBookingAmount: number | null;
  minStayNights: number | null;
  /** "PLATFORM" is every hotel, or every hotel in `city`. */
  scope: 'PLATFORM' | 'HOTEL';
  hotelId: string | null;
  hotelIds: string[];
  city: string | null;
  /** When guests can book. */
  bookingStartAt: string | null;
  bookingEndAt: string | null;
  /** The nights that are cheaper. */
  validFrom: string | null;
  validUntil: string | null;
  blackoutDates: string[];
  usageLimit: number | null;
  perUserLimit: number | null;
  firstBookingOnly: boolean;
  isActive: boolean;
}
