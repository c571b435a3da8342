import { useRouter } from 'expo-router';
import { useState } from 'react';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import { addedSince } from '@/core/domain/added-since';
import type { RoomCategory } from '@/core/domain/hotels/hotel';
import { roomsService } from '@/core/domain/hotels/rooms-service';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm } from '@/core/form/use-record-form';
import { backOrAreaHome } from '@/core/navigation/back';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { RoomFields } from './room-fields';
import { newRoomForm, newRoomPayload } from './room-form-rules';
import { refreshRooms, roomListQuery, type RoomsArea } from './room-queries';

/** Adds a room category to the hotel in the address. */
export function NewRoomScreen({ area }: { area: RoomsArea }) {
  const { hotelId } = useRouteTexts();
  return (
    <OpsScreen title="Add Room Category" subtitle="Configure room specifications & pricing">
      {hotelId ? (
        <NewRoom area={area} hotelId={hotelId} />
      ) : (
        <Notice title="No property chosen" message="Choose one in the list of rooms first." />
      )}
    </OpsScreen>
  );
}

function NewRoom({ area, hotelId }: { area: RoomsArea; hotelId: string }) {
  const rooms = useCurrentQuery(roomListQuery(area, hotelId));
  return (
    <Loaded query={rooms} failed="Could not load the hotel’s rooms">
      {(others) => <NewRoomForm rooms={rooms} others={others} hotelId={hotelId} />}
    </Loaded>
  );
}

interface NewRoomFormProps {
  rooms: Reading<RoomCategory[]>;
  others: RoomCategory[];
  hotelId: string;
}

function NewRoomForm({ rooms, others, hotelId }: NewRoomFormProps) {
  const router = useRouter();
  // Held: a price that was typed must not change its currency.
  const [defaults] = useState(() => newRoomForm(others));
  const form = useNewRecordForm(rooms, defaults, {
    target: ['new room', hotelId],
    failed: (failure) => readableError(failure, 'Failed to create room category', ', '),
    refresh: () => refreshRooms(hotelId),
    isDone: (now, before, entries) =>
      addedSince(before, now).some(({ roomCode }) => roomCode === entries.roomCode.trim().toUpperCase()),
    onDone: () =>
      showAlert(
        'Room Created',
        'The room category has been created successfully. It needs a rate plan before guests can book it.',
        [{ text: 'OK', onPress: () => backOrAreaHome(router) }],
      ),
  });

  function handleSubmit() {
    const body = newRoomPayload(form.entries, hotelId);
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send(() => roomsService.create(body.value));
  }

  return (
    <>
      <RoomFields form={form} hotelId={hotelId} isNew />
      <SubmitButton atFoot form={form} title="Create Room Category" onPress={handleSubmit} />
    </>
  );
}
