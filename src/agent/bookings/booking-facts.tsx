import { StyleSheet, Text, View } from 'react-native';
import { amountOf, type Amount } from '@/core/domain/amount';
import type { Booking } from '@/core/domain/bookings/booking';
import { baseAmount, contactLines } from '@/core/domain/bookings/booking-rules';
import { formatCurrency } from '@/core/format/currency';
import { orDash, personName } from '@/core/format/words';
import { owesNothing } from '@/core/payment/payment-rules';
import { Badge } from '@/core/ui/cards/badge';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { guestsOf } from './booking-rules';
import { cancellationTerms } from './cancellation-terms-rules';

interface BookingProps {
  booking: Booking;
}

export function StatusCard({ booking: { bookingReference, status } }: BookingProps) {
  const variant = status === 'confirmed' ? 'success' : status === 'cancelled' ? 'danger' : 'warning';
  return (
    <Card style={styles.status}>
      <View style={styles.fill}>
        <Text style={pageStyles.factLabel}>Reservation Status</Text>
        <Text selectable numberOfLines={1} adjustsFontSizeToFit style={THEME.typography.h2}>
          REF: {bookingReference}
        </Text>
      </View>
      <Badge label={status.toUpperCase()} variant={variant} size="medium" />
    </Card>
  );
}

export function PropertyCard({ booking }: BookingProps) {
  const { hotel, room, numRooms, numAdults, numChildren, checkInDate, checkOutDate, mealPlan } = booking;
  return (
    <Card title="Property & Accommodation">
      <View>
        <Text style={styles.name}>{hotel.name}</Text>
        <Text style={styles.line}>{hotel.addressLine1 || hotel.city || 'Hotel property'}</Text>
      </View>
      <View style={styles.facts}>
        <Fact label="Room Category" value={room.roomType || 'Standard Room'} />
        <Fact label="Units" value={`${orDash(numRooms)} Room(s)`} />
        <Fact label="Check-in" value={checkInDate} />
        <Fact label="Check-out" value={checkOutDate} />
        <Fact
          label="Guests"
          value={`${orDash(numAdults)} Adults${numChildren ? `, ${numChildren} Children` : ''}`}
        />
        <Fact label="Meal Plan" value={mealPlan || 'Room Only'} />
      </View>
    </Card>
  );
}

function Fact({ label, value }: { label: string; value: string }) {
  return (
    <View accessible style={styles.fact}>
      <Text style={pageStyles.factLabel}>{label}</Text>
      <Text style={THEME.typography.bodyMedium}>{value}</Text>
    </View>
  );
}

export function GuestsCard({ booking }: BookingProps) {
  return (
    <Card title="Client / Guest Information">
      {guestsOf(booking).map(({ email, phone, ...name }, index) => (
        <View key={index}>
          <Text style={styles.name}>{`👤 ${personName(name)}`}</Text>
          {!!(email || phone) && (
            <Text selectable style={styles.line}>
              {contactLines({ email, phone })}
            </Text>
          )}
        </View>
      ))}
      {!!booking.specialRequests && (
        <View style={styles.box}>
          <Text style={THEME.typography.bodyMedium}>Special Requests:</Text>
          <Text style={THEME.typography.body}>{booking.specialRequests}</Text>
        </View>
      )}
    </Card>
  );
}

export function TermsCard({ booking }: BookingProps) {
  const { title, text, tone } = cancellationTerms(booking);
  const { background, text: color } = TONE_COLORS[tone];
  return (
    <Card title="Cancellation Terms (Snapshotted)">
      <View style={[styles.box, { backgroundColor: background }]}>
        <Text style={[styles.name, { color }]}>{title}</Text>
        <Text style={THEME.typography.body}>{text}</Text>
      </View>
    </Card>
  );
}

export function PriceCard({ booking }: BookingProps) {
  const { taxAmount, discountAmount, commissionAmount, totalAmount, paymentStatus, currency } = booking;
  const nothingDue = owesNothing(booking);
  const money = (amount: Amount | null | undefined) => formatCurrency(amount, currency);
  return (
    <Card title="Financial Summary">
      <FactRow label="Room Base Amount" value={money(baseAmount(booking))} />
      {amountOf(taxAmount) > 0 && <FactRow label="Taxes & GST" value={money(taxAmount)} />}
      {amountOf(discountAmount) > 0 && (
        <FactRow label="Discounts / Promo" value={`-${money(discountAmount)}`} tone="success" />
      )}
      {amountOf(commissionAmount) > 0 && <FactRow label="Agent Commission" value={money(commissionAmount)} />}
      <Divider />
      <FactRow label="Total Authoritative Cost" value={money(totalAmount)} strong />
      <View style={styles.payment}>
        <Text style={styles.line}>Payment Status:</Text>
        <Badge
          label={nothingDue ? 'nothing due' : paymentStatus || 'PENDING'}
          variant={nothingDue || paymentStatus === 'paid' ? 'success' : 'warning'}
        />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  status: { flexDirection: 'row', alignItems: 'center' },
  fill: { flex: 1, gap: 2 },
  name: { ...THEME.typography.bodyMedium, fontSize: 15, lineHeight: 21, fontWeight: '700' },
  line: { ...THEME.typography.body, color: THEME.colors.textSecondary },
  facts: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 12 },
  fact: { width: '50%', gap: 2, paddingRight: 12 },
  box: {
    gap: 2,
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  payment: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
