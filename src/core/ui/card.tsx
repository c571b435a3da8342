import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type ViewProps } from 'react-native';
import { THEME } from './theme';
import { TONE_COLORS, type Tone } from './tones';

/** What makes an area look like a card, for one that is pressed or holds a picture up to its edges. */
export const CARD_LOOK = {
  borderRadius: THEME.borderRadius.lg,
  borderWidth: 1,
  borderColor: THEME.colors.border,
  backgroundColor: THEME.colors.surface,
} as const;

interface CardProps extends ViewProps {
  title?: string;
  /** At the right end of the title's line. */
  right?: ReactNode;
  /** Colours a card that tells how something stands. */
  tone?: Tone;
}

/** One block of a page, which leaves the space between its cards. */
export function Card({ title, right, tone, style, children, ...view }: CardProps) {
  const colors = tone && {
    backgroundColor: TONE_COLORS[tone].background,
    borderColor: TONE_COLORS[tone].border,
  };
  return (
    <View {...view} style={[styles.card, colors, style]}>
      {!!title && (
        <View style={styles.head}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          {right}
        </View>
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { ...CARD_LOOK, gap: 12, padding: THEME.spacing.md },
  head: { flexDirection: 'row', alignItems: 'center', gap: THEME.spacing.sm },
  title: { ...THEME.typography.h3, flex: 1 },
});
