import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { Chip } from '@/core/ui/chip';
import { TextField } from '@/core/ui/text-field';
import { THEME } from '@/core/ui/theme';
import { GuestSheet } from '@/guest/guest-sheet';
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
    <GuestSheet
      visible={visible}
      title="Search & Occupancy Filters"
      onClose={onClose}
      footer={
        <>
          <Button title="Reset" variant="secondary" onPress={onReset} style={styles.reset} />
          <Button title="Apply Filters" variant="accent" onPress={onApply} style={styles.apply} />
        </>
      }
    >
      <View>
        <TextField
          label="Check-In Date (YYYY-MM-DD)"
          placeholder="2026-10-01"
          value={filters.checkIn}
          onChangeText={(checkIn) => onChange({ checkIn })}
        />
        <TextField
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
    </GuestSheet>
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
      <Step
        sign="-"
        name={`${label}: one less`}
        disabled={value <= least}
        onPress={() => onChange(value - 1)}
      />
      <Text accessibilityLiveRegion="polite" aria-label={`${label}: ${value}`} style={styles.value}>
        {value}
      </Text>
      <Step sign="+" name={`${label}: one more`} onPress={() => onChange(value + 1)} />
    </View>
  );
}

interface StepProps {
  sign: '-' | '+';
  name: string;
  disabled?: boolean;
  onPress: () => void;
}

function Step({ sign, name, disabled = false, onPress }: StepProps) {
  return (
    <Pressable
      role="button"
      aria-label={name}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.step, pressed && styles.pressed, disabled && styles.disabled]}
    >
      <Text style={styles.sign}>{sign}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  reset: { flex: 1 },
  apply: { flex: 2 },
  label: { ...THEME.typography.bodyMedium, fontWeight: '600' },
  counter: { flexDirection: 'row', alignItems: 'center' },
  counterNames: { flex: 1, gap: 2 },
  value: { minWidth: 44, fontSize: 17, fontWeight: '700', textAlign: 'center', color: THEME.colors.text },
  step: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THEME.borderRadius.full,
    borderWidth: 1,
    borderColor: THEME.colors.borderDark,
  },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  disabled: { opacity: 0.4 },
  sign: { fontSize: 20, lineHeight: 24, fontWeight: '600', color: THEME.colors.text },
  starRating: { gap: 10 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: THEME.spacing.sm },
});
