import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { showAlert } from '@/core/device/alert';
import type { RoomCategory } from '@/core/domain/hotels/hotel';
import { roomsService } from '@/core/domain/hotels/rooms-service';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { apiStatus, isUnanswered } from '@/core/format/api-error';
import { readableError } from '@/core/format/readable-error';
import { backOrAreaHome } from '@/core/navigation/back';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { useSingleTask } from '@/core/ui/use-single-task';
import { RoomFields } from '@/properties/rooms/room-fields';
import { editedRoomPayload, formOfRoom, keptTexts } from '@/properties/rooms/room-form-rules';
import { refreshRooms, roomQuery } from '@/properties/rooms/room-queries';

export default function EditRoomScreen() {
  const router = useRouter();
  const { id, hotelId } = useRouteTexts();
  const room = useCurrentQuery(roomQuery(id));
  const [isDeleted, setIsDeleted] = useState(false);
  const openPhotos = () =>
    router.push({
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
            title={`Photos (${room.data.imageUrls?.length ?? 0})`}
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
  const whenInFront = useWhenInFront();
  const deletion = useSingleTask();
  useStayWhile(deletion.isRunning);
  const refresh = () => refreshRooms(hotelId, room.id);
  const leave = [{ text: 'OK', onPress: () => backOrAreaHome(router) }];

  const form = useRecordForm(query, room, formOfRoom, {
    failed: (failure) => readableError(failure, 'Failed to update room category'),
    refresh,
    onDone(saved?: RoomCategory) {
      const kept = saved ? keptTexts(form.entries, saved) : [];
      if (kept.length === 0) showAlert('Saved', 'Room category updated successfully.', leave);
      else {
        showAlert(
          'Saved, but not everything',
          `The following could not be removed and is still there: ${kept.join(', ')}.`,
        );
      }
    },
  });

  function handleSave() {
    const body = editedRoomPayload(form.entries);
    if (!body.ok) return form.refuse(body.error);
    form.send(() => roomsService.update(room.id, body.value));
  }

  async function isGone(failure: unknown) {
    if (isUnanswered(failure)) return apiStatus((await query.refetch()).error) === 404;
    return apiStatus(failure) === 404;
  }

  async function remove() {
    try {
      await roomsService.delete(room.id);
    } catch (failure) {
      if (!(await isGone(failure))) {
        showAlert('Error', readableError(failure, 'Failed to delete room category'));
        return;
      }
    }
    onDeleted();
    void refresh();
    whenInFront(() => showAlert('Deleted', 'Room category has been deleted.', leave));
  }

  const confirmDelete = () =>
    deletion.run(remove, {
      title: 'Delete Room Category',
      message: 'Are you sure you want to delete this room type? Existing reservations will be preserved.',
      confirmLabel: 'Delete',
      destructive: true,
    });

  return (
    <>
      <RoomFields form={form} hotelId={hotelId} />
      <SubmitButton
        form={form}
        title="Save Changes"
        disabled={deletion.isRunning || isDeleted}
        onPress={handleSave}
      />
      <Button
        title="Delete Room Category"
        variant="dangerOutline"
        loading={deletion.isRunning}
        disabled={form.isLocked || isDeleted}
        onPress={confirmDelete}
        style={styles.delete}
      />
    </>
  );
}

const styles = StyleSheet.create({
  delete: { marginTop: 12 },
});
