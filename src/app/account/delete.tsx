import { useRef, useState } from 'react';
import { StyleSheet, Text, View, type TextInput } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { useOpenStart } from '@/core/navigation/start';
import { authService } from '@/core/session/auth-service';
import { useAuth } from '@/core/session/session-provider';
import { authStorage } from '@/core/session/storage';
import { Button } from '@/core/ui/button';
import { FormError } from '@/core/ui/fields/form-error';
import { NEXT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import { heading } from '@/core/ui/screen/heading';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { useSubmission } from '@/core/write/use-submission';
import { deletionFailure } from '@/signin/failure-text';

const CONSEQUENCES = [
  '• Your name, email, phone number and login are erased and you are signed out on all devices.',
  '• Past booking records and tax invoices are kept as required by Indian GST law, but are no longer linked to your login.',
  '• If you have upcoming bookings, cancel or complete them first.',
  '• Hotel owners: your properties are taken off sale.',
];

const MAY_BE_DELETED = 'Your account may already be deleted: then you can no longer sign in with it.';

export default function DeleteAccountScreen() {
  const { user, logoutAfter } = useAuth();
  const openStart = useOpenStart();
  const [password, setPassword] = useState('');
  const [reason, setReason] = useState('');
  const [isPasswordMissing, setPasswordMissing] = useState(false);
  const { busy, error, setError, submit } = useSubmission(MAY_BE_DELETED);
  const passwordInput = useRef<TextInput>(null);
  const reasonInput = useRef<TextInput>(null);

  async function deleteAccount() {
    if (!(await logoutAfter(() => authService.deleteAccount(password, reason.trim())))) return;
    showAlert('Account deleted', 'Your account and personal data have been deleted.');
    openStart();
  }

  function confirmDeletion() {
    setError(null);
    setPasswordMissing(!password);
    if (!password) {
      passwordInput.current?.focus();
      return;
    }
    const session = authStorage.currentSession();
    submit(
      deleteAccount,
      (failure, wasLost) => {
        // A repeat of a deletion that went through finds the session ended, and this screen is gone.
        if (wasLost && session !== authStorage.currentSession()) showAlert('Sign in again', MAY_BE_DELETED);
        return deletionFailure(failure);
      },
      {
        title: 'Delete account permanently?',
        message:
          'This cannot be undone. You will be signed out and will not be able to log in again with this account.',
        confirmLabel: 'Delete',
        destructive: true,
      },
    );
  }

  return (
    <OpsScreen title="Delete Account" subtitle={user?.email}>
      <Text {...heading(2)} style={styles.heading}>
        What happens when you delete your account
      </Text>
      <View style={styles.consequences}>
        {CONSEQUENCES.map((text) => (
          <Text key={text} style={styles.consequence}>
            {text}
          </Text>
        ))}
      </View>
      <TextField
        ref={passwordInput}
        password
        label="Password"
        placeholder="Enter your password"
        value={password}
        onChangeText={setPassword}
        error={isPasswordMissing && !password ? 'Please enter your password to confirm.' : null}
        editable={!busy}
        autoComplete="current-password"
        {...NEXT}
        onSubmitEditing={() => reasonInput.current?.focus()}
      />
      <TextField
        ref={reasonInput}
        label="Reason (optional)"
        placeholder="Tell us why you are leaving"
        value={reason}
        onChangeText={setReason}
        editable={!busy}
        maxLength={500}
        multiline
        style={styles.reason}
      />
      <FormError>{error}</FormError>
      <Button title="Delete my account" variant="danger" onPress={confirmDeletion} loading={busy} />
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  heading: { ...THEME.typography.h2, marginBottom: 12 },
  consequences: { gap: THEME.spacing.sm, marginBottom: THEME.spacing.lg },
  consequence: THEME.typography.body,
  reason: { minHeight: 96, textAlignVertical: 'top' },
});
