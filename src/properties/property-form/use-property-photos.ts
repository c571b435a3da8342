import { useState } from 'react';
import { showAlert } from '@/core/device/alert';
import type { PickedAsset } from '@/core/device/photo-library';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { useSingleTask } from '@/core/ui/use-single-task';
import { storageService } from '../photos/storage-service';
import { uploadingText } from '../photos/upload-rules';
import { refreshHotels } from '../refresh-hotels';
import { galleryFiles, saveReport } from './property-save-rules';

export interface PropertyPhotos {
  cover: PickedAsset | null;
  gallery: PickedAsset[];
}

/** The picked photos of a property. They are stored under its id, so they go once it has been saved. */
export function usePropertyPhotos(onSuccess: (hotel: Hotel) => void) {
  const [picked, setPicked] = useState<PropertyPhotos>({ cover: null, gallery: [] });
  const [step, setStep] = useState<string | null>(null);
  const { run, isRunning } = useSingleTask();
  const whenInFront = useWhenInFront();
  useStayWhile(isRunning);

  /** What could not be uploaded. */
  async function upload(hotelId: string): Promise<string[]> {
    const { cover, gallery } = picked;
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
    setStep(null);
    return failed;
  }

  /** Uploads them, tells how all of it went, and moves on. `kept` names fields that were emptied in vain. */
  const finish = (saved: Hotel, { isNew, kept = [] }: { isNew: boolean; kept?: string[] }) =>
    run(async () => {
      const failedPhotos = await upload(saved.id);
      void refreshHotels();
      const { title, message, isIncomplete } = saveReport({ isNew, failedPhotos, kept });
      const moveOn = () => whenInFront(() => onSuccess(saved));
      whenInFront(() => {
        showAlert(title, message, isIncomplete ? [{ text: 'OK', onPress: moveOn }] : undefined);
        if (!isIncomplete) moveOn();
      });
    });

  return {
    picked,
    setPicked,
    finish,
    /** What is being uploaded. */
    step,
    isUploading: isRunning,
  };
}
