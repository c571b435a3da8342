/*
 * Draws a labelled box to tick, and the bare mark for rows that handle their own presses. Neither
 * keeps state: a press hands the opposite value to the caller, and the tick changes once the
 * caller passes the new checked back.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';

interface CheckBoxProps {
  label: string;
  checked: boolean;
  disabled?: boolean;
  /**
   * Gets the wanted value, not an event: a press on a ticked box passes false.
   */
  onChange: (checked: boolean) => void;
}

/** Something that the user has to confirm. */
export function CheckBox({ label, checked, disabled = false, onChange }: CheckBoxProps) {
  return (
    <Pressable
      role="checkbox"
      aria-label={label}
      aria-checked={checked}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={() => onChange(!checked)}
      style={({ pressed }) => [styles.row, checked && styles.rowChecked, pressed && styles.pressed]}
    >
      <CheckMark checked={checked} />
      <Text style={styles.label}>{label}</Text>
    </Pressable>
  );
}

/**
 * Only a picture, so the pressable around it must tell a screen reader the state. The tick is
 * hidden from readers, and its font scaling is held at 1 so that it still fits the 22-point box
 * when the user enlarges text.
 */
export function CheckMark({ checked }: { checked: boolean }) {
  return (
    <View style={[styles.box, checked && styles.checked]}>
      {checked && (
        <Text aria-hidden maxFontSizeMultiplier={1} style={styles.tick}>
          ✓
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    marginTop: 12,
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    borderWidth: 1.5,
    borderColor: THEME.colors.borderDark,
  },
  rowChecked: { borderColor: THEME.colors.accent },
  pressed: { opacity: 0.6 },
  label: { flex: 1, fontSize: 15, lineHeight: 21, fontWeight: '600', color: THEME.colors.text },
  box: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    borderWidth: 2,
    borderColor: THEME.colors.textLight,
    backgroundColor: THEME.colors.surface,
  },
  checked: { borderColor: THEME.colors.accent, backgroundColor: THEME.colors.accent },
  tick: { fontSize: 14, lineHeight: 17, fontWeight: '800', color: THEME.colors.textInverse },
});
