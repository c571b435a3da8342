import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { label } from '@/core/format/display';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { Stay } from '../../core/records/stay';
import { roomPlace } from '../desk/stay-rules';
import { boardTone, stayCaption, stayEdge, stayNights, stayPills } from './board-rules';

export function StayCard({ stay, businessDate }: { stay: Stay; businessDate: string }) {
  const router = useRouter();
  const name = stay.guestName || 'Guest';
  return (
    <RecordCard
      title={name}
      caption={stayCaption(stay)}
      right={<Text style={styles.room}>{stay.room?.number ?? '—'}</Text>}
      edge={stayEdge(stay, businessDate)}
      spokenLabel={`${name}, ${label(stay.status)}`}
      onPress={() => router.navigate({ pathname: '/(ops)/front-desk/[stayId]', params: { stayId: stay.id } })}
    >
      <View style={opsStyles.wrap}>
        {stayPills(stay, businessDate).map((pill, index) => (
          <Pill key={index} {...pill} />
        ))}
      </View>
    </RecordCard>
  );
}

/** Several rooms of one booking that arrive together. */
export function BookingGroupCard({ stays }: { stays: Stay[] }) {
  const router = useRouter();
  const [first] = stays;
  if (!first) return null;
  const reference = first.booking?.reference;
  const count = (wanted: Stay['status']) => stays.filter(({ status }) => status === wanted).length;
  const pending = count('reserved');
  return (
    <RecordCard
      title={first.guestName || 'Group booking'}
      caption={`${reference || '—'} · ${stays.length} rooms · ${stayNights(first)}`}
      right={`${pending} pending`}
      spokenLabel={`Booking ${reference ?? ''}, ${stays.length} rooms`}
      onPress={() =>
        router.navigate({
          pathname: '/(ops)/front-desk/group',
          params: { bookingId: first.bookingId, stayIds: stays.map(({ id }) => id).join(',') },
        })
      }
    >
      <View style={opsStyles.wrap}>
        <Pill text={`${count('checked_in')} checked in`} tone="success" />
        <Pill text={`${pending} pending`} tone={pending > 0 ? 'info' : 'neutral'} />
        {first.booking?.isAgentBooking && <Pill text="Agent" tone="accent" />}
      </View>
      <View style={styles.rooms}>
        {stays.map(({ id, roomIndex, room, guestName, status }) => (
          <View key={id} style={styles.line}>
            <Text style={styles.text}>
              {`${roomPlace(roomIndex)} · ${room?.number ?? 'Unassigned'} · ${guestName || 'Guest'}`}
            </Text>
            <Pill text={label(status)} tone={boardTone(status)} />
          </View>
        ))}
      </View>
      <Text style={styles.open}>Open booking room check-in ›</Text>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  room: { fontSize: 22, lineHeight: 26, fontWeight: '800', color: THEME.colors.text },
  rooms: { gap: 6, marginTop: 10 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { flex: 1, fontSize: 14, lineHeight: 20, color: THEME.colors.text },
  open: { fontSize: 14, fontWeight: '700', color: THEME.colors.accentHover, marginTop: 10 },
});
