import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { openPhotoLibrary } from '@/core/device/photo-library';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { checkPickedImage, PICK_OPTIONS, uploadErrorText } from '@/core/photos/photo-rules';
import { StoredPhoto } from '@/core/photos/stored-photo';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { useSingleTask } from '@/core/write/use-single-task';
import { PhotoGrid } from '@/properties/photos/photo-grid';
import { uploadCover, uploadGallery } from '@/properties/photos/photo-uploads';
import { storageService } from '@/properties/photos/storage-service';
import { PROPERTY_PHOTO_RULES, uploadingText } from '@/properties/photos/upload-rules';
import { useAddPhotos, useBanner, useRemovePhoto } from '@/properties/photos/use-photo-changes';
import { propertyQuery } from '@/properties/property-queries';
import { refreshHotels } from '@/properties/refresh-hotels';

type Banner = ReturnType<typeof useBanner>;

export default function HotelierGalleryScreen() {
  const { hotelId } = useRouteTexts();
  const property = useCurrentQuery(propertyQuery(hotelId));
  const banner = useBanner();

  return (
    <OpsScreen
      title="Property Photos"
      subtitle={property.data?.name}
      notice={
        <>
          {refreshFailure(property, 'Could not refresh the photos')}
          {!!banner.text && <Notice tone="danger" title={banner.text} />}
        </>
      }
    >
      <Loaded query={property} failed="Could not load the photos" quiet>
        {(hotel) => (
          <>
            <CoverCard hotel={hotel} banner={banner} />
            <GalleryCard hotel={hotel} banner={banner} property={property} />
          </>
        )}
      </Loaded>
    </OpsScreen>
  );
}

interface PhotoCardProps {
  hotel: Hotel;
  banner: Banner;
}

function CoverCard({ hotel, banner }: PhotoCardProps) {
  const { coverImageUrl } = hotel;
  const { run } = useSingleTask();
  const [isUploading, setIsUploading] = useState(false);

  async function changeCover() {
    try {
      const [asset] = await openPhotoLibrary({
        ...PICK_OPTIONS,
        allowsEditing: true,
        aspect: [16, 9],
        quality: 0.8,
      });
      if (!asset) return;
      const photo = checkPickedImage(asset, { ...PROPERTY_PHOTO_RULES, baseName: `cover_${Date.now()}` });
      if (!photo.ok) return banner.say(photo.error);
      setIsUploading(true);
      banner.clear();
      const { failure, urls } = await uploadCover(hotel, photo.value);
      if (urls.length === 0) banner.say(`Failed to upload cover image: ${failure}`);
      await refreshHotels();
      if (urls.length > 0) showAlert('Success', 'Cover photo updated successfully!');
    } catch (failure) {
      banner.say(`Failed to upload cover image: ${uploadErrorText(failure)}`);
    } finally {
      setIsUploading(false);
    }
  }

  return (
    <Card title="Main Cover Image" style={styles.card}>
      <Text style={styles.hint}>Primary image shown in search results and hotel cards</Text>
      {coverImageUrl ? (
        <StoredPhoto key={coverImageUrl} url={coverImageUrl} style={styles.cover} />
      ) : (
        <View style={[styles.cover, styles.noCover]}>
          <Text style={THEME.typography.body}>No cover photo currently set</Text>
        </View>
      )}
      <Button
        title={coverImageUrl ? 'Change Cover Photo' : 'Upload Cover Photo'}
        variant={coverImageUrl ? 'secondary' : 'primary'}
        loading={isUploading}
        onPress={() => run(changeCover)}
      />
    </Card>
  );
}

function GalleryCard({ hotel, banner, property }: PhotoCardProps & { property: Reading<Hotel> }) {
  const { id, imageUrls } = hotel;
  const { add, uploading } = useAddPhotos({
    baseName: 'gallery',
    banner,
    upload: (files) => uploadGallery(hotel, files),
    refresh: refreshHotels,
    added: 'added to the gallery',
    failed: 'Failed to upload gallery photos',
    pickerFailure: (failure) => `Failed to upload gallery photos: ${uploadErrorText(failure)}`,
  });
  const { remove, removing } = useRemovePhoto({
    record: property,
    question: 'Are you sure you want to remove this image from the gallery?',
    remove: (url) => storageService.deleteHotelGalleryImage(id, url),
    refresh: refreshHotels,
    done: 'Image deleted successfully',
    failed: 'Failed to delete image',
  });

  return (
    <Card
      title="Gallery Photos"
      right={<Button title="+ Add Photos" size="sm" loading={uploading > 0} onPress={add} />}
    >
      <Text style={styles.hint}>
        {uploading > 0 ? uploadingText(uploading) : `${imageUrls.length} of 10 photos uploaded`}
      </Text>
      {imageUrls.length > 0 ? (
        <PhotoGrid urls={imageUrls} onRemove={remove} removing={removing} />
      ) : (
        <View style={styles.none}>
          <Text style={THEME.typography.h3}>No gallery photos uploaded yet.</Text>
          <Text style={styles.noneHint}>
            Upload high resolution photos of your property exterior, lobby, and amenities.
          </Text>
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: 12 },
  hint: { marginTop: -8, fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  cover: { aspectRatio: 16 / 9, borderRadius: THEME.borderRadius.md },
  noCover: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: THEME.colors.borderDark,
  },
  none: { alignItems: 'center', gap: 4, paddingVertical: THEME.spacing.lg },
  noneHint: { ...THEME.typography.body, color: THEME.colors.textSecondary, textAlign: 'center' },
});
