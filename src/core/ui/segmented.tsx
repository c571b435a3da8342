import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';
import { THEME } from './theme';

interface SegmentedProps<Value extends string> {
  options: readonly { value: Value; label: string }[];
  value: Value | null | undefined;
  onChange: (value: Value) => void;
}

export function Segmented<Value extends string>({ options, value, onChange }: SegmentedProps<Value>) {
  return (
    <ScrollView
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={styles.tabs}
    >
      {options.map((option) => {
        const selected = option.value === value;
        return (
          <Pressable
            key={option.value}
            role="tab"
            aria-selected={selected}
            onPress={() => onChange(option.value)}
            style={[styles.tab, selected && styles.selected]}
          >
            <Text style={[styles.label, selected && styles.selectedLabel]}>{option.label}</Text>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0, marginBottom: 12 },
  tabs: { gap: 6 },
  tab: {
    minHeight: 44,
    justifyContent: 'center',
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderRadius: THEME.borderRadius.full,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    backgroundColor: THEME.colors.surface,
  },
  selected: { backgroundColor: THEME.colors.primary, borderColor: THEME.colors.primary },
  label: { fontSize: 13, fontWeight: '600', color: THEME.colors.textSecondary },
  selectedLabel: { color: THEME.colors.textInverse },
});
