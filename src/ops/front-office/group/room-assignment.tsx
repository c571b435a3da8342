import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { label } from '@/core/format/display';
import { asShown } from '@/core/query/agreed';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { TONE_COLORS } from '@/core/ui/tones';
import type { RecordWrite } from '@/core/write/use-record-writes';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { Stay } from '../../core/records/stay';
import { otherRoom } from '../desk/check-in-rules';
import { freeRoomsQuery, stayQuery } from '../desk/desk-queries';
import { RoomTiles } from '../desk/room-tiles';
import { noRoomAdvice, offeredRooms } from '../desk/stay-rules';

interface RoomAssignmentProps {
  stay: Stay;
  assignedId: string | undefined;
  write: RecordWrite<Stay[]>;
  onAssigned: (roomUnitId: string) => void;
}

/** The room chooser of an arriving stay that has none yet. */
export function RoomAssignment({ stay, assignedId, write, onAssigned }: RoomAssignmentProps) {
  const open = useOpenProperty();
  const { id: stayId } = stay;
  const rooms = useCurrentQuery(freeRoomsQuery(open, stayId));
  const alone = useCurrentQuery({ ...stayQuery(open, stayId), enabled: false });
  const [chosenId, setChosenId] = useState<string | null>(null);

  function assign(roomUnitId: string) {
    write.run(() => opsService.assignRoom(open.propertyId, stayId, roomUnitId), {
      // The rest of the group need not be read for it.
      check: asShown({ ...alone, data: stay }, otherRoom),
      isDone: (stays) => stays.some((one) => one.id === stayId && one.roomUnitId === roomUnitId),
      onDone: () => onAssigned(roomUnitId),
    });
  }

  return (
    <>
      <Text style={[opsStyles.line, styles.needed]}>
        Physical room assignment is required before check-in.
      </Text>
      <Loaded query={rooms} failed="Could not load available rooms" loading="Finding available rooms…">
        {(free) => {
          const mayOverride = open.can(PERMS.FRONTDESK_OVERRIDE);
          const offered = offeredRooms(free, mayOverride);
          if (offered.length === 0) {
            return (
              <Notice
                title="No available rooms"
                message={`No free room is currently available in this category. ${noRoomAdvice(mayOverride)}`}
              />
            );
          }
          return (
            <RoomTiles
              name="Available rooms"
              rooms={offered}
              chosenId={chosenId ?? assignedId}
              spokenLabel={({ number, housekeepingStatus }) =>
                `Select room ${number}, ${label(housekeepingStatus)}`
              }
              onChoose={({ id }) => setChosenId(id)}
            />
          );
        }}
      </Loaded>
      {!!write.failure && <Notice tone="danger" title="Room assignment failed" message={write.failure} />}
      <Button
        title="Assign selected room"
        variant="secondary"
        size="sm"
        disabled={!chosenId || write.isBusy}
        loading={write.isSending}
        onPress={() => chosenId && assign(chosenId)}
      />
    </>
  );
}

const styles = StyleSheet.create({ needed: { color: TONE_COLORS.danger.text, marginBottom: 8 } });
