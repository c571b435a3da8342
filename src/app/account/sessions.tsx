/*
 * Lists the user's sessions and lets them end all but the one on this phone. Two readings must
 * come together before a card is drawn: the list from the server and this device's session id from
 * storage. The id decides the order, which card is marked as current, and whether there are others
 * to sign out. The pull, the cards and the bulk sign-out share one refreshList, so they all renew
 * the same list.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { apiError } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import type { UserSession } from '@/core/domain/user';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { authService } from '@/core/session/auth-service';
import { authStorage } from '@/core/session/storage';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { LoadError } from '@/core/ui/screen/load-error';
import { Loading } from '@/core/ui/screen/loading';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { useSingleTask } from '@/core/write/use-single-task';
import { sortSessions } from '@/signin/account/account-rules';
import { SessionCard } from '@/signin/account/session-card';
import { RequireSignIn } from '@/signin/require-sign-in';

const SESSIONS = ['account', 'sessions'];

export default function SessionsScreen() {
  return (
    <RequireSignIn>
      <Sessions />
    </RequireSignIn>
  );
}

/** The id of the session on this device: undefined while it is read, null when there is none. */
function useCurrentSessionId(): string | null | undefined {
  // Undefined keeps the spinner up. Null is a finished answer: the list is shown, with no card
  // marked as current.
  const [id, setId] = useState<string | null>();
  useEffect(() => {
    // A storage that fails counts as having no id. Without the second handler the id would stay
    // undefined and the spinner would never go.
    authStorage.getSessionId().then(setId, () => setId(null));
  }, []);
  return id;
}

function Sessions() {
  const currentId = useCurrentSessionId();
  const sessions = useCurrentQuery({ queryKey: SESSIONS, queryFn: () => authService.getSessions() });
  const signingOutOthers = useSingleTask();
  const whenInFront = useWhenInFront();
  const list = sessions.data;

  const refreshList = () => sessions.refetch();
  const pull = usePull(refreshList);

  async function revokeOthers() {
    const isOther = ({ id }: UserSession) => id !== currentId;
    // A first count from the list on screen, for the case that the reply is lost. With three
    // sessions, one of them this phone's, it is 2.
    let revoked = list?.filter(isOther).length ?? 0;
    try {
      // A reply without a number counts as 0. The count from the list survives only when this line
      // throws, as nothing is assigned then.
      revoked = (await authService.revokeOtherSessions())?.revoked ?? 0;
    } catch (failure) {
      // The reply may be all that was lost.
      const { data, isError } = await refreshList();
      // A fresh list without other sessions proves that the sign-out went through, so the code
      // goes on to report success. An unreadable list proves nothing and counts as a failure.
      if (isError || data?.some(isOther)) {
        whenInFront(() => showAlert('Could not sign out other devices', apiError(failure)));
        return;
      }
    }
    // Started before the alert but awaited after it: the message need not wait for the list, yet
    // the task does not end before the list has been read again.
    const refreshed = refreshList();
    whenInFront(() => showAlert('Done', `Signed out ${revoked} other device(s).`));
    await refreshed;
  }

  const signOutOthers = () =>
    signingOutOthers.run(revokeOthers, {
      title: 'Sign out all other devices?',
      message: 'This phone stays signed in.',
      confirmLabel: 'Sign out others',
      destructive: true,
    });

  // Needs a known id: with null, each session would count as another one, this phone's included.
  // For the sessions a and b with b as current it is true, for b alone false.
  const hasOthers = !!currentId && !!list?.some(({ id }) => id !== currentId);

  return (
    <OpsScreen title="Devices & sessions" subtitle={list && `${list.length} active`} {...pull}>
      <Text style={styles.hint}>
        If you lose a phone or see a device you don’t recognise, sign it out and change your password.
      </Text>
      {sessions.isError && (
        <LoadError title="Could not load your devices" error={sessions.error} onRetry={sessions.refetch} />
      )}
      {(sessions.isPending || currentId === undefined) && <Loading />}
      {list?.length === 0 && <Notice title="No active sessions" />}
      {list &&
        currentId !== undefined &&
        sortSessions(list, currentId).map((session) => (
          <SessionCard
            key={session.id}
            session={session}
            isCurrent={session.id === currentId}
            refreshList={refreshList}
          />
        ))}
      {hasOthers && (
        <Button
          title="Sign out all other devices"
          variant="danger"
          style={styles.others}
          onPress={signOutOthers}
          loading={signingOutOthers.isRunning}
        />
      )}
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  hint: { ...THEME.typography.body, color: THEME.colors.textSecondary, marginBottom: THEME.spacing.md },
  others: { marginTop: THEME.spacing.md },
});
