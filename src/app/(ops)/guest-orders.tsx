import { useNavigation } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { label } from '@/core/format/display';
import { useRouteTexts, type RouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery, useLiveQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { ReasonSheet } from '@/core/ui/screen/reason-sheet';
import { useJustChanged } from '@/core/write/use-just-changed';
import { WriteNotice } from '@/core/write/write-notice';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { outletsQuery } from '@/ops/core/ops-queries';
import { opsService } from '@/ops/core/ops-service';
import type { GuestBoard, GuestBoardOrder } from '@/ops/core/records/guest-orders';
import type { ConfirmationResolution } from '@/ops/core/service/closed-values';
import { useRefreshProperty } from '@/ops/core/use-refresh-property';
import { AssignSheet } from '@/ops/fnb/guest-orders/assign-sheet';
import {
  boardTab,
  claimMismatch,
  GUEST_BOARD_TABS,
  tabCounts,
  type BoardAction,
} from '@/ops/fnb/guest-orders/guest-board-rules';
import { GuestOrderCard } from '@/ops/fnb/guest-orders/guest-order-card';
import {
  actionKey,
  actionTitle,
  cardActions,
  isCarriedOut,
  isOffered,
  refusalIssue,
  REFUSALS,
} from '@/ops/fnb/guest-orders/guest-order-card-rules';
import { ResolveSheet } from '@/ops/fnb/guest-orders/resolve-sheet';
import { useNewOrderNotice } from '@/ops/fnb/guest-orders/use-new-order-notice';
import { changedMeanwhile, useOrderWrites } from '@/ops/fnb/use-order-writes';
import { useServerTime } from '@/ops/fnb/use-server-time';

const ALL_OUTLETS = '';

export default function GuestOrdersScreen() {
  return (
    <OpsGate screen="guest-orders">
      <Board />
    </OpsGate>
  );
}

function Board() {
  const open = useOpenProperty();
  const { propertyId, scope, keyFor } = open;
  // Of this screen: `router.setParams` changes the one in front, which an alert may have opened over it.
  const { setParams } = useNavigation<{ setParams: (params: RouteTexts) => void }>();
  const { orderId, tab: chosenTab, outletId: chosenOutlet = ALL_OUTLETS } = useRouteTexts();
  const tab = GUEST_BOARD_TABS.find(({ value }) => value === chosenTab)?.value ?? 'new';
  /** The action that a sheet asks more about. */
  const [asked, setAsked] = useState<{ order: GuestBoardOrder; action: BoardAction } | null>(null);

  const outlets = useCurrentQuery(outletsQuery(open));
  const takingOrders = outlets.data?.filter((outlet) => outlet.isActive && outlet.acceptsGuestOrders);
  const isGone = takingOrders && !takingOrders.some(({ id }) => id === chosenOutlet);
  const outletId = isGone ? ALL_OUTLETS : chosenOutlet;
  const board = useLiveQuery(
    {
      queryKey: keyFor('fnb-guest-board', outletId),
      queryFn: () => opsService.guestBoard(propertyId, outletId || undefined),
    },
    5,
  );
  const now = useServerTime(board);
  const news = useNewOrderNotice(board, outletId);
  // A payment found or a delivery made also changes the guest's bill.
  const { writeTo, run, failures } = useOrderWrites(board, useRefreshProperty());

  const orders = board.data?.orders ?? [];
  // An alert leads to one order: the board turns to its tab, or to all outlets where the chosen one doesn't have it.
  const opened = orders.find(({ id }) => id === orderId);
  const openedTab = opened && boardTab(opened);
  // By no older reading: the order may have gone on since.
  const isLookedFor = !!orderId && board.isFetchedAfterMount && !board.isOvertaken;
  useEffect(() => {
    if (!isLookedFor) return;
    if (openedTab) setParams({ orderId: undefined, tab: openedTab });
    else setParams({ outletId: ALL_OUTLETS });
  }, [isLookedFor, openedTab, setParams]);
  const counts = tabCounts(orders);
  const shown = orders.filter((order) => boardTab(order) === tab);
  const isResting = useJustChanged(
    shown.map((order) => [order.id, cardActions(order, scope).map(actionKey)]),
  );

  const close = () => setAsked(null);
  const askedOrder = asked && (orders.find(({ id }) => id === asked.order.id) ?? asked.order);
  const askedWrite = asked && writeTo(asked.order.id);
  const hasChanged =
    !!asked && !askedWrite?.isBusy && !isOffered(orders, asked.order.id, asked.action, scope);
  useStayWhile(!!askedWrite?.isSending);

  function send(
    { id, orderNumber }: GuestBoardOrder,
    action: BoardAction,
    request: () => Promise<unknown>,
    choice?: string,
  ) {
    const find = (latest: GuestBoard) => latest.orders.find((order) => order.id === id);
    run({ id, name: `Order #${orderNumber}` }, request, {
      // Another outlet's orders, which may be shown by then, tell nothing about this one.
      isDone(latest) {
        const order = find(latest);
        return order && isCarriedOut(order, action, choice);
      },
      isOpen: (latest) => !find(latest) || isOffered(latest.orders, id, action, scope),
      onDone: () => setAsked((current) => (current?.order.id === id ? null : current)),
    });
  }

  function act(order: GuestBoardOrder, action: BoardAction) {
    const { id } = order;
    switch (action.kind) {
      case 'accept':
        return send(order, action, () => opsService.acceptGuestOrder(propertyId, id));
      case 'approve_payment':
        return send(order, action, async () => {
          const claim = await opsService.approveUpiPayment(propertyId, action.claimId);
          if (claim && claim.status !== 'approved') {
            throw new Error(`This payment is now ${label(claim.status)}.`);
          }
        });
      case 'start':
      case 'ready':
        return send(order, action, () => opsService.moveTicket(propertyId, action.ticketId, action.kind));
      case 'pick_up':
        return send(order, action, () => opsService.orderStep(propertyId, id, 'pick-up'));
      case 'dispatch':
        return send(order, action, () => opsService.orderStep(propertyId, id, 'dispatch'));
      case 'serve':
      case 'deliver':
        return send(order, action, () => opsService.orderStep(propertyId, id, 'serve'));
      default:
        writeTo(id).refuse(null);
        return setAsked({ order, action });
    }
  }

  function refuse(reason: string) {
    if (!asked) return;
    const { order, action } = asked;
    if (hasChanged) return writeTo(order.id).refuse(changedMeanwhile(`Order #${order.orderNumber}`));
    send(order, action, () =>
      action.kind === 'reject_payment'
        ? opsService.rejectUpiPayment(propertyId, action.claimId, reason)
        : opsService.rejectGuestOrder(propertyId, order.id, reason),
    );
  }

  const assign = (order: GuestBoardOrder, staffUserId: string, key: string, reason?: string) =>
    send(
      order,
      { kind: 'assign' },
      () => opsService.assignTask(propertyId, order.id, staffUserId, key, reason),
      staffUserId,
    );

  const resolve = (order: GuestBoardOrder, resolution: ConfirmationResolution, note: string) =>
    send(
      order,
      { kind: 'resolve' },
      () => opsService.resolveConfirmation(propertyId, order.id, resolution, note),
      resolution,
    );

  return (
    <>
      <LoadedList
        query={board}
        failed="Could not load guest orders"
        title="Guest orders"
        subtitle="QR dine-in and room delivery"
        top={
          <View style={styles.top}>
            {!!takingOrders && takingOrders.length > 1 && (
              <View style={styles.outlets}>
                <Segmented
                  options={[
                    { value: ALL_OUTLETS, label: 'All outlets' },
                    ...takingOrders.map(({ id, name }) => ({ value: id, label: name })),
                  ]}
                  value={outletId}
                  onChange={(id) => setParams({ orderId: undefined, outletId: id })}
                />
              </View>
            )}
            <View style={styles.tabs}>
              <Segmented
                options={GUEST_BOARD_TABS.map((option) => ({
                  ...option,
                  count: counts[option.value] || undefined,
                }))}
                value={tab}
                onChange={(next) => setParams({ orderId: undefined, tab: next })}
              />
            </View>
          </View>
        }
        notice={
          <>
            {!!news && <Notice tone="info" title={news} />}
            {failures}
          </>
        }
        columnWidth={340}
        items={shown}
        listKey={`${tab} ${outletId}`}
        keyOf={({ id }) => id}
        empty={
          !board.isError && (
            <Notice
              title={tab === 'completed' ? 'Nothing finished in the last hour' : 'No orders here'}
              message={
                takingOrders?.length === 0
                  ? 'No outlet takes guest orders yet. A manager can turn them on in Menu.'
                  : 'This list refreshes by itself.'
              }
            />
          )
        }
        renderItem={(order) => {
          const write = writeTo(order.id);
          const actions = cardActions(order, scope);
          return (
            <GuestOrderCard
              order={order}
              now={now}
              actions={
                (actions.length > 0 || write.isOutdated) && (
                  <>
                    <WriteNotice write={{ ...write, failure: null }} />
                    <View
                      style={[styles.actions, actions.some(({ kind }) => kind in REFUSALS) && styles.apart]}
                    >
                      {actions.map((action) => (
                        <Button
                          key={actionKey(action)}
                          title={actionTitle(action, order)}
                          variant={action.kind in REFUSALS ? 'outline' : 'accent'}
                          loading={write.isRunning()}
                          disabled={isResting || write.isOutdated}
                          onPress={() => act(order, action)}
                          style={styles.button}
                        />
                      ))}
                    </View>
                  </>
                )
              }
            />
          );
        }}
      />
      {askedOrder && askedWrite && asked.action.kind === 'assign' && (
        <AssignSheet
          order={askedOrder}
          write={askedWrite}
          onAssign={(...choice) => assign(askedOrder, ...choice)}
          onClose={close}
        />
      )}
      {askedOrder && askedWrite && asked.action.kind === 'resolve' && (
        <ResolveSheet
          order={askedOrder}
          write={askedWrite}
          onResolve={(resolution, note) => resolve(askedOrder, resolution, note)}
          onClose={close}
        />
      )}
      {(asked?.action.kind === 'reject' || asked?.action.kind === 'reject_payment') && (
        <ReasonSheet
          visible
          {...REFUSALS[asked.action.kind]}
          {...(claimMismatch(asked.order)
            ? {
                initial: 'The bill has changed since you paid',
                message: 'The guest sees this reason. Refund the guest if the money arrived.',
              }
            : { message: 'The guest sees this reason.' })}
          validate={refusalIssue}
          busy={askedWrite?.isBusy}
          failure={
            askedWrite?.failure ?? (hasChanged ? changedMeanwhile(`Order #${asked.order.orderNumber}`) : null)
          }
          onConfirm={refuse}
          onClose={close}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  // Side by side on a tablet, where the tabs need the more room.
  top: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 40 },
  outlets: { flexGrow: 1, flexShrink: 1, flexBasis: 280, minWidth: 0 },
  tabs: { flexGrow: 1, flexShrink: 1, flexBasis: 660, minWidth: 0, maxWidth: '100%' },
  actions: { flexBasis: '100%', flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  // No thumb may refuse what it wanted to take, nor take what it wanted to refuse.
  apart: { gap: 20 },
  button: { flexGrow: 1 },
});
