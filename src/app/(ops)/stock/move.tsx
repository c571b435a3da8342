import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { together } from '@/core/query/reading';
import { usePull } from '@/core/query/use-pull';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { MoveForm, type MoveKind } from '@/ops/stock/locations/move-form';
import { activeLocations } from '@/ops/stock/picker-rules';
import { stockAccess } from '@/ops/stock/stock-access-rules';
import { useStockItemsList, useStockLocations } from '@/ops/stock/stock-queries';

const FAILED = 'Could not load stock';
const TITLES = { transfer: 'Transfer stock', wastage: 'Record wastage' };

export default function StockMoveScreen() {
  const kind = useRouteTexts().kind === 'wastage' ? 'wastage' : 'transfer';
  return (
    <OpsGate screen="stock">
      <Move key={kind} kind={kind} />
    </OpsGate>
  );
}

function Move({ kind }: { kind: MoveKind }) {
  const { property, scope } = useOpenProperty();
  const { manage } = stockAccess(scope);
  const stock = together(useStockLocations(), useStockItemsList({ enabled: manage }));
  const pull = usePull(stock.refetch);

  if (!manage) {
    return (
      <OpsScreen title={TITLES[kind]}>
        <Notice tone="warning" title="No access" message="Moving stock needs the stock manage permission." />
      </OpsScreen>
    );
  }
  return (
    <OpsScreen title={TITLES[kind]} subtitle={property.name} notice={refreshFailure(stock, FAILED)} {...pull}>
      <Loaded query={stock} failed={FAILED} afresh quiet>
        {([locations, items]) => (
          <MoveForm kind={kind} query={stock} locations={activeLocations(locations)} items={items} />
        )}
      </Loaded>
    </OpsScreen>
  );
}
