import { useRouter } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { homeQuotationsQuery, homeStatsQuery } from '@/agent/agent-queries';
import { isActiveQuotation } from '@/agent/home/quotation-figures';
import { RecentQuotationCard } from '@/agent/home/recent-quotation-card';
import { formatCurrency } from '@/core/format/currency';
import { personName } from '@/core/format/words';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { useAuth } from '@/core/session/session-provider';
import { Badge } from '@/core/ui/cards/badge';
import { Card, CARD_LOOK } from '@/core/ui/cards/card';
import { Figure, FigureRow } from '@/core/ui/cards/kpi';
import { ModuleGrid, type ModuleTile } from '@/core/ui/cards/module-grid';
import { Section } from '@/core/ui/cards/section';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { LoadError } from '@/core/ui/screen/load-error';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { AccountLinks } from '@/signin/account/account-links';
import { SignOutButton } from '@/signin/sign-out-button';

const tiles = (quotations: number | undefined): ModuleTile[] => [
  {
    icon: '📝',
    title: 'New Quotation',
    hint: 'Build client proposal',
    href: '/(agent)/quotations/create',
    filled: true,
  },
  { icon: '🏨', title: 'B2B Search', hint: 'Wholesale net rates', href: '/(agent)/search' },
  {
    icon: '📑',
    title: quotations === undefined ? 'Quotations' : `Quotations (${quotations})`,
    hint: 'Track & share proposals',
    href: '/(agent)/quotations',
  },
  { icon: '💼', title: 'Agency Bookings', hint: 'Manage confirmed stays', href: '/(agent)/bookings' },
  { icon: '🧾', title: 'Invoices', hint: 'GST tax invoices', href: '/(agent)/invoices' },
  { icon: '⚙️', title: 'Agency Settings', hint: 'Profile, GSTIN & policies', href: '/(agent)/settings' },
];

export default function AgentDashboardScreen() {
  const { user, logout } = useAuth();
  const router = useRouter();
  const quotations = useCurrentQuery(homeQuotationsQuery);
  const stats = useCurrentQuery(homeStatsQuery);
  const pull = usePull(quotations.refetch, stats.refetch);
  if (!user) return null;

  const figures = [
    { label: 'Active Quotes', value: quotations.data?.filter(isActiveQuotation).length ?? '—' },
    { label: 'Confirmed', value: stats.data ? (stats.data.confirmedBookings ?? 0) : '—' },
    { label: 'Total Volume', value: stats.data ? formatCurrency(stats.data.totalRevenue ?? 0, 'USD') : '—' },
  ];

  return (
    <OpsScreen
      title="Agent Workspace"
      subtitle={user.companyName || 'B2B Partner Portal'}
      showBack={false}
      rightAction={<SignOutButton onPress={logout} />}
      {...pull}
    >
      <Card style={styles.block}>
        <View style={styles.profile}>
          <View style={styles.names}>
            <Text style={THEME.typography.h3}>{personName(user)}</Text>
            <Text style={THEME.typography.body}>{user.companyName || 'Independent Travel Agent'}</Text>
          </View>
          <Badge label="B2B Verified" variant="success" />
        </View>
        <Text style={[THEME.typography.caption, styles.email]}>{user.email}</Text>
      </Card>

      <Pressable
        role="button"
        aria-label="Hotel Availability Calendar"
        onPress={() => router.navigate('/(agent)/calendar')}
        style={({ pressed }) => [styles.block, styles.calendar, pressed && styles.pressed]}
      >
        <View style={styles.names}>
          <Text style={styles.calendarMark}>⚡ LIVE INVENTORY MATRIX</Text>
          <Text style={styles.calendarTitle}>Hotel Availability Calendar</Text>
          <Text style={styles.calendarText}>
            Real-time room availability, nightly net rates & instant quoting
          </Text>
        </View>
        <Text aria-hidden style={styles.calendarIcon}>
          📅
        </Text>
      </Pressable>

      <View style={styles.block}>
        <ModuleGrid tiles={tiles(quotations.data?.length)} />
      </View>

      <Pressable
        role="button"
        aria-label={`${figures.map(({ label, value }) => `${label}: ${value}`).join(', ')}. Open the report`}
        onPress={() => router.navigate('/(agent)/reports')}
        style={({ pressed }) => [styles.block, styles.figures, pressed && styles.pressed]}
      >
        <View style={styles.names}>
          <FigureRow>
            {figures.map((figure) => (
              <Figure key={figure.label} {...figure} />
            ))}
          </FigureRow>
        </View>
        <Text aria-hidden style={styles.chevron}>
          ›
        </Text>
      </Pressable>
      {stats.isError && (
        <LoadError title="Could not load your figures" error={stats.error} onRetry={stats.refetch} />
      )}

      <Section
        title="Recent Quotation Proposals"
        right={
          <Pressable role="link" onPress={() => router.navigate('/(agent)/quotations')} style={styles.more}>
            <Text style={styles.moreText}>View All →</Text>
          </Pressable>
        }
      >
        <Loaded query={quotations} failed="Could not load your quotations">
          {(all) =>
            all.length === 0 ? (
              <EmptyState
                title="No quotations created yet"
                description="Create tailor-made quotation proposals with custom commercial margins for your clients."
                actionLabel="+ Create First Quote"
                onAction={() => router.navigate('/(agent)/quotations/create')}
              />
            ) : (
              all
                .slice(0, 3)
                .map((quotation) => (
                  <RecentQuotationCard
                    key={quotation.id}
                    quotation={quotation}
                    onPress={() => router.navigate(`/(agent)/quotations/${quotation.id}`)}
                  />
                ))
            )
          }
        </Loaded>
      </Section>
      <AccountLinks />
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  block: { marginBottom: 12 },
  profile: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  names: { flex: 1, gap: 2 },
  email: { marginTop: -10 },
  pressed: { opacity: 0.8 },
  calendar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: THEME.spacing.md,
    borderRadius: THEME.borderRadius.lg,
    backgroundColor: THEME.colors.primary,
  },
  calendarMark: { fontSize: 11, fontWeight: '700', letterSpacing: 0.5, color: '#5EEAD4' },
  calendarTitle: { ...THEME.typography.h3, fontWeight: '700', color: THEME.colors.textInverse },
  calendarText: { ...THEME.typography.body, color: THEME.colors.borderDark },
  calendarIcon: { fontSize: 32, lineHeight: 42 },
  figures: { ...CARD_LOOK, flexDirection: 'row', alignItems: 'center', gap: 8, padding: THEME.spacing.md },
  chevron: { fontSize: 22, lineHeight: 26, color: THEME.colors.textLight },
  more: { minHeight: 44, justifyContent: 'center' },
  moreText: { fontSize: 13, fontWeight: '600', color: THEME.colors.accentHover },
});
