import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';

interface SummaryCardProps {
  title: string;
  lines: (string | null | undefined)[];
  /** Stand below one another, beside the title and the lines. */
  right: ReactNode;
  foot?: ReactNode;
  onPress: () => void;
}

/** A record of the platform in few words, with how it stands at the right. */
export function SummaryCard({ title, lines, right, foot, onPress }: SummaryCardProps) {
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View style={styles.row}>
        <View style={styles.texts}>
          <Text style={styles.title}>{title}</Text>
          {lines.map((line) => !!line && <SummaryLine key={line}>{line}</SummaryLine>)}
        </View>
        <View style={styles.right}>{right}</View>
      </View>
      {!!foot && <View style={styles.foot}>{foot}</View>}
    </Pressable>
  );
}

export const SummaryLine = ({ children }: { children: ReactNode }) => (
  <Text style={styles.line}>{children}</Text>
);

/** What pressing the card leads to. */
export const SummaryStep = ({ children }: { children: string }) => (
  <Text style={styles.step}>{children}</Text>
);

const styles = StyleSheet.create({
  card: { ...CARD_LOOK, gap: 8, padding: THEME.spacing.md, marginBottom: THEME.spacing.sm },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  title: { ...opsStyles.title, lineHeight: 21 },
  line: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  right: { maxWidth: '50%', alignItems: 'flex-end', gap: 4 },
  foot: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 12 },
  step: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: THEME.colors.accentHover },
});
