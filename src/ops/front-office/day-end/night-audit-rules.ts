import type { Question } from '@/core/device/ask';
import { amountOf } from '@/core/domain/amount';
import { monthLabel, weekday } from '@/core/format/calendar';
import { label, money, shortDate } from '@/core/format/display';
import { counted } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';
import { auditWarnings } from '../../core/business-day-rules';
import type { NightAuditPreview, UnsettledOrder } from '../../core/records/business-day';

interface State {
  title: string;
  message: string;
  tone: Tone;
}

/** "Thu, 1 January 2026": closing the wrong day can't be taken back. */
export const dayInWords = (date: string): string =>
  `${weekday(date)}, ${Number(date.slice(8))} ${monthLabel(date)}`;

/** Null while the business date keeps up with the calendar. */
export function lagNotice({ daysBehind, calendarDate }: NightAuditPreview): State | null {
  if (!daysBehind || daysBehind < 0) return null;
  return {
    tone: 'warning',
    title: `Business date is ${counted(daysBehind, 'day')} behind`,
    message: `Each run closes one day. Run it ${counted(daysBehind, 'time')} to reach ${shortDate(calendarDate)}; today's check-ins are refused until then.`,
  };
}

export function dayState(preview: NightAuditPreview): State {
  const warnings = auditWarnings(preview);
  if (!preview.canClose) {
    return {
      tone: 'info',
      title: `${shortDate(preview.businessDate)} cannot be closed yet`,
      message: `It can be closed from that day on (today is ${shortDate(preview.calendarDate)}).`,
    };
  }
  if (warnings.length > 0) {
    return {
      tone: 'warning',
      title: `${warnings.length} thing(s) to check before closing`,
      message: warnings.join('\n'),
    };
  }
  return {
    tone: 'success',
    title: 'Ready to close',
    message: `${preview.inHouse ?? 0} guest stay(s) in house.`,
  };
}

/** Such a close needs the server's leave: the day still goes on. */
export const isEarly = ({ businessDate, calendarDate }: NightAuditPreview): boolean =>
  businessDate === calendarDate;

/** `isRepeat` after a run without an answer, which may be going on: a second one then closes the next day too. */
export function closeQuestion(preview: NightAuditPreview, isRepeat = false): Question {
  const again = isRepeat
    ? 'The first attempt got no answer and may still be running. Closing again could close the next day as well.\n\n'
    : '';
  const date = shortDate(preview.businessDate);
  const { automatic } = preview;
  if (isEarly(preview)) {
    const later = automatic?.enabled ? ` The automatic night audit closes it at ${automatic.time}.` : '';
    return {
      title: `${date} is still today`,
      message: `${again}Closing it now moves the business date to tomorrow, and everything recorded for the rest of today will be dated tomorrow.${later}\n\nClose today early anyway?`,
      confirmLabel: 'Close today early',
      destructive: true,
    };
  }
  const warnings = auditWarnings(preview);
  const list = [`${warnings.length} warning(s):`, ...warnings.map((warning) => `• ${warning}`)].join('\n');
  return {
    title: `Close ${date}?`,
    message: `${again}${warnings.length > 0 ? `${list}\n\n` : ''}Room charges are posted and the business date moves on. This cannot be undone.`,
    confirmLabel: 'Close the day',
    destructive: true,
  };
}

/** Why nothing is closed yet: the answer to the question no longer means what it meant, or a guest is still to come. */
export function otherDay(latest: NightAuditPreview, shown: NightAuditPreview): string | null {
  const { businessDate, calendarDate, pendingArrivals } = latest;
  if (businessDate !== shown.businessDate || calendarDate !== shown.calendarDate) {
    return `Nothing was closed. The business date is now ${shortDate(businessDate)}, and today is ${shortDate(calendarDate)}.`;
  }
  const added = pendingArrivals.filter(({ id }) => shown.pendingArrivals.every((known) => known.id !== id));
  if (added.length === 0) return null;
  const names = added.map(({ guestName }) => guestName || 'Guest').join(', ');
  return `Nothing was closed. New among the arrivals not checked in: ${names}.`;
}

/** "POS-118 · Room 204 · ₹1,260 · Served" */
export function orderLine({ orderNumber, roomNumber, tableNumber, total, status }: UnsettledOrder): string {
  const table = tableNumber ? `Table ${tableNumber}` : 'Walk-in';
  const place = roomNumber ? `Room ${roomNumber}` : table;
  return [orderNumber, place, money(amountOf(total)), label(status)].join(' · ');
}

export function runTone(status: string): Tone {
  const tones = new Map<string, Tone>([
    ['completed', 'success'],
    ['failed', 'danger'],
    ['rolled_back', 'neutral'],
  ]);
  return tones.get(status) ?? 'warning';
}
