/*
 * Edits the user's name, company and phone number in a form whose values the parent holds. Saving
 * checks the form, reduces it to a patch against the known user, sends that patch and then reads
 * the profile again. The profile read back, not the reply alone, decides whether a failed request
 * counts as saved. Issues found before sending and failures of the request share one error state,
 * shown under an input when it names a field and above the button otherwise.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, View, type TextInput } from 'react-native';
import { apiError, MAY_BE_DONE, mayHaveArrived } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import { UserRole } from '@/core/domain/enums';
import type { User } from '@/core/domain/user';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { authService } from '@/core/session/auth-service';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { Section } from '@/core/ui/cards/section';
import { FormError } from '@/core/ui/fields/form-error';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useSingleTask } from '@/core/write/use-single-task';
import {
  phoneWillNeedVerification,
  profileIssue,
  profilePatch,
  type ProfileForm,
  type ProfileIssue,
} from './account-rules';

/**
 * A role without an entry gets no company input, as the label also decides whether that input is
 * rendered.
 */
const COMPANY_LABELS: Partial<Record<UserRole, string>> = {
  [UserRole.HOTELIER]: 'Company',
  [UserRole.TRAVEL_AGENT]: 'Agency name',
};

interface ProfileSectionProps {
  user: User;
  form: ProfileForm;
  /**
   * Carries just the field that was edited, so the parent has to merge it into the form it holds.
   */
  onChange: (change: Partial<ProfileForm>) => void;
  /** The user holds by now what was typed. */
  onSaved: () => void;
}

export function ProfileSection({ user, form, onChange, onSaved }: ProfileSectionProps) {
  const { refreshProfile } = useAuth();
  const saving = useSingleTask();
  const whenInFront = useWhenInFront();
  const [error, setError] = useState<Partial<ProfileIssue> | null>(null);
  const firstName = useRef<TextInput>(null);
  const lastName = useRef<TextInput>(null);
  const companyName = useRef<TextInput>(null);
  const phoneNumber = useRef<TextInput>(null);
  const companyLabel = COMPANY_LABELS[user.role];

  function save() {
    const issue = profileIssue(form);
    if (issue) {
      setError(issue);
      // The refs are named after the form fields so that the issue's field picks one directly. The
      // optional call covers an input that is not on screen, such as the company name for a guest.
      ({ firstName, lastName, companyName, phoneNumber })[issue.field].current?.focus();
      return;
    }
    const patch = profilePatch(user, form);
    // An empty patch ends here, before any request or question. The message has no field, so it
    // appears above the button.
    if (Object.keys(patch).length === 0) {
      setError({ message: 'Nothing to save.' });
      return;
    }
    setError(null);
    // A patch that calls for a new phone verification passes a question along with the work; other
    // patches pass undefined in its place.
    saving.run(
      async () => {
        // The failure is kept instead of ending the task, because the profile must be read again
        // before anyone can tell whether the update took effect.
        let failed: unknown;
        try {
          await authService.updateProfile(user.id, patch);
        } catch (failure) {
          failed = failure;
        }
        const now = await refreshProfile();
        // The reply may be all that was lost.
        if (failed && (!now || Object.keys(profilePatch(now, form)).length > 0)) {
          // Reached when the request failed and the profile either could not be read or still
          // differs from the form. If a new first name was sent, the reply was lost and the
          // profile read back already has that name, the patch is empty and the save counts as
          // done.
          const reason = apiError(failed, 'Could not save your profile');
          // The hint that the change may be done is added just when no profile could be read and
          // the request may have reached the server. With a profile in hand that still differs,
          // the plain reason is enough.
          setError({ message: !now && mayHaveArrived(failed) ? `${reason} ${MAY_BE_DONE}` : reason });
          return;
        }
        // The parent is told only with a fresh profile in hand. If the update succeeded but the
        // reading failed, the alert still appears while the parent keeps the typed form as
        // unsaved.
        if (now) onSaved();
        whenInFront(() => showAlert('Saved', 'Your profile was updated.'));
      },
      phoneWillNeedVerification(patch)
        ? {
            title: 'Change phone number?',
            message: 'Your new number will need to be verified again.',
            confirmLabel: 'Save',
          }
        : undefined,
    );
  }

  // Gives the props that the inputs share. It is spread before an input's own props, so a prop of
  // the same name that follows it wins.
  const field = (name: keyof ProfileForm) => ({
    value: form[name],
    // The computed key turns typing in the last name input into a change with lastName alone.
    onChangeText: (value: string) => onChange({ [name]: value }),
    error: error?.field === name ? error.message : null,
    editable: !saving.isRunning,
    submitBehavior: 'submit' as const,
  });

  return (
    <Section title="Profile">
      <View style={opsStyles.card}>
        <View style={styles.names}>
          <View style={styles.name}>
            <TextField
              ref={firstName}
              label="First name"
              {...field('firstName')}
              maxLength={100}
              {...INPUT.firstName}
              returnKeyType="next"
              onSubmitEditing={() => lastName.current?.focus()}
            />
          </View>
          <View style={styles.name}>
            <TextField
              ref={lastName}
              label="Last name"
              {...field('lastName')}
              maxLength={100}
              {...INPUT.lastName}
              returnKeyType="next"
              onSubmitEditing={() => (companyName.current ?? phoneNumber.current)?.focus()}
            />
          </View>
        </View>
        {companyLabel && (
          <TextField
            ref={companyName}
            label={companyLabel}
            {...field('companyName')}
            maxLength={255}
            {...INPUT.company}
            returnKeyType="next"
            onSubmitEditing={() => phoneNumber.current?.focus()}
          />
        )}
        <TextField
          ref={phoneNumber}
          label="Mobile number"
          {...field('phoneNumber')}
          maxLength={20}
          {...INPUT.phone}
          placeholder="+91 98765 43210"
          returnKeyType="go"
          onSubmitEditing={save}
        />
        <View style={styles.email}>
          <Text style={opsStyles.label}>Email</Text>
          <Text selectable style={styles.emailText}>
            {user.email || '—'}
          </Text>
          <Text style={opsStyles.caption}>To change your email address, contact Talvor support.</Text>
        </View>
        <FormError>{error?.field ? null : error?.message}</FormError>
        <Button title="Save profile" onPress={save} loading={saving.isRunning} />
      </View>
    </Section>
  );
}

/**
 * Both name wrappers have flex 1, so the two inputs share the row equally.
 */
const styles = StyleSheet.create({
  // The inputs stay in line when an error stands under one of them.
  names: { flexDirection: 'row', alignItems: 'flex-start', gap: THEME.spacing.sm },
  name: { flex: 1 },
  email: { marginBottom: THEME.spacing.md },
  emailText: { fontSize: 15, lineHeight: 21, color: THEME.colors.textSecondary },
});
