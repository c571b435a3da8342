import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { COLUMN } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';

interface PeriodRowProps {
  label: string;
  onMove: (steps: 1 | -1) => void;
  onToday: () => void;
}

/** The days in sight, with the way to those before and after them. */
export function PeriodRow({ label, onMove, onToday }: PeriodRowProps) {
  return (
    <View style={styles.row}>
      <Button
        title="◀"
        accessibilityLabel="Earlier"
        variant="secondary"
        size="sm"
        onPress={() => onMove(-1)}
      />
      <Pressable
        role="button"
        aria-label={`${label}. Tap for Today`}
        onPress={onToday}
        style={({ pressed }) => [styles.period, pressed && styles.pressed]}
      >
        <Text style={styles.label}>{label}</Text>
        <Text style={THEME.typography.caption}>Tap for Today</Text>
      </Pressable>
      <Button title="▶" accessibilityLabel="Later" variant="secondary" size="sm" onPress={() => onMove(1)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { ...COLUMN, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 6 },
  period: { flex: 1, minHeight: 48, marginVertical: -4, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  label: { ...opsStyles.title, fontVariant: ['tabular-nums'] },
});
