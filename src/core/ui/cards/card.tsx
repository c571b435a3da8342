import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type ViewProps } from 'react-native';
import { heading } from '../screen/heading';
import { THEME } from '../theme';
import { TONE_COLORS, type Tone } from '../tones';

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
  /** A bar down the left side, to be seen from a distance. */
  edge?: Tone;
}

/** One block of a page, which leaves the space between its cards. */
export function Card({ title, right, tone, edge, style, children, ...view }: CardProps) {
  const colors = tone && {
    backgroundColor: TONE_COLORS[tone].background,
    borderColor: TONE_COLORS[tone].border,
  };
  return (
    <View {...view} style={[styles.card, colors, style]}>
      {edge && <CardEdge tone={edge} />}
      {!!title && (
        <View style={styles.head}>
          <Text {...heading(2)} style={styles.title}>
            {title}
          </Text>
          {right}
        </View>
      )}
      {children}
    </View>
  );
}

/** Goes into a card, whose rounded corners cut it. */
export function CardEdge({ tone }: { tone: Tone }) {
  return <View style={[styles.edge, { backgroundColor: TONE_COLORS[tone].text }]} />;
}

const styles = StyleSheet.create({
  card: { ...CARD_LOOK, overflow: 'hidden', gap: 12, padding: THEME.spacing.md },
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 5 },
  head: { flexDirection: 'row', alignItems: 'center', gap: THEME.spacing.sm },
  title: { ...THEME.typography.h3, flex: 1, minWidth: 0 },
});
