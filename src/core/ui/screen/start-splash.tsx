import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { THEME } from '../theme';

/** Stands until it is known who uses the phone. */
export function StartSplash() {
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
