import { useState, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { toggleOption } from '@/core/domain/operations/dish-options';
import type { MenuItem, OptionSelection } from '@/core/domain/operations/food';
import { money } from '@/core/format/display';
import { counted } from '@/core/format/words';
import { LoadedList } from '@/core/query/loaded-list';
import type { Reading } from '@/core/query/reading';
import { Notice } from '@/core/ui/cards/notice';
import { SearchField } from '@/core/ui/fields/search-field';
import { Segmented } from '@/core/ui/fields/segmented';
import { THEME } from '@/core/ui/theme';
import { newKey } from '@/core/write/idempotency-key';
import type { Outlet, OutletMenu } from '../../core/records/menu';
import { useSameFunction } from '../use-same-function';
import {
  addToCart,
  atMenuPrice,
  cartCount,
  cartNet,
  filterMenu,
  menuTabs,
  orderableItems,
  type CartChange,
  type PosCart,
} from './cart-rules';
import { MenuTile } from './menu-tile';
import { OptionsSheet } from './options-sheet';
import { ReviewSheet, type Saving } from './review-sheet';

interface OrderPadProps extends Saving {
  title: string;
  /** In place of the outlet's name. */
  subtitle?: string;
  menu: Reading<OutletMenu>;
  cart: PosCart;
  onCart: (change: CartChange) => void;
  isLocked: boolean;
  refuse: (reason: string | null) => void;
  isReviewing: boolean;
  onReview: (isReviewing: boolean) => void;
  /** Above the menu. */
  head?: ReactNode;
  /** Above and below the dishes that are reviewed. */
  reviewHead?: ReactNode;
  reviewFoot?: ReactNode;
}

/** The outlet's dishes as tiles, and what has been picked of them. */
export function OrderPad({
  title,
  subtitle,
  menu,
  cart: picked,
  onCart,
  isLocked,
  refuse,
  isReviewing,
  onReview,
  head,
  reviewHead,
  reviewFoot,
  ...saving
}: OrderPadProps) {
  const [chosenTab, setTab] = useState('all');
  const [search, setSearch] = useState('');
  const [isChoosing, setIsChoosing] = useState(false);
  const [options, setOptions] = useState<{ item: MenuItem; selection: OptionSelection } | null>(null);

  const { failure } = saving.submission;
  const outlet = menu.data?.outlet;
  const cart = picked.map((line) => ({ ...line, item: atMenuPrice(line.item, menu.data) }));
  const dishes = orderableItems(menu.data);
  const tabs = menuTabs(menu.data);
  const tab = tabs.some(({ value }) => value === chosenTab) ? chosenTab : 'all';
  const counts = new Map<string, number>();
  for (const { item, quantity } of cart) counts.set(item.id, (counts.get(item.id) ?? 0) + quantity);

  function add(item: MenuItem, optionIds: readonly string[]) {
    const key = newKey('l');
    onCart((now) => addToCart(now, item, optionIds, key));
  }

  function pick(item: MenuItem) {
    if (item.modifierGroups.length === 0) return add(item, []);
    setOptions({ item, selection: options?.item.id === item.id ? options.selection : {} });
    setIsChoosing(true);
  }
  const onPick = useSameFunction(pick);

  return (
    <>
      <LoadedList
        query={menu}
        failed="Could not load the menu"
        loading="Loading menu…"
        title={title}
        subtitle={subtitle ?? outlet?.name}
        top={
          <View style={styles.top}>
            <View style={styles.search}>
              <SearchField
                label="Search menu"
                value={search}
                onChangeText={setSearch}
                maxLength={60}
                selectTextOnFocus
              />
            </View>
            {tabs.length > 1 && (
              <View style={styles.categories}>
                <Segmented options={tabs} value={tab} onChange={setTab} />
              </View>
            )}
          </View>
        }
        // Such as that the attempt before, whose screen was left, has arrived: said before anything is picked.
        notice={!isReviewing && !!failure && <Notice tone="warning" title={failure} />}
        head={<View style={!!search && styles.hidden}>{head}</View>}
        items={filterMenu(dishes, tab, search)}
        listKey={`${tab} ${search}`}
        keyOf={({ id }) => id}
        columnWidth={156}
        renderItem={(item) => (
          <MenuTile item={item} count={counts.get(item.id) ?? 0} disabled={isLocked} onPick={onPick} />
        )}
        empty={<Notice title={dishes.length > 0 ? 'No items match' : 'Nothing on the menu is available'} />}
        footer={
          cart.length > 0 && (
            <CartBar
              cart={cart}
              onPress={() => {
                if (!saving.submission.unanswered) refuse(null);
                onReview(true);
              }}
            />
          )
        }
      />
      {isChoosing && options && (
        <OptionsSheet
          {...options}
          item={atMenuPrice(options.item, menu.data)}
          onToggle={(group, optionId) =>
            setOptions((now) => now && { ...now, selection: toggleOption(now.selection, group, optionId) })
          }
          onClose={() => setIsChoosing(false)}
          onAdd={(optionIds) => {
            add(options.item, optionIds);
            setIsChoosing(false);
          }}
        />
      )}
      {isReviewing && (
        <ReviewSheet
          {...saving}
          title={title}
          subtitle={outlet ? chargesText(outlet) : null}
          cart={cart}
          onCart={onCart}
          isLocked={isLocked}
          head={reviewHead}
          foot={reviewFoot}
          onClose={() => onReview(false)}
        />
      )}
    </>
  );
}

function chargesText({ taxPercent, serviceChargePercent }: Outlet): string {
  const service = amountOf(serviceChargePercent);
  return `GST ${amountOf(taxPercent)}%${service ? ` and ${service}% service charge` : ''} are added on the bill.`;
}

function CartBar({ cart, onPress }: { cart: PosCart; onPress: () => void }) {
  const count = cartCount(cart);
  const total = money(cartNet(cart));
  return (
    <Pressable
      role="button"
      aria-label={`Review order, ${count} items, ${total}`}
      onPress={onPress}
      style={({ pressed }) => [styles.bar, pressed && styles.pressed]}
    >
      <Text style={styles.total}>{`${counted(count, 'item')} · ${total}`}</Text>
      <Text style={styles.review}>Review ›</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // Side by side in a wide window.
  top: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: THEME.spacing.xl },
  search: { flexGrow: 1, flexBasis: 240 },
  categories: { flexGrow: 2, flexShrink: 1, flexBasis: 480 },
  hidden: { display: 'none' },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    minHeight: 56,
    paddingVertical: 10,
    paddingHorizontal: THEME.spacing.md,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.accentHover,
  },
  pressed: { opacity: 0.85 },
  total: {
    flexShrink: 1,
    fontSize: 18,
    lineHeight: 24,
    fontWeight: '700',
    color: THEME.colors.textInverse,
    fontVariant: ['tabular-nums'],
  },
  review: { fontSize: 17, lineHeight: 24, fontWeight: '700', color: THEME.colors.textInverse },
});
