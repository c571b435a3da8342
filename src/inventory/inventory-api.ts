import type { EffectivePolicy } from '@/core/domain/bookings/booking';
import type { CalendarRoom, RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import type {
  BulkInventoryUpdate,
  EffectivePolicyParams,
  PolicyRule,
  PolicyRulePayload,
  RoomAvailability,
} from '@/core/domain/hotels/inventory';
import { inventoryService } from '@/core/domain/hotels/inventory-service';
import { ratePlansService } from '@/core/domain/hotels/rate-plans-service';
import { roomsService } from '@/core/domain/hotels/rooms-service';

/** What the inventory workspace reads and writes, as a hotelier or as the staff of one property. */
export interface InventoryApi {
  /** Where a query is kept. The hotel's id stays in it, by which changes find what to read again. */
  key: (parts: readonly unknown[]) => readonly unknown[];
  rooms: (hotelId: string) => Promise<RoomCategory[]>;
  /** Of all the hotel's room categories. */
  ratePlans: (hotelId: string) => Promise<RatePlan[]>;
  getAvailability: (
    hotelId: string,
    checkIn: string,
    checkOut: string,
    numRooms?: number,
  ) => Promise<RoomAvailability[]>;
  getHotelCalendar: (
    hotelId: string,
    startDate: string,
    endDate: string,
    roomId?: string,
  ) => Promise<CalendarRoom[]>;
  /** `updated` counts the nights written. */
  bulkUpdate: (update: BulkInventoryUpdate) => Promise<{ updated?: number } | undefined>;
  getPolicyRules: (params: { hotelId?: string }) => Promise<PolicyRule[]>;
  createPolicyRule: (rule: PolicyRulePayload) => Promise<PolicyRule>;
  updatePolicyRule: (id: string, changes: Partial<PolicyRulePayload>) => Promise<PolicyRule>;
  deletePolicyRule: (id: string) => Promise<unknown>;
  getEffectivePolicy: (query: EffectivePolicyParams) => Promise<EffectivePolicy>;
}

export const EXTRANET_INVENTORY_API: InventoryApi = {
  key: (parts) => [...parts],
  rooms: roomsService.findByHotel,
  ratePlans: ratePlansService.findByHotel,
  getAvailability: inventoryService.getAvailability,
  getHotelCalendar: inventoryService.getHotelCalendar,
  bulkUpdate: inventoryService.bulkUpdate,
  getPolicyRules: inventoryService.getPolicyRules,
  createPolicyRule: inventoryService.createPolicyRule,
  updatePolicyRule: inventoryService.updatePolicyRule,
  deletePolicyRule: inventoryService.deletePolicyRule,
  getEffectivePolicy: inventoryService.getEffectivePolicy,
};
