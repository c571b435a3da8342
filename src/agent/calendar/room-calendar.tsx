/*
 * Draws one room category as a card: a head with the room's type, count and price line, above a
 * row with a cell for each day of its matrix. The props that make up a DayBoard are passed on to
 * the cells as one object, while the chosen stay is first narrowed to this room and then turned
 * into marks on single days. The component keeps no state, so what is marked follows from the
 * props alone.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CalendarMatrixRoom } from '@/core/domain/hotels/hotel';
import { mealPlanCode } from '@/core/domain/hotels/meal-plans';
import { formatCurrency } from '@/core/format/currency';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { DayRow } from '@/inventory/calendar/day-row';
import type { RowsTogether } from '@/inventory/calendar/rows-together';
import { planForMealPlan, roomFromPrice, roomIdOf, type ChosenStay } from './calendar-rules';
import { DAY_CELL_WIDTH, DayCell, type DayBoard } from './day-cell';

interface RoomCalendarProps extends DayBoard {
  /**
   * Null while nothing is chosen. It may also be a stay in another room.
   */
  stay: ChosenStay | null;
  together: RowsTogether;
}

/** One room category, night by night. */
export function RoomCalendar({
  room,
  mealPlan,
  currency,
  view,
  onChoose,
  stay,
  together,
}: RoomCalendarProps) {
  const board: DayBoard = { room, mealPlan, currency, view, onChoose };
  // Rooms are matched by id, not by object, so a stay in another category marks nothing here. The
  // marks run from check-in up to but without check-out: a stay from the 5th to the 7th marks the
  // 5th and 6th.
  const chosen = stay && roomIdOf(stay.room) === roomIdOf(room) ? stay : null;
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <View style={styles.titles}>
          <Text {...heading(2)} style={[THEME.typography.h3, styles.title]}>
            {room.roomType}
          </Text>
          <Pill text={`${room.totalRooms ?? 0} Rooms`} />
        </View>
        <Text style={styles.price}>
          {priceLine(room, mealPlan, currency)} • Max {room.maxAdults || 2} Adults
        </Text>
      </View>
      <DayRow
        days={room.dailyMatrix}
        columnWidth={DAY_CELL_WIDTH}
        together={together}
        renderDay={(day) => (
          <DayCell
            board={board}
            day={day}
            isChosen={chosen !== null && day.date >= chosen.checkIn && day.date < chosen.checkOut}
            isCheckIn={day.date === chosen?.checkIn}
          />
        )}
      />
    </Card>
  );
}

/**
 * Null means the room has no price on this meal plan. The test is for null itself, so a price of 0
 * would still be shown as a price.
 */
function priceLine(room: CalendarMatrixRoom, mealPlan: string, currency: string | undefined): string {
  const from = roomFromPrice(room, mealPlan);
  if (from === null) return `No ${mealPlanCode(mealPlan)} plan`;
  const plan = planForMealPlan(room, mealPlan);
  const price = `From ${formatCurrency(from, currency)} / night`;
  return plan ? `${price} (${plan.name}, ${room.referencePlan?.baseOccupancy ?? 2} adults)` : price;
}

const styles = StyleSheet.create({
  card: { gap: 10, paddingHorizontal: 0, paddingBottom: 0, marginBottom: 12 },
  head: { gap: 2, paddingHorizontal: THEME.spacing.md },
  titles: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1 },
  price: { ...THEME.typography.body, fontSize: 13, color: THEME.colors.textSecondary },
});
