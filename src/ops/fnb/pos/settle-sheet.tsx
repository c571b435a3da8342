import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { paiseOf, type Amount } from '@/core/domain/amount';
import { SubmitButton } from '@/core/form/submit-button';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { label, money } from '@/core/format/display';
import { useAgreed, type Check } from '@/core/query/agreed';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { UpiQr } from '@/core/ui/cards/upi-qr';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { newKey } from '@/core/write/idempotency-key';
import { useOpenProperty } from '../../core/ops-provider';
import { outletsQuery } from '../../core/ops-queries';
import { opsService } from '../../core/ops-service';
import type { FnbOrder, FnbOrderDetail, SettleResult } from '../../core/records/orders';
import type { Tender } from '../../core/records/till';
import { useRefreshProperty } from '../../core/use-refresh-property';
import { buildSettle, nextGuestQuestion, SETTLE_METHODS } from '../money/settlement-rules';
import { isOpenBill } from './order-rules';
import { RoomChoice } from './room-choice';
import { chosenIn, guestIn, guestObjection } from './room-rules';
import { useRoomsInHouse } from './use-rooms-in-house';

interface SettleSheetProps {
  query: Reading<FnbOrderDetail>;
  order: FnbOrder;
  visible: boolean;
  onClose: () => void;
}

/** Stays with its order's screen: what was chosen is there when it opens again, and so is the key of the payment. */
export function SettleSheet({ query, order, visible, onClose }: SettleSheetProps) {
  const { propertyId } = useOpenProperty();
  const [key] = useState(() => newKey('settle'));
  const [start] = useState(() => ({
    method: (order.roomUnitId ? 'room' : 'cash') as Tender,
    roomUnitId: order.roomUnitId ?? '',
    roomGuest: '',
    reference: '',
  }));
  // What the guest is asked for. It never changes unseen while they pay.
  const [asked, setAsked] = useState<Amount | null>(null);
  if (visible !== (asked !== null)) setAsked(visible ? order.total : null);
  const total = asked ?? order.total;
  const inCurrency = (amount: Amount) => money(amount, order.currency);
  const agreed = useAgreed(query, visible);

  const form = useKeyedForm(query, start, {
    target: ['food order', order.id, 'settle'],
    prefix: () => key,
    failed: 'The bill was not settled',
    refresh: useRefreshProperty(),
    check(): Check {
      // Dishes are added up to the last moment, and the money is counted by now.
      const bill = agreed(billObjection, true);
      if (method !== 'room') return bill;
      const guest = sameGuest(entries);
      return {
        begin() {
          bill.begin();
          guest.begin();
        },
        pass: () => Promise.all([bill.pass(), guest.pass()]),
      };
    },
    isForOthers: async (sent) => sent.method === 'room' && hasLeft(sent),
    onDone(reply?: SettleResult | null) {
      if (reply) showAlert(...settledText(order, reply, total));
      onClose();
    },
  });
  const { entries, isLocked, edit } = form;
  const { method, reference } = entries;
  const { rooms, sameGuest, hasLeft } = useRoomsInHouse(visible && method === 'room');
  // A reference typed for another method is still sent, so it must be in sight.
  const showsReference = method !== 'room' && (method !== 'cash' || reference !== '');

  function close() {
    form.refuse(null);
    onClose();
  }

  function settle() {
    const nextGuest = method === 'room' ? guestObjection(rooms.data, entries) : null;
    if (nextGuest) return form.refuse(nextGuest);
    const room = chosenIn(rooms.data, entries);
    const payment = buildSettle(method, room?.roomUnitId ?? '', reference, key);
    if (!payment.ok) return form.refuse(payment.error, payment.field);
    form.send(
      (idempotencyKey) => opsService.settleOrder(propertyId, order.id, { ...payment.value, idempotencyKey }),
      method === 'room' && room ? nextGuestQuestion(order, room) : null,
      room && { roomGuest: guestIn(room) },
    );
  }

  function billObjection({ order: now }: FnbOrderDetail): string | null {
    if (paiseOf(now.total) === paiseOf(total)) return null;
    setAsked(now.total);
    return `The bill has changed: it is ${inCurrency(now.total)} now, not ${inCurrency(total)}. Nothing was recorded.`;
  }

  return (
    <Sheet
      visible={visible}
      title={`Settle ${order.orderNumber}`}
      subtitle={inCurrency(total)}
      onClose={close}
      footer={
        <SubmitButton
          form={form}
          title="Confirm"
          variant="accent"
          disabled={method === 'room' && !rooms.data}
          onPress={settle}
          beside={
            <Button title="Back" variant="secondary" disabled={form.submission.isBusy} onPress={close} />
          }
        />
      }
    >
      {method !== 'upi' && <Text style={styles.total}>{inCurrency(total)}</Text>}
      {!isOpenBill(order) && !isLocked && (
        <Notice tone="warning" title="This bill is closed already" message="Don’t take payment again." />
      )}
      {paiseOf(order.total) !== paiseOf(total) && !isLocked && (
        <Notice
          tone="warning"
          title={`The bill is now ${inCurrency(order.total)}`}
          message="Something was added or taken off since you opened this."
          actionLabel={`Settle ${inCurrency(order.total)}`}
          onAction={() => setAsked(order.total)}
        />
      )}
      <RadioChips
        isTitled
        label="Paid by"
        options={SETTLE_METHODS}
        value={method}
        disabled={isLocked}
        onChange={(chosen) => {
          // What was missing belongs to the other way to pay.
          form.refuse(null);
          edit({ method: chosen });
        }}
      />
      {method === 'room' && (
        <RoomChoice
          rooms={rooms}
          value={entries}
          disabled={isLocked}
          otherwise="Settle this bill another way."
          onChange={edit}
        />
      )}
      {method === 'upi' && <HotelUpi outletId={order.outletId} total={inCurrency(total)} />}
      {showsReference && (
        <TextField
          label={method === 'upi' ? 'UTR' : 'Reference'}
          placeholder={method === 'upi' ? 'UTR of the credit you saw' : 'Card slip or bank reference'}
          autoCapitalize="characters"
          autoCorrect={false}
          maxLength={100}
          {...form.text('reference')}
        />
      )}
    </Sheet>
  );
}

