import type { ReactNode, Ref } from 'react';
import { RefreshControl, ScrollView, StyleSheet, View } from 'react-native';
import { AboveKeyboard } from './above-keyboard';
import { Header } from './header';
import { THEME } from './theme';

interface OpsScreenProps {
  title: string;
  subtitle?: string | null;
  showBack?: boolean;
  rightAction?: ReactNode;
  /** False for a screen that holds its own list. */
  scroll?: boolean;
  onRefresh?: () => void;
  refreshing?: boolean;
  /** To scroll the body, for instance up to a list's next page. */
  scrollRef?: Ref<ScrollView>;
  footer?: ReactNode;
  children?: ReactNode;
}

export function OpsScreen({
  title,
  subtitle,
  showBack = true,
  rightAction,
  scroll = true,
  onRefresh,
  refreshing = false,
  scrollRef,
  footer,
  children,
}: OpsScreenProps) {
  return (
    <AboveKeyboard>
      <Header title={title} subtitle={subtitle} showBack={showBack} rightAction={rightAction} />
      {scroll ? (
        <ScrollView
          ref={scrollRef}
          style={styles.fill}
          contentContainerStyle={styles.body}
          keyboardShouldPersistTaps="handled"
          refreshControl={
            onRefresh && (
              <RefreshControl
                refreshing={refreshing}
                onRefresh={onRefresh}
                colors={[THEME.colors.primary]}
                tintColor={THEME.colors.primary}
              />
            )
          }
        >
          {children}
        </ScrollView>
      ) : (
        <View style={[styles.fill, styles.body]}>{children}</View>
      )}
      {!!footer && <View style={styles.footer}>{footer}</View>}
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  body: { padding: THEME.spacing.md, paddingBottom: THEME.spacing.xxl },
  footer: {
    paddingVertical: 8,
    paddingHorizontal: THEME.spacing.md,
    backgroundColor: THEME.colors.surface,
    borderTopWidth: 1,
    borderTopColor: THEME.colors.border,
  },
});
