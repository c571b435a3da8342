import { useNavigation, useRouter } from 'expo-router';
import { useEffect } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { UserRole } from '@/core/domain/enums';
import { PUBLIC_HOME } from '@/core/navigation/back';
import { useAuth } from '@/core/session/session-provider';
import { THEME } from '@/core/ui/theme';

const AREA_OF_ROLE = new Map<string, string>([
  [UserRole.SUPER_ADMIN, '(admin)'],
  [UserRole.HOTELIER, '(hotelier)'],
  [UserRole.TRAVEL_AGENT, '(agent)'],
  [UserRole.STAFF, '(ops)'],
]);

interface RootStack {
  getState(): { routeNames: string[] } | undefined;
  reset(state: { index: number; routes: { name: string }[] }): void;
}

export default function IndexScreen() {
  const { user, isAuthenticated, isLoading } = useAuth();
  const router = useRouter();
  const navigation = useNavigation<RootStack>();

  useEffect(() => {
    if (isLoading) return;
    const area = isAuthenticated && user ? AREA_OF_ROLE.get(user.role) : undefined;
    if (!area) router.replace(PUBLIC_HOME);
    else {
      // A reset leaves nothing under the area, so that back never leads to the splash.
      const isBuilt = navigation.getState()?.routeNames.includes(area);
      navigation.reset({ index: 0, routes: [{ name: isBuilt ? area : '+not-found' }] });
    }
  }, [isLoading, isAuthenticated, user, navigation, router]);

  return (
    <View style={styles.screen}>
      <View style={styles.brand}>
        <Text style={styles.name}>TALVOR HOTELS</Text>
        <Text style={styles.tagline}>Hotel Management & Booking Platform</Text>
      </View>
      <ActivityIndicator size="large" color={THEME.colors.accent} accessibilityLabel="Loading" />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: THEME.spacing.xl,
    padding: THEME.spacing.lg,
    backgroundColor: THEME.colors.primary,
  },
  brand: { alignItems: 'center', gap: THEME.spacing.sm },
  name: {
    color: THEME.colors.textInverse,
    fontSize: 30,
    fontWeight: '800',
    letterSpacing: 4,
    textAlign: 'center',
  },
  tagline: { color: THEME.colors.textLight, fontSize: 13, fontWeight: '300', textAlign: 'center' },
});
