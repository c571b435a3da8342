import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';
import {
  dishGaps,
  type Fulfilment,
  type GuestOrderStage,
  type MenuCourse,
  type MenuItem,
  type ReceiptStatus,
} from '@/core/domain/operations/food';
import { sectionGaps, type SectionedMenu } from '../guest-cart-rules';

// What the platform tells a guest who orders by a restaurant's QR code.

export interface QrMenu extends SectionedMenu {
  outlet: {
    name: string;
    isOpen: boolean;
    openingTime: string;
    defaultPrepMinutes?: number | null;
  };
  hotel: { name: string; city: string };
  /** The table that the code stands on; empty for a code without one. */
  tableNumber: string;
  /** The ways to order by this code. */
  fulfilments: Fulfilment[];
  /** What delivery to a room takes once the food is ready. */
  deliveryMinutes?: number | null;
  /** Ids of the dishes to show first. */
  featured: string[];
}

export const qrMenuGaps: Gaps<QrMenu> = {
  ...sectionGaps,
  outlet: { name: '', openingTime: '' },
  hotel: { name: '', city: '' },
  tableNumber: '',
  fulfilments: [],
  featured: [],
};

export interface QrRecommendations {
  pairedWith: {
    /** A dish of the cart. */
    sourceItemId: string;
    sourceName: string;
    items: MenuItem[];
  }[];
  completeYourMeal: { course: MenuCourse; items: MenuItem[] }[];
}

export const recommendationGaps: Gaps<QrRecommendations> = {
  pairedWith: [{ items: [dishGaps] }],
  completeYourMeal: [{ items: [dishGaps] }],
};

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
  tableNumber: string;
  roomNumber: string;
  items: {
    quantity: number;
    name: string;
    lineNet: Amount;
    modifiers: string[];
    notes: string;
  }[];
  serviceCharge: Amount;
  taxAmount: Amount;
  total: Amount;
  currency: string;
  /** Minutes still to wait, by the server's clock. */
  etaMinutes?: number | null;
  late?: boolean;
  deliverySeconds?: number | null;
  timeline: {
    /** Any `state` but "done" and "current" is still to come. */
    steps: { status: GuestOrderStage; state: string; at?: string | null }[];
    stoppedAs?: { status: GuestOrderStage; reason?: string | null } | null;
  };
  /** What the guest says to have paid. */
  paymentClaim?: { status: string; rejectReason?: string | null } | null;
  confirmation?: OrderReceipt | null;
  customerConfirmedAt?: string | null;
}

export const qrOrderGaps: Gaps<QrOrder> = {
  tableNumber: '',
  roomNumber: '',
  items: [{ modifiers: [], notes: '' }],
  timeline: { steps: [{}] },
};

/** One of the food orders of a guest's account. */
export interface GuestFoodOrder {
  id: string;
  orderNumber: string | number;
  outletName: string;
  hotelName: string;
  guestStatus: GuestOrderStage;
  fulfilment: Fulfilment;
  roomNumber: string;
  tableNumber: string;
  createdAt: string;
  total: Amount;
  currency: string;
  deliverySeconds?: number | null;
  serviceSeconds?: number | null;
  confirmation?: OrderReceipt | null;
  customerConfirmedAt?: string | null;
}

export const foodOrderGaps: Gaps<GuestFoodOrder> = {
  outletName: '',
  hotelName: '',
  roomNumber: '',
  tableNumber: '',
};
