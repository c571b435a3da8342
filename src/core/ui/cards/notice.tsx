import { StyleSheet, Text, View } from 'react-native';
import { Button } from '../button';
import { THEME } from '../theme';
import { TONE_COLORS, type Tone } from '../tones';

/** An action of so few letters stands beside the text. */
const SHORT = 10;

interface NoticeProps {
  title: string;
  message?: string | null;
  tone?: Tone;
  actionLabel?: string;
  onAction?: () => void;
}

export function Notice({ title, message, tone = 'neutral', actionLabel, onAction }: NoticeProps) {
  const { background, border, text } = TONE_COLORS[tone];
  const isBeside = !!actionLabel && actionLabel.length <= SHORT;
  return (
    <View
      style={[styles.box, { backgroundColor: background, borderColor: border }, isBeside && styles.besideBox]}
    >
      <View accessible role="alert" aria-live="polite" style={isBeside && styles.texts}>
        <Text style={[styles.title, { color: text }]}>{title}</Text>
        {!!message && <Text style={styles.message}>{message}</Text>}
      </View>
      {!!actionLabel && onAction && (
        <Button
          title={actionLabel}
          onPress={onAction}
          variant="secondary"
          size="sm"
          style={isBeside ? styles.beside : styles.action}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    borderWidth: 1,
    marginBottom: THEME.spacing.md,
  },
  title: { fontSize: 14, lineHeight: 20, fontWeight: '700' },
  message: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary, marginTop: 2 },
  // The button brings its own height.
  besideBox: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 8 },
  texts: { flex: 1, minWidth: 0 },
  beside: { flexShrink: 0 },
  action: { alignSelf: 'flex-start', marginTop: 10 },
});
