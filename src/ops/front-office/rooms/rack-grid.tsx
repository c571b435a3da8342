import { memo, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import {
  ActivityIndicator,
  Animated,
  Platform,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';
import { weekday } from '@/core/format/calendar';
import { THEME } from '@/core/ui/theme';
import type { Rack, RackUnit } from '../../core/records/rack';
import { RACK_COLORS } from './rack-colors';
import type { RowsInSight } from './rack-frame';
import { RackRow, ROW_HEIGHT, type RackRowProps } from './rack-row';
import { freeOnDate, isWeekend, occupancyByDate } from './rack-rules';
import type { RackSelection } from './rack-selection-rules';
import { RoomDot } from './room-dot';

const GROWTH = 1.2;

/** The nights are chosen anew after so many columns of scrolling, and reach as far beyond the window's edges. */
const STEP = 4;

interface RackHeadProps {
  rack: Rack;
  /** Missing while only the rooms are known, and not yet their nights. */
  isLoading: boolean;
  businessDate: string;
  columnWidth: number;
  /** Of the fixed column with the rooms. */
  roomWidth: number;
  /** How far the nights are scrolled to the left. */
  scrolled: Animated.Value;
}

/** The dates, each with its rooms taken and free. */
export function RackHead({ rack, isLoading, businessDate, columnWidth, roomWidth, scrolled }: RackHeadProps) {
  return (
    <View style={styles.head}>
      <View style={[styles.corner, { width: roomWidth }]}>
        {isLoading ? (
          <ActivityIndicator color={THEME.colors.primary} accessibilityLabel="Loading" />
        ) : (
          <Text maxFontSizeMultiplier={GROWTH} style={styles.cornerText}>
            Room
          </Text>
        )}
      </View>
      <View style={styles.dates}>
        <Animated.View style={[styles.row, { transform: [{ translateX: Animated.multiply(scrolled, -1) }] }]}>
          <Dates rack={rack} isLoading={isLoading} businessDate={businessDate} columnWidth={columnWidth} />
        </Animated.View>
      </View>
    </View>
  );
}

const Dates = memo(function Dates({
  rack,
  isLoading,
  businessDate,
  columnWidth,
}: Omit<RackHeadProps, 'roomWidth' | 'scrolled'>) {
  const taken = occupancyByDate(rack);
  return rack.dates.map((date) => {
    const day = [styles.day, date === businessDate && styles.today];
    return (
      <View key={date} style={[styles.date, { width: columnWidth }, isWeekend(date) && styles.weekend]}>
        <Text maxFontSizeMultiplier={GROWTH} style={[day, styles.weekday]}>
          {weekday(date)}
        </Text>
        <Text maxFontSizeMultiplier={GROWTH} style={day}>
          {date.slice(-2)}
        </Text>
        <Text maxFontSizeMultiplier={GROWTH} style={styles.counts}>
          {/* Guests who have left count no longer: a past night would look empty. */}
          {isLoading || date < businessDate ? (
            ' '
          ) : (
            <>
              <Text style={styles.taken}>{taken[date] ?? 0}</Text>/
              <Text style={styles.free}>{freeOnDate(rack, date)}</Text>
            </>
          )}
        </Text>
      </View>
    );
  });
});

interface RackGridProps extends Pick<
  RackRowProps,
  'dates' | 'businessDate' | 'columnWidth' | 'firstInSight' | 'isLoading' | 'onOpen' | 'onTap'
> {
  units: readonly RackUnit[];
  rows: RowsInSight;
  selection: RackSelection | null;
  roomWidth: number;
  scrolled: Animated.Value;
}

/** One row for each room and one column for each night. The rooms stay in sight while the nights are scrolled. */
export function RackGrid({ units, rows, selection, roomWidth, scrolled, ...row }: RackGridProps) {
  const { columnWidth, firstInSight, dates } = row;
  const startOffset = firstInSight * columnWidth;
  const toStep = (column: number) => Math.floor(column / STEP) * STEP;
  const [column, setColumn] = useState(() => toStep(firstInSight));
  const inSight = Math.ceil((useWindowDimensions().width - roomWidth) / columnWidth);
  const start = Math.max(0, column - STEP);
  const end = Math.min(dates.length, column + inSight + 2 * STEP);
  const scroller = useRef<ScrollView>(null);
  const toStart = () => scroller.current?.scrollTo({ x: startOffset, animated: false });
  // The phone can only scroll once the nights are laid out; later changes of size are rows that come and go.
  const isPlaced = useRef(false);
  const place = () => {
    if (!isPlaced.current) toStart();
    isPlaced.current = true;
  };
  const open = useEffectEvent(() => {
    scrolled.setValue(startOffset);
    toStart();
  });
  // Only on opening: later it would move the nights under the finger.
  useLayoutEffect(() => open(), []);
  const shown = units.slice(rows.start, rows.end);
  const above = { height: rows.start * ROW_HEIGHT };
  return (
    <View style={styles.grid}>
      <View style={[styles.rooms, { width: roomWidth }]}>
        <View style={above} />
        {shown.map((unit) => (
          <RoomHead key={unit.id} unit={unit} />
        ))}
      </View>
      <Animated.ScrollView
        ref={scroller}
        horizontal
        onContentSizeChange={place}
        onScroll={Animated.event([{ nativeEvent: { contentOffset: { x: scrolled } } }], {
          useNativeDriver: Platform.OS !== 'web',
          listener: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
            setColumn(toStep(nativeEvent.contentOffset.x / columnWidth)),
        })}
        scrollEventThrottle={16}
      >
        <View style={{ width: dates.length * columnWidth }}>
          <View style={above} />
          {shown.map((unit) => {
            const chosen = selection?.unitIds.includes(unit.id) ? selection : null;
            return (
              <RackRow
                {...row}
                start={start}
                end={end}
                key={unit.id}
                unit={unit}
                checkIn={chosen?.checkIn}
                lastNight={chosen?.lastNight}
              />
            );
          })}
        </View>
      </Animated.ScrollView>
    </View>
  );
}

const RoomHead = memo(function RoomHead({ unit }: { unit: RackUnit }) {
  return (
    <View style={styles.room}>
      <View style={styles.numberLine}>
        <RoomDot status={unit.housekeepingStatus} />
        <Text numberOfLines={1} maxFontSizeMultiplier={GROWTH} style={styles.number}>
          {unit.number}
        </Text>
      </View>
      <Text numberOfLines={1} maxFontSizeMultiplier={GROWTH} style={styles.category}>
        {unit.categoryName}
      </Text>
    </View>
  );
});

const LINE = { borderBottomWidth: 1, borderBottomColor: THEME.colors.border } as const;

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  head: { ...LINE, flexDirection: 'row', borderTopWidth: 1, borderTopColor: THEME.colors.border },
  corner: {
    justifyContent: 'center',
    paddingLeft: THEME.spacing.md,
    alignItems: 'flex-start',
    backgroundColor: THEME.colors.surface,
  },
  cornerText: { fontSize: 12, fontWeight: '700', color: THEME.colors.textSecondary },
  dates: { flex: 1, overflow: 'hidden', backgroundColor: THEME.colors.surface },
  date: { alignItems: 'center', paddingVertical: 5 },
  weekend: { backgroundColor: RACK_COLORS.weekend },
  day: { fontSize: 16, lineHeight: 20, fontWeight: '600', color: THEME.colors.textSecondary },
  weekday: { fontSize: 12, lineHeight: 16 },
  today: { fontWeight: '800', color: THEME.colors.primary },
  counts: { fontSize: 12, lineHeight: 16, fontWeight: '700', color: THEME.colors.textSecondary },
  taken: { color: RACK_COLORS.occupied },
  free: { color: RACK_COLORS.freeText },
  grid: { flexDirection: 'row', backgroundColor: THEME.colors.surface },
  rooms: { borderRightWidth: 1, borderRightColor: THEME.colors.border },
  room: {
    ...LINE,
    height: ROW_HEIGHT,
    justifyContent: 'center',
    paddingLeft: THEME.spacing.md,
    paddingRight: 4,
  },
  numberLine: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  number: { flex: 1, fontSize: 16, lineHeight: 20, fontWeight: '700', color: THEME.colors.text },
  category: { fontSize: 11, lineHeight: 15, color: THEME.colors.textSecondary },
});
