import { useRouter } from 'expo-router';
import { useState } from 'react';
import { authService } from '@/core/session/auth-service';
import { DonePanel } from '@/signin/done-panel';
import { codeFailure } from '@/signin/failure-text';
import { SignInField } from '@/signin/sign-in-field';
import { SignInFrame } from '@/signin/sign-in-frame';
import { SubmitButton } from '@/signin/submit-button';
import { useSubmission } from '@/signin/use-submission';

const BAD_ADDRESS = 'Please enter a valid email address.';

export default function ForgotPasswordScreen() {
  const router = useRouter();
  const [email, setEmail] = useState('');
  const [done, setDone] = useState<string | null>(null);
  const { busy, error, setError, submit } = useSubmission();

  function send() {
    if (!email.includes('@')) {
      setError(BAD_ADDRESS);
      return;
    }
    submit(
      async () => {
        const reply = await authService.forgotPassword({ email: email.trim().toLowerCase() });
        setDone(reply?.message || 'Password reset link sent! Please check your inbox.');
      },
      (failure) => codeFailure(failure, 'Failed to request password reset. Please try again.'),
    );
  }

  return (
    <SignInFrame
      backLabel="← Back to Login"
      title="Reset Password"
      subtitle="Enter your registered email address and we will send you instructions to reset your password."
      error={error}
    >
      {done ? (
        <DonePanel
          message={done}
          actionLabel="Enter Reset Token"
          onAction={() => router.push('/(auth)/reset-password')}
        />
      ) : (
        <>
          <SignInField
            label="Email Address"
            value={email}
            onChangeText={setEmail}
            placeholder="ananya@example.com"
            keyboardType="email-address"
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="email"
            returnKeyType="go"
            onSubmitEditing={send}
            editable={!busy}
            invalid={error === BAD_ADDRESS}
          />
          <SubmitButton title="Send Reset Link" loading={busy} onPress={send} />
        </>
      )}
    </SignInFrame>
  );
}
