import { useQuery } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { calendarHotelsQuery, calendarQuery } from '@/agent/agent-queries';
import {
  bookingParams,
  calendarWindow,
  daysPast,
  mealPlanRateRange,
  movedAnchor,
  offeredMealPlans,
  PRESETS,
  quotationParams,
  roomIdOf,
  stayAfterTap,
  VIEWS,
  type ChosenStay,
  type Preset,
  type View as Shown,
} from '@/agent/calendar/calendar-rules';
import { DAY_CELL_WIDTH } from '@/agent/calendar/day-cell';
import { PeriodRow } from '@/agent/calendar/period-row';
import { RoomCalendar } from '@/agent/calendar/room-calendar';
import { StayDock } from '@/agent/calendar/stay-dock';
import type { CalendarMatrixRoom } from '@/core/domain/hotels/hotel';
import { mealPlanCode, mealPlanLabel } from '@/core/domain/hotels/meal-plans';
import { formatCurrency } from '@/core/format/currency';
import { toLocalDateString } from '@/core/format/dates';
import { orDash } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { NameChips } from '@/core/ui/fields/name-chips';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { Segmented } from '@/core/ui/fields/segmented';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { OpsList } from '@/core/ui/screen/ops-list';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { SideBySide } from '@/core/ui/screen/side-by-side';
import { dayStep } from '@/inventory/calendar/day-row';
import { RowsTogether } from '@/inventory/calendar/rows-together';

const today = () => toLocalDateString(new Date());

export default function AgentCalendarScreen() {
  const router = useRouter();
  const [hotelId, setHotelId] = useState(useRouteTexts().hotelId ?? '');
  const [anchor, setAnchor] = useState(today);
  const [preset, setPreset] = useState<Preset>('30');
  const [view, setView] = useState<Shown>('both');
  const [mealPlan, setMealPlan] = useState('');
  const [stay, setStay] = useState<ChosenStay | null>(null);

  const hotels = useQuery(calendarHotelsQuery);
  const [firstHotel] = hotels.data ?? [];
  if (!hotelId && firstHotel) setHotelId(firstHotel.id);

  const days = calendarWindow(anchor, preset);
  const calendar = useCurrentQuery(calendarQuery(hotelId, days.firstDay, days.lastDay));
  const reload = async () => void (await (hotelId ? calendar : hotels).refetch());
  const rooms = calendar.data?.rooms ?? [];
  const mealPlans = offeredMealPlans(rooms);
  const [firstPlan] = mealPlans;
  if (firstPlan && !mealPlans.some((offered) => offered === mealPlan)) setMealPlan(firstPlan);

  // A reply without a hotel has a stand-in, which is in dollars.
  const currency =
    hotels.data?.find(({ id }) => id === hotelId)?.currency || calendar.data?.hotel.currency || 'USD';
  const range = mealPlanRateRange(
    rooms.filter((room) => (room.currency || currency) === currency),
    mealPlan,
  );
  const firstShown = daysPast(days, today()) * dayStep(DAY_CELL_WIDTH);
  // Each hotel and window is opened at its first day that isn't over.
  const [rows, setRows] = useState({ hotelId, ...days, together: new RowsTogether(firstShown) });
  if (rows.hotelId !== hotelId || rows.label !== days.label) {
    setRows({ hotelId, ...days, together: new RowsTogether(firstShown) });
  }

  const chooseNight = (room: CalendarMatrixRoom, date: string) =>
    setStay((now) => stayAfterTap(now, room, date, mealPlan));
  function chooseHotel(id: string) {
    setHotelId(id);
    setStay(null);
  }
  function chooseMealPlan(plan: string) {
    setMealPlan(plan);
    setStay(null);
  }

  return (
    <OpsList
      title="Availability Calendar"
      subtitle="Live wholesale room matrix & rates"
      rightAction={
        <Button
          title="🔄 Sync"
          accessibilityLabel="Sync"
          variant="secondary"
          size="sm"
          loading={calendar.isFetching && calendar.data !== undefined}
          onPress={() => void reload()}
        />
      }
      top={
        <PeriodRow
          label={days.label}
          onMove={(steps) => setAnchor(movedAnchor(anchor, preset, steps))}
          onToday={() => setAnchor(today())}
        />
      }
      notice={refreshFailure(calendar, 'Could not refresh the calendar. Its prices may be old.')}
      {...usePull(reload)}
      listKey={hotelId}
      // A single one, which takes the whole window.
      columnWidth={Infinity}
      head={
        <>
          <View style={styles.head}>
            <Text style={[opsStyles.label, styles.label]}>Select Hotel Property</Text>
            {!!calendar.data?.summary && (
              <Text style={styles.lowest}>
                {`Min${mealPlan && ` ${mealPlanCode(mealPlan)}`}: ${formatCurrency(range?.lowest, currency)}`}
              </Text>
            )}
          </View>
          <Loaded query={hotels} failed="Could not load the hotels" loading="">
            {(all) => (
              <NameChips
                of={all}
                chosenId={hotelId}
                onChoose={chooseHotel}
                detailOf={({ city, starRating }) => `📍 ${city} • ⭐ ${orDash(starRating)}s`}
              />
            )}
          </Loaded>
          <SideBySide>
            <Segmented options={PRESETS} value={preset} onChange={setPreset} />
            <View style={styles.views}>
              <RadioChips label="Show" isTitled options={VIEWS} value={view} onChange={setView} />
            </View>
            {mealPlans.length > 0 && (
              <Segmented
                options={mealPlans.map((value) => ({ value, label: mealPlanLabel(value) }))}
                value={mealPlans.find((offered) => offered === mealPlan)}
                onChange={chooseMealPlan}
              />
            )}
          </SideBySide>
        </>
      }
      items={rooms}
      keyOf={(room) => `${roomIdOf(room)} ${days.label}`}
      renderItem={(room) => (
        <RoomCalendar
          room={room}
          mealPlan={mealPlan}
          currency={room.currency || currency}
          view={view}
          onChoose={chooseNight}
          stay={stay}
          together={rows.together}
        />
      )}
      empty={
        hotelId ? (
          <Loaded
            query={calendar}
            failed="Could not load the calendar"
            loading="Fetching real-time inventory matrix..."
            quiet
          >
            {() => <NoRooms />}
          </Loaded>
        ) : (
          hotels.data && <NoRooms />
        )
      }
      footer={
        stay && (
          <StayDock
            stay={stay}
            mealPlan={mealPlan}
            currency={stay.room.currency || currency}
            onQuote={() =>
              router.navigate({
                pathname: '/(agent)/quotations/create',
                params: quotationParams(hotelId, stay, mealPlan),
              })
            }
            onBook={() =>
              router.navigate({
                pathname: '/(agent)/bookings/create',
                params: bookingParams(hotelId, stay, mealPlan),
              })
            }
          />
        )
      }
    />
  );
}

const NoRooms = () => (
  <EmptyState
    title="No Rooms Configured"
    description="No room inventory found for the selected hotel in this period."
  />
);

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'baseline', gap: 8, marginBottom: 4 },
  label: { flex: 1 },
  // As close to the next row as the rows around it.
  views: { marginBottom: -4 },
  lowest: { ...opsStyles.title, fontSize: 14, fontVariant: ['tabular-nums'] },
});
