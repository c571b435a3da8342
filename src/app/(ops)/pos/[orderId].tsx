import { useIsFocused, useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { actionError } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import { amountOf } from '@/core/domain/amount';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { isUuid } from '@/core/domain/uuid';
import { label, money } from '@/core/format/display';
import { backOrAreaHome } from '@/core/navigation/back';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useAgreed } from '@/core/query/agreed';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useLiveQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { Section } from '@/core/ui/cards/section';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { ReasonSheet } from '@/core/ui/screen/reason-sheet';
import { THEME } from '@/core/ui/theme';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrite, type WriteOptions } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import { reasonIssue } from '@/ops/core/reason-issue';
import type { FnbOrderDetail, FnbOrderItem, KdsTicket } from '@/ops/core/records/orders';
import { useNow } from '@/ops/core/use-now';
import { upiClaimsQuery } from '@/ops/fnb/money/upi-claims-query';
import { OrderLines } from '@/ops/fnb/pos/order-lines';
import { firedSince, orderButtons, orderPlace, type OrderAction } from '@/ops/fnb/pos/order-rules';
import {
  costsNothing,
  nextAction,
  orderTone,
  placedText,
  settlementPill,
} from '@/ops/fnb/pos/order-view-rules';
import { orderQuery } from '@/ops/fnb/pos/pos-queries';
import { SettleSheet } from '@/ops/fnb/pos/settle-sheet';
import { changedMeanwhile } from '@/ops/fnb/use-order-writes';
import { useRefreshFnb } from '@/ops/fnb/use-refresh-fnb';

const FAILED = 'Could not load the order';

export default function OrderScreen() {
  const { orderId } = useRouteTexts();
  return (
    <OpsGate screen="pos">
      {isUuid(orderId) ? (
        <Order key={orderId} orderId={orderId} />
      ) : (
        <OpsScreen title="Order">
          <Notice tone="danger" title="Order not found" />
        </OpsScreen>
      )}
    </OpsGate>
  );
}

function Order({ orderId }: { orderId: string }) {
  const order = useLiveQuery(orderQuery(useOpenProperty(), orderId), 10);
  if (order.data) return <OrderView query={order} detail={order.data} />;
  return (
    <OpsScreen title="Order">
      <Loaded query={order} failed={FAILED}>
        {() => null}
      </Loaded>
    </OpsScreen>
  );
}

type Step = 'fire' | 'dispatch' | 'serve';

/** Whether the order has come so far, by this step or a later one. `before` is how it stood at the press. */
const IS_DONE: Record<Step, (now: FnbOrderDetail, before?: FnbOrderDetail) => boolean> = {
  fire: ({ items }, before) =>
    !before?.items.some(({ id, status }) => status === 'pending' && !isFired(items, id)),
  dispatch: ({ order: { status } }) => status === 'out_for_delivery' || status === 'served',
  serve: ({ order: { status } }) => status === 'served',
};

const isFired = (items: readonly FnbOrderItem[], wanted: string) =>
  firedSince(items, []).some(({ id }) => id === wanted);

interface OrderViewProps {
  query: Reading<FnbOrderDetail>;
  detail: FnbOrderDetail;
}

