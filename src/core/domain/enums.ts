// The platform's closed value sets: each upper-snake key maps to the text that travels over the API.

export const UserRole = {
  SUPER_ADMIN: 'super_admin',
  HOTELIER: 'hotelier',
  TRAVEL_AGENT: 'travel_agent',
  GUEST: 'guest',
  STAFF: 'staff',
} as const;
export type UserRole = (typeof UserRole)[keyof typeof UserRole];

export const UserStatus = {
  ACTIVE: 'active',
  INACTIVE: 'inactive',
  SUSPENDED: 'suspended',
  PENDING_VERIFICATION: 'pending_verification',
} as const;
export type UserStatus = (typeof UserStatus)[keyof typeof UserStatus];

export const HotelStatus = {
  ACTIVE: 'active',
  INACTIVE: 'inactive',
  PENDING_APPROVAL: 'pending_approval',
  SUSPENDED: 'suspended',
} as const;
export type HotelStatus = (typeof HotelStatus)[keyof typeof HotelStatus];

export const RoomStatus = {
  ACTIVE: 'active',
  INACTIVE: 'inactive',
  UNDER_MAINTENANCE: 'under_maintenance',
} as const;
export type RoomStatus = (typeof RoomStatus)[keyof typeof RoomStatus];

export const BookingStatus = {
  PENDING: 'pending',
  CONFIRMED: 'confirmed',
  CANCELLED: 'cancelled',
  COMPLETED: 'completed',
  NO_SHOW: 'no_show',
  MODIFIED: 'modified',
} as const;
export type BookingStatus = (typeof BookingStatus)[keyof typeof BookingStatus];

export const MealPlan = {
  ROOM_ONLY: 'room_only',
  BED_AND_BREAKFAST: 'bed_and_breakfast',
  HALF_BOARD: 'half_board',
  FULL_BOARD: 'full_board',
  ALL_INCLUSIVE: 'all_inclusive',
} as const;
export type MealPlan = (typeof MealPlan)[keyof typeof MealPlan];

export const CancellationPolicy = {
  FREE_CANCELLATION: 'free_cancellation',
  NON_REFUNDABLE: 'non_refundable',
  PARTIAL_REFUND: 'partial_refund',
} as const;
export type CancellationPolicy = (typeof CancellationPolicy)[keyof typeof CancellationPolicy];

export const PaymentOption = {
  FULL_PREPAYMENT: 'full_prepayment',
  FULL_PAYMENT: 'full_payment',
  PARTIAL_DEPOSIT: 'partial_deposit',
  PARTIAL_ADVANCE: 'partial_advance',
  PAY_AT_HOTEL: 'pay_at_hotel',
} as const;
export type PaymentOption = (typeof PaymentOption)[keyof typeof PaymentOption];

export const OtpPurpose = {
  LOGIN_2FA: 'login_2fa',
  EMAIL_VERIFICATION: 'email_verification',
  PHONE_VERIFICATION: 'phone_verification',
  PASSWORD_RESET: 'password_reset',
} as const;
export type OtpPurpose = (typeof OtpPurpose)[keyof typeof OtpPurpose];

export const OtpChannel = {
  EMAIL: 'email',
  SMS: 'sms',
  WHATSAPP: 'whatsapp',
} as const;
export type OtpChannel = (typeof OtpChannel)[keyof typeof OtpChannel];

export const PaymentStatus = {
  PENDING: 'pending',
  PAID: 'paid',
  FAILED: 'failed',
  REFUNDED: 'refunded',
  REFUND_PENDING: 'refund_pending',
  PARTIALLY_REFUNDED: 'partially_refunded',
} as const;
export type PaymentStatus = (typeof PaymentStatus)[keyof typeof PaymentStatus];

export const BookingSource = {
  DIRECT: 'direct',
  WALK_IN: 'walk_in',
  PHONE: 'phone',
  TRAVEL_AGENT: 'travel_agent',
  OTA: 'ota',
  CORPORATE: 'corporate',
} as const;
export type BookingSource = (typeof BookingSource)[keyof typeof BookingSource];
