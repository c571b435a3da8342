/*
 * Two horizontal strips of small dish cards: recommended dishes, and suggestions that go with the
 * cart. Both turn their list into the same card inside the same scrolling frame, and differ in the
 * count, the reason and what they pass to onAdd. An empty list draws nothing, not even the title.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { MenuItem } from '@/core/domain/operations/food';
import { money } from '@/core/format/display';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { VegMark } from '@/core/ui/cards/veg-mark';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { AddButton } from './add-button';
import { DishPhoto } from './dish-photo';
import type { QrSuggestion } from './qr-menu-rules';

interface FeaturedProps {
  items: readonly MenuItem[];
  /**
   * Asked for each dish while drawing, so the button shows what is in the cart at that render.
   */
  quantityOf: (itemId: string) => number;
  disabled: boolean;
  onAdd: (item: MenuItem) => void;
}

export function FeaturedCarousel({ items, quantityOf, disabled, onAdd }: FeaturedProps) {
  if (items.length === 0) return null;
  return (
    <Strip title="Recommended for you">
      {items.map((item) => (
        <StripCard
          key={item.id}
          item={item}
          markSize={12}
          qty={quantityOf(item.id)}
          disabled={disabled}
          onAdd={() => onAdd(item)}
        />
      ))}
    </Strip>
  );
}

interface SuggestionsProps {
  suggestions: readonly QrSuggestion[];
  disabled: boolean;
  /**
   * Gets the whole suggestion, not just the dish, so that the caller still knows which item in the
   * cart led to it.
   */
  onAdd: (suggestion: QrSuggestion) => void;
}

/**
 * The count is fixed at 0, so the button here is a plain ADD. The dish id serves as the key, which
 * means a dish may appear only once in the list.
 */
export function SuggestionsRail({ suggestions, disabled, onAdd }: SuggestionsProps) {
  if (suggestions.length === 0) return null;
  return (
    <Strip title="Complete your meal">
      {suggestions.map((suggestion) => (
        <StripCard
          key={suggestion.item.id}
          item={suggestion.item}
          markSize={10}
          reason={suggestion.reason}
          qty={0}
          disabled={disabled}
          onAdd={() => onAdd(suggestion)}
        />
      ))}
    </Strip>
  );
}

/** Reaches to the edges of the page or sheet that it stands in. */
function Strip({ title, children }: { title: string; children: ReactNode }) {
  // Taps on a card's button work while the keyboard is open; by default the first tap would only
  // close it.
  return (
    <View style={styles.strip}>
      <Text {...heading(2)} style={styles.title}>
        {title}
      </Text>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.row}
        contentContainerStyle={styles.cards}
      >
        {children}
      </ScrollView>
    </View>
  );
}

interface StripCardProps {
  item: MenuItem;
  /**
   * The size of the veg mark: 12 in the recommended strip, 10 among the suggestions.
   */
  markSize: number;
  /**
   * One line under the name, left out when missing or empty.
   */
  reason?: string;
  qty: number;
  disabled: boolean;
  onAdd: () => void;
}

/**
 * The photo is asked for without isNear and so loads as soon as the card is drawn. Name and reason
 * are cut to one line each, which keeps the cards of a strip at a similar height.
 */
function StripCard({ item, markSize, reason, qty, disabled, onAdd }: StripCardProps) {
  return (
    <View style={styles.card}>
      <DishPhoto item={item} style={styles.photo} />
      <View style={styles.words}>
        <View style={styles.nameRow}>
          <VegMark isVeg={item.isVeg} size={markSize} />
          <Text numberOfLines={1} style={styles.name}>
            {item.name}
          </Text>
        </View>
        {!!reason && (
          <Text numberOfLines={1} style={styles.reason}>
            {reason}
          </Text>
        )}
        <View style={styles.foot}>
          <Text style={styles.price}>{money(item.price)}</Text>
          <AddButton small qty={qty} label={item.name} disabled={disabled} onPress={onAdd} />
        </View>
      </View>
    </View>
  );
}

/**
 * The row's negative margin cancels the page's padding, and the same amount returns as padding
 * inside the scroller. The first card thus lines up with the title, yet cards slide to the very
 * edge. This holds only in a parent padded by THEME.spacing.md. In the foot, price and button wrap
 * onto two lines when 184 points are too narrow for both.
 */
const styles = StyleSheet.create({
  strip: { marginBottom: THEME.spacing.md },
  title: { ...THEME.typography.h2, marginBottom: 10 },
  row: { marginHorizontal: -THEME.spacing.md },
  cards: { gap: 10, paddingHorizontal: THEME.spacing.md },
  card: { ...CARD_LOOK, width: 184, overflow: 'hidden' },
  photo: { height: 88 },
  words: { flex: 1, padding: 10, gap: 4 },
  nameRow: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flex: 1, fontSize: 15, lineHeight: 20, fontWeight: '700', color: THEME.colors.text },
  reason: { fontSize: 12, lineHeight: 16, color: TONE_COLORS.accent.text },
  foot: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 4,
  },
  price: { fontSize: 15, fontWeight: '600', color: THEME.colors.text },
});
