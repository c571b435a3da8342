/*
 * Lays out the fields for a property's name, stars, contacts, times and description. It holds no
 * values itself. Each text field is tied to its entry by what `text` returns for that key, while
 * the stars read `entries.starRating` and write through `edit`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { counted } from '@/core/format/words';
import { Field } from '@/core/ui/fields/field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import { THEME } from '@/core/ui/theme';
import type { FormFields } from './form-fields';
import { FormSection } from './form-section';

/**
 * `text(...)` is spread last in each field, so whatever it returns wins over a prop of the same
 * name before it; a new fixed prop that must hold has to come after it. `isLocked` is applied here
 * to the stars alone, so any locking of the text fields has to come with what `text` returns.
 */
export function BasicTab({ entries, edit, text, isLocked }: FormFields) {
  // The stars act as one radio group: a press sets its number and none clears the rating. A
  // missing rating, or one that isn't a whole number from 1 to 5, leaves all five unmarked. The
  // spoken label is a counted word, as a row of repeated emoji would be tedious to hear.
  return (
    <FormSection title="Basic Property Information" subtitle="Essential hotel identity and operational hours">
      <TextField
        label="Hotel Name *"
        placeholder="e.g. Grand Talvor Hotel & Suites"
        autoCapitalize="words"
        {...text('name')}
      />
      <Field label="Star Rating (1 - 5 Stars)">
        <View role="radiogroup" aria-label="Star Rating" style={styles.stars}>
          {[1, 2, 3, 4, 5].map((stars) => (
            <Pressable
              key={stars}
              role="radio"
              aria-label={counted(stars, 'star')}
              aria-checked={entries.starRating === stars}
              disabled={isLocked}
              onPress={() => edit({ starRating: stars })}
              style={({ pressed }) => [
                styles.rating,
                entries.starRating === stars && styles.chosen,
                (pressed || isLocked) && styles.dimmed,
              ]}
            >
              <Text style={styles.star}>{'⭐'.repeat(stars)}</Text>
            </Pressable>
          ))}
        </View>
      </Field>
      <TextField
        label="Phone Number"
        placeholder="+1 234 567 890"
        {...INPUT.phone}
        {...text('phoneNumber')}
      />
      <TextField
        label="Email Address"
        placeholder="contact@yourhotel.com"
        {...INPUT.email}
        {...text('email')}
      />
      <TextField
        label="Website URL"
        placeholder="https://www.yourhotel.com"
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
        {...text('website')}
      />
      <FieldRow>
        <TextField label="Check-in Time" flex placeholder="14:00" {...text('checkInTime')} />
        <TextField label="Check-out Time" flex placeholder="12:00" {...text('checkOutTime')} />
      </FieldRow>
      <TextField
        label="Property Description"
        placeholder="Detailed overview of the property, surroundings, and guest appeal..."
        multiline
        numberOfLines={4}
        style={styles.description}
        {...text('description')}
      />
    </FormSection>
  );
}

/**
 * Five ratings of at least 44 and four gaps of 4 need 236 points; `flexGrow` shares out what is
 * left, and a narrower row wraps. `chosen` comes after `rating` in the style array and so replaces
 * its border and background. `textAlignVertical` starts the description at the top on Android,
 * where a tall input would otherwise centre its text.
 */
const styles = StyleSheet.create({
  // All five fit into one line of a small phone.
  stars: { flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
  rating: {
    flexGrow: 1,
    minWidth: 44,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderRadius: THEME.borderRadius.md,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    backgroundColor: THEME.colors.surface,
  },
  chosen: { borderColor: THEME.colors.primary, backgroundColor: THEME.colors.primary },
  dimmed: { opacity: 0.6 },
  star: { fontSize: 12 },
  description: { minHeight: 104, textAlignVertical: 'top' },
});
