import { useQuery } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { addedSince } from '@/core/domain/added-since';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { LEAVE_QUESTION } from '@/core/form/leave-question';
import { useEntries, type Change } from '@/core/form/use-entries';
import { useAskBeforeLeaving } from '@/core/navigation/use-ask-before-leaving';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { createdPropertiesQuery } from '../property-queries';
import { refreshHotels } from '../refresh-hotels';
import { propertyEntries, propertyPayload, type PropertyEntries } from './property-form-rules';
import { findCreated } from './property-save-rules';
import { usePropertyPhotos } from './use-property-photos';

/** The form of a hotel that is made once, whatever becomes of the answer: what is changed after that goes to the same one. */
export function useNewProperty(isAdmin: boolean, onSuccess: (hotel: Hotel) => void) {
  // Read only when an answer was lost.
  const hotels = useQuery({ ...createdPropertiesQuery(isAdmin), enabled: false });
  const write = useRecordWrites(hotels, refreshHotels, ['new property'])('');
  useStayWhile(write.isSending);
  const { entries, edit } = useEntries(propertyEntries());
  // The back arrow can be meant for the tab before.
  const leave = useAskBeforeLeaving(entries.name ? LEAVE_QUESTION : null);
  const photos = usePropertyPhotos((hotel) => leave(() => onSuccess(hotel)));
  const onCreated = (hotel: Hotel) => photos.finish(hotel, { isNew: true });
  const edits = useRef(0);
  const [created, setCreated] = useState<Hotel | null>(null);

  function save() {
    const body = propertyPayload(entries, { isAdmin });
    const editsBefore = edits.current;
    const find = (now: Hotel[], before: Hotel[] = []) => findCreated(addedSince(before, now), body);
    const options = {
      failed: 'Failed to save property',
      onFailed: (reason: string) => showAlert('Error', reason),
      isStored: true,
    };
    if (created) {
      write.run(() => hotelsService.update(created.id, body), {
        ...options,
        onDone: () => onCreated(created),
      });
      return;
    }
    write.run(() => hotelsService.create(body), {
      ...options,
      isDone: (now, before) => find(now, before) !== undefined || undefined,
      onDone(reply?: Hotel, now: Hotel[] = []) {
        const hotel = reply ?? find(now);
        if (!hotel) return;
        if (edits.current === editsBefore) return onCreated(hotel);
        setCreated(hotel);
        write.refuse(
          `“${hotel.name}” has been saved after all. Press again, and what you have changed since goes to it too.`,
        );
      },
    });
  }

  return {
    entries,
    edit(change: Change<PropertyEntries>) {
      edits.current += 1;
      edit(change);
    },
    save,
    leave,
    photos,
    submission: write,
  };
}
