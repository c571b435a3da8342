import type { Ref } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { asTyped } from '@/core/form/typing';
import { Button } from '@/core/ui/button';
import { named } from '@/core/ui/fields/input-kinds';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { StockItem } from '../../core/records/stock';
import { availableAt, qty } from '../quantity-rules';

interface MoveLineProps {
  item: StockItem;
  locationId: string;
  quantity: string;
  onChange: (quantity: string) => void;
  onRemove: () => void;
  disabled: boolean;
  /** Of the quantity's field. */
  ref: Ref<TextInput>;
}

export function MoveLine({ item, locationId, quantity, onChange, onRemove, disabled, ref }: MoveLineProps) {
  return (
    <View style={opsStyles.card}>
      <View style={styles.line}>
        <View style={styles.names}>
          <Text style={opsStyles.title}>{item.name}</Text>
          <Text style={styles.available}>
            {qty(availableAt(item, locationId), item.unit)} at this location
          </Text>
        </View>
        <Button
          title="Remove"
          variant="secondary"
          size="sm"
          accessibilityLabel={`Remove ${item.name}`}
          disabled={disabled}
          onPress={onRemove}
        />
      </View>
      <View style={styles.line}>
        <TextInput
          ref={ref}
          {...named(`Quantity of ${item.name}`)}
          placeholder={`Quantity in ${item.unit}`}
          placeholderTextColor={THEME.colors.textLight}
          keyboardType="decimal-pad"
          maxLength={12}
          editable={!disabled}
          value={quantity}
          onChangeText={asTyped(onChange)}
          style={[opsStyles.input, styles.quantity, disabled && styles.readOnly]}
        />
        <Text style={styles.unit}>{item.unit}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  names: { flex: 1, minWidth: 0 },
  available: { fontSize: 15, lineHeight: 21, color: THEME.colors.textSecondary },
  quantity: { flex: 1, minWidth: 0, minHeight: 52, marginTop: 10, fontSize: 18 },
  readOnly: { backgroundColor: THEME.colors.surfaceSubtle },
  unit: { minWidth: 32, marginTop: 10, fontSize: 17, fontWeight: '600', color: THEME.colors.text },
});
