import { PERMS } from '@/core/domain/operations/ops-permissions';
import { label } from '@/core/format/display';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { useOpenProperty } from '../../core/ops-provider';
import type { AvailableRoom } from '../../core/records/stay';
import { freeRoomsQuery } from './desk-queries';
import { RoomTiles } from './room-tiles';
import { noRoomAdvice, offeredRooms } from './stay-rules';

interface RoomPickerProps {
  stayId: string;
  chosenId: string;
  onChoose: (room: AvailableRoom) => void;
}

/** The free rooms that a stay could have. */
export function RoomPicker({ stayId, chosenId, onChoose }: RoomPickerProps) {
  const open = useOpenProperty();
  const rooms = useCurrentQuery(freeRoomsQuery(open, stayId));
  return (
    <Loaded query={rooms} failed="Could not load rooms" loading="Finding free rooms…">
      {(free) => {
        const mayOverride = open.can(PERMS.FRONTDESK_OVERRIDE);
        const offered = offeredRooms(free, mayOverride);
        if (offered.length === 0) {
          return <Notice title="No free room of this type" message={noRoomAdvice(mayOverride)} />;
        }
        return (
          <RoomTiles
            name="Free rooms"
            rooms={offered}
            chosenId={chosenId}
            spokenLabel={({ number, housekeepingStatus, isUpgrade }) =>
              `Room ${number}, ${label(housekeepingStatus)}${isUpgrade ? ', upgrade' : ''}`
            }
            onChoose={onChoose}
          />
        );
      }}
    </Loaded>
  );
}
