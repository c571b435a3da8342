import { StyleSheet, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import type { Reading } from '@/core/query/reading';
import { Pill } from '@/core/ui/cards/pill';
import { Section } from '@/core/ui/cards/section';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { GuestDetail } from '../../core/records/guest';
import { useRefreshProperty } from '../../core/use-refresh-property';
import {
  buildGuest,
  canEditGuests,
  guestBadges,
  guestForm,
  idDocument,
  type GuestProfileForm,
} from './guest-rules';

interface GuestEditorProps {
  query: Reading<GuestDetail>;
  guest: GuestDetail;
}

const formOf = ({ profile }: GuestDetail) => guestForm(profile);

/** What the property knows of a guest, to be read by all and changed by some. */
export function GuestEditor({ query, guest }: GuestEditorProps) {
  const { profile } = guest;
  const { propertyId, scope } = useOpenProperty();
  const mayEdit = canEditGuests(scope);
  const form = useRecordForm(query, guest, formOf, buildGuest, {
    failed: 'Could not save the guest',
    refresh: useRefreshProperty(),
    onDone: () => showAlert('Saved', 'Guest profile updated.'),
  });
  const isLocked = !mayEdit || form.isLocked;

  const save = () =>
    form.send(
      (patch) => opsService.updateGuest(propertyId, profile.id, patch),
      ({ isBlacklisted }) =>
        isBlacklisted && !profile.isBlacklisted
          ? {
              title: 'Flag this guest?',
              message: 'A supervisor will need to approve their next check-in.',
              confirmLabel: 'Flag',
              destructive: true,
            }
          : null,
    );

  const text = (name: Parameters<typeof form.text>[0]) => ({ ...form.text(name), editable: !isLocked });
  const capitals = (name: 'nationality' | 'gstin') => ({
    ...text(name),
    autoCapitalize: 'characters' as const,
    autoCorrect: false,
    onChangeText: (typed: string) => form.edit({ [name]: typed.toUpperCase() }),
  });
  const flag = (name: 'isVip' | 'marketingConsent' | 'isBlacklisted') => ({
    value: form.entries[name],
    onChange: (value: boolean) => form.edit({ [name]: value } satisfies Partial<GuestProfileForm>),
    disabled: isLocked,
  });
  const badges = guestBadges(profile, 'Foreign national · Form C');

  return (
    <>
      {badges.length > 0 && (
        <View style={styles.badges}>
          {badges.map((badge) => (
            <Pill key={badge.text} {...badge} />
          ))}
        </View>
      )}
      <Section title="Contact">
        <View style={opsStyles.fields}>
          <FieldRow>
            <TextField
              label="First name"
              flex
              maxLength={100}
              autoCapitalize="words"
              {...text('firstName')}
            />
            <TextField label="Last name" flex maxLength={100} autoCapitalize="words" {...text('lastName')} />
          </FieldRow>
          <TextField label="Phone" maxLength={20} {...OTHERS} keyboardType="phone-pad" {...text('phone')} />
          <TextField label="Email" maxLength={255} {...INPUT.email} {...OTHERS} {...text('email')} />
          <FieldRow>
            <TextField
              label="Nationality"
              aria-label="Nationality code"
              placeholder="IN"
              style={styles.country}
              maxLength={2}
              {...capitals('nationality')}
            />
            <TextField
              label="ID"
              aria-label="ID document"
              flex
              editable={false}
              value={idDocument(profile)}
            />
          </FieldRow>
          <Hint>ID documents are recorded at check-in on the stay screen.</Hint>
        </View>
      </Section>
      <Section title="Billing">
        <View style={opsStyles.fields}>
          <TextField label="Company" maxLength={255} autoCapitalize="words" {...text('company')} />
          <TextField label="GSTIN" maxLength={15} {...capitals('gstin')} />
        </View>
      </Section>
      <Section title="Preferences & notes">
        <View style={opsStyles.fields}>
          <TextField
            label="Preferences"
            placeholder="e.g. high floor, feather-free pillows"
            multiline
            maxLength={2000}
            style={styles.long}
            {...text('preferences')}
          />
          <TextField
            label="Internal notes"
            multiline
            maxLength={2000}
            style={styles.long}
            {...text('notes')}
          />
          <Toggle label="VIP" {...flag('isVip')} />
          <Toggle label="Agreed to marketing" {...flag('marketingConsent')} />
          <Toggle
            label="Flag guest"
            hint="A supervisor must approve check-in"
            warns
            {...flag('isBlacklisted')}
          />
        </View>
        {mayEdit ? (
          <SubmitButton form={form} atFoot title="Save guest" onPress={save} />
        ) : (
          <Hint>You can view this profile. Editing needs the guests.manage permission.</Hint>
        )}
      </Section>
    </>
  );
}

/** The phone's autofill would offer the clerk's own details. */
const OTHERS = { autoComplete: 'off' } as const;

const styles = StyleSheet.create({
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginBottom: THEME.spacing.md },
  country: { width: 120 },
  long: { minHeight: 88, textAlignVertical: 'top' },
});
