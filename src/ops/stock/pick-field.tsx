import { Pressable, StyleSheet, Text } from 'react-native';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';

interface PickFieldProps {
  label: string;
  value: string | null | undefined;
  placeholder: string;
  /** Opens a picker. */
  onPress: () => void;
  disabled?: boolean;
}

/** Looks like a text field, for a value that is picked. A `Field` around it shows a label. */
export function PickField({ label, value, placeholder, onPress, disabled = false }: PickFieldProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-valuetext={value || placeholder}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [opsStyles.input, styles.box, (pressed || disabled) && styles.subtle]}
    >
      <Text style={[styles.value, !value && styles.placeholder]}>{value || placeholder}</Text>
      <Text aria-hidden style={styles.arrow}>
        ▾
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  subtle: { backgroundColor: THEME.colors.surfaceSubtle },
  value: { flexShrink: 1, fontSize: 15, color: THEME.colors.text },
  placeholder: { color: THEME.colors.textLight },
  arrow: { fontSize: 15, color: THEME.colors.textSecondary },
});
