import type { Gaps } from '../../api/replies';
import type { Amount } from '../amount';

// What guests and staff order from: dishes with their options, and how an order travels and is paid.

export interface ModifierOption {
  id: string;
  name: string;
  /** Added to the dish's price for each unit. */
  price: Amount;
}

export interface ModifierGroup {
  id: string;
  name: string;
  /** 0 makes the group optional. */
  minSelect: number;
  maxSelect: number;
  options: ModifierOption[];
}

export type MenuCourse = 'starter' | 'main' | 'side' | 'drink' | 'dessert' | 'combo';
export type MenuBadge = 'bestseller' | 'chefs_special' | 'spicy' | 'featured' | 'new';

/** One dish. Guests' menus leave out what only the kitchen and managers need. */
export interface MenuItem {
  id: string;
  name: string;
  /** Before tax. */
  price: Amount;
  description?: string | null;
  categoryId?: string | null;
  isVeg: boolean;
  /** False while it is sold out. */
  isAvailable: boolean;
  /** Null for the outlet's own rate. */
  taxPercent?: Amount | null;
  /** Null for the outlet's own time. */
  prepMinutes?: number | null;
  station?: string | null;
  /** A stored path or an https link. */
  imageUrl?: string | null;
  /** Free texts and badges mixed. */
  tags?: string[] | null;
  /** The badges alone, on guests' menus. */
  badges?: MenuBadge[] | null;
  course?: MenuCourse | null;
  pairedItemIds?: string[] | null;
  modifierGroups: ModifierGroup[];
}

export const dishGaps: Gaps<MenuItem> = { modifierGroups: [{ options: [{}] }] };

/** The options picked of one dish: each group's id with its option ids in the order they were picked. */
export type OptionSelection = Readonly<Record<string, readonly string[]>>;

export interface OrderLineInput {
  menuItemId: string;
  quantity: number;
  modifierOptionIds: string[];
  notes?: string;
}

export type Fulfilment = 'dine_in' | 'hotel_delivery';

/** How far an order is, as its guest follows it. */
export type GuestOrderStage =
  | 'placed'
  | 'payment_verified'
  | 'accepted'
  | 'preparing'
  | 'ready'
  | 'served'
  | 'picked_up'
  | 'out_for_delivery'
  | 'delivered'
  | 'rejected'
  | 'cancelled';

/** How far the kitchen and the staff are with an order. */
export type FnbOrderStatus = 'open' | 'in_kitchen' | 'ready' | 'out_for_delivery' | 'served' | 'cancelled';
export type OrderSettlement = 'unpaid' | 'paid' | 'room_posted';

/** Whether a guest has received a delivered order. */
export type ReceiptStatus = 'awaiting' | 'confirmed' | 'disputed' | 'resolved';

/** How a guest can pay one order by UPI. */
export interface UpiPayInfo {
  available: boolean;
  /** False once nothing is left to pay. */
  payable: boolean;
  amount: Amount;
  currency: string;
  payeeName: string;
  upiId?: string | null;
  /** The hotel's own picture: a stored path or an address. */
  paymentQrUrl?: string | null;
  upiLink?: string | null;
}
