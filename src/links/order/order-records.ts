import type { Amount } from '@/core/domain/amount';
import type {
  Fulfilment,
  GuestOrderStage,
  MenuCourse,
  MenuItem,
  ReceiptStatus,
} from '@/core/domain/operations/food';
import type { SectionedMenu } from '../guest-cart-rules';

// What the platform tells a guest who orders by a restaurant's QR code.

export interface QrMenu extends SectionedMenu {
  outlet: {
    name: string;
    isOpen: boolean;
    openingTime?: string | null;
    defaultPrepMinutes?: number | null;
  };
  hotel: { name?: string | null; city?: string | null };
  /** The table that the code stands on. */
  tableNumber?: string | null;
  /** The ways to order by this code. */
  fulfilments: Fulfilment[];
  /** What delivery to a room takes once the food is ready. */
  deliveryMinutes?: number | null;
  /** Ids of the dishes to show first. */
  featured?: string[];
}

export interface QrRecommendations {
  pairedWith: {
    /** A dish of the cart. */
    sourceItemId: string;
    sourceName: string;
    items: MenuItem[];
  }[];
  completeYourMeal: { course: MenuCourse; items: MenuItem[] }[];
}

/** The receipt of a delivered order. */
export interface OrderReceipt {
  status: ReceiptStatus;
  canConfirm?: boolean;
  canReport?: boolean;
}

export interface QrOrder {
  id: string;
  orderNumber: string | number;
  /** The kitchen's, of which the guest's app knows "cancelled" and "served". */
  status: string;
  guestStatus?: GuestOrderStage | null;
  /** Dine-in when missing. */
  fulfilment?: Fulfilment | null;
  settlement: string;
  tableNumber?: string | null;
  roomNumber?: string | null;
  items: {
    quantity: number;
    name: string;
    lineNet: Amount;
    modifiers?: string[] | null;
    notes?: string | null;
  }[];
  serviceCharge: Amount;
  taxAmount: Amount;
  total: Amount;
  currency: string;
  /** Minutes still to wait, by the server's clock. */
  etaMinutes?: number | null;
  late?: boolean;
  deliverySeconds?: number | null;
  timeline?: {
    /** Any `state` but "done" and "current" is still to come. */
    steps: { status: GuestOrderStage; state: string; at?: string | null }[];
    stoppedAs?: { status: GuestOrderStage; reason?: string | null } | null;
  } | null;
  /** What the guest says to have paid. */
  paymentClaim?: { status: string; rejectReason?: string | null } | null;
  confirmation?: OrderReceipt | null;
  customerConfirmedAt?: string | null;
}

/** One of the food orders of a guest's account. */
export interface GuestFoodOrder {
  id: string;
  orderNumber: string | number;
  outletName?: string | null;
  hotelName?: string | null;
  guestStatus: GuestOrderStage;
  fulfilment: Fulfilment;
  roomNumber?: string | null;
  tableNumber?: string | null;
  createdAt: string;
  total: Amount;
  currency: string;
  deliverySeconds?: number | null;
  serviceSeconds?: number | null;
  confirmation?: OrderReceipt | null;
  customerConfirmedAt?: string | null;
}
