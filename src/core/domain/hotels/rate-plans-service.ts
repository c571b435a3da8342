/*
 * Reaches the platform's rate plan endpoints: several ways of listing plans, pricing a stay, and
 * creating, changing or deleting a plan. Lists of plans pass through listOf with ratePlanGaps, so
 * they look alike whichever method fetched them. The writing methods return the reply body
 * untyped, so a caller that needs the stored plan should read it again. Nothing is kept between
 * calls.
 */
import { api } from '../../api/api-client';
import { pathSegment } from '../../api/path-segment';
import { listOf, recordOf, type Gaps } from '../../api/replies';
import type { Amount } from '../amount';
import { ratePlanGaps, type RatePlan } from './hotel';

/** A plan as its form sends it: `hotelId`, `roomId` and `currency` are fixed when it is created. */
export type RatePlanPayload = Pick<RatePlan, 'name'> &
  Partial<
    Pick<
      RatePlan,
      | 'hotelId'
      | 'roomId'
      | 'basePrice'
      | 'currency'
      | 'description'
      | 'mealPlan'
      | 'cancellationPolicy'
      | 'isActive'
      | 'baseOccupancy'
      | 'includedChildren'
      | 'extraAdultCharge'
      | 'childWithBedCharge'
      | 'extraChildCharge'
    >
  >;

/**
 * Sent as the query of a price calculation; all five members are required, so a stay without
 * children passes 0.
 */
interface RatePlanStay {
  checkInDate: string;
  checkOutDate: string;
  adults: number;
  children: number;
  numRooms: number;
}

/** The platform's price of a stay under one plan, night by night. */
export interface RatePlanPriceBreakdown {
  /**
   * May be absent or null, so test for the exact value instead of treating everything but true as
   * a refusal.
   */
  isAvailable?: boolean | null;
  /** Why the stay may not be booked under the plan. */
  restrictionReasons: string[];
  nightsCount?: number | null;
  baseRoomRateTotal?: Amount | null;
  seasonalAdjustmentsTotal?: Amount | null;
  weekendAdjustmentsTotal?: Amount | null;
  occupancySurchargesTotal?: Amount | null;
  subtotal?: Amount | null;
  taxPercent?: number | null;
  taxAmount?: Amount | null;
  totalAmount?: Amount | null;
  averageNightlyRate?: Amount | null;
  currency?: string | null;
  /**
   * One entry for each night, with the rule that was applied to it and the price that came of it.
   */
  breakdown: {
    date: string;
    dayOfWeek: string;
    appliedRule: string;
    effectiveNightlyPrice?: Amount | null;
  }[];
}

/**
 * Only lists and texts have a default. The amounts have none, so a missing totalAmount is not
 * replaced by 0 here and must be handled where it is shown.
 */
const breakdownGaps: Gaps<RatePlanPriceBreakdown> = {
  restrictionReasons: [],
  breakdown: [{ dayOfWeek: '', appliedRule: '' }],
};

export const ratePlansService = {
  // Both ids are optional and go into the query, whereas the next two methods each need one id and
  // put it in the path.
  async findByRoomOrHotel(hotelId?: string, roomId?: string): Promise<RatePlan[]> {
    return listOf(
      (await api.get<RatePlan[]>('/rate-plans', { params: { hotelId, roomId } })).data,
      ratePlanGaps,
    );
  },

  async findByHotel(hotelId: string): Promise<RatePlan[]> {
    return listOf(
      (await api.get<RatePlan[]>(`/rate-plans/hotel/${pathSegment(hotelId)}`)).data,
      ratePlanGaps,
    );
  },

  async findByRoom(roomId: string): Promise<RatePlan[]> {
    return listOf((await api.get<RatePlan[]>(`/rate-plans/room/${pathSegment(roomId)}`)).data, ratePlanGaps);
  },

  // Takes a free set of query values and returns unknown entries, so neither side is checked by
  // the compiler beyond the basic types.
  async getEffectivePricing(params: Record<string, string | number | undefined>): Promise<unknown[]> {
    return listOf((await api.get<unknown[]>('/rate-plans/effective-pricing', { params })).data);
  },

  // The platform does the arithmetic; nothing is added up or rounded here. Being a GET, the stay
  // travels in the query and only the plan id in the path.
  async calculatePrice(id: string, params: RatePlanStay): Promise<RatePlanPriceBreakdown> {
    const path = `/rate-plans/${pathSegment(id)}/calculate`;
    return recordOf((await api.get<RatePlanPriceBreakdown>(path, { params })).data, breakdownGaps);
  },

  /** The plans that a hotelier may edit, inactive ones included. */
  async getManageRatePlans(hotelId: string): Promise<RatePlan[]> {
    // Uses an endpoint of its own because the editing screens also need plans that are switched
    // off; filter on isActive before offering these for booking.
    return listOf(
      (await api.get<RatePlan[]>('/rate-plans/manage', { params: { hotelId } })).data,
      ratePlanGaps,
    );
  },

  async create(plan: RatePlanPayload): Promise<unknown> {
    return (await api.post<unknown>('/rate-plans', plan)).data;
  },

  // Accepts any part of the payload, so a single member such as isActive can be sent alone.
  async update(id: string, plan: Partial<RatePlanPayload>): Promise<unknown> {
    return (await api.put<unknown>(`/rate-plans/${pathSegment(id)}`, plan)).data;
  },

  async delete(id: string): Promise<unknown> {
    return (await api.delete<unknown>(`/rate-plans/${pathSegment(id)}`)).data;
  },
};
