import { useState } from 'react';
import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { CountHistory } from '@/ops/stock/locations/count-history';
import { Ledger, type LedgerFilter } from '@/ops/stock/locations/ledger';
import { stockAccess } from '@/ops/stock/stock-access-rules';

const TITLE = 'Stock movements';
const VIEWS = [
  { value: 'ledger', label: 'Ledger' },
  { value: 'counts', label: 'Stock takes' },
] as const;

export default function StockMovementsScreen() {
  const { itemId } = useRouteTexts();
  return (
    <OpsGate screen="stock">
      <Movements key={itemId} itemId={isUuid(itemId) ? itemId : null} />
    </OpsGate>
  );
}

function Movements({ itemId }: { itemId: string | null }) {
  const { property, scope } = useOpenProperty();
  const [view, setView] = useState<(typeof VIEWS)[number]['value']>('ledger');
  const [filter, setFilter] = useState<LedgerFilter>({
    period: '7',
    type: null,
    locationId: null,
    stockItemId: itemId,
  });

  if (!stockAccess(scope).movements) {
    return (
      <OpsScreen title={TITLE}>
        <Notice
          tone="warning"
          title="No access"
          message="The stock ledger needs the stock view permission."
        />
      </OpsScreen>
    );
  }
  const frame = {
    title: TITLE,
    subtitle: property.name,
    top: <Segmented options={VIEWS} value={view} onChange={setView} />,
  };
  return view === 'ledger' ? (
    <Ledger frame={frame} filter={filter} onFilter={(part) => setFilter((now) => ({ ...now, ...part }))} />
  ) : (
    <CountHistory frame={frame} />
  );
}
