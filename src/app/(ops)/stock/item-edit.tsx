import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { EditedItem, NewItem } from '@/ops/stock/items/item-editor';
import { stockAccess } from '@/ops/stock/stock-access-rules';
import { useStockItem } from '@/ops/stock/stock-queries';

const FAILED = 'Could not load the item';

export default function StockItemEditScreen() {
  return (
    <OpsGate screen="stock">
      <StockItemEdit />
    </OpsGate>
  );
}

function StockItemEdit() {
  const { scope } = useOpenProperty();
  const { itemId } = useRouteTexts();
  const isStored = isUuid(itemId);
  const title = isStored ? 'Edit stock item' : 'New stock item';

  if (!stockAccess(scope).manage) {
    return (
      <OpsScreen title={title}>
        <Notice
          tone="warning"
          title="No access"
          message="Changing stock items needs the stock manage permission."
        />
      </OpsScreen>
    );
  }
  if (isStored) return <StoredItem key={itemId} title={title} itemId={itemId} />;
  return (
    <OpsScreen title={title}>
      <NewItem />
    </OpsScreen>
  );
}

function StoredItem({ title, itemId }: { title: string; itemId: string }) {
  const item = useStockItem(itemId);
  return (
    <OpsScreen title={title} subtitle={item.data?.item.name} notice={refreshFailure(item, FAILED)}>
      <Loaded query={item} failed={FAILED} afresh quiet>
        {(detail) => <EditedItem query={item} detail={detail} />}
      </Loaded>
    </OpsScreen>
  );
}
