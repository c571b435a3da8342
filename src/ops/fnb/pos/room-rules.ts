import type { InHouseRoom } from '../../core/records/orders';

export interface ChosenRoom {
  roomUnitId: string;
  /** Who had it when it was picked. Empty for an order's own room, which is chosen from the start. */
  roomGuest: string;
}

type Rooms = readonly InHouseRoom[] | undefined;

export const guestIn = ({ guestName }: InHouseRoom): string => guestName || 'Guest';

/** One that another guest has by now counts as not chosen. */
export function chosenIn(rooms: Rooms, { roomUnitId, roomGuest }: ChosenRoom): InHouseRoom | undefined {
  const room = rooms?.find((one) => one.roomUnitId === roomUnitId);
  return room && (!roomGuest || guestIn(room) === roomGuest) ? room : undefined;
}

/** Why nothing goes to the room that was picked. */
export function guestObjection(rooms: Rooms, chosen: ChosenRoom): string | null {
  const { roomUnitId, roomGuest } = chosen;
  if (!rooms || !roomGuest || chosenIn(rooms, chosen)) return null;
  const room = rooms.find((one) => one.roomUnitId === roomUnitId);
  const change = room
    ? `Room ${room.roomNumber} is ${guestIn(room)}’s now, not ${roomGuest}’s`
    : `${roomGuest} is not in that room any more`;
  return `${change}. Choose the guest’s room.`;
}
