import { StyleSheet, Text, View } from 'react-native';
import { useTextGrowth } from '../text-growth';
import { THEME } from '../theme';
import { TONE_COLORS, type Tone } from '../tones';

interface PillProps {
  text: string;
  tone?: Tone;
  /** To be read at arm's length. */
  large?: boolean;
}

export function Pill({ text, tone = 'neutral', large = false }: PillProps) {
  const colors = TONE_COLORS[tone];
  const maxFontSizeMultiplier = useTextGrowth();
  return (
    <View style={styles.line}>
      <View style={[styles.pill, { backgroundColor: colors.background, borderColor: colors.border }]}>
        <Text
          maxFontSizeMultiplier={maxFontSizeMultiplier}
          style={[styles.text, large && styles.large, { color: colors.text }]}
        >
          {text}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // Keeps the pill as narrow as its text in a column, and centred with its neighbours in a row.
  line: { flexDirection: 'row', maxWidth: '100%' },
  pill: {
    flexShrink: 1,
    paddingVertical: 3,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: THEME.borderRadius.full,
  },
  // Without a line height, a ₹ from another font makes its pill taller than its neighbours.
  text: { fontSize: 11, lineHeight: 14, fontWeight: '700' },
  large: { fontSize: 14, lineHeight: 20 },
});
