import { useState } from 'react';
import { amountOf } from '@/core/domain/amount';
import { money, shortDate } from '@/core/format/display';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { together } from '@/core/query/reading';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import type { StockLocation } from '@/ops/core/records/stock';
import { CountSheet } from '@/ops/stock/locations/count-sheet';
import { activeLocations } from '@/ops/stock/picker-rules';
import { stockAccess } from '@/ops/stock/stock-access-rules';
import { useStockCounts, useStockItemsList, useStockLocations } from '@/ops/stock/stock-queries';

const TITLE = 'Stock take';
const FAILED = 'Could not load stock';

export default function StockCountScreen() {
  return (
    <OpsGate screen="stock">
      <Count />
    </OpsGate>
  );
}

function Count() {
  const { scope } = useOpenProperty();
  const { manage } = stockAccess(scope);
  const stock = together(useStockLocations(), useStockItemsList({ enabled: manage }));
  /** Each step to a location begins a stock take of its own. */
  const [start, setStart] = useState({ locationId: '', number: 1 });

  if (!manage) {
    return (
      <OpsScreen title={TITLE}>
        <Notice tone="warning" title="No access" message="Stock takes need the stock manage permission." />
      </OpsScreen>
    );
  }
  return (
    <Loaded
      query={stock}
      failed={FAILED}
      afresh
      quiet
      frame={(state) => <OpsScreen title={TITLE}>{state}</OpsScreen>}
    >
      {([all, items]) => {
        const locations = activeLocations(all);
        return (
          <CountSheet
            key={start.number}
            query={stock}
            locationId={start.locationId || (locations[0]?.id ?? '')}
            locations={locations}
            items={items.filter(({ isActive }) => isActive)}
            notice={refreshFailure(stock, FAILED)}
            foot={<RecentCounts locations={all} />}
            onSwitch={(locationId) => setStart({ locationId, number: start.number + 1 })}
          />
        );
      }}
    </Loaded>
  );
}

function RecentCounts({ locations }: { locations: StockLocation[] }) {
  const { scope } = useOpenProperty();
  const { data: counts = [] } = useStockCounts({ enabled: stockAccess(scope).counts });
  if (counts.length === 0) return null;
  return (
    <Section title="Recent stock takes" style={{ marginTop: THEME.spacing.md }}>
      <Card>
        {counts.slice(0, 5).map(({ id, countNumber, locationId, businessDate, varianceValue }) => {
          const location = locations.find((one) => one.id === locationId)?.name ?? 'Location';
          return (
            <FactRow
              key={id}
              label={[countNumber, location, shortDate(businessDate)].join(' · ')}
              value={money(varianceValue)}
              tone={amountOf(varianceValue) < 0 ? 'danger' : undefined}
            />
          );
        })}
      </Card>
    </Section>
  );
}
