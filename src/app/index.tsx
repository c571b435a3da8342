import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { areaOf } from '@/core/navigation/areas';
import { useOpenAlone } from '@/core/navigation/start';
import { useAuth } from '@/core/session/session-provider';
import { THEME } from '@/core/ui/theme';

export default function IndexScreen() {
  const { user, isLoading } = useAuth();
  const openAlone = useOpenAlone();

  // Nothing stays under the area: back leads neither to the splash nor to what was open for another user.
  const sendOn = useEffectEvent(() => {
    openAlone(areaOf(user));
  });

  useEffect(() => {
    if (!isLoading) sendOn();
  }, [isLoading, user]);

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
