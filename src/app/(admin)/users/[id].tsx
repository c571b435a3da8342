import { StyleSheet, Text, View } from 'react-native';
import { refreshUsers } from '@/admin/admin-queries';
import { Decisions } from '@/admin/decisions';
import { RecordMissing } from '@/admin/record-missing';
import { UserBadges } from '@/admin/users/user-badges';
import { userQuery } from '@/admin/users/user-queries';
import { hasVerifiedPhone, statusChanges } from '@/admin/users/user-rules';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { UserStatus } from '@/core/domain/enums';
import type { User } from '@/core/domain/user';
import { usersService } from '@/core/domain/users-service';
import { formatDate } from '@/core/format/dates';
import { personName } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { Section } from '@/core/ui/cards/section';
import { heading } from '@/core/ui/screen/heading';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { useRecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';

export default function AdminUserDetailScreen() {
  const { id = '' } = useRouteTexts();
  const query = useCurrentQuery(userQuery(id));
  const write = useRecordWrite(id, query, refreshUsers);
  useStayWhile(write.isSending);
  const user = query.data;

  const bring = (status: UserStatus) =>
    write.run(() => usersService.updateStatus(id, status), {
      question: {
        title: 'Change User Status',
        message: `Are you sure you want to transition this user to ${status}?`,
        confirmLabel: 'Confirm',
      },
      failed: (failure) => readableError(failure, 'Failed to update user status'),
      isDone: (now) => now.status === status,
      onDone: () => showAlert('Status Updated', `User status changed to ${status}.`),
    });

  return (
    <OpsScreen
      title={user ? personName(user) : 'User Profile'}
      subtitle={user?.email}
      notice={
        <>
          <WriteNotice write={write} />
          {refreshFailure(query, 'Could not refresh this account')}
        </>
      }
      {...usePull(query.refetch)}
    >
      <Loaded query={query} failed="" Failure={UserMissing} quiet>
        {(shown) => (
          <>
            <UserFacts user={shown} />
            <Section title="Account Status Authority">
              <Decisions
                explanation="Super Admin can activate, suspend, or request reverification of user credentials."
                decisions={statusChanges(shown)}
                write={write}
                onDecide={({ status }) => bring(status)}
              />
            </Section>
          </>
        )}
      </Loaded>
    </OpsScreen>
  );
}

function UserMissing({ error, onRetry }: { error: unknown; onRetry: () => unknown }) {
  return (
    <RecordMissing
      title="User Not Found"
      failed="Failed to load user account."
      error={error}
      onRetry={onRetry}
    />
  );
}

function UserFacts({ user }: { user: User }) {
  const { email, companyName, phoneNumber, phone, isEmailVerified, createdAt } = user;
  return (
    <Card style={styles.facts}>
      <View style={styles.head}>
        <Text {...heading(2)} style={styles.name}>
          {personName(user)}
        </Text>
        <UserBadges user={user} />
      </View>
      {!!email && (
        <Text selectable style={THEME.typography.body}>
          {email}
        </Text>
      )}
      <Divider />
      <FactRow label="Company / Agency:" value={companyName || 'Individual'} whole />
      <FactRow label="Phone Number:" value={phoneNumber || phone || 'Not provided'} selectable />
      <FactRow
        label="Email Verified:"
        value={isEmailVerified ? '✓ Verified' : '⚠ Pending'}
        tone={isEmailVerified ? 'success' : 'warning'}
      />
      <FactRow label="Phone Verified:" value={hasVerifiedPhone(user) ? '✓ Verified' : 'Unverified'} />
      <FactRow label="Account Created:" value={formatDate(createdAt)} />
    </Card>
  );
}

const styles = StyleSheet.create({
  facts: { marginBottom: THEME.spacing.lg },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  name: { ...THEME.typography.h2, flex: 1, minWidth: 0 },
});
