import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { CalendarRoom } from '@/core/domain/hotels/hotel';
import { inventoryService } from '@/core/domain/hotels/inventory-service';
import { areDates, utcDateText } from '@/core/format/calendar';
import { getDefaultCheckInDate } from '@/core/format/dates';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Card } from '@/core/ui/cards/card';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { heading } from '@/core/ui/screen/heading';
import { SideBySide } from '@/core/ui/screen/side-by-side';
import { THEME } from '@/core/ui/theme';
import { CalendarEdits } from '../calendar/calendar-edits';
import { CurrencyChoice } from '../calendar/currency-choice';
import { DayRow } from '../calendar/day-row';
import { useDayWrites } from '../calendar/use-day-writes';
import { displayCurrency } from '../calendar-edit-rules';
import { DatedRecords } from '../dated-records';
import { adminDayUpdate } from '../day-update-rules';
import { RoomChips } from '../room-chips';
import { DAY_CELL_WIDTH, DayCell } from './day-cell';
import type { AdminHotel } from './use-admin-hotel';

const IN_TWO_WEEKS = 14 * 86_400_000;

/** The grid's choices and its unsaved edits, which outlast a look at another tab. */
export function useCalendarGrid(hotel: AdminHotel, isShown: boolean) {
  const [choice, setChoice] = useState(() => ({
    hotelId: hotel.id,
    roomId: '',
    /** Empty while the chosen category's own is shown. */
    currency: 'INR',
    edits: new CalendarEdits(),
  }));
  const [range, setRange] = useState(() => ({
    start: getDefaultCheckInDate(),
    end: utcDateText(Date.now() + IN_TWO_WEEKS),
  }));
  const { roomId, edits } = choice;
  const room = hotel.rooms.data?.find(({ id }) => id === roomId);
  const currency = choice.currency || room?.currency?.toUpperCase() || 'INR';
  if (choice.hotelId !== hotel.id) {
    setChoice({ hotelId: hotel.id, roomId: '', currency, edits: new CalendarEdits() });
  }

  const calendarOf = (id: string, from: string, to: string) => ({
    queryKey: ['admin', 'inventory', 'calendar', hotel.id, id, from, to],
    queryFn: () => inventoryService.getHotelCalendar(hotel.id, from, to, id || undefined),
  });
  const calendar = useCurrentQuery({
    ...calendarOf(roomId, range.start, range.end),
    enabled: isShown && hotel.id !== '' && areDates(range.start, range.end),
  });
  const writes = useDayWrites(calendar, edits, {
    calendarOf,
    bulkUpdate: inventoryService.bulkUpdate,
    refresh: hotel.refresh,
    updateOf: (...edited) => adminDayUpdate(hotel.id, ...edited),
    failed: 'Unable to update inventory.',
    saved: (date) => `${date} inventory updated successfully.`,
  });

  return {
    ...writes,
    edits,
    calendar,
    range,
    changeRange: (part: Partial<typeof range>) => setRange((now) => ({ ...now, ...part })),
    roomId,
    chooseRoom: (id: string) => setChoice((now) => ({ ...now, roomId: id, currency: '' })),
    currency: room?.currency ? displayCurrency(room.currency, currency) : currency,
    chooseCurrency: (code: string) => setChoice((now) => ({ ...now, currency: code })),
  };
}

interface CalendarGridProps {
  hotel: AdminHotel;
  state: ReturnType<typeof useCalendarGrid>;
}

export function CalendarGridTab({ hotel, state }: CalendarGridProps) {
  const { range, changeRange, calendar } = state;
  return (
    <>
      <SideBySide>
        <RoomChips
          label="Select Room Category"
          rooms={hotel.rooms.data ?? []}
          chosenId={state.roomId}
          onChoose={state.chooseRoom}
        />
        <CurrencyChoice code={state.currency} onChoose={state.chooseCurrency} />
        <FieldRow>
          <DateTextField
            flex
            label="Start Date"
            value={range.start}
            onChangeText={(start) => changeRange({ start })}
          />
          <DateTextField
            flex
            label="End Date"
            value={range.end}
            onChangeText={(end) => changeRange({ end })}
          />
        </FieldRow>
      </SideBySide>
      <DatedRecords
        key={`${state.roomId} ${range.start} ${range.end}`}
        hotelId={hotel.id}
        dates={[range.start, range.end]}
        query={calendar}
        failed="Could not load the calendar"
        quiet
        // The prices from before a change would flash up.
        afresh={calendar.isOvertaken}
        none="No calendar inventory records for this date window."
      >
        {(rooms) => rooms.map((room) => <RoomGrid key={room.roomId} room={room} state={state} />)}
      </DatedRecords>
    </>
  );
}

function RoomGrid({ room, state }: { room: CalendarRoom; state: CalendarGridProps['state'] }) {
  const { edits, save, isBusy } = state;
  const board = { edits, save, currency: displayCurrency(room.currency, state.currency) };
  return (
    <Card style={styles.room}>
      <Text {...heading(2)} style={styles.title}>
        {room.roomType}
      </Text>
      <DayRow
        days={room.days}
        columnWidth={DAY_CELL_WIDTH}
        renderDay={(day) => (
          <DayCell board={board} room={room} day={day} isBusy={isBusy(room.roomId, day.date)} />
        )}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  room: { paddingHorizontal: 0, paddingBottom: 0, marginBottom: 12 },
  title: { ...THEME.typography.h3, paddingHorizontal: THEME.spacing.md },
});
