import { useState } from 'react';
import { showAlert } from '@/core/device/alert';
import type { PickedAsset } from '@/core/device/photo-library';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { useSingleTask } from '@/core/write/use-single-task';
import { uploadCover, uploadGallery } from '../photos/photo-uploads';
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

  async function upload(hotel: Hotel) {
    const { cover, gallery } = picked;
    const failed: string[] = [];
    let isUnsure = false;
    if (cover) {
      setStep('Uploading the cover photo…');
      const { uri, fileName, mimeType } = cover;
      const photo = { uri, name: fileName || undefined, type: mimeType || undefined };
      const uploaded = await uploadCover(hotel, photo);
      if (uploaded.urls.length === 0) failed.push('cover photo');
      isUnsure ||= !!uploaded.isUnsure;
    }
    if (gallery.length > 0) {
      setStep(uploadingText(gallery.length));
      const uploaded = await uploadGallery(hotel, galleryFiles(gallery));
      const missing = gallery.length - uploaded.urls.length;
      if (missing === gallery.length && uploaded.failure) failed.push('gallery photos');
      else if (missing > 0) failed.push(`${missing} gallery photo(s)`);
      isUnsure ||= !!uploaded.isUnsure;
    }
    setStep(null);
    return { failed, isUnsure };
  }

  /** Uploads them, tells how all of it went, and moves on. `kept` names fields that were emptied in vain. */
  const finish = (saved: Hotel, { isNew, kept = [] }: { isNew: boolean; kept?: string[] }) =>
    run(async () => {
      const photos = await upload(saved);
      void refreshHotels();
      const { title, message, isIncomplete } = saveReport({ isNew, photos, kept });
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
