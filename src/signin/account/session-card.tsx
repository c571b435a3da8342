/*
 * Shows one signed-in device with its place and last activity, and a button that signs it out
 * after a question. The session of this phone ends through the logout of the session provider,
 * while another device's session is revoked by its id. After a revoke the list is read again, and
 * that list decides whether a failure is worth telling.
 */
import { StyleSheet, Text, View } from 'react-native';
import { apiError } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import type { UserSession } from '@/core/domain/user';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import type { Reading } from '@/core/query/reading';
import { authService } from '@/core/session/auth-service';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { Pill } from '@/core/ui/cards/pill';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useSingleTask } from '@/core/write/use-single-task';
import { sessionPlace, sessionTitle, timeAgo } from './account-rules';

interface SessionCardProps {
  session: UserSession;
  isCurrent: boolean;
  /**
   * Resolves to the outcome of the new reading; the card needs both parts to tell a session that
   * is gone from a list that could not be read.
   */
  refreshList: () => Promise<Pick<Reading<UserSession[]>, 'data' | 'isError'>>;
}

export function SessionCard({ session, isCurrent, refreshList }: SessionCardProps) {
  const { logout } = useAuth();
  const signingOut = useSingleTask();
  const whenInFront = useWhenInFront();
  const title = sessionTitle(session);
  const place = sessionPlace(session);

  async function revoke() {
    // Kept until the list has been read again, since a failed request does not prove that the
    // session still exists.
    let failed: unknown;
    try {
      await authService.revokeSession(session.id);
    } catch (failure) {
      failed = failure;
    }
    // It may be signed out all the same, now or by an earlier try.
    const { data, isError } = await refreshList();
    // A list that could not be read proves nothing, so the session is then taken to be still
    // there.
    const isThere = isError || data?.some(({ id }) => id === session.id);
    // Both conditions must hold. If the revoke fails but the new list lacks this id, the device is
    // signed out as wanted and no alert appears.
    if (failed && isThere) whenInFront(() => showAlert('Could not sign out that device', apiError(failed)));
  }

  function signOut() {
    if (isCurrent) {
      // This phone's own session goes through logout and not revoke, so no list is read
      // afterwards.
      signingOut.run(logout, {
        title: 'Sign out of this phone?',
        confirmLabel: 'Sign out',
        destructive: true,
      });
    } else {
      signingOut.run(revoke, {
        title: `Sign out ${title}?`,
        message: 'That device will have to sign in again.',
        confirmLabel: 'Sign out',
        destructive: true,
      });
    }
  }

  return (
    <View style={opsStyles.card}>
      <View style={styles.head}>
        <Text style={styles.title}>{title}</Text>
        {isCurrent && <Pill text="This phone" tone="success" />}
      </View>
      {!!place && <Text style={styles.detail}>{place}</Text>}
      <View style={styles.foot}>
        <Text style={styles.active}>Active {timeAgo(session.lastActiveAt) || '—'}</Text>
        <Button
          title={isCurrent ? 'Sign out' : 'Sign out device'}
          accessibilityLabel={isCurrent ? 'Sign out' : `Sign out device: ${title}`}
          variant="outline"
          size="sm"
          onPress={signOut}
          loading={signingOut.isRunning}
        />
      </View>
    </View>
  );
}

/**
 * The title and the activity text take the free width, which pushes the pill and the button to the
 * end of their rows.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: THEME.spacing.sm },
  title: { ...opsStyles.title, flex: 1, lineHeight: 21 },
  detail: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary, marginTop: 2 },
  foot: { flexDirection: 'row', alignItems: 'center', gap: THEME.spacing.md, marginTop: THEME.spacing.sm },
  active: { flex: 1, fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary },
});
