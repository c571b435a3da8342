/*
 * Shows a card with a text that must be given and, below it, whatever children the caller adds,
 * such as a button.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Card } from '@/core/ui/cards/card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';

interface ConsequenceCardProps extends ComponentProps<typeof Card> {
  text: string;
}

/** What has to be read before hotels change hands. */
export function ConsequenceCard({ text, children, ...card }: ConsequenceCardProps) {
  // The style stands after the spread, so it replaces one passed by the caller.
  return (
    <Card {...card} style={styles.card}>
      <Text style={[opsStyles.line, styles.text]}>{text}</Text>
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: THEME.spacing.md },
  text: { marginTop: 0 },
});
