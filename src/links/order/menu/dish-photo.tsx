/*
 * Shows a dish's photo in a fixed frame, or an icon when there is no address or loading failed.
 * While the dish is far away the frame stays empty, so the layout doesn't jump when the photo
 * arrives.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { resolveImageUrl } from '@/core/domain/hotels/image-url';
import type { MenuItem } from '@/core/domain/operations/food';
import { THEME } from '@/core/ui/theme';
import { Icon } from '../../icon';

interface DishPhotoProps {
  item: Pick<MenuItem, 'imageUrl'>;
  /** False while it is far from sight: on weak Wi-Fi a whole menu of photos would hold up the order. */
  isNear?: boolean;
  style: StyleProp<ViewStyle>;
}

export function DishPhoto({ item, isNear = true, style }: DishPhotoProps) {
  const address = resolveImageUrl(item.imageUrl);
  // Holds the address that failed, not a flag, so a changed address is tried afresh without a
  // reset.
  const [failed, setFailed] = useState<string>();
  const isShown = address && address !== failed;
  return (
    <View style={[styles.frame, style]}>
      {!isShown && <Icon name="restaurant" size={28} color={THEME.colors.textLight} />}
      {isShown && isNear && (
        <Image
          source={address}
          contentFit="cover"
          transition={150}
          onError={() => setFailed(address)}
          style={StyleSheet.absoluteFill}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: THEME.colors.surfaceSubtle,
  },
});
