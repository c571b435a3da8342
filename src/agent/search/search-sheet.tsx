/*
 * Shows the dates, guests, rooms and star rating of a stay search as a form in a sheet. It keeps
 * no copy of them: a field sends its change through `edit` and gets the new value back in
 * `search`. The owner therefore has each change before Apply is pressed, and the buttons only pass
 * on the agent's wish.
 */
import { StyleSheet, View } from 'react-native';
import { areDates } from '@/core/format/calendar';
import { Button } from '@/core/ui/button';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { Field } from '@/core/ui/fields/field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { NumberTextInput } from '@/core/ui/fields/number-text-input';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { Sheet } from '@/core/ui/screen/sheet';
import { STARS, type StaySearch } from './stay-search-rules';

interface SearchSheetProps {
  search: StaySearch;
  /**
   * Each call carries a single field, so the owner has to merge it into the search and not replace
   * the search with it.
   */
  edit: (change: Partial<StaySearch>) => void;
  onClose: () => void;
  onReset: () => void;
  /**
   * Has no argument, because the owner already holds the values from `edit`.
   */
  onApply: () => void;
}

export function SearchSheet({ search, edit, onClose, onReset, onApply }: SearchSheetProps) {
  // Looks at one date at a time, so a mistake is marked at its own field and not at the other.
  const dateIssue = (text: string) => (areDates(text) ? null : 'Enter the date as YYYY-MM-DD.');
  // The chips work with text while `minStars` is a number, so it is turned into text for them and
  // back on a choice: '4' is stored as 4. Adults and rooms can't do without at least one, hence
  // their `min`.
  return (
    <Sheet
      visible
      hasCross
      title="Search & Stay Parameters"
      onClose={onClose}
      footer={
        <View style={styles.actions}>
          <Button title="Reset" variant="secondary" onPress={onReset} style={styles.reset} />
          <Button title="Apply Search" variant="accent" onPress={onApply} style={styles.apply} />
        </View>
      }
    >
      <DateTextField
        label="Check-in Date (YYYY-MM-DD)"
        placeholder="2026-10-05"
        value={search.checkIn}
        onChangeText={(checkIn) => edit({ checkIn })}
        error={dateIssue(search.checkIn)}
      />
      <DateTextField
        label="Check-out Date (YYYY-MM-DD)"
        placeholder="2026-10-08"
        value={search.checkOut}
        onChangeText={(checkOut) => edit({ checkOut })}
        error={dateIssue(search.checkOut)}
      />
      <FieldRow>
        <Field label="Adults" flex>
          <NumberTextInput min={1} value={search.adults} onValueChange={(adults) => edit({ adults })} />
        </Field>
        <Field label="Children" flex>
          <NumberTextInput value={search.children} onValueChange={(children) => edit({ children })} />
        </Field>
      </FieldRow>
      <Field label="Number of Rooms">
        <NumberTextInput min={1} value={search.rooms} onValueChange={(rooms) => edit({ rooms })} />
      </Field>
      <RadioChips
        label="Minimum Star Rating"
        options={STARS}
        value={String(search.minStars)}
        onChange={(stars) => edit({ minStars: Number(stars) })}
      />
    </Sheet>
  );
}

/**
 * Apply gets twice the width of Reset, after the gap of 8 is taken off.
 */
const styles = StyleSheet.create({
  actions: { flexDirection: 'row', gap: 8 },
  reset: { flex: 1 },
  apply: { flex: 2 },
});
