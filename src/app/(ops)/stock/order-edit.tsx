import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { together } from '@/core/query/reading';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { EditedOrder, NewOrder } from '@/ops/stock/purchasing/order-editor';
import { statusWords } from '@/ops/stock/purchasing/purchase-order-rules';
import { stockAccess } from '@/ops/stock/stock-access-rules';
import {
  usePurchaseOrder,
  useStockItemsList,
  useStockLocations,
  useSuppliers,
} from '@/ops/stock/stock-queries';

const FAILED = 'Could not load';

export default function PurchaseOrderEditScreen() {
  return (
    <OpsGate screen="stock">
      <EditorOfRoute />
    </OpsGate>
  );
}

function EditorOfRoute() {
  const { scope } = useOpenProperty();
  const { orderId, reorder } = useRouteTexts();
  if (!stockAccess(scope).purchase) {
    return (
      <OpsScreen title={isUuid(orderId) ? 'Edit purchase order' : 'New purchase order'}>
        <Notice
          tone="warning"
          title="No access"
          message="Purchase orders need the purchase manage permission."
        />
      </OpsScreen>
    );
  }
  return isUuid(orderId) ? (
    <StoredDraft key={orderId} orderId={orderId} />
  ) : (
    <NewDraft isReorder={reorder === '1'} />
  );
}

function NewDraft({ isReorder }: { isReorder: boolean }) {
  const choices = together(useStockLocations(), useStockItemsList(), useSuppliers());
  return (
    <OpsScreen title="New purchase order" notice={refreshFailure(choices, FAILED)}>
      <Loaded query={choices} failed={FAILED} afresh quiet>
        {([locations, items, suppliers]) => (
          <NewOrder locations={locations} items={items} suppliers={suppliers} isReorder={isReorder} />
        )}
      </Loaded>
    </OpsScreen>
  );
}

function StoredDraft({ orderId }: { orderId: string }) {
  const query = usePurchaseOrder(orderId);
  const all = together(query, useStockLocations(), useStockItemsList(), useSuppliers());
  return (
    <OpsScreen
      title="Edit purchase order"
      subtitle={query.data?.order.poNumber}
      notice={refreshFailure(all, FAILED)}
    >
      <Loaded query={all} failed={FAILED} afresh quiet>
        {([order, locations, items, suppliers]) =>
          order.order.status === 'draft' ? (
            <EditedOrder
              query={query}
              order={order}
              locations={locations}
              items={items}
              suppliers={suppliers}
            />
          ) : (
            <Notice
              tone="warning"
              title="Only drafts can be edited"
              message={`${order.order.poNumber} is ${statusWords(order.order)}.`}
            />
          )
        }
      </Loaded>
    </OpsScreen>
  );
}
