/*
 * Adapts opsService to InventoryApi for a single property. The propertyId given at creation is
 * bound into each service call, and hotel ids that callers pass are ignored or taken out.
 */
import { opsService } from '@/ops/core/ops-service';
import type { OpsState } from '@/ops/core/records/property';
import type { InventoryApi } from './inventory-api';

/** One property for its staff. The path names it, so that no request carries a hotel's id. */
export function opsInventoryApi(propertyId: string, keyFor: OpsState['keyFor']): InventoryApi {
  return {
    // Parts go after the workspace prefix unchanged, so a hotel id among them stays in the key.
    key: (parts) => [...keyFor('inventory-workspace'), ...parts],
    rooms: () => opsService.inventoryRooms(propertyId),
    ratePlans: () => opsService.inventoryRatePlans(propertyId),
    getAvailability: (_, checkIn, checkOut, numRooms) =>
      opsService.inventoryAvailability(propertyId, checkIn, checkOut, numRooms),
    getHotelCalendar: (_, startDate, endDate, roomId) =>
      opsService.inventoryHotelCalendar(propertyId, startDate, endDate, roomId),
    // Destructuring takes hotelId out, and the rest becomes the update.
    bulkUpdate: ({ hotelId: _, ...update }) => opsService.updateInventory(propertyId, update),
    getPolicyRules: () => opsService.inventoryPolicyRules(propertyId),
    createPolicyRule: (rule) => opsService.createPolicyRule(propertyId, rule),
    updatePolicyRule: (id, changes) => opsService.updatePolicyRule(propertyId, id, changes),
    deletePolicyRule: (id) => opsService.deletePolicyRule(propertyId, id),
    getEffectivePolicy: ({ hotelId: _, ...query }) => opsService.inventoryEffectivePolicy(propertyId, query),
  };
}
