import type { ComponentProps } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { apiError } from '@/core/api/api-error';
import { Button } from '@/core/ui/button';
import type { LoadError } from '@/core/ui/screen/load-error';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

/** Seen from across the kitchen: a display that hears of no new orders must not look like a quiet evening. */
export function TicketsFailure({ title, error, onRetry }: ComponentProps<typeof LoadError>) {
  return (
    <View style={styles.banner}>
      <View accessible role="alert" aria-live="assertive" style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.message}>{apiError(error)}</Text>
      </View>
      <Button title="Retry" variant="secondary" onPress={() => void onRetry()} />
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
    padding: THEME.spacing.md,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: TONE_COLORS.danger.text,
  },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 240 },
  title: { fontSize: 24, lineHeight: 30, fontWeight: '800', color: THEME.colors.textInverse },
  message: { fontSize: 16, lineHeight: 22, color: THEME.colors.textInverse },
});
