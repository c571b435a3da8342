import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { THEME } from '../theme';

/** Fills the screen while it is not yet known what belongs there. */
export function ScreenSpinner() {
  return (
    <View style={styles.screen}>
      <ActivityIndicator size="large" color={THEME.colors.primary} accessibilityLabel="Loading" />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: THEME.colors.background,
  },
});
