import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { dashboardFiguresQuery, latestBookingsQuery, pendingHotelsQuery } from '@/admin/admin-queries';
import { LatestBookingCard } from '@/admin/dashboard/latest-booking-card';
import { PendingHotelCard } from '@/admin/dashboard/pending-hotel-card';
import { PlatformFigures } from '@/admin/dashboard/platform-figures';
import { personName } from '@/core/format/words';
import { LoadedPart, Parts, useParts } from '@/core/query/loaded-part';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { useAuth } from '@/core/session/session-provider';
import { Card } from '@/core/ui/cards/card';
import { ModuleGrid, type ModuleTile } from '@/core/ui/cards/module-grid';
import { MoreLink } from '@/core/ui/cards/more-link';
import { Pill } from '@/core/ui/cards/pill';
import { Section } from '@/core/ui/cards/section';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { AccountLinks } from '@/signin/account/account-links';
import { SignOutButton } from '@/signin/sign-out-button';

const TILES: ModuleTile[] = [
  { icon: '🏨', title: 'Razedo', hint: 'Approval, rejection & status', href: '/(admin)/hotels' },
  { icon: '👥', title: 'Users', hint: 'Accounts, roles & locks', href: '/(admin)/users' },
  { icon: '🚪', title: 'Rooms', hint: 'Categories & inventory', href: '/(admin)/rooms' },
  { icon: '📋', title: 'Bookings', hint: 'Global reservations', href: '/(admin)/bookings' },
  { icon: '📜', title: 'Quotations', hint: 'Travel agent proposals', href: '/(admin)/quotations' },
  { icon: '📊', title: 'Reports', hint: 'KPIs & occupancy', href: '/(admin)/reports' },
  { icon: '📅', title: 'Inventory', hint: 'Calendars & policies', href: '/(admin)/inventory' },
  { icon: '🏷️', title: 'Promotions', hint: 'Coupons & discounts', href: '/(admin)/promotions' },
  { icon: '％', title: 'Markup', hint: 'Guest & agent pricing', href: '/(admin)/pricing' },
  { icon: '🏢', title: 'Organizations', hint: 'Vantrel owners', href: '/(admin)/organizations' },
  { icon: '📅', title: 'Rate Plans', hint: 'Any hotel’s rates & occupancy', href: '/(admin)/rate-plans' },
  {
    icon: '💳',
    title: 'Payment Settings',
    hint: 'Platform default & hotel locks',
    href: '/(admin)/payment-settings',
  },
  { icon: '⭐', title: 'Reviews', hint: 'Moderate & publish reviews', href: '/(admin)/reviews' },
];

export default function AdminDashboardScreen() {
  const { user, logout } = useAuth();
  const router = useRouter();
  const figures = useCurrentQuery(dashboardFiguresQuery);
  const hotels = useCurrentQuery(pendingHotelsQuery);
  const bookings = useCurrentQuery(latestBookingsQuery);
  const { notice, report } = useParts();
  const pull = usePull(figures.refetch, hotels.refetch, bookings.refetch);
  if (!user) return null;

  return (
    <OpsScreen
      title="Super Admin"
      subtitle="Platform Operations & Authority"
      showBack={false}
      rightAction={<SignOutButton onPress={logout} />}
      notice={notice}
      {...pull}
    >
      <Parts report={report}>
        <Card style={styles.profile}>
          <View style={styles.head}>
            <Text style={styles.name}>{personName(user)}</Text>
            <Pill text="Full Authority" tone="danger" />
          </View>
          <Text style={THEME.typography.body}>Role: Super Admin</Text>
          <Text style={THEME.typography.caption}>{user.email}</Text>
        </Card>
        <LoadedPart query={figures} height={182} failed="Could not load the figures">
          {(kpis) => <PlatformFigures kpis={kpis} />}
        </LoadedPart>

        <Section title="Platform Management">
          <ModuleGrid tiles={TILES} />
        </Section>

        <Section
          title="Pending Hotel Approvals"
          right={
            <MoreLink title={`View All (${hotels.data?.data.length ?? '—'}) →`} href="/(admin)/hotels" />
          }
        >
          <LoadedPart query={hotels} height={240} failed="Could not load the hotels waiting for approval">
            {({ data: pending }) =>
              pending.length === 0 ? (
                <EmptyState title="No hotels currently waiting for approval." />
              ) : (
                pending.map((hotel) => (
                  <PendingHotelCard
                    key={hotel.id}
                    hotel={hotel}
                    onPress={() => router.navigate(`/(admin)/hotels/${hotel.id}`)}
                  />
                ))
              )
            }
          </LoadedPart>
        </Section>

        <Section
          title="Recent System Bookings"
          right={<MoreLink title="All Bookings →" href="/(admin)/bookings" />}
        >
          <LoadedPart query={bookings} height={240} failed="Could not load the bookings">
            {({ data: latest }) =>
              latest.length === 0 ? (
                <EmptyState title="No recent bookings found." />
              ) : (
                latest.map((booking) => (
                  <LatestBookingCard
                    key={booking.id}
                    booking={booking}
                    onPress={() => router.navigate(`/(admin)/bookings/${booking.id}`)}
                  />
                ))
              )
            }
          </LoadedPart>
        </Section>
      </Parts>
      <AccountLinks />
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  profile: { gap: 2, marginBottom: 12 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  name: { ...THEME.typography.h3, flex: 1, minWidth: 0 },
});
