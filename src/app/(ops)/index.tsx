import { useQueryClient } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { UserRole } from '@/core/domain/enums';
import { PERMS, roleLabel } from '@/core/domain/operations/ops-permissions';
import { dashboardFor } from '@/core/domain/operations/ops-screens';
import { shortDate } from '@/core/format/display';
import { useReplaceWhenFocused } from '@/core/navigation/use-replace-when-focused';
import { Parts, useParts } from '@/core/query/loaded-part';
import { usePull } from '@/core/query/use-pull';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useSingleTask } from '@/core/write/use-single-task';
import { AttendanceCard } from '@/ops/core/attendance-card';
import { lagNotice } from '@/ops/core/home/home-rules';
import { RoleDashboard } from '@/ops/core/home/role-dashboard';
import { useFreshContext, useOpenProperty, useOps } from '@/ops/core/ops-provider';
import { OPS_PROPERTIES, useGoToProperties, useLeaveOps } from '@/ops/core/ops-routes';
import { OpsStatusView } from '@/ops/core/ops-status-view';
import { AccountLinks } from '@/signin/account/account-links';

export default function OpsHomeScreen() {
  const queryClient = useQueryClient();
  const { role, logout } = useAuth();
  const { status, property, propertyId, context, properties, refresh, keyFor } = useOps();
  const goToProperties = useGoToProperties();
  const leave = useLeaveOps();
  const signingOut = useSingleTask();
  const parts = useParts();
  const isStaff = role === UserRole.STAFF;

  useFreshContext();
  useReplaceWhenFocused(status === 'choose' ? OPS_PROPERTIES : null);
  const pull = usePull(async () => {
    await refresh();
    // Which days the figures are for may have changed with it.
    if (propertyId) void queryClient.invalidateQueries({ queryKey: keyFor() });
  });

  const signOut = () =>
    signingOut.run(logout, {
      title: 'Sign out?',
      message: 'Hotel data cached on this phone is cleared.',
      confirmLabel: 'Sign out',
      destructive: true,
    });

  // A reading that failed in the background says so above what is known, and takes nothing away.
  const hasFailed = status === 'error' || status === 'unavailable';
  const open = (status === 'ready' || hasFailed) && context ? property : null;
  return (
    <OpsScreen
      title={open?.name || 'Hotel operations'}
      subtitle={open?.city}
      showBack={!isStaff}
      onBack={leave}
      rightAction={
        <View style={styles.buttons}>
          {properties.length > 1 && (
            <Button title="Switch" variant="secondary" size="sm" onPress={goToProperties} />
          )}
          {isStaff && <Button title="Sign out" variant="secondary" size="sm" onPress={signOut} />}
        </View>
      }
      notice={open && (hasFailed ? <OpsStatusView /> : parts.notice)}
      {...pull}
    >
      {open ? (
        <Parts report={parts.report}>
          <Home key={open.propertyId} />
        </Parts>
      ) : (
        <OpsStatusView />
      )}
      {open && isStaff && <AccountLinks />}
    </OpsScreen>
  );
}

function Home() {
  const { user } = useAuth();
  const { context, scope, can } = useOpenProperty();
  const router = useRouter();
  const mayRunAudit = can(PERMS.NIGHT_AUDIT_RUN);
  const lag = lagNotice(context, mayRunAudit);
  return (
    <>
      <Text style={styles.greeting}>Hello, {user?.firstName || 'there'}</Text>
      <View style={[opsStyles.wrap, styles.facts]}>
        <Pill text={roleLabel(scope.role)} tone="accent" />
        <Pill text={`Business date ${shortDate(context.businessDate)}`} />
      </View>
      {lag && (
        <Notice
          tone="warning"
          {...lag}
          actionLabel={mayRunAudit ? 'Open night audit' : undefined}
          onAction={() => router.navigate('/(ops)/night-audit')}
        />
      )}
      <AttendanceCard compact onOpen={() => router.navigate('/(ops)/my-work')} />
      <RoleDashboard kind={dashboardFor(scope)} />
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: THEME.spacing.sm },
  greeting: THEME.typography.h2,
  facts: { marginBottom: THEME.spacing.md },
});
