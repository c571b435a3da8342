import { StyleSheet, View } from 'react-native';
import { Chip } from './chip';
import { FieldFrame } from './field-frame';

interface RadioChipsProps<Value extends string> {
  label: string;
  /** The label stands above already, as the title of a card. */
  isTitled?: boolean;
  options: readonly { value: Value; label: string; disabled?: boolean }[];
  value: Value | null | undefined;
  onChange: (value: Value) => void;
  disabled?: boolean;
}

/** One of several, in as many lines of chips as they need. */
export function RadioChips<Value extends string>({
  label,
  isTitled = false,
  options,
  value,
  onChange,
  disabled = false,
}: RadioChipsProps<Value>) {
  const chips = (
    <View role="radiogroup" aria-label={label} style={[styles.chips, isTitled && styles.field]}>
      {options.map((option) => (
        <Chip
          key={option.value}
          radio
          label={option.label}
          active={option.value === value}
          disabled={disabled || option.disabled}
          onPress={() => option.value !== value && onChange(option.value)}
        />
      ))}
    </View>
  );
  return isTitled ? chips : <FieldFrame label={label}>{chips}</FieldFrame>;
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, columnGap: 6 },
  field: { marginBottom: 12 },
});
