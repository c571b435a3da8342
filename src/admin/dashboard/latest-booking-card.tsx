import { StyleSheet, Text } from 'react-native';
import type { Booking } from '@/core/domain/bookings/booking';
import { formatCurrency } from '@/core/format/currency';
import { Badge } from '@/core/ui/cards/badge';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { SummaryCard } from '../summary-card';

export function LatestBookingCard({ booking, onPress }: { booking: Booking; onPress: () => void }) {
  // Some replies name the hotel and the guest in one text, others in parts.
  const { hotelName, hotel, guestName, guestFirstName, guestLastName, guestEmail } = booking;
  const guest = guestName || [guestFirstName, guestLastName].filter(Boolean).join(' ') || guestEmail;
  const { bookingReference, status, grandTotal, totalAmount, currency } = booking;
  return (
    <SummaryCard
      title={hotelName || hotel.name || 'Hotel'}
      lines={[`Ref: ${bookingReference} •\u00a0${guest || 'Guest'}`]}
      right={
        <>
          <Badge label={status} variant={status === 'confirmed' ? 'success' : 'neutral'} />
          <Text style={styles.amount}>{formatCurrency(grandTotal ?? totalAmount, currency)}</Text>
        </>
      }
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({
  amount: { ...opsStyles.title, fontVariant: ['tabular-nums'] },
});
