import { Image } from 'expo-image';
import { StyleSheet, Text, View } from 'react-native';
import { resolveImageUrl } from '@/core/domain/hotels/image-url';
import type { MenuItem } from '@/core/domain/operations/food';
import { money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { VegMark } from '@/core/ui/cards/veg-mark';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

interface DishRowProps {
  item: MenuItem;
  /** Units in the cart, with whatever options. */
  count: number;
  disabled: boolean;
  onAdd: () => void;
}

export function DishRow({ item, count, disabled, onAdd }: DishRowProps) {
  const picture = resolveImageUrl(item.imageUrl);
  return (
    <View style={styles.card}>
      <View style={styles.words}>
        <View style={styles.head}>
          <VegMark isVeg={item.isVeg} />
          <Text style={styles.name}>{item.name}</Text>
        </View>
        {!!item.description && (
          <Text numberOfLines={2} style={styles.description}>
            {item.description}
          </Text>
        )}
        <Text style={styles.price}>
          {money(item.price)}
          {!!item.prepMinutes && <Text style={styles.minutes}>{`  ~${item.prepMinutes} min`}</Text>}
        </Text>
      </View>
      <View style={styles.side}>
        {!!picture && <Image source={picture} contentFit="cover" style={styles.picture} />}
        <Button
          title="ADD"
          accessibilityLabel={`Add ${item.name}`}
          variant="outline"
          size="sm"
          disabled={disabled}
          onPress={onAdd}
        />
        {count > 0 && <Text style={styles.count}>{`${count} in your order`}</Text>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { ...CARD_LOOK, flexDirection: 'row', gap: 12, padding: 12, marginBottom: THEME.spacing.sm },
  words: { flex: 1, minWidth: 0, gap: 3 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flex: 1, fontSize: 16, lineHeight: 22, fontWeight: '700', color: THEME.colors.text },
  description: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  price: { fontSize: 16, lineHeight: 22, fontWeight: '600', color: THEME.colors.text },
  minutes: { fontSize: 13, fontWeight: '400', color: THEME.colors.textSecondary },
  side: { width: 96, gap: 6 },
  picture: {
    width: 96,
    height: 72,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  count: {
    fontSize: 12,
    lineHeight: 16,
    fontWeight: '600',
    textAlign: 'center',
    color: TONE_COLORS.accent.text,
  },
});
