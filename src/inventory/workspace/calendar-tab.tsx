import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { hotelierInventoryKeys } from '@/core/api/live-prices';
import { showAlert } from '@/core/device/alert';
import type { CalendarDay, CalendarRoom } from '@/core/domain/hotels/hotel';
import { convertCurrency } from '@/core/format/currency';
import { counted } from '@/core/format/words';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { heading } from '@/core/ui/screen/heading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { SideBySide } from '@/core/ui/screen/side-by-side';
import { THEME } from '@/core/ui/theme';
import { useSingleTask } from '@/core/write/use-single-task';
import { CalendarEdits } from '../calendar/calendar-edits';
import { CurrencyChoice } from '../calendar/currency-choice';
import { DayRow } from '../calendar/day-row';
import { useDayWrites } from '../calendar/use-day-writes';
import { displayCurrency, priceText } from '../calendar-edit-rules';
import { nightUpdate, workspaceDayUpdate } from '../day-update-rules';
import { ruleOfDay } from '../policy-rule-rules';
import { RoomChips } from '../room-chips';
import { DAY_COLUMN_WIDTH, DayColumn, type DayBoard } from './day-column';
import { MatrixDateRange, useMatrixDateRange } from './matrix-date-range';
import type { WorkspaceHotel } from './use-workspace-hotel';

/** The calendar's choices and its unsaved edits, which outlast a look at another tab. */
export function useCalendar(hotel: WorkspaceHotel, isShown: boolean, start: string) {
  const fresh = () => ({ hotelId: hotel.id, roomId: '', currency: '', edits: new CalendarEdits() });
  const [choice, setChoice] = useState(fresh);
  if (choice.hotelId !== hotel.id) setChoice(fresh);
  const { edits } = choice;

  const rooms = hotel.rooms.data ?? [];
  const room = rooms.find(({ id }) => id === choice.roomId) ?? rooms[0];
  const roomId = room?.id ?? '';
  const roomCurrency = (room?.currency || 'INR').toUpperCase();
  const range = useMatrixDateRange(start);
  const { startDate, endDate } = range;
  const calendarOf = (id: string, from: string, to: string) => ({
    queryKey: hotel.api.key(hotelierInventoryKeys.calendar(hotel.id, id, from, to)),
    queryFn: () => hotel.api.getHotelCalendar(hotel.id, from, to, id || undefined),
  });
  const calendar = useCurrentQuery({
    ...calendarOf(roomId, startDate, endDate),
    // Without the categories it would ask for all of them first.
    enabled: isShown && range.valid && hotel.id !== '' && hotel.rooms.data !== undefined,
  });
  const { write, save, isBusy } = useDayWrites(calendar, edits, {
    calendarOf,
    bulkUpdate: hotel.api.bulkUpdate,
    refresh: hotel.refresh,
    updateOf: (...edited) => workspaceDayUpdate(hotel.id, ...edited),
    failed: 'Failed to save inventory change',
    saved: (date) => `${date} inventory updated.`,
  });
  const setClosed = (closed: CalendarRoom, { date }: CalendarDay, isClosed: boolean) =>
    write(
      { ...nightUpdate(hotel.id, closed.roomId, date), isClosed },
      {
        failed: 'Failed to update closed status',
        onDone: () => showAlert('Saved', `${date} is now ${isClosed ? 'closed' : 'open'}.`),
      },
    );

  return {
    edits,
    roomId,
    chooseRoom: (id: string) => setChoice((now) => ({ ...now, roomId: id, currency: '' })),
    currency: displayCurrency(roomCurrency, choice.currency || roomCurrency),
    chooseCurrency: (currency: string) => setChoice((now) => ({ ...now, currency })),
    range,
    calendar,
    isBusy,
    save,
    setClosed,
  };
}

interface CalendarTabProps {
  hotel: WorkspaceHotel;
  state: ReturnType<typeof useCalendar>;
}

export function CalendarTab({ hotel, state }: CalendarTabProps) {
  const { range, calendar } = state;
  const loading = useSingleTask();
  const nothing = <Notice title="No calendar records loaded for this window." />;
  return (
    <>
      <Card title="Room Category Calendar" style={styles.controls}>
        <SideBySide>
          <RoomChips
            label="Select Room Category"
            rooms={hotel.rooms.data ?? []}
            chosenId={state.roomId}
            onChoose={state.chooseRoom}
          />
          <CurrencyChoice code={state.currency} onChoose={state.chooseCurrency} />
          <MatrixDateRange
            startDate={range.startDate}
            endDate={range.endDate}
            onStartDateChange={range.setStartDate}
            onEndDateChange={range.setEndDate}
            error={range.error}
            loading={loading.isRunning}
            onLoad={() => loading.run(async () => void (await calendar.refetch()))}
          />
        </SideBySide>
      </Card>
      {hotel.id && range.valid ? (
        <Loaded query={hotel.rooms} failed="Could not load the room categories" quiet>
          {() => (
            <Loaded
              key={`${state.roomId} ${range.startDate} ${range.endDate}`}
              query={calendar}
              failed="Could not load the calendar"
              quiet
              // The prices from before an edit would flash up.
              afresh={calendar.isOvertaken}
            >
              {(rooms) =>
                rooms.length === 0
                  ? nothing
                  : rooms.map((room) => (
                      <RoomCalendar key={room.roomId} room={room} hotel={hotel} state={state} />
                    ))
              }
            </Loaded>
          )}
        </Loaded>
      ) : (
        nothing
      )}
    </>
  );
}

function RoomCalendar({ room, hotel, state }: CalendarTabProps & { room: CalendarRoom }) {
  const currency = displayCurrency(room.currency, state.currency);
  const { edits, save, setClosed } = state;
  const board: DayBoard = { edits, currency, canManage: hotel.canManage, save, setClosed };
  const rules = hotel.rules.data ?? [];
  const plan = room.referencePlan;
  const basePrice = convertCurrency(plan?.basePrice ?? room.basePrice, room.currency, currency);
  const price = priceText(basePrice, currency);
  return (
    <Card style={styles.room}>
      <View style={styles.head}>
        <Text {...heading(2)} style={THEME.typography.h3}>
          {room.roomType}
        </Text>
        <Text style={opsStyles.caption}>
          {plan
            ? `Plan ${plan.name}: ${price}/night per room · ${counted(plan.baseOccupancy, 'adult')} included`
            : `No active rate plan · room price ${price}/night`}
        </Text>
      </View>
      <DayRow
        days={room.days}
        columnWidth={DAY_COLUMN_WIDTH}
        renderDay={(day) => (
          <DayColumn
            board={board}
            room={room}
            day={day}
            rule={ruleOfDay(rules, room.roomId, day.date)}
            isBusy={state.isBusy(room.roomId, day.date)}
          />
        )}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  controls: { gap: 8, paddingBottom: 4, marginBottom: 12 },
  room: { paddingHorizontal: 0, paddingBottom: 0, marginBottom: 12 },
  head: { paddingHorizontal: THEME.spacing.md },
});
