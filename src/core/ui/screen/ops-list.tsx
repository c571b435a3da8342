import { useEffect, useImperativeHandle, useRef, type ReactElement, type ReactNode, type Ref } from 'react';
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { FillsRow } from '../cards/record-card';
import { THEME } from '../theme';
import { OpsFrame, useSteadyBody, type OpsFrameProps } from './ops-frame';
import { COLUMN } from './page-styles';
import { PullToRefresh } from './pull-to-refresh';

const GAP = THEME.spacing.sm;
const EDGE = THEME.spacing.md;

export interface OpsListHandle {
  /** Scrolls until the item stands in the middle, also one that isn't drawn yet. Not for several columns. */
  reveal: (index: number) => void;
  /** Whether all of what is drawn there can be seen. */
  shows: (part: Pick<View, 'getBoundingClientRect'>) => boolean;
}

interface OpsListProps<Item> extends OpsFrameProps {
  handle?: Ref<OpsListHandle>;
  items: readonly Item[] | null | undefined;
  keyOf: (item: Item) => string;
  /** What is listed, such as the tab or page: another one starts at its top. */
  listKey?: string | number;
  renderItem: (item: Item) => ReactElement;
  /** The least width of a column, for boards: a wide window then shows several. */
  columnWidth?: number;
  onRefresh?: () => void;
  refreshing?: boolean;
  /** Above the items and scrolling away with them. */
  head?: ReactNode;
  /** Below the items: a pager, or a spinner for the next page. */
  foot?: ReactNode;
  /** In the place of the items while there are none: loading, failed or empty. */
  empty?: ReactNode;
}

/** The frame of a screen that is one list of any length: it draws only the cards in sight. */
export function OpsList<Item>({
  handle,
  items,
  keyOf,
  renderItem,
  listKey,
  columnWidth,
  onRefresh,
  refreshing = false,
  head,
  foot,
  empty,
  ...frame
}: OpsListProps<Item>) {
  const list = useRef<FlatList<Item>>(null);
  const steady = useSteadyBody((offset) => list.current?.scrollToOffset({ offset, animated: false }));
  useEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [listKey]);
  useImperativeHandle(handle, () => ({
    reveal: (index) => list.current?.scrollToIndex({ index, viewPosition: 0.5, animated: false }),
    shows(part) {
      const window = (list.current?.getNativeScrollRef() as View | null)?.getBoundingClientRect?.();
      const { top, bottom } = part.getBoundingClientRect?.() ?? {};
      return !!window && top !== undefined && top >= window.top && bottom <= window.bottom;
    },
  }));
  const { width, fontScale } = useWindowDimensions();
  const room = width - 2 * EDGE;
  const columns = columnWidth
    ? Math.max(1, Math.floor((room + GAP) / (columnWidth * Math.max(1, fontScale) + GAP)))
    : 1;
  const several = columns > 1;

  return (
    <OpsFrame {...frame} wide={!!columnWidth} onNoticeHeight={steady.onNoticeHeight}>
      <FlatList
        ref={list}
        {...steady.body}
        // Only what was drawn once has a known place: the rest is reached by a guess, near enough to be drawn.
        onScrollToIndexFailed={({ index, averageItemLength }) =>
          list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false })
        }
        // A list can't change its number of columns, only start anew.
        key={columns}
        data={items}
        // Many small cards are all drawn again when a search changes: three screens above and below will do.
        // A phone would detach the rows out of sight, and the keyboard would stay on the one before.
        removeClippedSubviews={false}
        windowSize={several ? 7 : 21}
        keyExtractor={keyOf}
        numColumns={columns}
        columnWrapperStyle={several && styles.columns}
        renderItem={({ item }) =>
          several ? (
            <View style={{ width: (room - (columns - 1) * GAP) / columns }}>
              <FillsRow value>{renderItem(item)}</FillsRow>
            </View>
          ) : (
            renderItem(item)
          )
        }
        style={styles.list}
        contentContainerStyle={[styles.body, !columnWidth && styles.column, steady.room]}
        keyboardShouldPersistTaps="handled"
        refreshControl={onRefresh && <PullToRefresh refreshing={refreshing} onRefresh={onRefresh} />}
        ListHeaderComponent={<>{head}</>}
        ListEmptyComponent={<View>{empty}</View>}
        ListFooterComponent={<>{foot}</>}
      />
    </OpsFrame>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  columns: { gap: GAP },
  column: COLUMN,
  body: { padding: EDGE, paddingBottom: THEME.spacing.xxl },
});
