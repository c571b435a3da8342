import { Pressable, StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { openPhotoLibrary, type PhotoRequest, type PickedAsset } from '@/core/device/photo-library';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { PICK_OPTIONS } from '@/core/photos/photo-rules';
import { StoredPhoto } from '@/core/photos/stored-photo';
import { Button } from '@/core/ui/button';
import { Section } from '@/core/ui/cards/section';
import { THEME } from '@/core/ui/theme';
import { useSingleTask } from '@/core/write/use-single-task';
import { PhotoGrid } from '../photos/photo-grid';
import { FormSection } from './form-section';
import type { PropertyPhotos } from './use-property-photos';

interface PhotosTabProps {
  hotel?: Hotel;
  /** Picked but not yet uploaded. */
  photos: PropertyPhotos;
  onChange: (change: (photos: PropertyPhotos) => PropertyPhotos) => void;
  isLocked: boolean;
}

export function PhotosTab({ hotel, photos, onChange, isLocked }: PhotosTabProps) {
  const { run } = useSingleTask();
  const cover = photos.cover?.uri ?? hotel?.coverImageUrl;
  const stored = hotel?.imageUrls ?? [];
  const gallery = [...stored, ...photos.gallery.map(({ uri }) => uri)];

  function pick(
    request: Partial<PhotoRequest>,
    failed: string,
    take: (photos: [PickedAsset, ...PickedAsset[]]) => void,
  ) {
    run(async () => {
      try {
        const [first, ...others] = await openPhotoLibrary({ ...PICK_OPTIONS, quality: 0.8, ...request });
        if (first) take([first, ...others]);
      } catch (failure) {
        showAlert('Error', (failure instanceof Error && failure.message) || failed);
      }
    });
  }

  const handlePickCover = () =>
    pick({ allowsEditing: true, aspect: [16, 9] }, 'Failed to select cover image', ([picked]) =>
      onChange((held) => ({ ...held, cover: picked })),
    );

  const handlePickGallery = () =>
    pick({ allowsMultipleSelection: true }, 'Failed to select gallery images', (picked) =>
      onChange((held) => ({ ...held, gallery: [...held.gallery, ...picked] })),
    );

  const removePicked = (position: number) =>
    onChange((held) => ({
      ...held,
      gallery: held.gallery.filter((_, index) => index !== position - stored.length),
    }));

  return (
    <FormSection title="Property Photos & Media" subtitle="Primary cover photo and gallery showcase">
      <Section title="Primary Cover Photo">
        {cover ? (
          <View>
            <StoredPhoto key={cover} url={cover} style={styles.cover} />
            <Button
              title="Change Cover"
              variant="secondary"
              size="sm"
              disabled={isLocked}
              onPress={handlePickCover}
              style={styles.change}
            />
          </View>
        ) : (
          <Pressable
            role="button"
            aria-label="Select Cover Photo"
            disabled={isLocked}
            onPress={handlePickCover}
            style={({ pressed }) => [styles.cover, styles.noCover, (pressed || isLocked) && styles.dimmed]}
          >
            <Text style={styles.camera}>📷</Text>
            <Text style={THEME.typography.h3}>Select Cover Photo</Text>
            <Text style={THEME.typography.caption}>Tap to pick from device library</Text>
          </Pressable>
        )}
      </Section>
      <Section
        title="Gallery Photos"
        right={
          <Button
            title="+ Add Photos"
            variant="secondary"
            size="sm"
            disabled={isLocked}
            onPress={handlePickGallery}
          />
        }
      >
        {gallery.length > 0 ? (
          <PhotoGrid
            urls={gallery}
            removableFrom={stored.length}
            onRemove={(_, position) => removePicked(position)}
            disabled={isLocked}
          />
        ) : (
          <Text style={styles.none}>No gallery photos selected yet.</Text>
        )}
      </Section>
    </FormSection>
  );
}

const styles = StyleSheet.create({
  cover: { aspectRatio: 16 / 9, borderRadius: THEME.borderRadius.md },
  change: { position: 'absolute', right: 12, bottom: 12 },
  noCover: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: THEME.colors.borderDark,
    backgroundColor: THEME.colors.surface,
  },
  dimmed: { opacity: 0.6 },
  camera: { fontSize: 32, lineHeight: 40 },
  none: { ...THEME.typography.body, color: THEME.colors.textSecondary },
});
