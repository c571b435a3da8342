import type { KdsTicket } from '../../core/records/orders';
import { hasMoved, nextTicketButton, spokenTicket, ticketTimer } from './ticket-rules';

const now = Date.parse('2026-01-11T12:00:00Z');
const ticket: KdsTicket = {
  id: 't1',
  kotNumber: 'KOT-7',
  orderLabel: 'Table 4',
  status: 'new',
  channel: 'dine_in',
  station: null,
  guestTracked: false,
  orderNotes: null,
  dueAt: '2026-01-11T12:08:00Z',
  createdAt: '2026-01-11T11:45:00Z',
  items: [],
};

test.each<[text: string, changes: Partial<KdsTicket>]>([
  ['8 min left', {}],
  ['5 min late', { dueAt: '2026-01-11T11:55:00Z' }],
  ['15 min', { dueAt: '2026-01-11T11:55:00Z', status: 'ready' }],
  ['15 min', { dueAt: null }],
])('a ticket shows "%s"', (text, changes) => {
  expect(ticketTimer({ ...ticket, ...changes }, now)).toBe(text);
});

test('a screen reader says that a ticket is late, and a guest-tracked one has its own words', () => {
  expect(spokenTicket({ ...ticket, dueAt: '2026-01-11T11:55:00Z' }, now)).toBe('KOT-7, Table 4, New, late');
  const titles = ['new', 'preparing', 'ready', 'bumped'].map((status) =>
    [false, true].map((guestTracked) => nextTicketButton({ status, guestTracked })?.title),
  );
  expect(titles).toEqual([
    ['Start', 'Start preparing'],
    ['Ready', 'Mark ready'],
    ['Bump', 'Bump'],
    [undefined, undefined],
  ]);
});

test('a move is done once the ticket stands where it was to go, not when it has only gone', () => {
  expect(hasMoved([ticket], 't1', 'start')).toBe(false);
  expect(hasMoved([{ ...ticket, status: 'preparing' }], 't1', 'start')).toBe(true);
  expect(hasMoved([{ ...ticket, status: 'ready' }], 't1', 'recall')).toBe(false);
  expect(hasMoved([], 't1', 'ready')).toBe(false);
  expect(hasMoved([], 't1', 'bump')).toBe(true);
});
