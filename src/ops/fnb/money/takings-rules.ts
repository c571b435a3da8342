import { amountOf, paiseOf, type Amount } from '@/core/domain/amount';
import { lookUp } from '@/core/domain/look-up';
import { label } from '@/core/format/display';
import type { Tone } from '@/core/ui/tones';
import type { CashierShift, FnbDayOutlet, FnbDayReport, Takings, Tender } from '../../core/records/till';
import { varianceText } from './settlement-rules';

/** In the order of every report. */
export const TENDERS: readonly Tender[] = ['cash', 'card', 'upi', 'bank_transfer', 'room'];

const TENDER_LABELS: Readonly<Record<Tender | 'other', string>> = {
  cash: 'Cash',
  card: 'Card',
  upi: 'UPI',
  bank_transfer: 'Bank transfer',
  room: 'Posted to room',
  other: 'Other',
};

type Format = (amount: Amount) => string;
const twoDecimals: Format = (amount) => amountOf(amount).toFixed(2);

export function tenderLabel(tender: string): string {
  return lookUp(TENDER_LABELS, tender) ?? label(tender);
}

/** Without the tenders that took nothing. */
export function tenderRows({ tenders }: { tenders: Takings }) {
  return [...new Set([...TENDERS, ...Object.keys(tenders)])]
    .map((tender) => ({
      tender,
      label: tenderLabel(tender),
      amount: amountOf(lookUp(tenders, tender)),
    }))
    .filter(({ amount }) => paiseOf(amount) !== 0);
}

interface ShiftSummary {
  open: boolean;
  tone: Tone;
  text: string;
}

export function shiftSummary(
  shift: Pick<CashierShift, 'status' | 'variance'>,
  format: Format = twoDecimals,
): ShiftSummary {
  if (shift.status !== 'closed') return { open: true, tone: 'warning', text: 'Open' };
  const paise = paiseOf(shift.variance);
  if (paise === 0) return { open: false, tone: 'success', text: 'Balances' };
  return { open: false, tone: paise < 0 ? 'danger' : 'warning', text: varianceText(paise / 100, format) };
}

export interface DayCheck {
  key: 'folio' | 'upi' | 'cash' | 'unsettled';
  tone: Tone;
  title: string;
  lines: string[];
}

function placeOf(order: FnbDayReport['checks']['unsettledOrders'][number]): string {
  if (order.roomNumber) return `room ${order.roomNumber}`;
  return order.tableNumber ? `table ${order.tableNumber}` : 'takeaway';
}

/** What needs somebody's attention before the day's figures can be trusted. */
export function dayChecks(
  report: Pick<FnbDayReport, 'businessDate' | 'checks'> & {
    outlets: Pick<FnbDayOutlet, 'outletId' | 'name'>[];
  },
  format: Format = twoDecimals,
): DayCheck[] {
  const { folioMismatches, pendingUpiPayments, cashOutsideShifts, unsettledOrders } = report.checks;
  const outletName = (id: string) => report.outlets.find(({ outletId }) => outletId === id)?.name || 'Outlet';
  const cashPaise = cashOutsideShifts.reduce((sum, { total }) => sum + paiseOf(total), 0);

  const checks: DayCheck[] = [
    {
      key: 'folio',
      tone: 'danger',
      title: 'Orders that don’t match their folio',
      lines: folioMismatches.map(
        ({ orderNumber, settlement, expected, posted }) =>
          `#${orderNumber} (${label(settlement)}): order ${format(expected)}, folio ${format(posted)}`,
      ),
    },
    {
      key: 'upi',
      tone: 'warning',
      title: 'Guest UPI payments waiting to be checked',
      lines: pendingUpiPayments.map(({ amount, utr }) => `${format(amount)} · UTR ${utr}`),
    },
    {
      key: 'cash',
      tone: 'warning',
      title: `Cash taken with no till open (${format(cashPaise / 100)})`,
      lines: cashOutsideShifts.map(
        ({ orderNumber, outletId, total }) => `#${orderNumber} ${outletName(outletId)} ${format(total)}`,
      ),
    },
    {
      key: 'unsettled',
      tone: 'warning',
      title: 'Orders not served or not settled (up to this date)',
      lines: unsettledOrders.map((order) =>
        [
          `#${order.orderNumber}`,
          outletName(order.outletId),
          placeOf(order),
          label(order.status),
          order.settlement === 'unpaid' ? 'unpaid' : label(order.settlement),
          format(order.total),
          ...(order.businessDate === report.businessDate ? [] : [`from ${order.businessDate}`]),
        ].join(' · '),
      ),
    },
  ];
  return checks.filter(({ lines }) => lines.length > 0);
}

export function busyOutlets(report: Pick<FnbDayReport, 'outlets'>): FnbDayOutlet[] {
  return report.outlets.filter(({ orders, cancelled }) => orders || cancelled.count);
}
