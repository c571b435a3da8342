import { StyleSheet, Switch, Text, View } from 'react-native';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { PolicyRule } from '@/core/domain/hotels/inventory';
import { Loaded } from '@/core/query/loaded';
import { Button } from '@/core/ui/button';
import { Badge } from '@/core/ui/cards/badge';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { EditDeleteButtons } from '@/core/ui/edit-delete-buttons';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useRecordWrites, type RecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { useRuleEditor } from '../use-rule-forms';
import { PolicyTester, type usePolicyTester } from './policy-tester';
import { NewRule, StoredRule } from './rule-editor';
import type { WorkspaceHotel } from './use-workspace-hotel';

interface PoliciesTabProps {
  hotel: WorkspaceHotel;
  tester: ReturnType<typeof usePolicyTester>;
}

export function PoliciesTab({ hotel, tester }: PoliciesTabProps) {
  const { rules, canManage } = hotel;
  const editor = useRuleEditor(rules);
  const writeTo = useRecordWrites(rules, hotel.refresh);

  const none = (
    <Notice
      title="No date-specific policy rules configured for this hotel."
      message="Razedo default to rate plan or property settings when no date rules are active."
    />
  );
  return (
    <>
      <Card title="Date Policy Rules" style={styles.card}>
        <Text style={THEME.typography.body}>
          Configure date-specific overrides for cancellation, stay restrictions & booking terms.
        </Text>
        {canManage && <Button title="+ Add Rule" disabled={!rules.data} onPress={editor.openNew} />}
      </Card>
      <Section title={`Configured Date Rules (${rules.data?.length ?? 0})`}>
        {hotel.id ? (
          <Loaded query={rules} failed="Could not load the date rules" quiet>
            {(list) =>
              list.length === 0
                ? none
                : list.map((rule) => (
                    <RuleCard
                      key={rule.id}
                      rule={rule}
                      hotel={hotel}
                      write={writeTo(rule.id)}
                      isOpening={editor.isOpening}
                      onEdit={() => editor.open(rule)}
                    />
                  ))
            }
          </Loaded>
        ) : (
          none
        )}
      </Section>
      <PolicyTester hotel={hotel} state={tester} />
      {canManage && editor.edited === 'new' && <NewRule hotel={hotel} onClose={editor.close} />}
      {canManage && editor.edited && editor.edited !== 'new' && (
        <StoredRule hotel={hotel} rule={editor.edited} onClose={editor.close} />
      )}
    </>
  );
}

interface RuleCardProps {
  rule: PolicyRule;
  hotel: WorkspaceHotel;
  write: RecordWrite<PolicyRule[]>;
  isOpening: boolean;
  onEdit: () => void;
}

function RuleCard({ rule, hotel, write, isOpening, onEdit }: RuleCardProps) {
  const { id, isActive, cancellationDescription } = rule;
  const dates = `${rule.startDate} → ${rule.endDate}`;

  const toggle = () =>
    write.run(() => hotel.api.updatePolicyRule(id, { isActive: !isActive }), {
      failed: (failure) => readableError(failure, 'Failed to update policy status'),
      isDone: (now) => now.some((one) => one.id === id && !!one.isActive === !isActive),
    });
  const remove = () =>
    write.run(() => hotel.api.deletePolicyRule(id), {
      failed: (failure) => readableError(failure, 'Failed to delete policy rule'),
      isDone: (now) => !now.some((one) => one.id === id),
      onDone: () => showAlert('Deleted', 'Policy rule deleted successfully.'),
      question: {
        title: 'Delete Rule',
        message: 'Are you sure you want to remove this date policy rule?',
        confirmLabel: 'Delete',
        destructive: true,
      },
    });

  return (
    <View style={!isActive && styles.inactive}>
      <RecordCard
        title={scopeText(rule, hotel)}
        right={
          <Switch
            accessibilityLabel={`Rule active, ${dates}`}
            value={!!isActive}
            onValueChange={toggle}
            disabled={!hotel.canManage || write.isBusy}
            trackColor={{ true: '#99F6E4', false: THEME.colors.borderDark }}
            thumbColor={isActive ? THEME.colors.accent : THEME.colors.surface}
          />
        }
        actions={
          hotel.canManage && (
            <EditDeleteButtons
              name={dates}
              editTitle="✏️ Edit Rule"
              deleteTitle="🗑️ Delete"
              disabled={write.isBusy || isOpening}
              onEdit={onEdit}
              onDelete={remove}
            />
          )
        }
      >
        <Text style={styles.dates}>📅 {dates}</Text>
        <View style={opsStyles.wrap}>
          <PolicyTag rule={rule} />
          <Badge label={isActive ? 'ACTIVE' : 'INACTIVE'} variant={isActive ? 'success' : 'neutral'} />
        </View>
        {!!cancellationDescription && <Text style={styles.terms}>{`"${cancellationDescription}"`}</Text>}
        <Restrictions rule={rule} />
        <WriteNotice write={write} />
      </RecordCard>
    </View>
  );
}

function scopeText({ roomId, ratePlanId }: PolicyRule, { rooms, plans }: WorkspaceHotel): string {
  if (ratePlanId) return `Plan: ${plans.data?.find(({ id }) => id === ratePlanId)?.name ?? 'Rate Plan'}`;
  if (roomId) return `Room: ${rooms.data?.find(({ id }) => id === roomId)?.roomType ?? 'Room Type'}`;
  return 'Entire Hotel';
}

function PolicyTag({ rule }: { rule: PolicyRule }) {
  switch (rule.cancellationPolicy) {
    case 'non_refundable':
      return <Pill text="Non-Refundable" tone="danger" />;
    case 'partial_refund':
      return <Pill text={`Partial Refund (${rule.refundPercent ?? 50}%)`} tone="warning" />;
    default:
      return <Pill text={`Free Cancel (${rule.cancellationHours ?? 24}h)`} tone="success" />;
  }
}

function Restrictions({ rule }: { rule: PolicyRule }) {
  const { minStayNights, maxStayNights, minAdvanceBookingDays, maxAdvanceBookingDays } = rule;
  const limits = [
    (minStayNights ?? 0) > 1 && `Min ${minStayNights}n`,
    !!maxStayNights && `Max ${maxStayNights}n`,
    !!minAdvanceBookingDays && `Min ${minAdvanceBookingDays}d advance`,
    !!maxAdvanceBookingDays && `Max ${maxAdvanceBookingDays}d advance`,
  ].filter((limit) => limit !== false);
  if (limits.length === 0 && !rule.closedToArrival && !rule.closedToDeparture) return null;
  return (
    <View style={opsStyles.wrap}>
      {limits.map((limit) => (
        <Pill key={limit} text={limit} />
      ))}
      {rule.closedToArrival && <Pill text="No Check-In (CTA)" tone="danger" />}
      {rule.closedToDeparture && <Pill text="No Check-Out (CTD)" tone="danger" />}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: THEME.spacing.md },
  inactive: { opacity: 0.65 },
  dates: { ...opsStyles.line, fontVariant: ['tabular-nums'] },
  terms: { ...opsStyles.line, fontStyle: 'italic', color: THEME.colors.textSecondary },
});
