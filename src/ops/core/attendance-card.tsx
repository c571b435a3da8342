import { useQueryClient } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { apiError, isUnanswered } from '@/core/api/api-error';
import type { Question } from '@/core/device/ask';
import { lookUp } from '@/core/domain/look-up';
import { StaffRole } from '@/core/domain/operations/ops-permissions';
import { instantOf } from '@/core/format/calendar';
import { shortDate, timeOfDay } from '@/core/format/display';
import { counted } from '@/core/format/words';
import { LoadedPart } from '@/core/query/loaded-part';
import { useLiveQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Figure, FigureRow } from '@/core/ui/cards/kpi';
import { Pill } from '@/core/ui/cards/pill';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites, type RecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import {
  attendanceActions,
  formatClock,
  formatDuration,
  isMarked,
  liveShiftSeconds,
  SHIFT_STATUS,
  type ShiftSeconds,
} from './attendance-rules';
import { useOpenProperty } from './ops-provider';
import { opsService } from './ops-service';
import type { AttendanceDay, AttendanceShift, ShiftBreak } from './records/attendance';
import type { AttendanceAction } from './service/closed-values';
import { useNow } from './use-now';

const LEAVE: Question = {
  title: 'Check out?',
  message: 'This ends today’s shift. You can’t check in again today.',
  confirmLabel: 'Check out',
  destructive: true,
};

type Send = (action: AttendanceAction, reason?: string, onDone?: () => void) => void;

interface AttendanceCardProps {
  /** Without the list of breaks. */
  compact?: boolean;
  onOpen?: () => void;
}

/** The signed-in staff member's own day: marks them present, starts and ends breaks, checks out. */
export function AttendanceCard({ compact = false, onOpen }: AttendanceCardProps) {
  const { propertyId, keyFor, scope } = useOpenProperty();
  const queryClient = useQueryClient();
  const today = keyFor('me', 'attendance');
  const history = keyFor('me', 'history');
  const query = useLiveQuery({ queryKey: today, queryFn: () => opsService.myDay(propertyId) }, 60);
  const refresh = () =>
    Promise.all([today, history].map((queryKey) => queryClient.invalidateQueries({ queryKey })));
  const write = useRecordWrites(query, refresh)(propertyId);

  async function act(action: AttendanceAction, reason: string) {
    const day = await opsService.attendanceAction(propertyId, action, reason);
    // A reading that began before would bring the old day back.
    await queryClient.cancelQueries({ queryKey: today });
    queryClient.setQueryData(today, day);
    void queryClient.invalidateQueries({ queryKey: history });
  }

  const send: Send = (action, reason = '', onDone) =>
    write.run(() => act(action, reason), {
      failed: (failure) => (isUnanswered(failure) ? apiError(failure) : `Not saved. ${apiError(failure)}`),
      question: action === 'check-out' ? LEAVE : null,
      isDone: (day) => isMarked(action, day),
      isStored: true,
      onDone,
    });

  return (
    // As high as it is all day long, once the user is marked present. Owners take no attendance.
    <LoadedPart
      query={query}
      height={scope.role === StaffRole.OWNER ? 0 : 316}
      failed="Could not load your attendance"
    >
      {(day) =>
        day.eligible && (
          <Day
            day={day}
            clockOffset={(instantOf(day.serverTime) ?? query.dataUpdatedAt) - query.dataUpdatedAt}
            write={write}
            send={send}
            compact={compact}
            onOpen={onOpen}
          />
        )
      }
    </LoadedPart>
  );
}

interface DayProps extends AttendanceCardProps {
  day: AttendanceDay;
  /** How far the server's clock is ahead of the phone's, in milliseconds. */
  clockOffset: number;
  write: RecordWrite<AttendanceDay>;
  send: Send;
}

