import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { analyticsQuery } from '@/admin/admin-queries';
import { amountOf } from '@/core/domain/amount';
import type { PlatformKpis } from '@/core/domain/bookings/reports-service';
import { formatCurrency } from '@/core/format/currency';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';

export default function AdminReportsScreen() {
  const router = useRouter();
  const figures = useCurrentQuery(analyticsQuery);

  return (
    <OpsScreen
      title="Platform Analytics"
      subtitle="Global hospitality revenue, occupancy & volume"
      notice={refreshFailure(figures, 'Could not refresh the figures')}
      {...usePull(figures.refetch)}
    >
      <Loaded
        query={figures}
        failed="Could not load the figures"
        loading="Compiling system analytics..."
        quiet
      >
        {(kpis) => (
          <View style={styles.page}>
            <FigureGrid kpis={kpis} />
            <Card title="Hotel Properties Status">
              <FactRow
                label="Active Approved Razedo:"
                value={String(kpis.activeHotels || 0)}
                tone="success"
              />
              <FactRow
                label="Pending Verification:"
                value={String(kpis.pendingApprovals || 0)}
                tone="warning"
              />
            </Card>
            <Button title="Audit All Bookings" onPress={() => router.navigate('/(admin)/bookings')} />
            <Button
              title="Manage Razedo"
              variant="outline"
              onPress={() => router.navigate('/(admin)/hotels')}
            />
          </View>
        )}
      </Loaded>
    </OpsScreen>
  );
}

function FigureGrid({ kpis }: { kpis: PlatformKpis }) {
  const figures = [
    ['💰', formatCurrency(amountOf(kpis.totalRevenue), 'USD'), 'Total Platform Revenue'],
    ['📋', kpis.totalBookings || 0, 'Total Reservations'],
    ['🏨', kpis.totalHotels || 0, 'Registered Properties'],
    ['👥', kpis.totalUsers || 0, 'Platform Users'],
  ] as const;
  return (
    <View style={styles.grid}>
      {figures.map(([icon, figure, label]) => (
        <Card key={label} accessible role="group" aria-label={`${label}: ${figure}`} style={styles.figure}>
          <Text style={styles.icon}>{icon}</Text>
          <Text adjustsFontSizeToFit numberOfLines={1} style={styles.value}>
            {figure}
          </Text>
          <Text style={styles.label}>{label}</Text>
        </Card>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: 12 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  figure: { flexGrow: 1, flexBasis: '40%', alignItems: 'center', gap: 4, paddingHorizontal: 8 },
  icon: { fontSize: 24, lineHeight: 32 },
  value: { ...THEME.typography.h1, fontVariant: ['tabular-nums'] },
  label: { ...THEME.typography.caption, textAlign: 'center' },
});
