import { useRef, useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { OpsFrame, useSteadyBody, type OpsFrameProps } from '@/core/ui/screen/ops-frame';
import { PullToRefresh } from '@/core/ui/screen/pull-to-refresh';
import { THEME } from '@/core/ui/theme';

/** The rows are chosen anew after so many points of scrolling, and reach four times as far beyond the window's edges. */
const STEP = 100;

/** The rows to draw, from `start` up to `end`. */
export interface RowsInSight {
  start: number;
  end: number;
}

interface RackFrameProps extends OpsFrameProps {
  onRefresh: () => void;
  refreshing: boolean;
  /** Scrolls away with the rows. */
  head: ReactNode;
  /** Stays above the rows. */
  rowHead?: ReactNode;
  rowCount: number;
  /** All are equally high, so that hundreds of them can be scrolled without being drawn. */
  rowHeight: number;
  /** In the place of the rows while there are none. */
  empty: ReactNode;
  children: (rows: RowsInSight) => ReactNode;
}

export function RackFrame({
  onRefresh,
  refreshing,
  head,
  rowHead,
  rowCount,
  rowHeight,
  empty,
  children,
  ...frame
}: RackFrameProps) {
  const scroller = useRef<ScrollView>(null);
  const steady = useSteadyBody((y) => scroller.current?.scrollTo({ y, animated: false }));
  const [offset, setOffset] = useState(0);
  const [top, setTop] = useState(0);
  const [height, setHeight] = useState(800);

  const firstInSight = (offset - top) / rowHeight;
  const beyond = (4 * STEP) / rowHeight;
  const inSight = (height + STEP) / rowHeight;
  const start = Math.max(0, Math.min(Math.floor(firstInSight - beyond), rowCount - Math.ceil(inSight)));
  const end = Math.min(rowCount, Math.ceil(firstInSight + inSight + beyond));

  return (
    <OpsFrame {...frame} wide onNoticeHeight={steady.onNoticeHeight}>
      <ScrollView
        ref={scroller}
        onLayout={(event) => {
          steady.body.onLayout(event);
          setHeight(event.nativeEvent.layout.height);
        }}
        onScroll={(event) => {
          steady.body.onScroll(event);
          setOffset(Math.floor(event.nativeEvent.contentOffset.y / STEP) * STEP);
        }}
        scrollEventThrottle={16}
        stickyHeaderIndices={[1]}
        style={styles.scroller}
        contentContainerStyle={[styles.body, steady.room]}
        refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={onRefresh} />}
      >
        <View style={styles.head}>{head}</View>
        <View>{rowCount > 0 && rowHead}</View>
        <View onLayout={({ nativeEvent }) => setTop(nativeEvent.layout.y)}>
          {rowCount > 0 ? (
            <View style={{ height: rowCount * rowHeight }}>{children({ start, end })}</View>
          ) : (
            <View style={styles.empty}>{empty}</View>
          )}
        </View>
      </ScrollView>
    </OpsFrame>
  );
}

const styles = StyleSheet.create({
  scroller: { flex: 1 },
  body: { paddingBottom: THEME.spacing.xl },
  head: { padding: THEME.spacing.md, paddingTop: 12, paddingBottom: 12 },
  empty: { paddingHorizontal: THEME.spacing.md },
});
