/*
 * Presents one hotel and lets the guest choose a room and rate plan for the stay given in the
 * route. Three queries share the hotel's id: the hotel itself decides whether the page loads,
 * fails or is shown, while rooms and rate plans fill the list below the description. A choice on a
 * room card comes back to the screen, which turns it into checkout parameters and opens either the
 * booking page or the login.
 */
import { useQuery } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import type { Hotel, RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import { calculateNights } from '@/core/format/dates';
import { backOrHome } from '@/core/navigation/back';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { isUnread } from '@/core/query/public-reading';
import { useAuth } from '@/core/session/session-provider';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { Header } from '@/core/ui/screen/header';
import { heading } from '@/core/ui/screen/heading';
import { LoadErrorCard } from '@/core/ui/screen/load-error';
import { Loading } from '@/core/ui/screen/loading';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { HotelGallery } from '@/guest/hotel/hotel-gallery';
import { hotelQuery, hotelRatePlansQuery, hotelRoomsQuery } from '@/guest/hotel/hotel-queries';
import { galleryPictures, hotelAddress, placeOf } from '@/guest/hotel/hotel-rules';
import { RoomCard } from '@/guest/hotel/room-card';
import { LoadingCard } from '@/guest/loading-card';
import { MarkedText } from '@/guest/marked-text';
import { PageSection } from '@/guest/page-section';
import { defaultStay } from '@/guest/search/default-stay';
import { checkoutParams, stayFromParams, stayLine, type Stay } from '@/guest/search/stay-rules';
import { bookingCheckoutPath, loginToBookHref } from '@/signin/return-to';

export default function HotelDetailScreen() {
  const router = useRouter();
  const { isAuthenticated } = useAuth();
  const params = useRouteTexts();
  const { id = '' } = params;
  // Worked out from the route on each render, with no copy in state. The nights, the dates on the
  // cards, the text in the header and the checkout parameters all read this one value, so they
  // cannot drift apart.
  const stay = stayFromParams(params, defaultStay());

  const hotel = useQuery(hotelQuery(id));
  const rooms = useQuery(hotelRoomsQuery(id));
  // Rooms and plans are read beside the hotel instead of after it, as both need just the id from
  // the route.
  const ratePlans = useQuery(hotelRatePlansQuery(id));

  // Room cards call this with the chosen pair. Both ways out carry the same parameters: a
  // signed-in guest takes them straight to the booking page, anyone else takes them inside the
  // login link, so that the room, the plan and the stay are not lost on the way through signing
  // in.
  function handleBookRoom(room: RoomCategory, ratePlan: RatePlan) {
    const checkout = checkoutParams(id, room.id, ratePlan.id, stay);
    if (isAuthenticated) router.navigate({ pathname: '/(guest)/booking', params: checkout });
    else router.navigate(loginToBookHref(bookingCheckoutPath(checkout)));
  }

  // Only the hotel holds up the whole page; rooms and plans that are still loading get a card
  // inside the list. An empty id skips this branch and is settled by the next one.
  if (id && hotel.isPending) {
    return (
      <View style={styles.loading}>
        <Loading label="Loading hotel details..." />
      </View>
    );
  }
  // Tests the data and not the error, because a query keeps its earlier data when a later refetch
  // fails. A hotel that was read once stays on screen.
  if (!hotel.data) {
    // Separates a reading that did not succeed, which can be retried, from a hotel that is not
    // there, where a retry button would be no help.
    return isUnread(hotel.error) ? (
      <View style={pageStyles.screen}>
        <Header showBack title="Hotel" />
        <View style={[pageStyles.column, styles.sections]}>
          <LoadErrorCard title="This hotel could not be loaded" error={hotel.error} onRetry={hotel.refetch} />
        </View>
      </View>
    ) : (
      <HotelNotFound onBack={() => backOrHome(router)} />
    );
  }

  const { name, starRating, currency } = hotel.data;
  const stars = starRating || 5;
  // A room card needs its rate plans, so the list waits for both. This is tested before the
  // failures: if the rooms fail while the plans are still pending, the loading card stays until
  // the plans have settled.
  const isLoadingRooms = rooms.isPending || ratePlans.isPending;
  // Keeps the queries that have nothing to show and an error that isUnread accepts. If the rooms
  // arrive and the plans fail, this holds one entry: the list is emptied, the error card shows
  // that entry's error, and its retry refetches the plans alone.
  const unread = [rooms, ratePlans].filter(({ data, error }) => !data && isUnread(error));
  // FlatList measures windowSize in viewport lengths, so 1000 keeps about 500 screens mounted on
  // either side. A small value would unmount cards far from view, and their state would go with
  // them. The description is the list's header so that it scrolls together with the cards.
  return (
    <View style={pageStyles.screen}>
      <Header
        showBack
        title={name}
        subtitle={placeOf(hotel.data)}
        rightAction={
          <Text role="img" aria-label={`${stars} stars`} style={styles.stars}>
            ★ {stars}
          </Text>
        }
      />
      <FlatList
        data={isLoadingRooms || unread.length > 0 ? [] : rooms.data}
        keyExtractor={(room) => room.id}
        renderItem={({ item }) => (
          <View style={pageStyles.column}>
            <RoomCard
              room={item}
              ratePlans={ratePlans.data ?? []}
              onBookRoom={handleBookRoom}
              currency={currency}
              nightsCount={calculateNights(stay.checkIn, stay.checkOut)}
              checkInDate={stay.checkIn}
              checkOutDate={stay.checkOut}
              {...{ adults: stay.adults, children: stay.children, numRooms: stay.rooms }}
            />
          </View>
        )}
        // A card holds the guest's choice: cards appear as the page is read and are never taken away again.
        initialNumToRender={3}
        windowSize={1000}
        removeClippedSubviews={false}
        contentContainerStyle={styles.list}
        ListHeaderComponent={<About hotel={hotel.data} stay={stay} />}
        ListEmptyComponent={
          <View style={pageStyles.column}>
            {isLoadingRooms ? (
              <LoadingCard />
            ) : unread.length > 0 ? (
              <LoadErrorCard
                title="The rooms could not be loaded"
                error={unread[0]?.error}
                onRetry={() => unread.forEach(({ refetch }) => void refetch())}
              />
            ) : (
              <EmptyState
                title="No Rooms Available"
                description="There are currently no active room types listed for this property."
              />
            )}
          </View>
        }
      />
    </View>
  );
}

/**
 * Takes the way out as a callback, so it needs no router of its own. The screen passes backOrHome.
 */
function HotelNotFound({ onBack }: { onBack: () => void }) {
  return (
    <View style={pageStyles.screen}>
      <Header showBack title="Hotel Not Found" />
      <View style={[pageStyles.column, styles.sections]}>
        <EmptyState
          title="Hotel Unavailable"
          description="The requested hotel could not be found or is not currently active."
          actionLabel="Back to Search"
          onAction={onBack}
        />
      </View>
    </View>
  );
}

/**
 * Parts without content disappear together with their titles: address, description and amenities.
 * The check-in and check-out times always show, with 14:00 and 11:00 in place of missing ones.
 * Amenities are keyed by index, so the same text listed twice does not produce clashing keys.
 */
function About({ hotel, stay }: { hotel: Hotel; stay: Stay }) {
  const address = hotelAddress(hotel);
  // The double negation matters for the address and the description: an empty string would
  // otherwise become a child of a View, and React Native accepts strings only inside Text.
  return (
    <>
      <HotelGallery pictures={galleryPictures(hotel)} />
      <View style={[pageStyles.column, styles.sections]}>
        <View style={styles.title}>
          <Text {...heading(2)} style={THEME.typography.title}>
            {hotel.name}
          </Text>
          {!!address && (
            <MarkedText mark="📍" style={styles.address}>
              {address}
            </MarkedText>
          )}
        </View>
        {!!hotel.description && (
          <PageSection title="About the Property">
            <Text style={styles.description}>{hotel.description}</Text>
          </PageSection>
        )}
        <View style={styles.times}>
          <Time label="Check-In Time" value={hotel.checkInTime || '14:00'} />
          <View style={styles.divider} />
          <Time label="Check-Out Time" value={hotel.checkOutTime || '11:00'} />
        </View>
        {hotel.amenities.length > 0 && (
          <PageSection title="Featured Amenities">
            <View style={styles.amenities}>
              {hotel.amenities.map((amenity, index) => (
                <MarkedText key={index} mark="✓" style={styles.amenity}>
                  {amenity}
                </MarkedText>
              ))}
            </View>
          </PageSection>
        )}
        <View style={styles.stay}>
          <Text style={THEME.typography.h3}>Selected Stay Dates</Text>
          <Text style={THEME.typography.body}>{stayLine(stay)}</Text>
          <Text style={styles.hint}>Other dates and guests are chosen under Filters in the search.</Text>
        </View>
        <PageSection title="Available Room Categories">
          <Text style={styles.hint}>
            Select a room category and rate plan to continue to instant reservation.
          </Text>
          <Text style={styles.hint}>
            Usual prices for one room, before taxes. Your dates and extra guests can change them.
          </Text>
        </PageSection>
      </View>
    </>
  );
}

/**
 * Both times grow equally through flex: 1, which keeps the divider in the middle of the row
 * whatever the length of the labels.
 */
function Time({ label, value }: { label: string; value: string }) {
  return (
    <View style={styles.time}>
      <Text style={[pageStyles.factLabel, styles.timeLabel]}>{label}</Text>
      <Text style={THEME.typography.h2}>{value}</Text>
    </View>
  );
}

/**
 * The rounded labels need overflow hidden, since iOS does not clip a Text's background to its
 * radius without it. The hint's marginTop of -6 pulls it towards the line above: in the stay box,
 * with a gap of 4, it starts 2 points inside that line's box.
 */
const styles = StyleSheet.create({
  loading: { flex: 1, justifyContent: 'center' },
  stars: {
    paddingVertical: 4,
    paddingHorizontal: 10,
    overflow: 'hidden',
    borderRadius: THEME.borderRadius.full,
    fontSize: 13,
    fontWeight: '700',
    color: THEME.colors.text,
    backgroundColor: '#FEF3C7',
  },
  list: { gap: 20, paddingBottom: THEME.spacing.xxl },
  sections: { gap: THEME.spacing.lg, paddingTop: THEME.spacing.md },
  title: { gap: 6 },
  address: { ...THEME.typography.body, color: THEME.colors.textSecondary },
  description: { ...THEME.typography.body, fontSize: 15, lineHeight: 23 },
  times: {
    ...CARD_LOOK,
    flexDirection: 'row',
    paddingVertical: THEME.spacing.md,
  },
  divider: { width: 1, backgroundColor: THEME.colors.border },
  time: { flex: 1, alignItems: 'center', gap: 4, paddingHorizontal: THEME.spacing.sm },
  timeLabel: { textAlign: 'center' },
  amenities: { flexDirection: 'row', flexWrap: 'wrap', gap: THEME.spacing.sm },
  amenity: {
    paddingVertical: 6,
    paddingHorizontal: 12,
    overflow: 'hidden',
    borderRadius: THEME.borderRadius.full,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    fontSize: 13,
    color: THEME.colors.text,
    backgroundColor: THEME.colors.surface,
  },
  stay: {
    gap: 4,
    padding: THEME.spacing.md,
    borderRadius: THEME.borderRadius.md,
    borderLeftWidth: 4,
    borderLeftColor: THEME.colors.accent,
    backgroundColor: '#F0FDFA',
  },
  hint: { ...THEME.typography.body, color: THEME.colors.textSecondary, marginTop: -6 },
});
