import { Text } from 'react-native';
import { instantOf } from '@/core/format/calendar';
import { counted } from '@/core/format/words';
import { LoadedList } from '@/core/query/loaded-list';
import { useLiveQuery } from '@/core/query/use-current-query';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { AttendanceBoard } from '../../core/records/attendance';
import { useNow } from '../../core/use-now';
import { canManageStaff } from '../access-rules';
import type { AttendanceTabProps } from './attendance-frame';
import { boardBadge, boardTimes, personCaption, staffName } from './attendance-text-rules';

/** Who is in, on a break, gone or missing. */
export function TodayTab({ frame, onChoose }: AttendanceTabProps) {
  const { propertyId, keyFor } = useOpenProperty();
  const board = useLiveQuery(
    { queryKey: keyFor('attendance', 'board'), queryFn: () => opsService.attendanceBoard(propertyId) },
    60,
  );
  const { data, dataUpdatedAt } = board;
  const clock = Math.max(useNow(true, 30), dataUpdatedAt);
  const now = clock + (instantOf(data?.serverTime ?? '') ?? dataUpdatedAt) - dataUpdatedAt;

  return (
    <LoadedList
      query={board}
      failed="Could not load attendance"
      {...frame}
      columnWidth={340}
      head={data && <Summary board={data} />}
      items={data?.staff}
      keyOf={({ userId }) => userId}
      renderItem={(row) => {
        const times = boardTimes(row, now);
        return (
          <RecordCard
            title={staffName(row)}
            caption={personCaption(row)}
            right={<Pill {...boardBadge(row)} />}
            spokenLabel={`${staffName(row)} shift log`}
            onPress={() => onChoose(row.userId)}
          >
            {times && <Text style={opsStyles.line}>{times}</Text>}
          </RecordCard>
        );
      }}
      empty={<Notice title="No staff at this property yet" />}
    />
  );
}

function Summary({ board: { summary, pendingRequests } }: { board: AttendanceBoard }) {
  const { scope } = useOpenProperty();
  return (
    <>
      <KpiRow>
        <Kpi label="Working" value={summary.working ?? 0} tone="success" />
        <Kpi label="On break" value={summary.onBreak ?? 0} tone="warning" />
        <Kpi label="Checked out" value={summary.checkedOut ?? 0} />
        <Kpi
          label="Not marked"
          value={(summary.absent ?? 0) + (summary.missedCheckout ?? 0)}
          hint={summary.onLeave ? `${summary.onLeave} on leave` : null}
          tone="danger"
        />
      </KpiRow>
      {!!pendingRequests && canManageStaff(scope) && (
        <Notice tone="warning" title={`${counted(pendingRequests, 'rest/leave request')} to decide`} />
      )}
    </>
  );
}
