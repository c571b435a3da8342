import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useForm } from 'react-hook-form';
import { authService } from '@/core/session/auth-service';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { useSubmission } from '@/core/write/use-submission';
import { DonePanel } from '@/signin/banner';
import { codeFailure } from '@/signin/failure-text';
import { resolverOf } from '@/signin/form-rules';
import { resetRequestRules } from '@/signin/recovery-rules';
import { FormField, SignInButton } from '@/signin/sign-in-form';
import { SignInFrame } from '@/signin/sign-in-frame';
import { useBookingReturn } from '@/signin/use-booking-return';

export default function ForgotPasswordScreen() {
  const router = useRouter();
  const returnTo = useBookingReturn();
  const [done, setDone] = useState<string | null>(null);
  const { busy, error, submit } = useSubmission();
  const { control, handleSubmit } = useForm({
    resolver: resolverOf(resetRequestRules),
    defaultValues: { email: '' },
  });

  const send = handleSubmit(({ email }) =>
    submit(
      async () => {
        const reply = await authService.forgotPassword({ email: email.trim().toLowerCase() });
        setDone(reply?.message || 'Password reset link sent! Please check your inbox.');
      },
      (failure) => codeFailure(failure, 'Failed to request password reset. Please try again.'),
    ),
  );

  return (
    <SignInFrame
      backLabel="← Back to Login"
      title="Reset Password"
      subtitle="Enter your registered email address and we will send you instructions to reset your password. Hotel staff can also get a new one from their manager."
      error={error}
    >
      {done ? (
        <DonePanel
          message={done}
          actionLabel="Enter Reset Token"
          onAction={() => router.navigate({ pathname: '/(auth)/reset-password', params: { returnTo } })}
        />
      ) : (
        <>
          <FormField
            control={control}
            name="email"
            label="Email Address"
            placeholder="ananya@example.com"
            {...INPUT.email}
            returnKeyType="go"
            onSubmitEditing={send}
            editable={!busy}
          />
          <SignInButton title="Send Reset Link" loading={busy} onPress={send} />
        </>
      )}
    </SignInFrame>
  );
}
