import { useQuery } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { apiStatus } from '@/core/api/api-error';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { RoomCategory } from '@/core/domain/hotels/hotel';
import { roomsService } from '@/core/domain/hotels/rooms-service';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { backOrAreaHome } from '@/core/navigation/back';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { RoomFields } from '@/properties/rooms/room-fields';
import {
  currencyObjection,
  editedRoomPayload,
  formOfRoom,
  keptTexts,
} from '@/properties/rooms/room-form-rules';
import { refreshRooms, roomListQuery, roomQuery } from '@/properties/rooms/room-queries';

export default function EditRoomScreen() {
  const router = useRouter();
  const { id, hotelId } = useRouteTexts();
  const room = useCurrentQuery(roomQuery(id));
  const [isDeleted, setIsDeleted] = useState(false);
  const openPhotos = () =>
    router.navigate({
      pathname: '/(hotelier)/rooms/images',
      params: { roomId: id, hotelId: hotelId ?? room.data?.hotelId },
    });

  return (
    <OpsScreen
      title={room.data ? `Edit ${room.data.roomType}` : 'Edit Room Category'}
      subtitle="Modify specifications & capacity"
      rightAction={
        room.data && (
          <Button
            title={`Photos (${room.data.imageUrls.length})`}
            variant="outline"
            size="sm"
            disabled={isDeleted}
            onPress={openPhotos}
          />
        )
      }
    >
      {/* Once deleted it can't be read again, which is no failure. */}
      <Loaded query={room} failed="Could not load this room category" afresh quiet={isDeleted}>
        {(data) => (
          <RoomEditor
            query={room}
            room={data}
            hotelId={data.hotelId ?? hotelId}
            isDeleted={isDeleted}
            onDeleted={() => setIsDeleted(true)}
          />
        )}
      </Loaded>
    </OpsScreen>
  );
}

interface RoomEditorProps {
  query: Reading<RoomCategory>;
  room: RoomCategory;
  hotelId: string | undefined;
  isDeleted: boolean;
  onDeleted: () => void;
}

function RoomEditor({ query, room, hotelId, isDeleted, onDeleted }: RoomEditorProps) {
  const router = useRouter();
  const refresh = () => refreshRooms(hotelId, room.id);
  const leave = [{ text: 'OK', onPress: () => backOrAreaHome(router) }];

  const form = useRecordForm(query, room, formOfRoom, editedRoomPayload, {
    failed: (failure) => readableError(failure, 'Failed to update room category'),
    refresh,
    objection: (latest, shown): string | null => currencyObjection(form.edited, latest, shown),
    onDone(saved?: RoomCategory | null) {
      const kept = saved ? keptTexts(form.edited, saved) : [];
      if (kept.length === 0) showAlert('Saved', 'Room category updated successfully.', leave);
      else {
        showAlert(
          'Saved, but not everything',
          `The following could not be removed and is still there: ${kept.join(', ')}.`,
        );
      }
    },
  });

  // Read only after a lost answer: the list tells whether the category is gone.
  const rooms = useQuery({ ...roomListQuery('hotelier', hotelId), enabled: false });
  const deletion = useRecordWrites(rooms, refresh)(room.id);
  useStayWhile(deletion.isSending);
  const confirmDelete = () =>
    deletion.run(() => roomsService.delete(room.id).catch(unlessGone), {
      question: {
        title: 'Delete Room Category',
        message: 'Are you sure you want to delete this room type? Existing reservations will be preserved.',
        confirmLabel: 'Delete',
        destructive: true,
      },
      failed: (failure) => readableError(failure, 'Failed to delete room category'),
      onFailed: (reason) => showAlert('Error', reason),
      isDone: (now) => !now.some(({ id }) => id === room.id),
      onDone() {
        onDeleted();
        showAlert('Deleted', 'Room category has been deleted.', leave);
      },
    });

  return (
    <>
      <RoomFields form={form} hotelId={hotelId} />
      <SubmitButton
        atFoot
        form={form}
        title="Save Changes"
        disabled={deletion.isBusy || isDeleted}
        onPress={() => form.send((body) => roomsService.update(room.id, body))}
      />
      <WriteNotice write={{ ...deletion, failure: null }} />
      <Button
        title="Delete Room Category"
        variant="dangerOutline"
        loading={deletion.isRunning()}
        disabled={form.isLocked || isDeleted || deletion.isOutdated}
        onPress={confirmDelete}
        style={styles.delete}
      />
    </>
  );
}

function unlessGone(failure: unknown) {
  if (apiStatus(failure) !== 404) throw failure;
}

const styles = StyleSheet.create({
  delete: { marginTop: 12 },
});
