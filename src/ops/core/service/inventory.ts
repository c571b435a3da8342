import { api } from '@/core/api/api-client';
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
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import { AUDIT_PAGE_SIZE, normalizeAuditPage, type AuditPage } from '../audit-log-rules';
import { checkDates, checkOptionalId } from './frame';

const ruleUrl = (propertyId: string, ruleId: string) =>
  opsUrl(propertyId, `/inventory/policy-rules/${pathId(ruleId)}`);

/** What the property sells, and its audit log. The path names the hotel, so no request carries a `hotelId`. */
export const inventoryOperations = {
  async inventoryRooms(propertyId: string): Promise<RoomCategory[]> {
    return listOf(
      (await api.get<RoomCategory[]>(opsUrl(propertyId, '/inventory/rooms'))).data,
      roomCategoryGaps,
    );
  },

  async inventoryRatePlans(propertyId: string): Promise<RatePlan[]> {
    const url = opsUrl(propertyId, '/inventory/rate-plans');
    return nestedListOf((await api.get<RatePlan[] | { data?: RatePlan[] }>(url)).data, ratePlanGaps);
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
    const url = opsUrl(propertyId, '/inventory/hotel-calendar');
    return normalizeHotelCalendar((await api.get<unknown>(url, { params })).data);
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
      (await api.get<RoomAvailability[]>(opsUrl(propertyId, '/inventory/availability'), { params })).data,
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
    const url = opsUrl(propertyId, '/inventory/bulk-update');
    return (await api.put<{ updated?: number } | undefined>(url, update)).data;
  },

  async inventoryEffectivePolicy(
    propertyId: string,
    query: Omit<EffectivePolicyParams, 'hotelId'>,
  ): Promise<EffectivePolicy> {
    pathId(query.roomId);
    checkOptionalId(query.ratePlanId);
    const url = opsUrl(propertyId, '/inventory/effective-policy');
    const { data } = await api.get<EffectivePolicy & { data?: EffectivePolicy }>(url, { params: query });
    return recordOf(data?.data ?? data, {});
  },

  async inventoryPolicyRules(propertyId: string): Promise<PolicyRule[]> {
    return listOf((await api.get<PolicyRule[]>(opsUrl(propertyId, '/inventory/policy-rules'))).data, {});
  },

  async createPolicyRule(propertyId: string, rule: PolicyRulePayload): Promise<PolicyRule> {
    const body = { ...rule, hotelId: undefined };
    return (await api.post<PolicyRule>(opsUrl(propertyId, '/inventory/policy-rules'), body)).data;
  },

  async updatePolicyRule(
    propertyId: string,
    ruleId: string,
    rule: Partial<PolicyRulePayload>,
  ): Promise<PolicyRule> {
    return (await api.put<PolicyRule>(ruleUrl(propertyId, ruleId), { ...rule, hotelId: undefined })).data;
  },

  async deletePolicyRule(propertyId: string, ruleId: string): Promise<void> {
    await api.delete(ruleUrl(propertyId, ruleId));
  },

  async inventoryCalendar(
    propertyId: string,
    roomId: string,
    startDate: string,
    endDate: string,
  ): Promise<unknown[]> {
    checkDates('Invalid date range', startDate, endDate);
    const params = { roomId: pathId(roomId), startDate, endDate };
    return listOf((await api.get<unknown[]>(opsUrl(propertyId, '/inventory/calendar'), { params })).data);
  },

  async inventoryRates(
    propertyId: string,
    roomId: string,
    startDate: string,
    endDate: string,
  ): Promise<{ rates: Record<string, unknown> }> {
    checkDates('Invalid date range', startDate, endDate);
    const params = { roomId: pathId(roomId), startDate, endDate };
    const url = opsUrl(propertyId, '/inventory/rates');
    const reply = await api.get<{ rates?: Record<string, unknown> | null } | null | undefined>(url, {
      params,
    });
    return { rates: reply.data?.rates ?? {} };
  },

  async inventoryPromotions(propertyId: string): Promise<unknown[]> {
    return listOf((await api.get<unknown[]>(opsUrl(propertyId, '/inventory/promotions'))).data);
  },

  async auditLogs(propertyId: string, page = 1): Promise<AuditPage> {
    const params = { page: Number.isInteger(page) && page > 0 ? page : 1, limit: AUDIT_PAGE_SIZE };
    return normalizeAuditPage((await api.get<unknown>(opsUrl(propertyId, '/audit-logs'), { params })).data);
  },
};
