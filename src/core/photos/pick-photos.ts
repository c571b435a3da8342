import { openPhotoLibrary } from '@/core/device/photo-library';
import { checkPickedImage, PICK_OPTIONS, type PhotoRules, type UploadFile } from './photo-rules';

/** How many photos one visit to the library gives at most. */
const MOST_PHOTOS = 10;

export interface PickedPhotos {
  /** Those that can be uploaded, each with the base name and its place in the pick. */
  files: UploadFile[];
  /** Why each of the others can't. */
  refusals: string[];
}

/** Lets the user pick several photos. Null when they pick none; fails when the library can't open. */
export async function pickPhotos(rules: PhotoRules): Promise<PickedPhotos | null> {
  const assets = await openPhotoLibrary({
    ...PICK_OPTIONS,
    allowsMultipleSelection: true,
    selectionLimit: MOST_PHOTOS,
    quality: 0.8,
  });
  if (assets.length === 0) return null;

  const picked: PickedPhotos = { files: [], refusals: [] };
  assets.forEach((asset, position) => {
    const photo = checkPickedImage(asset, { ...rules, baseName: `${rules.baseName}_${position}` });
    if (photo.ok) picked.files.push({ ...photo.value, size: asset.fileSize ?? undefined });
    else picked.refusals.push(photo.error);
  });
  return picked;
}
