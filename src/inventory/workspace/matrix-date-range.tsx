import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { DatePicker } from '@/core/device/date-picker';
import { formatDate, parseLocalDate, toLocalDateString } from '@/core/format/dates';
import { Button } from '@/core/ui/button';
import { Section } from '@/core/ui/cards/section';
import { FormError } from '@/core/ui/fields/form-error';
import { THEME } from '@/core/ui/theme';
import { defaultMatrixRange, matrixRangeError, withMatrixStart } from '../matrix-range-rules';

export function useMatrixDateRange(start: string) {
  const [range, setRange] = useState(() => defaultMatrixRange(start));
  const error = matrixRangeError(range.startDate, range.endDate);
  return {
    ...range,
    error,
    valid: error === null,
    setStartDate: (startDate: string) => setRange((current) => withMatrixStart(current, startDate)),
    setEndDate: (endDate: string) => setRange((current) => ({ ...current, endDate })),
  };
}

interface MatrixDateRangeProps {
  startDate: string;
  endDate: string;
  onStartDateChange: (date: string) => void;
  onEndDateChange: (date: string) => void;
  onLoad: () => void;
  error?: string | null;
  loading?: boolean;
}

export function MatrixDateRange({
  startDate,
  endDate,
  onStartDateChange,
  onEndDateChange,
  onLoad,
  error,
  loading = false,
}: MatrixDateRangeProps) {
  return (
    <Section title="Matrix Date Range" style={styles.section}>
      <View style={styles.row}>
        <DayButton label="Start Date" value={startDate} onChange={onStartDateChange} />
        <DayButton label="End Date" value={endDate} minimumDate={startDate} onChange={onEndDateChange} />
        <Button
          title={loading ? 'Loading…' : 'Load Calendar Matrix'}
          variant="secondary"
          size="sm"
          disabled={!!error || loading}
          onPress={onLoad}
          style={styles.load}
          textStyle={styles.loadText}
        />
      </View>
      <FormError>{error}</FormError>
    </Section>
  );
}

interface DayButtonProps {
  label: string;
  value: string;
  minimumDate?: string;
  onChange: (date: string) => void;
}

/** A `DateField` with its label inside: on a phone the prices below have to stay in sight. */
function DayButton({ label, value, minimumDate, onChange }: DayButtonProps) {
  const [isOpen, setIsOpen] = useState(false);
  const earliest = parseLocalDate(minimumDate) ?? undefined;
  return (
    <>
      <Pressable
        role="button"
        aria-label={`${label}: ${formatDate(value)}`}
        aria-expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        style={({ pressed }) => [styles.day, pressed && styles.pressed]}
      >
        <Text style={styles.label}>{label}</Text>
        <Text style={styles.date}>{formatDate(value)}</Text>
      </Pressable>
      {isOpen && (
        <DatePicker
          value={parseLocalDate(value) ?? earliest ?? new Date()}
          minimumDate={earliest}
          onConfirm={(date) => {
            setIsOpen(false);
            onChange(toLocalDateString(date));
          }}
          onDismiss={() => setIsOpen(false)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  section: { marginBottom: 0 },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginBottom: 12 },
  day: {
    flexGrow: 1,
    minHeight: 48,
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderWidth: 1,
    borderColor: THEME.colors.borderDark,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surface,
  },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  label: { fontSize: 12, lineHeight: 16, color: THEME.colors.textSecondary },
  date: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: THEME.colors.text },
  load: { flexGrow: 1, flexBasis: 90, paddingVertical: 4, paddingHorizontal: 2 },
  loadText: { fontSize: 12, lineHeight: 16 },
});
