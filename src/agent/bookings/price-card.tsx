import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { amountOf, paiseOf, type Amount } from '@/core/domain/amount';
import type { StayPricing } from '@/core/domain/bookings/booking';
import { termsSummary, type CheckIn } from '@/core/domain/bookings/terms-summary';
import { CancellationPolicy } from '@/core/domain/enums';
import { lookUp } from '@/core/domain/look-up';
import { formatCurrency } from '@/core/format/currency';
import { counted } from '@/core/format/words';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { ClientPrice } from './use-client-price';

const POLICY_LABELS: Record<string, string> = {
  [CancellationPolicy.FREE_CANCELLATION]: 'Free cancellation',
  [CancellationPolicy.PARTIAL_REFUND]: 'Partial refund',
  [CancellationPolicy.NON_REFUNDABLE]: 'Non-refundable',
};

interface PriceCardProps {
  pricing: ClientPrice;
  rooms: number;
  checkIn: CheckIn;
}

export function PriceCard({ pricing: { price, isPricing, error, retry }, rooms, checkIn }: PriceCardProps) {
  return (
    <Card
      title="Price"
      right={isPricing && <ActivityIndicator size="small" accessibilityLabel="Updating the price" />}
    >
      {price ? (
        <View aria-busy={isPricing} style={[styles.lines, isPricing && styles.outdated]}>
          <PriceLines price={price} rooms={rooms} checkIn={checkIn} />
        </View>
      ) : error ? (
        <>
          <Text role="alert" accessibilityLiveRegion="polite" style={styles.error}>
            {error}
          </Text>
          {retry && <Button title="Try again" variant="secondary" size="sm" onPress={retry} />}
        </>
      ) : (
        <Text style={styles.hint}>
          {isPricing ? 'Getting the latest price…' : 'Choose a room and dates to see the price.'}
        </Text>
      )}
    </Card>
  );
}

function PriceLines({
  price,
  rooms,
  checkIn,
}: Pick<PriceCardProps, 'rooms' | 'checkIn'> & { price: StayPricing }) {
  const { netRate, discountAmount, taxAmount, grandTotal, effectivePolicy } = price;
  // The price of the rooms has no extra guests in it, for whom there is no line.
  const charges = [price.roomPrice, price.extraAdultCharges, price.extraChildCharges];
  const fullPrice = charges.reduce<number>((sum, amount) => sum + paiseOf(amount), 0) / 100;
  const money = (amount: Amount | null | undefined) => formatCurrency(amount, price.currency || 'INR');
  const stay = `${counted(price.nightsCount || 1, 'night')} × ${counted(rooms, 'room')}`;
  const terms = termsSummary(price, checkIn);
  const policy = lookUp(POLICY_LABELS, effectivePolicy?.cancellationPolicy ?? '') ?? 'Cancellation policy';
  return (
    <>
      <FactRow label={`Your net rate (${stay})`} value={money(netRate ?? fullPrice)} />
      {amountOf(discountAmount) > 0 && (
        <FactRow
          label={price.autoPromotion?.title || 'Discount'}
          value={`-${money(discountAmount)}`}
          tone="success"
        />
      )}
      {amountOf(taxAmount) > 0 && <FactRow label="GST" value={money(taxAmount)} />}
      <Divider />
      <FactRow label="Client pays" value={money(grandTotal)} strong />
      {!!effectivePolicy?.cancellationPolicy && (
        <View style={styles.policy}>
          <Text style={styles.policyTitle}>🛡️ {terms?.isOver ? terms.title : policy}</Text>
          <Text style={THEME.typography.body}>{terms?.description}</Text>
          {Number(effectivePolicy.minStayNights) > 1 && (
            <Text style={THEME.typography.body}>Minimum stay: {effectivePolicy.minStayNights} nights</Text>
          )}
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  lines: { gap: 12 },
  outdated: { opacity: 0.5 },
  hint: { ...THEME.typography.body, color: THEME.colors.textSecondary },
  error: { ...THEME.typography.body, color: TONE_COLORS.danger.text },
  policy: {
    gap: 2,
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  policyTitle: { ...THEME.typography.bodyMedium, fontWeight: '700' },
});
