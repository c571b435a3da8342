import { createContext, use, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { opsStyles } from '../screen/ops-styles';
import { THEME } from '../theme';
import type { Tone } from '../tones';
import { CARD_LOOK, CardEdge } from './card';

/** True on a board with several columns: cards with buttons are as tall as their neighbours, and have them at the foot. */
export const FillsRow = createContext(false);

interface RecordCardProps {
  title: string;
  caption?: string | null;
  /** At the right end of the head: a text, such as an amount or a room number, or a widget, such as a pill. */
  right?: ReactNode;
  /** Opens the record. */
  onPress?: () => void;
  /** In place of the title and all below it, for a screen reader. */
  spokenLabel?: string;
  /** What a press does, for a screen reader. */
  spokenHint?: string;
  /** A bar down the left side, to be seen from a distance. */
  edge?: Tone;
  /** Below the part that opens the record, usually buttons. */
  actions?: ReactNode;
  /** Pills, lines and whatever else belongs to the record; nothing to press where the card has an `onPress`. */
  children?: ReactNode;
}

/** One record of a list: a stay, an order, a room. */
export function RecordCard({ onPress, spokenLabel, spokenHint, edge, actions, ...content }: RecordCardProps) {
  const fills = use(FillsRow) && !!actions && styles.fills;
  return (
    <View style={[styles.card, fills]}>
      {onPress ? (
        <Pressable
          role="button"
          aria-label={spokenLabel}
          accessibilityHint={spokenHint}
          onPress={onPress}
          style={({ pressed }) => [styles.main, fills, pressed && styles.pressed]}
        >
          <Content {...content} />
        </Pressable>
      ) : (
        <View style={[styles.main, fills]}>
          <Content {...content} spokenLabel={spokenLabel} />
        </View>
      )}
      {!!actions && <View style={styles.actions}>{actions}</View>}
      {edge && <CardEdge tone={edge} />}
    </View>
  );
}

function Content({
  title,
  caption,
  right,
  spokenLabel,
  children,
}: Pick<RecordCardProps, 'title' | 'caption' | 'right' | 'spokenLabel' | 'children'>) {
  return (
    <>
      <View accessible={!!spokenLabel} aria-label={spokenLabel} style={styles.head}>
        <Text style={styles.title}>{title}</Text>
        {typeof right === 'string' || typeof right === 'number' ? (
          <Text style={styles.amount}>{right}</Text>
        ) : (
          !!right && <View style={styles.right}>{right}</View>
        )}
      </View>
      {!!caption && <Text style={styles.caption}>{caption}</Text>}
      {children}
    </>
  );
}

const styles = StyleSheet.create({
  card: { ...CARD_LOOK, overflow: 'hidden', marginBottom: THEME.spacing.sm },
  fills: { flexGrow: 1 },
  main: { padding: THEME.spacing.md },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  title: { ...opsStyles.title, flex: 1, minWidth: 0, lineHeight: 21 },
  caption: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary, marginTop: 2 },
  right: { maxWidth: '60%' },
  amount: {
    ...opsStyles.title,
    lineHeight: 21,
    maxWidth: '50%',
    textAlign: 'right',
    fontVariant: ['tabular-nums'],
  },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 8,
    marginTop: -4,
    paddingHorizontal: THEME.spacing.md,
    paddingBottom: THEME.spacing.md,
  },
});
