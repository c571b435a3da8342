import { useRouter } from 'expo-router';
import { useState } from 'react';
import { authService } from '@/core/session/auth-service';
import { DonePanel } from '@/signin/done-panel';
import { codeFailure } from '@/signin/failure-text';
import { isEmailCode } from '@/signin/recovery-rules';
import { SignInField } from '@/signin/sign-in-field';
import { SignInFrame } from '@/signin/sign-in-frame';
import { SubmitButton } from '@/signin/submit-button';
import { useSubmission } from '@/signin/use-submission';

const NOTHING_TYPED = 'Please enter your verification token or OTP.';

export default function VerifyEmailScreen() {
  const router = useRouter();
  const [typed, setTyped] = useState('');
  const [verified, setVerified] = useState(false);
  const { busy, error, setError, submit } = useSubmission();

  function verify() {
    const value = typed.trim();
    if (!value) {
      setError(NOTHING_TYPED);
      return;
    }
    submit(
      async () => {
        if (isEmailCode(value)) await authService.verifyEmailOtp({ code: value });
        else await authService.verifyEmail({ token: value });
        setVerified(true);
      },
      (failure) => codeFailure(failure, 'Verification failed. The token/code may be expired.'),
    );
  }

  return (
    <SignInFrame
      backLabel="← Back"
      title="Verify Email"
      subtitle="Enter the verification code or token sent to your email address."
      error={error}
    >
      {verified ? (
        <DonePanel
          message="Email verified successfully! You can now log in."
          actionLabel="Proceed to Login"
          onAction={() => router.replace('/(auth)/login')}
        />
      ) : (
        <>
          <SignInField
            label="Verification Code or Link Token"
            value={typed}
            onChangeText={setTyped}
            placeholder="Enter code or paste token"
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="one-time-code"
            returnKeyType="go"
            onSubmitEditing={verify}
            editable={!busy}
            invalid={error === NOTHING_TYPED}
          />
          <SubmitButton title="Verify Email" loading={busy} onPress={verify} />
        </>
      )}
    </SignInFrame>
  );
}
