import { useRef, useState } from 'react';
import { StyleSheet, Text, View, type TextInput } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { apiStatus } from '@/core/format/api-error';
import { passwordIssue } from '@/core/format/password-issue';
import { authService } from '@/core/session/auth-service';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { FormError } from '@/core/ui/fields/form-error';
import { NEXT } from '@/core/ui/fields/input-kinds';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Section } from '@/core/ui/cards/section';
import { TextField } from '@/core/ui/fields/text-field';
import { useSingleTask } from '@/core/ui/use-single-task';
import { MAY_BE_IN_FORCE, passwordChangeFailure } from '../failure-text';

interface PasswordError {
  message: string;
  field?: 'current' | 'next' | 'confirm';
}

export function PasswordSection() {
  const { logout } = useAuth();
  const changing = useSingleTask();
  const [current, setCurrent] = useState('');
  const [next, setNext] = useState('');
  const [confirm, setConfirm] = useState('');
  const [error, setError] = useState<PasswordError | null>(null);
  const currentInput = useRef<TextInput>(null);
  const nextInput = useRef<TextInput>(null);
  const confirmInput = useRef<TextInput>(null);

  function change() {
    const issue = current ? passwordIssue(current, next, confirm) : 'Enter your current password.';
    if (issue) {
      const isNewAtFault = passwordIssue(current, next, next) !== null;
      const field = !current ? 'current' : isNewAtFault ? 'next' : 'confirm';
      setError({ message: issue, field });
      ({ current: currentInput, next: nextInput, confirm: confirmInput })[field].current?.focus();
      return;
    }
    setError(null);
    changing.run(async () => {
      try {
        await authService.changePassword(current, next);
      } catch (failure) {
        // A change ends every session: a repeat of one that went through signs the user out, and this screen is gone.
        if (apiStatus(failure) === 401) showAlert('Sign in again', MAY_BE_IN_FORCE);
        setError({ message: passwordChangeFailure(failure, 'Could not change your password') });
        return;
      }
      showAlert('Password changed', 'Please sign in again with your new password.');
      await logout();
    });
  }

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
