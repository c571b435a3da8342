import { StyleSheet, Text } from 'react-native';
import type { HotelPerformance, RevenueReport } from '@/core/domain/bookings/reports-service';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { cityAndCountry } from '@/core/domain/hotels/place';
import { formatCurrency } from '@/core/format/currency';
import { Loaded } from '@/core/query/loaded';
import { together, type Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { THEME } from '@/core/ui/theme';
import { performanceQuery, revenueQuery } from './report-queries';
import { reportFigures, type ReportDates } from './report-rules';

interface HotelReportProps {
  hotelId: string;
  /** The hotelier's own, for the name and the currency. */
  hotels: Reading<Hotel[]>;
  dates: ReportDates;
}

export function HotelReport({ hotelId, hotels, dates }: HotelReportProps) {
  const revenue = useCurrentQuery(revenueQuery(hotelId, dates));
  const performance = useCurrentQuery(performanceQuery(hotelId, dates));
  return (
    <Loaded query={together(hotels, revenue, performance)} failed="Could not load the report">
      {([own, income, use]) => (
        <ReportCards
          hotel={own.find(({ id }) => id === hotelId)}
          dates={dates}
          income={income}
          performance={use}
        />
      )}
    </Loaded>
  );
}

interface ReportCardsProps {
  hotel?: Hotel;
  dates: ReportDates;
  income?: RevenueReport;
  performance?: HotelPerformance;
}

/** Without a hotel: what a hotelier sees who has none yet. */
export function ReportCards({ hotel, dates, income, performance }: ReportCardsProps) {
  const { revenue, bookings, averageRate, occupancy } = reportFigures(income, performance);
  const currency = hotel?.currency;
  return (
    <>
      <KpiRow>
        <Kpi label="Total Revenue" value={formatCurrency(revenue, currency)} hint="Gross stay value" />
        <Kpi label="Total Bookings" value={bookings} hint="Confirmed stays" />
        <Kpi
          label="Average Daily Rate (ADR)"
          value={formatCurrency(averageRate, currency)}
          hint="Per booking average"
        />
        <Kpi label="Occupancy Rate" value={occupancy} hint="Room capacity utilized" />
      </KpiRow>
      <Card title="Performance Summary">
        <Text style={styles.period}>
          Reporting Period: {dates.startDate} to {dates.endDate}
        </Text>
        <FactRow label="Property:" value={hotel?.name ?? 'All Properties'} whole />
        <FactRow label="Location:" value={hotel ? cityAndCountry(hotel) : 'Global'} />
        <FactRow label="Channel Health:" value="Active & Synced" tone="success" />
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  period: { ...THEME.typography.body, color: THEME.colors.textSecondary, marginTop: -4 },
});
