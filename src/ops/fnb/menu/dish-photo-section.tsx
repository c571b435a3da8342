import { StyleSheet, Text, View } from 'react-native';
import type { Form } from '@/core/form/use-write-form';
import { usePhotoPicker } from '@/core/photos/photo-picker';
import type { PickedImage } from '@/core/photos/photo-rules';
import { StoredPhoto } from '@/core/photos/stored-photo';
import { Button } from '@/core/ui/button';
import { Section } from '@/core/ui/cards/section';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { isImageLink, isUploadedPhoto, photoUpload, type MenuItemForm } from './dish-rules';

interface DishPhotoSectionProps {
  picked: PickedImage | null;
  onPick: (photo: PickedImage | null) => void;
  form: Form<MenuItemForm, never>;
}

export function DishPhotoSection({ picked, onPick, form }: DishPhotoSectionProps) {
  const { edit, isLocked } = form;
  const link = form.entries.imageUrl;
  const { pick, picking } = usePhotoPicker(photoUpload, {
    title: 'Photo',
    allowsEditing: true,
    aspect: [4, 3],
    quality: 0.7,
  });
  const shown = picked?.uri ?? (isImageLink(link) ? link : null);

  async function choose() {
    const photo = await pick();
    if (!photo) return;
    onPick(photo);
    // The photo takes the place of its field, where it could not be put right.
    if (!isImageLink(link)) edit({ imageUrl: '' });
  }
  return (
    <Section title="Photo">
      <View style={opsStyles.card}>
        <View style={styles.row}>
          {shown ? (
            <StoredPhoto key={shown} url={shown} style={styles.preview} />
          ) : (
            <View style={[styles.preview, styles.none]}>
              <Text style={opsStyles.caption}>No photo</Text>
            </View>
          )}
          <View style={styles.buttons}>
            <Button
              title={shown ? 'Change photo' : 'Choose photo'}
              variant="secondary"
              size="sm"
              loading={picking}
              disabled={isLocked}
              onPress={() => void choose()}
            />
            {shown && (
              <Button
                title="Remove"
                variant="secondary"
                size="sm"
                disabled={isLocked || picking}
                onPress={() => {
                  onPick(null);
                  edit({ imageUrl: '' });
                }}
              />
            )}
          </View>
        </View>
        {!picked && !isUploadedPhoto(link) && (
          <TextField
            label="Image link"
            placeholder="Or paste an image link (https://…)"
            keyboardType="url"
            autoCapitalize="none"
            autoCorrect={false}
            maxLength={500}
            {...form.text('imageUrl')}
          />
        )}
        <Text style={opsStyles.caption}>
          {picked ? 'Uploads when you save the dish.' : 'JPEG, PNG, WebP, GIF or AVIF, up to 15 MB.'}
        </Text>
      </View>
    </Section>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 12 },
  preview: { width: 112, height: 112, borderRadius: THEME.borderRadius.md },
  none: { alignItems: 'center', justifyContent: 'center', backgroundColor: THEME.colors.surfaceSubtle },
  buttons: { flex: 1, alignItems: 'flex-start', gap: 8 },
});
