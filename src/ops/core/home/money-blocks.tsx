import { useRouter } from 'expo-router';
import { useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { canOpen } from '@/core/domain/operations/ops-screens';
import { addDaysIso, money, shortDate } from '@/core/format/display';
import { LoadedPart } from '@/core/query/loaded-part';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { THEME } from '@/core/ui/theme';
import type { Tone } from '@/core/ui/tones';
import { auditWarnings, summarizeDays } from '../business-day-rules';
import { useOpenProperty } from '../ops-provider';
import { dailyReportQuery, foliosQuery, nightAuditQuery } from '../ops-queries';
import type { NightAuditPreview } from '../records/business-day';
import { outstandingOn } from './home-rules';

function useRevenue(days: number) {
  const open = useOpenProperty();
  const { businessDate } = open.context;
  const isAllowed = canOpen(open.scope, 'reports');
  const report = useCurrentQuery({
    ...dailyReportQuery(open, addDaysIso(businessDate, -days), addDaysIso(businessDate, -1)),
    enabled: isAllowed,
  });
  const summary = useMemo(() => summarizeDays(report.data ?? []), [report.data]);
  return { isAllowed, report, summary };
}

/** The last business days that are closed. */
export function RevenueKpis({ days = 7 }: { days?: number }) {
  const { isAllowed, report, summary } = useRevenue(days);
  if (!isAllowed) return null;
  return (
    <Section title={`Last ${days} days`} style={styles.days}>
      <LoadedPart query={report} height={184} failed="Could not load the report">
        {() => (
          <KpiRow>
            <Kpi label="Revenue" value={money(summary.revenue)} hint="excl. tax" />
            <Kpi label="Avg occupancy" value={`${summary.occupancy.toFixed(1)}%`} />
            <Kpi label="ADR" value={money(summary.adr)} />
            <Kpi label="Room nights" value={summary.roomNights} />
          </KpiRow>
        )}
      </LoadedPart>
    </Section>
  );
}

function auditState(
  { canClose, businessDate }: NightAuditPreview,
  open: number,
): { title: string; tone: Tone } {
  const date = shortDate(businessDate);
  if (!canClose) return { title: `${date} can be closed from that day on`, tone: 'info' };
  if (open > 0) return { title: `Close ${date}: ${open} thing(s) to check`, tone: 'warning' };
  return { title: `Ready to close ${date}`, tone: 'success' };
}

export function NightAuditStatus() {
  const open = useOpenProperty();
  const router = useRouter();
  const isAllowed = canOpen(open.scope, 'night-audit');
  const preview = useCurrentQuery({ ...nightAuditQuery(open), enabled: isAllowed });
  if (!isAllowed) return null;
  return (
    <LoadedPart query={preview} height={175} failed="Could not load the night audit">
      {(data) => {
        const warnings = auditWarnings(data);
        return (
          <Notice
            {...auditState(data, warnings.length)}
            message={warnings.join(' · ') || `${data.inHouse ?? 0} in house`}
            actionLabel="Open night audit"
            onAction={() => router.navigate('/(ops)/night-audit')}
          />
        );
      }}
    </LoadedPart>
  );
}

export function OpenFolios() {
  const open = useOpenProperty();
  const isAllowed = canOpen(open.scope, 'folios');
  const folios = useCurrentQuery({ ...foliosQuery(open, 'open', 1), enabled: isAllowed });
  if (!isAllowed) return null;
  return (
    <LoadedPart query={folios} height={104} failed="Could not load folios">
      {({ data: page, total }) => {
        const outstanding = outstandingOn(page);
        return (
          <KpiRow>
            <Kpi label="Open folios" value={total} />
            <Kpi
              label="Outstanding"
              value={money(outstanding)}
              hint={total > page.length ? `Latest ${page.length} folios` : 'All open folios'}
              tone={outstanding > 0 ? 'warning' : 'neutral'}
            />
          </KpiRow>
        );
      }}
    </LoadedPart>
  );
}

// The row of figures keeps its own distance.
const styles = StyleSheet.create({ days: { marginBottom: THEME.spacing.sm } });
