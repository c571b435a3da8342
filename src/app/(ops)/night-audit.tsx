import { useQueryClient } from '@tanstack/react-query';
import { StyleSheet, Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { dayAndTime, label, shortDate } from '@/core/format/display';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { asShown } from '@/core/query/agreed';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery, useLiveQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { AtFoot } from '@/core/ui/screen/at-foot';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { nightAuditQuery } from '@/ops/core/ops-queries';
import { opsService } from '@/ops/core/ops-service';
import type { NightAuditPreview, NightAuditRun } from '@/ops/core/records/business-day';
import {
  closeQuestion,
  dayInWords,
  dayState,
  isEarly,
  lagNotice,
  orderLine,
  otherDay,
  runTone,
} from '@/ops/front-office/day-end/night-audit-rules';

const FAILED = 'Could not load the night audit';

export default function NightAuditScreen() {
  return (
    <OpsGate screen="night-audit">
      <NightAudit />
    </OpsGate>
  );
}

function NightAudit() {
  const open = useOpenProperty();
  const preview = useCurrentQuery(nightAuditQuery(open));
  const history = useCurrentQuery({
    queryKey: open.keyFor('na-history'),
    queryFn: () => opsService.nightAuditHistory(open.propertyId),
  });
  const { businessDate } = preview.data ?? {};

  return (
    <OpsScreen
      title="Night audit"
      subtitle={businessDate && `Business date ${shortDate(businessDate)}`}
      notice={refreshFailure(preview, FAILED)}
      {...usePull(preview.refetch, history.refetch)}
    >
      <Loaded query={preview} failed={FAILED} quiet>
        {(day) => (
          <>
            <Day day={day} />
            <ClosingButton preview={preview} day={day} isReading={preview.isFetching || history.isFetching} />
          </>
        )}
      </Loaded>
      <Section title="Recent runs">
        <Loaded query={history} failed="Could not load the recent runs">
          {(runs) =>
            runs.length > 0 ? (
              runs.map((run) => <Run key={run.id} run={run} />)
            ) : (
              <Text style={opsStyles.line}>No night audit has run yet.</Text>
            )
          }
        </Loaded>
      </Section>
    </OpsScreen>
  );
}

/** Which day is open, and what is still open in it. */
function Day({ day }: { day: NightAuditPreview }) {
  const { automatic, pendingArrivals, overdueDepartures, fnb } = day;
  const lag = lagNotice(day);
  return (
    <>
      <Card style={styles.day}>
        <Text style={opsStyles.label}>Day to be closed</Text>
        <Text style={styles.date}>{dayInWords(day.businessDate)}</Text>
        {automatic?.enabled && (
          <Text style={styles.line}>
            {`Automatic night audit is on: the previous day closes at ${automatic.time} (${automatic.timezone}). You can still close it now.`}
          </Text>
        )}
      </Card>
      {lag && <Notice {...lag} />}
      <Notice {...dayState(day)} />
      <Matters
        title="Arrivals not checked in"
        lines={pendingArrivals.map(
          ({ guestName, arrivalDate }) => `${guestName || 'Guest'} · ${shortDate(arrivalDate)}`,
        )}
        hint="Check them in on the front desk. No-shows are marked by the hotelier, under Reservations."
      />
      <Matters
        title="Overdue departures"
        lines={overdueDepartures.map(
          ({ guestName, departureDate }) => `${guestName || 'Guest'} · due ${shortDate(departureDate)}`,
        )}
      />
      <Matters title="Unsettled restaurant orders" lines={fnb.unsettledOrders.map(orderLine)} />
    </>
  );
}

function Matters({ title, lines, hint }: { title: string; lines: string[]; hint?: string }) {
  if (lines.length === 0) return null;
  return (
    <Section title={title}>
      <Card style={styles.matters}>
        {lines.map((line, index) => (
          <Text key={index} style={styles.line}>
            {line}
          </Text>
        ))}
        {!!hint && <Text style={opsStyles.caption}>{hint}</Text>}
      </Card>
    </Section>
  );
}

interface ClosingButtonProps {
  preview: Reading<NightAuditPreview>;
  day: NightAuditPreview;
  isReading: boolean;
}

/** Closes the day that it names, and no other. */
function ClosingButton({ preview, day, isReading }: ClosingButtonProps) {
  const open = useOpenProperty();
  const { propertyId, userId } = open;
  const queryClient = useQueryClient();
  // All else goes by the business date, and is read again once that turns out to be another.
  const refresh = () =>
    [open.keyFor('context'), open.keyFor('na-history'), ['ops', userId, 'properties']].forEach(
      (queryKey) => void queryClient.invalidateQueries({ queryKey }),
    );
  const write = useRecordWrites(preview, refresh, ['night audit', propertyId])('');
  useStayWhile(write.isSending);
  // A run can take longer than the app has waited for its answer.
  useLiveQuery({ ...nightAuditQuery(open), enabled: write.isUnsure }, 10);

  const { businessDate, canClose } = day;
  const date = shortDate(businessDate);

  function close() {
    const check = asShown(preview, otherDay);
    check.begin();
    const run = async () => {
      // Before a repeat too, as the request names no date: the server closes whichever day is open when it comes.
      await check.pass();
      return opsService.runNightAudit(propertyId, isEarly(day));
    };
    write.run(run, {
      question: closeQuestion(day, write.isUnsure),
      failed: 'The night audit failed',
      // A day that is still open may be closed yet by the same run: a second one would close the next day too.
      isDone: (now) => now.businessDate > businessDate || undefined,
      onDone: (reply) =>
        showAlert('Day closed', `Business date ${shortDate(reply?.businessDate ?? businessDate)} is closed.`),
    });
  }

  return (
    <AtFoot>
      {write.isUnsure ? (
        <Notice
          tone="warning"
          title={write.failure ?? ''}
          message={`The night audit may still be running. This screen shows when ${date} is closed.`}
        />
      ) : (
        <WriteNotice write={write} />
      )}
      <Button
        title={`Close ${date}`}
        variant="danger"
        size="lg"
        loading={write.isRunning()}
        disabled={!canClose || isReading || preview.isError || write.isOutdated}
        onPress={close}
      />
    </AtFoot>
  );
}

function Run({ run: { businessDate, status, completedAt, error } }: { run: NightAuditRun }) {
  return (
    <RecordCard
      title={shortDate(businessDate)}
      caption={completedAt && `Finished ${dayAndTime(completedAt)}`}
      right={<Pill text={label(status)} tone={runTone(status)} />}
    >
      {!!error && <Text style={[opsStyles.line, styles.error]}>{error}</Text>}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  day: { gap: 4, marginBottom: THEME.spacing.md },
  date: { fontSize: 24, lineHeight: 32, fontWeight: '800', color: THEME.colors.text },
  line: { fontSize: 15, lineHeight: 21, color: THEME.colors.text },
  matters: { gap: 6 },
  error: { color: TONE_COLORS.danger.text },
});
