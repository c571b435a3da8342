import { use, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { label, shortDate } from '@/core/format/display';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { FillsRow } from '@/core/ui/cards/record-card';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { HousekeepingRoom } from '../../core/records/housekeeping';
import { HK_TONES } from '../rooms/room-tones';
import { openTask } from './board-rules';

/** Read at arm's length in a corridor: the number and the state come first. */
export function RoomCard({ room, children }: { room: HousekeepingRoom; children?: ReactNode }) {
  const isBlocked = room.occupancy === 'blocked';
  const tone = HK_TONES[room.housekeepingStatus] ?? 'neutral';
  const task = openTask(room);
  return (
    <Card
      edge={isBlocked ? 'danger' : tone}
      style={[styles.card, isBlocked && styles.blocked, use(FillsRow) && styles.fills]}
    >
      <View>
        <View style={styles.head}>
          <Text style={styles.number}>Room {room.number}</Text>
          <Pill large text={label(room.housekeepingStatus)} tone={tone} />
        </View>
        <Text style={styles.place}>
          {[room.categoryName, room.floor && `Floor ${room.floor}`].filter(Boolean).join(' · ')}
        </Text>
      </View>
      <View style={styles.pills}>
        {isBlocked && <Pill large text="Out of order" tone="danger" />}
        {room.currentStay ? (
          <Pill
            large
            text={`In house · leaves ${shortDate(room.currentStay.departureDate)}`}
            tone="success"
          />
        ) : (
          room.occupancy === 'vacant' && <Pill large text="Vacant" />
        )}
        {room.arrivalToday && <Pill large text="Arrival today" tone="info" />}
        {task && <Pill large text={`${label(task.status)}: ${task.title}`} tone="warning" />}
      </View>
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: 12 },
  blocked: { borderColor: TONE_COLORS.danger.border },
  fills: { flexGrow: 1 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  number: { flex: 1, fontSize: 26, lineHeight: 32, fontWeight: '800', color: THEME.colors.text },
  place: { fontSize: 15, lineHeight: 21, color: THEME.colors.textSecondary },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
});
