import { useState } from 'react';
import { Text, View } from 'react-native';
import { addDaysIso } from '@/core/format/display';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Hint } from '@/core/ui/fields/hint';
import { Segmented } from '@/core/ui/fields/segmented';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { formatDuration } from '../../core/attendance-rules';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { AttendanceReport } from '../../core/records/attendance';
import { useNow } from '../../core/use-now';
import { localParts } from '../local-time';
import type { AttendanceTabProps } from './attendance-frame';
import { personCaption, reportLine, staffName } from './attendance-text-rules';

const RANGES = [
  { value: '7', label: 'Last 7 days' },
  { value: '30', label: 'Last 30 days' },
] as const;

/** How long everybody worked, and how much they did. */
export function ReportTab({ frame, onChoose }: AttendanceTabProps) {
  const { propertyId, keyFor } = useOpenProperty();
  const [days, setDays] = useState<(typeof RANGES)[number]['value']>('7');
  const to = localParts(useNow(true, 60)).date;
  const from = addDaysIso(to, 1 - Number(days));
  const report = useCurrentQuery({
    queryKey: keyFor('attendance', 'report', from, to),
    queryFn: () => opsService.attendanceReport(propertyId, from, to),
  });

  return (
    <LoadedList
      query={report}
      failed="Could not load the report"
      {...frame}
      columnWidth={340}
      head={
        <>
          <Segmented options={RANGES} value={days} onChange={setDays} />
          {report.data && <Totals totals={report.data.totals} />}
        </>
      }
      items={report.data?.staff}
      listKey={days}
      keyOf={({ userId }) => userId}
      renderItem={(row) => (
        <RecordCard
          title={staffName(row)}
          caption={`${personCaption(row)}${row.memberStatus === 'active' ? '' : ' · suspended'}`}
          right={formatDuration(row.workedSeconds)}
          spokenLabel={`${staffName(row)} shift log`}
          onPress={() => onChoose(row.userId)}
        >
          <Text style={opsStyles.line}>{reportLine(row)}</Text>
          <View style={opsStyles.wrap}>
            {row.inProgress && <Pill text="In now" tone="success" />}
            {!!row.missedCheckouts && <Pill text={`${row.missedCheckouts} missed checkout`} tone="danger" />}
            {!!row.pendingTimeOffRequests && (
              <Pill text={`${row.pendingTimeOffRequests} request`} tone="warning" />
            )}
          </View>
        </RecordCard>
      )}
      empty={<Notice title="No staff time in this range" />}
      foot={
        report.data && (
          <View style={{ marginTop: 12 }}>
            <Hint>
              Worked time = check-in to check-out minus breaks. Every check-in, break, checkout and correction
              is in the audit log.
            </Hint>
          </View>
        )
      }
    />
  );
}

function Totals({ totals }: Pick<AttendanceReport, 'totals'>) {
  return (
    <KpiRow>
      <Kpi label="Time worked" value={formatDuration(totals.workedSeconds)} tone="info" />
      <Kpi
        label="Breaks"
        value={formatDuration(totals.breakSeconds)}
        hint={`${totals.breakCount ?? 0} breaks`}
        tone="warning"
      />
      <Kpi label="Days present" value={totals.daysPresent ?? 0} tone="success" />
      <Kpi label="Tasks done" value={totals.tasksCompleted ?? 0} />
    </KpiRow>
  );
}
