import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { DatePicker } from '@/core/device/date-picker';
import { formatDate, parseLocalDate, toLocalDateString } from '@/core/format/dates';
import { opsStyles } from '../screen/ops-styles';
import { THEME } from '../theme';
import { FieldFrame } from './field-frame';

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
  disabled?: boolean;
  /** Shares a row of fields with its neighbours. */
  flex?: boolean;
  error?: string | null;
  hint?: string | null;
}

export function DateField({
  label,
  value,
  onChange,
  placeholder = 'Select date',
  minimumDate,
  clearable = false,
  required = false,
  disabled = false,
  ...frame
}: DateFieldProps) {
  const [open, setOpen] = useState(false);
  const earliest = parseLocalDate(minimumDate) ?? undefined;
  const shown = value ? formatDate(value) : placeholder;

  return (
    <FieldFrame
      {...frame}
      label={required ? `${label} *` : label}
      oneLine
      labelRight={
        clearable &&
        !disabled &&
        !!value && (
          <Pressable
            role="button"
            aria-label={`Clear ${label}`}
            onPress={() => onChange('')}
            style={styles.clear}
          >
            <Text style={styles.clearText}>Clear</Text>
          </Pressable>
        )
      }
    >
      <Pressable
        role="button"
        aria-label={`${label}: ${shown}`}
        aria-expanded={open}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={() => setOpen(!open)}
        style={({ pressed }) => [
          opsStyles.input,
          styles.box,
          !!frame.error && styles.invalid,
          pressed && styles.pressed,
        ]}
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
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  // A full-size touch area that takes up no more room than the word.
  clear: { padding: 14, margin: -14 },
  clearText: { fontSize: 12, fontWeight: '600', color: THEME.colors.accentHover },
  box: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  invalid: { borderColor: THEME.colors.danger },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  value: { flexShrink: 1, fontSize: 15, color: THEME.colors.text },
  placeholder: { color: THEME.colors.textLight },
});
