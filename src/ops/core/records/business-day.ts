import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';

/** The figures of one closed business day. */
export interface DailyReportRow {
  /** "YYYY-MM-DD". */
  businessDate: string;
  /** Without tax. */
  totalRevenue: Amount;
  occupiedRooms: Amount;
  occupancyPercent: Amount;
  /** By department; "room" is the room revenue. */
  revenueByCategory: Record<string, Amount>;
  paymentsByMethod: Record<string, Amount>;
}

export const dailyReportGaps: Gaps<DailyReportRow> = { revenueByCategory: {}, paymentsByMethod: {} };

/** What closing the business date would mean now. */
export interface NightAuditPreview {
  /** "YYYY-MM-DD", as is `calendarDate`, today at the property. */
  businessDate: string;
  calendarDate: string;
  canClose: boolean;
  /** Days by which the business date lags the calendar date. */
  daysBehind?: number | null;
  inHouse?: number | null;
  automatic?: { enabled: boolean; time: string; timezone: string } | null;
  pendingArrivals: { id: string; guestName?: string | null; arrivalDate: string }[];
  overdueDepartures: { id: string; guestName?: string | null; departureDate: string }[];
  fnb: NightAuditFnb;
}

export const nightAuditGaps: Gaps<NightAuditPreview> = {
  pendingArrivals: [{}],
  overdueDepartures: [{}],
  fnb: { unsettledOrders: [{}], openShifts: [], folioMismatches: [], pendingUpiPayments: [] },
};

/** What is still open in food and beverage. */
interface NightAuditFnb {
  unsettledOrders: UnsettledOrder[];
  /** Cashier tills. */
  openShifts: unknown[];
  /** Orders posted to a room whose folio doesn't match. */
  folioMismatches: unknown[];
  pendingUpiPayments: unknown[];
}

export interface UnsettledOrder {
  id: string;
  orderNumber: string | number;
  roomNumber?: string | null;
  tableNumber?: string | null;
  total: Amount;
  status: string;
}

export interface NightAuditRun {
  id: string;
  /** "YYYY-MM-DD", the day that the run closed. */
  businessDate: string;
  /** "completed", "failed" or "rolled_back"; others exist. */
  status: string;
  completedAt?: string | null;
  error?: string | null;
}
