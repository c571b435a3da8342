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

type ButtonVariant = 'primary' | 'accent' | 'secondary' | 'outline' | 'danger' | 'dangerOutline';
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
        ...(size === 'sm' ? [faceStyles.frame, styles.sm] : [styles.drawn, styles[size], styles[variant]]),
        pressed && styles.pressed,
        inactive && styles.inactive,
        style,
      ]}
    >
      {size === 'sm' && <View style={[faceStyles.face, styles.drawn, styles[variant], drawnOf(style)]} />}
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

/** What a caller's style says of how a small button is drawn. */
function drawnOf(style: StyleProp<ViewStyle>): ViewStyle {
  const { borderColor, borderRadius, backgroundColor } = StyleSheet.flatten(style) ?? {};
  return {
    ...(borderColor !== undefined && { borderColor }),
    ...(borderRadius !== undefined && { borderRadius }),
    ...(backgroundColor !== undefined && { backgroundColor }),
  };
}

const TEXT_COLORS: Partial<Record<ButtonVariant, string>> = {
  outline: colors.primary,
  secondary: colors.text,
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
  sm: { paddingHorizontal: 13 },
  md: { paddingVertical: 14, paddingHorizontal: 18 },
  lg: { paddingVertical: 18, paddingHorizontal: 24 },
  primary: { backgroundColor: colors.primary, borderColor: colors.primary },
  accent: { backgroundColor: colors.accent, borderColor: colors.accent },
  secondary: { backgroundColor: colors.surfaceSubtle, borderColor: colors.border },
  outline: { backgroundColor: 'transparent', borderColor: colors.primary },
  danger: { backgroundColor: colors.danger, borderColor: colors.danger },
  dangerOutline: { backgroundColor: 'transparent', borderColor: TONE_COLORS.danger.border },
  pressed: { opacity: 0.8 },
  inactive: { opacity: 0.6 },
  title: { fontSize: 14, lineHeight: 20, fontWeight: '700', textAlign: 'center' },
  hidden: { opacity: 0 },
  spinner: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
