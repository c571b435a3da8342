import { useRef, useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { openPhotoLibrary, type PickedAsset } from '@/core/device/photo-library';
import type { BuildResult } from '@/core/domain/build-result';
import { PICK_OPTIONS, pickerErrorMessage, type PickedImage } from './photo-rules';

type PhotoPickerOptions = {
  /** Of the alerts that explain a refusal. */
  title: string;
  allowsEditing?: boolean;
  aspect?: [number, number];
  quality?: number;
};

/** Lets the user pick one photo that passes the check. Every refusal is explained here and gives null. */
export function usePhotoPicker(
  check: (asset: PickedAsset) => BuildResult<PickedImage>,
  { title, allowsEditing = false, aspect, quality = 0.8 }: PhotoPickerOptions,
) {
  const [picking, setPicking] = useState(false);
  // A second tap can come before the state is drawn.
  const running = useRef(false);

  async function pick(): Promise<PickedImage | null> {
    if (running.current) return null;
    running.current = true;
    setPicking(true);
    const picked = await openPhotoLibrary({
      ...PICK_OPTIONS,
      allowsEditing,
      quality,
      ...(aspect && { aspect }),
    })
      .then(([asset]) => (asset ? check(asset) : null))
      .catch((failure: unknown) => ({ ok: false as const, error: pickerErrorMessage(failure) }));
    running.current = false;
    setPicking(false);
    if (picked?.ok) return picked.value;
    if (picked) showAlert(title, picked.error);
    return null;
  }

  return { pick, picking };
}
