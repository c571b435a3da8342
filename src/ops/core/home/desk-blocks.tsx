import { useRouter } from 'expo-router';
import { Text, View } from 'react-native';
import { canOpen } from '@/core/domain/operations/ops-screens';
import { shortDate } from '@/core/format/display';
import { LoadedPart } from '@/core/query/loaded-part';
import { useLiveQuery } from '@/core/query/use-current-query';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { NoRoomNumbers } from '../first-steps';
import { useOpenProperty } from '../ops-provider';
import { deskFiguresQuery, deskListQuery } from '../ops-queries';
import type { DeskDashboard, DeskList, Stay } from '../records/stay';
import { SectionLink } from './section-link';

const SHOWN_STAYS = 5;

function useDeskDashboard() {
  const open = useOpenProperty();
  const isAllowed = canOpen(open.scope, 'front-desk');
  const dashboard = useLiveQuery({ ...deskFiguresQuery(open), enabled: isAllowed }, 60);
  return { isAllowed, dashboard };
}

/** Today's figures of the whole hotel. */
export function DeskKpis() {
  const { isAllowed, dashboard } = useDeskDashboard();
  if (!isAllowed) return null;
  return (
    <LoadedPart query={dashboard} height={320} failed="Could not load today’s figures">
      {({ arrivals, departures, inHouse, occupancyPercent, openTasks, rooms }) => (
        <>
          <KpiRow>
            <Kpi
              label="Arrivals"
              value={arrivals.total ?? 0}
              hint={`${arrivals.pending ?? 0} to check in`}
              tone="info"
            />
            <Kpi
              label="Departures"
              value={departures.total ?? 0}
              hint="Due out (incl. overdue)"
              tone="warning"
            />
            <Kpi
              label="In house"
              value={inHouse ?? 0}
              hint={`${occupancyPercent ?? 0}% occupancy`}
              tone="success"
            />
            <Kpi label="Open tasks" value={openTasks ?? 0} hint="Housekeeping & maintenance" tone="danger" />
          </KpiRow>
          <RoomCounts rooms={rooms} />
        </>
      )}
    </LoadedPart>
  );
}

function RoomCounts({ rooms }: Pick<DeskDashboard, 'rooms'>) {
  if (!rooms.total) return <NoRoomNumbers />;
  return (
    <Section title="Rooms">
      <View style={opsStyles.wrap}>
        <Pill text={`${rooms.total} total`} />
        <Pill text={`${rooms.occupied ?? 0} occupied`} tone="success" />
        <Pill text={`${rooms.vacant ?? 0} vacant`} tone="info" />
        <Pill text={`${rooms.dirty ?? 0} dirty`} tone="warning" />
        <Pill text={`${rooms.inspected ?? 0} inspected`} tone="accent" />
        {!!rooms.blocked && <Pill text={`${rooms.blocked} out of order`} tone="danger" />}
      </View>
    </Section>
  );
}

interface StayListProps {
  title: string;
  list: DeskList;
  filter?: (stay: Stay) => boolean;
  /** What it says when no stay is left. */
  empty: string;
}

/** The first stays of a front-desk list, for whoever stands at the desk. */
export function StayList({ title, list, filter = () => true, empty }: StayListProps) {
  const router = useRouter();
  const stays = useLiveQuery(deskListQuery(useOpenProperty(), list), 30);
  const rows = stays.data?.filter(filter);
  return (
    <Section
      title={rows ? `${title} (${rows.length})` : title}
      right={
        <SectionLink title="See all ›" onPress={() => router.navigate(`/(ops)/front-desk?tab=${list}`)} />
      }
    >
      <LoadedPart
        query={stays}
        height={330}
        // Above the whole home it has to say what; in its section the title does.
        failed={rows ? `Could not load “${title}”` : 'Could not load'}
      >
        {() =>
          rows?.length === 0 ? (
            <Text style={opsStyles.line}>{empty}</Text>
          ) : (
            rows
              ?.slice(0, SHOWN_STAYS)
              .map(({ id, guestName, room, categoryName, arrivalDate, departureDate }) => (
                <RecordCard
                  key={id}
                  title={guestName || 'Guest'}
                  caption={[
                    room ? `Room ${room.number}` : 'No room yet',
                    categoryName,
                    `${shortDate(arrivalDate)} → ${shortDate(departureDate)}`,
                  ].join(' · ')}
                  onPress={() =>
                    router.navigate({ pathname: '/(ops)/front-desk/[stayId]', params: { stayId: id } })
                  }
                />
              ))
          )
        }
      </LoadedPart>
    </Section>
  );
}