function Day({ day, clockOffset, write, send, compact, onOpen }: DayProps) {
  const { shift, missedCheckouts } = day;
  const isOpen = !!shift && !shift.checkOutAt;
  const isInFront = useIsFocused();
  const now = useNow(isOpen && isInFront) + clockOffset;
  const seconds = liveShiftSeconds(shift, now);
  const status = shift && lookUp(SHIFT_STATUS, shift.status);
  return (
    <Card
      title={`Today · ${shortDate(day.workDate)}`}
      right={<Pill text={status?.label ?? 'Not marked'} tone={status?.tone} />}
      style={[styles.card, isOpen && styles.open]}
    >
      {!!missedCheckouts && (
        <Text style={styles.missed}>
          {missedCheckouts === 1
            ? '1 earlier shift without a checkout. Ask your manager to correct it.'
            : `${missedCheckouts} earlier shifts without a checkout. Ask your manager to correct them.`}
        </Text>
      )}
      {shift ? (
        <ShiftFigures shift={shift} seconds={seconds} />
      ) : (
        <Text style={styles.line}>Tap once when you start work.</Text>
      )}
      <WriteNotice write={write} />
      <Actions day={day} write={write} send={send} />
      {!compact &&
        shift?.breaks.map((one) => <BreakRow key={one.id} taken={one} onBreak={seconds.onBreak} />)}
      {onOpen && (
        <Button
          title="My work: tasks, rest requests, history"
          variant="secondary"
          size="sm"
          onPress={onOpen}
        />
      )}
    </Card>
  );
}

function ShiftFigures({ shift, seconds }: { shift: AttendanceShift; seconds: ShiftSeconds }) {
  const { checkInAt, checkOutAt, breakCount, openBreak } = shift;
  return (
    <>
      <FigureRow>
        <Figure label="In" value={timeOfDay(checkInAt)} tone="success" />
        {checkOutAt ? (
          <Figure label="Worked" value={formatDuration(seconds.worked)} tone="info" />
        ) : (
          <Figure label="Working" value={formatClock(seconds.worked)} tone="info" />
        )}
        <Figure
          label="Breaks"
          value={formatDuration(seconds.breaks)}
          hint={counted(breakCount, 'break')}
          tone="warning"
        />
        {checkOutAt && <Figure label="Out" value={timeOfDay(checkOutAt)} />}
      </FigureRow>
      {openBreak && (
        <Text style={styles.onBreak}>
          On break{openBreak.reason ? ` (${openBreak.reason})` : ''} since {timeOfDay(openBreak.startedAt)} ·{' '}
          {formatClock(seconds.onBreak)}
        </Text>
      )}
    </>
  );
}

function Actions({ day, write, send }: Pick<DayProps, 'day' | 'write' | 'send'>) {
  const [reason, setReason] = useState('');
  const actions = attendanceActions(day);
  const isResting = useJustChanged(actions);
  const state = { loading: write.isSending, disabled: write.isBusy || isResting };
  if (actions.length === 0) return null;
  if (actions.includes('check-in')) {
    return <Button title="Mark present" size="lg" {...state} onPress={() => send('check-in')} />;
  }
  return (
    <View>
      {actions.includes('start-break') && (
        <TextInput
          aria-label="Break reason"
          placeholder="Break reason (optional): lunch, tea…"
          value={reason}
          onChangeText={setReason}
          maxLength={200}
          editable={!write.isBusy}
          placeholderTextColor={THEME.colors.textLight}
          style={[opsStyles.input, styles.reason]}
        />
      )}
      <View style={styles.buttons}>
        {actions.includes('start-break') && (
          <Button
            title="Start break"
            variant="secondary"
            {...state}
            style={styles.button}
            onPress={() => send('start-break', reason, () => setReason(''))}
          />
        )}
        {actions.includes('end-break') && (
          <Button title="End break" {...state} style={styles.button} onPress={() => send('end-break')} />
        )}
        {actions.includes('check-out') && (
          <Button
            title="Check out"
            variant="outline"
            {...state}
            style={styles.button}
            onPress={() => send('check-out')}
          />
        )}
      </View>
    </View>
  );
}

function BreakRow({ taken, onBreak }: { taken: ShiftBreak; onBreak: number }) {
  const { reason, startedAt, endedAt, durationSeconds } = taken;
  return (
    <FactRow
      label={`${reason || 'Break'} · ${timeOfDay(startedAt)} – ${endedAt ? timeOfDay(endedAt) : 'now'}`}
      value={endedAt ? formatDuration(durationSeconds) : formatClock(onBreak)}
    />
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: THEME.spacing.md },
  open: { borderColor: TONE_COLORS.success.border },
  missed: { ...opsStyles.line, marginTop: 0, color: TONE_COLORS.danger.text },
  line: { ...opsStyles.line, marginTop: 0 },
  onBreak: {
    ...opsStyles.title,
    padding: 12,
    lineHeight: 21,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: TONE_COLORS.warning.background,
    color: TONE_COLORS.warning.text,
    fontVariant: ['tabular-nums'],
  },
  reason: { marginBottom: 12 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
