/*
 * Shows one booking as an invoice card with its number, amount, place, guest, dates and a payment
 * pill. The pill's text is picked in three steps: nothingDueText goes first, then the PAYMENTS
 * table, then PENDING.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Booking } from '@/core/domain/bookings/booking';
import { money, shortDate } from '@/core/format/display';
import { personName, unbrokenCode } from '@/core/format/words';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import type { Tone } from '@/core/ui/tones';
import { nothingDueText } from './tax-invoice-rules';

/**
 * Partial makes the type admit that a status may be absent here. Such a status, "failed" for
 * example, falls through to PENDING, as does a booking without one.
 */
const PAYMENTS: Partial<Record<string, { text: string; tone: Tone }>> = {
  paid: { text: 'Paid', tone: 'success' },
  partially_paid: { text: 'Part paid', tone: 'warning' },
};
const PENDING = { text: 'Payment pending', tone: 'warning' } as const;

export function InvoiceCard({ booking, onPress }: { booking: Booking; onPress: () => void }) {
  const { bookingReference, checkInDate, checkOutDate, totalAmount, currency, paymentStatus } = booking;
  const guest = personName({ firstName: booking.guestFirstName, lastName: booking.guestLastName });
  // An empty hotel name falls back too, because of || instead of ??. If place or guest is still
  // empty, it is filtered out, so that no stray separator is left.
  const place = booking.hotel.name || booking.hotelName;
  return (
    <RecordCard
      title={unbrokenCode(`INV-${bookingReference}`)}
      right={money(totalAmount, currency)}
      spokenLabel={`Invoice for ${bookingReference}`}
      onPress={onPress}
    >
      <Text numberOfLines={1} style={opsStyles.caption}>
        {[place, guest].filter(Boolean).join(' · ')}
      </Text>
      <View style={styles.foot}>
        <Text style={[opsStyles.caption, styles.dates]}>
          {`${shortDate(checkInDate)} → ${shortDate(checkOutDate)}`}
        </Text>
        <Pill {...(nothingDueText(booking) ?? PAYMENTS[paymentStatus ?? ''] ?? PENDING)} />
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 2 },
  dates: { flex: 1 },
});
