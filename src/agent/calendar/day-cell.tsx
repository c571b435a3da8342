import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { CalendarMatrixDay, CalendarMatrixRoom } from '@/core/domain/hotels/hotel';
import { formatCurrency } from '@/core/format/currency';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { cellOf, type View as Shown } from './calendar-rules';

export const DAY_CELL_WIDTH = 94;

const GROWTH = 1.15;

/** The same for all days of a room category. */
export interface DayBoard {
  room: CalendarMatrixRoom;
  mealPlan: string;
  currency: string | undefined;
  view: Shown;
  onChoose: (room: CalendarMatrixRoom, date: string) => void;
}

interface DayCellProps {
  board: DayBoard;
  day: CalendarMatrixDay;
  isChosen: boolean;
  isCheckIn: boolean;
}

/** One night: what it costs, and how many rooms are left. */
export const DayCell = memo(function DayCell({ board, day, isChosen, isCheckIn }: DayCellProps) {
  const { room, mealPlan, currency, view, onChoose } = board;
  const { price, rooms, tone, isOpen } = cellOf(room, day, mealPlan);
  const shownPrice = formatCurrency(price, currency);
  const light = isChosen && styles.light;
  const colors = TONE_COLORS[tone];
  return (
    <Pressable
      role="button"
      aria-label={`${day.dayOfWeek ?? ''} ${day.date}, ${price === null ? 'no price' : shownPrice}, ${rooms}`}
      aria-pressed={isChosen}
      aria-selected={isChosen}
      aria-disabled={!isOpen}
      disabled={!isOpen}
      onPress={() => onChoose(room, day.date)}
      style={({ pressed }) => [
        styles.cell,
        day.isWeekend && styles.weekend,
        !isOpen && styles.closed,
        isChosen && styles.chosen,
        isChosen && isCheckIn && styles.checkIn,
        pressed && styles.pressed,
      ]}
    >
      <Text maxFontSizeMultiplier={GROWTH} style={[styles.weekday, light]}>
        {day.dayOfWeek}
      </Text>
      <Text maxFontSizeMultiplier={GROWTH} style={[styles.number, light]}>
        {day.dayNumber}
      </Text>
      {view !== 'units' && (
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={GROWTH}
          style={[styles.price, shownPrice.length > 10 && styles.longPrice, light]}
        >
          {shownPrice}
        </Text>
      )}
      {view !== 'rates' && (
        <View style={[styles.rooms, { backgroundColor: colors.background, borderColor: colors.border }]}>
          <Text maxFontSizeMultiplier={GROWTH} style={[styles.roomsText, { color: colors.text }]}>
            {rooms}
          </Text>
        </View>
      )}
    </Pressable>
  );
});

const styles = StyleSheet.create({
  cell: {
    flexGrow: 1,
    alignItems: 'center',
    gap: 2,
    paddingVertical: 8,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surface,
  },
  weekend: { backgroundColor: '#FEFCE8' },
  closed: { backgroundColor: TONE_COLORS.danger.background, opacity: 0.6 },
  chosen: { backgroundColor: THEME.colors.accentHover, borderColor: THEME.colors.accentHover },
  checkIn: { borderLeftWidth: 5, borderLeftColor: THEME.colors.primary },
  pressed: { opacity: 0.7 },
  light: { color: THEME.colors.textInverse },
  weekday: { ...THEME.typography.caption, fontWeight: '600' },
  number: { ...opsStyles.title, fontSize: 17 },
  price: { ...opsStyles.title, fontSize: 15, fontVariant: ['tabular-nums'], letterSpacing: -0.3 },
  longPrice: { fontSize: 13 },
  rooms: { marginTop: 2, paddingVertical: 2, paddingHorizontal: 7, borderWidth: 1, borderRadius: 9999 },
  roomsText: { fontSize: 11, fontWeight: '700' },
});
