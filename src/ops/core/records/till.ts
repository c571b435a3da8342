import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';
import type { FnbOrderStatus, OrderSettlement } from '@/core/domain/operations/food';
import type { UpiClaimStatus } from '../service/closed-values';

/** How a bill is settled; "room" posts it to the guest's folio. */
export type Tender = 'room' | 'cash' | 'card' | 'upi' | 'bank_transfer';

/** Amounts by `Tender`, and by whatever else the server settles with. */
export type Takings = Record<string, Amount>;

/** From opening an outlet's till to counting it. */
export interface CashierShift {
  id: string;
  outletId: string;
  /** The day on which it was opened. */
  businessDate: string;
  status: 'open' | 'closed';
  openedAt: string;
  closedAt: string | null;
  openingFloat: Amount;
  cashTaken: Amount;
  expectedCash: Amount | null;
  countedCash: Amount | null;
  /** Counted minus expected: negative is short. */
  variance: Amount | null;
  tenders: Takings;
  notes: string | null;
}

export const shiftGaps: Gaps<CashierShift> = { tenders: {} };

// Counts that are missing stand for 0.
interface CountedTotal {
  count?: number | null;
  total: Amount;
}
interface VoidedItems {
  count?: number | null;
  net: Amount;
}

export interface FnbDayOutlet {
  outletId: string;
  name: string;
  total: Amount;
  subtotal: Amount;
  serviceCharge: Amount;
  taxAmount: Amount;
  orders?: number | null;
  covers?: number | null;
  /** Amounts by `OrderChannel`. */
  byChannel: Record<string, Amount>;
  tenders: Takings;
  unpaid: CountedTotal;
  cancelled: CountedTotal;
  voidedItems: VoidedItems;
}

export interface FnbDayReport {
  businessDate: string;
  /** The day is still open. */
  isCurrentBusinessDate: boolean;
  totals: {
    /** With tax and service charge; `subtotal` is without. */
    total: Amount;
    subtotal: Amount;
    orders?: number | null;
    covers?: number | null;
    unpaid: CountedTotal;
    voidedItems: VoidedItems;
    cancelled: CountedTotal;
    tenders: Takings;
  };
  checks: {
    ok?: boolean;
    folioMismatches: {
      orderNumber: string;
      settlement: OrderSettlement;
      expected: Amount;
      posted: Amount;
    }[];
    pendingUpiPayments: { amount: Amount; utr: string }[];
    cashOutsideShifts: { orderNumber: string; outletId: string; total: Amount }[];
    /** Up to this date, so also of earlier days. */
    unsettledOrders: {
      orderNumber: string;
      outletId: string;
      roomNumber: string | null;
      tableNumber: string | null;
      status: FnbOrderStatus;
      settlement: OrderSettlement;
      total: Amount;
      businessDate: string;
    }[];
  };
  outlets: FnbDayOutlet[];
  shifts: CashierShift[];
}

const figureGaps = { tenders: {}, unpaid: {}, cancelled: {}, voidedItems: {} };

export const dayReportGaps: Gaps<FnbDayReport> = {
  totals: figureGaps,
  checks: {
    folioMismatches: [{}],
    pendingUpiPayments: [{ utr: '' }],
    cashOutsideShifts: [{}],
    unsettledOrders: [{}],
  },
  outlets: [{ ...figureGaps, byChannel: {} }],
  shifts: [shiftGaps],
};

/** A guest says that they have paid by UPI; only the hotel's own account proves it. */
export interface UpiClaim {
  id: string;
  status: UpiClaimStatus;
  amount: Amount;
  /** The bank's reference, as the guest gave it. */
  utr: string;
  /** The guest sent a screenshot. */
  hasProof: boolean;
  createdAt: string;
  /** Where the guest paid to. */
  payeeSnapshot: { upiId: string | null } | null;
  rejectReason: string | null;
  reviewedAt: string | null;
  /** Null when the order no longer exists. */
  order: {
    orderNumber: string;
    status: FnbOrderStatus;
    settlement: OrderSettlement;
    total: Amount;
    roomNumber: string | null;
    guestName: string | null;
  } | null;
}

export const claimGaps: Gaps<UpiClaim> = { utr: '' };
