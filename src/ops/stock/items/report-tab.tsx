import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { addDaysIso, money, shortDate } from '@/core/format/display';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { Segmented } from '@/core/ui/fields/segmented';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useOpenProperty } from '../../core/ops-provider';
import type { StockSummary } from '../../core/records/stock';
import { percentText, qty } from '../quantity-rules';
import { StockFlags } from '../stock-flags';
import type { StockFrame } from '../stock-frame';
import { useStockSummary } from '../stock-queries';
import { mostWasted, REPORT_PERIODS, type ReportPeriod } from './report-rules';

const FAILED = 'Could not load the report';

export function ReportTab({ frame }: { frame: StockFrame }) {
  const { businessDate } = useOpenProperty().context;
  const [period, setPeriod] = useState<ReportPeriod>('7');
  const from = businessDate && addDaysIso(businessDate, 1 - Number(period));
  const summary = useStockSummary(from, businessDate);

  return (
    <OpsScreen {...frame} notice={refreshFailure(summary, FAILED)}>
      <Segmented options={REPORT_PERIODS} value={period} onChange={setPeriod} />
      {!!businessDate && (
        <>
          <Text style={styles.period}>
            {shortDate(from)} – {shortDate(businessDate)} (business dates)
          </Text>
          <Loaded query={summary} failed={FAILED} quiet>
            {(loaded) => <Summary summary={loaded} />}
          </Loaded>
        </>
      )}
    </OpsScreen>
  );
}

function Summary({ summary: { totals, lowStock, items } }: { summary: StockSummary }) {
  const { foodCostPercent } = totals;
  const wasted = mostWasted(items);
  return (
    <>
      <KpiRow>
        <Kpi
          label="Food cost"
          value={percentText(foodCostPercent)}
          hint={`${money(totals.consumption)} used · ${money(totals.fnbSalesNet)} sales`}
          tone={amountOf(foodCostPercent) > 40 ? 'warning' : 'neutral'}
        />
        <Kpi label="Stock value" value={money(totals.stockValue)} hint="at average cost" />
        <Kpi label="Purchases" value={money(totals.purchases)} hint="goods received, before GST" />
        <Kpi
          label="Wastage"
          value={money(totals.wastage)}
          tone={amountOf(totals.wastage) > 0 ? 'warning' : 'neutral'}
        />
      </KpiRow>
      <Text style={styles.differences}>
        Stock take differences {money(totals.countVariance)} · adjustments {money(totals.adjustments)}
      </Text>
      <Section title={`To reorder · ${lowStock.length}`}>
        {lowStock.map((item) => (
          <RecordCard
            key={item.id}
            title={item.name}
            right={<StockFlags item={item} />}
            caption={[
              `${qty(item.onHand, item.unit)} on hand`,
              `reorder at ${qty(item.reorderLevel, item.unit)}`,
              `suggest ${qty(item.suggestedOrder, item.unit)}`,
            ].join(' · ')}
          />
        ))}
        {lowStock.length === 0 && (
          <Text style={opsStyles.line}>Nothing is at or below its reorder level.</Text>
        )}
      </Section>
      {wasted.length > 0 && (
        <Section title="Most wasted">
          <Card>
            {wasted.map(({ name, unit, quantity, value }, place) => (
              <FactRow key={place} label={`${name} · ${qty(quantity, unit)}`} value={money(value)} />
            ))}
          </Card>
        </Section>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  period: { fontSize: 13, color: THEME.colors.textSecondary, marginBottom: 12 },
  differences: {
    fontSize: 13,
    lineHeight: 19,
    color: THEME.colors.textSecondary,
    marginBottom: THEME.spacing.lg,
  },
});
