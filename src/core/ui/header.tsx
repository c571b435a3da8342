import { useRouter } from 'expo-router';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { backOrHome } from '@/core/navigation/back';
import { THEME } from './theme';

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
        <Text role="heading" numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {!!subtitle && (
          <Text numberOfLines={2} style={THEME.typography.caption}>
            {subtitle}
          </Text>
        )}
      </View>
      {rightAction}
    </View>
  );
}

function BackButton({ onBack }: Pick<HeaderProps, 'onBack'>) {
  const router = useRouter();
  return (
    <Pressable
      role="button"
      aria-label="Back"
      onPress={onBack ?? (() => backOrHome(router))}
      style={({ pressed }) => [styles.back, pressed && styles.pressed]}
    >
      <Text style={styles.arrow}>←</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: THEME.spacing.sm,
    minHeight: 60,
    paddingVertical: THEME.spacing.sm,
    paddingHorizontal: THEME.spacing.md,
    backgroundColor: THEME.colors.surface,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  back: {
    minWidth: 44,
    minHeight: 44,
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
