import { memo, useDeferredValue } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { CalendarDay, CalendarRoom } from '@/core/domain/hotels/hotel';
import { convertCurrency } from '@/core/format/currency';
import { leadingMoneyOf } from '@/core/format/number-text';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useIsUnsaved, useTyped, type CalendarEdits } from '../calendar/calendar-edits';
import { DayCounts, DayHead } from '../calendar/day-head';
import { DayInput, LINE_HEIGHT } from '../calendar/day-input';
import { OccupancyInputs } from '../calendar/occupancy-inputs';
import { priceText } from '../calendar-edit-rules';

export const DAY_CELL_WIDTH = 168;

interface DayCellBoard {
  edits: CalendarEdits;
  /** In which prices are shown and typed. */
  currency: string;
  save: (room: CalendarRoom, day: CalendarDay) => void;
}

interface DayCellProps {
  board: DayCellBoard;
  room: CalendarRoom;
  day: CalendarDay;
  isBusy: boolean;
}

/** One night of one room category. What is typed replaces what is there, so most fields start empty. */
export const DayCell = memo(function DayCell(props: DayCellProps) {
  const { board, room, day } = props;
  const isUnsaved = useIsUnsaved(board.edits, room.roomId, day.date);
  // The fields follow in time that scrolling leaves over.
  const hasFields = useDeferredValue(true, false);
  return (
    <View style={[styles.cell, day.availableRooms <= 0 && styles.soldOut, day.isClosed && styles.closed]}>
      <DayHead day={day} isUnsaved={isUnsaved} />
      <Text maxFontSizeMultiplier={1.2} style={[styles.state, day.isClosed && styles.closedText]}>
        {day.isClosed ? 'CLOSED' : `${day.availableRooms}/${day.totalRooms}`}
      </Text>
      <PriceLine {...props} />
      <DayCounts day={day} />
      {hasFields ? (
        <CellFields {...props} isUnsaved={isUnsaved} />
      ) : (
        <View style={{ height: fieldsHeight(day) }} />
      )}
    </View>
  );
});

/** Price, counts, extra guests and "SAVE": the next rooms must not move when the fields arrive. */
const fieldsHeight = ({ occupancyRates }: CalendarDay) => (occupancyRates ? 6 : 3) * LINE_HEIGHT;

/** What the night will cost, as soon as it is typed. */
function PriceLine({ board: { edits, currency }, room, day }: DayCellProps) {
  const typed = useTyped(edits, room.roomId, day.date, 'price');
  const amount = typed?.text ? leadingMoneyOf(typed.text) : day.price || room.basePrice || 0;
  const from = typed?.text ? typed.currency : room.currency;
  return (
    <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.price}>
      {amount === null ? '—' : priceText(convertCurrency(amount, from, currency), currency)}
    </Text>
  );
}

function CellFields({ board, room, day, isBusy, isUnsaved }: DayCellProps & { isUnsaved: boolean }) {
  const { edits, currency } = board;
  const { date } = day;
  const common = { edits, night: { room, day } };
  return (
    <>
      <DayInput
        {...common}
        field="price"
        spokenLabel={`Price of ${room.roomType} on ${date}`}
        currency={currency}
        keyboardType="decimal-pad"
        placeholder="Price"
        strong
      />
      <View style={styles.pair}>
        <View style={styles.half}>
          <DayInput
            {...common}
            field="totalRooms"
            spokenLabel={`Rooms of ${room.roomType} on ${date}`}
            keyboardType="number-pad"
            placeholder="Rooms"
          />
        </View>
        <View style={styles.half}>
          <DayInput
            {...common}
            field="maintenanceRooms"
            spokenLabel={`${room.roomType} out of order on ${date}`}
            keyboardType="number-pad"
            placeholder="OOO"
          />
        </View>
      </View>
      <OccupancyInputs
        edits={edits}
        room={room}
        day={day}
        currency={currency}
        where={`of ${room.roomType} on ${date}`}
      />
      {/* Keeps its place, so that nothing moves under the finger when the first letter is typed. */}
      <View style={styles.saveRoom}>
        {isUnsaved && (
          <Pressable
            role="button"
            aria-label={`Save ${room.roomType} ${date}`}
            aria-disabled={isBusy}
            disabled={isBusy}
            onPress={() => board.save(room, day)}
            style={({ pressed }) => [styles.save, (pressed || isBusy) && styles.pressed]}
          >
            <Text maxFontSizeMultiplier={1.2} style={styles.saveText}>
              SAVE
            </Text>
          </Pressable>
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  cell: {
    flexGrow: 1,
    padding: 8,
    borderWidth: 2,
    borderRadius: THEME.borderRadius.md,
    borderColor: TONE_COLORS.success.border,
    backgroundColor: TONE_COLORS.success.background,
  },
  soldOut: {
    borderColor: TONE_COLORS.warning.border,
    backgroundColor: TONE_COLORS.warning.background,
  },
  closed: { borderColor: '#FDA4AF', backgroundColor: '#FFF1F2' },
  state: { fontSize: 13, lineHeight: 18, fontWeight: '700', color: THEME.colors.text },
  closedText: { color: '#BE123C' },
  price: {
    marginBottom: 4,
    fontSize: 16,
    lineHeight: 22,
    fontWeight: '700',
    fontVariant: ['tabular-nums'],
    color: THEME.colors.text,
  },
  pair: { flexDirection: 'row', gap: 6 },
  half: { flex: 1 },
  saveRoom: { height: 48, justifyContent: 'flex-end' },
  save: {
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THEME.borderRadius.sm,
    backgroundColor: THEME.colors.accentHover,
  },
  pressed: { opacity: 0.6 },
  saveText: { fontSize: 13, fontWeight: '700', color: THEME.colors.textInverse },
});
