/*
 * Shows a card with which a guest signs in or creates an account, then tells the caller through
 * onSignedIn. A press checks the form first; a refusal puts the cursor in the field at fault, and
 * a valid form goes through the shared submission, which supplies the busy and error state.
 * Creating an account is two requests, register and then log in, so the card remembers when the
 * first may have succeeded and a retry can begin with the login.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { actionError, isUnanswered } from '@/core/api/api-error';
import type { BuildResult } from '@/core/domain/build-result';
import { useInputs } from '@/core/form/use-inputs';
import type { GuestRegistration } from '@/core/session/auth-service';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { FieldRow } from '@/core/ui/fields/field-row';
import { FormError } from '@/core/ui/fields/form-error';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { Segmented } from '@/core/ui/fields/segmented';
import { TextField } from '@/core/ui/fields/text-field';
import { THEME } from '@/core/ui/theme';
import { useSubmission } from '@/core/write/use-submission';
import { useGiveUpSignIn } from '@/signin/use-give-up-sign-in';
import { guestSignInIssue, guestSignUpIssue, type GuestSignUpForm } from './guest-account-rules';

export type AuthMode = 'signin' | 'signup';

const MODES = [
  { value: 'signin', label: 'Sign in' },
  { value: 'signup', label: 'Create account' },
] as const;

const PASSWORD_RULE = '8+ characters with upper and lower case, a number and one of @$!%*?&.';

interface QrGuestAuthProps {
  /** Null keeps the fields away, so that the menu is in sight. */
  mode: AuthMode | null;
  /**
   * The mode belongs to the caller, so a tab changes only when the caller passes the new one back.
   */
  onMode: (mode: AuthMode) => void;
  onSignedIn: () => void;
  /** Only the rooms of the hotel are served. */
  needsStay: boolean;
}

/** Lets a guest sign in where they sit, or make an account and go on with it. */
export function QrGuestAuth({ mode, onMode, onSignedIn, needsStay }: QrGuestAuthProps) {
  const { guestLogin, guestRegister } = useAuth();
  // Kept as a function and asked just before the login, because the answer can change while the
  // registration is awaited.
  const isLeft = useGiveUpSignIn();
  // One form serves both modes, so a number typed under one tab is still there under the other.
  const [form, setForm] = useState<GuestSignUpForm>({
    firstName: '',
    lastName: '',
    mobile: '',
    password: '',
    confirm: '',
  });
  const { busy, error, setError, submit } = useSubmission();
  /** The account was asked for and may be there. */
  const [mayExist, setMayExist] = useState(false);
  const inputs = useInputs();

  // What the text fields have in common. The ref is registered under the form's key, the same name
  // that a refused check gives back for the focus.
  const field = (name: keyof GuestSignUpForm) => ({
    value: form[name],
    onChangeText: (text: string) => setForm((now) => ({ ...now, [name]: text })),
    editable: !busy,
    ref: inputs.ref(name),
  });

  // Registers and then logs in. After a try that may have left an account behind, the login goes
  // first, since registering the same number again could be refused although the guest's account
  // is there.
  async function createAccount(account: GuestRegistration) {
    const { phoneNumber, password } = account;
    const enter = async () => {
      if (isLeft()) throw new Error('This sign-in was given up.');
      return guestLogin({ phoneNumber, password });
    };
    // A failed login counts as null here, and the registration below is tried as usual.
    if (mayExist && (await enter().catch(() => null))) return;
    try {
      await guestRegister(account);
    } catch (failure) {
      // A failure without an answer leaves open whether the account was made. An answered refusal
      // clears the flag, so the next press registers directly.
      setMayExist(isUnanswered(failure));
      throw failure;
    }
    // Set before the login: if that fails, the next press tries to log in before it registers
    // again.
    setMayExist(true);
    await enter();
  }

  // The shared path of both modes. A refused form shows its error and sends nothing; otherwise
  // enter gets the checked value, with trimmed names and a normalised number, not the raw form.
  function send<Value>(checked: BuildResult<Value>, enter: (value: Value) => Promise<unknown>) {
    if (!checked.ok) {
      setError(checked.error);
      inputs.focus(checked.field);
      return;
    }
    submit(
      async () => {
        await enter(checked.value);
        // Reached only when enter has resolved, so a failed login keeps the guest on this card.
        onSignedIn();
      },
      (failure) => actionError(failure, 'Could not sign in'),
    );
  }
  const press = () =>
    mode === 'signup'
      ? send(guestSignUpIssue(form), createAccount)
      : send(guestSignInIssue(form), guestLogin);

  return (
    <Card title="Sign in to order" style={[styles.card, !mode && styles.closed]}>
      <Text style={styles.caption}>
        {!needsStay && 'No room booking needed. '}Use your mobile number and a password.
      </Text>
      <Segmented
        options={MODES}
        value={mode}
        onChange={(next) => {
          // The mode can't change under a running request; its fields are locked too.
          if (busy) return;
          // The old message may speak of a field that the other mode doesn't have.
          setError(null);
          onMode(next);
        }}
      />
      {mode && (
        <View>
          {mode === 'signup' && (
            <FieldRow>
              <TextField
                flex
                label="First name"
                {...INPUT.firstName}
                maxLength={100}
                {...field('firstName')}
              />
              <TextField flex label="Last name" {...INPUT.lastName} maxLength={100} {...field('lastName')} />
            </FieldRow>
          )}
          <TextField label="Mobile number" {...INPUT.phone} maxLength={20} {...field('mobile')} />
          <TextField
            label="Password"
            password
            autoComplete={mode === 'signup' ? 'new-password' : 'current-password'}
            maxLength={72}
            hint={mode === 'signup' ? PASSWORD_RULE : null}
            returnKeyType={mode === 'signup' ? 'next' : 'go'}
            onSubmitEditing={mode === 'signin' ? press : undefined}
            {...field('password')}
          />
          {mode === 'signup' && (
            <TextField
              label="Confirm password"
              password
              autoComplete="new-password"
              maxLength={72}
              returnKeyType="go"
              onSubmitEditing={press}
              {...field('confirm')}
            />
          )}
          <FormError>{error}</FormError>
          <Button
            title={mode === 'signup' ? 'Create account and continue' : 'Sign in'}
            variant="accent"
            loading={busy}
            onPress={press}
          />
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 4 },
  // The tabs bring their own room.
  closed: { paddingBottom: 8 },
  caption: { ...THEME.typography.body, color: THEME.colors.textSecondary, marginBottom: 6 },
});
