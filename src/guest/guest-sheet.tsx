import type { ReactNode } from 'react';
import { Modal, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { heading } from '@/core/ui/heading';
import { SlidingPanel } from '@/core/ui/sheet';
import { THEME } from '@/core/ui/theme';
import { panelAnimation } from '@/core/ui/reduced-motion';

interface GuestSheetProps {
  visible: boolean;
  title: string;
  subtitle?: string;
  onClose: () => void;
  footer?: ReactNode;
  children: ReactNode;
}

/** Unlike the operations' `Sheet`, a touch beside it does not close it: the guest is choosing something. */
export function GuestSheet({ visible, title, subtitle, onClose, footer, children }: GuestSheetProps) {
  return (
    <Modal transparent visible={visible} animationType={panelAnimation()} onRequestClose={onClose}>
      <View style={styles.backdrop}>
        <SlidingPanel>
          <View style={styles.head}>
            <View style={styles.titles}>
              <Text {...heading(2)} style={THEME.typography.h2}>
                {title}
              </Text>
              {!!subtitle && <Text style={THEME.typography.caption}>{subtitle}</Text>}
            </View>
            <Pressable
              role="button"
              aria-label="Close"
              onPress={onClose}
              style={({ pressed }) => [styles.close, pressed && styles.pressed]}
            >
              <Text style={styles.cross}>✕</Text>
            </Pressable>
          </View>
          <ScrollView
            style={styles.scroller}
            contentContainerStyle={styles.body}
            keyboardShouldPersistTaps="handled"
          >
            {children}
          </ScrollView>
          {!!footer && <View style={styles.footer}>{footer}</View>}
        </SlidingPanel>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, justifyContent: 'flex-end', backgroundColor: 'rgba(0, 0, 0, 0.55)' },
  head: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: THEME.spacing.md,
    padding: THEME.spacing.md,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  titles: { flex: 1, minHeight: 44, justifyContent: 'center', gap: 2 },
  close: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THEME.borderRadius.full,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  pressed: { backgroundColor: THEME.colors.border },
  cross: { fontSize: 16, fontWeight: '600', color: THEME.colors.text },
  scroller: { flexGrow: 0, flexShrink: 1 },
  body: { padding: THEME.spacing.md, gap: THEME.spacing.md },
  footer: {
    flexDirection: 'row',
    gap: THEME.spacing.sm,
    padding: THEME.spacing.md,
    borderTopWidth: 1,
    borderTopColor: THEME.colors.border,
  },
});
