/*
 * Draws one dish of the menu with its marks, price, description, photo and the control for the
 * cart. The control depends on the dish: one without options gets a stepper once it is in the
 * cart, and otherwise there is an add button. Presses go to the caller with the item, and the new
 * count comes back as qty.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { MenuItem } from '@/core/domain/operations/food';
import { money } from '@/core/format/display';
import { Pill } from '@/core/ui/cards/pill';
import { VegMark } from '@/core/ui/cards/veg-mark';
import { Stepper } from '@/core/ui/fields/stepper';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { MAX_GUEST_QTY } from '../../guest-cart-rules';
import { Icon } from '../../icon';
import { AddButton } from './add-button';
import { DishPhoto } from './dish-photo';
import { dishLabels } from './qr-menu-rules';

interface DishCardProps {
  item: MenuItem;
  /** Units in the cart, whatever their options. */
  qty: number;
  /** No dish can be added. */
  disabled: boolean;
  /** What is in the cart can't be changed either. */
  isLocked: boolean;
  /**
   * Passed to the photo as isNear: when false, the frame keeps its place but no image is loaded.
   */
  hasPhoto: boolean;
  /**
   * Takes the item so that the caller can give the same function to all cards. A new function on
   * each render would defeat the memo, which compares props by identity.
   */
  onAdd: (item: MenuItem) => void;
  onLess: (item: MenuItem) => void;
}

/** Drawn again only when something about this dish changes: a menu has a hundred of them. */
export const QrDishCard = memo(function QrDishCard({
  item,
  qty,
  disabled,
  isLocked,
  hasPhoto,
  onAdd,
  onLess,
}: DishCardProps) {
  // Dishes with options keep the add button even when they are in the cart. Their qty can cover
  // several different choices, so a "less" here wouldn't say which of them to take away.
  const hasOptions = item.modifierGroups.length > 0;
  // Shared by the stepper's "more" and the add button, so the caller decides what adding means for
  // this dish.
  const add = () => onAdd(item);
  // The line under the description joins only the parts that exist: 20 minutes and options give
  // "~20 min · customisable", while a missing or zero time leaves just the second word. The
  // stepper loses both handlers when locked, and "more" also at MAX_GUEST_QTY.
  return (
    <View style={styles.card}>
      <View style={styles.words}>
        <View style={styles.marks}>
          <VegMark isVeg={item.isVeg} />
          {dishLabels(item).map((badge) => (
            <Pill key={badge.text} {...badge} />
          ))}
        </View>
        <Text {...heading(3)} style={styles.name}>
          {item.name}
        </Text>
        <Text style={styles.price}>
          {money(item.price)}
          {hasOptions && <Text style={styles.from}>{'  onwards'}</Text>}
        </Text>
        {!!item.description && (
          <Text numberOfLines={3} style={styles.description}>
            {item.description}
          </Text>
        )}
        <View style={styles.time}>
          {!!item.prepMinutes && <Icon name="time" size={14} color={THEME.colors.textSecondary} />}
          <Text style={styles.small}>
            {[item.prepMinutes && `~${item.prepMinutes} min`, hasOptions && 'customisable']
              .filter(Boolean)
              .join(' · ')}
          </Text>
        </View>
      </View>
      <View style={styles.side}>
        <DishPhoto item={item} isNear={hasPhoto} style={styles.photo} />
        {qty > 0 && !hasOptions ? (
          <Stepper
            value={qty}
            name={item.name}
            onLess={isLocked ? null : () => onLess(item)}
            onMore={isLocked || qty >= MAX_GUEST_QTY ? null : add}
          />
        ) : (
          <AddButton qty={qty} label={item.name} disabled={disabled} onPress={add} />
        )}
      </View>
    </View>
  );
});

/**
 * The side column and the photo are both 128 wide, so change them together. The minWidth of 0 lets
 * long words shrink the text column instead of pushing the photo out.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    gap: 14,
    paddingVertical: THEME.spacing.md,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  words: { flex: 1, minWidth: 0 },
  marks: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    gap: 6,
    minHeight: 22,
  },
  name: { fontSize: 17, lineHeight: 23, fontWeight: '700', color: THEME.colors.text, marginTop: 4 },
  price: { fontSize: 17, lineHeight: 24, fontWeight: '600', color: THEME.colors.text },
  from: { fontSize: 13, fontWeight: '400', color: THEME.colors.textSecondary },
  description: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary, marginTop: 4 },
  time: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 6 },
  small: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary, flexShrink: 1 },
  side: { width: 128, alignItems: 'center', gap: 8 },
  photo: { width: 128, height: 96, borderRadius: THEME.borderRadius.md },
});
