import { api, type PagedList } from '../../api/api-client';
import { listOf, nestedListOf, pageOf } from '../../api/replies';
import { pathSegment } from '../../api/path-segment';
import type { HotelStatus } from '../enums';
import type { Destination, Hotel, HotelSearchResult, LandingOffer } from './hotel';

interface HotelListParams {
  status?: HotelStatus;
  search?: string;
  page?: number;
  limit?: number;
}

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
export type PropertyPayload = Pick<
  Hotel,
  | 'name'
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
  | 'taxInfo'
  | 'payAtHotelEnabled'
  | 'partialDepositEnabled'
  | 'advancePaymentPercent'
  | 'commissionRate'
  | 'ownerId'
  | 'paymentPolicyLockedByAdmin'
>;

async function moderate(id: string, action: 'approve' | 'reject' | 'suspend' | 'reactivate'): Promise<Hotel> {
  return (await api.patch<Hotel>(`/hotels/${pathSegment(id)}/${action}`)).data;
}

export const hotelsService = {
  async findAll(params: HotelListParams = {}): Promise<PagedList<Hotel>> {
    const reply = await api.get<Hotel[] | PagedList<Hotel>>('/hotels', { params });
    return pageOf(reply.data, params, 20);
  },

  async search(params: HotelSearchParams): Promise<PagedList<HotelSearchResult>> {
    const reply = await api.get<HotelSearchResult[] | PagedList<HotelSearchResult>>('/hotels/search', {
      params,
    });
    return pageOf(reply.data, params, 20);
  },

  async findOne(id: string): Promise<Hotel> {
    return (await api.get<Hotel>(`/hotels/${pathSegment(id)}`)).data;
  },

  async getMyHotels(): Promise<Hotel[]> {
    return nestedListOf((await api.get<Hotel[] | { data?: Hotel[] }>('/hotels/my-hotels')).data);
  },

  async getDestinations(): Promise<Destination[]> {
    return listOf((await api.get<Destination[]>('/hotels/destinations')).data);
  },

  async getFeatured(category?: string): Promise<HotelSearchResult[]> {
    return listOf((await api.get<HotelSearchResult[]>('/hotels/featured', { params: { category } })).data);
  },

  async getPromotions(): Promise<LandingOffer[]> {
    return listOf((await api.get<LandingOffer[]>('/hotels/promotions')).data);
  },

  async create(hotel: PropertyPayload): Promise<Hotel> {
    return (await api.post<Hotel>('/hotels', hotel)).data;
  },

  async update(id: string, hotel: PropertyPayload): Promise<Hotel> {
    return (await api.put<Hotel>(`/hotels/${pathSegment(id)}`, hotel)).data;
  },

  approve: (id: string) => moderate(id, 'approve'),
  reject: (id: string) => moderate(id, 'reject'),
  suspend: (id: string) => moderate(id, 'suspend'),
  reactivate: (id: string) => moderate(id, 'reactivate'),
};
