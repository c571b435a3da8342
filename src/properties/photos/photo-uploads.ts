/*
 * Uploads covers, gallery photos and room photos, and turns a failed upload into an `Uploaded`
 * with a reason instead of a rejection. The three exports pass through `settled`, which gets the
 * upload under way, the number sent, the addresses held before and a way to read the record again.
 * That read happens only if photos are unaccounted for and the failure, if there is one, leaves
 * open that they arrived.
 */
import { mayHaveArrived } from '@/core/api/api-error';
import type { Hotel, RoomCategory } from '@/core/domain/hotels/hotel';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { roomsService } from '@/core/domain/hotels/rooms-service';
import {
  uploadErrorText,
  type PickedImage,
  type UploadFile,
  type UploadResult,
} from '@/core/photos/photo-rules';
import { storageService } from './storage-service';

const MAY_HAVE_ARRIVED = 'Photos may have arrived all the same: look before you send them again.';

export interface Uploaded {
  /** The addresses of the stored photos. */
  urls: string[];
  /** Why the others were not stored. */
  failure?: string;
  /** They may have been stored all the same. */
  isUnsure?: boolean;
}

/**
 * Photos that the answer doesn't tell of are looked for, as it may have been lost: what the record holds beside those of
 * `before` has arrived.
 */
async function settled(
  upload: Promise<Pick<UploadResult, 'urls' | 'error'>>,
  sent: number,
  before: readonly string[],
  read: () => Promise<readonly string[]>,
): Promise<Uploaded> {
  const { urls, error } = await upload.catch((reason: unknown) => ({ urls: [], error: reason }));
  const failure = error === undefined ? undefined : uploadErrorText(error);
  const isUnsure = mayHaveArrived(error);
  if (urls.length >= sent || (failure && !isUnsure)) return { urls, failure };
  const known = [...before, ...urls];
  // A failed read counts as nothing found, so that the upload's own reason is what the caller
  // gets. With 'old' held before and '1' and '2' told of, a record of 'old', '1', '2', '3' leaves
  // just '3'.
  const found = (await read().catch(() => [])).filter((url) => url && !known.includes(url));
  // The failure is kept even if every photo was found; `uploadReport` leaves it out when none is
  // missing.
  if (found.length > 0 || !isUnsure) return { urls: [...urls, ...found], failure };
  return { urls, failure: `${failure} ${MAY_HAVE_ARRIVED}`, isUnsure };
}

type CoverPhoto = Pick<PickedImage, 'uri'> & Partial<PickedImage>;

/**
 * The upload's answer isn't used: once it resolves, the local `uri` stands for the one stored
 * photo. So `urls` serves for counting here, not as the stored address. After a lost answer, a
 * `coverImageUrl` that differs from the former one counts as arrived.
 */
export const uploadCover = ({ id, coverImageUrl }: Hotel, { uri, name, type }: CoverPhoto) =>
  settled(
    storageService.uploadHotelCover(id, uri, name, type).then(() => ({ urls: [uri] })),
    1,
    [coverImageUrl],
    async () => [(await hotelsService.findOne(id)).coverImageUrl],
  );

export const uploadGallery = ({ id, imageUrls }: Hotel, files: readonly UploadFile[]) =>
  settled(
    storageService.uploadHotelGallery(id, files),
    files.length,
    imageUrls,
    async () => (await hotelsService.findOne(id)).imageUrls,
  );

export async function uploadRoomPhotos(
  { id, imageUrls }: Pick<RoomCategory, 'id' | 'imageUrls'>,
  files: readonly UploadFile[],
): Promise<Uploaded> {
  const uploaded = await settled(
    storageService.uploadRoomImages(id, files),
    files.length,
    imageUrls,
    async () => (await roomsService.findOne(id)).imageUrls,
  );
  // Without this, an answer with no address, no error and nothing new in the record would pass for
  // a success with 0 photos.
  if (uploaded.urls.length > 0 || uploaded.failure) return uploaded;
  return { urls: [], failure: 'The server did not save any photo. Please try again.' };
}
