import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS, type Tone } from '@/core/ui/tones';
import { Icon } from '../../icon';
import { AFTER_REFUSAL } from '../../upi-claim-rules';
import type { GuestPortalOrder } from '../stay-records';
import {
  addJoinsOrder,
  etaText,
  guestOrderStatus,
  isActiveOrder,
  paymentState,
  refusedOrderText,
} from './dining-rules';

interface RoomOrderCardProps {
  order: GuestPortalOrder;
  /** Shows only what can't wait, until it is pressed: the menu stands below. */
  isOneOfMany?: boolean;
  /** No button works. */
  disabled: boolean;
  onPay: () => void;
  /** Only while dishes can still be added. */
  onAdd?: () => void;
}

export function RoomOrderCard({ order, isOneOfMany = false, disabled, onPay, onAdd }: RoomOrderCardProps) {
  const [isOpen, setIsOpen] = useState(false);
  const status = guestOrderStatus(order);
  const eta = etaText(order);
  const payment = paymentState(order);

  if (isOneOfMany && !isOpen) {
    const amount = money(order.total, order.currency);
    // The status says it of an order that is paid first.
    const isChecked = payment.kind === 'checking' && !order.payFirst;
    return (
      <RecordCard
        title={`Order #${order.orderNumber}`}
        right={<Pill text={status.label} tone={status.tone} />}
        caption={[eta, isChecked && 'Payment being checked', amount, 'tap for details']
          .filter(Boolean)
          .join(' · ')}
        edge="accent"
        onPress={() => setIsOpen(true)}
        actions={
          payment.kind === 'can_pay' && <PaymentLine order={order} disabled={disabled} onPay={onPay} />
        }
      />
    );
  }
  const etaColor = order.late ? TONE_COLORS.warning.text : THEME.colors.accentHover;
  const dishes = order.items.map(({ quantity, name }) => `${quantity}× ${name}`).join(', ');
  return (
    <Card
      title={`Order #${order.orderNumber}`}
      right={<Pill text={status.label} tone={status.tone} />}
      style={[styles.card, isActiveOrder(order) && styles.active]}
    >
      {!!eta && (
        <View style={styles.eta}>
          <Icon name="time" color={etaColor} />
          <Text style={[styles.etaText, { color: etaColor }]}>{eta}</Text>
        </View>
      )}
      <Text style={styles.text}>{`${dishes} · ${money(order.total, order.currency)}`}</Text>
      {order.parentOrderNumber != null && (
        <Text style={styles.text}>{`Add-on to order #${order.parentOrderNumber}`}</Text>
      )}
      {!!order.assignedTo && <Text style={styles.text}>{`${order.assignedTo} is bringing your order`}</Text>}
      {order.status === 'cancelled' && order.payFirst && <Line tone="danger">{refusedOrderText(order)}</Line>}
      <PaymentLine order={order} disabled={disabled} onPay={onPay} />
      {onAdd && order.canAddItems && (
        <Button
          title={addJoinsOrder(order) ? 'Add items' : 'Add items (new add-on, paid separately)'}
          variant="secondary"
          size="sm"
          disabled={disabled}
          onPress={onAdd}
        />
      )}
    </Card>
  );
}

function PaymentLine({ order, disabled, onPay }: Pick<RoomOrderCardProps, 'order' | 'disabled' | 'onPay'>) {
  const state = paymentState(order);
  if (state.kind === 'none') return null;
  if (state.kind === 'paid') return <Line tone="success">{state.byUpi ? '✓ Paid by UPI' : '✓ Paid'}</Line>;
  if (state.kind === 'checking') {
    const next = order.payFirst
      ? 'The kitchen starts once it is confirmed.'
      : 'Until then the bill stays open.';
    return (
      <Line tone="warning">
        {`UPI payment sent. Staff are checking it in the hotel’s account (UTR ${state.utr}). ${next}`}
      </Line>
    );
  }
  const toPay = order.payFirst
    ? !state.rejectedReason && 'Pay now: the kitchen starts once staff confirm your payment.'
    : 'Or it is added to your room bill.';
  const next = order.settlement === 'room_posted' ? 'It is on your room bill already.' : toPay;
  return (
    <>
      {!!state.rejectedReason && (
        <>
          <Line tone="danger">{`Your UPI payment was not confirmed: ${state.rejectedReason}`}</Line>
          <Text style={styles.text}>{AFTER_REFUSAL}</Text>
        </>
      )}
      <Button
        title={`Pay ${money(order.total, order.currency)} by UPI`}
        variant="accent"
        disabled={disabled}
        onPress={onPay}
      />
      {!!next && <Text style={styles.text}>{next}</Text>}
    </>
  );
}

function Line({ tone, children }: { tone: Tone; children: string }) {
  return <Text style={[styles.text, styles.told, { color: TONE_COLORS[tone].text }]}>{children}</Text>;
}

const styles = StyleSheet.create({
  card: { gap: 8, marginBottom: THEME.spacing.sm },
  active: { borderColor: THEME.colors.accent },
  eta: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  etaText: { flex: 1, fontSize: 18, lineHeight: 24, fontWeight: '700' },
  text: { fontSize: 15, lineHeight: 21, color: THEME.colors.text },
  told: { fontWeight: '600' },
});
