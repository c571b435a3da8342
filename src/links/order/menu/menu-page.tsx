import { useDeferredValue, useState, type ReactNode, type RefObject } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View, type ViewProps } from 'react-native';
import type { MenuItem } from '@/core/domain/operations/food';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { AboveKeyboard } from '@/core/ui/screen/above-keyboard';
import { heading } from '@/core/ui/screen/heading';
import { COLUMN } from '@/core/ui/screen/page-styles';
import { PullToRefresh } from '@/core/ui/screen/pull-to-refresh';
import { THEME } from '@/core/ui/theme';
import type { GuestCart, MenuSection } from '../../guest-cart-rules';
import type { QrMenu } from '../order-records';
import { QrDishCard } from './dish-card';
import { FeaturedCarousel } from './dish-strips';
import { MenuSearchBar } from './menu-search-bar';
import {
  allQrItems,
  cartQuantityOf,
  featuredItems,
  filterQrMenu,
  nearSections,
  qrMenuSections,
} from './qr-menu-rules';
import { TABS_HEIGHT, useMenuScroll } from './use-menu-scroll';

interface MenuPageProps {
  menu: QrMenu;
  cart: GuestCart;
  /** No dish can be added. */
  disabled: boolean;
  isLocked: boolean;
  onAdd: (item: MenuItem) => void;
  onLess: (item: MenuItem) => void;
  scroller: RefObject<ScrollView | null>;
  pull: { refreshing: boolean; onRefresh: () => void };
  /** Above the menu. */
  head: ReactNode;
  /** Lies over the lower edge. */
  foot: ReactNode;
}

export function MenuPage({
  menu,
  cart,
  disabled,
  isLocked,
  onAdd,
  onLess,
  scroller,
  pull,
  head,
  foot,
}: MenuPageProps) {
  const [search, setSearch] = useState('');
  const [vegOnly, setVegOnly] = useState(false);
  const { height } = useWindowDimensions();
  const sections = filterQrMenu(qrMenuSections(menu), search, vegOnly);
  // The first dishes are there at once, however long the menu is, and typing never waits for the list.
  const drawn = useDeferredValue(sections, sections.slice(0, 2));
  const { active, setHeight, follow, jump, showResults } = useMenuScroll(sections, scroller);
  const near = nearSections(drawn, active);
  const featured = search || vegOnly ? [] : featuredItems(menu);

  return (
    <AboveKeyboard>
      <ScrollView
        ref={scroller}
        onScroll={follow}
        scrollEventThrottle={64}
        stickyHeaderIndices={[1]}
        keyboardShouldPersistTaps="handled"
        refreshControl={<PullToRefresh {...pull} />}
        contentContainerStyle={styles.page}
      >
        <Measured part="head" onHeight={setHeight} style={[styles.column, styles.head]}>
          {head}
          <MenuSearchBar
            query={search}
            onQuery={setSearch}
            vegOnly={vegOnly}
            onVegOnly={setVegOnly}
            onFocus={showResults}
          />
        </Measured>
        <View style={styles.tabs}>
          <View style={styles.column}>
            {sections.length > 0 && (
              <Segmented
                options={sections.map(({ id, name, items }) => ({
                  value: id,
                  label: name,
                  count: items.length,
                }))}
                value={active}
                onChange={jump}
              />
            )}
          </View>
        </View>
        <View
          // Few matches leave the search field where it is.
          style={[styles.column, !!search && { minHeight: height }]}
        >
          <Measured part="featured" onHeight={setHeight}>
            <FeaturedCarousel
              items={featured}
              quantityOf={(id) => cartQuantityOf(cart, id)}
              disabled={disabled}
              onAdd={onAdd}
            />
          </Measured>
          {drawn.map((section) => (
            <Measured key={section.id} part={section.id} onHeight={setHeight}>
              <Dishes
                section={section}
                cart={cart}
                disabled={disabled}
                isLocked={isLocked}
                hasPhotos={near.has(section.id)}
                onAdd={onAdd}
                onLess={onLess}
              />
            </Measured>
          ))}
          {sections.length === 0 &&
            (allQrItems(menu).length > 0 ? (
              <Notice title="No dishes match" message="Try another word, or turn off Veg only." />
            ) : (
              <Notice title="No dishes available right now" />
            ))}
        </View>
      </ScrollView>
      <View pointerEvents="box-none" style={styles.foot}>
        {foot}
      </View>
    </AboveKeyboard>
  );
}

interface MeasuredProps extends ViewProps {
  part: string;
  onHeight: (part: string, height: number) => void;
}

function Measured({ part, onHeight, ...view }: MeasuredProps) {
  return <View {...view} onLayout={({ nativeEvent }) => onHeight(part, nativeEvent.layout.height)} />;
}

interface DishesProps extends Pick<MenuPageProps, 'cart' | 'disabled' | 'isLocked' | 'onAdd' | 'onLess'> {
  section: MenuSection;
  hasPhotos: boolean;
}

function Dishes({ section, cart, hasPhotos, ...card }: DishesProps) {
  return (
    <>
      <Text {...heading(2)} style={styles.section}>
        {section.name}
      </Text>
      {section.items.map((item) => (
        <QrDishCard
          key={item.id}
          item={item}
          qty={cartQuantityOf(cart, item.id)}
          hasPhoto={hasPhotos}
          {...card}
        />
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  // The last dish can be read above the cart.
  page: { paddingBottom: 120 },
  column: { ...COLUMN, paddingHorizontal: THEME.spacing.md },
  head: { gap: 12, paddingTop: THEME.spacing.md, paddingBottom: 4 },
  tabs: {
    height: TABS_HEIGHT,
    paddingVertical: 8,
    overflow: 'hidden',
    backgroundColor: THEME.colors.background,
  },
  section: { fontSize: 21, lineHeight: 28, fontWeight: '700', color: THEME.colors.text, marginTop: 12 },
  foot: { position: 'absolute', left: 0, right: 0, bottom: 0 },
});
