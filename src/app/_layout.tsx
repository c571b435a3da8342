import { QueryClientProvider } from '@tanstack/react-query';
import { Stack } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { StyleSheet } from 'react-native';
import { SafeAreaProvider, SafeAreaView } from 'react-native-safe-area-context';
import { queryClient } from '@/core/api/query-client';
import { PushRegistrar } from '@/core/push/push-registrar';
import { AuthProvider } from '@/core/session/session-provider';
import { THEME } from '@/core/ui/theme';

export default function RootLayout() {
  return (
    <SafeAreaProvider>
      <QueryClientProvider client={queryClient}>
        <AuthProvider>
          <PushRegistrar />
          <StatusBar style="dark" />
          <SafeAreaView style={styles.screen} edges={['top', 'left', 'right']}>
            <Stack
              screenOptions={{
                headerShown: false,
                contentStyle: { backgroundColor: THEME.colors.background },
                animation: 'slide_from_right',
              }}
            />
          </SafeAreaView>
        </AuthProvider>
      </QueryClientProvider>
    </SafeAreaProvider>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: THEME.colors.background },
});
