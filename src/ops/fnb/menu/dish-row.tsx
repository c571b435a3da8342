import { Image } from 'expo-image';
import { memo, useState } from 'react';
import { Pressable, StyleSheet, Switch, Text, View } from 'react-native';
import { resolveImageUrl } from '@/core/domain/hotels/image-url';
import type { MenuItem } from '@/core/domain/operations/food';
import { VegMark } from '@/core/ui/cards/veg-mark';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { dishFacts } from './menu-rules';

interface DishRowProps {
  dish: MenuItem;
  /** Where it stands in its section. */
  isFirst: boolean;
  isLast: boolean;
  isSaving: boolean;
  onSwitch: (dish: MenuItem) => void;
  /** Left out for those who may only mark it as sold out. */
  onEdit?: (dish: MenuItem) => void;
}

/** One dish of the menu, with the switch that takes it off sale. Drawn again only when something about it changes. */
export const DishRow = memo(function DishRow({
  dish,
  isFirst,
  isLast,
  isSaving,
  onSwitch,
  onEdit,
}: DishRowProps) {
  const { name, isAvailable } = dish;
  return (
    <View style={[styles.row, isFirst && styles.first, isLast && styles.last]}>
      {onEdit ? (
        <Pressable
          role="button"
          aria-label={`Edit ${name}`}
          onPress={() => onEdit(dish)}
          style={({ pressed }) => [styles.dish, pressed && styles.pressed]}
        >
          <DishTexts dish={dish} />
        </Pressable>
      ) : (
        <View style={styles.dish}>
          <DishTexts dish={dish} />
        </View>
      )}
      <View style={styles.sale}>
        {/* All of the corner works, for a thumb in a hurry. */}
        <Pressable
          accessible={false}
          tabIndex={-1}
          disabled={isSaving}
          onPress={() => onSwitch(dish)}
          style={StyleSheet.absoluteFill}
        />
        <Switch
          accessibilityLabel={`${name} available`}
          value={isAvailable}
          onValueChange={() => onSwitch(dish)}
          disabled={isSaving}
          trackColor={{ true: '#99F6E4', false: THEME.colors.borderDark }}
          thumbColor={isAvailable ? THEME.colors.accent : THEME.colors.surface}
        />
        <Text
          pointerEvents="none"
          maxFontSizeMultiplier={1.5}
          style={[styles.state, !isAvailable && styles.soldOut]}
        >
          {isSaving ? 'Saving…' : isAvailable ? 'On' : 'Sold out'}
        </Text>
      </View>
    </View>
  );
});

function DishTexts({ dish }: { dish: MenuItem }) {
  const photo = resolveImageUrl(dish.imageUrl);
  const [lost, setLost] = useState<string>();
  return (
    <>
      {photo && photo !== lost && (
        <Image source={photo} contentFit="cover" onError={() => setLost(photo)} style={styles.photo} />
      )}
      <View style={styles.texts}>
        <View style={styles.title}>
          <View style={styles.mark}>
            <VegMark isVeg={dish.isVeg} />
          </View>
          <Text numberOfLines={2} style={[styles.name, !dish.isAvailable && styles.off]}>
            {dish.name}
          </Text>
        </View>
        <Text style={styles.facts}>{dishFacts(dish)}</Text>
      </View>
    </>
  );
}

const CORNER = THEME.borderRadius.md;

const styles = StyleSheet.create({
  first: { borderTopWidth: 1, borderTopLeftRadius: CORNER, borderTopRightRadius: CORNER },
  last: { borderBottomLeftRadius: CORNER, borderBottomRightRadius: CORNER },
  row: {
    flexDirection: 'row',
    alignItems: 'stretch',
    backgroundColor: THEME.colors.surface,
    borderWidth: 1,
    borderTopWidth: 0,
    overflow: 'hidden',
    borderColor: THEME.colors.border,
  },
  dish: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 64,
    padding: 10,
  },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  photo: {
    width: 44,
    height: 44,
    borderRadius: THEME.borderRadius.sm,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  texts: { flex: 1, minWidth: 0 },
  title: { flexDirection: 'row', gap: 6 },
  mark: { paddingTop: 3 },
  name: { ...opsStyles.title, flex: 1, lineHeight: 20 },
  off: { textDecorationLine: 'line-through', color: THEME.colors.textMuted },
  facts: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary, marginTop: 2 },
  sale: { width: 76, alignItems: 'center', justifyContent: 'center', gap: 2, paddingVertical: 8 },
  state: { fontSize: 12, fontWeight: '600', color: THEME.colors.textSecondary },
  soldOut: { color: TONE_COLORS.danger.text },
});
