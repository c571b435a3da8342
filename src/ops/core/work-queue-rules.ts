import { lookUp } from '@/core/domain/look-up';
import { canAny, PERMS, type OpsScope } from '@/core/domain/operations/ops-permissions';
import { instantOf } from '@/core/format/calendar';
import { byText } from '@/core/format/words';
import type { HousekeepingRoom, Occupancy } from './records/housekeeping';
import type { KdsTicket, OpenTicketStatus } from './records/orders';
import type { HousekeepingStatus } from './records/room';
import type { OpsTask } from './records/task';
import type { TaskAction, TicketAction } from './service/closed-values';

// What rooms, tasks and kitchen tickets come first, and what can be done with each next.

export const HK_FILTERS = ['all', 'dirty', 'clean', 'inspected', 'occupied', 'vacant', 'blocked'] as const;
export type HkFilter = (typeof HK_FILTERS)[number];

type RoomState = Pick<HousekeepingRoom, 'housekeepingStatus' | 'occupancy'>;

export function filterRooms<Room extends RoomState>(rooms: readonly Room[], filter: HkFilter): Room[] {
  return rooms.filter(
    (room) => filter === 'all' || room.housekeepingStatus === filter || room.occupancy === filter,
  );
}

function cleaningRank(room: RoomState & Pick<HousekeepingRoom, 'arrivalToday'>): number {
  if (room.occupancy === 'blocked') return 5;
  if (room.housekeepingStatus !== 'dirty') return room.housekeepingStatus === 'clean' ? 3 : 4;
  if (room.arrivalToday) return 0;
  return room.occupancy === 'vacant' ? 1 : 2;
}

/** What guests wait for first, then by room number, "2" before "10". */
export function cleaningOrder<Room extends Parameters<typeof cleaningRank>[0] & { number: string }>(
  rooms: readonly Room[],
): Room[] {
  return [...rooms].sort((a, b) => cleaningRank(a) - cleaningRank(b) || byText(a.number, b.number));
}

/** What a room's state can be set to. */
export function hkTargets(room: { housekeepingStatus: HousekeepingStatus; occupancy: Occupancy }) {
  const all: HousekeepingStatus[] = ['dirty', 'clean', 'inspected'];
  return room.occupancy === 'blocked' ? [] : all.filter((status) => status !== room.housekeepingStatus);
}

export function taskButtons(task: Pick<OpsTask, 'status'>, scope: OpsScope | null | undefined): TaskAction[] {
  const works = canAny(scope, PERMS.TASKS_WORK, PERMS.TASKS_MANAGE);
  const checks = canAny(scope, PERMS.TASKS_MANAGE, PERMS.HOUSEKEEPING_UPDATE);
  if (task.status === 'open' && works) return ['start', 'complete'];
  if (task.status === 'in_progress' && works) return ['complete'];
  return task.status === 'done' && checks ? ['verify'] : [];
}

export const NEXT_TICKET_ACTION: Readonly<Record<OpenTicketStatus, { action: TicketAction; label: string }>> =
  {
    new: { action: 'start', label: 'Start' },
    preparing: { action: 'ready', label: 'Ready' },
    ready: { action: 'bump', label: 'Bump' },
  };

const STATUS_RANK: Readonly<Record<OpenTicketStatus, number>> = { preparing: 0, new: 1, ready: 2 };

/** A ticket that is ready is never late, however long it waits. */
export function isLate(ticket: Pick<KdsTicket, 'status' | 'dueAt'>, now: number): boolean {
  const due = instantOf(ticket.dueAt ?? '');
  return ticket.status !== 'ready' && due !== null && due < now;
}

/** The tickets still to be worked on: late ones first, then what is being prepared, the oldest first. */
export function kitchenQueue<Ticket extends Pick<KdsTicket, 'status' | 'dueAt' | 'createdAt'>>(
  tickets: readonly Ticket[],
  now: number,
): Ticket[] {
  return tickets
    .flatMap((ticket) => {
      const rank = lookUp(STATUS_RANK, ticket.status);
      if (rank === undefined) return [];
      return [{ ticket, rank, late: isLate(ticket, now), created: instantOf(ticket.createdAt) ?? 0 }];
    })
    .sort((a, b) => Number(b.late) - Number(a.late) || a.rank - b.rank || a.created - b.created)
    .map(({ ticket }) => ticket);
}
