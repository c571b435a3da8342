import { keepPreviousData } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Animated, useWindowDimensions } from 'react-native';
import { canOpen, SCREEN_RULES } from '@/core/domain/operations/ops-screens';
import { monthLabel } from '@/core/format/calendar';
import { addDaysIso, shortDate } from '@/core/format/display';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Segmented } from '@/core/ui/fields/segmented';
import { SideBySide } from '@/core/ui/screen/side-by-side';
import { NoRoomNumbers } from '@/ops/core/first-steps';
import { OpsGate } from '@/ops/core/ops-gate';
import { useFreshContext, useOpenProperty } from '@/ops/core/ops-provider';
import { DayBoard, DaySummary, TILE_ROW_HEIGHT, tilesPerRow } from '@/ops/front-office/rooms/day-board';
import { RackFooter } from '@/ops/front-office/rooms/rack-footer';
import { RackFrame } from '@/ops/front-office/rooms/rack-frame';
import { RackGrid, RackHead } from '@/ops/front-office/rooms/rack-grid';
import { RackLegend } from '@/ops/front-office/rooms/rack-legend';
import { ROW_HEIGHT } from '@/ops/front-office/rooms/rack-row';
import { rackWindow, type RackView } from '@/ops/front-office/rooms/rack-rules';
import { nightsFromTo } from '@/ops/front-office/rooms/rack-selection-rules';
import { RackSteps } from '@/ops/front-office/rooms/rack-steps';
import { rackQuery } from '@/ops/front-office/rooms/room-queries';
import { useRackBooking } from '@/ops/front-office/rooms/use-rack-booking';
import { useRackChoice } from '@/ops/front-office/rooms/use-rack-choice';

const FAILED = 'Could not load the rack';

const VIEWS = [
  { value: 'today', label: 'Today' },
  { value: 'week', label: 'Week' },
  { value: 'month', label: 'Month' },
] as const;

export default function RackScreen() {
  return (
    <OpsGate screen="rack">
      <RoomRack />
    </OpsGate>
  );
}

function RoomRack() {
  const open = useOpenProperty();
  const { propertyId, scope } = open;
  const { businessDate } = open.context;
  useFreshContext();
  const router = useRouter();
  const { width } = useWindowDimensions();
  const [view, setView] = useState<RackView>('week');
  const [anchor, setAnchor] = useState(businessDate);
  const [today, setToday] = useState(businessDate);
  const [scrolled] = useState(() => new Animated.Value(0));

  const { from, to } = rackWindow(view, anchor);
  const lastDate = addDaysIso(to, -1);
  // The rooms stay where they are while the nights of another window are read.
  const query = useCurrentQuery({ ...rackQuery(open, from, to), placeholderData: keepPreviousData });
  const isLoading = query.isPlaceholderData;
  const rack = isLoading ? undefined : query.data;
  const units = query.data?.units ?? [];
  const shown = rack?.dates.length ? rack : { dates: nightsFromTo(from, lastDate), units };

  const canBook = canOpen(scope, 'new-reservation');
  const { choice, clear, switchAdding, tapNight, tapTile } = useRackChoice(rack, businessDate);
  const { book, isBooking } = useRackBooking(propertyId, choice.selection, query.refetch);

  // Another day has begun: a rack that showed today goes on to it, but not from under the rooms being chosen.
  if (today !== businessDate) {
    setToday(businessDate);
    if (anchor === today && !choice.selection) setAnchor(businessDate);
  }

  const openStay = (stayId: string) =>
    router.navigate({ pathname: '/(ops)/front-desk/[stayId]', params: { stayId } });
  const onOpen = canOpen(scope, 'stay') ? openStay : undefined;

  function show(nextView: RackView, nextAnchor: string) {
    setView(nextView);
    setAnchor(nextAnchor);
    clear();
  }

  const isDay = view === 'today';
  const columns = tilesPerRow(width);
  const roomWidth = width < 700 ? 92 : 160;
  const columnWidth = Math.max(view === 'month' ? 52 : 62, (width - roomWidth) / shown.dates.length);
  // A month opens two nights before the business date.
  const firstInSight = view === 'month' ? Math.max(0, shown.dates.indexOf(businessDate) - 2) : 0;
  const subtitles = {
    today: shortDate(from),
    week: `${shortDate(from)} – ${shortDate(lastDate)}`,
    month: monthLabel(from),
  };

  return (
    <RackFrame
      title={SCREEN_RULES.rack.title}
      subtitle={subtitles[view]}
      top={<Segmented options={VIEWS} value={view} onChange={(next) => show(next, businessDate)} />}
      notice={refreshFailure(query, FAILED)}
      {...usePull(query.refetch)}
      head={
        <>
          <SideBySide>
            <RackSteps
              view={view}
              anchor={anchor}
              businessDate={businessDate}
              onChange={(next) => show(view, next)}
            />
            <RackLegend canBook={canBook} />
          </SideBySide>
          {isDay && rack && units.length > 0 && from >= businessDate && (
            <DaySummary rack={shown} date={from} />
          )}
        </>
      }
      rowHead={
        !isDay && (
          <RackHead
            rack={shown}
            isLoading={isLoading}
            businessDate={businessDate}
            columnWidth={columnWidth}
            roomWidth={roomWidth}
            scrolled={scrolled}
          />
        )
      }
      rowCount={isDay ? Math.ceil(units.length / columns) : units.length}
      rowHeight={isDay ? TILE_ROW_HEIGHT : ROW_HEIGHT}
      empty={
        <Loaded query={query} failed={FAILED} quiet>
          {() => <NoRoomNumbers />}
        </Loaded>
      }
      footer={
        canBook &&
        units.length > 0 &&
        lastDate >= businessDate && (
          <RackFooter
            rack={shown}
            view={view}
            today={open.context.calendarDate ?? businessDate}
            choice={choice}
            isBooking={isBooking}
            onBook={() => void book(shown)}
            onAdding={switchAdding}
            onClear={clear}
          />
        )
      }
    >
      {(rows) =>
        isDay ? (
          <DayBoard
            units={units}
            columns={columns}
            rows={rows}
            date={from}
            isLoading={isLoading}
            businessDate={businessDate}
            selection={choice.selection}
            onOpen={onOpen}
            onTap={canBook ? tapTile : undefined}
          />
        ) : (
          <RackGrid
            key={from + to}
            units={units}
            rows={rows}
            dates={shown.dates}
            isLoading={isLoading}
            businessDate={businessDate}
            columnWidth={columnWidth}
            scrolled={scrolled}
            firstInSight={firstInSight}
            roomWidth={roomWidth}
            selection={choice.selection}
            onOpen={onOpen}
            onTap={canBook ? tapNight : undefined}
          />
        )
      }
    </RackFrame>
  );
}
