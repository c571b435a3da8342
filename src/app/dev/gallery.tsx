import { Gallery } from '@/core/ui/gallery/gallery';

/** Every widget in each of its states. The folder "dev" is left out of release builds. */
export default function GalleryScreen() {
  return <Gallery />;
}
