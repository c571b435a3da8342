import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';
import type {
  FnbOrderStatus,
  GuestOrderStage,
  OrderLineInput,
  OrderSettlement,
  UpiPayInfo,
} from '@/core/domain/operations/food';
import { sectionGaps, type SectionedMenu } from '../guest-cart-rules';
import type { UpiClaim } from '../upi-claim-rules';

// What the platform tells the guest of one stay.

export interface GuestPortalStay {
  hotel: {
    name: string;
    /** The front desk's. */
    phone: string;
    address: string;
    /** As the hotel writes it. */
    checkOutTime: string;
  };
  stay: {
    /** Empty until a room is assigned. */
    roomNumber: string;
    arrivalDate: string;
    departureDate: string;
    guestName: string;
    /** The guest has asked for express check-out. */
    checkoutRequested: boolean;
  };
  /** "in_house", "post_stay", or another while the guest has still to arrive. */
  mode: string;
  features: { ordering?: boolean; requests?: boolean; bill?: boolean; expressCheckout?: boolean };
  /** What the hotel shares, by its label. */
  info: Record<string, string>;
  reviewUrl: string;
}

export const guestStayGaps: Gaps<GuestPortalStay> = {
  hotel: { name: '', phone: '', address: '', checkOutTime: '' },
  stay: { roomNumber: '', guestName: '' },
  features: {},
  info: {},
  reviewUrl: '',
};

export interface GuestRequest {
  id: string;
  title: string;
  /** "open", "in_progress", "done", "verified" or "cancelled". */
  status: string;
  message: string;
  createdAt: string;
  assignedTo: string;
}

export const guestRequestGaps: Gaps<GuestRequest> = { message: '', assignedTo: '' };

export interface GuestBill {
  /** Null until the bill opens at check-in. */
  folio: {
    folioNumber: string;
    /** Still to pay. */
    balance: Amount;
    currency: string;
    charges: Amount;
    /** Payments and credits. */
    credits: Amount;
  } | null;
  lines: {
    description: string;
    date: string;
    amount: Amount;
    /** A payment or credit. */
    credit: boolean;
  }[];
}

export const guestBillGaps: Gaps<GuestBill> = { lines: [{ description: '' }] };

export interface GuestOutletMenu extends SectionedMenu {
  id: string;
  name: string;
  isOpen: boolean;
  openingTime: string;
  /** False when the outlet can't take orders from the app. */
  takesUpi?: boolean;
  serviceChargePercent?: Amount | null;
}

export const outletMenuGaps: Gaps<GuestOutletMenu> = { ...sectionGaps, openingTime: '' };

export interface GuestPortalOrder {
  id: string;
  orderNumber: string | number;
  outletId: string;
  status: FnbOrderStatus;
  guestStatus?: GuestOrderStage | null;
  /** It has to be paid before the kitchen starts. */
  payFirst?: boolean;
  settlement: OrderSettlement;
  /** The latest claim. */
  payment?: UpiClaim | null;
  upiAvailable?: boolean;
  total: Amount;
  currency: string;
  items: { quantity: number; name: string }[];
  /** Minutes until it should arrive. */
  etaMinutes?: number | null;
  late?: boolean;
  /** On an add-on order, the number of the order that it adds to. */
  parentOrderNumber?: string | number | null;
  /** Who brings it. */
  assignedTo: string;
  /** Why the restaurant refused it. */
  rejectReason: string;
  canAddItems?: boolean;
}

export const guestOrderGaps: Gaps<GuestPortalOrder> = { items: [{}], assignedTo: '', rejectReason: '' };

/** The platform's price of a cart, and how to pay the hotel before ordering. */
export interface CartQuote {
  subtotal: Amount;
  serviceCharge: Amount;
  taxAmount: Amount;
  total: Amount;
  etaMinutes?: number | null;
  pay?: Pick<UpiPayInfo, 'available' | 'payeeName' | 'upiId' | 'paymentQrUrl' | 'upiLink'> | null;
}

export interface GuestPortalOrderInput {
  outletId: string;
  items: OrderLineInput[];
  notes?: string;
  idempotencyKey: string;
  /** Of the payment made before ordering. */
  utr?: string;
  /** What the guest was told to pay. */
  expectedTotal?: number;
}
