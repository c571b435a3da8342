import { useAgreed, type Check } from '@/core/query/agreed';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { useOpenProperty } from '../../core/ops-provider';
import type { InHouseRoom } from '../../core/records/orders';
import { roomsInHouseQuery } from './pos-queries';
import { chosenIn, guestIn, guestObjection, type ChosenRoom } from './room-rules';

/** The rooms with guests in them, read while they are offered and again when the last step before a press opens. */
export function useRoomsInHouse(isOffered: boolean, isLastStep = true) {
  const rooms = useCurrentQuery({ ...roomsInHouseQuery(useOpenProperty()), enabled: isOffered });
  const agreed = useAgreed(rooms, isOffered && isLastStep);
  return {
    rooms,
    /** That the guest whom the user sees in the chosen room is still there. */
    sameGuest(chosen: ChosenRoom): Check<InHouseRoom[]> {
      const room = chosenIn(rooms.data, chosen);
      const seen = { ...chosen, roomGuest: room ? guestIn(room) : chosen.roomGuest };
      return agreed((latest) => guestObjection(latest, seen));
    },
    /** Whether somebody else has the room by now, or nobody. */
    hasLeft: async (chosen: ChosenRoom) => !!guestObjection((await rooms.refetch()).data, chosen),
  };
}
