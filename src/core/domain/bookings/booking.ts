import type { Gaps } from '../../api/replies';
import type { Amount } from '../amount';
import type { BookingStatus, CancellationPolicy, MealPlan, PaymentOption, PaymentStatus } from '../enums';

export interface GuestDetail {
  firstName: string;
  lastName: string;
  email: string;
  phone: string;
  nationality: string;
  passportNumber: string;
}

const guestGaps: Gaps<GuestDetail> = {
  firstName: '',
  lastName: '',
  email: '',
  phone: '',
  nationality: '',
  passportNumber: '',
};

export interface TaxInfo {
  legalName: string;
  taxType?: 'gst' | 'vat' | null;
  gstin: string;
  pan: string;
  taxId: string;
  /** Null leaves the rate to the platform. */
  taxPercent?: number | null;
  sacCode: string;
  stateCode: string;
  isCompositionScheme?: boolean | null;
}

export const taxInfoGaps: Gaps<TaxInfo> = {
  legalName: '',
  gstin: '',
  pan: '',
  taxId: '',
  sacCode: '',
  stateCode: '',
};

export interface CancellationTerms {
  cancellationPolicy?: CancellationPolicy | null;
  cancellationDescription?: string | null;
  /** Hours before arrival up to which cancelling is free. */
  cancellationHours?: number | null;
  refundPercent?: number | null;
}

/** The stay policy that the platform resolved for a room, a rate plan and a range of dates. */
export interface EffectivePolicy extends CancellationTerms {
  source?: string | null;
  minStayNights?: number | null;
  closedToArrival?: boolean | null;
  closedToDeparture?: boolean | null;
}

export interface TaxBreakdown {
  isDomestic?: boolean | null;
  isInterState?: boolean | null;
  gstSlabs: { ratePercent: number; taxableAmount: Amount; taxAmount: Amount }[];
  igstAmount?: Amount | null;
  cgstAmount?: Amount | null;
  sgstAmount?: Amount | null;
  sacCode: string;
}

export interface AgreedPricing {
  mode: 'room' | 'per_person' | 'stay_total';
  nightlyRate?: Amount | null;
  extraAdults?: number | null;
  extraAdultRate?: Amount | null;
  extraChildRate?: Amount | null;
  children?: number | null;
  perPersonRate?: Amount | null;
  perChildRate?: Amount | null;
  stayTotal?: Amount | null;
  enteredTotal?: Amount | null;
  ratesIncludeTax?: boolean | null;
}

/** What a property noted when it recorded a booking itself. */
export interface OfflineBookingMeta {
  /** "front_desk" when recorded at the operations front desk. */
  recordedVia?: string | null;
  sourceDetail?: string | null;
  externalReference?: string | null;
  group?: {
    reference?: string;
    index?: number;
    count?: number;
    bookings?: { bookingReference: string }[];
  };
  agreedPricing?: AgreedPricing | null;
  /** Stands in for `agreedPricing` on older records. */
  agreedNightlyRate?: Amount | null;
  paymentReference?: string | null;
  internalNotes?: string | null;
}

export interface BookingMetadata extends CancellationTerms {
  /** Lets the guest who booked act on the booking without signing in. */
  accessToken: string;
  effectivePolicy?: EffectivePolicy | null;
  taxBreakdown: TaxBreakdown;
  taxPercent?: number | null;
  companyName: string;
  gstin: string;
  taxId: string;
  billingAddress: string;
  placeOfSupply: string;
  paymentMethod: string;
  utrNumber: string;
  offline?: OfflineBookingMeta | null;
}

interface BookingHotel {
  name: string;
  addressLine1: string;
  city: string;
  state: string;
  country: string;
  postalCode: string;
  phone: string;
  email: string;
  taxInfo: TaxInfo;
}