function settledText(
  { orderNumber, currency }: FnbOrder,
  { order, alreadySettled }: SettleResult,
  taken: Amount,
): [title: string, message: string] {
  const isPosted = order?.settlement === 'room_posted';
  if (!alreadySettled) {
    const done = isPosted ? 'Posted to the room folio.' : 'Payment recorded.';
    if (order?.total == null || paiseOf(order.total) === paiseOf(taken)) return ['Settled', done];
    // A dish came between the last look at the bill and its payment.
    return [
      'Settled',
      `${done} The bill was ${money(order.total, currency)} by then, not ${money(taken, currency)}.`,
    ];
  }
  const how = isPosted ? 'posted to the room' : label(order?.paymentMethod);
  return ['Already settled', `${orderNumber} was already settled (${how}). Don't take payment again.`];
}

/** Read when it is shown: the hotel may have given up the account that it took payments on an hour ago. */
function HotelUpi({ outletId, total }: { outletId: string; total: string }) {
  const outlets = useCurrentQuery(outletsQuery(useOpenProperty()));
  // The amount, the code and the field for the UTR are in sight together, on a low phone too.
  const { width, height } = useWindowDimensions();
  const qrSize = Math.min(240, Math.max(144, Math.min(width - 210, height - 590)));
  return (
    <Loaded query={outlets} failed="Could not load the payment details" afresh>
      {(list) => {
        const { paymentQrUrl = null, upiId = null } = list.find(({ id }) => id === outletId) ?? {};
        return (
          <Card style={styles.upi}>
            <View style={styles.pay}>
              <UpiQr
                pay={{ paymentQrUrl, upiLink: null }}
                size={qrSize}
                brokenText={
                  upiId ? 'Let the guest pay to the UPI ID below.' : 'Settle this bill another way.'
                }
              />
              <Text style={[styles.upiTotal, total.length > 10 && styles.longTotal]}>{total}</Text>
            </View>
            {!!upiId && (
              <Text selectable style={styles.upiId}>
                {upiId}
              </Text>
            )}
            {!paymentQrUrl && !upiId && (
              <Text style={styles.hint}>
                No UPI QR or UPI ID is set for this outlet. An owner or GM can add one under Menu → outlet →
                Payment QR & UPI.
              </Text>
            )}
            <Text style={styles.hint}>
              Let the guest pay to the hotel’s own account. Check the credit in your bank or UPI app, then
              enter its UTR below.
            </Text>
          </Card>
        );
      }}
    </Loaded>
  );
}

const figure = { fontWeight: '800', textAlign: 'center', color: THEME.colors.text } as const;

const styles = StyleSheet.create({
  total: { ...figure, fontSize: 32, lineHeight: 40, marginBottom: 12, fontVariant: ['tabular-nums'] },
  upi: { gap: 8, padding: 8, marginBottom: 12 },
  pay: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center', gap: 8 },
  upiId: { fontSize: 15, lineHeight: 21, fontWeight: '700', textAlign: 'center', color: THEME.colors.text },
  upiTotal: {
    ...figure,
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 140,
    fontSize: 28,
    lineHeight: 36,
    fontVariant: ['tabular-nums'],
  },
  longTotal: { fontSize: 20 },
  hint: { fontSize: 13, lineHeight: 18, textAlign: 'center', color: THEME.colors.textSecondary },
});
