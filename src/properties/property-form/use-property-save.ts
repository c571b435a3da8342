import { useRef, useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { ask } from '@/core/device/ask';
import type { PickedAsset } from '@/core/device/photo-library';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { hotelsService, type PropertyPayload } from '@/core/domain/hotels/hotels-service';
import { actionError, isUnanswered } from '@/core/format/api-error';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { useSingleTask } from '@/core/ui/use-single-task';
import { storageService } from '../photos/storage-service';
import { uploadingText } from '../photos/upload-rules';
import { refreshHotels } from '../refresh-hotels';
import { keptDespiteRemoval, type PropertyEntries } from './property-form-rules';
import { findCreated, galleryFiles, saveReport } from './property-save-rules';

export interface PropertyPhotos {
  cover: PickedAsset | null;
  gallery: PickedAsset[];
}

interface PropertySaveOptions {
  isAdmin: boolean;
  /** The hotel that is edited; none when one is created. */
  hotel?: Hotel;
  onSuccess: (hotel: Hotel) => void;
}

/** Saves a property and then its photos, which are stored under its id. */
export function usePropertySave({ isAdmin, hotel, onSuccess }: PropertySaveOptions) {
  const { run, isRunning } = useSingleTask();
  const whenInFront = useWhenInFront();
  const [step, setStep] = useState<string | null>(null);
  const createdId = useRef<string | null>(null);
  /** A hotel that was sent and may have been created, although no answer came. */
  const unanswered = useRef<PropertyPayload | null>(null);
  useStayWhile(isRunning);

  async function create(body: PropertyPayload): Promise<Hotel> {
    try {
      const created = await hotelsService.create(body);
      createdId.current = created.id;
      return created;
    } catch (failure) {
      if (!isUnanswered(failure)) throw failure;
      unanswered.current = body;
      void refreshHotels();
      const list = isAdmin ? 'the hotels list' : '“My Properties”';
      throw new Error(
        `${actionError(failure)} The hotel may have been saved all the same: look in ${list} first. If you try again here, we look for it too.`,
      );
    }
  }

  /** Nothing when the user would rather not go on. */
  async function store(body: PropertyPayload): Promise<Hotel | null> {
    if (unanswered.current) {
      const first = findCreated(await hotelsToSearch(isAdmin, unanswered.current.name), unanswered.current);
      if (first) {
        const goesOn = await ask({
          title: 'Already saved',
          message: `“${first.name}” is there already. Your details and photos go to that hotel, and no second one is created.`,
          confirmLabel: 'Continue',
        });
        if (!goesOn) return null;
        createdId.current = first.id;
      }
      unanswered.current = null;
    }
    const id = hotel?.id ?? createdId.current;
    return id ? hotelsService.update(id, body) : create(body);
  }

  /** What could not be uploaded. */
  async function upload(hotelId: string, { cover, gallery }: PropertyPhotos): Promise<string[]> {
    const failed: string[] = [];
    if (cover) {
      setStep('Uploading the cover photo…');
      await storageService
        .uploadHotelCover(hotelId, cover.uri, cover.fileName || undefined, cover.mimeType || undefined)
        .catch(() => failed.push('cover photo'));
    }
    if (gallery.length > 0) {
      setStep(uploadingText(gallery.length));
      try {
        const { urls } = await storageService.uploadHotelGallery(hotelId, galleryFiles(gallery));
        const missing = gallery.length - urls.length;
        if (missing > 0) failed.push(`${missing} gallery photo(s)`);
      } catch {
        failed.push('gallery photos');
      }
    }
    return failed;
  }

  async function save(body: PropertyPayload, edited: Partial<PropertyEntries>, photos: PropertyPhotos) {
    setStep('Saving the property…');
    try {
      const saved = await store(body);
      if (!saved) return;
      const failedPhotos = await upload(saved.id || (hotel?.id ?? ''), photos);
      void refreshHotels();
      const report = saveReport({
        isNew: !hotel,
        failedPhotos,
        kept: hotel ? keptDespiteRemoval(edited, saved) : [],
      });
      const moveOn = () => whenInFront(() => onSuccess(saved));
      whenInFront(() => {
        if (report.isIncomplete) {
          showAlert(report.title, report.message, [{ text: 'OK', onPress: moveOn }]);
          return;
        }
        showAlert(report.title, report.message);
        moveOn();
      });
    } catch (failure) {
      showAlert('Error', actionError(failure, 'Failed to save property'));
    } finally {
      setStep(null);
    }
  }

  return {
    /** What is being done, while something is. */
    step,
    isSaving: isRunning,
    save: (...what: Parameters<typeof save>) => run(() => save(...what)),
  };
}

async function hotelsToSearch(isAdmin: boolean, name: string): Promise<Hotel[]> {
  try {
    if (!isAdmin) return await hotelsService.getMyHotels();
    return (await hotelsService.findAll({ search: name, limit: 100 })).data;
  } catch (failure) {
    const reason = actionError(failure);
    throw new Error(`Not sent again: we could not check whether the hotel has been saved. ${reason}`);
  }
}
