/*
 * Shows the signed-in user their account: status pills, links to further account screens, the
 * profile, two-step and password sections, and account deletion for roles other than SUPER_ADMIN.
 * RequireSignIn stands around it all, and Profile passes the session's user down, so the sections
 * work from one user record. Two readings run beside it: the unread count for the badge, and a
 * refresh of the profile through the session.
 */
import { useRouter } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { UserRole } from '@/core/domain/enums';
import type { User } from '@/core/domain/user';
import { useEntries } from '@/core/form/use-entries';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { ModuleLink } from '@/core/ui/cards/module-link';
import { Pill } from '@/core/ui/cards/pill';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { profileForm, roleTitle } from '@/signin/account/account-rules';
import { unreadCountQuery } from '@/signin/account/notification-queries';
import { PasswordSection } from '@/signin/account/password-section';
import { ProfileSection } from '@/signin/account/profile-section';
import { TwoStepSection } from '@/signin/account/two-step-section';
import { RequireSignIn } from '@/signin/require-sign-in';

export default function ProfileScreen() {
  return (
    <RequireSignIn>
      <Profile />
    </RequireSignIn>
  );
}

function Profile() {
  const { user } = useAuth();
  // Account is a component of its own so that its hooks run only when there is a user. Without
  // one, nothing is drawn.
  return user && <Account user={user} />;
}

function Account({ user }: { user: User }) {
  const router = useRouter();
  const { refreshProfile } = useAuth();
  // Undefined until the count has been read; the badge gets it as it is.
  const { data: unread } = useCurrentQuery(unreadCountQuery);
  // The address may have been verified since, or something changed on another device.
  useCurrentQuery({ queryKey: ['account', 'profile'], queryFn: () => refreshProfile() });
  // The form is held here and not in ProfileSection, since the phone pill looks at it too: with an
  // empty phoneNumber there is no pill, whatever the user record says. ProfileSection sends
  // changes back through edit and calls clear after saving.
  const { entries: form, edit, clear } = useEntries(profileForm(user));
  // phoneVerified wins even when it is false; isPhoneVerified counts only when the first is null
  // or undefined. With false and true, the pill says "Phone not verified".
  const phoneVerified = user.phoneVerified ?? user.isPhoneVerified;

  return (
    <OpsScreen title="My account" subtitle={user.email}>
      <View style={styles.pills}>
        <Pill text={roleTitle(user.role)} tone="info" />
        {!!user.email &&
          (user.isEmailVerified ? (
            <Pill text="Email verified" tone="success" />
          ) : (
            <Pill text="Email not verified" tone="warning" />
          ))}
        {form.phoneNumber !== '' &&
          (phoneVerified ? (
            <Pill text="Phone verified" tone="success" />
          ) : (
            <Pill text="Phone not verified" tone="warning" />
          ))}
      </View>

      <View style={styles.links}>
        <ModuleLink
          title="Notifications"
          hint="Booking, payment and account messages"
          badge={unread}
          onPress={() => router.navigate('/account/notifications')}
        />
        <ModuleLink
          title="Devices & sessions"
          hint="Where you are signed in; sign out a lost phone"
          onPress={() => router.navigate('/account/sessions')}
        />
        {user.role === UserRole.GUEST && (
          <ModuleLink
            title="Food orders"
            hint="Your QR restaurant and room-delivery orders, with delivery times"
            onPress={() => router.navigate('/account/food-orders')}
          />
        )}
      </View>

      <ProfileSection user={user} form={form} onChange={edit} onSaved={clear} />
      <TwoStepSection user={user} />
      <PasswordSection />

      {user.role !== UserRole.SUPER_ADMIN && (
        <Button
          title="Delete my account"
          variant="outline"
          style={styles.delete}
          onPress={() => router.navigate('/account/delete')}
        />
      )}
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: THEME.spacing.sm, marginBottom: THEME.spacing.md },
  delete: { borderColor: THEME.colors.borderDark },
  links: { marginBottom: THEME.spacing.md },
});
