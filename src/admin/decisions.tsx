import { useState } from 'react';
import { StyleSheet, Text, type ViewStyle } from 'react-native';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useJustChanged } from '@/core/write/use-just-changed';
import type { RecordWrite } from '@/core/write/use-record-writes';

export interface Decision {
  title: string;
  look: 'approve' | 'primary' | 'quiet' | 'danger' | 'quietDanger';
}

interface DecisionsProps<One extends Decision> {
  explanation: string;
  decisions: readonly One[];
  write: Pick<RecordWrite<unknown>, 'isBusy' | 'isRunning'>;
  onDecide: (decision: One) => void;
}

/** What the administrator can decide about a record as it stands, one decision at a time. */
export function Decisions<One extends Decision>({
  explanation,
  decisions,
  write,
  onDecide,
}: DecisionsProps<One>) {
  const [taken, setTaken] = useState<string>();
  const isResting = useJustChanged(decisions.map(({ title }) => title));
  return (
    <Card style={styles.card}>
      <Text style={THEME.typography.body}>{explanation}</Text>
      {decisions.map((decision) => {
        const { title, look } = decision;
        return (
          <Button
            key={title}
            title={title}
            variant={look === 'danger' ? 'danger' : look.startsWith('quiet') ? 'outline' : 'primary'}
            loading={write.isRunning() && taken === title}
            disabled={write.isBusy || isResting}
            onPress={() => {
              setTaken(title);
              onDecide(decision);
            }}
            style={BACKGROUNDS[look]}
            textStyle={look === 'quietDanger' && styles.dangerText}
          />
        );
      })}
    </Card>
  );
}

const filled = (color: string): ViewStyle => ({ backgroundColor: color, borderColor: color });

// White on the plain colours would be hard to read.
const BACKGROUNDS: Partial<Record<Decision['look'], ViewStyle>> = {
  approve: filled(TONE_COLORS.success.text),
  danger: filled(TONE_COLORS.danger.text),
  quietDanger: { borderColor: TONE_COLORS.danger.text },
};

const styles = StyleSheet.create({
  // Room enough between two opposite decisions.
  card: { gap: THEME.spacing.md },
  dangerText: { color: TONE_COLORS.danger.text },
});
