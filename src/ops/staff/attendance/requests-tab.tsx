import { useState, type ReactNode } from 'react';
import { Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { lookUp } from '@/core/domain/look-up';
import { label } from '@/core/format/display';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { ReasonSheet } from '@/core/ui/screen/reason-sheet';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { TimeOffRequest } from '../../core/records/attendance';
import { TIME_OFF_TONE, timeOffLabel } from '../time-off-rules';
import type { AttendanceTabProps } from './attendance-frame';
import { personCaption, staffName, timeOffTimes } from './attendance-text-rules';
import { useRefreshAttendance } from './use-refresh-attendance';

const noteIssue = (text: string) => (text.trim().length > 500 ? 'Keep it under 500 characters.' : null);

/** The rest and leave that staff have asked for. */
export function RequestsTab({ frame }: AttendanceTabProps) {
  const { propertyId, keyFor } = useOpenProperty();
  const [isAll, setIsAll] = useState(false);
  const [declined, setDeclined] = useState<TimeOffRequest | null>(null);
  const requests = useCurrentQuery({
    queryKey: keyFor('attendance', 'time-off', isAll),
    queryFn: () => opsService.timeOffRequests(propertyId, isAll ? undefined : 'pending'),
  });
  const writeTo = useRecordWrites(requests, useRefreshAttendance());
  const isResting = useJustChanged(requests.data?.map(({ id, canDecide }) => [id, canDecide]));
  const isDeclining = !!declined && writeTo(declined.id).isSending;
  useStayWhile(isDeclining);

  function decide(id: string, approve: boolean, note?: string) {
    writeTo(id).run(() => opsService.decideTimeOff(propertyId, id, approve, note), {
      // The list of pending requests can't tell an approved one from one that was withdrawn.
      isDoneElsewhere: async () =>
        (await opsService.timeOffRequests(propertyId)).some(
          (request) => request.id === id && request.status === (approve ? 'approved' : 'rejected'),
        ),
      // Another request may be about to be declined by now.
      onDone: () => setDeclined((current) => (current?.id === id ? null : current)),
      onFailed: (failure) => showAlert('Not saved', failure),
    });
  }

  return (
    <>
      <LoadedList
        query={requests}
        failed="Could not load requests"
        {...frame}
        columnWidth={340}
        head={
          <Section
            title="Rest & leave requests"
            right={
              <Button
                title={isAll ? 'Pending only' : 'Show all'}
                variant="outline"
                size="sm"
                onPress={() => setIsAll(!isAll)}
              />
            }
            style={{ marginBottom: 0 }}
          />
        }
        items={requests.data}
        listKey={String(isAll)}
        keyOf={({ id }) => id}
        renderItem={(request) => {
          const write = writeTo(request.id);
          const isBusy = isResting || write.isBusy;
          return (
            <RequestCard
              request={request}
              actions={
                request.canDecide && (
                  <>
                    <Button
                      title="Approve"
                      variant="accent"
                      size="sm"
                      loading={write.isSending && declined?.id !== request.id}
                      disabled={isBusy}
                      onPress={() => decide(request.id, true)}
                    />
                    <Button
                      title="Decline"
                      variant="outline"
                      size="sm"
                      disabled={isBusy}
                      onPress={() => setDeclined(request)}
                    />
                  </>
                )
              }
            >
              <WriteNotice write={{ ...write, failure: null }} />
            </RequestCard>
          );
        }}
        empty={<Notice title={isAll ? 'No requests yet' : 'No pending requests'} />}
      />
      {declined && (
        <ReasonSheet
          visible
          title="Decline request"
          message={`${staffName(declined.person)} · ${timeOffLabel(declined.type)}`}
          confirmLabel="Decline"
          busy={isDeclining}
          validate={noteIssue}
          onConfirm={(note) => decide(declined.id, false, note)}
          onClose={() => setDeclined(null)}
        />
      )}
    </>
  );
}

interface RequestCardProps {
  request: TimeOffRequest;
  actions: ReactNode;
  children: ReactNode;
}

function RequestCard({ request, actions, children }: RequestCardProps) {
  const { person, status, reason, decisionNote, canDecide } = request;
  return (
    <RecordCard
      title={staffName(person)}
      caption={personCaption(person)}
      right={<Pill text={label(status)} tone={lookUp(TIME_OFF_TONE, status)} />}
      actions={actions}
    >
      <Text style={opsStyles.line}>{timeOffTimes(request)}</Text>
      {!!reason && <Text style={opsStyles.line}>{`“${reason}”`}</Text>}
      {!!decisionNote && <Text style={opsStyles.line}>{`Note: ${decisionNote}`}</Text>}
      {!canDecide && status === 'pending' && (
        <Text style={opsStyles.caption}>Needs the owner to decide.</Text>
      )}
      {children}
    </RecordCard>
  );
}
