/*
 * Sends each booking request of the app to the platform's `/bookings` routes and gives back typed
 * replies. Reads and creations pass the reply through a helper from `replies` with a gaps table,
 * so callers get a declared shape. Cancelling, confirming and changing status return the raw reply
 * as `unknown`, so a caller that needs the new state has to read the booking again. Offline
 * bookings take a form, which `offline-booking` turns into the request body. Ids and references go
 * through `pathSegment` before they join a path. Nothing is kept between calls.
 */
import { api, type PagedList } from '../../api/api-client';
import { pathSegment } from '../../api/path-segment';
import { madeRecordOf, pageOf, recordOf } from '../../api/replies';
import type { Amount } from '../amount';
import type { BookingSource, BookingStatus, MealPlan } from '../enums';
import {
  bookingGaps,
  stayPricingGaps,
  type Booking,
  type GuestDetail,
  type OfferedPaymentOption,
  type StayPricing,
} from './booking';
import {
  createPayload,
  offlineQuoteGaps,
  quotePayload,
  toOfflineResult,
  type OfflineForm,
  type OfflineQuote,
  type OfflineResult,
} from './offline-booking';

/**
 * Shared by pricing and booking, so that a stay can be booked with the same members it was priced
 * with. A coupon or GSTIN used for the price has to be given again in the booking payload.
 */
export interface StayRequest {
  hotelId: string;
  roomId: string;
  ratePlanId?: string;
  checkInDate: string;
  checkOutDate: string;
  numRooms: number;
  numAdults: number;
  numChildren: number;
  childAges?: number[];
  /** Per child: with a bed, without one, or null to let the platform decide. */
  childBeds?: (boolean | null)[];
}

export interface StayPricingRequest extends StayRequest {
  gstin?: string;
  couponCode?: string;
}

export interface BookingPayload extends StayRequest {
  guestFirstName: string;
  guestLastName: string;
  guestEmail: string;
  guestPhone: string;
  specialRequests?: string;
  paymentOption: OfferedPaymentOption;
  paymentMethod?: 'cashfree' | 'bank_transfer' | 'pay_at_hotel';
  /** The same key on every attempt keeps a repeated request from booking twice. */
  idempotencyKey: string;
  /** The guest checkout's own members. */
  holdId?: string;
  holdToken?: string;
  companyName?: string;
  gstin?: string;
  couponCode?: string;
  /** The travel agent's own members. */
  mealPlan?: MealPlan;
  guestDetails?: Partial<GuestDetail>[];
  source?: BookingSource;
  utrNumber?: string;
}

interface BookingListParams {
  status?: BookingStatus;
  search?: string;
  page?: number;
  limit?: number;
}

/**
 * Every figure may be absent or null, and `getStats` passes an empty gaps table, so a reader has
 * to handle both.
 */
export interface BookingStats {
  totalBookings?: number | null;
  confirmedBookings?: number | null;
  pendingBookings?: number | null;
  cancelledBookings?: number | null;
  totalRevenue?: Amount | null;
}

export const bookingsService = {
  async calculateStayPricing(request: StayPricingRequest): Promise<StayPricing> {
    return recordOf((await api.post<StayPricing>('/bookings/calculate', request)).data, stayPricingGaps);
  },

  async quoteOffline(form: OfflineForm): Promise<OfflineQuote> {
    const reply = await api.post<OfflineQuote>('/bookings/offline/quote', quotePayload(form));
    return recordOf(reply.data, offlineQuoteGaps);
  },

  // The caller supplies the key because a retry must repeat the one from the first attempt; a key
  // made here would differ on every call.
  async createOffline(form: OfflineForm, idempotencyKey: string): Promise<OfflineResult> {
    const body = createPayload(form, idempotencyKey);
    // Typed `unknown` because the reply has two forms, which `toOfflineResult` tells apart.
    return toOfflineResult((await api.post<unknown>('/bookings/offline', body)).data);
  },

  async createBooking(payload: BookingPayload): Promise<Booking> {
    return madeRecordOf((await api.post<Booking>('/bookings', payload)).data, bookingGaps);
  },

  async findAll(params: BookingListParams = {}): Promise<PagedList<Booking>> {
    // The list may arrive bare or already paged; `pageOf` receives the same params as the request
    // and returns a `PagedList` for both.
    const reply = await api.get<Booking[] | PagedList<Booking>>('/bookings', { params });
    return pageOf(reply.data, params, 20, bookingGaps);
  },

  async getStats(hotelId?: string): Promise<BookingStats> {
    return recordOf((await api.get<BookingStats>('/bookings/stats', { params: { hotelId } })).data, {});
  },

  /** The access token alone proves the guest's right; the e-mail address goes only without one. */
  async findByReference(reference: string, guestEmail?: string, accessToken?: string): Promise<Booking> {
    // An empty token counts as none, so the e-mail address is sent in that case too.
    const params = accessToken ? { accessToken } : { guestEmail };
    const path = `/bookings/reference/${pathSegment(reference)}`;
    return recordOf((await api.get<Booking>(path, { params })).data, bookingGaps);
  },

  // Unlike `findByReference`, this takes no access token, and the e-mail address travels in the
  // body.
  async cancelByReference(reference: string, reason: string, guestEmail?: string): Promise<unknown> {
    const path = `/bookings/reference/${pathSegment(reference)}/cancel`;
    return (await api.post<unknown>(path, { reason, guestEmail })).data;
  },

  async findOne(id: string): Promise<Booking> {
    return recordOf((await api.get<Booking>(`/bookings/${pathSegment(id)}`)).data, bookingGaps);
  },

  async cancel(id: string, reason?: string): Promise<unknown> {
    return (await api.patch<unknown>(`/bookings/${pathSegment(id)}/cancel`, { reason })).data;
  },

  async confirm(id: string): Promise<unknown> {
    return (await api.patch<unknown>(`/bookings/${pathSegment(id)}/confirm`)).data;
  },

  async updateStatus(id: string, status: BookingStatus): Promise<unknown> {
    return (await api.patch<unknown>(`/bookings/${pathSegment(id)}/status`, { status })).data;
  },
};
