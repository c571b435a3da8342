import { amountOf } from '@/core/domain/amount';
import { instantOf } from '@/core/format/calendar';
import { minutesUntil, shortDate } from '@/core/format/display';
import { counted } from '@/core/format/words';
import type { Folio } from '../records/folio';
import type { KitchenQueue } from '../records/orders';
import type { OpsContext } from '../records/property';

/** What it means that the business date lags behind the calendar; null while it doesn't. */
export function lagNotice(
  {
    businessDate,
    calendarDate,
    businessDaysBehind,
  }: Pick<OpsContext, 'businessDate' | 'calendarDate' | 'businessDaysBehind'>,
  mayRunAudit: boolean,
): { title: string; message: string } | null {
  const behind = businessDaysBehind ?? 0;
  if (behind <= 0) return null;
  const today = calendarDate ? `, but today is ${shortDate(calendarDate)}` : '';
  const advice = mayRunAudit
    ? `Run the night audit ${counted(behind, 'time')} (each run closes one day).`
    : 'Ask a manager to run the night audit.';
  return {
    title: `Business date is ${counted(behind, 'day')} behind`,
    message: `It is ${shortDate(businessDate)}${today}. Today's arrivals can't be checked in until it catches up. ${advice}`,
  };
}

export function ticketCounts({ tickets, serverTime }: KitchenQueue) {
  const now = instantOf(serverTime) ?? Date.now();
  const count = (status: string) => tickets.filter((ticket) => ticket.status === status).length;
  const late = tickets.filter(
    ({ status, dueAt }) =>
      (status === 'new' || status === 'preparing') && (minutesUntil(dueAt, now) ?? 0) < 0,
  );
  return {
    new: count('new'),
    preparing: count('preparing'),
    ready: count('ready'),
    late: late.length,
  };
}

/** What guests still owe: a credit on one folio pays no other. */
export function outstandingOn(folios: readonly Pick<Folio, 'balance'>[]): number {
  return folios.reduce((sum, { balance }) => sum + Math.max(0, amountOf(balance)), 0);
}
