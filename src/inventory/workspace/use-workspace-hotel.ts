import { refreshHotelierInventory } from '@/core/api/live-prices';
import { queryClient } from '@/core/api/query-client';
import type { RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import type { PolicyRule } from '@/core/domain/hotels/inventory';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import type { InventoryApi } from '../inventory-api';

/** The hotel that a workspace shows, with what all its tabs need. */
export interface WorkspaceHotel {
  /** Empty while none is chosen. */
  id: string;
  api: InventoryApi;
  canManage: boolean;
  rooms: Reading<RoomCategory[]>;
  plans: Reading<RatePlan[]>;
  rules: Reading<PolicyRule[]>;
  /** To be called after every write; reads again whatever shows this hotel's rooms and prices. */
  refresh: () => Promise<void>;
}

export function useWorkspaceHotel(id: string, api: InventoryApi, canManage: boolean): WorkspaceHotel {
  const enabled = id !== '';
  const rooms = useCurrentQuery({
    queryKey: api.key(['hotelier', 'rooms', id]),
    queryFn: () => api.rooms(id),
    enabled,
  });
  const plans = useCurrentQuery({
    // The rate plan screen keeps a list of its own, which has the inactive ones too.
    queryKey: api.key(['hotelier', 'rate-plans', id, 'on-sale']),
    queryFn: () => api.ratePlans(id),
    enabled,
  });
  const rules = useCurrentQuery({
    queryKey: api.key(['hotelier', 'policy-rules', id]),
    queryFn: () => api.getPolicyRules({ hotelId: id }),
    enabled,
  });
  const refresh = () =>
    refreshHotelierInventory(
      queryClient,
      id,
      rooms.data?.map((room) => room.id),
    );
  return { id, api, canManage, rooms, plans, rules, refresh };
}
