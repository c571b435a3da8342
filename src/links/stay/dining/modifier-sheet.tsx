import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { chosenIds, groupRule, modifierIssue, toggleOption } from '@/core/domain/operations/dish-options';
import type { MenuItem, ModifierOption, OptionSelection } from '@/core/domain/operations/food';
import { money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { Chip } from '@/core/ui/fields/chip';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';

interface ModifierSheetProps {
  item: MenuItem;
  onClose: () => void;
  onAdd: (optionIds: string[]) => void;
}

/** Picks the options of one dish. */
export function ModifierSheet({ item, onClose, onAdd }: ModifierSheetProps) {
  const [selection, setSelection] = useState<OptionSelection>({});
  const issue = modifierIssue(item, selection);
  return (
    <Sheet
      visible
      title={item.name}
      subtitle={money(item.price)}
      onClose={onClose}
      footer={
        <>
          {!!issue && <Text style={styles.issue}>{issue}</Text>}
          <Button
            title="Add to order"
            variant="accent"
            disabled={!!issue}
            onPress={() => onAdd(chosenIds(item, selection))}
          />
        </>
      }
    >
      {item.modifierGroups.map((group) => (
        <View key={group.id} style={styles.group}>
          <Text style={styles.name}>
            {group.name}
            <Text style={styles.rule}>
              {`  ${group.minSelect === 0 ? 'optional, ' : ''}${groupRule(group)}`}
            </Text>
          </Text>
          <View style={styles.options}>
            {group.options.map((option) => (
              <Chip
                key={option.id}
                label={optionLabel(option)}
                active={!!selection[group.id]?.includes(option.id)}
                onPress={() => setSelection((current) => toggleOption(current, group, option.id))}
              />
            ))}
          </View>
        </View>
      ))}
    </Sheet>
  );
}

const optionLabel = ({ name, price }: ModifierOption) =>
  amountOf(price) === 0 ? name : `${name} +${money(price)}`;

const styles = StyleSheet.create({
  group: { gap: 8, marginBottom: THEME.spacing.md },
  name: { ...THEME.typography.h3 },
  rule: { fontSize: 13, fontWeight: '400', color: THEME.colors.textSecondary },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  issue: { ...THEME.typography.body, textAlign: 'center', marginBottom: 8 },
});
