/*
 * Reaches the platform's inventory endpoints: availability, temporary holds, calendars, bulk
 * changes and policy rules. The two hotel calendar methods share one request and differ only in
 * how they shape its reply, through hotel-calendar. A hold is taken first and later released with
 * the id and token that taking it returned; the service does not remember them, so the caller
 * must.
 */
import { api } from '../../api/api-client';
import { pathSegment } from '../../api/path-segment';
import { listOf, nestedListOf, recordOf } from '../../api/replies';
import type { EffectivePolicy } from '../bookings/booking';
import type { CalendarMatrix, CalendarRoom } from './hotel';
import { calendarMatrixOf, normalizeHotelCalendar } from './hotel-calendar';
import {
  roomAvailabilityGaps,
  type BulkInventoryUpdate,
  type EffectivePolicyParams,
  type InventoryHold,
  type InventoryHoldRequest,
  type PolicyRule,
  type PolicyRulePayload,
  type RoomAvailability,
} from './inventory';

/**
 * The reply stays unknown because its shape varies; callers pass it to a normalizer before reading
 * any member.
 */
async function hotelCalendar(
  hotelId: string,
  startDate: string,
  endDate: string,
  roomId?: string,
): Promise<unknown> {
  const params = { hotelId, startDate, endDate, roomId };
  return (await api.get<unknown>('/inventory/hotel-calendar', { params })).data;
}

export const inventoryService = {
  // Asks for one room unless told otherwise. The count matters to the result, since totalPrice
  // covers all the rooms asked for.
  async getAvailability(
    hotelId: string,
    checkIn: string,
    checkOut: string,
    numRooms = 1,
  ): Promise<RoomAvailability[]> {
    const params = { hotelId, checkIn, checkOut, numRooms };
    return listOf(
      (await api.get<RoomAvailability[]>('/inventory/availability', { params })).data,
      roomAvailabilityGaps,
    );
  },

  // Keep the whole result: releasing the hold takes both holdId and holdToken, and expiresAt tells
  // when it lapses.
  async lockInventory(request: InventoryHoldRequest): Promise<InventoryHold> {
    return (await api.post<InventoryHold>('/inventory/lock', request)).data;
  },

  // Picks out the two members by name, so a caller may pass the complete hold and expiresAt still
  // stays out of the request.
  async releaseInventoryLock({ holdId, holdToken }: Omit<InventoryHold, 'expiresAt'>): Promise<unknown> {
    return (await api.post<unknown>('/inventory/release-lock', { holdId, holdToken })).data;
  },

  // Gives flat rooms with converted numbers and texts; rooms without an id are left out, and an
  // unusable reply gives an empty list.
  async getHotelCalendar(
    hotelId: string,
    startDate: string,
    endDate: string,
    roomId?: string,
  ): Promise<CalendarRoom[]> {
    return normalizeHotelCalendar(await hotelCalendar(hotelId, startDate, endDate, roomId));
  },

  // Keeps the platform's own layout. The hotel id and range are handed on as well, to fill a
  // matrix when the reply is only a list of rooms or less.
  async getHotelCalendarMatrix(
    hotelId: string,
    startDate: string,
    endDate: string,
    roomId?: string,
  ): Promise<CalendarMatrix> {
    const reply = await hotelCalendar(hotelId, startDate, endDate, roomId);
    return calendarMatrixOf(reply, { hotelId, startDate, endDate });
  },

  // No gaps are given and the entries stay unknown, so the caller must check each one before use.
  async getCalendar(hotelId: string, roomId: string, startDate: string, endDate: string): Promise<unknown[]> {
    const params = { hotelId, roomId, startDate, endDate };
    return listOf((await api.get<unknown[]>('/inventory/calendar', { params })).data);
  },

  /** `updated` counts the nights written. */
  async bulkUpdate(update: BulkInventoryUpdate): Promise<{ updated?: number } | undefined> {
    // The body may be undefined even when the change went through, so a missing count does not
    // mean that nothing was written.
    return (await api.put<{ updated?: number } | undefined>('/inventory/bulk-update', update)).data;
  },

  async getPolicyRules(params: { hotelId?: string }): Promise<PolicyRule[]> {
    const reply = await api.get<PolicyRule[] | { data?: PolicyRule[] }>('/inventory/policy-rules', {
      params,
    });
    return nestedListOf(reply.data, {});
  },

  async createPolicyRule(rule: PolicyRulePayload): Promise<PolicyRule> {
    return (await api.post<PolicyRule>('/inventory/policy-rules', rule)).data;
  },

  // The rule may be partial; the id goes into the path and is not part of the payload type.
  async updatePolicyRule(id: string, rule: Partial<PolicyRulePayload>): Promise<PolicyRule> {
    return (await api.put<PolicyRule>(`/inventory/policy-rules/${pathSegment(id)}`, rule)).data;
  },

  async deletePolicyRule(id: string): Promise<unknown> {
    return (await api.delete<unknown>(`/inventory/policy-rules/${pathSegment(id)}`)).data;
  },

  async getEffectivePolicy(params: EffectivePolicyParams): Promise<EffectivePolicy> {
    const { data } = await api.get<EffectivePolicy & { data?: EffectivePolicy }>(
      '/inventory/effective-policy',
      { params },
    );
    // The policy may come bare or under `data`. The optional chaining lets an empty reply reach
    // recordOf instead of throwing here.
    return recordOf(data?.data || data, {});
  },
};
