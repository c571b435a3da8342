import type { KdsTicket } from '../records/orders';
import { lagNotice, outstandingOn, ticketCounts } from './home-rules';

test('a business date behind the calendar says what to do about it', () => {
  const day = { businessDate: '2026-12-24' };
  expect(lagNotice(day, true)).toBeNull();
  expect(lagNotice({ ...day, businessDaysBehind: 0 }, true)).toBeNull();
  expect(lagNotice({ ...day, calendarDate: '2026-12-25', businessDaysBehind: 1 }, true)).toEqual({
    title: 'Business date is 1 day behind',
    message:
      "It is 24 Dec, but today is 25 Dec. Today's arrivals can't be checked in until it catches up. " +
      'Run the night audit 1 time (each run closes one day).',
  });
  expect(lagNotice({ ...day, businessDaysBehind: 3 }, true)?.message).toMatch(
    /^It is 24 Dec\. .* 3 times \(/,
  );
  expect(lagNotice({ ...day, businessDaysBehind: 3 }, false)?.message).toMatch(
    /Ask a manager to run the night audit\.$/,
  );
});

test('a ticket is late by the server’s clock, from half a minute on, while the kitchen has it', () => {
  const ticket = (status: string, dueAt: string | null) => ({ status, dueAt }) as KdsTicket;
  const counts = ticketCounts({
    serverTime: '2026-12-24T12:00:00Z',
    tickets: [
      ticket('new', '2026-12-24T11:59:30Z'),
      ticket('new', '2026-12-24T11:59:29Z'),
      ticket('preparing', '2026-12-24T11:00:00Z'),
      ticket('preparing', null),
      ticket('ready', '2026-12-24T11:00:00Z'),
      ticket('served', '2026-12-24T11:00:00Z'),
    ],
  });
  expect(counts).toEqual({ new: 2, preparing: 2, ready: 1, late: 2 });
});

test('a credit on one folio pays no other', () => {
  expect(outstandingOn([{ balance: '1200.50' }, { balance: -400 }, { balance: 'none' }])).toBe(1200.5);
});
