import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { MenuItem } from '@/core/domain/operations/food';
import { Button } from '@/core/ui/button';
import { Section } from '@/core/ui/cards/section';
import { Chip } from '@/core/ui/fields/chip';
import { Field } from '@/core/ui/fields/field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { MAX_PAIRED_ITEMS, pairingGroups } from './dish-rules';

/** Up to so many dishes are offered at once; more would bury the rest of the form. */
const AT_ONCE = 12;

interface PairingsSectionProps {
  dishes: MenuItem[];
  /** The edited dish itself. */
  dishId?: string;
  pairedIds: string[];
  onTap: (dishId: string) => void;
  disabled: boolean;
}

export function PairingsSection({ dishes, dishId, pairedIds, onTap, disabled }: PairingsSectionProps) {
  const [isOpen, setIsOpen] = useState(dishes.length <= AT_ONCE);
  const offered = isOpen ? dishes : dishes.filter(({ id }) => pairedIds.includes(id));
  const groups = pairingGroups(offered, dishId);

  return (
    <Section title={`Best paired with (${pairedIds.length}/${MAX_PAIRED_ITEMS})`}>
      <View style={opsStyles.card}>
        <Text style={styles.hint}>
          Suggested to QR guests who add this dish. Sold-out dishes and dishes already in the cart are never
          suggested.
        </Text>
        {groups.map((group) => (
          <Field key={group.title} label={group.title}>
            <View style={styles.chips}>
              {group.dishes.map(({ id, name, isAvailable }) => (
                <Chip
                  key={id}
                  label={isAvailable ? name : `${name} (sold out)`}
                  active={pairedIds.includes(id)}
                  onPress={() => onTap(id)}
                  disabled={disabled}
                />
              ))}
            </View>
          </Field>
        ))}
        {isOpen && groups.length === 0 && (
          <Text style={opsStyles.line}>Add more dishes to this outlet first.</Text>
        )}
        {!isOpen && (
          <Button
            title="Choose dishes"
            variant="secondary"
            size="sm"
            onPress={() => setIsOpen(true)}
            style={styles.choose}
          />
        )}
      </View>
    </Section>
  );
}

const styles = StyleSheet.create({
  hint: { ...opsStyles.caption, marginTop: 0, marginBottom: 12 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, columnGap: 6 },
  choose: { alignSelf: 'flex-start' },
});
