import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Booking } from '@/core/domain/bookings/booking';
import { formatCurrency } from '@/core/format/currency';
import { unbroken } from '@/core/format/words';
import { Badge } from '@/core/ui/cards/badge';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { THEME } from '@/core/ui/theme';
import { guestName, statusTone } from './booking-rules';

interface BookingCardProps {
  booking: Booking;
  onPress: (booking: Booking) => void;
}

export function BookingCard({ booking, onPress }: BookingCardProps) {
  return (
    <Pressable
      role="button"
      onPress={() => onPress(booking)}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View style={styles.head}>
        <View style={styles.names}>
          <Text numberOfLines={2} style={styles.hotel}>
            {booking.hotel.name || 'Hotel Stay'}
          </Text>
          <Text style={THEME.typography.caption}>#{booking.bookingReference}</Text>
        </View>
        <Badge label={booking.status ?? ''} variant={statusTone(booking.status)} />
      </View>
      <View style={styles.stay}>
        <Text style={THEME.typography.body}>
          📅 {booking.checkInDate} → {booking.checkOutDate} ({booking.nightsCount ?? '—'} nights)
        </Text>
        <Text style={THEME.typography.body}>
          👤 {guestName(booking) || '—'} {unbroken(`• ${booking.numRooms ?? '—'} Room(s)`)}
        </Text>
      </View>
      <View style={styles.foot}>
        <Text style={styles.total}>{formatCurrency(booking.totalAmount, booking.currency)}</Text>
        <Text style={styles.details}>View Details →</Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    ...CARD_LOOK,
    gap: 12,
    padding: THEME.spacing.md,
    ...THEME.shadows.card,
  },
  pressed: { opacity: 0.85 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  names: { flex: 1, gap: 2 },
  hotel: { ...THEME.typography.h3, lineHeight: 22, fontWeight: '700' },
  stay: { gap: 2 },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: THEME.spacing.sm,
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: THEME.colors.border,
  },
  total: { fontSize: 17, fontWeight: '700', color: THEME.colors.text, fontVariant: ['tabular-nums'] },
  details: { fontSize: 13, fontWeight: '700', color: THEME.colors.accentHover },
});
