import { useRouter } from 'expo-router';
import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { authService } from '@/core/session/auth-service';
import { DonePanel } from '@/signin/done-panel';
import { codeFailure } from '@/signin/failure-text';
import { newPasswordProblem } from '@/signin/recovery-rules';
import { SignInField } from '@/signin/sign-in-field';
import { SignInFrame } from '@/signin/sign-in-frame';
import { SubmitButton } from '@/signin/submit-button';
import { useSubmission } from '@/signin/use-submission';

export default function ResetPasswordScreen() {
  const router = useRouter();
  const [token, setToken] = useState('');
  const [password, setPassword] = useState('');
  const [again, setAgain] = useState('');
  const [done, setDone] = useState<string | null>(null);
  const { busy, error, setError, submit } = useSubmission();
  const passwordField = useRef<TextInput>(null);
  const againField = useRef<TextInput>(null);

  const problem = newPasswordProblem({ token, password, again });
  const fieldToCorrect = problem?.message === error ? problem?.field : undefined;

  function update() {
    if (problem) {
      setError(problem.message);
      return;
    }
    submit(
      async () => {
        const reply = await authService.resetPassword({ token: token.trim(), newPassword: password });
        setDone(reply?.message || 'Password reset successfully! You can now log in.');
      },
      (failure) => codeFailure(failure, 'Failed to reset password. The token may be expired.'),
    );
  }

  return (
    <SignInFrame
      backLabel="← Back"
      title="New Password"
      subtitle="Enter the reset token from your email along with your new password."
      error={error}
    >
      {done ? (
        <DonePanel
          message={done}
          actionLabel="Proceed to Login"
          onAction={() => router.replace('/(auth)/login')}
        />
      ) : (
        <>
          <SignInField
            label="Reset Token"
            value={token}
            onChangeText={setToken}
            placeholder="Paste token from email"
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="off"
            returnKeyType="next"
            submitBehavior="submit"
            onSubmitEditing={() => passwordField.current?.focus()}
            editable={!busy}
            invalid={fieldToCorrect === 'token'}
          />
          <SignInField
            ref={passwordField}
            label="New Password"
            value={password}
            onChangeText={setPassword}
            placeholder="Min 8 characters"
            secureTextEntry
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="new-password"
            returnKeyType="next"
            submitBehavior="submit"
            onSubmitEditing={() => againField.current?.focus()}
            editable={!busy}
            invalid={fieldToCorrect === 'password'}
          />
          <SignInField
            ref={againField}
            label="Confirm New Password"
            value={again}
            onChangeText={setAgain}
            placeholder="Re-type new password"
            secureTextEntry
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="new-password"
            returnKeyType="go"
            onSubmitEditing={update}
            editable={!busy}
            invalid={fieldToCorrect === 'again'}
          />
          <SubmitButton title="Update Password" loading={busy} onPress={update} />
        </>
      )}
    </SignInFrame>
  );
}
