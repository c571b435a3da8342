import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { Chip } from '@/core/ui/fields/chip';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { Stepper } from '@/core/ui/fields/stepper';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { STAR_CHOICES, type HotelFilters } from './search-rules';

interface SearchFiltersProps {
  visible: boolean;
  filters: HotelFilters;
  onChange: (changes: Partial<HotelFilters>) => void;
  onClose: () => void;
  onReset: () => void;
  onApply: () => void;
}

export function SearchFilters({ visible, filters, onChange, onClose, onReset, onApply }: SearchFiltersProps) {
  return (
    <Sheet
      hasCross
      visible={visible}
      title="Search & Occupancy Filters"
      onClose={onClose}
      footer={
        <View style={styles.buttons}>
          <Button title="Reset" variant="secondary" onPress={onReset} style={styles.reset} />
          <Button title="Apply Filters" variant="accent" onPress={onApply} style={styles.apply} />
        </View>
      }
    >
      <View style={styles.body}>
        <View>
          <DateTextField
            label="Check-In Date (YYYY-MM-DD)"
            placeholder="2026-10-01"
            value={filters.checkIn}
            onChangeText={(checkIn) => onChange({ checkIn })}
          />
          <DateTextField
            label="Check-Out Date (YYYY-MM-DD)"
            placeholder="2026-10-04"
            value={filters.checkOut}
            onChangeText={(checkOut) => onChange({ checkOut })}
          />
        </View>
        <Counter
          label="Adults"
          hint="Ages 12+"
          value={filters.adults}
          least={1}
          onChange={(adults) => onChange({ adults })}
        />
        <Counter
          label="Children"
          hint="Ages 0–11"
          value={filters.children}
          least={0}
          onChange={(children) => onChange({ children })}
        />
        <Counter
          label="Number of Rooms"
          hint="Rooms needed"
          value={filters.rooms}
          least={1}
          onChange={(rooms) => onChange({ rooms })}
        />
        <View style={styles.starRating}>
          <Text style={styles.label}>Minimum Star Rating</Text>
          <View style={styles.chips}>
            {STAR_CHOICES.map((stars) => (
              <Chip
                key={stars}
                label={stars === 0 ? 'Any' : `${stars} ★ & up`}
                active={filters.minStars === stars}
                onPress={() => onChange({ minStars: stars })}
              />
            ))}
          </View>
        </View>
      </View>
    </Sheet>
  );
}

interface CounterProps {
  label: string;
  hint: string;
  value: number;
  least: number;
  onChange: (value: number) => void;
}

function Counter({ label, hint, value, least, onChange }: CounterProps) {
  return (
    <View style={styles.counter}>
      <View style={styles.counterNames}>
        <Text style={styles.label}>{label}</Text>
        <Text style={THEME.typography.caption}>{hint}</Text>
      </View>
      <Stepper
        name={label}
        value={value}
        onLess={value > least ? () => onChange(value - 1) : null}
        onMore={() => onChange(value + 1)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  body: { gap: THEME.spacing.md },
  buttons: { flexDirection: 'row', gap: THEME.spacing.sm },
  reset: { flex: 1 },
  apply: { flex: 2 },
  label: { ...THEME.typography.bodyMedium, fontWeight: '600' },
  counter: { flexDirection: 'row', alignItems: 'center' },
  counterNames: { flex: 1, gap: 2 },
  starRating: { gap: 10 },
  // So close that all four stand side by side on a narrow phone.
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: THEME.spacing.xs },
});
