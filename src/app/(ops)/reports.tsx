import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { addDaysIso, label, money, shortDate } from '@/core/format/display';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { Section } from '@/core/ui/cards/section';
import { Segmented } from '@/core/ui/fields/segmented';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { summarizeDays } from '@/ops/core/business-day-rules';
import { OpsGate } from '@/ops/core/ops-gate';
import { useFreshContext, useOpenProperty } from '@/ops/core/ops-provider';
import { dailyReportQuery } from '@/ops/core/ops-queries';
import type { DailyReportRow } from '@/ops/core/records/business-day';
import { revenueBars } from '@/ops/front-office/day-end/report-rules';

const FAILED = 'Could not load the report';
const RANGES = [
  { value: '7', label: 'Last 7 days' },
  { value: '14', label: 'Last 14 days' },
  { value: '30', label: 'Last 30 days' },
] as const;
type Range = (typeof RANGES)[number]['value'];

export default function ReportsScreen() {
  return (
    <OpsGate screen="reports">
      <Reports />
    </OpsGate>
  );
}

/** What the last closed business days have brought. */
function Reports() {
  const open = useOpenProperty();
  useFreshContext();
  const [range, setRange] = useState<Range>('7');
  const { businessDate } = open.context;
  const from = addDaysIso(businessDate, -Number(range));
  const to = addDaysIso(businessDate, -1);
  const report = useCurrentQuery(dailyReportQuery(open, from, to));
  return (
    <OpsScreen
      title="Reports"
      subtitle={`${shortDate(from)} – ${shortDate(to)}`}
      top={<Segmented options={RANGES} value={range} onChange={setRange} />}
      notice={refreshFailure(report, FAILED)}
      {...usePull(report.refetch)}
    >
      <Loaded query={report} failed={FAILED} quiet>
        {(rows) => <Report rows={rows} />}
      </Loaded>
    </OpsScreen>
  );
}

function Report({ rows }: { rows: DailyReportRow[] }) {
  const summary = useMemo(() => summarizeDays(rows), [rows]);
  return (
    <>
      <KpiRow>
        <Kpi label="Revenue" value={money(summary.revenue)} hint="excl. tax" />
        <Kpi label="Avg occupancy" value={`${summary.occupancy.toFixed(1)}%`} />
        <Kpi label="ADR" value={money(summary.adr)} />
        <Kpi label="Room nights" value={summary.roomNights} />
      </KpiRow>
      <Section title="Day by day">
        <Card>
          {rows.length === 0 && (
            <Text style={opsStyles.caption}>No closed business days in this range yet.</Text>
          )}
          <Days rows={rows} />
        </Card>
      </Section>
      <Sums
        title="Revenue by department"
        sums={summary.byCategory}
        empty="No revenue posted in this period."
      />
      <Sums title="Payments by method" sums={summary.byMethod} empty="No payments in this period." />
    </>
  );
}

function Days({ rows }: { rows: DailyReportRow[] }) {
  const bars = revenueBars(rows);
  return rows.map(({ businessDate, totalRevenue, occupancyPercent }, index) => {
    const date = shortDate(businessDate);
    const revenue = money(amountOf(totalRevenue));
    return (
      <View
        key={businessDate}
        accessible
        aria-label={`${date}: revenue ${revenue}, occupancy ${occupancyPercent ?? 0}%`}
      >
        <FactRow label={date} value={`${revenue} · ${amountOf(occupancyPercent).toFixed(0)}%`} />
        <View style={styles.track}>
          <View style={[styles.bar, { width: `${bars[index] ?? 0}%` }]} />
        </View>
      </View>
    );
  });
}

function Sums({ title, sums, empty }: { title: string; sums: Record<string, number>; empty: string }) {
  const entries = Object.entries(sums);
  return (
    <Section title={title}>
      <Card>
        {entries.length === 0 && <Text style={opsStyles.caption}>{empty}</Text>}
        {entries.map(([key, sum]) => (
          <FactRow key={key} label={label(key)} value={money(sum)} />
        ))}
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  track: {
    height: 6,
    marginTop: 4,
    borderRadius: 3,
    overflow: 'hidden',
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  bar: { height: '100%', backgroundColor: THEME.colors.accent },
});
