import { useRouter } from 'expo-router';
import { Text, View } from 'react-native';
import { canOpen } from '@/core/domain/operations/ops-screens';
import { label } from '@/core/format/display';
import { LoadedPart } from '@/core/query/loaded-part';
import { useLiveQuery } from '@/core/query/use-current-query';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useOpenProperty } from '../ops-provider';
import { housekeepingBoardQuery, myOpenTasksQuery } from '../ops-queries';
import { SectionLink } from './section-link';

const SHOWN_TASKS = 6;

export function RoomStateKpis() {
  const open = useOpenProperty();
  const isAllowed = canOpen(open.scope, 'housekeeping');
  const board = useLiveQuery({ ...housekeepingBoardQuery(open), enabled: isAllowed }, 20);
  if (!isAllowed) return null;
  return (
    <LoadedPart query={board} height={200} failed="Could not load the board">
      {({ summary }) => (
        <KpiRow>
          <Kpi label="Dirty" value={summary.dirty ?? 0} hint="To clean" tone="warning" />
          <Kpi label="Clean" value={summary.clean ?? 0} hint="Waiting for inspection" tone="info" />
          <Kpi label="Inspected" value={summary.inspected ?? 0} hint="Ready to sell" tone="success" />
          <Kpi label="Out of order" value={summary.blocked ?? 0} tone="danger" />
        </KpiRow>
      )}
    </LoadedPart>
  );
}

export function MyOpenTasks() {
  const open = useOpenProperty();
  const router = useRouter();
  const isAllowed = canOpen(open.scope, 'tasks');
  const tasks = useLiveQuery({ ...myOpenTasksQuery(open), enabled: isAllowed }, 30);
  if (!isAllowed) return null;
  const openTasks = () => router.navigate('/(ops)/tasks');
  return (
    <Section
      title={tasks.data ? `My tasks (${tasks.data.total})` : 'My tasks'}
      right={<SectionLink title="All tasks ›" onPress={() => router.navigate('/(ops)/tasks?tab=open')} />}
    >
      <LoadedPart query={tasks} height={545} failed="Could not load tasks">
        {({ data }) =>
          data.length === 0 ? (
            <Text style={opsStyles.line}>Nothing assigned to you right now.</Text>
          ) : (
            data.slice(0, SHOWN_TASKS).map(({ id, title, roomNumber, status, priority }) => (
              <RecordCard
                key={id}
                title={roomNumber ? `Room ${roomNumber} · ${title}` : title}
                onPress={openTasks}
              >
                <View style={opsStyles.wrap}>
                  <Pill text={label(status)} tone={status === 'in_progress' ? 'warning' : 'info'} />
                  {(priority === 'urgent' || priority === 'high') && (
                    <Pill text={label(priority)} tone="danger" />
                  )}
                </View>
              </RecordCard>
            ))
          )
        }
      </LoadedPart>
    </Section>
  );
}
