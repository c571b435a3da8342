import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import type { Booking, BookingPaymentStatus } from '@/core/domain/bookings/booking';
import { formatCurrency } from '@/core/format/currency';
import { owesNothing, type NextPayment } from '@/core/payment/payment-rules';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { THEME } from '@/core/ui/theme';
import { guestName, partyLine } from './booking-rules';

interface BookingProps {
  booking: Booking;
}

export function PropertyCard({ booking: { hotel } }: BookingProps) {
  const address = hotel.addressLine1 && [hotel.addressLine1, hotel.city, hotel.country].filter(Boolean);
  return (
    <Card title="Property Details">
      <Text style={styles.name}>{hotel.name || 'Talvor Property'}</Text>
      {!!address && <Text style={styles.line}>📍 {address.join(', ')}</Text>}
      {!!hotel.phone && <Text style={styles.line}>📞 {hotel.phone}</Text>}
      {!!hotel.email && <Text style={styles.line}>✉️ {hotel.email}</Text>}
    </Card>
  );
}

export function StayCard({ booking }: BookingProps) {
  return (
    <Card title="Stay Information">
      <FactRow label="Room Category" value={booking.room.roomType || booking.roomType || 'Standard Room'} />
      <FactRow label="Check-In Date" value={booking.checkInDate ?? '—'} />
      <FactRow label="Check-Out Date" value={booking.checkOutDate ?? '—'} />
      <FactRow label="Duration" value={`${booking.nightsCount ?? '—'} Night(s)`} />
      <FactRow label="Occupancy" value={partyLine(booking)} />
    </Card>
  );
}

export function GuestCard({ booking }: BookingProps) {
  return (
    <Card title="Primary Guest">
      <Text style={styles.name}>{guestName(booking) || '—'}</Text>
      {!!booking.guestEmail && <Text style={styles.line}>✉️ {booking.guestEmail}</Text>}
      {!!booking.guestPhone && <Text style={styles.line}>📞 {booking.guestPhone}</Text>}
      {!!booking.specialRequests && (
        <View style={styles.requests}>
          <Text style={THEME.typography.bodyMedium}>Special Requests:</Text>
          <Text style={THEME.typography.body}>{booking.specialRequests}</Text>
        </View>
      )}
    </Card>
  );
}

export function PriceCard({ booking }: BookingProps) {
  const { currency, taxAmount, discountAmount, totalAmount, grandTotal } = booking;
  return (
    <Card title="Financial Breakdown">
      <FactRow label="Taxes & Fees" value={formatCurrency(taxAmount ?? 0, currency)} />
      {amountOf(discountAmount) > 0 && (
        <FactRow
          label="Discount Applied"
          value={`-${formatCurrency(discountAmount, currency)}`}
          tone="success"
        />
      )}
      <Divider />
      <FactRow label="Total Amount" value={formatCurrency(totalAmount ?? grandTotal ?? 0, currency)} strong />
    </Card>
  );
}

interface PaymentCardProps extends BookingProps {
  payment: BookingPaymentStatus;
  busy: boolean;
  /** How a balance can be paid. */
  balanceHint?: string;
  onPay: (due: NextPayment) => void;
}

export function PaymentCard({
  booking,
  payment,
  busy,
  balanceHint = 'Pay the balance now online, or at the property by cash, card or UPI.',
  onPay,
}: PaymentCardProps) {
  const { paymentStatus, amountPaid, remainingBalance, currency, nextPayment } = payment;
  const isCancelled = booking.status === 'cancelled';
  return (
    <Card title="Payment">
      <FactRow
        label="Status"
        value={owesNothing(booking, payment) ? 'nothing due' : (paymentStatus ?? '').replaceAll('_', ' ')}
        capitalized
      />
      <FactRow label="Paid" value={formatCurrency(amountPaid, currency)} />
      {!isCancelled && (
        <FactRow
          label="Balance due"
          value={formatCurrency(remainingBalance, currency)}
          tone={amountOf(remainingBalance) > 0 ? 'warning' : undefined}
        />
      )}
      {!isCancelled && !!booking.metadata.utrNumber && paymentStatus === 'pending' && (
        <Text style={styles.hint}>A bank transfer is being verified.</Text>
      )}
      {!isCancelled && nextPayment && amountOf(nextPayment.amount) > 0 && (
        <>
          {(nextPayment.stage === 'balance' || booking.status === 'pending') && (
            <Text style={styles.hint}>
              {nextPayment.stage === 'balance'
                ? balanceHint
                : 'Complete your payment online to confirm the booking.'}
            </Text>
          )}
          <Button
            title={`Pay ${formatCurrency(nextPayment.amount, currency)} online`}
            variant="accent"
            loading={busy}
            onPress={() => onPay(nextPayment)}
          />
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  name: { ...THEME.typography.bodyMedium, fontSize: 15, lineHeight: 21, fontWeight: '600' },
  line: { ...THEME.typography.body, marginTop: -4 },
  hint: { ...THEME.typography.body, color: THEME.colors.textSecondary },
  requests: {
    gap: 2,
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
});