function OrderView({ query, detail }: OrderViewProps) {
  const { order, items, tickets } = detail;
  const { id, orderNumber, currency, notes } = order;
  const open = useOpenProperty();
  const { propertyId, scope } = open;
  const router = useRouter();
  const now = useNow(useIsFocused(), 15);
  const asksForMoney = order.settlement === 'unpaid' && !costsNothing(order) && open.can(PERMS.FNB_SETTLE);
  const claims = useLiveQuery({ ...upiClaimsQuery(open, 'pending'), enabled: asksForMoney }, 15);
  const write = useRecordWrite(id, query, useRefreshFnb());
  const [sheet, setSheet] = useState<'settle' | 'cancel' | null>(null);
  const [voiding, setVoiding] = useState<FnbOrderItem | null>(null);
  const agreed = useAgreed(query, sheet === 'cancel');
  useStayWhile(write.isSending);

  const actions = orderButtons(order, items, scope);
  const offers = (action: OrderAction) => actions.includes(action);
  const next = nextAction(actions, order);
  const isResting = useJustChanged([actions, items.map((item) => item.id)]);
  const inCurrency = (amount: number | string) => money(amount, currency);
  const isFromGuest = ['guest_portal', 'guest_qr'].includes(order.source);

  function run(
    action: OrderAction,
    send: () => Promise<unknown>,
    options: WriteOptions<FnbOrderDetail, unknown>,
  ) {
    write.run(send, {
      ...options,
      action,
      failed: (failure, latest) =>
        latest && !orderButtons(latest.order, latest.items, scope).includes(action)
          ? changedMeanwhile(`Order ${orderNumber}`)
          : actionError(failure),
      onFailed: (failure) => showAlert('Not done', failure),
    });
  }
  const step = (action: Step) =>
    run(action, () => opsService.orderStep(propertyId, id, action), { isDone: IS_DONE[action] });

  const cancel = (reason: string) =>
    run('cancel', () => opsService.cancelOrder(propertyId, id, reason), {
      check: agreed((latest, shown) => {
        const fired = firedSince(latest.items, shown.items);
        return fired.length > 0
          ? `Nothing was cancelled: the kitchen has got ${fired.map(({ quantity, name }) => `${quantity} × ${name}`).join(', ')} meanwhile.`
          : null;
      }, true),
      isDone: (latest) => latest.order.status === 'cancelled',
      onDone() {
        setSheet(null);
        backOrAreaHome(router);
      },
    });
  const voidItem = (item: FnbOrderItem, reason: string) =>
    run('void', () => opsService.voidItem(propertyId, id, item.id, reason), {
      isDone: (latest) => latest.items.some((line) => line.id === item.id && line.status === 'void'),
      onDone: () => setVoiding(null),
    });

  const button = (action: OrderAction, title: string, onPress: () => void) =>
    offers(action) && (
      <Button
        title={title}
        variant={action === next ? 'accent' : 'outline'}
        size={action === 'settle' ? 'lg' : 'md'}
        textStyle={action === 'settle' && styles.settleText}
        disabled={isResting || write.isBusy}
        loading={write.isRunning(action)}
        style={[styles.action, action === 'settle' && styles.settle]}
        onPress={onPress}
      />
    );
  const hasSteps = (['settle', 'fire', 'dispatch', 'serve'] as const).some(offers);

  return (
    <>
      <OpsScreen
        title={orderNumber}
        // Once for a takeaway without a name, whose place is called the same.
        subtitle={[...new Set([label(order.channel), orderPlace(order)])].join(' · ')}
        notice={
          write.isOutdated ? (
            <WriteNotice write={{ ...write, failure: null }} />
          ) : (
            refreshFailure(query, FAILED)
          )
        }
        {...usePull(query.refetch)}
        footer={
          hasSteps && (
            <View style={styles.actions}>
              {button('settle', `Settle ${inCurrency(order.total)}`, () => setSheet('settle'))}
              {button('fire', 'Send held items to kitchen', () => step('fire'))}
              {button('dispatch', 'Out for delivery', () => step('dispatch'))}
              {button('serve', order.channel === 'room_service' ? 'Mark delivered' : 'Mark served', () =>
                step('serve'),
              )}
            </View>
          )
        }
      >
        <View style={styles.pills}>
          <Pill large text={label(order.status)} tone={orderTone(order)} />
          <Pill large {...settlementPill(order)} />
          {order.source === 'guest_portal' && <Pill large text="Guest app" tone="accent" />}
        </View>
        <Text style={styles.caption}>{placedText(order, now)}</Text>
        {asksForMoney && claims.data?.some((claim) => claim.order?.orderNumber === orderNumber) && (
          <Notice
            tone="warning"
            title="The guest says this is paid by UPI"
            message="Check that under UPI payments before you take money or change the bill."
          />
        )}
        {!!notes && <Notice tone="warning" title="Order note" message={notes} />}

        <OrderLines
          items={items}
          currency={currency}
          isResting={isResting || write.isBusy}
          onVoid={offers('void') ? setVoiding : null}
        />
        {button('add', 'Add items', () =>
          router.navigate({ pathname: '/(ops)/pos/new', params: { orderId: id } }),
        )}

        <Section title="Bill" style={styles.bill}>
          <Card style={styles.rows}>
            <FactRow label="Subtotal" value={inCurrency(order.subtotal)} />
            {amountOf(order.serviceCharge) > 0 && (
              <FactRow label="Service charge" value={inCurrency(order.serviceCharge)} />
            )}
            <FactRow label="GST" value={inCurrency(order.taxAmount)} />
            <FactRow strong label="Total" value={inCurrency(order.total)} />
          </Card>
          {tickets.length > 0 && (
            <Text style={[opsStyles.caption, styles.tickets]}>
              {`KOTs: ${tickets.map(ticketText).join(' · ')}`}
            </Text>
          )}
        </Section>
        {offers('cancel') && (
          <Button
            title="Cancel order"
            variant="dangerOutline"
            disabled={isResting || write.isBusy}
            onPress={() => setSheet('cancel')}
          />
        )}
      </OpsScreen>

      <SettleSheet query={query} order={order} visible={sheet === 'settle'} onClose={() => setSheet(null)} />
      <ReasonSheet
        visible={sheet === 'cancel'}
        title={`Cancel ${orderNumber}?`}
        message={`Open kitchen tickets are voided. This cannot be undone.${isFromGuest ? ' The guest sees this reason.' : ''}`}
        confirmLabel="Cancel order"
        validate={reasonIssue}
        busy={write.isRunning() || write.isOutdated}
        onConfirm={cancel}
        onClose={() => setSheet(null)}
      />
      {voiding && (
        <ReasonSheet
          visible
          title={`Void ${voiding.name}?`}
          message="The kitchen display shows the item as void and it comes off the bill."
          confirmLabel="Void item"
          validate={reasonIssue}
          busy={write.isRunning() || write.isOutdated}
          onConfirm={(reason) => voidItem(voiding, reason)}
          onClose={() => setVoiding(null)}
        />
      )}
    </>
  );
}

const ticketText = ({ kotNumber, station, status }: KdsTicket) =>
  `${kotNumber} (${[station, label(status)].filter(Boolean).join(', ')})`;

const styles = StyleSheet.create({
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  caption: { ...opsStyles.line, marginTop: 8, marginBottom: THEME.spacing.md },
  bill: { marginTop: THEME.spacing.lg },
  rows: { gap: 6 },
  tickets: { fontSize: 13, lineHeight: 19, marginTop: 8 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  action: { flexGrow: 1 },
  settle: { width: '100%' },
  settleText: { fontSize: 20, lineHeight: 26, fontVariant: ['tabular-nums'] },
});
