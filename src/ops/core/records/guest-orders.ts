import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';
import type {
  FnbOrderStatus,
  Fulfilment,
  GuestOrderStage,
  OrderSettlement,
  ReceiptStatus,
} from '@/core/domain/operations/food';
import type { ConfirmationResolution, FnbTaskStep } from '../service/closed-values';

/** How staff reach a guest. */
export interface GuestContact {
  name: string | null;
  roomNumber: string | null;
  tableNumber: string | null;
  mobile: string | null;
  /** From the server: open it only when it is a telephone link. */
  callUri: string | null;
}

/** An order that a guest placed, as the live board shows it. */
export interface GuestBoardOrder {
  id: string;
  orderNumber: string | number;
  /** "confirmation", "kitchen", "service", "done" or another lane of the server's. */
  lane: string;
  guestStatus?: GuestOrderStage | null;
  fulfilment: Fulfilment;
  /** Null leaves it to the fulfilment. */
  payFirst: boolean | null;
  settlement: OrderSettlement;
  /** "guest_portal" for an order from the stay link. */
  source: string;
  total: Amount;
  currency: string;
  roomNumber: string | null;
  tableNumber: string | null;
  guestName: string | null;
  createdAt: string;
  promisedAt: string | null;
  notes: string | null;
  items: { id: string; quantity: number; name: string; modifiers: string[]; notes: string | null }[];
  /** Each status as in `KdsTicket`. */
  tickets: { id: string; status: string; station: string | null }[];
  /** The guest says that they have paid. */
  pendingClaim: { id: string; amount: Amount; utr: string } | null;
  assignment: {
    staffUserId: string;
    staffName: string | null;
    /** "accepted" once they have taken it. */
    status: string;
    /** By the server's clock. */
    waitingSeconds?: number | null;
  } | null;
  lastDeclined: { staffName: string | null; declineReason: string | null } | null;
  nextTaskStep: FnbTaskStep | null;
  customer: GuestContact | null;
  confirmation: {
    status: ReceiptStatus;
    note: string | null;
    resolution: ConfirmationResolution | null;
  } | null;
  timing: { deliverySeconds: number | null } | null;
}

export interface GuestBoard {
  serverTime: string;
  orders: GuestBoardOrder[];
}

export const guestBoardGaps: Gaps<GuestBoard> = { orders: [{ items: [{ modifiers: [] }], tickets: [{}] }] };

export interface AssignableStaff {
  userId: string;
  name: string;
  /** Food and beverage tasks that they have in hand. */
  liveTasks: number;
}

export type FnbTaskStatus = 'assigned' | 'accepted' | 'declined' | 'reassigned' | 'completed' | 'cancelled';
export type FnbTaskAnswer = 'accept' | 'decline';

/** An order that the signed-in user serves or delivers. */
export interface FnbTask {
  id: string;
  status: FnbTaskStatus;
  /** What the user may do now. */
  actions: (FnbTaskAnswer | FnbTaskStep)[];
  order: {
    orderNumber: string;
    fulfilment: Fulfilment;
    roomNumber: string | null;
    tableNumber: string | null;
    outletName: string | null;
    total: Amount;
    currency: string;
    guestStatus: GuestOrderStage | null;
    items: { quantity: number; name: string; modifiers: string[] }[];
    notes: string | null;
    confirmation: { status: ReceiptStatus } | null;
    /** On completed tasks. */
    timing?: {
      deliverySeconds: number | null;
      serviceSeconds: number | null;
      taskSeconds: number | null;
    } | null;
  };
  customer?: GuestContact | null;
}

export interface FnbTasks {
  tasks: FnbTask[];
}

export const fnbTasksGaps: Gaps<FnbTasks> = {
  tasks: [{ actions: [], order: { orderNumber: '', items: [{ modifiers: [] }] } }],
};

export interface NewGuestOrder {
  id: string;
  orderNumber: string;
  status: FnbOrderStatus;
  roomNumber: string | null;
  tableNumber: string | null;
  outletName: string | null;
  total: Amount;
  currency: string;
  source: string;
  guestTracked?: boolean | null;
}

/** An order in the kitchen that nobody serves or delivers yet. */
export type OrderToAssign = Pick<
  NewGuestOrder,
  'id' | 'orderNumber' | 'roomNumber' | 'tableNumber' | 'outletName' | 'source'
>;

export interface NewOrdersFeed {
  serverTime: string;
  /** The property wants to be rung up now. */
  ring: boolean;
  /** Those since the asked time. */
  orders: NewGuestOrder[];
  /** All that wait, whatever time was asked for. */
  toAssign: OrderToAssign[];
}

export const newOrdersGaps: Gaps<NewOrdersFeed> = { orders: [{}], toAssign: [{}] };
