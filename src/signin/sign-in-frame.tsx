import { useRouter } from 'expo-router';
import { useEffect, useRef, type ReactNode } from 'react';
import { Image, ScrollView, StyleSheet, Text, View } from 'react-native';
import { backOrHome } from '@/core/navigation/back';
import { AboveKeyboard } from '@/core/ui/screen/above-keyboard';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { Banner } from './banner';
import { TextLink } from './text-link';

interface SignInFrameProps {
  backLabel: string;
  /** Instead of going back one screen, or home when there is none. */
  onBack?: () => void;
  title: string;
  subtitle: ReactNode;
  notice?: string | null;
  error?: string | null;
  /** Stands at the foot of the screen when there is room. */
  footer?: ReactNode;
  children: ReactNode;
}

export function SignInFrame({
  backLabel,
  onBack,
  title,
  subtitle,
  notice,
  error,
  footer,
  children,
}: SignInFrameProps) {
  const router = useRouter();
  const scroller = useRef<ScrollView>(null);

  // The button that failed can be far below the message.
  useEffect(() => {
    if (error) scroller.current?.scrollTo({ y: 0 });
  }, [error]);

  return (
    <AboveKeyboard>
      <ScrollView ref={scroller} keyboardShouldPersistTaps="handled" contentContainerStyle={styles.body}>
        <View style={styles.top}>
          <TextLink title={backLabel} onPress={onBack ?? (() => backOrHome(router))} />
          <Image source={require('../../assets/icon.png')} accessible={false} style={styles.mark} />
        </View>
        <View style={styles.head}>
          <Text {...heading(1)} style={THEME.typography.title}>
            {title}
          </Text>
          <Text style={styles.subtitle}>{subtitle}</Text>
        </View>
        {!!notice && <Banner tone="accent" text={notice} />}
        {!!error && <Banner tone="danger" text={error} />}
        {children}
        {footer && <View style={styles.footer}>{footer}</View>}
      </ScrollView>
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  body: {
    flexGrow: 1,
    width: '100%',
    maxWidth: 480,
    alignSelf: 'center',
    paddingHorizontal: THEME.spacing.lg,
    paddingBottom: THEME.spacing.md,
  },
  top: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: THEME.spacing.md,
  },
  head: { gap: THEME.spacing.sm, marginTop: THEME.spacing.md, marginBottom: THEME.spacing.lg },
  mark: { width: 40, height: 40, borderRadius: 11 },
  subtitle: { fontSize: 15, lineHeight: 22, color: THEME.colors.textSecondary },
  footer: { marginTop: 'auto' },
});
