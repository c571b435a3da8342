import { Pressable, StyleSheet, Text, View } from 'react-native';
import { faceStyles } from '../face';
import { THEME } from '../theme';

interface ChipProps {
  label: string;
  /** In place of the label, for a screen reader. */
  spokenLabel?: string;
  /** A second, lighter line. */
  detail?: string;
  active?: boolean;
  /** Cuts off a long label, for a row in which every chip has to stay in reach. */
  oneLine?: boolean;
  /** One of several of which one is chosen, in a view with the role "radiogroup". */
  radio?: boolean;
  /** Shares its row evenly with its neighbours, however narrow that makes it. */
  fills?: boolean;
  onPress: () => void;
  disabled?: boolean;
}

export function Chip({
  label,
  spokenLabel,
  detail,
  active = false,
  oneLine = false,
  radio = false,
  fills = false,
  onPress,
  disabled = false,
}: ChipProps) {
  // A browser knows no selected buttons, only pressed ones.
  const buttonState = { 'aria-pressed': active, 'aria-selected': active };
  return (
    <Pressable
      {...(radio ? { 'aria-checked': active } : buttonState)}
      role={radio ? 'radio' : 'button'}
      aria-label={spokenLabel ?? (oneLine ? [label, detail].filter(Boolean).join(', ') : undefined)}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        faceStyles.frame,
        styles.chip,
        oneLine && styles.oneLine,
        fills && styles.fills,
        active && pressed && styles.activePressed,
        disabled && styles.disabled,
      ]}
    >
      {({ pressed }) => (
        <>
          <View style={[faceStyles.face, styles.face, pressed && styles.pressed, active && styles.active]} />
          <Text numberOfLines={oneLine ? 1 : undefined} style={[styles.label, active && styles.activeLabel]}>
            {label}
          </Text>
          {!!detail && (
            <Text numberOfLines={1} style={[styles.detail, active && styles.activeLabel]}>
              {detail}
            </Text>
          )}
        </>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    minWidth: 48,
    maxWidth: '100%',
    alignItems: 'center',
    paddingHorizontal: 14,
  },
  face: {
    borderRadius: THEME.borderRadius.md,
    borderColor: THEME.colors.border,
    backgroundColor: THEME.colors.surface,
  },
  oneLine: { maxWidth: 300 },
  fills: { flex: 1, minWidth: 0, paddingHorizontal: 0 },
  pressed: { backgroundColor: THEME.colors.border },
  active: { backgroundColor: THEME.colors.primary, borderColor: THEME.colors.primary },
  activePressed: { opacity: 0.8 },
  disabled: { opacity: 0.4 },
  label: { fontSize: 13, fontWeight: '700', color: THEME.colors.textSecondary },
  detail: { fontSize: 12, lineHeight: 16, color: THEME.colors.textSecondary },
  activeLabel: { color: THEME.colors.textInverse },
});
