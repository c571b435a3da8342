import { StyleSheet, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import type { MenuCourse } from '@/core/domain/operations/food';
import type { Form } from '@/core/form/use-write-form';
import type { PickedImage } from '@/core/photos/photo-rules';
import { Section } from '@/core/ui/cards/section';
import { Chip } from '@/core/ui/fields/chip';
import { Field } from '@/core/ui/fields/field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import type { OutletMenu } from '../../core/records/menu';
import { DishPhotoSection } from './dish-photo-section';
import { MENU_BADGES, MENU_COURSES, stationChoices, togglePaired, type MenuItemForm } from './dish-rules';
import { dishesOf } from './menu-rules';
import { OptionGroupsSection } from './option-groups-section';
import { PairingsSection } from './pairings-section';

interface DishFieldsProps {
  form: Form<MenuItemForm, never>;
  menu: OutletMenu;
  photo: { picked: PickedImage | null; setPicked: (photo: PickedImage | null) => void };
  dishId?: string;
}

const COURSES = [{ value: '' as MenuCourse | '', label: 'Not set' }, ...MENU_COURSES];

/** The whole form of a dish, in the order in which one thinks of it. */
export function DishFields({ form, menu, photo, dishId }: DishFieldsProps) {
  const { entries, edit, choice, isLocked } = form;
  return (
    <>
      <Basics form={form} menu={menu} />
      <Section title="Guest menu">
        <View style={opsStyles.fields}>
          <RadioChips label="Course" options={COURSES} {...choice('course')} />
          <Hint>
            Guests are offered missing courses (drinks, starters, sides, desserts) as “Complete your meal”.
          </Hint>
          <Field label="Labels">
            <View style={styles.chips}>
              {MENU_BADGES.map(({ tag, label }) => {
                const toggle = ({ badges }: MenuItemForm) => ({
                  badges: badges.includes(tag) ? badges.filter((badge) => badge !== tag) : [...badges, tag],
                });
                return (
                  <Chip
                    key={tag}
                    label={label}
                    active={entries.badges.includes(tag)}
                    onPress={() => edit(toggle)}
                    disabled={isLocked}
                  />
                );
              })}
            </View>
          </Field>
        </View>
      </Section>
      <PairingsSection
        dishes={dishesOf(menu)}
        dishId={dishId}
        pairedIds={entries.pairedItemIds}
        onTap={(id) => edit((now) => ({ pairedItemIds: togglePaired(now.pairedItemIds, id) }))}
        disabled={isLocked}
      />
      <DishPhotoSection picked={photo.picked} onPick={photo.setPicked} form={form} />
      <OptionGroupsSection
        groups={entries.groups}
        onChange={(groups) => edit({ groups })}
        disabled={isLocked}
      />
    </>
  );
}

function Basics({ form, menu: { outlet, categories } }: Pick<DishFieldsProps, 'form' | 'menu'>) {
  const { entries, edit, text, choice, isLocked } = form;
  const rate = String(amountOf(outlet.taxPercent));
  const stations = stationChoices(outlet, entries.station);
  return (
    <Section>
      <View style={opsStyles.fields}>
        <TextField label="Name" maxLength={150} autoCapitalize="words" {...text('name')} />
        <FieldRow>
          <TextField label="Price" flex keyboardType="decimal-pad" maxLength={10} {...text('price')} />
          <TextField
            label="GST % override"
            flex
            keyboardType="decimal-pad"
            maxLength={5}
            placeholder={rate}
            {...text('taxOverride')}
          />
        </FieldRow>
        <Hint>{`Leave GST empty to use the outlet rate (${rate}%).`}</Hint>
        <Toggle label="Vegetarian" {...choice('isVeg')} />
        <RadioChips
          label="Category"
          options={[
            { value: '', label: 'Uncategorized' },
            ...categories.map(({ id, name }) => ({ value: id, label: name })),
          ]}
          {...choice('categoryId')}
        />
        {stations.length > 0 && (
          <RadioChips
            label="Kitchen station"
            options={stations.map((station) => ({ value: station, label: station }))}
            value={entries.station.trim().toLowerCase()}
            onChange={(station) => edit({ station })}
            disabled={isLocked}
          />
        )}
        <TextField
          label="Prep time (min)"
          keyboardType="number-pad"
          maxLength={3}
          placeholder={String(outlet.defaultPrepMinutes || 20)}
          {...text('prepMinutes')}
          onChangeText={(typed) => edit({ prepMinutes: typed.replace(/\D/g, '') })}
        />
        <TextField
          label="Description"
          multiline
          maxLength={1000}
          style={styles.long}
          {...text('description')}
        />
        <TextField
          label="Other tags (internal)"
          placeholder="e.g. gluten free"
          autoCapitalize="none"
          {...text('tags')}
        />
      </View>
    </Section>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, columnGap: 6 },
  long: { minHeight: 88, textAlignVertical: 'top' },
});
