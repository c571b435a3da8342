import { launchImageLibraryAsync, UIImagePickerPreferredAssetRepresentationMode } from 'expo-image-picker';
import { rewrittenPhoto } from './rewritten-photo';

// expo-image-picker opens the browser's own file dialog there, so this module needs no sibling.

export type PickedAsset = {
  uri: string;
  mimeType?: string | null;
  fileName?: string | null;
  fileSize?: number | null;
};

export type PhotoRequest = {
  mediaTypes: 'images';
  exif: boolean;
  base64: boolean;
  allowsMultipleSelection: boolean;
  selectionLimit?: number;
  allowsEditing?: boolean;
  aspect?: [number, number];
  quality?: number;
};

/** No photos when the user cancels. */
export async function openPhotoLibrary(request: PhotoRequest): Promise<PickedAsset[]> {
  const picked = await launchImageLibraryAsync({
    ...request,
    // The picker converts a photo into a widely readable format where it can.
    preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
  });
  return (picked.assets ?? []).map((asset) => rewrittenPhoto(asset, request.quality));
}
