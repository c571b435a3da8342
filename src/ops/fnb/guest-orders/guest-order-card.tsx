import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { openUrl } from '@/core/device/links';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { phoneLink, placeLabel } from '../../core/alerts/fnb-task-rules';
import { useOpenProperty } from '../../core/ops-provider';
import type { GuestBoardOrder, GuestContact } from '../../core/records/guest-orders';
import {
  assignmentText,
  claimMismatch,
  GUEST_STATUS_LABEL,
  paymentBadge,
  paysFirst,
} from './guest-board-rules';
import { channelText, contactText, orderTimer, receiptText } from './guest-order-card-rules';

interface GuestOrderCardProps {
  order: GuestBoardOrder;
  /** By the server's clock. */
  now: number;
  /** The buttons. */
  actions: ReactNode;
}

export function GuestOrderCard({ order, now, actions }: GuestOrderCardProps) {
  const { guestStatus, fulfilment, guestName, notes, total, currency, customer, pendingClaim } = order;
  const timer = orderTimer(order, now);
  const payment = paymentBadge(order);
  const assignment = assignmentText(order);
  const receipt = receiptText(order);
  return (
    <RecordCard
      title={`${placeLabel(order)} · #${order.orderNumber}`}
      right={<Text style={[styles.timer, timer.isLate && styles.late]}>{timer.text}</Text>}
      edge={timer.isLate ? 'danger' : fulfilment === 'hotel_delivery' ? 'info' : 'accent'}
      actions={actions}
    >
      <View style={opsStyles.wrap}>
        {guestStatus && <Pill text={GUEST_STATUS_LABEL[guestStatus] ?? guestStatus} />}
        <Pill {...payment} />
        <Pill text={channelText(order)} tone="accent" />
      </View>
      {!!guestName && <Text style={opsStyles.line}>{guestName}</Text>}
      {order.items.map((line) => (
        <View key={line.id}>
          <Text style={[opsStyles.line, styles.dish]}>{`${line.quantity} × ${line.name}`}</Text>
          {line.modifiers.length > 0 && <Text style={styles.detail}>{line.modifiers.join(', ')}</Text>}
          {!!line.notes && <Text style={styles.detail}>{`“${line.notes}”`}</Text>}
        </View>
      ))}
      {!!notes && <Text style={[opsStyles.line, styles.dish]}>{`Note: ${notes}`}</Text>}
      {pendingClaim && <ClaimBox order={order} claim={pendingClaim} />}
      <View style={styles.total}>
        <FactRow strong label="Total" value={money(total, currency)} />
      </View>
      {guestStatus === 'placed' && paysFirst(order) && !pendingClaim && (
        <Text style={styles.detail}>
          Waiting for the guest to pay by UPI. If they pay at the counter, the order is settled in the POS.
        </Text>
      )}
      {assignment && (
        <View style={opsStyles.wrap}>
          <Pill {...assignment} />
        </View>
      )}
      {customer && <Contact customer={customer} />}
      {!!receipt && <Text style={[opsStyles.line, styles.dish]}>{receipt}</Text>}
    </RecordCard>
  );
}

function ClaimBox({
  order,
  claim,
}: {
  order: GuestBoardOrder;
  claim: NonNullable<GuestBoardOrder['pendingClaim']>;
}) {
  const mayCheck = useOpenProperty().can(PERMS.FNB_SETTLE);
  return (
    <View style={styles.claim}>
      <Text selectable style={styles.utr}>{`UTR ${claim.utr} · ${money(claim.amount, order.currency)}`}</Text>
      {mayCheck && order.guestStatus === 'placed' && (
        <Text style={styles.detail}>Find this UTR and amount in the hotel’s UPI app before approving.</Text>
      )}
      {mayCheck && claimMismatch(order) && (
        <Text style={styles.mismatch}>
          {`The bill is now ${money(order.total, order.currency)}: reject and settle another way.`}
        </Text>
      )}
    </View>
  );
}

function Contact({ customer }: { customer: GuestContact }) {
  const link = phoneLink(customer);
  return (
    <View style={styles.contact}>
      <Text style={[styles.detail, styles.contactText]}>{contactText(customer)}</Text>
      {link && <Button title="Call" variant="secondary" size="sm" onPress={() => void openUrl(link)} />}
    </View>
  );
}

const { colors, spacing, borderRadius } = THEME;

const styles = StyleSheet.create({
  timer: { ...opsStyles.title, lineHeight: 21, textAlign: 'right', fontWeight: '400' },
  late: { fontWeight: '700', color: TONE_COLORS.danger.text },
  dish: { fontWeight: '600' },
  detail: { fontSize: 14, lineHeight: 20, color: colors.textSecondary },
  claim: {
    gap: 4,
    marginTop: 12,
    padding: 12,
    borderWidth: 1,
    borderColor: TONE_COLORS.warning.border,
    borderRadius: borderRadius.md,
    backgroundColor: TONE_COLORS.warning.background,
  },
  utr: { fontSize: 17, lineHeight: 24, fontWeight: '700', color: colors.text },
  mismatch: { fontSize: 15, lineHeight: 21, fontWeight: '700', color: TONE_COLORS.danger.text },
  total: { marginTop: 10 },
  contact: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, marginTop: spacing.sm },
  contactText: { flex: 1 },
});
