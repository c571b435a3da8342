import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { THEME } from '../theme';

export function Loading({ label = 'Loading…' }: { label?: string }) {
  return (
    <View style={styles.block}>
      <ActivityIndicator size="large" color={THEME.colors.primary} accessibilityLabel={label || 'Loading'} />
      {!!label && <Text style={styles.caption}>{label}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { alignItems: 'center', justifyContent: 'center', padding: THEME.spacing.xl, gap: 12 },
  caption: { ...THEME.typography.body, color: THEME.colors.textMuted, textAlign: 'center' },
});
