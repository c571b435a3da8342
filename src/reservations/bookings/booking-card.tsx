import { StyleSheet, Text, View } from 'react-native';
import type { Booking } from '@/core/domain/bookings/booking';
import { sourceLabel } from '@/core/domain/bookings/offline-booking';
import { formatCurrency } from '@/core/format/currency';
import { orDash, unbroken } from '@/core/format/words';
import { Badge } from '@/core/ui/cards/badge';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { statusTone, stayLine } from './booking-rules';

/** One booking of the list, in which the desk looks for a name. */
export function BookingCard({ booking, onPress }: { booking: Booking; onPress: () => void }) {
  const { bookingReference, bookingSource, status, hotelName, roomType, numRooms, metadata } = booking;
  const { guestName, guestEmail, guestPhone, grandTotal, currency } = booking;
  return (
    <RecordCard
      title={`👤 ${guestName || guestEmail || 'Guest'}`}
      right={<Badge label={status} variant={statusTone(status)} />}
      caption={`Ref: ${bookingReference} · ${hotelName || 'Property'}`}
      onPress={onPress}
    >
      <Text style={opsStyles.line}>📅 {stayLine(booking)}</Text>
      <Text style={styles.line}>
        🚪 {roomType || 'Room'} {unbroken(`• ${orDash(numRooms)} Room(s)`)}
      </Text>
      {!!guestPhone && <Text style={styles.line}>📞 {guestPhone}</Text>}
      {metadata.offline && (
        <View style={opsStyles.wrap}>
          <Pill text={`${sourceLabel(bookingSource)} · recorded by property`} tone="accent" />
        </View>
      )}
      <View style={styles.foot}>
        <View style={styles.total}>
          <Text style={THEME.typography.caption}>Total Revenue</Text>
          <Text style={styles.amount}>{formatCurrency(grandTotal, currency)}</Text>
        </View>
        <Text style={styles.details}>View Details →</Text>
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  line: { ...THEME.typography.body, marginTop: 2 },
  foot: { flexDirection: 'row', alignItems: 'flex-end', gap: 12, marginTop: 10 },
  total: { flex: 1 },
  amount: { ...opsStyles.title, fontVariant: ['tabular-nums'] },
  details: { fontSize: 13, fontWeight: '600', color: THEME.colors.accentHover },
});
