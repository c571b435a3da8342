import { Text } from 'react-native';
import { lookUp } from '@/core/domain/look-up';
import { shortDate } from '@/core/format/display';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { formatDuration, SHIFT_STATUS } from '../../core/attendance-rules';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { AttendanceShift } from '../../core/records/attendance';
import { shiftTimes } from '../attendance/attendance-text-rules';
import type { WorkFrame } from './work-frame';

const FAILED = 'Could not load your history';

/** The user's own last shifts. */
export function HistoryTab({ frame }: { frame: WorkFrame }) {
  const { head, notice, ...screen } = frame;
  const { propertyId, keyFor } = useOpenProperty();
  const history = useCurrentQuery({
    queryKey: keyFor('me', 'history'),
    queryFn: () => opsService.myAttendance(propertyId),
  });
  return (
    <OpsScreen
      {...screen}
      notice={
        <>
          {notice}
          {refreshFailure(history, FAILED)}
        </>
      }
    >
      {head}
      <Loaded query={history} failed={FAILED} quiet>
        {({ totals, shifts }) => (
          <Section title="Last 7 days">
            <Text style={[opsStyles.line, { marginTop: 0, marginBottom: 12 }]}>
              {`${totals.daysPresent ?? 0} days · worked ${formatDuration(totals.workedSeconds)} · breaks ${formatDuration(totals.breakSeconds)}`}
            </Text>
            {shifts.map((shift) => (
              <ShiftCard key={shift.id} shift={shift} />
            ))}
            {shifts.length === 0 && <Notice title="No attendance in the last 7 days" />}
          </Section>
        )}
      </Loaded>
    </OpsScreen>
  );
}

function ShiftCard({ shift }: { shift: AttendanceShift }) {
  const status = lookUp(SHIFT_STATUS, shift.status);
  return (
    <RecordCard
      title={`${shortDate(shift.workDate)}${shift.corrected ? ' (corrected)' : ''}`}
      right={<Pill text={status?.label ?? shift.status} tone={status?.tone} />}
    >
      <Text style={opsStyles.line}>{shiftTimes({ ...shift, corrected: false })}</Text>
    </RecordCard>
  );
}
