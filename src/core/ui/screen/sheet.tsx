import { useEffect, useState, type ReactNode } from 'react';
import {
  Animated,
  KeyboardAvoidingView,
  Modal,
  Platform,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { closeIfFree } from '@/core/navigation/use-stay-while';
import { OpsFields } from '../fields/field-frame';
import { prefersReducedMotion, usePanelAnimation } from '../reduced-motion';
import { THEME } from '../theme';
import { FootOf, useFoot } from './at-foot';
import { heading } from './heading';
import { opsStyles } from './ops-styles';

interface SheetProps {
  visible: boolean;
  title: string;
  subtitle?: string | null;
  /** Left out where only a button of the sheet may close it. */
  onClose?: () => void;
  /** The sheet has appeared; only now can a field open the keyboard. */
  onShow?: () => void;
  /** For a long form, which a tap beside it would lose: a cross closes it. */
  hasCross?: boolean;
  /** Names the step of a sheet with several: each starts at its top. */
  step?: string;
  footer?: ReactNode;
  children?: ReactNode;
}

export function Sheet({
  visible,
  title,
  subtitle,
  onClose,
  onShow,
  hasCross = false,
  step,
  footer,
  children,
}: SheetProps) {
  const close = onClose && (() => closeIfFree(onClose));
  const foot = useFoot();
  const animationType = usePanelAnimation(visible);
  return (
    <Modal transparent visible={visible} animationType={animationType} onShow={onShow} onRequestClose={close}>
      <View style={styles.screen}>
        <SlidingPanel>
          <View style={styles.grabBar} />
          <View style={styles.head}>
            <View style={styles.titles}>
              <Text {...heading(2)} style={THEME.typography.h3}>
                {title}
              </Text>
              {!!subtitle && <Text style={opsStyles.caption}>{subtitle}</Text>}
            </View>
            {hasCross && (
              <Pressable role="button" aria-label="Close" onPress={close} style={styles.cross}>
                <Text style={styles.crossText}>✕</Text>
              </Pressable>
            )}
          </View>
          <ScrollView
            key={step}
            style={styles.scroller}
            contentContainerStyle={styles.body}
            keyboardShouldPersistTaps="handled"
          >
            <OpsFields value={false}>
              <FootOf value={foot.setContent}>{children}</FootOf>
            </OpsFields>
          </ScrollView>
          {!!(footer || foot.content) && (
            <View style={styles.footer}>
              {footer}
              {foot.content}
            </View>
          )}
        </SlidingPanel>
        {!hasCross && close && (
          <Pressable role="button" aria-label="Close" onPress={close} style={StyleSheet.absoluteFill} />
        )}
      </View>
    </Modal>
  );
}

/** The window of a sheet reaches behind the phone's navigation bar and keyboard; the panel stays clear of both. */
function SlidingPanel({ children }: { children: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  const [offset] = useState(() => new Animated.Value(prefersReducedMotion() ? 0 : 300));
  useEffect(() => {
    const slide = Animated.timing(offset, {
      toValue: 0,
      duration: 220,
      useNativeDriver: Platform.OS !== 'web',
    });
    slide.start();
    return () => slide.stop();
  }, [offset]);
  return (
    <KeyboardAvoidingView
      behavior="padding"
      // Above the keyboard there is no navigation bar to stay clear of.
      keyboardVerticalOffset={-bottom}
      pointerEvents="box-none"
      style={styles.room}
    >
      <Animated.View style={[styles.panel, { paddingBottom: bottom, transform: [{ translateY: offset }] }]}>
        {children}
      </Animated.View>
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: 'rgba(15, 23, 42, 0.45)' },
  // Comes first for a keyboard or a screen reader, yet lies above the area that closes the sheet.
  room: { flex: 1, justifyContent: 'flex-end', zIndex: 1 },
  panel: {
    width: '100%',
    maxWidth: 640,
    maxHeight: '88%',
    alignSelf: 'center',
    backgroundColor: THEME.colors.surface,
    borderTopLeftRadius: THEME.borderRadius.xl,
    borderTopRightRadius: THEME.borderRadius.xl,
  },
  grabBar: {
    alignSelf: 'center',
    width: 40,
    height: 4,
    marginTop: 10,
    borderRadius: 2,
    backgroundColor: THEME.colors.borderDark,
  },
  head: {
    flexDirection: 'row',
    paddingTop: 12,
    paddingHorizontal: THEME.spacing.md,
    paddingBottom: 12,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  titles: { flex: 1, justifyContent: 'center' },
  // A full-size touch area that takes up no more room than the cross.
  cross: { width: 48, height: 48, margin: -12, alignItems: 'center', justifyContent: 'center' },
  crossText: { fontSize: 18, color: THEME.colors.textSecondary },
  scroller: { flexGrow: 0, flexShrink: 1 },
  body: { padding: THEME.spacing.md },
  footer: {
    padding: THEME.spacing.md,
    borderTopWidth: 1,
    borderTopColor: THEME.colors.border,
  },
});
