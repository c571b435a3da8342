import { useRouter } from 'expo-router';
import { useForm } from 'react-hook-form';
import { StyleSheet, View } from 'react-native';
import { useHardwareBackOrHome } from '@/core/navigation/back';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { useAuth } from '@/core/session/session-provider';
import { NEXT } from '@/core/ui/fields/input-kinds';
import { useSubmission } from '@/core/write/use-submission';
import { AccountLinks } from '@/signin/account/account-links';
import { signInFailure } from '@/signin/failure-text';
import { resolverOf } from '@/signin/form-rules';
import { identifierToSend, loginRules } from '@/signin/login-rules';
import { FormField, SignInButton } from '@/signin/sign-in-form';
import { SignInFrame } from '@/signin/sign-in-frame';
import { LinkLine, TextLink } from '@/signin/text-link';
import { useBookingReturn } from '@/signin/use-booking-return';
import { useEnterApp } from '@/signin/use-enter-app';
import { useGiveUpSignIn } from '@/signin/use-give-up-sign-in';

export default function LoginScreen() {
  const { login } = useAuth();
  const router = useRouter();
  const returnTo = useBookingReturn();
  const enterApp = useEnterApp();
  const whenInFront = useWhenInFront();
  const { busy, error, submit } = useSubmission();
  const { control, handleSubmit, setFocus } = useForm({
    resolver: resolverOf(loginRules),
    defaultValues: { email: '', password: '' },
  });
  useHardwareBackOrHome();
  useGiveUpSignIn();

  const signIn = handleSubmit(({ email, password }) =>
    submit(
      async () => {
        const outcome = await login({ email: identifierToSend(email), password });
        whenInFront(() => {
          if (outcome.requiresOtp) router.navigate({ pathname: '/(auth)/verify-otp', params: { returnTo } });
          else enterApp(outcome.role);
        });
      },
      (failure) => signInFailure(failure, 'Unable to log in. Please check your credentials.'),
    ),
  );

  return (
    <SignInFrame
      backLabel="← Back"
      title="Welcome to Talvor"
      subtitle="Sign in to access your portal and bookings"
      notice={
        returnTo &&
        'Sign in or create a free account to book this stay. Your room, dates and guests are saved.'
      }
      error={error}
      footer={<AccountLinks />}
    >
      <FormField
        control={control}
        name="email"
        label="Email or Mobile Number / Staff Login ID"
        placeholder="Email or 10-digit mobile number"
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="username"
        {...NEXT}
        onSubmitEditing={() => setFocus('password')}
        editable={!busy}
      />
      <FormField
        control={control}
        name="password"
        label="Password"
        labelRight={
          <View style={styles.besideLabel}>
            <TextLink
              title="Forgot Password?"
              onPress={() => router.navigate({ pathname: '/(auth)/forgot-password', params: { returnTo } })}
            />
          </View>
        }
        placeholder="Enter your password"
        password
        autoComplete="current-password"
        returnKeyType="go"
        onSubmitEditing={signIn}
        editable={!busy}
      />
      <SignInButton title="Sign In" loading={busy} onPress={signIn} />
      {error && (
        <LinkLine text="Email not verified yet?">
          <TextLink
            title="Enter Code"
            onPress={() => router.navigate({ pathname: '/(auth)/verify-email', params: { returnTo } })}
          />
        </LinkLine>
      )}
      <LinkLine text="Don't have an account?">
        <TextLink
          title="Register"
          onPress={() => router.navigate({ pathname: '/(auth)/register', params: { returnTo } })}
        />
      </LinkLine>
    </SignInFrame>
  );
}

const styles = StyleSheet.create({
  // The link is tall to touch, the label's line stays low.
  besideLabel: { marginVertical: -14 },
});
