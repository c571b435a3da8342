import { useState } from 'react';
import { useForm } from 'react-hook-form';
import { authService } from '@/core/session/auth-service';
import { useSubmission } from '@/core/write/use-submission';
import { DonePanel } from '@/signin/banner';
import { codeFailure } from '@/signin/failure-text';
import { resolverOf } from '@/signin/form-rules';
import { emailProofRules, isEmailCode } from '@/signin/recovery-rules';
import { FormField, SignInButton } from '@/signin/sign-in-form';
import { SignInFrame } from '@/signin/sign-in-frame';
import { useOpenLogin } from '@/signin/use-open-login';

export default function VerifyEmailScreen() {
  const openLogin = useOpenLogin();
  const [verified, setVerified] = useState(false);
  const { busy, error, submit } = useSubmission('Your email may be verified already: try to sign in.');
  const { control, handleSubmit } = useForm({
    resolver: resolverOf(emailProofRules),
    defaultValues: { proof: '' },
  });

  const verify = handleSubmit((form) =>
    submit(
      async () => {
        const proof = form.proof.trim();
        if (isEmailCode(proof)) await authService.verifyEmailOtp({ code: proof });
        else await authService.verifyEmail({ token: proof });
        setVerified(true);
      },
      (failure) => codeFailure(failure, 'Verification failed. The token/code may be expired.'),
    ),
  );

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
          onAction={openLogin}
        />
      ) : (
        <>
          <FormField
            control={control}
            name="proof"
            label="Verification Code or Link Token"
            placeholder="Enter code or paste token"
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="one-time-code"
            returnKeyType="go"
            onSubmitEditing={verify}
            editable={!busy}
          />
          <SignInButton title="Verify Email" loading={busy} onPress={verify} />
        </>
      )}
    </SignInFrame>
  );
}
