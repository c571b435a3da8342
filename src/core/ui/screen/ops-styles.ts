import { StyleSheet } from 'react-native';
import { CARD_LOOK } from '../cards/card';
import { THEME } from '../theme';

const { colors, spacing, borderRadius } = THEME;

export const opsStyles = StyleSheet.create({
  card: {
    ...CARD_LOOK,
    padding: spacing.md,
    marginBottom: spacing.sm,
  },
  /** For a card that ends with a field, which brings its own room below. */
  fields: { ...CARD_LOOK, padding: spacing.md, paddingBottom: 4, marginBottom: spacing.sm },
  title: { fontSize: 15, fontWeight: '700', color: colors.text },
  /** What has to be read, where the caption is too small and too pale. */
  line: { fontSize: 15, lineHeight: 21, color: colors.text, marginTop: 6 },
  caption: { fontSize: 12, color: colors.textMuted, marginTop: 2 },
  label: {
    fontSize: 12,
    fontWeight: '700',
    color: colors.textSecondary,
    textTransform: 'uppercase',
    letterSpacing: 0.5,
    marginBottom: 4,
  },
  input: {
    minHeight: 48,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: borderRadius.md,
    paddingVertical: 10,
    paddingHorizontal: 12,
    fontSize: 15,
    color: colors.text,
    backgroundColor: colors.surface,
  },
  wrap: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginTop: 6 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 10 },
});
