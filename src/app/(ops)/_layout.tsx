import { useSegments } from 'expo-router';
import { lazy, Suspense, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { canEnterOps, mustChangePassword } from '@/core/domain/ops-permissions';
import type { User } from '@/core/domain/user';
import { AreaGuard } from '@/core/navigation/area-guard';
import { ScreenStack } from '@/core/navigation/screen-stack';
import { OpsProvider } from '@/ops/core/ops-provider';

const CHANGE_PASSWORD = 'change-password';

// This file is loaded at every start of the app, the alerts only with the area.
const OpsAlerts = lazy(loadAlerts);

/** Bad Wi-Fi must cost nobody the screen that is there already: what doesn't come is asked for again. */
async function loadAlerts(): Promise<{ default: ComponentType }> {
  try {
    const { OpsAlerts: Alerts } = await import('@/ops/core/alerts/ops-alerts');
    return { default: Alerts };
  } catch {
    await new Promise((resolve) => setTimeout(resolve, 5000));
    return loadAlerts();
  }
}

export default function OpsLayout() {
  const isChangingPassword = useSegments().at(-1) === CHANGE_PASSWORD;
  const firstOpens = (user: User) =>
    mustChangePassword(user) && !isChangingPassword ? (`/(ops)/${CHANGE_PASSWORD}` as const) : null;

  return (
    <AreaGuard admits={(user) => canEnterOps(user.role)} firstOpens={firstOpens}>
      <OpsProvider>
        <View style={styles.area}>
          <ScreenStack />
          <Suspense>
            <OpsAlerts />
          </Suspense>
        </View>
      </OpsProvider>
    </AreaGuard>
  );
}

const styles = StyleSheet.create({ area: { flex: 1 } });
