import { StyleSheet, View } from 'react-native';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { Field } from '@/core/ui/fields/field';
import { NumberTextInput } from '@/core/ui/fields/number-text-input';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import type { FormFields } from './form-fields';
import { FormSection } from './form-section';
import { PROPERTY_POLICIES, withDeposit } from './property-form-rules';

interface PoliciesTabProps extends FormFields {
  /** An administrator has locked the deposit settings for the hotel's owner. */
  isDepositLocked: boolean;
}

export function PoliciesTab({ entries, edit, isLocked, isDepositLocked }: PoliciesTabProps) {
  const { policies, payAtHotelEnabled, partialDepositEnabled, advancePaymentPercent } = entries;
  const restsDeposit = isLocked || isDepositLocked;

  const describe = (type: string, description: string) =>
    edit({
      policies: policies.map((policy) => (policy.type === type ? { ...policy, description } : policy)),
    });

  return (
    <FormSection
      title="Hotel & OTA Reservation Policies"
      subtitle="Cancellation, pets, children, and deposit settings"
    >
      {PROPERTY_POLICIES.map(({ type, label }) => (
        <TextField
          key={type}
          label={label}
          hint={
            type === 'cancellation' ? 'Refunds follow the rate plan or policy rule, not this text.' : null
          }
          value={policies.find((policy) => policy.type === type)?.description}
          onChangeText={(text) => describe(type, text)}
          editable={!isLocked}
          // One line of text, but all of it can be read.
          multiline
          numberOfLines={2}
          submitBehavior="blurAndSubmit"
          style={styles.policy}
        />
      ))}
      <Card title="OTA Deposit Settings" style={styles.deposit}>
        <View style={styles.fields}>
          {isDepositLocked && (
            <Notice tone="warning" title="These settings are locked by Talvor. Ask support to change them." />
          )}
          <Toggle
            label="Pay at Hotel Option"
            hint="Permit guest to pay balance upon arrival"
            value={payAtHotelEnabled}
            onChange={(value) => edit({ payAtHotelEnabled: value })}
            disabled={restsDeposit}
          />
          <Toggle
            label="Partial Deposit Option"
            hint="Let guests pay a share now and the rest at the hotel"
            value={partialDepositEnabled}
            onChange={(value) => edit(withDeposit(value, entries))}
            disabled={restsDeposit}
          />
          {partialDepositEnabled && (
            <Field label="Advance Payment Percent (%)">
              <NumberTextInput
                min={1}
                max={100}
                value={advancePaymentPercent}
                onValueChange={(value) => edit({ advancePaymentPercent: value })}
                editable={!restsDeposit}
              />
            </Field>
          )}
        </View>
      </Card>
    </FormSection>
  );
}

const styles = StyleSheet.create({
  policy: { minHeight: 64, textAlignVertical: 'top' },
  deposit: { marginTop: 4 },
  // Each field leaves room for another below it.
  fields: { marginBottom: -12 },
});
