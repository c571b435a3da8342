import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useForm, useWatch } from 'react-hook-form';
import { StyleSheet, View } from 'react-native';
import { UserRole } from '@/core/domain/enums';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useAuth } from '@/core/session/session-provider';
import { INPUT, NEXT } from '@/core/ui/fields/input-kinds';
import { useSubmission } from '@/core/write/use-submission';
import { AccountTypeTabs } from '@/signin/account-type-tabs';
import { DonePanel } from '@/signin/banner';
import { signInFailure } from '@/signin/failure-text';
import { resolverOf } from '@/signin/form-rules';
import {
  partnerNextSteps,
  registrationRules,
  registrationToSend,
  signupRoleFromParam,
} from '@/signin/registration-rules';
import { FormField, SignInButton } from '@/signin/sign-in-form';
import { SignInFrame } from '@/signin/sign-in-frame';
import { LinkLine, TextLink } from '@/signin/text-link';
import { useBookingReturn } from '@/signin/use-booking-return';
import { useOpenLogin } from '@/signin/use-open-login';

const COMPANY_EXAMPLES = {
  [UserRole.GUEST]: undefined,
  [UserRole.TRAVEL_AGENT]: 'Sahyadri Travels',
  [UserRole.HOTELIER]: 'Lakeview Hotels Pvt Ltd',
};

export default function RegisterScreen() {
  const { register } = useAuth();
  const router = useRouter();
  const returnTo = useBookingReturn();
  const openLogin = useOpenLogin();
  const route = useRouteTexts();
  const { busy, error, submit } = useSubmission(
    'Your account may have been created all the same: look for our email, or try to sign in.',
  );
  const [done, setDone] = useState<string | null>(null);
  const { control, handleSubmit, setFocus, setValue } = useForm({
    resolver: resolverOf(registrationRules),
    defaultValues: {
      firstName: '',
      lastName: '',
      email: '',
      password: '',
      phoneNumber: '',
      role: signupRoleFromParam(route.role),
      companyName: '',
    },
  });
  const role = useWatch({ control, name: 'role' });
  const companyExample = COMPANY_EXAMPLES[role];
  const loginHref = { pathname: '/(auth)/login', params: { returnTo } } as const;

  const createAccount = handleSubmit((form) =>
    submit(
      async () => {
        const reply = await register(registrationToSend(form));
        setDone(reply?.message || 'Registration successful! Please check your email to verify.');
      },
      (failure) => signInFailure(failure, 'Registration failed. Please check the inputs and try again.'),
    ),
  );

  return (
    <SignInFrame
      backLabel="← Back to Login"
      title="Create Account"
      subtitle="Join Talvor Razedo as a guest, travel agent, or hotelier"
      error={error}
    >
      {done ? (
        <DonePanel
          message={done}
          steps={[
            partnerNextSteps(role),
            returnTo &&
              'After verifying your email, sign in to finish your booking. Your room, dates and guests are saved.',
          ]}
          actionLabel="Go to Login"
          onAction={openLogin}
        />
      ) : (
        <>
          <AccountTypeTabs role={role} onChange={(next) => setValue('role', next)} disabled={busy} />
          <View style={styles.names}>
            <View style={styles.name}>
              <FormField
                control={control}
                name="firstName"
                label="First Name"
                placeholder="Ananya"
                {...INPUT.firstName}
                {...NEXT}
                onSubmitEditing={() => setFocus('lastName')}
                editable={!busy}
              />
            </View>
            <View style={styles.name}>
              <FormField
                control={control}
                name="lastName"
                label="Last Name"
                placeholder="Iyer"
                {...INPUT.lastName}
                {...NEXT}
                onSubmitEditing={() => setFocus('email')}
                editable={!busy}
              />
            </View>
          </View>
          <FormField
            control={control}
            name="email"
            label="Email Address"
            placeholder="ananya@example.com"
            {...INPUT.email}
            {...NEXT}
            onSubmitEditing={() => setFocus('password')}
            editable={!busy}
          />
          <FormField
            control={control}
            name="password"
            label="Password"
            placeholder="Min 8 chars with uppercase & symbol"
            secureTextEntry
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="new-password"
            {...NEXT}
            onSubmitEditing={() => setFocus('phoneNumber')}
            editable={!busy}
          />
          <FormField
            control={control}
            name="phoneNumber"
            label="Phone Number (Optional)"
            placeholder="+919876543210"
            {...INPUT.phone}
            returnKeyType={companyExample ? 'next' : 'go'}
            submitBehavior={companyExample ? 'submit' : 'blurAndSubmit'}
            onSubmitEditing={companyExample ? () => setFocus('companyName') : createAccount}
            editable={!busy}
          />
          {companyExample && (
            <FormField
              control={control}
              name="companyName"
              label="Company / Agency Name"
              placeholder={companyExample}
              {...INPUT.company}
              returnKeyType="go"
              onSubmitEditing={createAccount}
              editable={!busy}
            />
          )}
          <SignInButton title="Register Account" loading={busy} onPress={createAccount} />
        </>
      )}
      {done ? (
        <LinkLine text="Got a code by email?">
          <TextLink
            title="Enter It"
            onPress={() => router.navigate({ pathname: '/(auth)/verify-email', params: { returnTo } })}
          />
        </LinkLine>
      ) : (
        <LinkLine text="Already registered?">
          <TextLink title="Sign In" onPress={() => router.navigate(loginHref)} />
        </LinkLine>
      )}
    </SignInFrame>
  );
}

const styles = StyleSheet.create({
  names: { flexDirection: 'row', gap: 12 },
  name: { flex: 1 },
});
