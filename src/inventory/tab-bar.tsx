import { Pressable, StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';

interface TabBarProps<Value extends string> {
  tabs: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
}

/** Tabs that share the screen's width, for the few that a screen always has. */
export function TabBar<Value extends string>({ tabs, value, onChange }: TabBarProps<Value>) {
  return (
    <View role="tablist" style={styles.bar}>
      {tabs.map((tab) => {
        const selected = tab.value === value;
        return (
          <Pressable
            key={tab.value}
            role="tab"
            aria-selected={selected}
            onPress={() => onChange(tab.value)}
            style={({ pressed }) => [styles.tab, selected && styles.selected, pressed && styles.pressed]}
          >
            <Text
              numberOfLines={1}
              adjustsFontSizeToFit
              minimumFontScale={0.85}
              maxFontSizeMultiplier={1.2}
              style={[styles.label, selected && styles.selectedLabel]}
            >
              {tab.label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', marginHorizontal: -THEME.spacing.sm, marginBottom: 2 },
  tab: {
    flex: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 3,
    borderBottomColor: 'transparent',
  },
  selected: { borderBottomColor: THEME.colors.accent },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  label: { fontSize: 12, fontWeight: '600', color: THEME.colors.textSecondary },
  selectedLabel: { color: THEME.colors.text, fontWeight: '700' },
});
