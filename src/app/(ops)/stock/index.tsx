import { useState } from 'react';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { usePull } from '@/core/query/use-pull';
import { Segmented } from '@/core/ui/fields/segmented';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { ItemsTab } from '@/ops/stock/items/items-tab';
import { ReportTab } from '@/ops/stock/items/report-tab';
import { OrdersTab } from '@/ops/stock/purchasing/orders-tab';
import { ReceiptsTab } from '@/ops/stock/purchasing/receipts-tab';
import { SuppliersTab } from '@/ops/stock/purchasing/suppliers-tab';
import { STOCK_TABS, stockTabs } from '@/ops/stock/stock-access-rules';
import { useStockKeys } from '@/ops/stock/stock-queries';

const TABS = {
  items: ItemsTab,
  orders: OrdersTab,
  receipts: ReceiptsTab,
  suppliers: SuppliersTab,
  report: ReportTab,
};

export default function StockScreen() {
  return (
    <OpsGate screen="stock">
      <Stock />
    </OpsGate>
  );
}

function Stock() {
  const { property, scope } = useOpenProperty();
  const { refreshAll } = useStockKeys();
  const pull = usePull(refreshAll);
  const { tab: openedAt } = useRouteTexts();
  const [chosen, setChosen] = useState(openedAt);
  const tabs = stockTabs(scope);
  const tab = tabs.find((key) => key === chosen) ?? tabs[0] ?? 'items';
  const Tab = TABS[tab];

  return (
    <Tab
      frame={{
        title: 'Stock & purchasing',
        subtitle: property.name,
        top: (
          <Segmented
            options={STOCK_TABS.filter(({ key }) => tabs.includes(key)).map(({ key, label }) => ({
              value: key,
              label,
            }))}
            value={tab}
            onChange={setChosen}
          />
        ),
        ...pull,
      }}
    />
  );
}
