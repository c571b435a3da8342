import { StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';

interface CaptionRowProps {
  text: string;
  /** Explains what stands at the right end of the card's head. */
  right?: string | null;
}

/** The second line of a list's card. */
export function CaptionRow({ text, right }: CaptionRowProps) {
  return (
    <View style={styles.row}>
      <Text style={[styles.text, styles.left]}>{text}</Text>
      {!!right && <Text style={styles.text}>{right}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, marginTop: 2 },
  text: {
    fontSize: 13,
    lineHeight: 18,
    color: THEME.colors.textSecondary,
    fontVariant: ['tabular-nums'],
  },
  left: { flex: 1, minWidth: 0 },
});
