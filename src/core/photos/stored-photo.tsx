import { Image } from 'expo-image';
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { resolveImageUrl } from '@/core/domain/hotels/image-url';
import { THEME } from '@/core/ui/theme';

interface StoredPhotoProps {
  /** As the record holds it. */
  url: string;
  /** The frame that the photo fills. */
  style?: StyleProp<ViewStyle>;
  resizeMode?: 'cover' | 'contain';
}

/** A photo that the platform keeps. For another address it needs another `key`. */
export function StoredPhoto({ url, style, resizeMode = 'cover' }: StoredPhotoProps) {
  const source = resolveImageUrl(url);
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

const styles = StyleSheet.create({
  frame: {
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  missing: { ...THEME.typography.caption, padding: THEME.spacing.sm, textAlign: 'center' },
});
