import { lookUp } from '@/core/domain/look-up';
import { label, minutesSince, minutesUntil } from '@/core/format/display';
import type { Tone } from '@/core/ui/tones';
import type { KdsTicket, OpenTicketStatus } from '../../core/records/orders';
import type { TicketAction } from '../../core/service/closed-values';
import { isLate, NEXT_TICKET_ACTION } from '../../core/work-queue-rules';

export function ticketTimer(ticket: KdsTicket, now: number): string {
  const left = minutesUntil(ticket.dueAt, now);
  if (left === null || ticket.status === 'ready') return `${minutesSince(ticket.createdAt, now)} min`;
  return isLate(ticket, now) ? `${Math.abs(left)} min late` : `${left} min left`;
}

const STATUS_TONE: Readonly<Record<string, Tone>> = { ready: 'success', preparing: 'warning' };
export const ticketTone = ({ status }: Pick<KdsTicket, 'status'>): Tone =>
  lookUp(STATUS_TONE, status) ?? 'info';

/** The guest reads on their phone what these two buttons say. */
const TRACKED_LABEL: Partial<Record<TicketAction, string>> = {
  start: 'Start preparing',
  ready: 'Mark ready',
};

export function nextTicketButton({
  status,
  guestTracked,
}: Pick<KdsTicket, 'status' | 'guestTracked'>): { action: TicketAction; title: string } | null {
  const next = lookUp(NEXT_TICKET_ACTION, status);
  if (!next) return null;
  return { action: next.action, title: (guestTracked && TRACKED_LABEL[next.action]) || next.label };
}

export const spokenTicket = (ticket: KdsTicket, now: number) =>
  [ticket.kotNumber, ticket.orderLabel, label(ticket.status), isLate(ticket, now) && 'late']
    .filter(Boolean)
    .join(', ');

const MOVES_FROM: Readonly<Record<TicketAction, OpenTicketStatus>> = {
  start: 'new',
  ready: 'preparing',
  bump: 'ready',
  recall: 'ready',
};

/** The ticket has left the state from which the action moves it on: there is nothing left to send. */
export const hasMoved = (
  tickets: readonly Pick<KdsTicket, 'id' | 'status'>[],
  ticketId: string,
  action: TicketAction,
) => tickets.find(({ id }) => id === ticketId)?.status !== MOVES_FROM[action];
