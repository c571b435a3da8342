import { api } from '../../api/api-client';
import { listOf } from '../../api/replies';
import { pathSegment } from '../../api/path-segment';
import type { Amount } from '../amount';
import type { RatePlan } from './hotel';

/** A plan as its form sends it: `hotelId`, `roomId` and `currency` are fixed when it is created. */
export type RatePlanPayload = Pick<
  RatePlan,
  | 'hotelId'
  | 'roomId'
  | 'basePrice'
  | 'currency'
  | 'name'
  | 'description'
  | 'mealPlan'
  | 'cancellationPolicy'
  | 'isActive'
  | 'baseOccupancy'
  | 'includedChildren'
  | 'extraAdultCharge'
  | 'childWithBedCharge'
  | 'extraChildCharge'
>;

interface RatePlanStay {
  checkInDate: string;
  checkOutDate: string;
  adults: number;
  children: number;
  numRooms: number;
}

/** The platform's price of a stay under one plan, night by night. */
export interface RatePlanPriceBreakdown {
  isAvailable?: boolean;
  /** Why the stay may not be booked under the plan. */
  restrictionReasons?: string[] | null;
  nightsCount?: number;
  baseRoomRateTotal?: Amount;
  seasonalAdjustmentsTotal?: Amount;
  weekendAdjustmentsTotal?: Amount;
  occupancySurchargesTotal?: Amount;
  subtotal?: Amount;
  taxPercent?: number;
  taxAmount?: Amount;
  totalAmount?: Amount;
  averageNightlyRate?: Amount;
  currency?: string;
  breakdown?: { date: string; dayOfWeek?: string; appliedRule?: string; effectiveNightlyPrice?: Amount }[];
}

export const ratePlansService = {
  async findByRoomOrHotel(hotelId?: string, roomId?: string): Promise<RatePlan[]> {
    return listOf((await api.get<RatePlan[]>('/rate-plans', { params: { hotelId, roomId } })).data);
  },

  async findByHotel(hotelId: string): Promise<RatePlan[]> {
    return listOf((await api.get<RatePlan[]>(`/rate-plans/hotel/${pathSegment(hotelId)}`)).data);
  },

  async findByRoom(roomId: string): Promise<RatePlan[]> {
    return listOf((await api.get<RatePlan[]>(`/rate-plans/room/${pathSegment(roomId)}`)).data);
  },

  async getEffectivePricing(params: Record<string, string | number | undefined>): Promise<unknown[]> {
    return listOf((await api.get<unknown[]>('/rate-plans/effective-pricing', { params })).data);
  },

  async calculatePrice(id: string, params: RatePlanStay): Promise<RatePlanPriceBreakdown> {
    const path = `/rate-plans/${pathSegment(id)}/calculate`;
    return (await api.get<RatePlanPriceBreakdown>(path, { params })).data;
  },

  /** The plans that a hotelier may edit, inactive ones included. */
  async getManageRatePlans(hotelId: string): Promise<RatePlan[]> {
    return listOf((await api.get<RatePlan[]>('/rate-plans/manage', { params: { hotelId } })).data);
  },

  async create(plan: RatePlanPayload): Promise<RatePlan> {
    return (await api.post<RatePlan>('/rate-plans', plan)).data;
  },

  async update(id: string, plan: Partial<RatePlanPayload>): Promise<RatePlan> {
    return (await api.put<RatePlan>(`/rate-plans/${pathSegment(id)}`, plan)).data;
  },

  async delete(id: string): Promise<unknown> {
    return (await api.delete<unknown>(`/rate-plans/${pathSegment(id)}`)).data;
  },
};
