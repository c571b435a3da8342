import { StyleSheet, Text, View } from 'react-native';
import { THEME } from '../theme';

const { colors } = THEME;

const neutral = { background: colors.surfaceSubtle, border: colors.border, text: colors.textMuted };

const VARIANTS = new Map<string, typeof neutral | Record<keyof typeof neutral, string>>([
  ['success', { background: colors.successBg, border: '#A7F3D0', text: colors.success }],
  ['warning', { background: colors.warningBg, border: '#FDE68A', text: colors.warning }],
  ['danger', { background: colors.dangerBg, border: '#FECACA', text: colors.danger }],
  ['info', { background: colors.infoBg, border: '#BFDBFE', text: colors.info }],
  ['gold', { background: '#FEF3C7', border: '#FCD34D', text: colors.gold }],
]);

interface BadgeProps {
  /** May be a status as the platform writes it: "pending_approval". */
  label: string;
  /** "success", "warning", "danger", "info" or "gold"; everything else is neutral. */
  variant?: string;
  size?: 'small' | 'medium' | 'large';
}

export function Badge({ label, variant = 'neutral', size = 'small' }: BadgeProps) {
  const { background, border, text } = VARIANTS.get(variant) ?? neutral;
  return (
    <View style={styles.line}>
      <View style={[styles.pill, styles[size], { backgroundColor: background, borderColor: border }]}>
        <Text style={[styles.text, size === 'medium' && styles.mediumText, { color: text }]}>
          {label.replaceAll('_', ' ')}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // Keeps the pill as narrow as its text in a column, and centred with its neighbours in a row.
  line: { flexDirection: 'row', maxWidth: '100%' },
  pill: { flexShrink: 1, borderWidth: 1, borderRadius: THEME.borderRadius.full },
  small: { paddingVertical: 3, paddingHorizontal: 8 },
  medium: { paddingVertical: 4, paddingHorizontal: 10 },
  large: { paddingVertical: 6, paddingHorizontal: 12 },
  text: { fontSize: 11, lineHeight: 14, fontWeight: '700', textTransform: 'capitalize' },
  mediumText: { fontSize: 12, lineHeight: 16 },
});
