import {
  ActivityIndicator,
  Pressable,
  StyleSheet,
  Text,
  View,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { faceStyles } from './face';
import { useTextGrowth } from './text-growth';
import { THEME } from './theme';
import { TONE_COLORS } from './tones';

const { colors } = THEME;

type ButtonVariant = 'primary' | 'accent' | 'secondary' | 'outline' | 'danger' | 'dangerOutline' | 'plain';
type ButtonSize = 'sm' | 'md' | 'lg';

interface ButtonProps {
  title: string;
  onPress: () => void;
  variant?: ButtonVariant;
  size?: ButtonSize;
  /** Shows a spinner and ignores presses. */
  loading?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  accessibilityLabel?: string;
}

export function Button({
  title,
  onPress,
  variant = 'primary',
  size = 'md',
  loading = false,
  disabled = false,
  style,
  textStyle,
  accessibilityLabel = title,
}: ButtonProps) {
  const color = TEXT_COLORS[variant] ?? colors.textInverse;
  const inactive = disabled || loading;
  const maxFontSizeMultiplier = useTextGrowth();
  const drawn = [styles.drawn, styles[variant] ?? styles.primary];
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      aria-busy={loading}
      aria-disabled={inactive}
      disabled={inactive}
      onPress={() => onPress()}
      style={({ pressed }) => [
        styles.button,
        size === 'sm' ? [faceStyles.frame, styles.sm] : [drawn, styles[size] ?? styles.md],
        pressed && styles.pressed,
        inactive && styles.inactive,
        style,
      ]}
    >
      {size === 'sm' && <View style={[faceStyles.face, drawn, variant === 'outline' && styles.light]} />}
      {/* The hidden title keeps the button's width, and so its neighbours in their places. */}
      <Text
        aria-hidden={loading}
        maxFontSizeMultiplier={maxFontSizeMultiplier}
        style={[styles.title, { color }, textStyle, loading && styles.hidden]}
      >
        {title}
      </Text>
      {loading && (
        <View style={styles.spinner}>
          <ActivityIndicator size="small" color={color} />
        </View>
      )}
    </Pressable>
  );
}

const TEXT_COLORS: Partial<Record<ButtonVariant, string>> = {
  outline: colors.primary,
  secondary: colors.text,
  plain: colors.accentHover,
  dangerOutline: TONE_COLORS.danger.text,
};

const styles = StyleSheet.create({
  button: {
    minHeight: 48,
    maxWidth: '100%',
    alignItems: 'center',
    justifyContent: 'center',
  },
  drawn: { borderRadius: THEME.borderRadius.md, borderWidth: 1 },
  sm: { minWidth: 48, paddingHorizontal: 13 },
  md: { paddingVertical: 14, paddingHorizontal: 18 },
  lg: { paddingVertical: 18, paddingHorizontal: 24 },
  primary: { backgroundColor: colors.primary, borderColor: colors.primary },
  accent: { backgroundColor: colors.accent, borderColor: colors.accent },
  secondary: { backgroundColor: colors.surfaceSubtle, borderColor: colors.border },
  outline: { backgroundColor: 'transparent', borderColor: colors.primary },
  danger: { backgroundColor: colors.danger, borderColor: colors.danger },
  dangerOutline: { backgroundColor: 'transparent', borderColor: TONE_COLORS.danger.border },
  /** Small beside the texts of a card, where a frame would be too much. */
  plain: { backgroundColor: 'transparent', borderColor: 'transparent' },
  light: { borderColor: colors.borderDark },
  pressed: { opacity: 0.8 },
  inactive: { opacity: 0.6 },
  title: { fontSize: 14, lineHeight: 20, fontWeight: '700', textAlign: 'center' },
  hidden: { opacity: 0 },
  spinner: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
