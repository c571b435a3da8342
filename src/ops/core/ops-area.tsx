/*
 * Puts the area's screen stack and its separately imported alerts under one `OpsProvider`, so that
 * both share one state and `useOps` finds its provider in either.
 */
import { StyleSheet, View } from 'react-native';
import { lazyPart } from '@/core/navigation/lazy-part';
import { ScreenStack } from '@/core/navigation/screen-stack';
import { OpsProvider } from './ops-provider';

const OpsAlerts = lazyPart(async () => (await import('./alerts/ops-alerts')).OpsAlerts);

/** Everything of the operations area, behind its door. */
export function OpsArea() {
  return (
    <OpsProvider>
      <View style={styles.area}>
        <ScreenStack />
        <OpsAlerts />
      </View>
    </OpsProvider>
  );
}

const styles = StyleSheet.create({ area: { flex: 1 } });
