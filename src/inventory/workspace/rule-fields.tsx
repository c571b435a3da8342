import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Form } from '@/core/form/use-write-form';
import { Section } from '@/core/ui/cards/section';
import { Chip } from '@/core/ui/fields/chip';
import { DateField } from '@/core/ui/fields/date-field';
import { Field } from '@/core/ui/fields/field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import type { RuleForm, RuleTargets } from '../policy-rule-rules';

const SCOPES = [
  { value: 'hotel', label: 'Entire hotel' },
  { value: 'room', label: 'Room category' },
  { value: 'rate_plan', label: 'Rate plan' },
] as const;

const POLICIES = [
  { value: 'free_cancellation', label: 'Free cancellation' },
  { value: 'partial_refund', label: 'Partial refund' },
  { value: 'non_refundable', label: 'Non-refundable' },
] as const;

const NUMBER = { keyboardType: 'number-pad', placeholder: 'No limit' } as const;

export function RuleFields({ form, targets }: { form: Form<RuleForm, never>; targets: RuleTargets }) {
  const { entries, edit, text, choice, isLocked } = form;
  const { rooms, plans } = targets;
  const roomTypeOf = (roomId: string | null | undefined) => rooms.find(({ id }) => id === roomId)?.roomType;
  return (
    <>
      <Section title="Applies to" style={styles.section}>
        <Chips
          choices={SCOPES}
          value={entries.scope}
          onChoose={(scope) => edit({ scope })}
          disabled={isLocked}
        />
        {entries.scope === 'room' && (
          <Field label="Room category *">
            <Chips
              choices={rooms.map(({ id, roomType }) => ({ value: id, label: roomType }))}
              value={entries.roomId}
              onChoose={(roomId) => edit({ roomId })}
              disabled={isLocked}
            />
          </Field>
        )}
        {entries.scope === 'rate_plan' && (
          <Field label="Rate plan *" hint={plans.length === 0 ? 'This hotel has no rate plans yet.' : null}>
            <Chips
              choices={plans.map(({ id, name, roomId }) => {
                const roomType = roomTypeOf(roomId);
                return { value: id, label: roomType ? `${roomType} · ${name}` : name };
              })}
              value={entries.ratePlanId}
              onChoose={(ratePlanId) => edit({ ratePlanId })}
              disabled={isLocked}
            />
          </Field>
        )}
      </Section>
      <Section title="Dates" style={styles.section}>
        <FieldRow>
          <DateField flex required label="Start date" {...choice('startDate')} />
          <DateField flex required label="End date" minimumDate={entries.startDate} {...choice('endDate')} />
        </FieldRow>
      </Section>
      <Section title="Cancellation" style={styles.section}>
        <Chips
          choices={POLICIES}
          value={entries.cancellationPolicy}
          onChoose={(cancellationPolicy) => edit({ cancellationPolicy })}
          disabled={isLocked}
        />
        {entries.cancellationPolicy !== 'non_refundable' && (
          <FieldRow>
            <TextField
              flex
              label="Hours before check-in *"
              {...text('cancellationHours')}
              keyboardType="number-pad"
              placeholder="24"
            />
            {entries.cancellationPolicy === 'partial_refund' && (
              <TextField
                flex
                label="Refund % *"
                {...text('refundPercent')}
                keyboardType="number-pad"
                placeholder="50"
              />
            )}
          </FieldRow>
        )}
        <Hint>{termsText(entries)}</Hint>
        <TextField
          label="Description for guests (optional)"
          {...text('cancellationDescription')}
          multiline
          placeholder="e.g. Free cancellation until 48 hours before arrival."
          style={styles.description}
        />
      </Section>
      <Section title="Stay rules">
        <FieldRow>
          <TextField flex label="Min nights" {...text('minStayNights')} {...NUMBER} />
          <TextField flex label="Max nights" {...text('maxStayNights')} {...NUMBER} />
        </FieldRow>
        <FieldRow>
          <TextField flex label="Book at least (days ahead)" {...text('minAdvanceBookingDays')} {...NUMBER} />
          <TextField flex label="Book at most (days ahead)" {...text('maxAdvanceBookingDays')} {...NUMBER} />
        </FieldRow>
        <Toggle
          label="No check-in (CTA)"
          hint="Guests cannot arrive on these dates."
          {...choice('closedToArrival')}
          warns
        />
        <Toggle
          label="No check-out (CTD)"
          hint="Guests cannot depart on these dates."
          {...choice('closedToDeparture')}
          warns
        />
        <Toggle label="Rule active" hint="Inactive rules are kept but not applied." {...choice('isActive')} />
      </Section>
    </>
  );
}

function termsText({ cancellationPolicy, cancellationHours, refundPercent }: RuleForm): ReactNode {
  const hours = cancellationHours.trim() || '—';
  switch (cancellationPolicy) {
    case 'non_refundable':
      return 'No refund on cancellation.';
    case 'partial_refund':
      return `Cancel ${hours}h or more before check-in for a ${refundPercent.trim() || '—'}% refund.`;
    default:
      return `Full refund if cancelled ${hours}h or more before check-in.`;
  }
}

interface ChipsProps<Value extends string> {
  choices: readonly { value: Value; label: string }[];
  value: Value;
  onChoose: (value: Value) => void;
  disabled: boolean;
}

function Chips<Value extends string>({ choices, value, onChoose, disabled }: ChipsProps<Value>) {
  return (
    <View style={styles.chips}>
      {choices.map((choice) => (
        <Chip
          key={choice.value}
          label={choice.label}
          active={choice.value === value}
          disabled={disabled}
          onPress={() => onChoose(choice.value)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // Its last field leaves room of its own.
  section: { marginBottom: 12 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, columnGap: 6, marginBottom: 12 },
  description: { minHeight: 72, textAlignVertical: 'top' },
});
