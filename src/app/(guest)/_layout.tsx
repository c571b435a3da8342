import { Stack } from 'expo-router';
import { THEME } from '@/core/ui/theme';

export default function GuestLayout() {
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
