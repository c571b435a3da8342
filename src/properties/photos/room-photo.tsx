/*
 * Shows one photo in a frame, with a spinner until it has loaded and a text in its place if it
 * can't be shown. If `resolveImageUrl` gives nothing, the state starts as 'failed', so that no
 * spinner waits for an event that can't come.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { resolveImageUrl } from '@/core/domain/hotels/image-url';
import { THEME } from '@/core/ui/theme';

interface RoomPhotoProps {
  /** As the record holds it. */
  url: string;
  /** The frame that the photo fills. */
  style?: StyleProp<ViewStyle>;
  resizeMode?: 'cover' | 'contain';
}

/** One photo of a room or property. For another address it needs another `key`. */
export function RoomPhoto({ url, style, resizeMode = 'cover' }: RoomPhotoProps) {
  const source = resolveImageUrl(url);
  // The initial value counts at the first render only. With a new `url` under the same `key`, an
  // earlier 'failed' would stay and the image would not be mounted again.
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>(source ? 'loading' : 'failed');
  return (
    <View style={[styles.frame, style]}>
      {state === 'failed' ? (
        <Text style={styles.missing}>Image unavailable</Text>
      ) : (
        <Image
          source={source}
          contentFit={resizeMode}
          onLoad={() => setState('shown')}
          onError={() => setState('failed')}
          style={StyleSheet.absoluteFill}
        />
      )}
      {state === 'loading' && <ActivityIndicator color={THEME.colors.textMuted} />}
    </View>
  );
}

/**
 * The image lies absolutely in the frame and gives it no height, so the size has to come from the
 * `style` passed in.
 */
const styles = StyleSheet.create({
  frame: {
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  missing: { ...THEME.typography.caption, padding: THEME.spacing.sm, textAlign: 'center' },
});
