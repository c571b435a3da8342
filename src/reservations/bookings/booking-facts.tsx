import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import type { Booking } from '@/core/domain/bookings/booking';
import { formatCurrency } from '@/core/format/currency';
import { orDash } from '@/core/format/words';
import { Button } from '@/core/ui/button';
import { Badge } from '@/core/ui/cards/badge';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { netAmount, occupancyLine, offlineFacts, outstandingOf, statusTone } from './booking-rules';

interface BookingProps {
  booking: Booking;
}

/** What the desk looks for first: how the booking stands, and what the guest still owes. */
export function StatusCard({ booking }: BookingProps) {
  const { bookingReference, status, currency } = booking;
  const due = outstandingOf(booking);
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <View style={styles.fill}>
          <Text style={styles.caption}>RESERVATION STATUS</Text>
          <Text numberOfLines={1} adjustsFontSizeToFit style={THEME.typography.h1}>
            {bookingReference}
          </Text>
        </View>
        <Badge label={status} variant={statusTone(status)} size="medium" />
      </View>
      {due > 0 && <Text style={styles.due}>{formatCurrency(due, currency)} still due</Text>}
    </Card>
  );
}

export function GuestCard({ booking }: BookingProps) {
  const { guestName, guestEmail, guestPhone, specialRequests } = booking;
  return (
    <Card title="Guest Information" style={styles.card}>
      <FactRow label="Primary Guest:" value={guestName || 'N/A'} whole />
      <FactRow label="Email:" value={guestEmail || '—'} whole />
      {!!guestPhone && <FactRow label="Phone:" value={guestPhone} />}
      {!!specialRequests && <Remark label="Special Requests:" text={specialRequests} />}
    </Card>
  );
}

/** How the property came by a booking that it recorded itself. */
export function OfflineCard({ booking }: BookingProps) {
  const offline = booking.metadata.offline;
  if (!offline) return null;
  return (
    <Card title="Recorded by the property" style={styles.card}>
      {offlineFacts(booking, offline).map(({ label, value }) => (
        <FactRow key={label} label={label} value={value} whole />
      ))}
      {!!offline.internalNotes && <Remark label="Internal note:" text={offline.internalNotes} />}
    </Card>
  );
}

export function StayCard({ booking }: BookingProps) {
  const { roomType, ratePlanName, checkInDate, checkOutDate, nightsCount } = booking;
  return (
    <Card title="Stay Configuration" style={styles.card}>
      <FactRow label="Room Category:" value={roomType || '—'} tone="accent" whole />
      {!!ratePlanName && <FactRow label="Rate Plan:" value={ratePlanName} whole />}
      <FactRow label="Check-In Date:" value={checkInDate} />
      <FactRow label="Check-Out Date:" value={checkOutDate} />
      <FactRow label="Length of Stay:" value={`${orDash(nightsCount)} Nights`} />
      <FactRow label="Occupancy:" value={occupancyLine(booking)} />
    </Card>
  );
}

export function PaymentCard({ booking, onPay }: BookingProps & { onPay: () => void }) {
  const { status, currency, taxAmount, grandTotal, totalAmount, amountPaid, paymentStatus, metadata } =
    booking;
  const due = outstandingOf(booking);
  return (
    <Card title="Payment Breakdown" style={styles.card}>
      <FactRow label="Room Rate Subtotal" value={formatCurrency(netAmount(booking), currency)} />
      {amountOf(taxAmount) > 0 && (
        <FactRow label="Taxes & Fees" value={formatCurrency(taxAmount, currency)} />
      )}
      <Divider />
      <FactRow label="Grand Total" value={formatCurrency(grandTotal ?? totalAmount, currency)} strong />
      <FactRow label="Amount Paid" value={formatCurrency(amountPaid ?? 0, currency)} />
      {status === 'cancelled' && amountOf(amountPaid) > 0 && (
        <FactRow capitalized label="Payment Status" value={(paymentStatus ?? '').replaceAll('_', ' ')} />
      )}
      <FactRow
        label="Balance Due"
        value={formatCurrency(due, currency)}
        tone={due > 0 ? 'danger' : 'success'}
        strong
      />
      {!!metadata.utrNumber && <FactRow label="Bank transfer (UTR)" value={metadata.utrNumber} selectable />}
      {due > 0 && <Button title="Record payment received" variant="accent" onPress={onPay} />}
    </Card>
  );
}

function Remark({ label, text }: { label: string; text: string }) {
  return (
    <View style={styles.remark}>
      <Text style={styles.caption}>{label}</Text>
      <Text style={THEME.typography.body}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: 12 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  fill: { flex: 1, gap: 2 },
  caption: { ...THEME.typography.caption, fontWeight: '600' },
  due: { fontSize: 18, lineHeight: 24, fontWeight: '700', color: TONE_COLORS.danger.text },
  remark: {
    gap: 2,
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: TONE_COLORS.warning.background,
  },
});
