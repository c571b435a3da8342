import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';
import { dishGaps, type MenuCourse, type MenuItem } from '@/core/domain/operations/food';

export type OutletType = 'restaurant' | 'room_service' | 'bar' | 'cafe' | 'banquet';

export interface Outlet {
  id: string;
  name: string;
  type: OutletType;
  /** An inactive outlet takes no orders. */
  isActive: boolean;
  /** For dishes without a rate of their own. */
  taxPercent: Amount;
  serviceChargePercent: Amount;
  deliversToRooms: boolean;
  acceptsGuestOrders: boolean;
  defaultPrepMinutes?: number | null;
  /** "HH:MM", as is `closingTime`; both null means all day. */
  openingTime: string | null;
  closingTime: string | null;
  /** Empty stands for the one station "kitchen". */
  stations: string[];
  upiId: string | null;
  upiPayeeName: string | null;
  /** A stored path. */
  paymentQrUrl: string | null;
  paymentDetailsUpdatedAt: string | null;
}

export const outletGaps: Gaps<Outlet> = { stations: [] };

export interface MenuCategory {
  id: string;
  name: string;
  /** False hides its dishes from guests and the point of sale. */
  isActive: boolean;
  items: MenuItem[];
}

/** In the order in which everything is shown. */
export interface OutletMenu {
  outlet: Outlet;
  categories: MenuCategory[];
  uncategorized: MenuItem[];
}

export const menuGaps: Gaps<OutletMenu> = {
  outlet: outletGaps,
  categories: [{ items: [dishGaps] }],
  uncategorized: [dishGaps],
};

export interface OutletInput {
  name: string;
  type: OutletType;
  isActive: boolean;
  taxPercent: number;
  serviceChargePercent: number;
  deliversToRooms: boolean;
  acceptsGuestOrders: boolean;
  defaultPrepMinutes: number;
  openingTime: string | null;
  closingTime: string | null;
  stations: string[];
}

export interface OutletUpiInput {
  upiId: string | null;
  upiPayeeName: string | null;
}

/** Groups and options carry an id only when they are stored already. */
export interface ModifierGroupInput {
  id?: string;
  name: string;
  minSelect: number;
  maxSelect: number;
  options: { id?: string; name: string; price: number }[];
}

/** Without `isAvailable`: saving a dish must not put a sold-out one back on sale. */
export interface MenuItemInput {
  name: string;
  price: number;
  description: string | null;
  categoryId: string | null;
  isVeg: boolean;
  taxPercent: number | null;
  prepMinutes: number | null;
  station: string;
  imageUrl: string | null;
  tags: string[];
  course: MenuCourse | null;
  pairedItemIds: string[];
  modifierGroups: ModifierGroupInput[];
}
