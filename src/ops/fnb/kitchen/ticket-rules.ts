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

type Shown = readonly Pick<KdsTicket, 'id' | 'status'>[];
const statusIn = (tickets: Shown, ticketId: string) => tickets.find(({ id }) => id === ticketId)?.status;

export const canMove = (tickets: Shown, ticketId: string, action: TicketAction) =>
  statusIn(tickets, ticketId) === MOVES_FROM[action];

/** Whether a ticket has come where the action takes it, or further. One that was voided has not, but is gone too. */
export function hasMoved(tickets: Shown, ticketId: string, action: TicketAction): boolean {
  const status = statusIn(tickets, ticketId);
  switch (action) {
    case 'start':
      return status === 'preparing' || status === 'ready';
    case 'ready':
      return status === 'ready';
    case 'bump':
      return status === undefined;
    case 'recall':
      return status === 'preparing';
  }
}
