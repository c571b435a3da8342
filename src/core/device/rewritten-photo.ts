import { File } from 'expo-file-system';
import type { PickedAsset } from './photo-library';

/**
 * Below full quality the phone's picker writes each photo anew, and still tells the type, name and size of the original:
 * a PNG stays one, all others are JPEG files by now, whatever they are called.
 */
export function rewrittenPhoto(asset: PickedAsset, quality = 1): PickedAsset {
  if (quality >= 1) return asset;
  const mimeType = /\.png$/i.test(asset.uri) ? 'image/png' : 'image/jpeg';
  return { uri: asset.uri, mimeType, fileSize: sizeOf(asset.uri) };
}

function sizeOf(uri: string): number | undefined {
  try {
    return new File(uri).size || undefined;
  } catch {
    // The platform still checks it.
    return undefined;
  }
}
