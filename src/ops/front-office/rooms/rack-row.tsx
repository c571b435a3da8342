import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';
import type { RackUnit } from '../../core/records/rack';
import { RACK_COLORS, STAY_COLORS } from './rack-colors';
import { isSellable, rackBars, type RackBar } from './rack-rules';

export const ROW_HEIGHT = 48;

const GROWTH = 1.2;

export interface RackRowProps {
  unit: RackUnit;
  dates: readonly string[];
  businessDate: string;
  columnWidth: number;
  /** The first date in sight before anybody scrolls: a stay that goes on there is named there too. */
  firstInSight: number;
  /** The dates that are drawn, from `start` up to `end`. */
  start: number;
  end: number;
  /** Its nights are not known yet. */
  isLoading: boolean;
  /** The chosen nights of this room. */
  checkIn?: string;
  lastNight?: string;
  /** Opens a stay. */
  onOpen?: (stayId: string) => void;
  /** Chooses a night. */
  onTap?: (unitId: string, date: string) => void;
}

/** The nights of one room. */
export const RackRow = memo(function RackRow({
  unit,
  dates,
  businessDate,
  columnWidth,
  firstInSight,
  start,
  end,
  isLoading,
  checkIn = '',
  lastNight = '',
  onOpen,
  onTap,
}: RackRowProps) {
  if (isLoading) return <View style={styles.row} />;
  const bars = rackBars(unit, dates).filter(({ index, nights }) => index < end && index + nights > start);
  const isTaken = (index: number) => bars.some((bar) => bar.index <= index && index < bar.index + bar.nights);
  return (
    <View style={styles.row}>
      {dates.slice(start, end).map((date, offset) => {
        const index = start + offset;
        if (isTaken(index)) return null;
        const isChosen = checkIn <= date && date <= lastNight;
        return (
          <Night
            key={date}
            unitId={unit.id}
            number={unit.number}
            date={date}
            left={index * columnWidth}
            width={columnWidth}
            look={isChosen ? (date === checkIn ? 'first' : 'chosen') : date < businessDate ? 'past' : 'free'}
            isOutOfService={unit.serviceStatus === 'out_of_service'}
            onTap={isChosen || isSellable(unit, date, businessDate) ? onTap : undefined}
          />
        );
      })}
      {bars.map((bar) => (
        <Bar
          key={bar.index}
          bar={bar}
          columnWidth={columnWidth}
          firstInSight={firstInSight}
          onOpen={onOpen}
        />
      ))}
    </View>
  );
});

interface NightProps extends Pick<RackRowProps, 'onTap'> {
  unitId: string;
  number: string;
  date: string;
  left: number;
  width: number;
  /** `first` is the check-in night of those chosen. */
  look: 'first' | 'chosen' | 'free' | 'past';
  isOutOfService: boolean;
}

/** One night on which nothing lies. */
const Night = memo(function Night({
  unitId,
  number,
  date,
  left,
  width,
  look,
  isOutOfService,
  onTap,
}: NightProps) {
  const place = { left: left + 2, width: width - 4 };
  const isChosen = look === 'first' || look === 'chosen';
  if (!onTap) {
    return (
      <View
        accessible
        role="img"
        aria-label={`Room ${number} ${isOutOfService ? 'out of service' : 'available'} ${date}`}
        style={[styles.bar, place, look === 'free' && styles.free, isOutOfService && styles.outOfService]}
      />
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={
        isChosen ? `Room ${number} chosen ${date}` : `Room ${number} available ${date}, tap to book`
      }
      onPress={() => onTap(unitId, date)}
      style={[styles.bar, place, isChosen ? styles.chosen : styles.free]}
    >
      {look === 'first' && (
        <Text numberOfLines={1} maxFontSizeMultiplier={GROWTH} style={styles.number}>
          {number}
        </Text>
      )}
    </Pressable>
  );
});

interface BarProps extends Pick<RackRowProps, 'columnWidth' | 'firstInSight' | 'onOpen'> {
  bar: RackBar;
}

/** A stay, or nights out of order. */
function Bar({ bar: { cell, index, nights }, columnWidth, firstInSight, onOpen }: BarProps) {
  const place = { left: index * columnWidth + 2, width: nights * columnWidth - 4 };
  if (cell.kind === 'ooo') {
    return (
      <View style={[styles.bar, place, styles.outOfOrder]}>
        <Text maxFontSizeMultiplier={GROWTH} style={styles.outOfOrderText}>
          OOO
        </Text>
      </View>
    );
  }

  const { bar: backgroundColor, text: color } = STAY_COLORS[cell.tone];
  const look = [styles.bar, place, { backgroundColor }];
  const nightsOut = firstInSight - index;
  const parts = nightsOut > 0 && nightsOut < nights ? [nightsOut, nights - nightsOut] : [nights];
  const names = parts.map((part, key) => (
    <Text
      key={key}
      // A name that is cut reads better than one that is broken in the middle of a word.
      numberOfLines={part * columnWidth < 60 || part > 1 ? 1 : 2}
      maxFontSizeMultiplier={GROWTH}
      style={[styles.guest, { color, width: part * columnWidth - (key === 0 ? 4 : 0) }]}
    >
      {cell.label}
    </Text>
  ));
  if (!onOpen) {
    return (
      <View accessible aria-label={cell.title} role="img" style={look}>
        {names}
      </View>
    );
  }
  return (
    <Pressable role="button" aria-label={cell.title} onPress={() => onOpen(cell.stayId)} style={look}>
      {names}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { height: ROW_HEIGHT, borderBottomWidth: 1, borderBottomColor: THEME.colors.border },
  bar: {
    position: 'absolute',
    top: 1,
    height: ROW_HEIGHT - 3,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 8,
  },
  free: { ...RACK_COLORS.free, borderWidth: 1 },
  outOfService: { opacity: 0.35 },
  chosen: { backgroundColor: RACK_COLORS.chosen },
  number: { paddingHorizontal: 5, fontSize: 13, fontWeight: '700', color: THEME.colors.textInverse },
  outOfOrder: { backgroundColor: RACK_COLORS.outOfOrder },
  outOfOrderText: { paddingHorizontal: 5, fontSize: 12, fontWeight: '700', color: THEME.colors.textInverse },
  guest: { paddingHorizontal: 5, fontSize: 12, lineHeight: 15, fontWeight: '600' },
});
