import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { RoomCheckInResult } from '../../core/records/check-in';
import { roomPlace } from '../desk/stay-rules';

/** What became of each room, those that failed first. */
export function CheckInResult({ results }: { results: RoomCheckInResult[] }) {
  const failed = results.filter(({ status }) => status === 'failed');
  const arrived = results.filter(({ status }) => status === 'checked_in');
  return (
    <Card title="Check-in result" style={styles.card}>
      <View style={styles.pills}>
        <Pill text={`${arrived.length} successful`} tone="success" />
        <Pill text={`${failed.length} failed`} tone={failed.length > 0 ? 'danger' : 'neutral'} />
      </View>
      {failed.map(({ stayId, roomIndex, error }) => (
        <Text key={stayId} style={[styles.line, styles.failed]}>
          {`${roomPlace(roomIndex)}: ${error || 'Check-in failed'}`}
        </Text>
      ))}
      {arrived.map(({ stayId, roomIndex, alreadyCheckedIn }) => (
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
