import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { TextField } from '@/core/ui/fields/text-field';
import { Sheet } from '@/core/ui/screen/sheet';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { AttendanceShift } from '../../core/records/attendance';
import { MomentFields } from '../moment-fields';
import { buildCorrection, correctionForm, hasTimesOf } from '../shift-correction-rules';
import { staffName } from './attendance-text-rules';
import { useRefreshAttendance } from './use-refresh-attendance';

type Log = { shifts: AttendanceShift[] };

interface CorrectSheetProps {
  shift: AttendanceShift;
  /** The log that holds the shift. */
  query: Reading<Log>;
  onClose: () => void;
}

export function CorrectSheet({ shift, query, onClose }: CorrectSheetProps) {
  return (
    <Sheet
      visible
      title={`Correct shift · ${staffName(shift.person)}`}
      subtitle="Breaks are re-counted; old and new times and your reason go to the audit log."
      onClose={onClose}
    >
      <Loaded query={query} failed="Could not load shifts" afresh>
        {(log) => <Correction shift={shift} query={query} log={log} onDone={onClose} />}
      </Loaded>
    </Sheet>
  );
}

interface CorrectionProps {
  shift: AttendanceShift;
  query: Reading<Log>;
  log: Log;
  onDone: () => void;
}

function Correction({ shift, query, log, onDone }: CorrectionProps) {
  const { propertyId } = useOpenProperty();
  const latestIn = ({ shifts }: Log) => shifts.find(({ id }) => id === shift.id) ?? shift;
  const entriesOf = (latest: Log) => correctionForm(latestIn(latest));
  const form = useRecordForm(
    query,
    log,
    entriesOf,
    (entries, latest) => buildCorrection(latestIn(latest), entries),
    {
      sendsOnlyChanges: true,
      failed: 'Not saved',
      refresh: useRefreshAttendance(),
      isDone: isCorrected,
      onDone,
    },
  );

  function isCorrected(latest: Log): boolean {
    return hasTimesOf(latestIn(latest), { ...entriesOf(latest), ...form.edited });
  }
  const save = () =>
    form.send((correction) => opsService.correctAttendance(propertyId, shift.id, correction));

  return (
    <>
      <MomentFields name="Check-in" date={form.text('inDate')} time={form.text('inTime')} />
      <MomentFields name="Check-out" date={form.text('outDate')} time={form.text('outTime')} />
      <TextField label="Reason" placeholder="Forgot to check out" maxLength={500} {...form.text('reason')} />
      <SubmitButton form={form} title="Save correction" variant="accent" size="lg" onPress={save} />
    </>
  );
}
