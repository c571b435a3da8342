import { StyleSheet, Text, TextInput, View, type TextInputProps } from 'react-native';
import { named } from '@/core/ui/fields/input-kinds';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { typedPriceText, type Night } from '../calendar-edit-rules';
import { useTyped, type CalendarEdits } from './calendar-edits';

/** Of a value's line, so that room can be kept for those that are drawn later. */
export const LINE_HEIGHT = 48;

const RATE_TONES = {
  /** Set for this very date. */
  own: { color: '#4338CA', borderColor: '#A5B4FC', backgroundColor: '#EEF2FF' },
  /** Follows from another price. */
  derived: { color: THEME.colors.textSecondary },
  missing: { borderColor: TONE_COLORS.warning.border, backgroundColor: TONE_COLORS.warning.background },
} as const;

interface DayInputProps extends Pick<TextInputProps, 'placeholder' | 'keyboardType' | 'editable'> {
  edits: CalendarEdits;
  night: Night;
  /** The edit's key. */
  field: string;
  /** In front of the input; without one only the placeholder tells what it is for. */
  label?: string;
  spokenLabel: string;
  /** What the platform has, in the currency that is shown. */
  stored?: string;
  /** The currency that a price is shown and typed in; a count has none. */
  currency?: string;
  tone?: keyof typeof RATE_TONES;
  strong?: boolean;
}

/** One value of one night. A key press draws no more than this. */
export function DayInput({
  edits,
  night,
  field,
  label,
  spokenLabel,
  stored = '',
  currency,
  tone,
  strong = false,
  ...input
}: DayInputProps) {
  const { roomId } = night.room;
  const { date } = night.day;
  const typed = useTyped(edits, roomId, date, field);
  const shown = typed && currency ? typedPriceText(typed, currency) : typed?.text;
  return (
    <View style={styles.line}>
      {label !== undefined && (
        <Text numberOfLines={3} maxFontSizeMultiplier={1.2} style={styles.label}>
          {label}
        </Text>
      )}
      <TextInput
        {...input}
        {...named(spokenLabel)}
        value={shown ?? stored}
        onChangeText={(text) => edits.type(night, field, { text, currency: currency ?? '' })}
        selectTextOnFocus
        maxFontSizeMultiplier={1.2}
        placeholderTextColor={THEME.colors.textSecondary}
        style={[
          styles.input,
          strong && styles.strong,
          tone && RATE_TONES[tone],
          typed && !typed.isSaved && styles.unsaved,
          input.editable === false && styles.readOnly,
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 6, height: LINE_HEIGHT },
  label: {
    flex: 1,
    minWidth: 0,
    fontSize: 11,
    lineHeight: 14,
    fontWeight: '700',
    textTransform: 'uppercase',
    color: THEME.colors.textSecondary,
  },
  input: {
    flex: 1,
    minWidth: 0,
    height: 44,
    paddingVertical: 0,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderColor: THEME.colors.borderDark,
    borderRadius: THEME.borderRadius.sm,
    fontSize: 15,
    textAlign: 'right',
    fontVariant: ['tabular-nums'],
    color: THEME.colors.text,
    backgroundColor: THEME.colors.surface,
  },
  strong: { fontSize: 16, fontWeight: '700' },
  unsaved: { borderWidth: 2, borderColor: THEME.colors.accent },
  readOnly: { borderColor: 'transparent', backgroundColor: 'transparent' },
});
