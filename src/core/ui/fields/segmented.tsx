import { useEffect, useRef } from 'react';
import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';
import { THEME } from '../theme';

interface SegmentedProps<Value extends string> {
  /** The count stands behind the label, in lighter type. */
  options: readonly { value: Value; label: string; count?: number }[];
  value: Value | null | undefined;
  onChange: (value: Value) => void;
}

/** Reaches to the edges of the screen, card or sheet that it stands in, so give it a line of its own. */
export function Segmented<Value extends string>({ options, value, onChange }: SegmentedProps<Value>) {
  const row = useRef<ScrollView>(null);
  const rowWidth = useRef(0);
  const tabs = useRef(new Map<string, { x: number; width: number }>());

  const reveal = (chosen: string | null | undefined, animated: boolean) => {
    const tab = chosen != null && tabs.current.get(chosen);
    if (!tab || !rowWidth.current) return;
    row.current?.scrollTo({ x: Math.max(0, tab.x - (rowWidth.current - tab.width) / 2), animated });
  };

  useEffect(() => reveal(value, true), [value]);

  return (
    <ScrollView
      ref={row}
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      onLayout={({ nativeEvent }) => {
        rowWidth.current = nativeEvent.layout.width;
        reveal(value, false);
      }}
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
            onLayout={({ nativeEvent }) => {
              tabs.current.set(option.value, nativeEvent.layout);
              if (selected) reveal(value, false);
            }}
            style={({ pressed }) => [
              styles.tab,
              pressed && styles.pressed,
              selected && styles.selected,
              selected && pressed && styles.selectedPressed,
            ]}
          >
            <Text numberOfLines={1} style={[styles.label, selected && styles.selectedLabel]}>
              {option.label}
              {option.count !== undefined && <Text style={styles.count}>{` ${option.count}`}</Text>}
            </Text>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: {
    flexGrow: 0,
    flexShrink: 0,
    marginHorizontal: -THEME.spacing.md,
    // Room for the focus ring, which would be cut off at the row's edge.
    marginTop: -6,
    marginBottom: 6,
  },
  tabs: { gap: 6, paddingVertical: 6, paddingHorizontal: THEME.spacing.md },
  tab: {
    maxWidth: 280,
    minHeight: 44,
    justifyContent: 'center',
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderRadius: THEME.borderRadius.full,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    backgroundColor: THEME.colors.surface,
  },
  pressed: { backgroundColor: THEME.colors.border },
  selected: { backgroundColor: THEME.colors.primary, borderColor: THEME.colors.primary },
  selectedPressed: { opacity: 0.8 },
  label: { fontSize: 13, fontWeight: '600', color: THEME.colors.textSecondary },
  count: { fontWeight: '400' },
  selectedLabel: { color: THEME.colors.textInverse },
});
