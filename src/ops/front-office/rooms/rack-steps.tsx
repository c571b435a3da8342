import { StyleSheet, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { shiftRackAnchor, windowHasDate, type RackView } from './rack-rules';

const STEP_WORDS: Readonly<Record<RackView, string>> = { today: 'Day', week: 'Week', month: 'Month' };

interface RackStepsProps {
  view: RackView;
  anchor: string;
  businessDate: string;
  onChange: (anchor: string) => void;
}

/** To the days before and after, and back to the present. */
export function RackSteps({ view, anchor, businessDate, onChange }: RackStepsProps) {
  const word = STEP_WORDS[view];
  const isMonth = view === 'month';
  const step = (steps: number) => () => onChange(shiftRackAnchor(view, anchor, steps));
  return (
    <View style={styles.row}>
      <Button size="sm" variant="secondary" style={styles.button} title={`‹ ${word}`} onPress={step(-1)} />
      <Button
        size="sm"
        variant="secondary"
        style={styles.button}
        title={isMonth ? 'This month' : 'Today'}
        disabled={isMonth ? windowHasDate(view, anchor, businessDate) : anchor === businessDate}
        onPress={() => onChange(businessDate)}
      />
      <Button size="sm" variant="secondary" style={styles.button} title={`${word} ›`} onPress={step(1)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8, marginBottom: 12 },
  button: { flex: 1, maxWidth: 160 },
});
