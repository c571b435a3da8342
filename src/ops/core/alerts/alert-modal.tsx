import { useIsFocused } from 'expo-router';
import type { ReactNode } from 'react';
import { Modal, ScrollView, StyleSheet, Text, View } from 'react-native';
import { usePanelAnimation } from '@/core/ui/reduced-motion';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';

interface AlertModalProps {
  /** Stays open for a moment without a card, so that the second of two quick taps hits nothing beneath. */
  isOpen: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** Lies over whatever the user is doing in the operations area. */
export function AlertModal({ isOpen, onClose, children }: AlertModalProps) {
  // Whatever was opened over the whole area may hold another copy of it, with alerts of its own.
  const isInFront = useIsFocused();
  return (
    <Modal
      transparent
      visible={isOpen && isInFront}
      animationType={usePanelAnimation(isOpen && isInFront)}
      onRequestClose={onClose}
    >
      {!!children && <View style={styles.backdrop}>{children}</View>}
    </Modal>
  );
}

interface AlertCardProps {
  title: string;
  /** Always in sight, however much there is to read. */
  actions: ReactNode;
  children: ReactNode;
}

export function AlertCard({ title, actions, children }: AlertCardProps) {
  return (
    <View role="alert" aria-live="assertive" style={styles.card}>
      <Text {...heading(2)} style={styles.title}>
        {title}
      </Text>
      <ScrollView style={styles.scroller}>{children}</ScrollView>
      {actions}
    </View>
  );
}

const { colors, spacing, borderRadius, typography, shadows } = THEME;

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing.md,
    backgroundColor: 'rgba(15, 23, 42, 0.55)',
  },
  card: {
    width: '100%',
    maxWidth: 440,
    maxHeight: '92%',
    padding: 20,
    borderRadius: borderRadius.lg,
    backgroundColor: colors.surface,
    ...shadows.elevated,
  },
  title: { ...typography.h3, color: colors.accentHover },
  scroller: { flexGrow: 0, flexShrink: 1, marginTop: spacing.sm },
});
