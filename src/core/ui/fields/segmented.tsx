import { Pressable, StyleSheet, Text, View } from 'react-native';
import { faceStyles } from '../face';
import { SidewaysRow } from '../screen/sideways-row';
import { THEME } from '../theme';

interface SegmentedProps<Value extends string> {
  /** The count stands behind the label, in lighter type. */
  options: readonly { value: Value; label: string; count?: number }[];
  value: Value | null | undefined;
  onChange: (value: Value) => void;
}

/** Reaches to the edges of the screen, card or sheet that it stands in, so give it a line of its own. */
export function Segmented<Value extends string>({ options, value, onChange }: SegmentedProps<Value>) {
  return (
    <View style={styles.row}>
      <SidewaysRow role="tablist" shown={options.findIndex((option) => option.value === value)}>
        {options.map((option) => {
          const selected = option.value === value;
          return (
            <Pressable
              key={option.value}
              role="tab"
              aria-selected={selected}
              onPress={() => onChange(option.value)}
              style={({ pressed }) => [
                faceStyles.frame,
                styles.tab,
                selected && pressed && styles.selectedPressed,
              ]}
            >
              {({ pressed }) => (
                <>
                  <View
                    style={[
                      faceStyles.face,
                      styles.face,
                      pressed && styles.pressed,
                      selected && styles.selected,
                    ]}
                  />
                  <Text numberOfLines={1} style={[styles.label, selected && styles.selectedLabel]}>
                    {option.label}
                    {option.count !== undefined && <Text style={styles.count}>{` ${option.count}`}</Text>}
                  </Text>
                </>
              )}
            </Pressable>
          );
        })}
      </SidewaysRow>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { marginBottom: THEME.spacing.sm },
  tab: {
    maxWidth: 280,
    minWidth: 48,
    alignItems: 'center',
    paddingHorizontal: 14,
  },
  face: {
    borderRadius: THEME.borderRadius.full,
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
