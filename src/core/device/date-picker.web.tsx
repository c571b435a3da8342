import { useState } from 'react';
import { Modal, Pressable, StyleSheet, Text, View } from 'react-native';
import { WEEKDAYS } from '@/core/format/calendar';
import { usePanelAnimation } from '@/core/ui/reduced-motion';
import { THEME } from '@/core/ui/theme';
import type { DatePickerProps } from './date-picker';
import { monthGrid } from './month-grid';

export type { DatePickerProps };

const startOfDay = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

const spokenDay = (date: Date) =>
  date.toLocaleDateString('en-US', { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' });

export function DatePicker({ value, minimumDate, onConfirm, onDismiss }: DatePickerProps) {
  const earliest = minimumDate ? startOfDay(minimumDate) : -Infinity;
  const chosen = startOfDay(value);
  const today = startOfDay(new Date());
  const [month, setMonth] = useState(() => {
    const shown = new Date(Math.max(chosen, earliest));
    return new Date(shown.getFullYear(), shown.getMonth(), 1);
  });
  const monthAt = (step: number) => new Date(month.getFullYear(), month.getMonth() + step, 1);

  return (
    <Modal
      transparent
      animationType={usePanelAnimation(true)}
      onRequestClose={onDismiss}
      aria-label="Choose a date"
    >
      <View style={styles.screen}>
        <Pressable style={styles.backdrop} onPress={onDismiss} aria-hidden tabIndex={-1} />
        <View style={styles.sheet}>
          <View style={styles.header}>
            <MonthButton
              label="Previous month"
              symbol="‹"
              disabled={month.getTime() <= earliest}
              onPress={() => setMonth(monthAt(-1))}
            />
            <Text style={styles.month} role="heading" aria-live="polite">
              {month.toLocaleDateString('en-US', { month: 'long', year: 'numeric' })}
            </Text>
            <MonthButton label="Next month" symbol="›" onPress={() => setMonth(monthAt(1))} />
          </View>
          <View style={styles.week} aria-hidden>
            {WEEKDAYS.map((weekday) => (
              <Text key={weekday} style={styles.weekday}>
                {weekday}
              </Text>
            ))}
          </View>
          <View style={styles.weeks}>
            {monthGrid(month.getFullYear(), month.getMonth()).map((week, row) => (
              <View key={row} style={styles.week}>
                {week.map((day, column) =>
                  day ? (
                    <DayButton
                      key={column}
                      day={day}
                      selected={day.getTime() === chosen}
                      today={day.getTime() === today}
                      disabled={day.getTime() < earliest}
                      onPress={() => onConfirm(day)}
                    />
                  ) : (
                    <View key={column} style={styles.cell} />
                  ),
                )}
              </View>
            ))}
          </View>
          <Pressable role="button" onPress={onDismiss} style={styles.cancel}>
            <Text style={styles.cancelText}>Cancel</Text>
          </Pressable>
        </View>
      </View>
    </Modal>
  );
}

type MonthButtonProps = { label: string; symbol: string; disabled?: boolean; onPress: () => void };

function MonthButton({ label, symbol, disabled = false, onPress }: MonthButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={[styles.monthButton, disabled && styles.faded]}
    >
      <Text style={styles.monthSymbol}>{symbol}</Text>
    </Pressable>
  );
}

type DayButtonProps = {
  day: Date;
  selected: boolean;
  today: boolean;
  disabled: boolean;
  onPress: () => void;
};

function DayButton({ day, selected, today, disabled, onPress }: DayButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={spokenDay(day) + (selected ? ', selected' : '')}
      disabled={disabled}
      onPress={onPress}
      style={styles.cell}
    >
      <View style={[styles.day, today && styles.today, selected && styles.selected]}>
        <Text
          style={[styles.dayText, disabled && styles.dayTextDisabled, selected && styles.dayTextSelected]}
        >
          {day.getDate()}
        </Text>
      </View>
    </Pressable>
  );
}

const { colors, spacing, borderRadius, typography, shadows } = THEME;

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(15, 23, 42, 0.5)' },
  // Seven cells of 44 points fit a phone 320 points wide.
  sheet: {
    width: '100%',
    maxWidth: 360,
    paddingVertical: spacing.md,
    paddingHorizontal: 6,
    borderRadius: borderRadius.lg,
    backgroundColor: colors.surface,
    ...shadows.elevated,
  },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  month: typography.h2,
  monthButton: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.full,
  },
  monthSymbol: { fontSize: 28, lineHeight: 32, color: colors.accentHover },
  faded: { opacity: 0.3 },
  // Six weeks, so that the sheet keeps its height from month to month.
  weeks: { minHeight: 6 * 44 },
  week: { flexDirection: 'row' },
  weekday: {
    ...typography.caption,
    flex: 1,
    paddingVertical: spacing.sm,
    fontWeight: '600',
    textAlign: 'center',
  },
  cell: { flex: 1, height: 48, alignItems: 'center', justifyContent: 'center' },
  day: {
    width: 38,
    height: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: borderRadius.full,
  },
  today: { borderColor: colors.accent },
  selected: { backgroundColor: colors.accentHover },
  dayText: { ...typography.bodyMedium, fontSize: 15 },
  dayTextDisabled: { color: colors.borderDark },
  dayTextSelected: { color: colors.textInverse },
  cancel: {
    minWidth: 88,
    minHeight: 48,
    alignSelf: 'flex-end',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
  },
  cancelText: { ...typography.button, color: colors.accentHover },
});
