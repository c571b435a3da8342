import { StyleSheet, Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { paymentsService, type PaymentSettings } from '@/core/domain/bookings/payments-service';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { refreshHotels } from '../refresh-hotels';
import { paymentSettingsQuery, PLATFORM_DEFAULT } from './payment-queries';
import {
  accountObjection,
  BANK_FIELDS,
  formFromSettings,
  PAYMENT_METHODS,
  paymentSettingsIssue,
  paymentSettingsPayload,
  toggleMethod,
  withAdvance,
  type BankDetails,
  type PaymentSettingsForm,
} from './payment-settings-rules';

interface HotelPaymentSettingsProps {
  /** A hotel's id, or the platform's default. */
  selection: string;
  name: string;
  asAdmin: boolean;
}

/** Belongs to one hotel: drawn with its id as the key. */
export function HotelPaymentSettings(props: HotelPaymentSettingsProps) {
  const settings = useCurrentQuery(paymentSettingsQuery(props.selection));
  return (
    <Loaded query={settings} failed="Could not load payment settings" afresh>
      {(data) => <SettingsForm {...props} query={settings} settings={data} />}
    </Loaded>
  );
}

/** What the phone's keyboard has to know of each field. */
const KEYBOARDS: Record<keyof BankDetails, object> = {
  accountName: { autoCapitalize: 'words' },
  bankName: { autoCapitalize: 'words' },
  accountNumber: { keyboardType: 'number-pad' },
  ifscSwift: { autoCapitalize: 'characters' },
  branchName: { autoCapitalize: 'words' },
  upiId: { autoCapitalize: 'none', keyboardType: 'email-address' },
};

interface SettingsFormProps extends HotelPaymentSettingsProps {
  query: Reading<PaymentSettings>;
  settings: PaymentSettings;
}

function SettingsForm({ selection, name, asAdmin, query, settings }: SettingsFormProps) {
  const hotelId = selection === PLATFORM_DEFAULT ? null : selection;
  function bodyOf(typed: PaymentSettingsForm) {
    const value = paymentSettingsPayload(hotelId, typed, asAdmin);
    return paymentSettingsIssue(typed, asAdmin) ?? ({ ok: true, value } as const);
  }
  const form = useRecordForm(query, settings, formFromSettings, bodyOf, {
    failed: 'Could not save payment settings',
    // A hotel's own record holds some of the settings too.
    refresh: refreshHotels,
    objection: (latest, shown): string | null =>
      accountObjection(
        form.entries.bankDetails,
        formFromSettings(settings).bankDetails,
        formFromSettings(latest).bankDetails,
        formFromSettings(shown).bankDetails,
      ),
    onDone: () => showAlert('Saved', 'Payment settings updated.'),
  });
  const { entries, edit } = form;
  const { payAtHotelEnabled, partialDepositEnabled, enabledMethods, bankDetails } = entries;
  const isReadOnly = !asAdmin && entries.lockedByAdmin;
  const isLocked = isReadOnly || form.isLocked;

  return (
    <>
      {asAdmin && hotelId && (
        <Section title="Admin control">
          <Toggle
            label="Lock for hotelier"
            hint="The hotel owner can see but not change these rules"
            value={entries.lockedByAdmin}
            onChange={(lockedByAdmin) => edit({ lockedByAdmin })}
            disabled={isLocked}
          />
        </Section>
      )}
      {!hotelId && (
        <Notice
          tone="info"
          title="Platform default"
          message="Used by every hotel that has not set its own payment rules."
        />
      )}
      {isReadOnly && (
        <Notice
          tone="warning"
          title="Locked by the Talvor team"
          message="Payment rules for this hotel can only be changed by the platform admin. Contact support if you need a change."
        />
      )}

      <Section title="Payment options">
        <Toggle
          label="Full payment"
          hint="Always offered: pay the whole amount at booking"
          value
          onChange={() => {}}
          disabled
        />
        <Toggle
          label="Advance (partial) payment"
          hint="Pay a share now, the rest at check-in"
          value={partialDepositEnabled}
          onChange={(isOn) => edit(withAdvance(isOn, entries))}
          disabled={isLocked}
        />
        {partialDepositEnabled && (
          <TextField
            label="Advance percentage (1–99)"
            aria-label="Advance percentage"
            keyboardType="number-pad"
            selectTextOnFocus
            {...form.text('advancePaymentPercent')}
            onChangeText={(text) => edit({ advancePaymentPercent: text.replace(/\D/g, '').slice(0, 2) })}
            editable={!isLocked}
          />
        )}
        <Toggle
          label="Pay at hotel"
          hint="No payment online; the guest pays at check-in"
          value={payAtHotelEnabled}
          onChange={(isOn) => edit({ payAtHotelEnabled: isOn })}
          disabled={isLocked}
        />
        <Text style={opsStyles.caption}>
          The final options also depend on how close check-in is (platform payment policy).
        </Text>
      </Section>

      <Section title="Accepted methods">
        {PAYMENT_METHODS.map(({ value, label, hint }) => {
          const isOff = value === 'pay_at_hotel' && !payAtHotelEnabled;
          return (
            <Toggle
              key={value}
              label={label}
              hint={isOff ? 'Turn on “Pay at hotel” above to offer this' : hint}
              value={!isOff && enabledMethods.includes(value)}
              onChange={() => edit({ enabledMethods: toggleMethod(enabledMethods, value) })}
              disabled={isLocked || isOff || value === 'cashfree'}
            />
          );
        })}
      </Section>

      <Section title="Bank & UPI details">
        <Text style={opsStyles.caption}>
          Shown to guests and agents who pay by bank transfer or UPI.
          {!asAdmin && ' Check that they are yours.'}
        </Text>
        <Text style={styles.name}>{name}</Text>
        {BANK_FIELDS.map(({ key, label }) => (
          <TextField
            key={key}
            ref={form.fieldRef(key)}
            label={label}
            maxLength={120}
            autoCorrect={false}
            {...KEYBOARDS[key]}
            value={bankDetails[key]}
            onChangeText={(text) =>
              edit({
                bankDetails: { ...bankDetails, [key]: key === 'ifscSwift' ? text.toUpperCase() : text },
              })
            }
            editable={!isLocked}
          />
        ))}
        <TextField
          label="Payment instructions"
          multiline
          maxLength={2000}
          style={styles.instructions}
          {...form.text('instructions')}
          editable={!isLocked}
        />
      </Section>

      {!isReadOnly && (
        <SubmitButton
          atFoot
          form={form}
          title="Save payment settings"
          onPress={() => form.send(paymentsService.updateHotelPaymentSettings)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  name: { ...opsStyles.title, marginTop: 12, marginBottom: THEME.spacing.md },
  instructions: { minHeight: 96, textAlignVertical: 'top' },
});
