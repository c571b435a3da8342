import type {
  Fulfilment,
  MenuItem,
  ModifierGroup,
  ReceiptStatus,
} from '../../src/core/domain/operations/food';
import type { FnbTaskStatus } from '../../src/ops/core/records/guest-orders';
import type { Outlet } from '../../src/ops/core/records/menu';
import type { OrderChannel } from '../../src/ops/core/records/orders';
import type { Tender } from '../../src/ops/core/records/till';
import type { ConfirmationResolution, UpiClaimStatus } from '../../src/ops/core/service/closed-values';

export interface OutletRecord extends Outlet {
  hotelId: string;
  taxPercent: number;
  serviceChargePercent: number;
  defaultPrepMinutes: number;
  stations: string[];
}

/** In display order. */
export interface CategoryRecord {
  id: string;
  outletId: string;
  name: string;
  isActive: boolean;
}

/** In display order. */
export interface DishRecord extends MenuItem {
  outletId: string;
  price: number;
  categoryId: string | null;
  taxPercent: number | null;
  prepMinutes: number | null;
  station: string;
  tags: string[];
  pairedItemIds: string[];
  modifierGroups: ModifierGroup[];
}

/** A dish as it was ordered: later changes of the menu don't reach it. */
export interface OrderLineRecord {
  id: string;
  menuItemId: string;
  name: string;
  quantity: number;
  /** Of one, with its options, before service charge and tax. */
  unitPrice: number;
  taxPercent: number;
  prepMinutes: number;
  station: string;
  options: string[];
  notes: string | null;
  /** "pending" is held back from the kitchen. */
  status: 'pending' | 'fired' | 'ready' | 'void';
  voidReason: string | null;
}

/** What one station prepares of an order. */
export interface TicketRecord {
  id: string;
  kotNumber: string;
  station: string;
  status: 'new' | 'preparing' | 'ready' | 'bumped' | 'cancelled';
  lineIds: string[];
  createdAt: string;
  dueAt: string;
}

/** A guest says that they have paid by UPI. */
export interface ClaimRecord {
  id: string;
  amount: number;
  utr: string;
  proof: Blob | null;
  status: UpiClaimStatus;
  createdAt: string;
  /** Where the guest was asked to pay to. */
  upiId: string | null;
  rejectReason: string | null;
  reviewedAt: string | null;
}

/** Who serves or delivers the order. The last one counts. */
export interface AssignmentRecord {
  id: string;
  /** An account. */
  staffId: string;
  status: FnbTaskStatus;
  assignedAt: string;
  answeredAt: string | null;
  declineReason: string | null;
  completedAt: string | null;
}

/** An order of a waiter or a guest. Its state and totals follow from what has happened, see `orders.ts`. */
export interface OrderRecord {
  id: string;
  orderNumber: string;
  hotelId: string;
  outletId: string;
  channel: OrderChannel;
  source: 'pos' | 'guest_portal' | 'guest_qr';
  businessDate: string;
  createdAt: string;
  /** When the food should be there. */
  promisedAt: string | null;
  guestName: string | null;
  covers: number | null;
  notes: string | null;
  currency: string;
  serviceChargePercent: number;
  tableNumber: string | null;
  /** For a delivery to a room. */
  stayId: string | null;
  roomUnitId: string | null;
  /** The account of a guest who ordered by QR code. */
  customerId: string | null;
  /** The order that this one adds to. */
  parentOrderId: string | null;
  /** The kitchen starts once the payment was found. */
  payFirst: boolean;
  lines: OrderLineRecord[];
  tickets: TicketRecord[];
  acceptedAt: string | null;
  pickedUpAt: string | null;
  dispatchedAt: string | null;
  /** Served at the table or delivered to the room. */
  servedAt: string | null;
  cancelled: { at: string; reason: string; byRestaurant: boolean } | null;
  settled: {
    at: string;
    businessDate: string;
    method: Tender;
    reference: string | null;
    tillShiftId: string | null;
  } | null;
  claims: ClaimRecord[];
  assignments: AssignmentRecord[];
  /** Whether the guest has received it; only for deliveries that were ordered from an account. */
  receipt: {
    status: ReceiptStatus;
    note: string | null;
    resolution: ConfirmationResolution | null;
    at: string | null;
  } | null;
}

/** A code on a table, in a room or at an outlet's door. */
export interface QrCodeRecord {
  token: string;
  outletId: string;
  tableNumber: string | null;
  fulfilments: Fulfilment[];
  /** A newer code hangs in its place. */
  isReplaced: boolean;
}

/** How often guests saw a dish that was suggested to them, and how often they took it. */
export interface SuggestionRecord {
  outletId: string;
  menuItemId: string;
  impressions: number;
  adds: number;
}

/** From opening an outlet's till to counting it. What it has taken follows from the settled orders. */
export interface TillShiftRecord {
  id: string;
  outletId: string;
  businessDate: string;
  openedAt: string;
  openingFloat: number;
  closedAt: string | null;
  countedCash: number | null;
  notes: string | null;
}

export const fulfilmentOf = ({ channel }: Pick<OrderRecord, 'channel'>): Fulfilment =>
  channel === 'room_service' ? 'hotel_delivery' : 'dine_in';
