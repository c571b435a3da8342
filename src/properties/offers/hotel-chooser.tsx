import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, TextInput, View } from 'react-native';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { FieldLabel } from '@/core/ui/fields/field-frame';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { matchingHotels } from '../matching-hotels';

/** More rows at once would be slow to draw; nobody reads them all. */
const MOST_ROWS = 100;

interface HotelChooserProps {
  hotels: readonly Hotel[];
  chosen: string[];
  onChange: (chosen: string[]) => void;
  disabled: boolean;
}

export function HotelChooser({ hotels, chosen, onChange, disabled }: HotelChooserProps) {
  const [hotelSearch, setHotelSearch] = useState('');
  const matching = matchingHotels(hotels, hotelSearch);
  const shown = matching.filter(({ id }, index) => index < MOST_ROWS || chosen.includes(id));
  const more = matching.length - shown.length;
  const toggle = (id: string) =>
    onChange(chosen.includes(id) ? chosen.filter((one) => one !== id) : [...chosen, id]);

  return (
    <View style={styles.block}>
      <View style={styles.head}>
        <FieldLabel>Select hotels * ({chosen.length})</FieldLabel>
        {chosen.length > 0 && (
          <Pressable role="button" disabled={disabled} onPress={() => onChange([])} style={styles.clear}>
            <Text style={styles.clearText}>Clear</Text>
          </Pressable>
        )}
      </View>
      {hotels.length > 6 && (
        <TextInput
          aria-label="Search hotel or city"
          placeholder="Search hotel or city"
          placeholderTextColor={THEME.colors.textLight}
          autoCorrect={false}
          value={hotelSearch}
          onChangeText={setHotelSearch}
          style={[opsStyles.input, styles.search]}
        />
      )}
      <ScrollView nestedScrollEnabled keyboardShouldPersistTaps="handled" style={styles.list}>
        {matching.length === 0 && <Text style={styles.none}>No hotels match.</Text>}
        {shown.map(({ id, name, city }) => {
          const isChosen = chosen.includes(id);
          return (
            <Pressable
              key={id}
              role="checkbox"
              aria-checked={isChosen}
              aria-label={city ? `${name}, ${city}` : name}
              disabled={disabled}
              onPress={() => toggle(id)}
              style={({ pressed }) => [styles.row, pressed && styles.pressed]}
            >
              <View style={[styles.box, isChosen && styles.checked]}>
                {isChosen && <Text style={styles.check}>✓</Text>}
              </View>
              <Text numberOfLines={1} style={styles.name}>
                {name}
              </Text>
              <Text numberOfLines={1} style={styles.city}>
                {city}
              </Text>
            </Pressable>
          );
        })}
        {more > 0 && <Text style={styles.none}>+{more} more: search by name or city</Text>}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { marginBottom: 12 },
  head: { flexDirection: 'row', justifyContent: 'space-between' },
  clear: { padding: 14, margin: -14 },
  clearText: { fontSize: 12, fontWeight: '600', color: THEME.colors.accentHover },
  search: { marginBottom: 8 },
  list: {
    maxHeight: 200,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    borderRadius: THEME.borderRadius.md,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44, paddingHorizontal: 12 },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  box: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: THEME.colors.textLight,
    borderRadius: 5,
  },
  checked: { borderColor: THEME.colors.primary, backgroundColor: THEME.colors.primary },
  check: { fontSize: 13, lineHeight: 16, fontWeight: '800', color: THEME.colors.textInverse },
  name: { flex: 1, fontSize: 14, color: THEME.colors.text },
  city: { maxWidth: '40%', fontSize: 13, color: THEME.colors.textSecondary },
  none: { padding: 12, fontSize: 13, color: THEME.colors.textSecondary },
});
