import { useRouter } from 'expo-router';
import { StyleSheet } from 'react-native';
import { reportQuotationsQuery, reportStatsQuery } from '@/agent/agent-queries';
import { quotationFigures } from '@/agent/home/quotation-figures';
import { formatCurrency } from '@/core/format/currency';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { together } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Figure, FigureRow, Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { OpsScreen } from '@/core/ui/screen/ops-screen';

export default function AgentReportsScreen() {
  const router = useRouter();
  const report = together(useCurrentQuery(reportStatsQuery), useCurrentQuery(reportQuotationsQuery));

  return (
    <OpsScreen
      title="Agent Performance"
      subtitle="Business analytics, quotations & sales volume"
      notice={refreshFailure(report, 'Could not refresh the report')}
      {...usePull(report.refetch)}
    >
      <Loaded query={report} failed="Could not load the report" loading="Loading performance data..." quiet>
        {([stats, quotations]) => {
          const quotes = quotationFigures(quotations);
          const confirmed = stats.confirmedBookings ?? 0;
          return (
            <>
              <KpiRow>
                <Kpi label="💼 Confirmed Stays" value={confirmed} />
                <Kpi label="💰 Gross Sales Volume" value={formatCurrency(stats.totalRevenue ?? 0, 'USD')} />
                <Kpi label="📑 Quotes Created" value={quotes.created} />
                <Kpi label="🎯 Conversion Rate" value={`${quotes.conversionRate}%`} />
              </KpiRow>
              <Card title="Quotation Pipeline" style={styles.card}>
                <FigureRow>
                  <Figure label="Draft" value={quotes.draft} />
                  <Figure label="Sent / Viewed" value={quotes.sent} />
                  <Figure label="Accepted" value={quotes.accepted} tone="success" />
                  <Figure label="Converted" value={quotes.converted} />
                </FigureRow>
              </Card>
              <Card title="Booking Breakdown" style={styles.card}>
                <FactRow label="Total Bookings Placed:" value={String(stats.totalBookings ?? 0)} />
                <FactRow label="Confirmed Reservations:" value={String(confirmed)} tone="success" />
                <FactRow
                  label="Pending Confirmation:"
                  value={String(stats.pendingBookings ?? 0)}
                  tone="warning"
                />
                <FactRow
                  label="Cancelled Bookings:"
                  value={String(stats.cancelledBookings ?? 0)}
                  tone="danger"
                />
              </Card>
            </>
          );
        }}
      </Loaded>
      <Button
        title="+ Create New Quotation"
        onPress={() => router.navigate('/(agent)/quotations/create')}
        style={styles.card}
      />
      <Button
        title="View All Bookings"
        variant="outline"
        onPress={() => router.navigate('/(agent)/bookings')}
      />
    </OpsScreen>
  );
}

const styles = StyleSheet.create({ card: { marginBottom: 12 } });
