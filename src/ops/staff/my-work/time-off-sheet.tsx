import { useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { addedSince } from '@/core/domain/added-since';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm } from '@/core/form/use-record-form';
import type { Reading } from '@/core/query/reading';
import { Hint } from '@/core/ui/fields/hint';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Sheet } from '@/core/ui/screen/sheet';
import { formatDuration } from '../../core/attendance-rules';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { TimeOffRequest } from '../../core/records/attendance';
import { MomentFields } from '../moment-fields';
import { buildTimeOff, isRequested, TIME_OFF_TYPES, timeOffForm } from '../time-off-rules';

interface TimeOffSheetProps {
  /** The requests made so far. */
  query: Reading<TimeOffRequest[]>;
  refresh: () => unknown;
  onClose: () => void;
}

export function TimeOffSheet({ query, refresh, onClose }: TimeOffSheetProps) {
  const { propertyId } = useOpenProperty();
  const [defaults] = useState(() => timeOffForm());
  const form = useNewRecordForm(query, defaults, {
    target: ['me', propertyId, 'new time off'],
    failed: 'Not sent',
    refresh,
    isDone(now, before, entries) {
      const asked = buildTimeOff(entries);
      return asked.ok && isRequested(addedSince(before, now), asked.value.request);
    },
    onDone() {
      showAlert(
        'Request sent',
        'Your owner or manager will approve or decline it. You’ll get a notification.',
      );
      onClose();
    },
  });
  const built = buildTimeOff(form.entries);
  const hint = built.ok ? `Total: ${formatDuration(built.value.minutes * 60)}` : built.error;

  function send() {
    const latest = buildTimeOff(form.entries);
    if (!latest.ok) return form.refuse(latest.error, latest.field);
    form.send(() => opsService.requestTimeOff(propertyId, latest.value.request));
  }

  return (
    <Sheet
      visible
      title="Request rest time or leave"
      subtitle="Your owner or manager decides"
      onClose={onClose}
      footer={<SubmitButton form={form} title="Send request" variant="accent" size="lg" onPress={send} />}
    >
      <RadioChips label="Type" isTitled options={TIME_OFF_TYPES} {...form.choice('type')} />
      <Hint>{TIME_OFF_TYPES.find(({ value }) => value === form.entries.type)?.hint}</Hint>
      <MomentFields name="From" date={form.text('startDate')} time={form.text('startTime')} />
      <MomentFields name="Until" date={form.text('endDate')} time={form.text('endTime')} />
      <TextField label="Reason" multiline maxLength={500} {...form.text('reason')} />
      {hint !== form.submission.failure && <Hint>{hint}</Hint>}
    </Sheet>
  );
}
