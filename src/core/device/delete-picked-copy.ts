import { File, Paths } from 'expo-file-system';

/** The photo library hands out copies, which would stay on the phone long after they were sent. */
export function deletePickedCopy(uri: string): void {
  if (!uri.startsWith(Paths.cache.uri)) return;
  try {
    new File(uri).delete();
  } catch {
    // It is gone already, or the phone clears it with the rest of the cache.
  }
}
