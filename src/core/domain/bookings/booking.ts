import type { Amount } from '../amount';
import type { BookingStatus, CancellationPolicy, MealPlan, PaymentOption, PaymentStatus } from '../enums';

export interface GuestDetail {
  firstName?: string;
  lastName?: string;
  email?: string;
  phone?: string;
  nationality?: string;
  passportNumber?: string;
}

export interface TaxInfo {
  legalName?: string;
  taxType?: 'gst' | 'vat';
  gstin?: string;
  pan?: string;
  taxId?: string;
  /** Null leaves the rate to the platform. */
  taxPercent?: number | null;
  sacCode?: string;
  stateCode?: string;
  isCompositionScheme?: boolean;
}

export interface CancellationTerms {
  cancellationPolicy?: CancellationPolicy;
  cancellationDescription?: string | null;
  /** Hours before arrival up to which cancelling is free. */
  cancellationHours?: number | null;
  refundPercent?: number | null;
}

/** The stay policy that the platform resolved for a room, a rate plan and a range of dates. */
export interface EffectivePolicy extends CancellationTerms {
  source?: string;
  minStayNights?: number | null;
  closedToArrival?: boolean;
  closedToDeparture?: boolean;
}

export interface TaxBreakdown {
  isDomestic?: boolean;
  isInterState?: boolean;
  gstSlabs?: { ratePercent: number; taxableAmount: Amount; taxAmount: Amount }[];
  igstAmount?: Amount;
  cgstAmount?: Amount;
  sgstAmount?: Amount;
  sacCode?: string;
}

export interface AgreedPricing {
  mode: 'room' | 'per_person' | 'stay_total';
  nightlyRate?: Amount;
  extraAdults?: number;
  extraAdultRate?: Amount;
  extraChildRate?: Amount;
  children?: number;
  perPersonRate?: Amount;
  perChildRate?: Amount;
  stayTotal?: Amount;
  enteredTotal?: Amount;
  ratesIncludeTax?: boolean;
}

/** What a property noted when it recorded a booking itself. */
export interface OfflineBookingMeta {
  /** "front_desk" when recorded at the operations front desk. */
  recordedVia?: string;
  sourceDetail?: string;
  externalReference?: string;
  group?: {
    reference?: string;
    index?: number;
    count?: number;
    bookings?: { bookingReference: string }[];
  };
  agreedPricing?: AgreedPricing;
  /** Stands in for `agreedPricing` on older records. */
  agreedNightlyRate?: Amount;
  paymentReference?: string;
  internalNotes?: string;
}

export interface BookingMetadata extends CancellationTerms {
  /** Lets the guest who booked act on the booking without signing in. */
  accessToken?: string;
  effectivePolicy?: EffectivePolicy;
  taxBreakdown?: TaxBreakdown;
  taxPercent?: number;
  companyName?: string;
  gstin?: string;
  taxId?: string;
  billingAddress?: string;
  placeOfSupply?: string;
  paymentMethod?: string;
  utrNumber?: string;
  offline?: OfflineBookingMeta;
}

interface BookingHotel {
  name?: string;
  addressLine1?: string;
  city?: string;
  state?: string;
  country?: string;
  postalCode?: string;
  phone?: string;
  email?: string;
  taxInfo?: TaxInfo;
}

/** Lists carry fewer members than the single booking, so all but the two identities are optional. */
export interface Booking {
  id: string;
  bookingReference: string;
  status?: BookingStatus;
  paymentStatus?: PaymentStatus | 'partially_paid';
  /** A `BookingSource`, or one of the further sources of bookings that a property records itself. */
  bookingSource?: string;
  createdAt?: string;
  confirmedAt?: string | null;
  checkInDate?: string;
  checkOutDate?: string;
  nightsCount?: number;
  numRooms?: number;
  numAdults?: number;
  numChildren?: number;
  mealPlan?: MealPlan;
  specialRequests?: string | null;
  guestFirstName?: string;
  guestLastName?: string;
  guestEmail?: string;
  guestPhone?: string;
  guestName?: string;
  /** The lead guest comes first. */
  guestDetails?: GuestDetail[];
  hotel?: BookingHotel;
  hotelName?: string;
  room?: { roomType?: string };
  roomType?: string;
  ratePlanName?: string;
  currency?: string;
  totalRoomAmount?: Amount;
  /** Stands in for a `totalRoomAmount` that is absent or 0. */
  roomRate?: Amount;
  subtotal?: Amount;
  discountAmount?: Amount;
  taxAmount?: Amount;
  grandTotal?: Amount;
  /** The total that payments are counted against. */
  totalAmount?: Amount;
  amountPaid?: Amount;
  commissionAmount?: Amount;
  travelAgent?: { companyName?: string; metadata?: { gstin?: string; billingAddress?: string } };
  effectivePolicy?: EffectivePolicy;
  metadata?: BookingMetadata;
}

export type OfferedPaymentOption = Extract<
  PaymentOption,
  'full_prepayment' | 'partial_deposit' | 'pay_at_hotel'
>;

export interface PaymentPolicy {
  availableOptions?: OfferedPaymentOption[] | null;
  defaultOption?: OfferedPaymentOption;
  advancePaymentPercent?: number;
  options?: {
    full_prepayment?: { dueNow?: Amount };
    partial_deposit?: { dueNow?: Amount; remainingBalance?: Amount };
    pay_at_hotel?: { remainingBalance?: Amount };
  } | null;
}

/** The platform's price of a proposed stay. The app shows it and never works out one of its own. */
export interface StayPricing extends CancellationTerms {
  currency?: string;
  roomType?: string;
  numRooms?: number;
  nightsCount?: number;
  roomPrice?: Amount;
  extraAdultCharges?: Amount;
  extraChildCharges?: Amount;
  taxAmount?: Amount;
  /** Stands in for a `taxAmount` that is absent or 0. */
  taxes?: Amount;
  autoDiscountAmount?: Amount;
  autoPromotion?: { title?: string } | null;
  couponDiscountAmount?: Amount;
  appliedPromotions?: { code?: string } | null;
  /** All discounts together. */
  discountAmount?: Amount;
  grandTotal?: Amount;
  /** Goes before `grandTotal` unless it is absent or 0. */
  finalTotal?: Amount;
  netRate?: Amount;
  clientPrice?: Amount;
  agentMargin?: Amount;
  mealPlan?: MealPlan;
  /** The plan as priced: its meal plan goes before `mealPlan`. */
  ratePlanSnapshot?: { mealPlan?: MealPlan } | null;
  paymentPolicy?: PaymentPolicy;
  effectivePolicy?: EffectivePolicy;
}

export interface BookingPaymentStatus {
  totalAmount?: Amount;
  amountPaid?: Amount;
  remainingBalance?: Amount;
  currency?: string;
  paymentStatus?: string;
  /** The next payment that can be made online; null when nothing is due online. */
  nextPayment?: { amount: Amount; stage: 'full_payment' | 'advance' | 'balance' } | null;
}
