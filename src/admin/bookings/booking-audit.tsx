import { StyleSheet, Text, View } from 'react-native';
import { amountOf, type Amount } from '@/core/domain/amount';
import type { Booking } from '@/core/domain/bookings/booking';
import { baseAmount, contactLines } from '@/core/domain/bookings/booking-rules';
import { formatCurrency } from '@/core/format/currency';
import { personName } from '@/core/format/words';
import { owesNothing } from '@/core/payment/payment-rules';
import { Button } from '@/core/ui/button';
import { Badge } from '@/core/ui/cards/badge';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { guestsText } from '../audit-rules';
import { balanceOf, bookingTerms, guestsOf, hotelOf, roomOf, totalOf } from './platform-booking-rules';

interface BookingProps {
  booking: Booking;
}

export function StayCard({ booking }: BookingProps) {
  const { hotel, numRooms, checkInDate, checkOutDate, mealPlan } = booking;
  return (
    <Card title="Property & Accommodation" style={styles.lines}>
      <Text style={styles.strong}>{hotelOf(booking)}</Text>
      <Text style={THEME.typography.body}>{hotel.addressLine1 || hotel.city || 'Hotel address'}</Text>
      <Divider />
      <FactRow label="Room Category" value={roomOf(booking)} />
      <FactRow label="Quantity" value={`${numRooms ?? 1} Room(s)`} />
      <FactRow label="Check-in Date" value={checkInDate} />
      <FactRow label="Check-out Date" value={checkOutDate} />
      <FactRow label="Occupancy" value={guestsText(booking)} />
      <FactRow label="Meal Plan" value={mealPlan || 'Room Only'} />
    </Card>
  );
}

export function GuestsCard({ booking }: BookingProps) {
  return (
    <Card title="Guest Details">
      {guestsOf(booking).map((guest, index) => (
        <View key={index}>
          <Text style={styles.strong}>👤 {personName(guest)}</Text>
          <Text selectable style={THEME.typography.body}>
            {contactLines(guest)}
          </Text>
        </View>
      ))}
      {!!booking.specialRequests && (
        <View style={styles.requests}>
          <Text style={styles.strong}>Special Requests:</Text>
          <Text style={THEME.typography.body}>{booking.specialRequests}</Text>
        </View>
      )}
    </Card>
  );
}

export function TermsCard({ booking }: BookingProps) {
  const { title, text } = bookingTerms(booking);
  return (
    <Card title="Policy Terms (Snapshotted at Creation)" style={styles.lines}>
      <Text style={styles.strong}>{title}</Text>
      <Text style={THEME.typography.body}>{text}</Text>
    </Card>
  );
}

export function MoneyCard({ booking, onPay }: BookingProps & { onPay: () => void }) {
  const { taxAmount, discountAmount, amountPaid, paymentStatus, currency, metadata } = booking;
  const money = (amount: Amount | null | undefined) => formatCurrency(amount, currency);
  const balance = balanceOf(booking);
  const nothingDue = owesNothing(booking);
  const isDue = balance !== null && balance > 0;
  return (
    <Card title="Financial Audit">
      <FactRow label="Room Base Total" value={money(baseAmount(booking))} />
      {amountOf(taxAmount) > 0 && <FactRow label="Tax & GST" value={money(taxAmount)} />}
      {amountOf(discountAmount) > 0 && (
        <FactRow label="Discounts / Promo" value={`-${money(discountAmount)}`} tone="success" />
      )}
      <Divider />
      <FactRow label="Gross Booking Volume" value={money(totalOf(booking))} strong />
      <FactRow label="Amount Paid" value={money(amountPaid ?? 0)} />
      <FactRow label="Balance Due" value={money(balance)} tone={isDue ? 'danger' : undefined} />
      {!!metadata.utrNumber && <FactRow label="Bank transfer (UTR)" value={metadata.utrNumber} selectable />}
      <View style={styles.payment}>
        <Text style={THEME.typography.body}>Payment Status:</Text>
        <Badge
          label={nothingDue ? 'nothing due' : paymentStatus || 'PENDING'}
          variant={nothingDue || paymentStatus === 'paid' ? 'success' : 'warning'}
        />
      </View>
      {isDue && <Button title="Record payment received" variant="accent" onPress={onPay} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  lines: { gap: 6 },
  strong: { ...THEME.typography.bodyMedium, fontWeight: '700', lineHeight: 20 },
  requests: {
    gap: 2,
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: TONE_COLORS.warning.background,
  },
  payment: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
