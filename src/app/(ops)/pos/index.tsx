import { useIsFocused, useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery, useLiveQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { ModuleLink } from '@/core/ui/cards/module-link';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { heading } from '@/core/ui/screen/heading';
import { LoadError } from '@/core/ui/screen/load-error';
import { OpsList } from '@/core/ui/screen/ops-list';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { NoOutlet } from '@/ops/core/first-steps';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { outletsQuery } from '@/ops/core/ops-queries';
import type { Outlet } from '@/ops/core/records/menu';
import type { CashierShift } from '@/ops/core/records/till';
import type { OrderScope } from '@/ops/core/service/closed-values';
import { useNow } from '@/ops/core/use-now';
import { tillQuery } from '@/ops/fnb/money/till-queries';
import { upiClaimsQuery } from '@/ops/fnb/money/upi-claims-query';
import { PosOrderCard } from '@/ops/fnb/pos/pos-order-card';
import { ordersQuery } from '@/ops/fnb/pos/pos-queries';
import { TillBar } from '@/ops/fnb/pos/till-bar';
import { CloseTillSheet, OpenTillSheet } from '@/ops/fnb/pos/till-sheets';

const SCOPES: { value: OrderScope; label: string }[] = [
  { value: 'active', label: 'Active' },
  { value: 'unpaid', label: 'Unpaid' },
  { value: 'today', label: 'Today' },
];

export default function PosScreen() {
  return (
    <OpsGate screen="pos">
      <Pos />
    </OpsGate>
  );
}

function Pos() {
  const open = useOpenProperty();
  const { outletId } = useRouteTexts();
  const [chosenId, setChosenId] = useState(isUuid(outletId) ? outletId : null);
  const outlets = useCurrentQuery(outletsQuery(open));
  const active = outlets.data?.filter(({ isActive }) => isActive) ?? [];
  const outlet = active.find(({ id }) => id === chosenId) ?? active[0];

  const pull = usePull(outlets.refetch);

  if (outlet) return <Board outlet={outlet} outlets={active} onOutlet={setChosenId} outletList={outlets} />;
  return (
    <OpsScreen title="POS" subtitle={open.property.name} {...pull}>
      <Loaded query={outlets} failed="Could not load outlets">
        {() => <NoOutlet />}
      </Loaded>
    </OpsScreen>
  );
}

interface BoardProps {
  outlet: Outlet;
  outlets: Outlet[];
  outletList: Reading<Outlet[]>;
  onOutlet: (id: string) => void;
}

/** One outlet's till and orders. */
function Board({ outlet, outlets, outletList, onOutlet }: BoardProps) {
  const open = useOpenProperty();
  const router = useRouter();
  const [scope, setScope] = useState<OrderScope>('active');
  const orders = useLiveQuery(ordersQuery(open, outlet.id, scope), 10);
  const till = useLiveQuery({ ...tillQuery(open, outlet.id), enabled: open.can(PERMS.FNB_SETTLE) }, 30);
  const now = useNow(useIsFocused(), 15);
  // The sheet stays with the till that it was opened for, whatever becomes of that, of the board or of the tablet's
  // orientation meanwhile.
  const [counting, setCounting] = useState<{ outletId: string; till: CashierShift | null } | null>(null);
  const stopCounting = () => setCounting(null);

  return (
    <>
      <OpsList
        title="POS"
        subtitle={outlet.name}
        top={
          outlets.length > 1 && (
            <Segmented
              options={outlets.map(({ id, name }) => ({ value: id, label: name }))}
              value={outlet.id}
              onChange={onOutlet}
            />
          )
        }
        notice={
          refreshFailure(orders, 'Could not load orders') ??
          refreshFailure(till, 'Could not load the till') ??
          refreshFailure(outletList, 'Could not load outlets')
        }
        {...usePull(outletList.refetch, orders.refetch)}
        head={
          <>
            {till.data === undefined && till.isError && (
              <LoadError title="Could not load the till" error={till.error} onRetry={till.refetch} />
            )}
            <View style={styles.desk}>
              {till.data !== undefined && (
                <View style={styles.part}>
                  <TillBar
                    till={till.data}
                    onCount={() => setCounting({ outletId: outlet.id, till: till.data ?? null })}
                  />
                </View>
              )}
              <UpiToCheck />
              <Button
                title="New order"
                variant="accent"
                textStyle={styles.newOrder}
                style={styles.part}
                onPress={() =>
                  router.navigate({ pathname: '/(ops)/pos/new', params: { outletId: outlet.id } })
                }
              />
            </View>
            <View style={styles.orders}>
              <Text {...heading(2)} style={THEME.typography.h3}>
                Orders
              </Text>
              <View style={styles.scopes}>
                <Segmented options={SCOPES} value={scope} onChange={setScope} />
              </View>
            </View>
          </>
        }
        items={orders.data}
        listKey={`${outlet.id} ${scope}`}
        keyOf={({ id }) => id}
        columnWidth={320}
        renderItem={(order) => <PosOrderCard order={order} now={now} />}
        empty={
          <Loaded query={orders} failed="Could not load orders" loading="Loading orders…" quiet>
            {() =>
              !orders.isError && (
                <Notice
                  title="No orders"
                  message={scope === 'active' ? 'Orders in progress and unpaid bills show here.' : null}
                />
              )
            }
          </Loaded>
        }
      />
      {counting &&
        (counting.till ? (
          <CloseTillSheet till={counting.till} onClose={stopCounting} />
        ) : (
          <OpenTillSheet outletId={counting.outletId} onClose={stopCounting} />
        ))}
    </>
  );
}

function UpiToCheck() {
  const router = useRouter();
  const { data: claims = [] } = useLiveQuery(upiClaimsQuery(useOpenProperty(), 'pending'), 15);
  if (claims.length === 0) return null;
  return (
    <ModuleLink
      title={`UPI payments to check · ${claims.length}`}
      hint="Guests say they paid by UPI. Find each one in the hotel’s account before approving."
      badge={claims.length}
      onPress={() => router.navigate('/(ops)/upi-payments')}
      style={[styles.part, styles.link]}
    />
  );
}

const styles = StyleSheet.create({
  newOrder: { fontSize: 17 },
  // On a tablet all in one row.
  desk: { flexDirection: 'row', flexWrap: 'wrap', gap: THEME.spacing.sm },
  part: { flexGrow: 1, flexShrink: 1, flexBasis: 280 },
  link: { marginBottom: 0, paddingVertical: 12 },
  orders: { flexDirection: 'row', alignItems: 'center', marginVertical: 12 },
  scopes: { flex: 1, minWidth: 0, marginLeft: THEME.spacing.lg, marginBottom: -THEME.spacing.sm },
});
