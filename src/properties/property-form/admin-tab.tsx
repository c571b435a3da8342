/*
 * Edits the commission rate, the owner and the payment policy lock of the property form. None of
 * these values is kept here: each control shows what `entries` holds and reports a change through
 * `edit`, so a choice shows only when new entries are passed back in. The hoteliers are loaded by
 * a query and go through `Loaded` to `OwnerChoice`, whose own state is just the search text.
 * `isLocked` turns off all three settings, while the list can still be searched.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';
import { UserRole } from '@/core/domain/enums';
import type { User } from '@/core/domain/user';
import { usersService } from '@/core/domain/users-service';
import { isFound } from '@/core/format/words';
import { Loaded } from '@/core/query/loaded';
import { RadioMark } from '@/core/ui/fields/choice-card';
import { Field } from '@/core/ui/fields/field';
import { NumberTextInput } from '@/core/ui/fields/number-text-input';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { THEME } from '@/core/ui/theme';
import type { FormFields } from './form-fields';
import { FormSection } from './form-section';
import { ownerLabel } from './property-form-rules';

/**
 * Label of the choice whose id is null. It is filtered like the names, so a search can hide it
 * too.
 */
const UNASSIGNED = 'Platform / Unassigned (Admin Owned)';
/** So many can be looked through without a search. */
const SHORT_LIST = 8;

export function AdminTab({ entries, edit, isLocked }: FormFields) {
  // Role and limit are fixed, so the key needn't name them. If either came to vary it would have
  // to join the key, or different lists would share one cache entry.
  const hoteliers = useQuery({
    queryKey: ['admin-hoteliers-dropdown'],
    // The search in `OwnerChoice` works on this one answer of up to 100 hoteliers and sends no
    // request of its own.
    queryFn: async () => (await usersService.findAll({ role: UserRole.HOTELIER, limit: 100 })).data,
  });
  return (
    <FormSection
      title="Super Admin Settings"
      subtitle="Ownership delegation, commission fee, and policy overrides"
    >
      <Field label="Commission Rate (%)">
        <NumberTextInput
          integer={false}
          max={100}
          value={entries.commissionRate}
          onValueChange={(commissionRate) => edit({ commissionRate })}
          editable={!isLocked}
        />
      </Field>
      <Field label="Assign to Hotelier Owner">
        <Loaded query={hoteliers} failed="Could not load the hoteliers" loading="Loading hoteliers…">
          {(list) =>
            list.length > 0 ? (
              <OwnerChoice
                hoteliers={list}
                ownerId={entries.ownerId}
                onChoose={(ownerId) => edit({ ownerId })}
                isLocked={isLocked}
              />
            ) : (
              <Text style={styles.none}>No registered hoteliers found.</Text>
            )
          }
        </Loaded>
      </Field>
      <Toggle
        label="Lock Payment Policy for Hotelier"
        hint="Prevent hotelier from overriding cancellation & deposit settings"
        value={entries.paymentPolicyLockedByAdmin}
        onChange={(paymentPolicyLockedByAdmin) => edit({ paymentPolicyLockedByAdmin })}
        disabled={isLocked}
        warns
      />
    </FormSection>
  );
}

interface OwnerChoiceProps {
  hoteliers: User[];
  /**
   * Null means that the property is unassigned; it is a choice like the others, not a value still
   * to come.
   */
  ownerId: string | null;
  onChoose: (ownerId: string | null) => void;
  isLocked: boolean;
}

function OwnerChoice({ hoteliers, ownerId, onChoose, isLocked }: OwnerChoiceProps) {
  // Narrows only what is shown: an owner who is filtered out stays chosen. The field is drawn from
  // nine hoteliers on, by the length of the full list and not of the matches, so it doesn't vanish
  // while someone types.
  const [search, setSearch] = useState('');
  // The unassigned choice goes in front, before the filter runs. Therefore `choices` can end up
  // empty, which the text below the rows covers. Trimming keeps a stray space at either end from
  // changing the matches.
  const choices = [
    { id: null, label: UNASSIGNED },
    ...hoteliers.map((hotelier) => ({ id: hotelier.id, label: ownerLabel(hotelier) })),
  ].filter(({ label }) => isFound(search.trim(), [label]));

  // With 'handled', a tap on a row while the keyboard is open chooses at once instead of only
  // closing the keyboard.
  return (
    <>
      {hoteliers.length > SHORT_LIST && (
        <TextField
          label="Find a hotelier"
          placeholder="Name, company or email"
          value={search}
          onChangeText={setSearch}
          autoCorrect={false}
        />
      )}
      <ScrollView
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        role="radiogroup"
        aria-label="Assign to Hotelier Owner"
        style={styles.choices}
      >
        {choices.map(({ id, label }) => {
          // For a property without an owner both sides are null, which marks the unassigned row.
          // As a `key`, null becomes the text "null", so that row still has one of its own.
          const isChosen = id === ownerId;
          return (
            <Pressable
              key={id}
              role="radio"
              aria-checked={isChosen}
              aria-label={label}
              disabled={isLocked}
              onPress={() => onChoose(id)}
              style={({ pressed }) => [
                styles.choice,
                isChosen && styles.chosen,
                (pressed || isLocked) && styles.dimmed,
              ]}
            >
              <RadioMark chosen={isChosen} />
              <Text style={styles.label}>{label}</Text>
            </Pressable>
          );
        })}
        {choices.length === 0 && <Text style={[styles.none, styles.choice]}>Nobody matches.</Text>}
      </ScrollView>
    </>
  );
}

/**
 * Rows are at least 48 high, so 320 shows at most six whole ones and a part of the seventh; the
 * rest is reached by scrolling inside the list. That is why it has `nestedScrollEnabled`, which
 * Android needs for a list within another scrolling view. `flex` on `label` lets a long one wrap
 * beside the radio mark.
 */
const styles = StyleSheet.create({
  none: { ...THEME.typography.body, color: THEME.colors.textSecondary },
  choices: {
    maxHeight: 320,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surface,
  },
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingVertical: 10,
    paddingHorizontal: 12,
  },
  chosen: { backgroundColor: THEME.colors.surfaceSubtle },
  dimmed: { opacity: 0.6 },
  label: { ...THEME.typography.body, flex: 1, color: THEME.colors.text },
});
