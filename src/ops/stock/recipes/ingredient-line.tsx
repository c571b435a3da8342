import type { Ref } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { asTyped } from '@/core/form/typing';
import { money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { named } from '@/core/ui/fields/input-kinds';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { StockItem } from '../../core/records/stock';
import { PickField } from '../pick-field';
import { draftCost, type RecipeFormLine } from './recipe-rules';

interface IngredientLineProps {
  line: RecipeFormLine;
  /** Missing while none is chosen, and when it is no longer in use. */
  item: StockItem | undefined;
  /** What the stored recipe calls it. */
  formerName: string | undefined;
  onPick: () => void;
  onType: (quantity: string) => void;
  onRemove: () => void;
  disabled: boolean;
  /** Of the quantity's field. */
  ref: Ref<TextInput>;
}

export function IngredientLine({
  line,
  item,
  formerName,
  onPick,
  onType,
  onRemove,
  disabled,
  ref,
}: IngredientLineProps) {
  const cost = item ? draftCost([line], [item]) : 0;
  return (
    <View style={opsStyles.card}>
      <PickField
        label="Ingredient"
        value={item && `${item.name} (${item.unit})`}
        placeholder={formerName ? `${formerName} is no longer in use` : 'Choose ingredient'}
        onPress={onPick}
        disabled={disabled}
      />
      <View style={styles.row}>
        <TextInput
          ref={ref}
          {...named(`Quantity of ${item?.name ?? 'ingredient'} per portion`)}
          placeholder={item ? `${item.unit} per portion` : 'quantity'}
          placeholderTextColor={THEME.colors.textLight}
          keyboardType="decimal-pad"
          maxLength={12}
          editable={!disabled}
          value={line.quantity}
          onChangeText={asTyped(onType)}
          style={[opsStyles.input, styles.quantity, disabled && styles.readOnly]}
        />
        {!!item && <Text style={styles.unit}>{item.unit}</Text>}
        <Text style={styles.cost}>{cost > 0 && money(cost)}</Text>
        <Button
          title="✕"
          variant="secondary"
          size="sm"
          accessibilityLabel={`Remove ${item?.name ?? 'line'}`}
          disabled={disabled}
          onPress={onRemove}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 8 },
  quantity: { width: 124 },
  readOnly: { backgroundColor: THEME.colors.surfaceSubtle },
  unit: { fontSize: 15, fontWeight: '600', color: THEME.colors.text },
  cost: {
    flex: 1,
    fontSize: 15,
    textAlign: 'right',
    color: THEME.colors.textSecondary,
    fontVariant: ['tabular-nums'],
  },
});
