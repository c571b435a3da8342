import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { DatePicker } from '@/core/device/date-picker';
import { formatDate, parseLocalDate, toLocalDateString } from '@/core/format/dates';
import { opsStyles } from './ops-styles';
import { THEME } from './theme';

interface DateFieldProps {
  label: string;
  /** "YYYY-MM-DD", or the empty text for none. */
  value: string;
  onChange: (value: string) => void;
  placeholder?: string;
  /** "YYYY-MM-DD" */
  minimumDate?: string;
  clearable?: boolean;
  required?: boolean;
}

export function DateField({
  label,
  value,
  onChange,
  placeholder = 'Select date',
  minimumDate,
  clearable = false,
  required = false,
}: DateFieldProps) {
  const [open, setOpen] = useState(false);
  const earliest = parseLocalDate(minimumDate) ?? undefined;
  const shown = value ? formatDate(value) : placeholder;

  return (
    <View>
      <View style={styles.head}>
        <Text numberOfLines={1} style={[opsStyles.label, styles.label]}>
          {required ? `${label} *` : label}
        </Text>
        {clearable && !!value && (
          <Pressable
            role="button"
            aria-label={`Clear ${label}`}
            onPress={() => onChange('')}
            style={styles.clear}
          >
            <Text style={styles.clearText}>Clear</Text>
          </Pressable>
        )}
      </View>
      <Pressable
        role="button"
        aria-label={`${label}: ${shown}`}
        aria-expanded={open}
        onPress={() => setOpen(!open)}
        style={[opsStyles.input, styles.box]}
      >
        <Text style={[styles.value, !value && styles.placeholder]}>{shown}</Text>
        <Text aria-hidden>📅</Text>
      </Pressable>
      {open && (
        <DatePicker
          value={parseLocalDate(value) ?? earliest ?? new Date()}
          minimumDate={earliest}
          onConfirm={(date) => {
            setOpen(false);
            onChange(toLocalDateString(date));
          }}
          onDismiss={() => setOpen(false)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 8 },
  label: { flexShrink: 1 },
  // A full-size touch area that takes up no more room than the word.
  clear: { padding: 14, margin: -14 },
  clearText: { fontSize: 12, fontWeight: '600', color: THEME.colors.accentHover },
  box: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  value: { flexShrink: 1, fontSize: 15, color: THEME.colors.text },
  placeholder: { color: THEME.colors.textLight },
});
