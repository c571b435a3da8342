import { useQueryClient } from '@tanstack/react-query';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { useOpenProperty } from '../../core/ops-provider';
import type { InHouseRoom } from '../../core/records/orders';
import { roomsInHouseQuery } from './pos-queries';

interface RoomChoiceProps {
  value: string;
  onChange: (roomUnitId: string) => void;
  disabled: boolean;
  /** What else can be done when nobody is in house. */
  otherwise?: string;
}

/** The rooms with guests in them, read anew each time they are shown. */
export function RoomChoice({ value, onChange, disabled, otherwise }: RoomChoiceProps) {
  const rooms = useCurrentQuery(roomsInHouseQuery(useOpenProperty()));
  return (
    <Loaded query={rooms} failed="Could not load rooms">
      {(inHouse) =>
        inHouse.length > 0 ? (
          <RadioChips
            label="In-house room"
            options={inHouse.map(({ roomUnitId, roomNumber, guestName }) => ({
              value: roomUnitId,
              label: `${roomNumber} · ${guestName || 'Guest'}`,
            }))}
            value={value}
            disabled={disabled}
            onChange={onChange}
          />
        ) : (
          <Notice title="No guests are checked in" message={otherwise} />
        )
      }
    </Loaded>
  );
}

/** The chosen room as `RoomChoice` shows it; one that it doesn't show counts as not chosen. */
export function useShownRoom(): (roomUnitId: string) => InHouseRoom | undefined {
  const queryClient = useQueryClient();
  const { queryKey } = roomsInHouseQuery(useOpenProperty());
  return (chosen) => queryClient.getQueryData(queryKey)?.find(({ roomUnitId }) => roomUnitId === chosen);
}
