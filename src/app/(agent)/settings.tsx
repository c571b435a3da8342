import { useRouter } from 'expo-router';
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { agencyProfileQuery } from '@/agent/agent-queries';
import { agencyBody, agencyForm, STANDARD_POLICIES, type AgencyForm } from '@/agent/settings/agency-rules';
import { queryClient } from '@/core/api/query-client';
import { showAlert } from '@/core/device/alert';
import type { User } from '@/core/domain/user';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { percentText } from '@/core/format/number-text';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { authService } from '@/core/session/auth-service';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { ModuleLink } from '@/core/ui/cards/module-link';
import { Section } from '@/core/ui/cards/section';
import { Hint } from '@/core/ui/fields/hint';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';

export default function AgentSettingsScreen() {
  const router = useRouter();
  const { user } = useAuth();
  const profile = useCurrentQuery(agencyProfileQuery(user?.id));
  if (!user) return null;
  return (
    <OpsScreen title="Agency settings" subtitle={user.companyName || user.email}>
      <Section>
        <ModuleLink
          title="My account & security"
          hint="Name, password, two-step verification, devices"
          onPress={() => router.navigate('/account/profile')}
        />
      </Section>
      <Loaded query={profile} failed="Could not load the agency profile" afresh>
        {(stored) => <AgencySections profile={profile} stored={stored} />}
      </Loaded>
    </OpsScreen>
  );
}

function AgencySections({ profile, stored }: { profile: Reading<User>; stored: User }) {
  const { refreshProfile } = useAuth();
  const form = useRecordForm(profile, stored, agencyForm, agencyBody, {
    sendsOnlyChanges: true,
    failed: 'Could not save the agency profile',
    refresh() {
      void refreshProfile();
      return queryClient.invalidateQueries({ queryKey: agencyProfileQuery(stored.id).queryKey });
    },
    onDone: () => showAlert('Saved', 'Agency profile updated.'),
  });

  function save() {
    const body = agencyBody(form.entries, stored);
    if (body.ok && Object.keys(body.value).length === 0) return form.refuse('Nothing to save.');
    form.send(
      (patch) => authService.updateProfile(stored.id, patch),
      ({ phoneNumber }) =>
        phoneNumber === undefined
          ? null
          : {
              title: 'Change contact number?',
              message: 'It is also your account phone number and will need to be verified again.',
              confirmLabel: 'Save',
            },
    );
  }

  const longText = (name: keyof AgencyForm, label: string): ComponentProps<typeof TextField> => ({
    label,
    multiline: true,
    maxLength: 2000,
    style: styles.long,
    ...form.text(name),
  });

  return (
    <>
      <Section title="Agency">
        <View style={opsStyles.card}>
          <TextField label="Agency name" maxLength={255} {...INPUT.company} {...form.text('companyName')} />
          <TextField label="Contact number" maxLength={20} {...INPUT.phone} {...form.text('contactNumber')} />
          <TextField label="Contact email" maxLength={255} {...INPUT.email} {...form.text('contactEmail')} />
          <TextField
            label="Website"
            placeholder="https://"
            maxLength={255}
            keyboardType="url"
            autoCapitalize="none"
            autoCorrect={false}
            {...form.text('website')}
          />
          <TextField {...longText('address', 'Business address')} style={styles.address} />
          <Hint>Shown on quotations you send to clients. Your logo is managed on the website.</Hint>
        </View>
      </Section>
      <Section title="Tax">
        <View style={opsStyles.fields}>
          <TextField
            label="GSTIN"
            hint="Hotel tax invoices bill your agency under this GSTIN."
            maxLength={15}
            autoCapitalize="characters"
            autoCorrect={false}
            {...form.text('gstin')}
            onChangeText={(typed) => form.edit({ gstin: typed.toUpperCase() })}
          />
          <TextField
            label="Default GST on your service fee (%)"
            aria-label="Default GST percent"
            keyboardType="decimal-pad"
            {...form.text('defaultGstPercent')}
            onChangeText={(typed) => form.edit({ defaultGstPercent: percentText(typed).slice(0, 5) })}
          />
        </View>
      </Section>
      <Section title="Client policies">
        <View style={opsStyles.fields}>
          <TextField {...longText('paymentPolicy', 'Payment terms')} />
          <TextField {...longText('cancellationPolicy', 'Cancellation policy')} />
          <TextField {...longText('amendmentPolicy', 'Amendment policy')} />
          <Button
            title="Reset to standard wording"
            variant="outline"
            size="sm"
            disabled={form.isLocked}
            onPress={() => form.edit(STANDARD_POLICIES)}
          />
        </View>
      </Section>
      <SubmitButton atFoot form={form} title="Save agency profile" onPress={save} />
    </>
  );
}

const styles = StyleSheet.create({
  long: { minHeight: 128, textAlignVertical: 'top' },
  address: { minHeight: 72, textAlignVertical: 'top' },
});
