import { StyleSheet, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import type { PlatformKpis } from '@/core/domain/bookings/reports-service';
import { formatCurrency } from '@/core/format/currency';
import { Card } from '@/core/ui/cards/card';
import { Figure } from '@/core/ui/cards/kpi';

export function PlatformFigures({ kpis }: { kpis: PlatformKpis }) {
  const { totalRevenue, totalBookings, totalHotels, activeHotels, pendingApprovals, totalUsers } = kpis;
  const figures = [
    { label: 'Total Revenue', value: formatCurrency(amountOf(totalRevenue), 'USD'), hint: 'All properties' },
    { label: 'Total Bookings', value: totalBookings || 0, hint: 'System-wide' },
    {
      label: 'Razedo Managed',
      value: totalHotels || 0,
      hint: `${activeHotels || 0} active • ${pendingApprovals || 0} pending`,
    },
    { label: 'Platform Users', value: totalUsers || 0, hint: 'Agents, hoteliers & guests' },
  ];
  return (
    <Card style={styles.card}>
      {figures.map((figure) => (
        <View key={figure.label} style={styles.figure}>
          <Figure {...figure} />
        </View>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, rowGap: 12, marginBottom: 20 },
  // Two to a row; an amount that needs more gets a row of its own.
  figure: { flexGrow: 1, flexBasis: '40%' },
});
