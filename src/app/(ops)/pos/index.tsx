import { useIsFocused, useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery, useLiveQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { LoadError } from '@/core/ui/screen/load-error';
import { ModuleLink } from '@/core/ui/cards/module-link';
import { Notice } from '@/core/ui/cards/notice';
import { OpsList } from '@/core/ui/screen/ops-list';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { Section } from '@/core/ui/cards/section';
import { Segmented } from '@/core/ui/fields/segmented';
import { THEME } from '@/core/ui/theme';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { outletsQuery } from '@/ops/core/ops-queries';
import type { Outlet } from '@/ops/core/records/menu';
import type { OrderScope } from '@/ops/core/service/closed-values';
import { useNow } from '@/ops/core/use-now';
import { upiClaimsQuery } from '@/ops/fnb/money/upi-claims-query';
import { OrderCard } from '@/ops/fnb/pos/order-card';
import { ordersQuery } from '@/ops/fnb/pos/pos-queries';
import { TillBar } from '@/ops/fnb/pos/till-bar';
import { tillQuery } from '@/ops/fnb/till-queries';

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
        {() => (
          <Notice
            title="No active outlet"
            message={
              open.can(PERMS.FNB_MENU_MANAGE)
                ? 'Create an outlet and its menu under Menu first.'
                : 'Ask a manager to set up an outlet and its menu.'
            }
          />
        )}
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

  return (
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
          {till.data !== undefined && <TillBar outletId={outlet.id} till={till.data} />}
          {till.data === undefined && till.isError && (
            <LoadError title="Could not load the till" error={till.error} onRetry={till.refetch} />
          )}
          <UpiToCheck />
          <Button
            title="New order"
            variant="accent"
            size="lg"
            textStyle={styles.newOrder}
            onPress={() => router.push({ pathname: '/(ops)/pos/new', params: { outletId: outlet.id } })}
          />
          <Section title="Orders" style={styles.orders}>
            <Segmented options={SCOPES} value={scope} onChange={setScope} />
          </Section>
        </>
      }
      items={orders.data}
      listKey={`${outlet.id} ${scope}`}
      keyOf={({ id }) => id}
      columnWidth={320}
      renderItem={(order) => <OrderCard order={order} now={now} />}
      empty={
        <Loaded query={orders} failed="Could not load orders" loading="Loading orders…" quiet>
          {() => (
            <Notice
              title="No orders"
              message={scope === 'active' ? 'Orders in progress and unpaid bills show here.' : null}
            />
          )}
        </Loaded>
      }
    />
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
      onPress={() => router.push('/(ops)/upi-payments')}
    />
  );
}

const styles = StyleSheet.create({
  newOrder: { fontSize: 17 },
  orders: { marginTop: THEME.spacing.md, marginBottom: 0 },
});
