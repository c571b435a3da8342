/*
 * Draws links to the account screens, the two legal pages and the account deletion, depending on
 * who is signed in. Without a user only the legal pages are left; a super admin gets the account
 * buttons but no deletion link. The unread count comes from a query under the notifications key,
 * so refreshing the notifications also renews the number on the button. The account screens are
 * reached through the router, the legal pages through openUrl.
 */
import { useRouter } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CONFIG } from '@/core/api/config';
import { showAlert } from '@/core/device/alert';
import { openUrl } from '@/core/device/links';
import { UserRole } from '@/core/domain/enums';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { THEME } from '@/core/ui/theme';
import { unreadCountQuery } from './notification-queries';

/** Closes the home screen of every area: the way to the own account, and to the legal pages. */
export function AccountLinks() {
  const { user } = useAuth();
  const router = useRouter();
  // The query is switched off while nobody is signed in, and the count is 0 until data has
  // arrived, so the button then reads plain Notifications.
  const { data: unread = 0 } = useCurrentQuery({ ...unreadCountQuery, enabled: user !== null });

  return (
    <View style={styles.links}>
      {user && (
        <View style={styles.row}>
          <Button
            title="My account"
            variant="outline"
            size="sm"
            onPress={() => router.navigate('/account/profile')}
          />
          <Button
            title={unread > 0 ? `Notifications (${unread})` : 'Notifications'}
            accessibilityLabel={unread > 0 ? `Notifications, ${unread} unread` : 'Notifications'}
            variant="outline"
            size="sm"
            onPress={() => router.navigate('/account/notifications')}
          />
        </View>
      )}
      <View style={styles.row}>
        <PageLink title="Privacy Policy" url={CONFIG.PRIVACY_URL} />
        <Text aria-hidden style={styles.dot}>
          ·
        </Text>
        <PageLink title="Terms of Service" url={CONFIG.TERMS_URL} />
      </View>
      {user && user.role !== UserRole.SUPER_ADMIN && (
        <Pressable role="link" style={styles.link} onPress={() => router.navigate('/account/delete')}>
          <Text style={styles.delete}>Delete my account</Text>
        </Pressable>
      )}
    </View>
  );
}

function PageLink({ title, url }: { title: string; url: string }) {
  async function open() {
    // A falsy answer from openUrl counts as a page that did not open; the alert then shows the
    // address itself, so the user can still reach it by other means.
    if (!(await openUrl(url))) showAlert('This page could not be opened', url);
  }
  return (
    <Pressable role="link" style={styles.link} onPress={open}>
      <Text style={styles.page}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  links: { alignItems: 'center', gap: THEME.spacing.xs, paddingVertical: THEME.spacing.md },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: THEME.spacing.sm,
  },
  link: { minHeight: 44, justifyContent: 'center', paddingHorizontal: THEME.spacing.xs },
  page: { fontSize: 13, color: THEME.colors.textSecondary, textDecorationLine: 'underline' },
  dot: { color: THEME.colors.textSecondary },
  delete: { fontSize: 13, fontWeight: '600', color: THEME.colors.danger },
});
