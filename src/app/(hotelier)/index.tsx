import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { UserRole } from '@/core/domain/enums';
import { personName } from '@/core/format/words';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { useAuth } from '@/core/session/session-provider';
import { Badge } from '@/core/ui/cards/badge';
import { Card } from '@/core/ui/cards/card';
import { Figure, FigureRow } from '@/core/ui/cards/kpi';
import { ModuleGrid, type ModuleTile } from '@/core/ui/cards/module-grid';
import { MoreLink } from '@/core/ui/cards/more-link';
import { Section } from '@/core/ui/cards/section';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { myPropertiesQuery } from '@/properties/property-queries';
import { bookingListQuery, recentBookingsQuery } from '@/reservations/bookings/booking-queries';
import { PropertyCard } from '@/reservations/dashboard/property-card';
import { RecentBookingCard } from '@/reservations/dashboard/recent-booking-card';
import { AccountLinks } from '@/signin/account/account-links';
import { SignOutButton } from '@/signin/sign-out-button';

const TILES: ModuleTile[] = [
  {
    icon: '🏨',
    title: 'My Properties',
    hint: 'View, edit & upload photos',
    href: '/(hotelier)/properties',
  },
  { icon: '🚪', title: 'Room Categories', hint: 'Create, edit & set pricing', href: '/(hotelier)/rooms' },
  { icon: '🏷️', title: 'Rate Plans', hint: 'Meal plans & rate options', href: '/(hotelier)/rate-plans' },
  {
    icon: '📅',
    title: 'Inventory Matrix',
    hint: 'Calendar & bulk updates',
    href: '/(hotelier)/inventory',
  },
  { icon: '📋', title: 'Reservations', hint: 'Guest booking management', href: '/(hotelier)/bookings' },
  { icon: '📊', title: 'Revenue Reports', hint: 'Financials & performance', href: '/(hotelier)/reports' },
  { icon: '👥', title: 'Guests', hint: 'Profiles, repeat stays & spend', href: '/(hotelier)/guests' },
  { icon: '🏷️', title: 'Promotions', hint: 'Coupons & hotel offers', href: '/(hotelier)/promotions' },
  {
    icon: '💳',
    title: 'Payment Settings',
    hint: 'Advance, pay at hotel & bank details',
    href: '/(hotelier)/payment-settings',
  },
];

const OPERATIONS: ModuleTile = {
  icon: '🛎️',
  title: 'Hotel Operations',
  hint: 'Front desk, housekeeping & night audit',
  href: '/(ops)',
};

export default function HotelierDashboardScreen() {
  const { user, role, logout } = useAuth();
  const router = useRouter();
  const hotels = useCurrentQuery(myPropertiesQuery);
  const bookings = useCurrentQuery(recentBookingsQuery);
  const pending = useCurrentQuery(bookingListQuery('pending', ''));
  const pull = usePull(hotels.refetch, bookings.refetch, pending.refetch);
  if (!user) return null;

  return (
    <OpsScreen
      title="Hotelier Portal"
      subtitle="Property & Inventory Control"
      showBack={false}
      rightAction={<SignOutButton onPress={logout} />}
      {...pull}
    >
      <Card style={styles.profile}>
        <View style={styles.head}>
          <Text style={styles.name}>{personName(user)}</Text>
          <Badge label="Verified Hotelier" variant="success" />
        </View>
        <Text style={THEME.typography.body}>{user.companyName || 'Hotel Partner'}</Text>
        <Text style={THEME.typography.caption}>{user.email}</Text>
      </Card>
      <Card style={styles.figures}>
        <FigureRow>
          <Figure label="Properties" value={hotels.data?.length ?? '—'} hint="Active portfolio" />
          <Figure label="Bookings" value={bookings.data?.total ?? '—'} hint="Total reservations" />
          <Figure
            label="Pending Action"
            value={pending.data?.length ?? '—'}
            hint="Needs review"
            tone={pending.data?.length ? 'warning' : 'neutral'}
          />
        </FigureRow>
      </Card>

      <Section title="Management Hub">
        <ModuleGrid tiles={role === UserRole.HOTELIER ? [...TILES, OPERATIONS] : TILES} />
      </Section>

      <Section
        title="Your Properties"
        right={
          <MoreLink title={`View All (${hotels.data?.length ?? '—'}) →`} href="/(hotelier)/properties" />
        }
      >
        <Loaded query={hotels} failed="Could not load your properties">
          {(own) =>
            own.length === 0 ? (
              <EmptyState
                title="You have not added a hotel yet."
                description="Once Talvor approves your hotel, set up Hotel Operations from Operations on the Talvor website."
                actionLabel="+ Add Property"
                onAction={() => router.navigate('/(hotelier)/properties/create')}
              />
            ) : (
              own
                .slice(0, 3)
                .map((hotel) => (
                  <PropertyCard
                    key={hotel.id}
                    hotel={hotel}
                    onPress={() => router.navigate(`/(hotelier)/properties/${hotel.id}`)}
                  />
                ))
            )
          }
        </Loaded>
      </Section>

      <Section
        title="Recent Bookings"
        right={<MoreLink title="All Bookings →" href="/(hotelier)/bookings" />}
      >
        <Loaded query={bookings} failed="Could not load the bookings">
          {({ data: recent }) =>
            recent.length === 0 ? (
              <EmptyState
                title="No bookings recorded yet."
                description="Guests can book a room once Talvor has approved the hotel and the room has a rate plan."
              />
            ) : (
              recent.map((booking) => (
                <RecentBookingCard
                  key={booking.id}
                  booking={booking}
                  onPress={() => router.navigate(`/(hotelier)/bookings/${booking.id}`)}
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
  profile: { gap: 2, marginBottom: 12 },
  figures: { marginBottom: 20 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  // A long word breaks instead of pushing the badge out.
  name: { ...THEME.typography.h3, flex: 1, minWidth: 0 },
});
