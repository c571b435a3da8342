import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { label, money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { heading } from '@/core/ui/screen/heading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { phoneLink, TASK_STATUS_LABEL, taskPlace } from '../../core/alerts/fnb-task-rules';
import type { FnbTask, GuestContact } from '../../core/records/guest-orders';
import { CONFIRMATION_LABEL, durationText, GUEST_STATUS_LABEL } from '../guest-orders/guest-board-rules';

const statusText = ({ status }: FnbTask) => TASK_STATUS_LABEL[status] ?? label(status);

interface LiveTaskCardProps {
  task: FnbTask;
  onCall: (link: string) => void;
  /** The buttons, or what the task waits for. */
  children: ReactNode;
}

/** Glanced at on the stairs with a tray in one hand: where to go first, how to reach the guest, what to press next. */
export function LiveTaskCard({ task, onCall, children }: LiveTaskCardProps) {
  const { order, status, customer } = task;
  const { orderNumber, guestStatus, outletName, total, currency, items, notes } = order;
  return (
    <Card edge={status === 'assigned' ? 'warning' : 'accent'} style={styles.card}>
      <View>
        <View style={styles.head}>
          <Text {...heading(2)} style={styles.place}>{`${taskPlace(task)} · #${orderNumber}`}</Text>
          {guestStatus && <Pill large text={GUEST_STATUS_LABEL[guestStatus] ?? label(guestStatus)} />}
        </View>
        <Text style={styles.caption}>
          {[statusText(task), outletName, money(total, currency)].filter(Boolean).join(' · ')}
        </Text>
      </View>
      {customer && <Customer customer={customer} onCall={onCall} />}
      <View>
        {items.map(({ quantity, name, modifiers }, line) => (
          <View key={line}>
            <Text style={styles.dish}>{`${quantity} × ${name}`}</Text>
            {modifiers.length > 0 && <Text style={styles.caption}>{modifiers.join(', ')}</Text>}
          </View>
        ))}
        {!!notes && <Text style={[styles.dish, styles.note]}>{`Note: ${notes}`}</Text>}
      </View>
      {children}
    </Card>
  );
}

function Customer({ customer, onCall }: { customer: GuestContact; onCall: (link: string) => void }) {
  const { name, roomNumber, tableNumber, mobile } = customer;
  const place = roomNumber ? `Room ${roomNumber}` : tableNumber ? `Table ${tableNumber}` : 'No table given';
  const link = phoneLink(customer);
  return (
    <View style={styles.customer}>
      <View style={styles.contact}>
        <Text style={opsStyles.title}>{name || 'Guest'}</Text>
        <Text style={styles.caption}>{`${place} · ${mobile || 'no mobile on file'}`}</Text>
      </View>
      {link && <Button title="Call customer" variant="outline" onPress={() => onCall(link)} />}
    </View>
  );
}

export function PastTaskCard({ task }: { task: FnbTask }) {
  const { order, status } = task;
  const { confirmation, fulfilment, timing, orderNumber } = order;
  const carried =
    fulfilment === 'hotel_delivery'
      ? `Delivery time ${durationText(timing?.deliverySeconds)}`
      : `Service time ${durationText(timing?.serviceSeconds)}`;
  return (
    <RecordCard
      title={`${taskPlace(task)} · #${orderNumber}`}
      right={<Pill text={statusText(task)} tone={status === 'completed' ? 'success' : 'neutral'} />}
    >
      {confirmation && <Text style={styles.caption}>{CONFIRMATION_LABEL[confirmation.status]}</Text>}
      {status === 'completed' && (
        <Text style={styles.caption}>{`${carried} · your task ${durationText(timing?.taskSeconds)}`}</Text>
      )}
    </RecordCard>
  );
}

const { colors, spacing, borderRadius } = THEME;

const styles = StyleSheet.create({
  card: { marginBottom: 12 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  place: { flexGrow: 1, fontSize: 24, lineHeight: 30, fontWeight: '800', color: colors.text },
  caption: { fontSize: 14, lineHeight: 20, color: colors.textSecondary },
  customer: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: spacing.sm,
    padding: 12,
    borderRadius: borderRadius.md,
    backgroundColor: colors.surfaceSubtle,
  },
  contact: { flex: 1, minWidth: 110 },
  dish: { fontSize: 16, lineHeight: 24, color: colors.text },
  note: { fontWeight: '700' },
});
