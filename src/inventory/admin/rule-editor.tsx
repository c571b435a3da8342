import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import type { PolicyRule, PolicyRulePayload } from '@/core/domain/inventory';
import { inventoryService } from '@/core/domain/inventory-service';
import { ratePlansService } from '@/core/domain/rate-plans-service';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import type { Form } from '@/core/form/use-form';
import { getDefaultCheckInDate, getDefaultCheckOutDate } from '@/core/format/dates';
import { readableError } from '@/core/format/readable-error';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Chip } from '@/core/ui/chip';
import { FieldRow } from '@/core/ui/field-row';
import { opsStyles } from '@/core/ui/ops-styles';
import { TextField } from '@/core/ui/text-field';
import { addedSince } from '@/properties/added-since';
import { HotelChips } from '@/properties/hotel-chips';
import { adminRulePayload, formOfRule, newRuleForm, type RuleForm } from '../policy-rule-rules';
import { RoomChips } from '../room-chips';
import { RuleSheet } from '../rule-sheet';
import type { AdminHotel } from './use-admin-hotel';

const SCOPES = ['hotel', 'room', 'rate_plan'] as const;
const POLICIES = [
  { value: 'free_cancellation', label: 'FREE', spoken: 'Free cancellation' },
  { value: 'partial_refund', label: 'PARTIAL', spoken: 'Partial refund' },
  { value: 'non_refundable', label: 'NON', spoken: 'Non-refundable' },
] as const;

interface EditorProps {
  hotel: AdminHotel;
  rules: Reading<PolicyRule[]>;
  onClose: () => void;
}

const failed = (failure: unknown) => readableError(failure, 'Failed to save policy rule.');

export function AdminRuleEditor({ rule, ...props }: EditorProps & { rule: PolicyRule | null }) {
  return rule ? <EditedRule {...props} rule={rule} /> : <NewRule {...props} />;
}

function NewRule({ hotel, rules, onClose }: EditorProps) {
  const known = rules.data;
  const defaults = newRuleForm({ rooms: hotel.rooms.data ?? [], plans: [] }, getDefaultCheckInDate());
  const form = useNewRecordForm(
    rules,
    { ...defaults, endDate: getDefaultCheckOutDate() },
    {
      failed,
      refresh: hotel.refresh,
      isDone:
        known &&
        ((now): boolean =>
          addedSince(known, now).some(
            ({ startDate, endDate }) =>
              startDate === form.entries.startDate && endDate === form.entries.endDate,
          )),
      onDone() {
        onClose();
        showAlert('Success', 'Policy rule created successfully.');
      },
    },
  );
  return (
    <RuleForm
      title="Create Policy Rule"
      hotel={hotel}
      form={form}
      isNew
      onClose={onClose}
      onSave={(rule) => form.send(() => inventoryService.createPolicyRule(rule))}
    />
  );
}

/** `rule` has just been read. */
function EditedRule({ rule, hotel, rules, onClose }: EditorProps & { rule: PolicyRule }) {
  const targets = { rooms: hotel.rooms.data ?? [], plans: [] };
  const stored = (list: PolicyRule[]) => formOfRule(list.find(({ id }) => id === rule.id) ?? rule, targets);
  const form = useRecordForm(rules, rules.data ?? [], stored, {
    failed,
    refresh: hotel.refresh,
    onDone() {
      onClose();
      showAlert('Success', 'Policy rule updated successfully.');
    },
  });
  return (
    <RuleForm
      title="Edit Policy Rule"
      hotel={hotel}
      form={form}
      isNew={false}
      onClose={onClose}
      onSave={(changed) => form.send(() => inventoryService.updatePolicyRule(rule.id, changed))}
    />
  );
}

interface RuleFormProps extends Pick<EditorProps, 'hotel' | 'onClose'> {
  title: string;
  form: Form<RuleForm, never>;
  isNew: boolean;
  onSave: (rule: PolicyRulePayload) => void;
}

function RuleForm({ title, hotel, form, isNew, onClose, onSave }: RuleFormProps) {
  const { entries, edit, text, isLocked } = form;
  const rooms = hotel.rooms.data ?? [];
  const plans = useCurrentQuery({
    queryKey: ['admin', 'ratePlans', entries.roomId],
    queryFn: () => ratePlansService.findByRoom(entries.roomId),
    enabled: entries.scope === 'rate_plan' && entries.roomId !== '',
  });

  function save() {
    const rule = adminRulePayload(entries, hotel.id, { rooms, plans: plans.data ?? [] }, isNew);
    if (rule.ok) onSave(rule.value);
    else showAlert(rule.title, rule.error);
  }

  return (
    <RuleSheet
      title={title}
      subtitle={hotel.record?.name}
      saveLabel="Save Rule"
      form={form}
      onClose={onClose}
      onSave={save}
    >
      <Text style={opsStyles.label}>Rule Scope</Text>
      <View style={styles.chips}>
        {SCOPES.map((scope) => (
          <Chip
            key={scope}
            label={scope.toUpperCase()}
            active={entries.scope === scope}
            disabled={isLocked}
            onPress={() => edit({ scope })}
          />
        ))}
      </View>
      {entries.scope !== 'hotel' && (
        <RoomChips
          label="Select Room"
          rooms={rooms}
          chosenId={entries.roomId}
          onChoose={(roomId) => !isLocked && edit({ roomId })}
        />
      )}
      {entries.scope === 'rate_plan' && entries.roomId !== '' && (
        <Loaded query={plans} failed="Could not load the rate plans">
          {(list) => (
            <HotelChips
              label="Select Rate Plan"
              hotels={list}
              chosenId={entries.ratePlanId}
              onChoose={(ratePlanId) => !isLocked && edit({ ratePlanId })}
            />
          )}
        </Loaded>
      )}
      <FieldRow>
        <TextField flex label="Start Date" placeholder="YYYY-MM-DD" {...text('startDate')} />
        <TextField flex label="End Date" placeholder="YYYY-MM-DD" {...text('endDate')} />
      </FieldRow>
      <Text style={opsStyles.label}>Cancellation Policy Type</Text>
      <View style={styles.chips}>
        {POLICIES.map(({ value, label, spoken }) => (
          <Chip
            key={value}
            label={label}
            spokenLabel={spoken}
            active={entries.cancellationPolicy === value}
            disabled={isLocked}
            onPress={() => edit({ cancellationPolicy: value })}
          />
        ))}
      </View>
      {entries.cancellationPolicy !== 'non_refundable' && (
        <TextField
          label="Cancellation Notice (Hours before check-in)"
          keyboardType="number-pad"
          {...text('cancellationHours')}
        />
      )}
      <TextField
        label="Description"
        multiline
        style={styles.description}
        {...text('cancellationDescription')}
      />
    </RuleSheet>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginBottom: 12 },
  description: { minHeight: 72, textAlignVertical: 'top' },
});
