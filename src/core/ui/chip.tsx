import { Pressable, StyleSheet, Text } from 'react-native';
import { THEME } from './theme';

interface ChipProps {
  label: string;
  active?: boolean;
  onPress: () => void;
  disabled?: boolean;
}

export function Chip({ label, active = false, onPress, disabled = false }: ChipProps) {
  // A browser knows no selected buttons, only pressed ones.
  const browserState = { 'aria-pressed': active };
  return (
    <Pressable
      {...browserState}
      role="button"
      aria-selected={active}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={[styles.chip, active && styles.active, disabled && styles.disabled]}
    >
      <Text style={[styles.label, active && styles.activeLabel]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    minHeight: 44,
    minWidth: 44,
    maxWidth: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: 8,
    paddingHorizontal: 14,
    borderRadius: THEME.borderRadius.md,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    backgroundColor: THEME.colors.surface,
  },
  active: { backgroundColor: THEME.colors.primary, borderColor: THEME.colors.primary },
  disabled: { opacity: 0.4 },
  label: { fontSize: 13, fontWeight: '700', color: THEME.colors.textSecondary },
  activeLabel: { color: THEME.colors.textInverse },
});
