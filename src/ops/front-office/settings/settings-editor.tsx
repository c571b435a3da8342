import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { NOTHING_CHANGED } from '@/core/domain/build-result';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { shortDate } from '@/core/format/display';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Section } from '@/core/ui/cards/section';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { PropertySettings } from '../../core/records/settings';
import { GuestInfoFields } from './guest-info-fields';
import {
  buildSettings,
  canEditSettings,
  changedSettings,
  saveQuestion,
  settingsForm,
  type SettingsForm,
} from './property-settings-rules';

interface SettingsEditorProps {
  query: Reading<PropertySettings>;
  record: PropertySettings;
}

export function SettingsEditor({ query, record }: SettingsEditorProps) {
  const { propertyId, scope, refresh } = useOpenProperty();
  const mayEdit = canEditSettings(scope);
  const form = useRecordForm(query, record, settingsForm, buildSettings, {
    failed: 'Not saved',
    refresh,
    onDone: () => showAlert('Settings saved'),
  });
  const { entries, edit } = form;
  const isLocked = !mayEdit || form.isLocked;

  function save() {
    const body = buildSettings(entries);
    if (body.ok && changedSettings(record, body.value).length === 0) return form.refuse(NOTHING_CHANGED);
    form.send(
      (settings) => opsService.saveSettings(propertyId, settings),
      (settings) => saveQuestion(record, settings),
    );
  }

  const text = (name: Parameters<typeof form.text>[0]) => ({ ...form.text(name), editable: !isLocked });
  const capitals = (name: 'gstin' | 'invoicePrefix') => ({
    ...text(name),
    autoCapitalize: 'characters' as const,
    autoCorrect: false,
    onChangeText: (typed: string) => edit({ [name]: typed.toUpperCase() }),
  });
  const toggle = (
    name:
      'checkoutRequiresZeroBalance' | 'allowDirtyCheckIn' | 'autoNightAuditEnabled' | 'guestPortalEnabled',
  ) => ({
    value: entries[name] ?? false,
    onChange: (value: boolean) => edit({ [name]: value } satisfies Partial<SettingsForm>),
    disabled: isLocked,
  });

  return (
    <>
      <Text style={styles.date}>
        {`Business date ${shortDate(record.businessDate)}. Only the night audit moves it.`}
      </Text>
      <Section title="Billing and invoices">
        <View style={opsStyles.fields}>
          <TextField
            label="Legal name on invoices"
            aria-label="Legal name"
            maxLength={255}
            autoCapitalize="words"
            {...text('legalName')}
          />
          <FieldRow>
            <TextField label="GSTIN" flex maxLength={15} {...capitals('gstin')} />
            <TextField
              label="Invoice prefix"
              style={styles.prefix}
              maxLength={6}
              {...capitals('invoicePrefix')}
            />
          </FieldRow>
          <Hint>The prefix is 1-6 capitals or digits: TH gives TH2627/00001.</Hint>
          <TextField
            label="Time zone"
            hint="An IANA name such as Asia/Kolkata. Restaurant hours and the business day use it."
            maxLength={50}
            autoCapitalize="none"
            autoCorrect={false}
            {...text('timezone')}
          />
        </View>
      </Section>

      <Section title="Front desk rules">
        <View style={opsStyles.fields}>
          <Toggle
            label="Settle the bill before check-out"
            hint="Supervisors can still override with a reason"
            {...toggle('checkoutRequiresZeroBalance')}
          />
          <Toggle label="Allow check-in to dirty rooms" {...toggle('allowDirtyCheckIn')} />
        </View>
      </Section>

      {entries.autoNightAuditEnabled !== null && (
        <Section title="Night audit">
          <View style={opsStyles.fields}>
            <Toggle
              label="Run the night audit automatically"
              hint="Posts room charges and moves the business date every day, like the Night audit button"
              {...toggle('autoNightAuditEnabled')}
            />
            {entries.autoNightAuditEnabled && (
              <TextField
                label="Close the previous day at (HH:MM)"
                aria-label="Automatic night audit time"
                hint={`Local time in ${entries.timezone}, 24-hour clock. Arrivals not checked in and overdue departures don't stop it; review them on the front desk.`}
                placeholder="04:00"
                maxLength={5}
                keyboardType="numbers-and-punctuation"
                {...text('autoNightAuditTime')}
              />
            )}
          </View>
        </Section>
      )}

      <Section title="Guest app">
        <View style={opsStyles.card}>
          <Toggle
            label="Guests can use the in-stay app"
            hint="QR link from the stay screen"
            {...toggle('guestPortalEnabled')}
          />
          <FieldRow>
            <TextField
              label="Hours after check-out"
              aria-label="Hours the link works after check-out"
              flex
              maxLength={3}
              keyboardType="number-pad"
              {...text('guestPortalPostCheckoutHours')}
            />
            <TextField
              label="Room-service minutes"
              aria-label="Room-service delivery minutes"
              flex
              maxLength={3}
              keyboardType="number-pad"
              {...text('roomServiceDeliveryMinutes')}
            />
          </FieldRow>
          <Hint>
            After check-out the link shows only the bill and the review link (0-720 hours). Delivery time is
            added to the kitchen’s estimate (0-180 minutes).
          </Hint>
          <TextField
            label="Google review link"
            hint="From Google Business Profile → Ask for reviews. Shown to guests after check-out."
            placeholder="https://g.page/r/…/review"
            maxLength={500}
            keyboardType="url"
            autoCapitalize="none"
            autoCorrect={false}
            {...text('googleReviewUrl')}
          />
          <GuestInfoFields
            lines={entries.guestInfo}
            isLocked={isLocked}
            mayEdit={mayEdit}
            onChange={(guestInfo) => edit({ guestInfo })}
          />
        </View>
      </Section>

      {mayEdit && (
        <>
          <SubmitButton form={form} atFoot title="Save settings" variant="accent" size="lg" onPress={save} />
          <Button
            title="Discard changes"
            variant="outline"
            disabled={isLocked}
            style={styles.discard}
            onPress={() => {
              edit(settingsForm(record));
              form.refuse(null);
            }}
          />
        </>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  date: { ...THEME.typography.body, marginBottom: THEME.spacing.md },
  // Leaves the GSTIN room for its 15 characters.
  prefix: { width: 120 },
  discard: { marginTop: 12 },
});
