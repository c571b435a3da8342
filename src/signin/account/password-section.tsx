/*
 * Shows a card with three password inputs and hands a checked pair of passwords to the password
 * change hook. The typed values live in local state. The button and submitting the last input run
 * the same function, which either marks and focuses one input or starts the change. A failure from
 * the hook comes back through a callback into the same error state, without a field, so it stands
 * above the button and not under an input.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, View, type TextInput } from 'react-native';
import { passwordIssue } from '@/core/format/password-issue';
import { Button } from '@/core/ui/button';
import { Section } from '@/core/ui/cards/section';
import { FormError } from '@/core/ui/fields/form-error';
import { NEXT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { usePasswordChange } from '../use-password-change';

/**
 * Without a field the message belongs to the form as a whole; with one it stands under that input.
 */
interface PasswordError {
  message: string;
  field?: 'current' | 'next' | 'confirm';
}

export function PasswordSection() {
  const [current, setCurrent] = useState('');
  const [next, setNext] = useState('');
  const [confirm, setConfirm] = useState('');
  const [error, setError] = useState<PasswordError | null>(null);
  const changing = usePasswordChange(
    {
      failed: 'Could not change your password',
      signIn: 'Please sign in again with your new password.',
    },
    (message) => setError({ message }),
  );
  const currentInput = useRef<TextInput>(null);
  const nextInput = useRef<TextInput>(null);
  const confirmInput = useRef<TextInput>(null);

  function change() {
    // The missing current password is reported first, so its message wins over whatever is wrong
    // with the new one.
    const issue = current ? passwordIssue(current, next, confirm) : 'Enter your current password.';
    if (issue) {
      // Giving the new password as its own confirmation rules out a mismatch, so an issue that
      // remains lies in the new password itself. When the new password passes but the confirmation
      // differs, this call returns null and the confirmation is marked.
      const isNewAtFault = passwordIssue(current, next, next) !== null;
      const field = !current ? 'current' : isNewAtFault ? 'next' : 'confirm';
      setError({ message: issue, field });
      // The keys must match the field names chosen above, as the name picks the input to focus.
      ({ current: currentInput, next: nextInput, confirm: confirmInput })[field].current?.focus();
      return;
    }
    setError(null);
    changing.change(current, next);
  }

  // With undefined it finds an error that has no field. When there is no error at all the
  // comparison also holds, and the fallback then gives null.
  const errorOf = (field: PasswordError['field']) =>
    error?.field === field ? (error?.message ?? null) : null;

  return (
    <Section title="Change password">
      <View style={opsStyles.card}>
        <TextField
          ref={currentInput}
          password
          label="Current password"
          value={current}
          onChangeText={setCurrent}
          error={errorOf('current')}
          editable={!changing.isRunning}
          autoComplete="current-password"
          {...NEXT}
          onSubmitEditing={() => nextInput.current?.focus()}
        />
        <TextField
          ref={nextInput}
          password
          label="New password"
          value={next}
          onChangeText={setNext}
          error={errorOf('next')}
          editable={!changing.isRunning}
          autoComplete="new-password"
          {...NEXT}
          onSubmitEditing={() => confirmInput.current?.focus()}
        />
        <TextField
          ref={confirmInput}
          password
          label="Confirm new password"
          value={confirm}
          onChangeText={setConfirm}
          error={errorOf('confirm')}
          editable={!changing.isRunning}
          autoComplete="new-password"
          returnKeyType="go"
          submitBehavior="submit"
          onSubmitEditing={change}
        />
        <Text style={[opsStyles.caption, styles.hint]}>
          8+ characters with upper and lower case letters, a number and one of @$!%*?&. You will be signed out
          everywhere.
        </Text>
        <FormError>{errorOf(undefined)}</FormError>
        <Button title="Change password" variant="secondary" onPress={change} loading={changing.isRunning} />
      </View>
    </Section>
  );
}

const styles = StyleSheet.create({
  hint: { lineHeight: 18, marginBottom: 16 },
});
