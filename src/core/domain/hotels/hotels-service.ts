/*
 * Reaches the platform's hotel endpoints: listing, search, landing page content, property editing
 * and moderation. Each read goes through a helper from replies together with the gaps table of its
 * type, so callers get one shape whether the platform sends a bare list, a page or a wrapped list.
 * The service keeps no state, so its methods can be called in any order. Failures of a request are
 * not caught here and reach the caller.
 */
import { api, type PagedList } from '../../api/api-client';
import { pathSegment } from '../../api/path-segment';
import { listOf, madeRecordOf, nestedListOf, pageOf, recordOf } from '../../api/replies';
import type { TaxInfo } from '../bookings/booking';
import type { HotelStatus } from '../enums';
import {
  destinationGaps,
  hotelGaps,
  hotelSearchGaps,
  landingOfferGaps,
  type Destination,
  type Hotel,
  type HotelSearchResult,
  type LandingOffer,
} from './hotel';

/**
 * Sent unchanged as the query, so the member names are part of the request and renaming one
 * changes what the platform receives.
 */
interface HotelListParams {
  status?: HotelStatus;
  search?: string;
  page?: number;
  limit?: number;
}

/**
 * Every filter is optional, and these names too go into the query as they stand.
 */
export interface HotelSearchParams {
  search?: string;
  checkIn?: string;
  checkOut?: string;
  adults?: number;
  children?: number;
  rooms?: number;
  minStars?: number;
  maxPrice?: number;
  page?: number;
  limit?: number;
}

/** A property as its form sends it; photos are uploaded apart. */
export type PropertyPayload = Pick<Hotel, 'name'> &
  Partial<
    Pick<
      Hotel,
      | 'description'
      | 'starRating'
      | 'phoneNumber'
      | 'email'
      | 'website'
      | 'checkInTime'
      | 'checkOutTime'
      | 'addressLine1'
      | 'addressLine2'
      | 'city'
      | 'state'
      | 'country'
      | 'postalCode'
      | 'amenities'
      | 'policies'
      | 'customRoomCategories'
      | 'payAtHotelEnabled'
      | 'partialDepositEnabled'
      | 'advancePaymentPercent'
      | 'commissionRate'
      | 'ownerId'
      | 'paymentPolicyLockedByAdmin'
    >
  > & { taxInfo?: Partial<TaxInfo> };

/**
 * Shared by the four status changes at the end of the service. The action is the last path segment
 * and no body is sent; the reply is returned unread, so callers should fetch the hotel again if
 * they need its new state.
 */
async function moderate(
  id: string,
  action: 'approve' | 'reject' | 'suspend' | 'reactivate',
): Promise<unknown> {
  return (await api.patch<unknown>(`/hotels/${pathSegment(id)}/${action}`)).data;
}

export const hotelsService = {
  async findAll(params: HotelListParams = {}): Promise<PagedList<Hotel>> {
    // The reply may be a bare array or a page, which is why pageOf is given the params along with
    // the body.
    const reply = await api.get<Hotel[] | PagedList<Hotel>>('/hotels', { params });
    return pageOf(reply.data, params, 20, hotelGaps);
  },

  async search(params: HotelSearchParams): Promise<PagedList<HotelSearchResult>> {
    const reply = await api.get<HotelSearchResult[] | PagedList<HotelSearchResult>>('/hotels/search', {
      params,
    });
    return pageOf(reply.data, params, 20, hotelSearchGaps);
  },

  async findOne(id: string): Promise<Hotel> {
    return recordOf((await api.get<Hotel>(`/hotels/${pathSegment(id)}`)).data, hotelGaps);
  },

  // The list may arrive bare or under `data`; nestedListOf takes both, whereas the other lists
  // here use listOf.
  async getMyHotels(): Promise<Hotel[]> {
    return nestedListOf((await api.get<Hotel[] | { data?: Hotel[] }>('/hotels/my-hotels')).data, hotelGaps);
  },

  async getDestinations(): Promise<Destination[]> {
    return listOf((await api.get<Destination[]>('/hotels/destinations')).data, destinationGaps);
  },

  // Results have the search shape rather than that of Hotel, hence hotelSearchGaps.
  async getFeatured(category?: string): Promise<HotelSearchResult[]> {
    return listOf(
      (await api.get<HotelSearchResult[]>('/hotels/featured', { params: { category } })).data,
      hotelSearchGaps,
    );
  },

  async getPromotions(): Promise<LandingOffer[]> {
    return listOf((await api.get<LandingOffer[]>('/hotels/promotions')).data, landingOfferGaps);
  },

  // Goes through madeRecordOf, unlike the reads and update, which use recordOf.
  async create(hotel: PropertyPayload): Promise<Hotel> {
    return madeRecordOf((await api.post<Hotel>('/hotels', hotel)).data, hotelGaps);
  },

  async update(id: string, hotel: PropertyPayload): Promise<Hotel | null> {
    const { data } = await api.put<Hotel | null>(`/hotels/${pathSegment(id)}`, hotel);
    // A reply without a body gives null instead of a hotel, so callers must not take null for a
    // failed update.
    return data ? recordOf(data, hotelGaps) : null;
  },

  // These four fix the action, so no caller can put another word into the path.
  approve: (id: string) => moderate(id, 'approve'),
  reject: (id: string) => moderate(id, 'reject'),
  suspend: (id: string) => moderate(id, 'suspend'),
  reactivate: (id: string) => moderate(id, 'reactivate'),
};
