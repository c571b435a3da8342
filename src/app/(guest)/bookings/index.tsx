/*
 * Lists the signed-in user's reservations, with a booking lookup above them that is drawn for
 * signed-out visitors too. The user's id selects the query, and its state decides what fills the
 * list: cards, a loading outline, a sign-in invitation, an error card or a notice that there are
 * none. Pressing a card opens that booking's page by its reference.
 */
import { useRouter } from 'expo-router';
import { FlatList, RefreshControl, StyleSheet, Text, View } from 'react-native';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { useAuth } from '@/core/session/session-provider';
import { AboveKeyboard } from '@/core/ui/screen/above-keyboard';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { Header } from '@/core/ui/screen/header';
import { heading } from '@/core/ui/screen/heading';
import { LinkLoadError, LoadErrorCard } from '@/core/ui/screen/load-error';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { BookingCard } from '@/guest/bookings/booking-card';
import { BookingLookup } from '@/guest/bookings/booking-lookup';
import { myBookingsQuery } from '@/guest/bookings/booking-queries';
import { LoadingBooking } from '@/guest/bookings/loading-booking';

export default function GuestBookingsListScreen() {
  const router = useRouter();
  const { user, isLoading } = useAuth();
  // The route's reference is both key and prop of BookingLookup: when it changes, React mounts a
  // fresh lookup and drops the state of the old one.
  const { reference } = useRouteTexts();
  // Hooks cannot be skipped, so this runs with an undefined id while nobody is signed in. The list
  // therefore tests user itself before it reads bookings.data.
  const bookings = useCurrentQuery(myBookingsQuery(user?.id));
  const pull = usePull(bookings.refetch);

  // The empty list tests its cases in order: loading, no user, failure, no bookings. With the user
  // test first, a guest whose session is still loading would be asked to sign in. A refresh that
  // fails while rows are shown never reaches that place, so the header reports it, and only when
  // there is at least one booking.
  return (
    <AboveKeyboard>
      <Header title="My Reservations" subtitle="Track and manage your hotel stays" showBack />
      <FlatList
        data={user ? (bookings.data ?? []) : []}
        keyExtractor={(booking) => booking.id}
        renderItem={({ item }) => (
          <BookingCard
            booking={item}
            onPress={({ bookingReference }) =>
              router.navigate({ pathname: '/(guest)/bookings/[ref]', params: { ref: bookingReference } })
            }
          />
        )}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={pageStyles.body}
        refreshControl={user ? <RefreshControl {...pull} /> : undefined}
        ListHeaderComponent={
          <View style={styles.top}>
            <BookingLookup key={reference} reference={reference} />
            <Text {...heading(2)} style={THEME.typography.h2}>
              {user ? 'Your Account Bookings' : 'Recent Bookings'}
            </Text>
            {!!bookings.data?.length &&
              refreshFailure(bookings, 'Could not refresh your bookings', LinkLoadError)}
          </View>
        }
        ListEmptyComponent={
          isLoading || (user && bookings.isPending) ? (
            <LoadingBooking />
          ) : !user ? (
            <EmptyState
              title="Sign in to view saved bookings"
              description="Sign in with your Talvor account to automatically access all your reservations across devices."
              actionLabel="Sign In Now"
              onAction={() => router.navigate('/(auth)/login')}
            />
          ) : bookings.isError ? (
            <LoadErrorCard
              title="Your bookings could not be loaded"
              error={bookings.error}
              onRetry={bookings.refetch}
            />
          ) : (
            <EmptyState
              title="No Bookings Found"
              description="You don't have any bookings associated with this account yet."
              actionLabel="Explore Razedo"
              onAction={() => router.navigate('/(guest)/search')}
            />
          )
        }
      />
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  top: { gap: THEME.spacing.lg },
});
