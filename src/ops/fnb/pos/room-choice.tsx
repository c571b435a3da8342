import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { Notice } from '@/core/ui/cards/notice';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import type { InHouseRoom } from '../../core/records/orders';
import { chosenIn, guestIn, type ChosenRoom } from './room-rules';

interface RoomChoiceProps {
  rooms: Reading<InHouseRoom[]>;
  value: ChosenRoom;
  onChange: (chosen: ChosenRoom) => void;
  disabled: boolean;
  /** What else can be done when nobody is in house. */
  otherwise?: string;
}

export function RoomChoice({ rooms, value, onChange, disabled, otherwise }: RoomChoiceProps) {
  return (
    <Loaded query={rooms} failed="Could not load rooms">
      {(inHouse) =>
        inHouse.length > 0 ? (
          <RadioChips
            label="In-house room"
            options={inHouse.map((room) => ({
              value: room.roomUnitId,
              label: `${room.roomNumber} · ${guestIn(room)}`,
            }))}
            value={chosenIn(inHouse, value)?.roomUnitId}
            disabled={disabled}
            onChange={(roomUnitId) => {
              const room = inHouse.find((one) => one.roomUnitId === roomUnitId);
              if (room) onChange({ roomUnitId, roomGuest: guestIn(room) });
            }}
          />
        ) : (
          <Notice title="No guests are checked in" message={otherwise} />
        )
      }
    </Loaded>
  );
}
