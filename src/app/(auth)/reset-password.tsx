import { useState } from 'react';
import { useForm } from 'react-hook-form';
import { authService } from '@/core/session/auth-service';
import { NEXT } from '@/core/ui/fields/input-kinds';
import { useSubmission } from '@/core/write/use-submission';
import { DonePanel } from '@/signin/banner';
import { codeFailure } from '@/signin/failure-text';
import { resolverOf } from '@/signin/form-rules';
import { newPasswordRules } from '@/signin/recovery-rules';
import { FormField, SignInButton } from '@/signin/sign-in-form';
import { SignInFrame } from '@/signin/sign-in-frame';
import { useOpenLogin } from '@/signin/use-open-login';

export default function ResetPasswordScreen() {
  const openLogin = useOpenLogin();
  const [done, setDone] = useState<string | null>(null);
  const { busy, error, submit } = useSubmission(
    'Your new password may already be in force: try to sign in with it.',
  );
  const { control, handleSubmit, setFocus } = useForm({
    resolver: resolverOf(newPasswordRules, 'first'),
    defaultValues: { token: '', password: '', again: '' },
  });

  const update = handleSubmit(({ token, password }) =>
    submit(
      async () => {
        const reply = await authService.resetPassword({ token: token.trim(), newPassword: password });
        setDone(reply?.message || 'Password reset successfully! You can now log in.');
      },
      (failure) => codeFailure(failure, 'Failed to reset password. The token may be expired.'),
    ),
  );

  return (
    <SignInFrame
      backLabel="← Back"
      title="New Password"
      subtitle="Enter the reset token from your email along with your new password."
      error={error}
    >
      {done ? (
        <DonePanel message={done} actionLabel="Proceed to Login" onAction={openLogin} />
      ) : (
        <>
          <FormField
            control={control}
            name="token"
            label="Reset Token"
            placeholder="Paste token from email"
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="off"
            {...NEXT}
            onSubmitEditing={() => setFocus('password')}
            editable={!busy}
          />
          <FormField
            control={control}
            name="password"
            label="New Password"
            placeholder="Min 8 characters"
            password
            autoComplete="new-password"
            {...NEXT}
            onSubmitEditing={() => setFocus('again')}
            editable={!busy}
          />
          <FormField
            control={control}
            name="again"
            label="Confirm New Password"
            placeholder="Re-type new password"
            password
            autoComplete="new-password"
            returnKeyType="go"
            onSubmitEditing={update}
            editable={!busy}
          />
          <SignInButton title="Update Password" loading={busy} onPress={update} />
        </>
      )}
    </SignInFrame>
  );
}
