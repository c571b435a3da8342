import { useState, type ReactElement } from 'react';
import { StyleSheet, Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { LoadedList } from '@/core/query/loaded-list';
import { together } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { Section } from '@/core/ui/cards/section';
import { LoadError } from '@/core/ui/screen/load-error';
import { THEME } from '@/core/ui/theme';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import type { RoomBlock, RoomUnit } from '@/ops/core/records/room';
import { useRefreshProperty } from '@/ops/core/use-refresh-property';
import { AddRoomsSheet } from '@/ops/front-office/rooms/add-rooms-sheet';
import { BlockSheet } from '@/ops/front-office/rooms/block-sheet';
import { EditRoomSheet } from '@/ops/front-office/rooms/edit-room-sheet';
import { activeBlocksQuery, roomTypesQuery, roomUnitsQuery } from '@/ops/front-office/rooms/room-queries';
import { RoomUnitCard } from '@/ops/front-office/rooms/room-unit-card';
import { groupUnits, roomsAbilities, type RoomUnitGroup } from '@/ops/front-office/rooms/room-unit-rules';

type OpenSheet = { kind: 'add' } | { kind: 'edit' | 'block'; room: RoomUnit };

export default function RoomsScreen() {
  return (
    <OpsGate screen="rooms">
      <RoomsSetup />
    </OpsGate>
  );
}

function RoomsSetup() {
  const open = useOpenProperty();
  const abilities = roomsAbilities(open.scope);
  const types = useCurrentQuery(roomTypesQuery(open));
  const units = useCurrentQuery(roomUnitsQuery(open));
  const blocks = useCurrentQuery({ ...activeBlocksQuery(open), enabled: abilities.blocksVisible });
  const rooms = together(types, units);
  const writeTo = useRecordWrites(blocks, useRefreshProperty());
  const [sheet, setSheet] = useState<OpenSheet | null>(null);
  const close = () => setSheet(null);

  function release(room: RoomUnit, block: RoomBlock) {
    writeTo(block.id).run(() => opsService.releaseBlock(open.propertyId, block.id), {
      question: {
        title: `Put room ${room.number} back in service?`,
        message: 'It can be assigned and sold again.',
        confirmLabel: 'Release',
      },
      isDone: (now) => now.every(({ id }) => id !== block.id),
      onFailed: (failure) => showAlert('Could not release the room', failure),
    });
  }

  function roomCard(room: RoomUnit): ReactElement {
    const block = blocks.data?.find(({ roomUnitId }) => roomUnitId === room.id);
    const mayBlock = abilities.block && blocks.data && !block && room.isActive;
    return (
      <RoomUnitCard
        unit={room}
        block={block}
        isReleasing={!!block && writeTo(block.id).isBusy}
        onEdit={abilities.manage ? () => setSheet({ kind: 'edit', room }) : undefined}
        onBlock={mayBlock ? () => setSheet({ kind: 'block', room }) : undefined}
        onRelease={block && abilities.block ? () => release(room, block) : undefined}
      />
    );
  }

  // Each room type is followed by its rooms.
  const items = groupUnits(types.data ?? [], units.data ?? []).flatMap((group) => [
    { id: group.category.id, card: () => <RoomTypeHead group={group} /> },
    ...group.units.map((room) => ({ id: room.id, card: () => roomCard(room) })),
  ]);

  return (
    <>
      <LoadedList
        query={rooms}
        failed="Could not load rooms"
        title="Rooms setup"
        subtitle="Room numbers per room type"
        rightAction={
          abilities.manage &&
          !!types.data?.length && <Button title="+ Add" size="sm" onPress={() => setSheet({ kind: 'add' })} />
        }
        notice={
          // On a bad line both fail, and one notice says so.
          !!rooms.data &&
          !rooms.isError &&
          blocks.isError && (
            <LoadError
              title="Could not load what is out of order"
              error={blocks.error}
              onRetry={blocks.refetch}
            />
          )
        }
        {...usePull(rooms.refetch, blocks.refetch)}
        items={rooms.data && items}
        keyOf={({ id }) => id}
        renderItem={({ card }) => card()}
        empty={
          <Notice
            title="No room types yet"
            message="Create room types under Room Management first, then give each physical room its number here."
          />
        }
      />
      {sheet?.kind === 'add' && <AddRoomsSheet types={types.data ?? []} onClose={close} />}
      {sheet?.kind === 'edit' && <EditRoomSheet room={sheet.room} types={types.data ?? []} onClose={close} />}
      {sheet?.kind === 'block' && <BlockSheet room={sheet.room} onClose={close} />}
    </>
  );
}

function RoomTypeHead({ group: { category, units, mismatch } }: { group: RoomUnitGroup }) {
  const { name } = category;
  const numbered = category.roomUnits ?? 0;
  const sold = category.inventoryRooms ?? 0;
  return (
    <Section
      title={`${name} · ${numbered} numbered / ${sold} sold`}
      right={mismatch && <Pill text="Check count" tone="warning" />}
      style={styles.type}
    >
      {mismatch && (
        <Text style={styles.text}>
          The booking engine sells {sold} rooms of this type but {numbered} are numbered. Make them match so
          every booking can get a room.
        </Text>
      )}
      {units.length === 0 && <Text style={styles.text}>No room numbers yet.</Text>}
    </Section>
  );
}

const styles = StyleSheet.create({
  type: { marginTop: THEME.spacing.sm, marginBottom: 0 },
  text: { fontSize: 14, lineHeight: 20, marginBottom: THEME.spacing.sm, color: THEME.colors.textSecondary },
});
