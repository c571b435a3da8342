import type { HousekeepingBoard, HousekeepingRoom } from '../../core/records/housekeeping';
import type { HousekeepingStatus } from '../../core/records/room';

const FINISHED = ['done', 'verified', 'cancelled'];

/** The first thing that is still to be done in the room. */
export function openTask({ tasks }: Pick<HousekeepingRoom, 'tasks'>) {
  return tasks.find(({ status }) => !FINISHED.includes(status));
}

/** The board with a state that has just been saved. Its counts follow with the next reading. */
export function withStatus(
  board: HousekeepingBoard,
  roomId: string,
  housekeepingStatus: HousekeepingStatus,
): HousekeepingBoard {
  const rooms = board.rooms.map((room) => (room.id === roomId ? { ...room, housekeepingStatus } : room));
  return { ...board, rooms };
}

/** One line for each reason, with the rooms it kept from being saved: "Rooms 101, 104: Network error." */
export function failureLines(failures: readonly { number: string; failure: string }[]): string[] {
  const reasons = [...new Set(failures.map(({ failure }) => failure))];
  return reasons.map((reason) => {
    const numbers = failures.filter(({ failure }) => failure === reason).map(({ number }) => number);
    return `${numbers.length === 1 ? 'Room' : 'Rooms'} ${numbers.join(', ')}: ${reason}`;
  });
}
