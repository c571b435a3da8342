import { queryOptions } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { queryClient } from '@/core/api/query-client';
import { showAlert } from '@/core/device/alert';
import type { PolicyRule, PolicyRulePayload } from '@/core/domain/hotels/inventory';
import { inventoryService } from '@/core/domain/hotels/inventory-service';
import { ratePlansService } from '@/core/domain/hotels/rate-plans-service';
import { FormSheet } from '@/core/form/form-sheet';
import type { Form } from '@/core/form/use-write-form';
import { getDefaultCheckInDate, getDefaultCheckOutDate } from '@/core/format/dates';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Chip } from '@/core/ui/fields/chip';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { FieldLabel } from '@/core/ui/fields/field-frame';
import { FieldRow } from '@/core/ui/fields/field-row';
import { NameChips } from '@/core/ui/fields/name-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { adminRulePayload, newRuleForm, type RuleForm as RuleEntries } from '../policy-rule-rules';
import { RoomChips } from '../room-chips';
import { useNewRuleForm, useStoredRuleForm } from '../use-rule-forms';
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

const roomPlansQuery = (roomId: string) =>
  queryOptions({
    queryKey: ['admin', 'ratePlans', roomId],
    queryFn: () => ratePlansService.findByRoom(roomId),
  });

const bodyOf = (entries: RuleEntries, hotel: AdminHotel, isNew: boolean) =>
  adminRulePayload(
    entries,
    hotel.id,
    {
      rooms: hotel.rooms.data ?? [],
      plans: queryClient.getQueryData(roomPlansQuery(entries.roomId).queryKey) ?? [],
    },
    isNew,
  );

const optionsOf = ({ hotel, onClose }: EditorProps, isNew: boolean) => ({
  targets: { rooms: hotel.rooms.data ?? [], plans: [] },
  bodyOf: (entries: RuleEntries) => bodyOf(entries, hotel, isNew),
  failed: 'Failed to save policy rule.',
  refresh: hotel.refresh,
  onDone() {
    onClose();
    showAlert('Success', `Policy rule ${isNew ? 'created' : 'updated'} successfully.`);
  },
});

export function NewRule(props: EditorProps) {
  const { hotel, rules } = props;
  const options = optionsOf(props, true);
  // Held: a category that a colleague adds must not take the place of the one that is shown as chosen.
  const [defaults] = useState(() => ({
    ...newRuleForm(options.targets, getDefaultCheckInDate()),
    endDate: getDefaultCheckOutDate(),
  }));
  const form = useNewRuleForm(hotel.id, rules, defaults, options);
  return (
    <RuleForm
      {...props}
      title="Create Policy Rule"
      form={form}
      isNew
      onSave={(rule) => form.send(() => inventoryService.createPolicyRule(rule))}
    />
  );
}

/** `rule` has just been read. */
export function StoredRule({ rule, ...props }: EditorProps & { rule: PolicyRule }) {
  const form = useStoredRuleForm(props.rules, rule, optionsOf(props, false));
  return (
    <RuleForm
      {...props}
      title="Edit Policy Rule"
      form={form}
      isNew={false}
      onSave={() => form.send((changed) => inventoryService.updatePolicyRule(rule.id, changed))}
    />
  );
}

interface RuleFormProps extends Pick<EditorProps, 'hotel' | 'onClose'> {
  title: string;
  form: Form<RuleEntries, never>;
  isNew: boolean;
  onSave: (rule: PolicyRulePayload) => void;
}

function RuleForm({ title, hotel, form, isNew, onClose, onSave }: RuleFormProps) {
  const { entries, edit, text, isLocked } = form;
  const rooms = hotel.rooms.data ?? [];
  const plans = useCurrentQuery({
    ...roomPlansQuery(entries.roomId),
    enabled: entries.scope === 'rate_plan' && entries.roomId !== '',
  });

  function save() {
    const rule = bodyOf(entries, hotel, isNew);
    if (rule.ok) return onSave(rule.value);
    showAlert(rule.title, rule.error, [{ text: 'OK', onPress: () => form.refuse(null, rule.field) }]);
  }

  return (
    <FormSheet
      title={title}
      subtitle={hotel.record?.name}
      saveLabel="Save Rule"
      form={form}
      onClose={onClose}
      onSave={save}
    >
      <FieldLabel>Rule Scope</FieldLabel>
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
          disabled={isLocked}
          onChoose={(roomId) => edit({ roomId })}
        />
      )}
      {entries.scope === 'rate_plan' && entries.roomId !== '' && (
        <Loaded query={plans} failed="Could not load the rate plans">
          {(list) => (
            <NameChips
              label="Select Rate Plan"
              of={list}
              chosenId={entries.ratePlanId}
              disabled={isLocked}
              onChoose={(ratePlanId) => edit({ ratePlanId })}
            />
          )}
        </Loaded>
      )}
      <FieldRow>
        <DateTextField flex label="Start Date" {...text('startDate')} />
        <DateTextField flex label="End Date" {...text('endDate')} />
      </FieldRow>
      <FieldLabel>Cancellation Policy Type</FieldLabel>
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
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, columnGap: 6, marginBottom: 12 },
  description: { minHeight: 72, textAlignVertical: 'top' },
});
