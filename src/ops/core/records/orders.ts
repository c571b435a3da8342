import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';
import type {
  FnbOrderStatus,
  Fulfilment,
  OrderLineInput,
  OrderSettlement,
} from '@/core/domain/operations/food';
import type { Tender } from './till';

export type OrderChannel = 'dine_in' | 'room_service' | 'takeaway';

export interface FnbOrderItem {
  id: string;
  name: string;
  quantity: number;
  /** Before service charge and tax. */
  lineNet: Amount;
  /** "pending" is held: saved on the order, not yet sent to the kitchen. */
  status: 'pending' | 'fired' | 'ready' | 'void';
  modifiers: { option: string }[];
  notes: string | null;
  voidReason: string | null;
}

export interface FnbOrder {
  id: string;
  orderNumber: string;
  outletId: string;
  channel: OrderChannel;
  status: FnbOrderStatus;
  settlement: OrderSettlement;
  /** How a paid bill was settled. */
  paymentMethod: Tender | null;
  /** "guest_portal" and "guest_qr" for orders that guests placed themselves. */
  source: string;
  createdAt: string;
  promisedAt: string | null;
  guestName: string | null;
  covers: number | null;
  notes: string | null;
  currency: string;
  subtotal: Amount;
  serviceCharge: Amount;
  taxAmount: Amount;
  total: Amount;
  roomUnitId: string | null;
  roomNumber: string | null;
  tableNumber: string | null;
  /** In lists only; void lines included. */
  items?: FnbOrderItem[];
}

const orderItemGaps: Gaps<FnbOrderItem> = { modifiers: [{}] };
export const orderGaps: Gaps<FnbOrder> = { items: [orderItemGaps] };

export type OpenTicketStatus = 'new' | 'preparing' | 'ready';

export interface KdsTicketLine {
  orderItemId: string;
  quantity: number;
  name: string;
  void: boolean;
  modifiers: string[];
  notes: string | null;
}

/** What one kitchen station prepares of an order. */
export interface KdsTicket {
  id: string;
  kotNumber: string;
  orderLabel: string;
  /** An `OpenTicketStatus` while the kitchen display shows it. */
  status: string;
  channel: OrderChannel;
  station: string | null;
  /** The guest follows this order in the app. */
  guestTracked: boolean;
  fulfilment?: Fulfilment | null;
  orderNotes: string | null;
  dueAt: string | null;
  createdAt: string;
  items: KdsTicketLine[];
}

const ticketGaps: Gaps<KdsTicket> = { items: [{ modifiers: [] }] };

export interface KitchenQueue {
  serverTime: string;
  tickets: KdsTicket[];
}

export const kitchenGaps: Gaps<KitchenQueue> = { tickets: [ticketGaps] };

export interface FnbOrderDetail {
  order: FnbOrder;
  items: FnbOrderItem[];
  tickets: KdsTicket[];
}

export const orderDetailGaps: Gaps<FnbOrderDetail> = {
  order: orderGaps,
  items: [orderItemGaps],
  tickets: [ticketGaps],
};

/** An occupied room, to which food can be brought or a bill posted. */
export interface InHouseRoom {
  roomUnitId: string;
  roomNumber: string;
  guestName: string | null;
}

export interface PosAddItemsInput {
  items: OrderLineInput[];
  /** Sends the lines to the kitchen at once; otherwise they are held. */
  fire: boolean;
}

export interface PosOrderInput extends PosAddItemsInput {
  outletId: string;
  channel: OrderChannel;
  idempotencyKey: string;
  notes?: string;
  tableNumber?: string;
  covers?: number;
  roomUnitId?: string;
  guestName?: string;
}

export interface SettlePayload {
  method: Tender;
  roomUnitId?: string;
  reference?: string;
  idempotencyKey: string;
}

/** How a change of an order is answered. An empty reply is no failure: it has been done. */
export interface OrderReply {
  order?: FnbOrder | null;
}

export interface SettleResult extends OrderReply {
  /** Somebody settled it before: no second payment was booked. */
  alreadySettled: boolean;
}
