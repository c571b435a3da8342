import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { lookUp } from '@/core/domain/look-up';
import { label } from '@/core/format/display';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { formatMinutes } from '../../core/attendance-rules';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { TimeOffRequest } from '../../core/records/attendance';
import { useNow } from '../../core/use-now';
import { timeOffSpan } from '../attendance/attendance-text-rules';
import { canWithdraw, TIME_OFF_TONE, timeOffLabel } from '../time-off-rules';
import { TimeOffSheet } from './time-off-sheet';
import type { WorkFrame } from './work-frame';

const WITHDRAW = {
  title: 'Withdraw this request?',
  confirmLabel: 'Withdraw',
  cancelLabel: 'Keep',
  destructive: true,
};

/** The user's own requests for rest and leave. */
export function RestTab({ frame }: { frame: WorkFrame }) {
  const { head, ...screen } = frame;
  const { propertyId, keyFor } = useOpenProperty();
  const queryClient = useQueryClient();
  const queryKey = keyFor('me', 'time-off');
  const requests = useCurrentQuery({ queryKey, queryFn: () => opsService.myTimeOff(propertyId) });
  const refresh = () => queryClient.invalidateQueries({ queryKey });
  const writeTo = useRecordWrites(requests, refresh);
  const isResting = useJustChanged(requests.data?.map(({ id, status }) => [id, status]));
  const now = useNow(true, 60);
  const [isAsking, setIsAsking] = useState(false);

  const withdraw = ({ id }: TimeOffRequest) =>
    writeTo(id).run(() => opsService.cancelTimeOff(propertyId, id), {
      question: WITHDRAW,
      isDone: (list) => list.some((request) => request.id === id && request.status === 'cancelled'),
      onFailed: (failure) => showAlert('Not withdrawn', failure),
    });

  return (
    <>
      <LoadedList
        query={requests}
        failed="Could not load your requests"
        {...screen}
        head={
          <>
            {head}
            <Section
              title="Rest time & leave"
              right={<Button title="Request" variant="accent" size="sm" onPress={() => setIsAsking(true)} />}
              style={{ marginBottom: 0 }}
            />
          </>
        }
        items={requests.data}
        keyOf={({ id }) => id}
        empty={
          <Notice
            title="No requests yet"
            message="Ask your owner or manager for rest time, leave or sick leave."
          />
        }
        renderItem={(request) => {
          const { type, status, durationMinutes, reason, decisionNote } = request;
          const write = writeTo(request.id);
          return (
            <RecordCard
              title={`${timeOffLabel(type)} · ${formatMinutes(durationMinutes)}`}
              right={<Pill text={label(status)} tone={lookUp(TIME_OFF_TONE, status)} />}
              actions={
                canWithdraw(request, now) && (
                  <Button
                    title="Withdraw"
                    variant="outline"
                    size="sm"
                    loading={write.isSending}
                    disabled={isResting || write.isBusy}
                    onPress={() => withdraw(request)}
                  />
                )
              }
            >
              <Text style={opsStyles.line}>{timeOffSpan(request)}</Text>
              {!!reason && <Text style={opsStyles.line}>{reason}</Text>}
              {!!decisionNote && <Text style={opsStyles.line}>{`Manager: ${decisionNote}`}</Text>}
              <WriteNotice write={{ ...write, failure: null }} />
            </RecordCard>
          );
        }}
      />
      {isAsking && <TimeOffSheet query={requests} refresh={refresh} onClose={() => setIsAsking(false)} />}
    </>
  );
}
