/*
 * Offers a fixed list of amenities as chips that work like checkboxes. It keeps no state: a chip
 * is ticked if the form's `amenities` include its name, and a press hands the whole list from
 * `toggleAmenity` to `edit`. The tick changes when the new entries come back in.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { FormFields } from './form-fields';
import { FormSection } from './form-section';
import { PROPERTY_AMENITIES, toggleAmenity } from './property-form-rules';

export function AmenitiesTab({ entries: { amenities }, edit, isLocked }: FormFields) {
  return (
    <FormSection title="Hotel Amenities" subtitle="Select all conveniences and guest facilities available">
      <View style={styles.chips}>
        {PROPERTY_AMENITIES.map((name) => {
          // Compared by exact text, so a name changed in `PROPERTY_AMENITIES` would no longer tick
          // for records that hold the former one.
          const isHeld = amenities.includes(name);
          // The label is the bare name, so that the drawn ✓ or + isn't read out; `aria-checked`
          // tells the state.
          return (
            <Pressable
              key={name}
              role="checkbox"
              aria-label={name}
              aria-checked={isHeld}
              aria-disabled={isLocked}
              disabled={isLocked}
              onPress={() => edit({ amenities: toggleAmenity(amenities, name) })}
              style={({ pressed }) => [
                styles.chip,
                isHeld && styles.held,
                (pressed || isLocked) && styles.dimmed,
              ]}
            >
              <Text style={[styles.label, isHeld && styles.heldLabel]}>
                {isHeld ? `✓ ${name}` : `+ ${name}`}
              </Text>
            </Pressable>
          );
        })}
      </View>
      <Text style={styles.count}>{`${amenities.length} amenities selected`}</Text>
    </FormSection>
  );
}

/**
 * Has to stand above `styles`, which reads it as soon as the module loads.
 */
const { success } = TONE_COLORS;

/**
 * `held` and `heldLabel` come later in the style arrays and override colours only. `minHeight` and
 * `maxWidth` let a long name wrap and its chip grow instead of running over the edge.
 */
const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    minHeight: 44,
    maxWidth: '100%',
    justifyContent: 'center',
    paddingVertical: 8,
    paddingHorizontal: 14,
    borderRadius: THEME.borderRadius.full,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    backgroundColor: THEME.colors.surface,
  },
  held: { borderColor: success.border, backgroundColor: success.background },
  dimmed: { opacity: 0.6 },
  label: { fontSize: 14, fontWeight: '600', color: THEME.colors.textSecondary },
  heldLabel: { color: success.text },
  count: { ...THEME.typography.bodyMedium, marginTop: THEME.spacing.md },
});
