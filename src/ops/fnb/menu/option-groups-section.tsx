import { Pressable, StyleSheet, Text, TextInput, View } from 'react-native';
import { asTyped } from '@/core/form/typing';
import { Button } from '@/core/ui/button';
import { Section } from '@/core/ui/cards/section';
import { FieldRow } from '@/core/ui/fields/field-row';
import { named } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { MAX_GROUPS, MAX_OPTIONS, newGroup, type OptionGroupRow } from './option-group-rules';

interface OptionGroupsSectionProps {
  groups: OptionGroupRow[];
  onChange: (groups: OptionGroupRow[]) => void;
  disabled: boolean;
}

const COUNT = { flex: true, keyboardType: 'number-pad', maxLength: 2 } as const;

export function OptionGroupsSection({ groups, onChange, disabled }: OptionGroupsSectionProps) {
  return (
    <Section
      title="Options & add-ons"
      right={
        groups.length < MAX_GROUPS && (
          <Button
            title="+ Group"
            variant="secondary"
            size="sm"
            disabled={disabled}
            onPress={() => onChange([...groups, newGroup()])}
          />
        )
      }
    >
      {groups.length === 0 && (
        <Text style={opsStyles.caption}>For choices like spice level or extra cheese.</Text>
      )}
      {groups.map((group, position) => (
        <OptionGroupCard
          key={position}
          group={group}
          onChange={(changed) => onChange(groups.map((one, at) => (at === position ? changed : one)))}
          onRemove={() => onChange(groups.filter((_, at) => at !== position))}
          disabled={disabled}
        />
      ))}
    </Section>
  );
}

interface OptionGroupCardProps {
  group: OptionGroupRow;
  onChange: (group: OptionGroupRow) => void;
  onRemove: () => void;
  disabled: boolean;
}

function OptionGroupCard({ group, onChange, onRemove, disabled }: OptionGroupCardProps) {
  const { options } = group;
  const edit = (change: Partial<OptionGroupRow>) => onChange({ ...group, ...change });
  const editOption = (position: number, change: Partial<OptionGroupRow['options'][0]>) =>
    edit({ options: options.map((option, at) => (at === position ? { ...option, ...change } : option)) });
  const editable = !disabled;

  return (
    <View style={opsStyles.card}>
      <TextField
        label="Group name"
        placeholder="e.g. Spice level"
        maxLength={60}
        value={group.name}
        onChangeText={(name) => edit({ name })}
        editable={editable}
      />
      <FieldRow>
        <TextField
          label="Min picks"
          {...COUNT}
          value={group.minSelect}
          onChangeText={(typed) => edit({ minSelect: typed.replace(/\D/g, '') })}
          editable={editable}
        />
        <TextField
          label="Max picks"
          {...COUNT}
          value={group.maxSelect}
          onChangeText={(typed) => edit({ maxSelect: typed.replace(/\D/g, '') })}
          editable={editable}
        />
      </FieldRow>
      <View style={styles.heads}>
        <Text style={[opsStyles.label, styles.name]}>Options</Text>
        <Text style={[opsStyles.label, styles.price]}>Extra price</Text>
        {options.length > 1 && <View style={styles.besideRemove} />}
      </View>
      {options.map((option, position) => (
        <View key={position} style={styles.option}>
          <TextInput
            aria-label={`Option ${position + 1}`}
            placeholder="Option"
            placeholderTextColor={THEME.colors.textLight}
            maxLength={60}
            value={option.name}
            onChangeText={asTyped((name) => editOption(position, { name }))}
            editable={editable}
            style={[opsStyles.input, styles.name]}
          />
          <TextInput
            {...named('Extra price')}
            keyboardType="decimal-pad"
            // What is typed replaces the 0 instead of joining it.
            selectTextOnFocus
            maxLength={9}
            value={option.price}
            onChangeText={asTyped((price) => editOption(position, { price }))}
            editable={editable}
            style={[opsStyles.input, styles.price]}
          />
          {options.length > 1 && (
            <Pressable
              role="button"
              aria-label="Remove option"
              aria-disabled={disabled}
              disabled={disabled}
              onPress={() => edit({ options: options.filter((_, at) => at !== position) })}
              style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
            >
              <Text style={styles.cross}>✕</Text>
            </Pressable>
          )}
        </View>
      ))}
      <View style={opsStyles.actions}>
        {options.length < MAX_OPTIONS && (
          <Button
            title="Add option"
            variant="secondary"
            size="sm"
            disabled={disabled}
            onPress={() => edit({ options: [...options, { name: '', price: '0' }] })}
          />
        )}
        <Button title="Remove group" variant="secondary" size="sm" disabled={disabled} onPress={onRemove} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  heads: { flexDirection: 'row', gap: 8 },
  option: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 6 },
  name: { flex: 1, minWidth: 0 },
  price: { width: 96 },
  remove: {
    width: 44,
    minHeight: 44,
    marginHorizontal: -8,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THEME.borderRadius.full,
  },
  besideRemove: { width: 28 },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  cross: { fontSize: 16, color: THEME.colors.textSecondary },
});
