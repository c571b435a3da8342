import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { chosenIds, groupRule, modifierIssue } from '@/core/domain/operations/dish-options';
import type { MenuItem, ModifierGroup, OptionSelection } from '@/core/domain/operations/food';
import { money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { Chip } from '@/core/ui/fields/chip';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { lineUnitPrice } from './cart-rules';

interface OptionsSheetProps {
  item: MenuItem;
  selection: OptionSelection;
  onToggle: (group: ModifierGroup, optionId: string) => void;
  onAdd: (optionIds: string[]) => void;
  onClose: () => void;
}

export function OptionsSheet({ item, selection, onToggle, onAdd, onClose }: OptionsSheetProps) {
  const issue = modifierIssue(item, selection);
  const optionIds = chosenIds(item, selection);
  return (
    <Sheet
      visible
      title={item.name}
      subtitle={money(lineUnitPrice({ item, optionIds }))}
      onClose={onClose}
      footer={
        <>
          {!!issue && <Text style={styles.issue}>{issue}</Text>}
          <View style={styles.buttons}>
            <Button title="Cancel" variant="secondary" style={styles.cancel} onPress={onClose} />
            <Button
              title="Add"
              variant="accent"
              disabled={!!issue}
              textStyle={styles.addText}
              style={styles.add}
              onPress={() => onAdd(optionIds)}
            />
          </View>
        </>
      }
    >
      {item.modifierGroups.map((group) => (
        <View key={group.id} role="group" aria-label={group.name} style={styles.group}>
          <Text style={styles.name}>
            {group.name}
            <Text style={styles.rule}>{` · ${groupRule(group)}`}</Text>
          </Text>
          <View style={styles.options}>
            {group.options.map(({ id, name, price }) => (
              <Chip
                key={id}
                label={amountOf(price) === 0 ? name : `${name} +${money(price)}`}
                active={optionIds.includes(id)}
                onPress={() => onToggle(group, id)}
              />
            ))}
          </View>
        </View>
      ))}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  group: { gap: 8, marginBottom: THEME.spacing.lg },
  name: THEME.typography.h3,
  rule: { fontSize: 14, fontWeight: '400', color: THEME.colors.textSecondary },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  issue: {
    marginBottom: 10,
    fontSize: 15,
    lineHeight: 21,
    fontWeight: '600',
    color: TONE_COLORS.warning.text,
  },
  buttons: { flexDirection: 'row', gap: 12 },
  cancel: { flex: 1 },
  add: { flex: 2 },
  addText: { fontSize: 16 },
});
