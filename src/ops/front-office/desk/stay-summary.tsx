import { useRouter } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { canOpen } from '@/core/domain/operations/ops-screens';
import { guestBalance, label, money, shortDate } from '@/core/format/display';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { heading } from '@/core/ui/screen/heading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useOpenProperty } from '../../core/ops-provider';
import type { Stay, StayFolio } from '../../core/records/stay';
import { guestOwes, partyText, roomPlace, stayTone } from './stay-rules';

/** What is booked, in which room, and what is owed. */
export function StaySummary({ stay }: { stay: Stay }) {
  const { booking, room, folios, alerts } = stay;
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <View style={styles.booked}>
          <Text {...heading(2)} style={THEME.typography.h2}>
            {stay.categoryName}
          </Text>
          <Text style={opsStyles.line}>
            {`${shortDate(stay.arrivalDate)} → ${shortDate(stay.departureDate)} · ${partyText(stay, ', ')}`}
          </Text>
          {!!booking?.numRooms && booking.numRooms > 1 && (
            <Text style={opsStyles.caption}>{`${roomPlace(stay.roomIndex)} of ${booking.numRooms}`}</Text>
          )}
        </View>
        <View style={styles.room}>
          <Text style={styles.roomNumber}>{room?.number ?? '—'}</Text>
          <Text style={[styles.roomState, room?.housekeepingStatus === 'dirty' && styles.warning]}>
            {room ? label(room.housekeepingStatus) : 'No room'}
          </Text>
        </View>
      </View>

      <View style={styles.pills}>
        <Pill text={label(stay.status)} tone={stayTone(stay.status)} />
        {!!booking && (
          <>
            <Pill text={label(booking.source)} />
            <Pill text={`Payment ${label(booking.paymentStatus)}`} />
            {booking.isAgentBooking && <Pill text="Agent booking" tone="accent" />}
          </>
        )}
      </View>

      {!!booking?.specialRequests && (
        <Text style={styles.line}>{`Guest request: ${booking.specialRequests}`}</Text>
      )}

      {folios.length > 0 && (
        <View style={styles.bills}>
          {folios.map((folio) => (
            <FolioLine key={folio.id} folio={folio} currency={booking?.currency} />
          ))}
        </View>
      )}
      {guestOwes(stay) && (
        <Text style={styles.owes}>{`Guest owes ${money(guestBalance(folios), booking?.currency)}`}</Text>
      )}
      {alerts.map((alert) => (
        <Text key={alert} style={[styles.line, styles.warning]}>{`⚠ ${alert}`}</Text>
      ))}
    </Card>
  );
}

function FolioLine({ folio, currency }: { folio: StayFolio; currency?: string }) {
  const router = useRouter();
  const { scope } = useOpenProperty();
  const kind = folio.type === 'guest' ? 'guest' : 'company/agent';
  const text = `${folio.folioNumber} (${kind}) · balance ${money(folio.balance, currency)}`;
  if (!canOpen(scope, 'folios')) return <Text style={[styles.line, styles.bill]}>{text}</Text>;
  return (
    <Pressable
      role="link"
      aria-label={`Open folio ${folio.folioNumber}`}
      onPress={() => router.navigate({ pathname: '/(ops)/folio', params: { folioId: folio.id } })}
      style={({ pressed }) => [styles.bill, pressed && styles.pressed]}
    >
      <Text style={[styles.line, styles.link]}>{`${text} ›`}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: THEME.spacing.md },
  head: { flexDirection: 'row', gap: 12 },
  booked: { flex: 1 },
  room: { alignItems: 'flex-end', maxWidth: '40%' },
  roomNumber: { fontSize: 32, lineHeight: 38, fontWeight: '800', color: THEME.colors.text },
  roomState: { fontSize: 13, fontWeight: '600', color: THEME.colors.textSecondary },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  line: { fontSize: 15, lineHeight: 21, color: THEME.colors.text },
  warning: { color: TONE_COLORS.warning.text },
  bills: { borderTopWidth: 1, borderTopColor: THEME.colors.border, paddingTop: 4, marginBottom: -4 },
  bill: { minHeight: 44, justifyContent: 'center', textAlignVertical: 'center' },
  pressed: { opacity: 0.6 },
  link: { color: THEME.colors.accentHover, fontWeight: '600' },
  owes: {
    padding: 12,
    borderWidth: 1,
    borderRadius: THEME.borderRadius.md,
    borderColor: TONE_COLORS.danger.border,
    backgroundColor: TONE_COLORS.danger.background,
    color: TONE_COLORS.danger.text,
    fontSize: 20,
    lineHeight: 26,
    fontWeight: '800',
    textAlign: 'center',
    fontVariant: ['tabular-nums'],
  },
});
