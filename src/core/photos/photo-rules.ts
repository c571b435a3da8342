import { apiError, apiStatus, sentMessage } from '@/core/api/api-error';
import type { PhotoRequest, PickedAsset } from '@/core/device/photo-library';
import type { BuildResult } from '@/core/domain/build-result';
import { memberOf } from '@/core/domain/look-up';

export type PhotoRules = {
  types: readonly string[];
  maxBytes: number;
  typeError: string;
  sizeError: string;
  /** File name without extension. */
  baseName: string;
  /** Assumed when the type cannot be found. */
  fallbackType?: string;
};

export type PickedImage = { uri: string; name: string; type: string };

export type UploadFile = { uri: string; name?: string; type?: string; size?: number };

export type UploadResult = {
  urls: string[];
  total: number;
  /** What stopped a later batch after photos were stored. */
  error?: unknown;
};

export const UPLOAD_BATCH_FILES = 10;
export const UPLOAD_BATCH_BYTES = 20 * 1024 * 1024;
const UNKNOWN_SIZE_BYTES = 15 * 1024 * 1024;

export const PICK_OPTIONS: PhotoRequest = {
  mediaTypes: 'images',
  exif: false,
  base64: false,
  allowsMultipleSelection: false,
};

export const HEIC_HINT =
  'This photo is in HEIC format, which can’t be uploaded. Choose a screenshot or a JPEG/PNG photo.';

const TYPE_OF_EXTENSION = new Map([
  ['jpg', 'image/jpeg'],
  ['jpeg', 'image/jpeg'],
  ['png', 'image/png'],
  ['webp', 'image/webp'],
  ['gif', 'image/gif'],
  ['avif', 'image/avif'],
  ['heic', 'image/heic'],
  ['heif', 'image/heif'],
]);

const extensionOf = (text: string | null | undefined) =>
  /\.([a-z0-9]+)(?:$|[?#])/i.exec(text ?? '')?.[1]?.toLowerCase();

export function imageType(asset: PickedAsset): string | null {
  const known = asset.mimeType?.trim().toLowerCase();
  if (known) return known === 'image/jpg' ? 'image/jpeg' : known;
  const extension = extensionOf(asset.fileName) ?? extensionOf(asset.uri);
  return TYPE_OF_EXTENSION.get(extension ?? '') ?? null;
}

export function checkPickedImage(
  asset: PickedAsset | null | undefined,
  rules: PhotoRules,
): BuildResult<PickedImage> {
  if (!asset?.uri) return { ok: false, error: 'No photo was chosen.' };
  const type = imageType(asset) ?? rules.fallbackType;
  if (type === 'image/heic' || type === 'image/heif') return { ok: false, error: HEIC_HINT };
  if (!type || !rules.types.includes(type)) return { ok: false, error: rules.typeError };
  if ((asset.fileSize ?? 0) > rules.maxBytes) return { ok: false, error: rules.sizeError };
  const extension = type === 'image/jpeg' ? 'jpg' : type.slice(type.indexOf('/') + 1);
  return { ok: true, value: { uri: asset.uri, name: `${rules.baseName}.${extension}`, type } };
}

/** Splits an upload into what one request can carry each, in order. A file heavier than that travels alone. */
export function uploadBatches<File extends Pick<UploadFile, 'size'>>(files: readonly File[]): File[][] {
  const batches: File[][] = [];
  let batch: File[] = [];
  let bytes = 0;
  for (const file of files) {
    const weight = file.size && file.size > 0 ? file.size : UNKNOWN_SIZE_BYTES;
    const full = batch.length >= UPLOAD_BATCH_FILES || bytes + weight > UPLOAD_BATCH_BYTES;
    if (batch.length === 0 || full) {
      batch = [];
      bytes = 0;
      batches.push(batch);
    }
    batch.push(file);
    bytes += weight;
  }
  return batches;
}

export function pickerErrorMessage(failure: unknown): string {
  const reason = String(memberOf(failure, 'message') ?? failure);
  if (/permission/i.test(reason)) {
    return 'Allow photo access for Talvor Razedo in your phone’s settings, then try again.';
  }
  if (/activity|no app|not found/i.test(reason)) {
    return 'This phone has no photo picker available. Update the phone’s system apps, or use another phone.';
  }
  return 'Could not open your photos. Try again.';
}

/** A fragment that callers put after their own lead-in. */
export function uploadErrorText(failure: unknown): string {
  if (apiStatus(failure) === 413) {
    return 'the photos are too large to send. Choose fewer or smaller photos.';
  }
  const sent = sentMessage(failure);
  if (Array.isArray(sent) && sent.length > 0) return sent.join('; ');
  if (typeof sent === 'string' && sent.trim()) return sent;
  // The HTTP client's own words are for developers.
  if (apiStatus(failure) === null && memberOf(failure, 'isAxiosError')) return apiError(failure);
  const own = memberOf(failure, 'message');
  return typeof own === 'string' && own ? own : 'upload failed';
}
