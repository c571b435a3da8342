/*
 * Draws the row of tabs of a stay and reports the one that was pressed. It holds no state: the
 * parent gives the tabs and the open one, and the highlight moves only when the parent passes a
 * new `tab`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mayLeave } from '@/core/navigation/use-stay-while';
import { THEME } from '@/core/ui/theme';
import { Icon, type IconName } from '../icon';
import type { StayTab } from './stay-rules';

/**
 * Typed by StayTab, so a new tab does not compile until it has a row here. The order on screen
 * comes from `tabs`, not from this table.
 */
const TABS: Record<StayTab, { label: string; icon: IconName }> = {
  home: { label: 'Stay', icon: 'home' },
  order: { label: 'Order', icon: 'restaurant' },
  requests: { label: 'Requests', icon: 'sparkles' },
  bill: { label: 'Bill', icon: 'receipt' },
};

interface StayTabBarProps {
  tabs: readonly StayTab[];
  tab: StayTab;
  /**
   * Also called for the tab that is already open, but not while mayLeave() refuses.
   */
  onTab: (tab: StayTab) => void;
}

export function StayTabBar({ tabs, tab, onTab }: StayTabBarProps) {
  return (
    <View role="tablist" style={styles.bar}>
      {tabs.map((name) => {
        const { label, icon } = TABS[name];
        const isOpen = name === tab;
        // Icon and label share this colour, so they change together.
        const color = isOpen ? THEME.colors.accentHover : THEME.colors.textSecondary;
        return (
          <Pressable
            key={name}
            role="tab"
            aria-selected={isOpen}
            aria-label={label}
            // What is being sent ends in the tab that sent it.
            onPress={() => mayLeave() && onTab(name)}
            style={({ pressed }) => [styles.tab, isOpen && styles.open, pressed && styles.pressed]}
          >
            <Icon name={icon} color={color} />
            <Text maxFontSizeMultiplier={1.3} style={[styles.label, { color }]}>
              {label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * `flex: 1` gives the tabs equal widths, and a minimum height instead of a fixed one lets them
 * grow with larger text. `pressed` is applied after `open`, so its background wins while a finger
 * is down.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: 4 },
  tab: {
    flex: 1,
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderRadius: THEME.borderRadius.md,
  },
  open: { backgroundColor: '#F0FDFA' },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  label: { fontSize: 13, fontWeight: '700' },
});
