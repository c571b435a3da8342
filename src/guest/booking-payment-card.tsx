import { StyleSheet, Text } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import type { BookingPaymentStatus } from '@/core/domain/booking';
import { formatCurrency } from '@/core/format/currency';
import { Button } from '@/core/ui/button';
import { THEME } from '@/core/ui/theme';
import { spaced } from './booking-rules';
import { CheckoutCard } from './checkout-card';
import { FactRow } from './fact-row';
import type { NextPayment } from './payment-rules';

interface BookingPaymentCardProps {
  payment: BookingPaymentStatus;
  isCancelled: boolean;
  due: NextPayment | null;
  busy: boolean;
  onPay: () => void;
}

export function BookingPaymentCard({ payment, isCancelled, due, busy, onPay }: BookingPaymentCardProps) {
  const { paymentStatus, amountPaid, remainingBalance, currency } = payment;
  return (
    <CheckoutCard title="Payment">
      <FactRow label="Status" value={spaced(paymentStatus)} capitalized />
      <FactRow label="Paid" value={formatCurrency(amountPaid, currency)} />
      {!isCancelled && (
        <FactRow
          label="Balance due"
          value={formatCurrency(remainingBalance, currency)}
          tone={amountOf(remainingBalance) > 0 ? 'warning' : undefined}
        />
      )}
      {due && (
        <>
          <Text style={styles.hint}>
            {due.stage === 'balance'
              ? 'Pay the balance now online, or at the property by cash, card or UPI.'
              : 'Complete your payment online to confirm the booking.'}
          </Text>
          <Button
            title={`Pay ${formatCurrency(due.amount, currency)} online`}
            variant="accent"
            loading={busy}
            onPress={onPay}
          />
        </>
      )}
    </CheckoutCard>
  );
}

const styles = StyleSheet.create({
  hint: { ...THEME.typography.body, color: THEME.colors.textSecondary },
});
