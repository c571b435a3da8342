import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Reading } from '@/core/query/reading';
import { COLUMN } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

/** Says that the menu could not be read again, without moving a dish or hiding the menu. */
export function RefreshStrip({ query }: { query: Reading<unknown> }) {
  if (!query.isError || query.isFetching) return null;
  return (
    <View style={styles.place}>
      <View style={styles.strip}>
        <Text role="alert" accessibilityLiveRegion="polite" style={styles.text}>
          Could not refresh the menu
        </Text>
        <Pressable role="button" onPress={() => void query.refetch()} style={styles.button}>
          <Text style={styles.action}>Try again</Text>
        </Pressable>
      </View>
    </View>
  );
}

const { background, border, text } = TONE_COLORS.warning;

const styles = StyleSheet.create({
  place: { ...COLUMN, paddingHorizontal: 12 },
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: THEME.spacing.md,
    borderWidth: 1,
    borderColor: border,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: background,
  },
  text: { flex: 1, fontSize: 14, lineHeight: 20, color: text },
  button: { minHeight: 48, justifyContent: 'center', paddingHorizontal: THEME.spacing.md },
  action: { fontSize: 14, fontWeight: '700', color: text },
});
