/*
 * Draws one pressable row that acts as a radio button or a checkbox. It keeps no state: the parent
 * passes in whether it is chosen and decides what a press changes. Title, detail and warning stand
 * below each other and are also joined into the name that screen readers announce.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { RadioMark } from '@/core/ui/fields/choice-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

interface ChoiceRowProps {
  /** One of several, in a view with the role "radiogroup"; else any number of them. */
  radio?: boolean;
  chosen: boolean;
  title: string;
  /**
   * An empty string counts as absent, like null; the double negation keeps it from being rendered
   * as bare text inside a View, which React Native rejects.
   */
  detail?: string | null;
  /** What to know before choosing it. */
  warning?: string | null;
  disabled: boolean;
  /**
   * Also called when the row is already chosen, so the parent has to cope with a repeated choice.
   */
  onPress: () => void;
}

/** A hotel, an organization or an owner to choose. */
export function ChoiceRow({
  radio = false,
  chosen,
  title,
  detail,
  warning,
  disabled,
  onPress,
}: ChoiceRowProps) {
  // Missing parts drop out of the spoken name: “Lakeside” without a detail but with the warning
  // “Suspended” becomes “Lakeside, Suspended”.
  return (
    <Pressable
      role={radio ? 'radio' : 'checkbox'}
      aria-checked={chosen}
      aria-label={[title, detail, warning].filter(Boolean).join(', ')}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.row, chosen && styles.chosen, (pressed || disabled) && styles.faded]}
    >
      {radio ? <RadioMark chosen={chosen} /> : <Text style={styles.box}>{chosen ? '☑' : '☐'}</Text>}
      <View style={styles.texts}>
        <Text style={opsStyles.title}>{title}</Text>
        {!!detail && <Text style={styles.detail}>{detail}</Text>}
        {!!warning && <Text style={[styles.detail, styles.warning]}>{warning}</Text>}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingVertical: 10,
    paddingHorizontal: 12,
    marginBottom: 6,
    borderWidth: 1.5,
    borderColor: THEME.colors.border,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surface,
  },
  chosen: { borderColor: THEME.colors.accent, backgroundColor: TONE_COLORS.accent.background },
  faded: { opacity: 0.6 },
  box: { width: 20, fontSize: 20, lineHeight: 24, textAlign: 'center', color: THEME.colors.text },
  texts: { flex: 1 },
  detail: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary, marginTop: 2 },
  warning: { color: TONE_COLORS.warning.text },
});
