import type { PickedAsset } from './photo-library';

/** A browser hands out the photo as it is. */
export const rewrittenPhoto = (asset: PickedAsset, _quality?: number) => asset;