/** Lists carry fewer members than the single booking. */
export interface Booking {
  id: string;
  bookingReference: string;
  status: BookingStatus;
  paymentStatus?: PaymentStatus | 'partially_paid' | null;
  /** A `BookingSource`, or one of the further sources of bookings that a property records itself. */
  bookingSource?: string | null;
  createdAt?: string | null;
  confirmedAt?: string | null;
  checkInDate: string;
  checkOutDate: string;
  nightsCount?: number | null;
  numRooms?: number | null;
  numAdults?: number | null;
  numChildren?: number | null;
  mealPlan?: MealPlan | null;
  specialRequests: string;
  guestFirstName: string;
  guestLastName: string;
  guestEmail: string;
  guestPhone: string;
  guestName: string;
  /** The lead guest comes first. */
  guestDetails: GuestDetail[];
  hotel: BookingHotel;
  hotelName: string;
  room: { roomType: string };
  roomType: string;
  ratePlanName: string;
  currency?: string | null;
  totalRoomAmount?: Amount | null;
  /** Stands in for a `totalRoomAmount` that is absent or 0. */
  roomRate?: Amount | null;
  subtotal?: Amount | null;
  discountAmount?: Amount | null;
  taxAmount?: Amount | null;
  grandTotal?: Amount | null;
  /** The total that payments are counted against. */
  totalAmount?: Amount | null;
  amountPaid?: Amount | null;
  commissionAmount?: Amount | null;
  travelAgent: { companyName: string; metadata: { gstin: string; billingAddress: string } };
  effectivePolicy?: EffectivePolicy | null;
  metadata: BookingMetadata;
}

export const bookingGaps: Gaps<Booking> = {
  bookingReference: '',
  specialRequests: '',
  guestFirstName: '',
  guestLastName: '',
  guestEmail: '',
  guestPhone: '',
  guestName: '',
  guestDetails: [guestGaps],
  hotel: {
    name: '',
    addressLine1: '',
    city: '',
    state: '',
    country: '',
    postalCode: '',
    phone: '',
    email: '',
    taxInfo: taxInfoGaps,
  },
  hotelName: '',
  room: { roomType: '' },
  roomType: '',
  ratePlanName: '',
  travelAgent: { companyName: '', metadata: { gstin: '', billingAddress: '' } },
  metadata: {
    accessToken: '',
    taxBreakdown: { gstSlabs: [{}], sacCode: '' },
    companyName: '',
    gstin: '',
    taxId: '',
    billingAddress: '',
    placeOfSupply: '',
    paymentMethod: '',
    utrNumber: '',
  },
};

export type OfferedPaymentOption = Extract<
  PaymentOption,
  'full_prepayment' | 'partial_deposit' | 'pay_at_hotel'
>;

export interface PaymentPolicy {
  availableOptions: OfferedPaymentOption[];
  defaultOption?: OfferedPaymentOption | null;
  advancePaymentPercent?: number | null;
  options?: {
    full_prepayment?: { dueNow?: Amount };
    partial_deposit?: { dueNow?: Amount; remainingBalance?: Amount };
    pay_at_hotel?: { remainingBalance?: Amount };
  } | null;
}

/** The platform's price of a proposed stay. The app shows it and never works out one of its own. */
export interface StayPricing extends CancellationTerms {
  currency?: string | null;
  roomType: string;
  numRooms?: number | null;
  nightsCount?: number | null;
  roomPrice?: Amount | null;
  extraAdultCharges?: Amount | null;
  extraChildCharges?: Amount | null;
  taxAmount?: Amount | null;
  /** Stands in for a `taxAmount` that is absent or 0. */
  taxes?: Amount | null;
  autoDiscountAmount?: Amount | null;
  autoPromotion?: { title?: string } | null;
  couponDiscountAmount?: Amount | null;
  appliedPromotions?: { code?: string } | null;
  /** All discounts together. */
  discountAmount?: Amount | null;
  grandTotal?: Amount | null;
  /** Goes before `grandTotal` unless it is absent or 0. */
  finalTotal?: Amount | null;
  netRate?: Amount | null;
  clientPrice?: Amount | null;
  agentMargin?: Amount | null;
  mealPlan?: MealPlan | null;
  /** The plan as priced: its meal plan goes before `mealPlan`. */
  ratePlanSnapshot?: { mealPlan?: MealPlan } | null;
  paymentPolicy: PaymentPolicy;
  effectivePolicy?: EffectivePolicy | null;
}

export const stayPricingGaps: Gaps<StayPricing> = {
  roomType: '',
  paymentPolicy: { availableOptions: [] },
};

export interface BookingPaymentStatus {
  totalAmount?: Amount | null;
  amountPaid?: Amount | null;
  remainingBalance?: Amount | null;
  currency?: string | null;
  paymentStatus?: string | null;
  /** The next payment that can be made online; null when nothing is due online. */
  nextPayment?: { amount: Amount; stage: 'full_payment' | 'advance' | 'balance' } | null;
}
