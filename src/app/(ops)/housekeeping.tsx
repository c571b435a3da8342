import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { label } from '@/core/format/display';
import { asShown } from '@/core/query/agreed';
import { LoadedList } from '@/core/query/loaded-list';
import { useLiveQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { NoRoomNumbers } from '@/ops/core/first-steps';
import { LastSaved } from '@/ops/core/last-saved';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { housekeepingBoardQuery } from '@/ops/core/ops-queries';
import { opsService } from '@/ops/core/ops-service';
import type { HousekeepingRoom } from '@/ops/core/records/housekeeping';
import type { HousekeepingStatus } from '@/ops/core/records/room';
import { useRefreshProperty } from '@/ops/core/use-refresh-property';
import {
  cleaningOrder,
  filterRooms,
  HK_FILTERS,
  hkTargets,
  type HkFilter,
} from '@/ops/core/work-queue-rules';
import { tabCount } from '@/ops/front-office/board/tab-count';
import { failureLines, withStatus } from '@/ops/front-office/housekeeping/board-rules';
import { RoomCard } from '@/ops/front-office/housekeeping/room-card';

export default function HousekeepingScreen() {
  return (
    <OpsGate screen="housekeeping">
      <Housekeeping />
    </OpsGate>
  );
}

function Housekeeping() {
  const open = useOpenProperty();
  const { propertyId, property, can } = open;
  const refresh = useRefreshProperty();
  const queryClient = useQueryClient();
  const query = housekeepingBoardQuery(open);
  const board = useLiveQuery(query, 20);
  const writeTo = useRecordWrites(board, refresh);
  const [filter, setFilter] = useState<HkFilter>('all');
  const [lastSaved, setLastSaved] = useState<string | null>(null);

  const rooms = board.data?.rooms ?? [];
  const shown = cleaningOrder(filterRooms(rooms, filter));
  const isResting = useJustChanged(shown.map(({ id, housekeepingStatus }) => [id, housekeepingStatus]));

  const failures = rooms.flatMap(({ id, number }) => {
    const { failure } = writeTo(id);
    return failure ? [{ number, failure }] : [];
  });

  function mark({ id, number, housekeepingStatus }: HousekeepingRoom, status: HousekeepingStatus) {
    const send = async () => {
      await opsService.setHousekeepingStatus(propertyId, id, status);
      queryClient.setQueryData(query.queryKey, (now) => now && withStatus(now, id, status));
      void refresh();
    };
    // Its guest may have left since: nobody gets a used room because it was clean this morning.
    const stillClean = asShown(board, (latest) =>
      latest.rooms.some((room) => room.id === id && room.housekeepingStatus === 'dirty')
        ? 'Not marked: the room is dirty now.'
        : null,
    );
    writeTo(id).run(send, {
      check: status === 'inspected' && housekeepingStatus === 'clean' ? stillClean : null,
      failed: 'Could not update the room',
      isStored: true,
      isDone: (now) => now.rooms.some((room) => room.id === id && room.housekeepingStatus === status),
      onDone: () => setLastSaved(`Room ${number}: ${label(status)}`),
    });
  }

  return (
    <LoadedList
      query={board}
      failed="Could not load the board"
      title="Housekeeping"
      subtitle={property.name}
      top={
        <Segmented
          options={HK_FILTERS.map((value) => ({
            value,
            label: value === 'all' ? 'All' : `${label(value)}${tabCount(board, board.data?.summary[value])}`,
          }))}
          value={filter}
          onChange={setFilter}
        />
      }
      notice={failures.length > 0 && <Notice tone="danger" title={failureLines(failures).join('\n')} />}
      footer={!!lastSaved && <LastSaved>{lastSaved}</LastSaved>}
      columnWidth={320}
      items={shown}
      listKey={filter}
      keyOf={({ id }) => id}
      empty={rooms.length === 0 ? <NoRoomNumbers /> : <Notice title="No rooms match" />}
      renderItem={(room) => {
        const write = writeTo(room.id);
        const targets = can(PERMS.HOUSEKEEPING_UPDATE) ? hkTargets(room) : [];
        return (
          <RoomCard room={room}>
            <WriteNotice write={{ ...write, failure: null }} />
            {targets.length > 0 && (
              <View style={styles.buttons}>
                {targets.map((status) => (
                  <Button
                    key={status}
                    title={`Mark ${status}`}
                    accessibilityLabel={`Mark ${status}, room ${room.number}`}
                    variant={status === 'dirty' ? 'secondary' : 'accent'}
                    loading={write.isRunning()}
                    disabled={isResting || write.isOutdated}
                    style={styles.button}
                    textStyle={styles.buttonText}
                    onPress={() => mark(room, status)}
                  />
                ))}
              </View>
            )}
          </RoomCard>
        );
      }}
    />
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 20, marginTop: 4 },
  button: { flex: 1, minHeight: 56, paddingHorizontal: 6 },
  buttonText: { fontSize: 16 },
});
