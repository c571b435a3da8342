import { Text } from 'react-native';
import type { Booking } from '@/core/domain/bookings/booking';
import { formatCurrency } from '@/core/format/currency';
import { Badge } from '@/core/ui/cards/badge';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { overviewTone, stayLine } from '../bookings/booking-rules';

export function RecentBookingCard({ booking, onPress }: { booking: Booking; onPress: () => void }) {
  const { bookingReference, guestName, guestEmail, status, grandTotal, currency } = booking;
  return (
    <RecordCard
      title={guestName || guestEmail || 'Guest'}
      caption={`Ref: ${bookingReference}`}
      right={<Badge label={status} variant={overviewTone(status)} />}
      onPress={onPress}
    >
      <Text style={opsStyles.line}>{stayLine(booking)}</Text>
      <Text style={[opsStyles.title, { marginTop: 4 }]}>{formatCurrency(grandTotal, currency)}</Text>
    </RecordCard>
  );
}
