import { api } from '../../api/api-client';
import { pathSegment } from '../../api/path-segment';
import { recordOf } from '../../api/replies';
import type { Amount } from '../amount';
import type { BookingPaymentStatus } from './booking';

export interface PaymentSettings {
  payAtHotelEnabled?: boolean | null;
  partialDepositEnabled?: boolean | null;
  advancePaymentPercent?: number;
  configuredMethods?: string[];
  /** Stands in for `configuredMethods`. */
  enabledMethods?: string[];
  bankDetails?: {
    accountName?: string;
    bankName?: string;
    accountNumber?: string;
    ifscSwift?: string;
    /** `ifscCode` and `bankAddress`: other names for `ifscSwift` and `branchName`. */
    ifscCode?: string;
    branchName?: string;
    bankAddress?: string;
    upiId?: string;
  } | null;
  instructions?: string | null;
  paymentPolicyLockedByAdmin?: boolean;
}

export interface PaymentSettingsPayload extends PaymentSettings {
  /** Absent for the platform's default settings. */
  hotelId?: string;
}

/** What lets a guest who is not signed in act on one booking. */
export interface BookingAccessProof {
  accessToken?: string;
  guestEmail?: string;
}

export type PaymentType = 'full' | 'advance' | 'balance';

export interface GatewayOrder {
  orderId: string;
  paymentSessionId: string;
  /** "production" in any letter case is the live gateway, anything else its sandbox. */
  environment?: string;
}

export interface PaymentVerification {
  success?: boolean;
  paymentStatus?: string;
  /** Stands in for an empty `paymentStatus`. */
  status?: string;
}

export interface OfflineCollection {
  amount: number;
  method: 'cash' | 'card' | 'upi' | 'bank_transfer';
  reference?: string;
  notes?: string;
  idempotencyKey: string;
}

export interface OfflineCollectionResult {
  /** The platform had already recorded a collection under this idempotency key. */
  duplicate?: boolean;
  remainingBalance: Amount;
  currency?: string;
}

export const paymentsService = {
  /** Without a hotel: the platform's default settings. */
  async getHotelPaymentSettings(hotelId?: string): Promise<PaymentSettings> {
    const params = hotelId ? { hotelId } : {};
    return (await api.get<PaymentSettings>('/payments/settings', { params })).data;
  },

  async updateHotelPaymentSettings(settings: PaymentSettingsPayload): Promise<unknown> {
    return (await api.put<unknown>('/payments/settings', settings)).data;
  },

  async createCashfreeOrder(
    bookingId: string,
    holdId?: string,
    paymentType: PaymentType = 'full',
    proof: BookingAccessProof = {},
  ): Promise<GatewayOrder> {
    const body = { bookingId, paymentType, holdId, ...proof };
    return (await api.post<GatewayOrder>('/payments/cashfree/create-order', body)).data;
  },

  async verifyCashfreePayment(
    orderId: string,
    bookingId: string,
    proof: BookingAccessProof = {},
  ): Promise<PaymentVerification> {
    const body = { orderId, bookingId, ...proof };
    return (await api.post<PaymentVerification>('/payments/cashfree/verify', body)).data;
  },

  async getBookingPaymentStatus(
    bookingId: string,
    params: BookingAccessProof = {},
  ): Promise<BookingPaymentStatus> {
    const path = `/payments/bookings/${pathSegment(bookingId)}/status`;
    return recordOf((await api.get<BookingPaymentStatus>(path, { params })).data, {});
  },

  async recordOfflinePayment(
    bookingId: string,
    payment: OfflineCollection,
  ): Promise<OfflineCollectionResult> {
    const path = `/payments/bookings/${pathSegment(bookingId)}/offline-collection`;
    return (await api.post<OfflineCollectionResult>(path, payment)).data;
  },
};
