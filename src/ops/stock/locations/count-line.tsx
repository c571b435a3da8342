import { memo } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { named, NEXT } from '@/core/ui/fields/input-kinds';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { StockItem } from '../../core/records/stock';
import { availableAt, qty } from '../quantity-rules';
import { countRow } from './count-rules';
import { useTyped, type CountStore } from './typed-counts';

interface CountLineProps {
  item: StockItem;
  locationId: string;
  store: CountStore;
  disabled: boolean;
  /** Moves on to the line below. */
  onNext: (itemId: string) => void;
  /** Keeps the input, for the line above to move on to. */
  hold: (itemId: string, input: TextInput | null) => void;
}

/** One of hundreds: drawn anew only when its own figures change. */
export const CountLine = memo(function CountLine({
  item,
  locationId,
  store,
  disabled,
  onNext,
  hold,
}: CountLineProps) {
  const { id, name, unit } = item;
  const text = useTyped(store, ({ counts }) => counts[id] ?? '');
  const row = text.trim() ? countRow(item, locationId, text) : null;
  return (
    <View style={styles.line}>
      <View style={styles.texts}>
        <Text style={styles.name}>{name}</Text>
        <Text style={styles.system}>
          System {qty(availableAt(item, locationId), unit)}
          {row && (
            <Text style={[styles.variance, row.variance < 0 && styles.less]}>
              {row.variance === 0
                ? '  Matches'
                : `  ${row.variance > 0 ? '+' : ''}${qty(row.variance, unit)}`}
            </Text>
          )}
        </Text>
      </View>
      <TextInput
        ref={(input) => hold(id, input)}
        {...named(`Counted ${name} in ${unit}`)}
        placeholder={unit}
        placeholderTextColor={THEME.colors.textLight}
        keyboardType="decimal-pad"
        maxLength={12}
        {...NEXT}
        editable={!disabled}
        value={text}
        onChangeText={(typed) => store.type(id, typed)}
        onSubmitEditing={() => onNext(id)}
        onFocus={() => store.change({ focusedId: id })}
        onBlur={() => store.change({ focusedId: null })}
        style={[
          opsStyles.input,
          styles.input,
          text !== '' && styles.filled,
          text.length > 8 && styles.long,
          text.trim() !== '' && !row && styles.invalid,
          disabled && styles.readOnly,
        ]}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  line: {
    ...CARD_LOOK,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 8,
    paddingLeft: 14,
    paddingRight: 8,
    marginBottom: 8,
  },
  texts: { flex: 1, minWidth: 0 },
  name: { fontSize: 17, lineHeight: 23, fontWeight: '700', color: THEME.colors.text },
  system: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary, fontVariant: ['tabular-nums'] },
  variance: { fontWeight: '700', color: TONE_COLORS.success.text },
  less: { color: TONE_COLORS.danger.text },
  // For gloves.
  input: {
    width: 140,
    minHeight: 60,
    fontSize: 22,
    fontWeight: '700',
    textAlign: 'right',
    fontVariant: ['tabular-nums'],
  },
  long: { fontSize: 17 },
  filled: { borderWidth: 2, borderColor: THEME.colors.accent },
  invalid: { borderColor: THEME.colors.danger },
  readOnly: { backgroundColor: THEME.colors.surfaceSubtle },
});
