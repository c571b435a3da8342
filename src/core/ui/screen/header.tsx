import { useRouter } from 'expo-router';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { backOrAreaHome } from '@/core/navigation/back';
import { mayLeave } from '@/core/navigation/use-stay-while';
import { TextGrowth } from '../text-growth';
import { THEME } from '../theme';
import { heading } from './heading';

/** A bar can't grow with the text: beyond this its title would be cut to a few letters. */
const GROWTH = 1.3;

interface HeaderProps {
  title: string;
  subtitle?: string | null;
  showBack?: boolean;
  /** Instead of going back one screen. */
  onBack?: () => void;
  rightAction?: ReactNode;
}

export function Header({ title, subtitle, showBack = false, onBack, rightAction }: HeaderProps) {
  return (
    <View style={styles.bar}>
      {showBack && <BackButton onBack={onBack} />}
      <View style={styles.titles}>
        <Text {...heading(1)} numberOfLines={2} maxFontSizeMultiplier={GROWTH} style={styles.title}>
          {title}
        </Text>
        {!!subtitle && (
          <Text numberOfLines={2} maxFontSizeMultiplier={GROWTH} style={THEME.typography.caption}>
            {subtitle}
          </Text>
        )}
      </View>
      {!!rightAction && <TextGrowth value={GROWTH}>{rightAction}</TextGrowth>}
    </View>
  );
}

function BackButton({ onBack }: Pick<HeaderProps, 'onBack'>) {
  const router = useRouter();
  const goBack = onBack ?? (() => backOrAreaHome(router));
  return (
    <Pressable
      role="button"
      aria-label="Back"
      onPress={() => mayLeave() && goBack()}
      style={({ pressed }) => [styles.back, pressed && styles.pressed]}
    >
      <Text maxFontSizeMultiplier={GROWTH} style={styles.arrow}>
        ←
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: THEME.spacing.sm,
    // As with a button to go back.
    minHeight: 65,
    paddingVertical: THEME.spacing.sm,
    paddingHorizontal: THEME.spacing.md,
    backgroundColor: THEME.colors.surface,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  back: {
    minWidth: 48,
    minHeight: 48,
    // The arrow lines up with the body below, its touch area reaches further out.
    marginLeft: -12,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THEME.borderRadius.full,
  },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  arrow: { fontSize: 22, lineHeight: 28, fontWeight: '600', color: THEME.colors.primary },
  titles: { flex: 1 },
  title: THEME.typography.h2,
});
