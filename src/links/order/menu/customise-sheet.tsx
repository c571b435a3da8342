/*
 * A sheet where the guest picks a dish's options, quantity and note before it goes into the cart.
 * The selection is the source for the rest: from it each render derives the chosen ids, the total
 * and the issue that blocks adding. The option rows only send presses back up, and onAdd receives
 * the finished choice in one call.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import {
  chosenIds,
  groupRule,
  modifierIssue,
  toggleOption,
  unitPaise,
} from '@/core/domain/operations/dish-options';
import type { MenuItem, ModifierGroup, ModifierOption, OptionSelection } from '@/core/domain/operations/food';
import { money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { RadioMark } from '@/core/ui/fields/choice-card';
import { Stepper } from '@/core/ui/fields/stepper';
import { TextField } from '@/core/ui/fields/text-field';
import { heading } from '@/core/ui/screen/heading';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { MAX_GUEST_QTY } from '../../guest-cart-rules';
import { MAX_LINE_NOTE } from '../cart/qr-cart-rules';
import { CheckMark } from '../check-box';

interface CustomiseSheetProps {
  item: MenuItem;
  onClose: () => void;
  /**
   * Called with ids that passed modifierIssue. The sheet doesn't close itself afterwards; that is
   * left to the caller.
   */
  onAdd: (optionIds: string[], quantity: number, note: string) => void;
}

export function CustomiseSheet({ item, onClose, onAdd }: CustomiseSheetProps) {
  // Starts empty, so a group that requires a choice holds back the Add button until the guest has
  // made one.
  const [selection, setSelection] = useState<OptionSelection>({});
  const [quantity, setQuantity] = useState(1);
  const [note, setNote] = useState('');
  // Truthy while the selection breaks a rule of the dish. It disables the Add button and is shown
  // as text below the note, so the guest can see why.
  const issue = modifierIssue(item, selection);
  // The one list behind the ticks, the price and what is handed to onAdd, so the three can't
  // disagree.
  const optionIds = chosenIds(item, selection);
  // Multiplied in whole paise and divided by 100 only at the end, which avoids adding up rounding
  // errors: 25050 paise times 3 is 75150, or 751.5 for money to format.
  const total = money((unitPaise(item, optionIds) * quantity) / 100);

  // The quantity stays from 1 to MAX_GUEST_QTY. At a limit the stepper gets null in place of a
  // handler, and the clamp inside each handler also holds when quick presses arrive before the
  // next render. Option presses likewise work on the current selection, not on the one that was
  // drawn.
  return (
    <Sheet
      visible
      title={item.name}
      subtitle={item.description}
      onClose={onClose}
      footer={
        <View style={styles.footer}>
          <Stepper
            value={quantity}
            name="Quantity"
            onLess={quantity > 1 ? () => setQuantity((now) => Math.max(now - 1, 1)) : null}
            onMore={
              quantity < MAX_GUEST_QTY ? () => setQuantity((now) => Math.min(now + 1, MAX_GUEST_QTY)) : null
            }
          />
          <Button
            title={`Add item · ${total}`}
            variant="accent"
            disabled={!!issue}
            textStyle={styles.add}
            style={styles.fill}
            onPress={() => onAdd(optionIds, quantity, note)}
          />
        </View>
      }
    >
      {item.modifierGroups.map((group) => (
        <View key={group.id} role={group.maxSelect === 1 ? 'radiogroup' : 'group'} aria-label={group.name}>
          <Text {...heading(3)} style={styles.title}>
            {group.name}
          </Text>
          <Text style={styles.rule}>
            {`${group.minSelect > 0 ? 'Required' : 'Optional'} · ${groupRule(group)}`}
          </Text>
          <View style={styles.options}>
            {group.options.map((option) => (
              <OptionRow
                key={option.id}
                group={group}
                option={option}
                isChosen={optionIds.includes(option.id)}
                onPress={() => setSelection((current) => toggleOption(current, group, option.id))}
              />
            ))}
          </View>
        </View>
      ))}
      <TextField
        label="Special instructions"
        aria-label="Special instructions for this dish"
        value={note}
        onChangeText={setNote}
        placeholder="e.g. less spicy, no onion"
        multiline
        maxLength={MAX_LINE_NOTE}
      />
      {!!issue && <Text style={styles.issue}>{issue}</Text>}
    </Sheet>
  );
}

interface OptionRowProps {
  group: ModifierGroup;
  option: ModifierOption;
  /**
   * Comes from the sheet's list of chosen ids; the row itself remembers nothing.
   */
  isChosen: boolean;
  onPress: () => void;
}

function OptionRow({ group, option, isChosen, onPress }: OptionRowProps) {
  // A group that allows one choice looks and reads like radio buttons, and its container takes the
  // matching radiogroup role. Other groups get checkboxes.
  const isRadio = group.maxSelect === 1;
  // Null for an option without a surcharge, which leaves the "+" amount out of the row and "plus"
  // out of the spoken label.
  const price = amountOf(option.price) === 0 ? null : money(option.price);
  return (
    <Pressable
      role={isRadio ? 'radio' : 'checkbox'}
      aria-checked={isChosen}
      aria-label={price ? `${option.name}, plus ${price}` : option.name}
      onPress={onPress}
      style={({ pressed }) => [styles.option, pressed && styles.pressed]}
    >
      <Text style={styles.optionName}>{option.name}</Text>
      {price && <Text style={styles.optionPrice}>{`+ ${price}`}</Text>}
      {isRadio ? <RadioMark chosen={isChosen} /> : <CheckMark checked={isChosen} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  title: { ...THEME.typography.h3, fontSize: 17 },
  rule: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary },
  options: { marginTop: 4, marginBottom: THEME.spacing.md },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  pressed: { opacity: 0.6 },
  optionName: { flex: 1, fontSize: 16, lineHeight: 22, color: THEME.colors.text },
  optionPrice: { fontSize: 15, color: THEME.colors.textSecondary },
  issue: { fontSize: 15, lineHeight: 21, fontWeight: '600', color: TONE_COLORS.warning.text },
  footer: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  fill: { flexGrow: 1 },
  add: { fontSize: 16 },
});
