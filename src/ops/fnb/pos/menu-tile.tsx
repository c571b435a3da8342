import { Image } from 'expo-image';
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { resolveImageUrl } from '@/core/domain/hotels/image-url';
import type { MenuItem } from '@/core/domain/operations/food';
import { money } from '@/core/format/display';
import { unbroken } from '@/core/format/words';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { VegMark } from '@/core/ui/cards/veg-mark';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

interface MenuTileProps {
  item: MenuItem;
  /** Units in the cart, whatever their options. */
  count: number;
  disabled: boolean;
  onPick: (item: MenuItem) => void;
}

/** One tap puts the dish into the cart. Drawn again only when something about it changes. */
export const MenuTile = memo(function MenuTile({ item, count, disabled, onPick }: MenuTileProps) {
  const { name, isVeg, imageUrl, modifierGroups } = item;
  const price = money(item.price);
  const photo = resolveImageUrl(imageUrl);
  const spoken = [name, isVeg ? 'veg' : 'non-veg', price, count > 0 && `${count} in order`];
  return (
    <Pressable
      role="button"
      aria-label={spoken.filter(Boolean).join(', ')}
      disabled={disabled}
      onPress={() => onPick(item)}
      style={({ pressed }) => [
        styles.tile,
        count > 0 && styles.chosen,
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      <Text numberOfLines={2} style={styles.name}>
        {name}
      </Text>
      <View style={styles.foot}>
        {photo && <Image source={photo} contentFit="cover" recyclingKey={item.id} style={styles.photo} />}
        <Text style={styles.caption}>
          <Text style={styles.price}>{price}</Text>
          {modifierGroups.length > 0 && ' · options'}
          {count > 0 && <Text style={styles.count}>{` · ${unbroken(`${count} added`)}`}</Text>}
        </Text>
        <VegMark isVeg={isVeg} />
      </View>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  tile: {
    ...CARD_LOOK,
    flexGrow: 1,
    minHeight: 104,
    justifyContent: 'space-between',
    gap: 6,
    padding: 12,
    marginBottom: THEME.spacing.sm,
    borderWidth: 1.5,
  },
  chosen: { borderColor: THEME.colors.accent, backgroundColor: TONE_COLORS.accent.background },
  pressed: { backgroundColor: THEME.colors.border },
  disabled: { opacity: 0.5 },
  name: { fontSize: 16, lineHeight: 21, fontWeight: '700', color: THEME.colors.text },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 36 },
  photo: { width: 36, height: 36, borderRadius: THEME.borderRadius.sm },
  caption: { flex: 1, fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  price: { fontSize: 14, fontWeight: '600', color: THEME.colors.text },
  count: { fontWeight: '700', color: TONE_COLORS.accent.text },
});
