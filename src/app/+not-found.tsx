import { Stack } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { useOpenStart } from '@/core/navigation/start';
import { Button } from '@/core/ui/button';
import { THEME } from '@/core/ui/theme';

export default function NotFoundScreen() {
  const openStart = useOpenStart();
  return (
    <View style={styles.screen}>
      <Stack.Screen options={{ title: 'Page Not Found' }} />
      <Text style={styles.message} accessibilityRole="header">
        This screen does not exist.
      </Text>
      <Button title="Return to home" variant="secondary" onPress={openStart} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: THEME.spacing.lg,
    padding: THEME.spacing.lg,
    backgroundColor: THEME.colors.primary,
  },
  message: { ...THEME.typography.h2, color: THEME.colors.textInverse, textAlign: 'center' },
});
