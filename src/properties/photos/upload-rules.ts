import { counted } from '@/core/format/words';
import type { PhotoRules } from '@/core/photos/photo-rules';
import type { Uploaded } from './photo-uploads';

/** For the photos of a property and of its rooms; the base name is given with each pick. */
export const PROPERTY_PHOTO_RULES: Omit<PhotoRules, 'baseName'> = {
  types: ['image/jpeg', 'image/png', 'image/webp', 'image/gif', 'image/avif'],
  maxBytes: 15 * 1024 * 1024,
  typeError: 'Only JPEG, PNG, WebP, GIF or AVIF photos can be uploaded.',
  sizeError: 'Each photo must be 15 MB or smaller.',
  fallbackType: 'image/jpeg',
};

export const uploadingText = (count: number) => `Uploading ${counted(count, 'photo')}…`;

/** An exact account of what arrived: "2 photos added to the gallery.", and a line each for what did not. */
export function uploadReport(
  { urls, failure }: Uploaded,
  sent: number,
  refusals: readonly string[],
  added: string,
): string {
  const lines = [`${counted(urls.length, 'photo')} ${added}.`];
  if (refusals.length > 0) lines.push(`${refusals.length} skipped: ${refusals[0]}`);
  const missing = sent - urls.length;
  if (failure && missing > 0) lines.push(`${missing} not uploaded: ${failure}`);
  return lines.join('\n');
}
