import { Stack } from 'expo-router';
import { THEME } from '@/core/ui/theme';

/** The stack that the app and each of its areas show their screens in. */
export function ScreenStack() {
  return (
    <Stack
      screenOptions={{
        headerShown: false,
        contentStyle: { backgroundColor: THEME.colors.background },
        animation: 'slide_from_right',
      }}
    />
  );
}
