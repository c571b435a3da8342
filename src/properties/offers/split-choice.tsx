import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FieldFrame } from '@/core/ui/fields/field-frame';
import { THEME } from '@/core/ui/theme';

interface SplitChoiceProps<Value extends string> {
  label: string;
  options: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
  disabled?: boolean;
  hint?: string;
}

/** One of a few, side by side and equally wide. */
export function SplitChoice<Value extends string>({
  label,
  options,
  value,
  onChange,
  disabled = false,
  hint,
}: SplitChoiceProps<Value>) {
  return (
    <FieldFrame label={label} hint={hint}>
      <View role="group" aria-label={label} style={styles.row}>
        {options.map((option) => {
          const isChosen = option.value === value;
          // A browser knows no selected buttons, only pressed ones.
          const browserState = { 'aria-pressed': isChosen };
          return (
            <Pressable
              key={option.value}
              {...browserState}
              role="button"
              aria-selected={isChosen}
              aria-disabled={disabled}
              disabled={disabled}
              onPress={() => onChange(option.value)}
              style={[styles.option, isChosen && styles.chosen]}
            >
              <Text numberOfLines={2} style={[styles.text, isChosen && styles.chosenText]}>
                {option.label}
              </Text>
            </Pressable>
          );
        })}
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: THEME.colors.border,
    borderRadius: THEME.borderRadius.md,
  },
  option: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 8,
    backgroundColor: THEME.colors.surface,
  },
  chosen: { backgroundColor: THEME.colors.primary },
  text: { fontSize: 14, lineHeight: 19, fontWeight: '600', textAlign: 'center', color: THEME.colors.text },
  chosenText: { color: THEME.colors.textInverse },
});
