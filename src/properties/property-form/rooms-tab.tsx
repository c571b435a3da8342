import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Amount } from '@/core/domain/amount';
import type { RoomCategoryDraft } from '@/core/domain/hotels/hotel';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { Field } from '@/core/ui/fields/field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { NumberTextInput } from '@/core/ui/fields/number-text-input';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { FormFields } from './form-fields';
import { FormSection } from './form-section';
import {
  categoryField,
  categoryTitle,
  changedCategory,
  draftCurrency,
  newRoomCategory,
} from './room-category-rules';

interface RoomsTabProps extends FormFields {
  isNew: boolean;
  /** The categories shown are examples, of which nothing is saved before the first change. */
  areExamples: boolean;
}

export function RoomsTab({ entries, edit, isLocked, refOf, isNew, areExamples }: RoomsTabProps) {
  const categories = entries.customRoomCategories;
  const change = (customRoomCategories: RoomCategoryDraft[]) => edit({ customRoomCategories });

  return (
    <FormSection
      title="Room Categories & Inventory"
      subtitle="Base pricing and room capacity configuration"
      right={
        <Button
          title="+ Add Room"
          variant="secondary"
          size="sm"
          disabled={isLocked}
          onPress={() => change([...categories, newRoomCategory(categories)])}
        />
      }
    >
      {!isNew && (
        <Notice
          tone="info"
          title="Rooms on sale are not changed here"
          message={`Their details are under the property’s Room Categories, their prices under its Rate Plans.${areExamples ? ' Those below are examples, saved only once you change something here.' : ''}`}
        />
      )}
      {categories.map((category, position) => (
        <CategoryCard
          key={position}
          category={category}
          title={categoryTitle(category, position)}
          isLocked={isLocked}
          refOf={(name) => refOf(categoryField(position, name))}
          onChange={(part) =>
            change(categories.map((other) => (other === category ? changedCategory(other, part) : other)))
          }
          onRemove={
            categories.length > 1 ? () => change(categories.filter((other) => other !== category)) : undefined
          }
        />
      ))}
    </FormSection>
  );
}

interface CategoryCardProps {
  category: RoomCategoryDraft;
  title: string;
  isLocked: boolean;
  refOf: (name: Parameters<typeof categoryField>[1]) => ReturnType<FormFields['refOf']>;
  onChange: (part: Partial<RoomCategoryDraft>) => void;
  onRemove?: () => void;
}

function CategoryCard({ category, title, isLocked, refOf, onChange, onRemove }: CategoryCardProps) {
  const editable = !isLocked;
  return (
    <Card
      title={title}
      right={
        onRemove && (
          <Pressable
            role="button"
            aria-label={`Remove ${title}`}
            disabled={isLocked}
            onPress={onRemove}
            style={({ pressed }) => [styles.remove, (pressed || isLocked) && styles.dimmed]}
          >
            <Text style={styles.removeText}>Remove</Text>
          </Pressable>
        )
      }
      style={styles.card}
    >
      <View style={styles.fields}>
        <TextField
          ref={refOf('name')}
          label="Category Name *"
          value={category.name}
          onChangeText={(name) => onChange({ name })}
          editable={editable}
          autoCapitalize="words"
        />
        <FieldRow>
          <TextField
            label="Code"
            flex
            value={category.code}
            onChangeText={(code) => onChange({ code: code.toUpperCase() })}
            editable={editable}
            autoCapitalize="characters"
            autoCorrect={false}
          />
          <Field label="Total Rooms *" flex>
            <NumberTextInput
              ref={refOf('totalRooms')}
              value={numberIn(category.totalRooms)}
              onValueChange={(totalRooms) => onChange({ totalRooms })}
              editable={editable}
            />
          </Field>
        </FieldRow>
        <Field label="Base Nightly Price *" hint={`In ${draftCurrency(category)}`}>
          <NumberTextInput
            ref={refOf('basePrice')}
            integer={false}
            value={numberIn(category.basePrice)}
            onValueChange={(basePrice) => onChange({ basePrice })}
            editable={editable}
          />
        </Field>
        <FieldRow>
          <Field label="Max Adults" flex>
            <NumberTextInput
              min={1}
              value={numberIn(category.maxAdults) || 2}
              onValueChange={(maxAdults) => onChange({ maxAdults })}
              editable={editable}
            />
          </Field>
          <Field label="Max Children (0 = auto)" flex>
            <NumberTextInput
              value={numberIn(category.maxChildren) ?? 0}
              onValueChange={(maxChildren) => onChange({ maxChildren })}
              editable={editable}
            />
          </Field>
        </FieldRow>
        <Toggle
          label="Children allowed (off = adults only)"
          value={category.childrenAllowed !== false}
          onChange={(childrenAllowed) => onChange({ childrenAllowed })}
          disabled={isLocked}
        />
      </View>
    </Card>
  );
}

/** The server sends some numbers as texts; they are shown as numbers and go back as they came. */
const numberIn = (amount: Amount | null | undefined) =>
  amount === undefined || amount === null || amount === '' ? undefined : Number(amount);

const styles = StyleSheet.create({
  card: { marginBottom: 12 },
  // Each field leaves room for another below it.
  fields: { marginBottom: -12 },
  remove: {
    minHeight: 44,
    justifyContent: 'center',
    marginVertical: -10,
    paddingLeft: THEME.spacing.md,
  },
  dimmed: { opacity: 0.5 },
  removeText: { fontSize: 14, fontWeight: '700', color: TONE_COLORS.danger.text },
});
