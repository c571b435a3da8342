import { paiseOf } from '@/core/domain/amount';
import { guestBalance, label, money, shortDate } from '@/core/format/display';
import { counted, unbroken } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';
import type { Stay, StayStatus } from '../../core/records/stay';

interface PillText {
  text: string;
  tone: Tone;
}

const STATUS_TONES: Record<StayStatus, Tone> = {
  reserved: 'info',
  checked_in: 'success',
  checked_out: 'neutral',
  cancelled: 'danger',
  no_show: 'warning',
};

export const boardTone = (status: StayStatus): Tone => STATUS_TONES[status] ?? 'neutral';

const isOverdue = ({ status, departureDate }: Stay, businessDate: string) =>
  status === 'checked_in' && departureDate < businessDate;

const isLeaving = ({ status, checkoutRequestedAt }: Stay) => status === 'checked_in' && !!checkoutRequestedAt;

/** The bar that makes a guest who needs the desk now stand out. */
export function stayEdge(stay: Stay, businessDate: string): Tone | undefined {
  if (isOverdue(stay, businessDate)) return 'danger';
  return isLeaving(stay) ? 'warning' : undefined;
}

/** What the desk should see of a stay, in this order. */
export function stayPills(stay: Stay, businessDate: string): PillText[] {
  const { status, booking, room, folios, openGuestRequests, alerts } = stay;
  const requests = openGuestRequests ?? 0;
  const owed = status === 'checked_in' ? guestBalance(folios) : 0;
  const isDue = status === 'reserved' && paiseOf(booking?.bookingBalance) > 0;
  const state = room?.housekeepingStatus;
  const pills: (PillText | false | undefined)[] = [
    { text: label(status), tone: boardTone(status) },
    booking?.isAgentBooking && { text: 'Agent', tone: 'accent' },
    state
      ? { text: label(state), tone: state === 'dirty' ? 'warning' : 'success' }
      : { text: 'No room', tone: 'warning' },
    isDue && { text: `Due ${money(booking?.bookingBalance, booking?.currency)}`, tone: 'warning' },
    owed > 0 && { text: `Owes ${money(owed, booking?.currency)}`, tone: 'danger' },
    isOverdue(stay, businessDate) && { text: 'Overdue', tone: 'danger' },
    isLeaving(stay) && { text: 'Checking out', tone: 'warning' },
    requests > 0 && { text: counted(requests, 'guest request'), tone: 'accent' },
    alerts.length > 0 && { text: alerts.at(-1) ?? '', tone: 'warning' },
  ];
  return pills.filter((pill) => !!pill);
}

/** "TLV-1042 · Courtyard Room · 12 Jan → 14 Jan · 2A 1C" */
export function stayCaption(stay: Stay): string {
  const party = `${stay.adults ?? 0}A${stay.children ? ` ${stay.children}C` : ''}`;
  // Dates and party stay on one line.
  const when = unbroken(`${stayNights(stay)} · ${party}`);
  return `${stay.booking?.reference || '—'} · ${stay.categoryName} · ${when}`;
}

export const stayNights = ({ arrivalDate, departureDate }: Stay): string =>
  `${shortDate(arrivalDate)} → ${shortDate(departureDate)}`;

/** The rooms of each booking together, in the order of the list. */
export function byBooking(stays: readonly Stay[]): Stay[][] {
  const groups = new Map<string, Stay[]>();
  for (const stay of stays) {
    const key = stay.bookingId || stay.id;
    groups.set(key, [...(groups.get(key) ?? []), stay]);
  }
  return [...groups.values()];
}
