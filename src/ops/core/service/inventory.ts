import { listOf, nestedListOf, recordOf } from '@/core/api/replies';
import type { EffectivePolicy } from '@/core/domain/bookings/booking';
import {
  ratePlanGaps,
  roomCategoryGaps,
  type CalendarRoom,
  type RatePlan,
  type RoomCategory,
} from '@/core/domain/hotels/hotel';
import { normalizeHotelCalendar } from '@/core/domain/hotels/hotel-calendar';
import {
  roomAvailabilityGaps,
  type BulkInventoryUpdate,
  type EffectivePolicyParams,
  type PolicyRule,
  type PolicyRulePayload,
  type RoomAvailability,
} from '@/core/domain/hotels/inventory';
import { pathId } from '@/core/domain/uuid';
import { AUDIT_PAGE_SIZE, normalizeAuditPage, type AuditPage } from '../audit-log-rules';
import { checkDates, checkOptionalId, opsApi } from './frame';

const rulePath = (ruleId: string) => `/inventory/policy-rules/${pathId(ruleId)}`;

/** What the property sells, and its audit log. The path names the hotel, so no request carries a `hotelId`. */
export const inventoryOperations = {
  async inventoryRooms(propertyId: string): Promise<RoomCategory[]> {
    return listOf(await opsApi.get<RoomCategory[]>(propertyId, '/inventory/rooms'), roomCategoryGaps);
  },

  async inventoryRatePlans(propertyId: string): Promise<RatePlan[]> {
    return nestedListOf(
      await opsApi.get<RatePlan[] | { data?: RatePlan[] }>(propertyId, '/inventory/rate-plans'),
      ratePlanGaps,
    );
  },

  async inventoryHotelCalendar(
    propertyId: string,
    startDate: string,
    endDate: string,
    roomId?: string,
  ): Promise<CalendarRoom[]> {
    checkDates('Invalid date range', startDate, endDate);
    checkOptionalId(roomId);
    const params = { startDate, endDate, roomId: roomId || undefined };
    return normalizeHotelCalendar(await opsApi.get(propertyId, '/inventory/hotel-calendar', params));
  },

  async inventoryAvailability(
    propertyId: string,
    checkIn: string,
    checkOut: string,
    numRooms = 1,
  ): Promise<RoomAvailability[]> {
    checkDates('Invalid dates', checkIn, checkOut);
    const params = { checkIn, checkOut, numRooms };
    return listOf(
      await opsApi.get<RoomAvailability[]>(propertyId, '/inventory/availability', params),
      roomAvailabilityGaps,
    );
  },

  /** `updated` counts the nights written. */
  async updateInventory(
    propertyId: string,
    update: Omit<BulkInventoryUpdate, 'hotelId'>,
  ): Promise<{ updated?: number } | undefined> {
    checkDates('Invalid date range', update.startDate, update.endDate);
    pathId(update.roomId);
    return opsApi.put<{ updated?: number } | undefined>(propertyId, '/inventory/bulk-update', update);
  },

  async inventoryEffectivePolicy(
    propertyId: string,
    query: Omit<EffectivePolicyParams, 'hotelId'>,
  ): Promise<EffectivePolicy> {
    pathId(query.roomId);
    checkOptionalId(query.ratePlanId);
    const data = await opsApi.get<EffectivePolicy & { data?: EffectivePolicy }>(
      propertyId,
      '/inventory/effective-policy',
      query,
    );
    return recordOf(data?.data ?? data, {});
  },

  async inventoryPolicyRules(propertyId: string): Promise<PolicyRule[]> {
    return listOf(await opsApi.get<PolicyRule[]>(propertyId, '/inventory/policy-rules'), {});
  },

  async createPolicyRule(propertyId: string, rule: PolicyRulePayload): Promise<PolicyRule> {
    const body = { ...rule, hotelId: undefined };
    return opsApi.post<PolicyRule>(propertyId, '/inventory/policy-rules', body);
  },

  async updatePolicyRule(
    propertyId: string,
    ruleId: string,
    rule: Partial<PolicyRulePayload>,
  ): Promise<PolicyRule> {
    return opsApi.put<PolicyRule>(propertyId, rulePath(ruleId), { ...rule, hotelId: undefined });
  },

  async deletePolicyRule(propertyId: string, ruleId: string): Promise<void> {
    await opsApi.delete(propertyId, rulePath(ruleId));
  },

  async inventoryCalendar(
    propertyId: string,
    roomId: string,
    startDate: string,
    endDate: string,
  ): Promise<unknown[]> {
    checkDates('Invalid date range', startDate, endDate);
    const params = { roomId: pathId(roomId), startDate, endDate };
    return listOf(await opsApi.get<unknown[]>(propertyId, '/inventory/calendar', params));
  },

  async inventoryRates(
    propertyId: string,
    roomId: string,
    startDate: string,
    endDate: string,
  ): Promise<{ rates: Record<string, unknown> }> {
    checkDates('Invalid date range', startDate, endDate);
    const params = { roomId: pathId(roomId), startDate, endDate };
    type Reply = { rates?: Record<string, unknown> | null } | null | undefined;
    return { rates: (await opsApi.get<Reply>(propertyId, '/inventory/rates', params))?.rates ?? {} };
  },

  async inventoryPromotions(propertyId: string): Promise<unknown[]> {
    return listOf(await opsApi.get<unknown[]>(propertyId, '/inventory/promotions'));
  },

  async auditLogs(propertyId: string, page = 1): Promise<AuditPage> {
    const params = { page: Number.isInteger(page) && page > 0 ? page : 1, limit: AUDIT_PAGE_SIZE };
    return normalizeAuditPage(await opsApi.get(propertyId, '/audit-logs', params));
  },
};
