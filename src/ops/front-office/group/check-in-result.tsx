import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { GroupCheckInResult } from '../../core/records/check-in';
import { roomPlace } from '../desk/stay-rules';

/** What became of each room, those that failed first. */
export function CheckInResult({ result: { summary, results } }: { result: GroupCheckInResult }) {
  const failed = summary.failed ?? 0;
  const withStatus = (wanted: string) => results.filter(({ status }) => status === wanted);
  return (
    <Card title="Check-in result" style={styles.card}>
      <View style={styles.pills}>
        <Pill text={`${summary.checkedIn ?? 0} successful`} tone="success" />
        <Pill text={`${failed} failed`} tone={failed > 0 ? 'danger' : 'neutral'} />
      </View>
      {withStatus('failed').map(({ stayId, roomIndex, error }) => (
        <Text key={stayId} style={[styles.line, styles.failed]}>
          {`${roomPlace(roomIndex)}: ${error || 'Check-in failed'}`}
        </Text>
      ))}
      {withStatus('checked_in').map(({ stayId, roomIndex, alreadyCheckedIn }) => (
        <Text key={stayId} style={[styles.line, styles.done]}>
          {`${roomPlace(roomIndex)}: ${alreadyCheckedIn ? 'Already checked in' : 'Checked in successfully'}`}
        </Text>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: THEME.spacing.md },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  line: { fontSize: 15, lineHeight: 21 },
  failed: { color: TONE_COLORS.danger.text },
  done: { color: TONE_COLORS.success.text },
});
