import { useState } from 'react';
import { Modal, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { pickerErrorMessage } from '@/core/photos/photo-rules';
import { StoredPhoto } from '@/core/photos/stored-photo';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { usePanelAnimation } from '@/core/ui/reduced-motion';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { PhotoGrid } from '@/properties/photos/photo-grid';
import { uploadRoomPhotos } from '@/properties/photos/photo-uploads';
import { storageService } from '@/properties/photos/storage-service';
import { uploadingText } from '@/properties/photos/upload-rules';
import { useAddPhotos, useBanner, useRemovePhoto } from '@/properties/photos/use-photo-changes';
import { refreshRooms, roomQuery } from '@/properties/rooms/room-queries';

export default function RoomImagesScreen() {
  const { roomId = '', hotelId } = useRouteTexts();
  const room = useCurrentQuery(roomQuery(roomId));
  const banner = useBanner();
  const [preview, setPreview] = useState<string | null>(null);

  const refresh = () => refreshRooms(room.data?.hotelId ?? hotelId, roomId);

  const { add, uploading } = useAddPhotos({
    baseName: 'room',
    banner,
    upload: (files) => uploadRoomPhotos({ id: roomId, imageUrls: room.data?.imageUrls ?? [] }, files),
    refresh,
    added: 'saved to this room category',
    failed: 'Failed to upload room photos',
    pickerFailure: pickerErrorMessage,
  });
  const { remove, removing } = useRemovePhoto({
    record: room,
    question: 'Are you sure you want to delete this photo from the room category?',
    remove: (url) => storageService.deleteRoomImage(roomId, url),
    refresh,
    done: 'Room image removed.',
    failed: 'Failed to remove image',
  });

  return (
    <OpsScreen
      title="Room Photos"
      subtitle={room.data?.roomType}
      rightAction={
        room.data && <Button title="+ Add Photos" size="sm" loading={uploading > 0} onPress={add} />
      }
      notice={
        <>
          {refreshFailure(room, 'Could not refresh the photos')}
          {!!banner.text && <Notice tone="danger" title={banner.text} />}
          {uploading > 0 && <Notice tone="info" title={uploadingText(uploading)} />}
        </>
      }
    >
      <Loaded query={room} failed="Could not load the photos" quiet>
        {({ imageUrls }) => (
          <>
            <Card title="Photo Guidelines" style={styles.guidelines}>
              <Text style={THEME.typography.body}>
                • Upload crisp photos of the bedroom, bathroom, windows, and views.
              </Text>
              <Text style={THEME.typography.body}>
                • Max 10 photos per room type. JPEG, PNG, and WebP supported.
              </Text>
            </Card>
            {imageUrls.length > 0 ? (
              <PhotoGrid urls={imageUrls} onOpen={setPreview} onRemove={remove} removing={removing} />
            ) : (
              <Card style={styles.none}>
                <Text style={THEME.typography.h3}>No Photos Uploaded</Text>
                <Text style={styles.noneHint}>
                  Add high quality images to increase booking conversion for this room category.
                </Text>
                <Button title="Select Photos from Gallery" disabled={uploading > 0} onPress={add} />
              </Card>
            )}
          </>
        )}
      </Loaded>
      <PhotoPreview url={preview} onClose={() => setPreview(null)} />
    </OpsScreen>
  );
}

function PhotoPreview({ url, onClose }: { url: string | null; onClose: () => void }) {
  const insets = useSafeAreaInsets();
  return (
    <Modal
      transparent
      visible={url !== null}
      animationType={usePanelAnimation(url !== null)}
      onRequestClose={onClose}
    >
      <View style={styles.preview}>
        {url !== null && <StoredPhoto key={url} url={url} resizeMode="contain" style={styles.large} />}
        <Button
          title="✕ Close"
          variant="secondary"
          size="sm"
          onPress={onClose}
          style={[styles.close, { top: insets.top + THEME.spacing.md }]}
        />
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  guidelines: { marginBottom: 12 },
  none: { alignItems: 'center', paddingVertical: THEME.spacing.lg },
  noneHint: { ...THEME.typography.body, color: THEME.colors.textSecondary, textAlign: 'center' },
  preview: { flex: 1, justifyContent: 'center', backgroundColor: '#020617' },
  large: { width: '100%', height: '80%', backgroundColor: 'transparent' },
  close: { position: 'absolute', right: THEME.spacing.md },
});
