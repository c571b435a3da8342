import { QueryClientProvider } from '@tanstack/react-query';
import { useSegments } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { StyleSheet } from 'react-native';
import { SafeAreaProvider, SafeAreaView } from 'react-native-safe-area-context';
import { checkConfig } from '@/core/api/config';
import { queryClient } from '@/core/api/query-client';
import { addBrowserHabits } from '@/core/device/browser-habits';
import { OwnArea } from '@/core/navigation/own-area';
import { ScreenStack } from '@/core/navigation/screen-stack';
import { PushRegistrar } from '@/core/push/push-registrar';
import { AuthProvider } from '@/core/session/session-provider';
import { THEME } from '@/core/ui/theme';

addBrowserHabits();

export { FailureScreen as ErrorBoundary } from '@/core/ui/screen/failure-screen';

export default function RootLayout() {
  checkConfig();
  return (
    <SafeAreaProvider>
      <QueryClientProvider client={queryClient}>
        <AuthProvider>
          <PushRegistrar />
          <Screens />
        </AuthProvider>
      </QueryClientProvider>
    </SafeAreaProvider>
  );
}

function Screens() {
  const [first = 'index'] = useSegments();
  // These two fill the phone's whole screen with their dark colour.
  const isDark = first === 'index' || first === '+not-found';
  return (
    <SafeAreaView style={[styles.screen, isDark && styles.dark]}>
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <OwnArea>
        <ScreenStack />
      </OwnArea>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: THEME.colors.background },
  dark: { backgroundColor: THEME.colors.primary },
});
