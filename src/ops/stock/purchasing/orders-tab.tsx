import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { label, money, shortDate } from '@/core/format/display';
import { LoadedList } from '@/core/query/loaded-list';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Hint } from '@/core/ui/fields/hint';
import { Segmented } from '@/core/ui/fields/segmented';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useOpenProperty } from '../../core/ops-provider';
import type { PurchaseOrderSummary } from '../../core/records/purchasing';
import { stockAccess } from '../stock-access-rules';
import type { StockFrame } from '../stock-frame';
import { usePurchaseOrders, useStockItemsList } from '../stock-queries';
import { OrderStatus } from './order-status';
import { reorderList } from './purchase-order-rules';

const FILTERS = [
  { value: 'all', label: 'All' },
  { value: 'draft', label: 'Draft' },
  { value: 'approved', label: 'Approved' },
  { value: 'partially_received', label: 'Part received' },
  { value: 'received', label: 'Received' },
] as const;

export function OrdersTab({ frame }: { frame: StockFrame }) {
  const { scope } = useOpenProperty();
  const router = useRouter();
  const [filter, setFilter] = useState<(typeof FILTERS)[number]['value']>('all');
  const orders = usePurchaseOrders(filter === 'all' ? undefined : filter);

  return (
    <LoadedList
      query={orders}
      failed="Could not load purchase orders"
      {...frame}
      items={orders.data}
      keyOf={({ id }) => id}
      listKey={filter}
      head={
        <>
          {stockAccess(scope).purchase && <NewOrderButtons />}
          <Segmented options={FILTERS} value={filter} onChange={setFilter} />
        </>
      }
      empty={<Notice title="No purchase orders" />}
      renderItem={(order) => (
        <OrderCard
          order={order}
          onPress={() => router.navigate({ pathname: '/(ops)/stock/order', params: { orderId: order.id } })}
        />
      )}
    />
  );
}

function NewOrderButtons() {
  const router = useRouter();
  const low = reorderList(useStockItemsList({ low: true }).data ?? []);
  return (
    <>
      <View style={styles.actions}>
        <Button
          title="New purchase order"
          variant="accent"
          onPress={() => router.navigate('/(ops)/stock/order-edit')}
        />
        {low.length > 0 && (
          <Button
            title={`Order ${low.length} low item(s)`}
            variant="secondary"
            onPress={() => router.navigate({ pathname: '/(ops)/stock/order-edit', params: { reorder: '1' } })}
          />
        )}
      </View>
      {low.length > 0 && <Hint>Items on order count as low until they arrive.</Hint>}
    </>
  );
}

function OrderCard({ order, onPress }: { order: PurchaseOrderSummary; onPress: () => void }) {
  const { poNumber, status, orderDate, expectedDate, total, currency } = order;
  const supplier = order.supplierName || 'Supplier';
  return (
    <RecordCard
      title={poNumber}
      right={money(total, currency)}
      caption={[supplier, shortDate(orderDate), expectedDate && `due ${shortDate(expectedDate)}`]
        .filter(Boolean)
        .join(' · ')}
      spokenLabel={[poNumber, supplier, label(status)].join(', ')}
      onPress={onPress}
    >
      <View style={opsStyles.wrap}>
        <OrderStatus status={status} />
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: 14 },
});
