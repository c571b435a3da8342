import { Pressable, StyleSheet, Text, useWindowDimensions, View, type DimensionValue } from 'react-native';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { CHILD_AGES, CHILD_BEDS, resizeChildLists, type ChildBed } from './child-ages-rules';

/** Below this width of the window seven chips of 44 points don't fit beside each other. */
const NEEDS_TWO_LINES = 372;

interface ChildAgesInputProps {
  /** The number of children. */
  count: number;
  ages: number[];
  beds: ChildBed[];
  /** Gets both lists whole, one entry for each child. */
  onChange: (ages: number[], beds: ChildBed[]) => void;
  disabled?: boolean;
}

export function ChildAgesInput({ count, ages, beds, onChange, disabled = false }: ChildAgesInputProps) {
  const { width } = useWindowDimensions();
  if (count <= 0) return null;
  // Seven ages in one line, or four and three.
  const ageWidth: DimensionValue = width < NEEDS_TWO_LINES ? '25%' : `${100 / CHILD_AGES.length}%`;
  const children = resizeChildLists(count, ages, beds);

  return (
    <View style={styles.block}>
      <Text {...heading(3)} style={styles.title}>
        Child ages & beds
      </Text>
      {children.ages.map((age, child) => {
        const name = `Child ${child + 1}`;
        return (
          <View key={child} style={styles.child}>
            <Text style={styles.name}>{name}</Text>
            <View role="radiogroup" aria-label={`${name}: age`} style={styles.chips}>
              {CHILD_AGES.map((choice) => (
                <ChoiceChip
                  key={choice}
                  label={String(choice)}
                  width={ageWidth}
                  spokenLabel={`${name}: age ${choice}`}
                  chosen={choice === age}
                  disabled={disabled}
                  onPress={() => onChange(replaced(children.ages, child, choice), children.beds)}
                />
              ))}
            </View>
            <View role="radiogroup" aria-label={`${name}: bed`} style={styles.chips}>
              {CHILD_BEDS.map(({ label, value }) => (
                <ChoiceChip
                  key={label}
                  label={label}
                  spokenLabel={`${name}: ${label}`}
                  chosen={value === children.beds[child]}
                  disabled={disabled}
                  onPress={() => onChange(children.ages, replaced(children.beds, child, value))}
                />
              ))}
            </View>
          </View>
        );
      })}
    </View>
  );
}

function replaced<T>(list: T[], position: number, value: T): T[] {
  return list.map((entry, index) => (index === position ? value : entry));
}

interface ChoiceChipProps {
  label: string;
  width?: DimensionValue;
  spokenLabel: string;
  chosen: boolean;
  disabled: boolean;
  onPress: () => void;
}

function ChoiceChip({ label, width, spokenLabel, chosen, disabled, onPress }: ChoiceChipProps) {
  return (
    <Pressable
      role="radio"
      aria-label={spokenLabel}
      aria-checked={chosen}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.touchArea,
        width !== undefined && { width, minWidth: 44, flexGrow: 0 },
        (pressed || disabled) && styles.pressed,
      ]}
    >
      <View style={[styles.chip, chosen && styles.chosen]}>
        <Text style={[styles.chipText, chosen && styles.chosenText]}>{label}</Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  block: { gap: 12 },
  title: { ...THEME.typography.bodyMedium, fontWeight: '700' },
  child: { gap: 4 },
  name: { fontSize: 13, fontWeight: '600', color: THEME.colors.textSecondary },
  // The chips' touch areas meet, so that seven of them fit beside each other on a phone.
  chips: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -2 },
  touchArea: { flexGrow: 1, minWidth: 48, minHeight: 48, padding: 2 },
  pressed: { opacity: 0.6 },
  chip: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderRadius: THEME.borderRadius.md,
    borderWidth: 1,
    borderColor: THEME.colors.borderDark,
    backgroundColor: THEME.colors.surface,
  },
  chosen: { borderColor: THEME.colors.accent, backgroundColor: THEME.colors.accent },
  chipText: { fontSize: 13, fontWeight: '600', color: THEME.colors.text },
  chosenText: { color: THEME.colors.textInverse },
});
