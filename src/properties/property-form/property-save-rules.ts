import type { PickedAsset } from '@/core/device/photo-library';
import type { Hotel } from '@/core/domain/hotels/hotel';
import type { PropertyPayload } from '@/core/domain/hotels/hotels-service';
import type { UploadFile } from '@/core/photos/photo-rules';

/** Photos go as the library gave them. */
export function galleryFiles(photos: readonly PickedAsset[]): UploadFile[] {
  return photos.map(({ uri, fileName, mimeType, fileSize }, index) => ({
    uri,
    name: fileName || `gallery_${index}.jpg`,
    type: mimeType || 'image/jpeg',
    size: fileSize ?? undefined,
  }));
}

interface SaveOutcome {
  isNew: boolean;
  /** Those that could not be uploaded, and whether they may have arrived all the same. */
  photos: { failed: string[]; isUnsure: boolean };
  /** Fields that were emptied in vain. */
  kept: string[];
}

interface SaveReport {
  title: string;
  message: string;
  /** Something is left to do, so the user has to have read it before the screen moves on. */
  isIncomplete: boolean;
}

export function saveReport({ isNew, photos: { failed, isUnsure }, kept }: SaveOutcome): SaveReport {
  const problems = [
    failed.length > 0 &&
      `Your hotel was saved, but the following failed to upload: ${failed.join(', ')}. Please edit the hotel and try uploading them again.${isUnsure ? ' Look first: they may have arrived all the same.' : ''}`,
    kept.length > 0 &&
      `Your hotel was saved, but the following could not be removed and is still there: ${kept.join(', ')}.`,
  ].filter((problem) => problem !== false);

  if (problems.length === 0) {
    const message = isNew
      ? 'Hotel property created successfully! Guests can book it once Talvor has approved it and its rooms have rate plans.'
      : 'Hotel property updated successfully!';
    return { title: 'Success', message, isIncomplete: false };
  }
  return {
    title: failed.length > 0 ? 'Hotel saved, images not uploaded' : 'Hotel saved, some details kept',
    message: problems.join('\n\n'),
    isIncomplete: true,
  };
}

/** The hotel that a request made whose answer was lost. */
export function findCreated(hotels: readonly Hotel[], sent: PropertyPayload): Hotel | undefined {
  const keyOf = ({ name, addressLine1, city }: Pick<PropertyPayload, 'name' | 'addressLine1' | 'city'>) =>
    JSON.stringify([name, addressLine1, city]).toLowerCase();
  return hotels.findLast((hotel) => keyOf(hotel) === keyOf(sent));
}
