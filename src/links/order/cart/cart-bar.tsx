import { Pressable, StyleSheet, Text, View } from 'react-native';
import { money } from '@/core/format/display';
import { counted } from '@/core/format/words';
import { COLUMN } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { guestCartCount, guestCartSubtotal, type GuestCart } from '../../guest-cart-rules';

interface CartBarProps {
  cart: GuestCart;
  /** The order has gone out without an answer. */
  isUnanswered: boolean;
  onPress: () => void;
}

export function CartBar({ cart, isUnanswered, onPress }: CartBarProps) {
  if (cart.length === 0) return null;
  const count = guestCartCount(cart);
  const subtotal = money(guestCartSubtotal(cart));
  return (
    <View pointerEvents="box-none" style={styles.place}>
      <Pressable
        role="button"
        aria-label={`View cart, ${count} items, ${subtotal}`}
        onPress={onPress}
        style={({ pressed }) => [styles.bar, pressed && styles.pressed]}
      >
        <View style={styles.words}>
          <Text maxFontSizeMultiplier={1.3} style={styles.count}>
            {isUnanswered ? 'YOUR ORDER GOT NO ANSWER' : counted(count, 'ITEM', 'ITEMS')}
          </Text>
          <Text maxFontSizeMultiplier={1.3} style={styles.amount}>
            {subtotal}
            <Text style={styles.taxes}> plus taxes</Text>
          </Text>
        </View>
        <Text maxFontSizeMultiplier={1.3} style={styles.open}>
          View cart ›
        </Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { ...COLUMN, padding: 12 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 64,
    paddingVertical: 10,
    paddingHorizontal: THEME.spacing.md,
    borderRadius: THEME.borderRadius.lg,
    backgroundColor: THEME.colors.accentHover,
    ...THEME.shadows.elevated,
  },
  pressed: { opacity: 0.85 },
  words: { flex: 1, minWidth: 0 },
  count: {
    fontSize: 12,
    lineHeight: 16,
    fontWeight: '700',
    letterSpacing: 0.4,
    color: THEME.colors.textInverse,
  },
  amount: { fontSize: 18, lineHeight: 24, fontWeight: '800', color: THEME.colors.textInverse },
  taxes: { fontSize: 13, fontWeight: '400' },
  open: { fontSize: 17, fontWeight: '700', color: THEME.colors.textInverse },
});
