import { StyleSheet, Text, View } from 'react-native';
import type { Booking } from '@/core/domain/bookings/booking';
import { formatCurrency } from '@/core/format/currency';
import { counted } from '@/core/format/words';
import { Badge } from '@/core/ui/cards/badge';
import { FactRow } from '@/core/ui/cards/fact-row';
import { RecordCard } from '@/core/ui/cards/record-card';
import { THEME } from '@/core/ui/theme';
import { overviewTone } from '@/reservations/bookings/booking-rules';
import { clientName } from './booking-rules';

/** One booking of the list, in which an agent looks for the client who calls. */
export function BookingCard({ booking, onPress }: { booking: Booking; onPress: () => void }) {
  const { bookingReference, status, hotel, room, numRooms, totalAmount, currency } = booking;
  return (
    <RecordCard
      title={hotel.name || 'Hotel Reservation'}
      caption={`#${bookingReference.toUpperCase()}`}
      right={<Badge label={status.toUpperCase()} variant={overviewTone(status)} />}
      onPress={onPress}
    >
      <View style={styles.facts}>
        <FactRow label="Client:" value={clientName(booking)} whole />
        <FactRow
          label="Room:"
          whole
          value={`${room.roomType || 'Standard Room'} (${counted(numRooms ?? 1, 'room')})`}
        />
        <FactRow label="Dates:" value={`${booking.checkInDate} → ${booking.checkOutDate}`} />
        <FactRow label="Booking Total:" value={formatCurrency(totalAmount, currency || 'USD')} />
      </View>
      <Text style={styles.details}>View Full Details & Voucher →</Text>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  facts: { gap: 4, marginTop: 10 },
  details: { fontSize: 13, fontWeight: '600', color: THEME.colors.accentHover, marginTop: 8 },
});
