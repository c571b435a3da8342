import { useRouter } from 'expo-router';
import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, TextInput } from 'react-native';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { useAuth } from '@/core/session/session-provider';
import { named } from '@/core/ui/fields/input-kinds';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useSubmission } from '@/core/write/use-submission';
import { Banner } from '@/signin/banner';
import { codeFailure, signInFailure } from '@/signin/failure-text';
import { SignInButton } from '@/signin/sign-in-form';
import { SignInFrame } from '@/signin/sign-in-frame';
import { LinkLine, TextLink } from '@/signin/text-link';
import { useEnterApp } from '@/signin/use-enter-app';
import { useGiveUpSignIn } from '@/signin/use-give-up-sign-in';

const CODE_LENGTH = 6;
const RESEND_SECONDS = 60;

export default function VerifyOtpScreen() {
  const { verifyOtp, resendOtp, pendingOtpEmail } = useAuth();
  const router = useRouter();
  const enterApp = useEnterApp();
  const whenInFront = useWhenInFront();
  // The session forgets it as soon as the code is accepted, while this screen still shows.
  const [sentTo] = useState(pendingOtpEmail);
  const [code, setCode] = useState('');
  const [info, setInfo] = useState<string | null>(null);
  const [wait, setWait] = useState(RESEND_SECONDS);
  const verifying = useSubmission(
    'The code may have been used up: if it isn’t accepted again, go back and sign in once more.',
  );
  const resending = useSubmission();

  useGiveUpSignIn();

  useEffect(() => {
    if (wait === 0) return;
    const timer = setTimeout(() => setWait(wait - 1), 1000);
    return () => clearTimeout(timer);
  }, [wait]);

  function verify() {
    resending.setError(null);
    if (code.length < CODE_LENGTH) {
      verifying.setError('Please enter the full 6-digit verification code.');
      return;
    }
    verifying.submit(
      async () => {
        setInfo(null);
        const { role } = await verifyOtp(code);
        whenInFront(() => enterApp(role));
      },
      (failure) => signInFailure(failure, 'Invalid or expired verification code. Please try again.'),
    );
  }

  function resend() {
    verifying.setError(null);
    resending.submit(
      async () => {
        await resendOtp();
        setInfo('A new verification code has been dispatched.');
        setWait(RESEND_SECONDS);
      },
      (failure) => codeFailure(failure, 'Failed to resend code. Please try again later.'),
    );
  }

  return (
    <SignInFrame
      backLabel="← Back to Login"
      onBack={() => (router.canGoBack() ? router.back() : router.replace('/(auth)/login'))}
      title="Two-Factor Verification"
      subtitle={
        <>
          Enter the 6-digit security code sent to <Text style={styles.address}>{sentTo || 'your email'}</Text>
        </>
      }
      error={verifying.error ?? resending.error}
    >
      {!!info && <Banner tone="success" text={info} />}
      <TextInput
        {...named('6-digit security code')}
        value={code}
        // Not cut by `maxLength`, which would count the spaces of a pasted code.
        onChangeText={(text) => setCode(text.replace(/\D/g, '').slice(0, CODE_LENGTH))}
        placeholder="000000"
        placeholderTextColor={THEME.colors.textLight}
        keyboardType="number-pad"
        autoComplete="one-time-code"
        autoFocus
        returnKeyType="go"
        onSubmitEditing={verify}
        editable={!verifying.busy}
        style={[opsStyles.input, styles.code]}
      />
      <SignInButton
        title="Verify & Proceed"
        loading={verifying.busy}
        disabled={code.length < CODE_LENGTH}
        onPress={verify}
      />
      <LinkLine text="Didn't receive the code?">
        {resending.busy ? (
          <ActivityIndicator
            size="small"
            color={THEME.colors.accentHover}
            accessibilityLabel="Sending a new code"
          />
        ) : (
          <TextLink
            role="button"
            title={wait > 0 ? `Resend in ${wait}s` : 'Resend Code'}
            disabled={wait > 0}
            onPress={resend}
          />
        )}
      </LinkLine>
    </SignInFrame>
  );
}

const styles = StyleSheet.create({
  address: { fontWeight: '700', color: THEME.colors.text },
  code: {
    minHeight: 64,
    marginBottom: THEME.spacing.md,
    fontSize: 28,
    fontWeight: '600',
    letterSpacing: 8,
    // Makes up for the space after the last digit.
    paddingLeft: 20,
    borderColor: THEME.colors.borderDark,
    textAlign: 'center',
  },
});
