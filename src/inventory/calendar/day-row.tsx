import { useEffect, useRef, useState, type ReactElement } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { THEME } from '@/core/ui/theme';
import type { RowsTogether } from './rows-together';

const GAP = 8;
const EDGE = THEME.spacing.md;

/** From one day to the next. */
export const dayStep = (columnWidth: number) => columnWidth + GAP;

/** Columns that are drawn beyond each edge, ready for a swipe. */
const AHEAD = 3;

interface DayRowProps<Day> {
  days: readonly Day[];
  /** All are equally wide, so that a year of them can be scrolled without being drawn. */
  columnWidth: number;
  renderDay: (day: Day) => ReactElement;
  /** Shared with the rows that show the same days. */
  together?: RowsTogether;
}

/**
 * The days of a room category side by side, of which only those near the window are drawn. A `FlatList` does far more for
 * each step than these columns need, and falls behind a swipe on a slow phone.
 */
export function DayRow<Day extends { date: string }>({
  days,
  columnWidth,
  renderDay,
  together,
}: DayRowProps<Day>) {
  const step = dayStep(columnWidth);
  const inSight = Math.ceil(useWindowDimensions().width / step) + 1;
  const [offset, setOffset] = useState(() => Math.floor((together?.offset ?? 0) / step));
  const row = useRef<ScrollView>(null);
  useEffect(() => together?.join(row.current), [together]);
  const start = Math.max(0, Math.min(offset, days.length - inSight) - AHEAD);
  const end = Math.min(days.length, offset + inSight + AHEAD);
  return (
    <ScrollView
      ref={row}
      horizontal
      onScroll={({ nativeEvent: { contentOffset } }) => {
        setOffset(Math.floor(contentOffset.x / step));
        together?.moved(row.current, contentOffset.x);
      }}
      onContentSizeChange={() => together && row.current?.scrollTo({ x: together.offset, animated: false })}
      scrollEventThrottle={16}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.row}
    >
      <View style={{ width: start * step }} />
      {days.slice(start, end).map((day) => (
        <View key={day.date} style={{ width: step, paddingRight: GAP }}>
          {renderDay(day)}
        </View>
      ))}
      <View style={{ width: (days.length - end) * step }} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { paddingLeft: EDGE, paddingRight: EDGE - GAP, paddingBottom: 12 },
});
