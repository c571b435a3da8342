import type { ReactNode } from 'react';
import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { together } from '@/core/query/reading';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { bookedMeanwhile } from '@/ops/stock/purchasing/receipt-rules';
import { ReceiveForm } from '@/ops/stock/purchasing/receive-form';
import { stockAccess } from '@/ops/stock/stock-access-rules';
import {
  useGoodsReceipts,
  usePurchaseOrder,
  useStockItemsList,
  useStockLocations,
  useSuppliers,
} from '@/ops/stock/stock-queries';

const TITLE = 'Receive goods';
const FAILED = 'Could not load';

export default function ReceiveGoodsScreen() {
  return (
    <OpsGate screen="stock">
      <ReceiveOfRoute />
    </OpsGate>
  );
}

function ReceiveOfRoute() {
  const { scope } = useOpenProperty();
  const { orderId } = useRouteTexts();
  if (!stockAccess(scope).receive) {
    return (
      <OpsScreen title={TITLE}>
        <Notice
          tone="warning"
          title="No access"
          message="Receiving goods needs the purchase receive permission."
        />
      </OpsScreen>
    );
  }
  return isUuid(orderId) ? <AgainstOrder key={orderId} orderId={orderId} /> : <DirectPurchase />;
}

const frame = (state: ReactNode) => <OpsScreen title={TITLE}>{state}</OpsScreen>;

function AgainstOrder({ orderId }: { orderId: string }) {
  const query = usePurchaseOrder(orderId);
  const all = together(query, useStockLocations());
  return (
    <Loaded query={all} failed={FAILED} afresh quiet frame={frame}>
      {([order, locations]) => (
        <ReceiveForm
          notice={refreshFailure(all, FAILED)}
          query={query}
          order={order}
          objection={bookedMeanwhile}
          locations={locations}
        />
      )}
    </Loaded>
  );
}

function DirectPurchase() {
  const receipts = useGoodsReceipts();
  const choices = together(useStockLocations(), useStockItemsList(), useSuppliers());
  return (
    <Loaded query={choices} failed={FAILED} afresh quiet frame={frame}>
      {([locations, items, suppliers]) => (
        <ReceiveForm
          notice={refreshFailure(choices, FAILED)}
          query={receipts}
          locations={locations}
          items={items}
          suppliers={suppliers}
        />
      )}
    </Loaded>
  );
}
