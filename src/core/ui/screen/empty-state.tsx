import { StyleSheet, Text, View } from 'react-native';
import { Button } from '../button';
import { CARD_LOOK } from '../cards/card';
import { THEME } from '../theme';

interface EmptyStateProps {
  title: string;
  description?: string | null;
  /** Shown when there is no description. */
  message?: string | null;
  actionLabel?: string;
  onAction?: () => void;
}

export function EmptyState({ title, description, message, actionLabel, onAction }: EmptyStateProps) {
  const text = description || message;
  return (
    <View style={styles.card}>
      <Text style={styles.title}>{title}</Text>
      {!!text && <Text style={styles.text}>{text}</Text>}
      {!!actionLabel && onAction && (
        <Button title={actionLabel} onPress={onAction} variant="secondary" size="sm" style={styles.action} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    ...CARD_LOOK,
    alignItems: 'center',
    padding: THEME.spacing.lg,
  },
  title: { ...THEME.typography.h3, fontWeight: '700', textAlign: 'center' },
  text: {
    ...THEME.typography.body,
    color: THEME.colors.textSecondary,
    textAlign: 'center',
    marginTop: THEME.spacing.xs,
  },
  action: { marginTop: THEME.spacing.md },
});
