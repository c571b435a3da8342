/*
 * Builds the guest's home page as a single list of featured hotels, with everything else in its
 * header and footer: the top bar, the hotel search, the booking lookup, invitations, destinations
 * and offers. Three independent public queries feed it, so a slow or failed one does not hold back
 * the others. The two text fields keep their own state and pass what was typed to other pages as
 * route parameters.
 */
import { useQuery } from '@tanstack/react-query';
import { Image } from 'expo-image';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { FlatList, Pressable, StyleSheet, Text, TextInput, useWindowDimensions, View } from 'react-native';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { PUBLIC_QUERY } from '@/core/query/public-reading';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { Card, CARD_LOOK } from '@/core/ui/cards/card';
import { named } from '@/core/ui/fields/input-kinds';
import { AboveKeyboard } from '@/core/ui/screen/above-keyboard';
import { heading } from '@/core/ui/screen/heading';
import { LoadErrorCard } from '@/core/ui/screen/load-error';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { LoadingCard } from '@/guest/loading-card';
import { defaultStay } from '@/guest/search/default-stay';
import { DestinationsOutline, DestinationStrip } from '@/guest/search/destination-strip';
import { HotelCard } from '@/guest/search/hotel-card';
import { OffersOutline, SpecialOffers } from '@/guest/search/special-offers';
import { stayToParams } from '@/guest/search/stay-rules';
import { AccountLinks } from '@/signin/account/account-links';

export default function GuestHomeScreen() {
  return (
    <AboveKeyboard>
      <Home />
    </AboveKeyboard>
  );
}

/**
 * Destinations and offers show an outline while pending and vanish when they fail or come back
 * empty. The featured hotels alone have a place for errors, the list's empty component, and its
 * retry covers the other two as well.
 */
function Home() {
  const router = useRouter();
  const { isAuthenticated } = useAuth();
  // The keys here and on the search page share the prefix 'hotels', so invalidating ['hotels'] in
  // the query client reaches them all. A new query about hotels should keep to that prefix.
  const featured = useQuery({
    queryKey: ['hotels', 'featured'],
    // The arrow function calls the method on its service and without arguments. Passed directly,
    // the method would lose its this and receive the query's context object as its first argument.
    queryFn: () => hotelsService.getFeatured(),
    ...PUBLIC_QUERY,
  });
  // Pressing a destination opens the search with its city as a parameter, which the search page
  // uses as its text when no search parameter is given.
  const destinations = useQuery({
    queryKey: ['hotels', 'destinations'],
    queryFn: () => hotelsService.getDestinations(),
    ...PUBLIC_QUERY,
  });
  // Once this has failed, isPending is false and data is undefined, so neither the outline nor the
  // offers are drawn.
  const offers = useQuery({
    queryKey: ['hotels', 'promotions'],
    queryFn: () => hotelsService.getPromotions(),
    ...PUBLIC_QUERY,
  });

  // All that failed, as without a connection: only the hotels' place tells of it.
  function readAgain() {
    // If the hotels and the offers failed but the destinations arrived, two requests go out and
    // the destinations stay as they are. The promises can be dropped, because refetch reports a
    // failure through the query's state and does not reject by default.
    for (const query of [featured, destinations, offers]) if (query.isError) void query.refetch();
  }

  // Shared by the link beside the heading and the button shown when there are no featured hotels.
  const browseAll = () => router.navigate('/(guest)/search');

  // The header is given as an element, not as an inline component: a function created here would
  // be a new component type on each render, and remounting it would wipe the text typed into the
  // fields. Taps must persist as "handled", or the first tap on Search or Track would only close
  // the keyboard. The double negation before the strips turns a length of 0 into false, as a bare
  // 0 may not stand in a View outside Text.
  return (
    <FlatList
      data={featured.data ?? []}
      keyExtractor={(hotel) => hotel.id}
      renderItem={({ item }) => (
        <View style={pageStyles.column}>
          <HotelCard
            hotel={item}
            onPress={({ id }) => router.navigate({ pathname: '/(guest)/hotel/[id]', params: { id } })}
          />
        </View>
      )}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.list}
      ListHeaderComponent={
        <>
          <TopBar />
          <HotelSearchBlock />
          <View style={[pageStyles.column, styles.sections]}>
            <ReferenceLookup />
            <View style={styles.invitations}>
              <Invitation
                name="Open your stay"
                title="Staying with us now?"
                text="Order food to your room, call housekeeping and see your bill. Open the link from the front desk ›"
                onPress={() => router.navigate('/stay')}
              />
              {!isAuthenticated && (
                <Invitation
                  name="List your property"
                  title="Own a hotel? List your property"
                  text="Create a hotelier account, add your property and reach guests and travel agents ›"
                  onPress={() =>
                    router.navigate({ pathname: '/(auth)/register', params: { role: 'hotelier' } })
                  }
                />
              )}
              <Invitation
                name="Open a quotation"
                title="Got a quotation from your travel agent?"
                text="Open the link to see the price, then accept or decline ›"
                onPress={() => router.navigate('/quote')}
              />
            </View>
            {destinations.isPending && <DestinationsOutline />}
            {!!destinations.data?.length && (
              <DestinationStrip
                destinations={destinations.data}
                onOpen={({ city }) => router.navigate({ pathname: '/(guest)/search', params: { city } })}
              />
            )}
            {offers.isPending && <OffersOutline />}
            {!!offers.data?.length && <SpecialOffers offers={offers.data} />}
            <View style={styles.featuredHead}>
              <Text {...heading(2)} style={styles.featuredTitle}>
                Featured Properties
              </Text>
              <Pressable role="link" onPress={browseAll} style={styles.browseAll}>
                <Text style={styles.browseAllText}>Browse All →</Text>
              </Pressable>
            </View>
          </View>
        </>
      }
      ListEmptyComponent={
        <View style={pageStyles.column}>
          {featured.isPending ? (
            <LoadingCard />
          ) : featured.isError ? (
            <LoadErrorCard
              title="The featured hotels could not be loaded"
              error={featured.error}
              onRetry={readAgain}
            />
          ) : (
            <View style={styles.noHotels}>
              <Text style={THEME.typography.body}>No featured hotels currently available.</Text>
              <Button title="Explore All Razedo" variant="outline" onPress={browseAll} />
            </View>
          )}
        </View>
      }
      ListFooterComponent={<AccountLinks />}
    />
  );
}

function TopBar() {
  const router = useRouter();
  // The name's basis grows with the system's type size: 136 points at a scale of 1, 272 at a scale
  // of 2. The bar wraps according to these bases, so the buttons drop to the next line before the
  // single-line name is squeezed into an ellipsis.
  const { fontScale } = useWindowDimensions();
  // The session decides which button stands beside Bookings. Signing out is not awaited here; the
  // button shows its progress through isLoading from the session.
  const { isAuthenticated, isLoading, logout } = useAuth();
  return (
    <View style={styles.topBar}>
      <View style={[styles.brand, { flexBasis: 136 * fontScale }]}>
        <Text numberOfLines={1} style={styles.brandName}>
          TALVOR HOTELS
        </Text>
        <Text style={styles.tagline}>Luxury Stays & Tailored Hospitality</Text>
      </View>
      <View style={styles.topButtons}>
        <Button
          title="Bookings"
          variant="secondary"
          size="sm"
          onPress={() => router.navigate('/(guest)/bookings')}
        />
        {isAuthenticated ? (
          <Button
            title="Sign Out"
            variant="outline"
            size="sm"
            loading={isLoading}
            onPress={() => void logout()}
          />
        ) : (
          <Button title="Sign In" size="sm" onPress={() => router.navigate('/(auth)/login')} />
        )}
      </View>
    </View>
  );
}

/**
 * Holds the typed text itself, so a keystroke renders this block again and not the whole home list
 * with its hotel cards.
 */
function HotelSearchBlock() {
  const router = useRouter();
  const [text, setText] = useState('');

  // Serves both the keyboard's search key and the button. The default stay is worked out at the
  // moment of the press, not when the page was opened, so a page left open for long does not send
  // the dates of its first render.
  function handleSearchSubmit() {
    const search = text.trim();
    // The search key is left out when the text is blank, so " Oslo " sends search=Oslo and three
    // spaces send the stay alone.
    router.navigate({
      pathname: '/(guest)/search',
      params: { ...(search ? { search } : {}), ...stayToParams(defaultStay()) },
    });
  }

  // The picture comes first and is positioned absolutely, so the texts, the field and the button
  // are drawn over it and alone give the block its height.
  return (
    <View style={styles.hero}>
      <Image
        source={require('../../../assets/home-hero.jpg')}
        contentFit="cover"
        contentPosition="left"
        style={styles.heroPicture}
      />
      <View style={[pageStyles.column, styles.heroContent]}>
        <Text {...heading(1)} style={styles.heroTitle}>
          Find Your Sanctuary
        </Text>
        <Text style={styles.heroText}>
          Real-time room availability, authoritative rates, and instant reservations.
        </Text>
        <TextInput
          aria-label="City, region, or hotel name"
          placeholder="City, region, or hotel name"
          placeholderTextColor={THEME.colors.textMuted}
          value={text}
          onChangeText={setText}
          returnKeyType="search"
          onSubmitEditing={handleSearchSubmit}
          style={[opsStyles.input, styles.heroField]}
        />
        <Button title="Search Razedo" variant="accent" onPress={handleSearchSubmit} />
      </View>
    </View>
  );
}

/**
 * Only passes the reference on; whether such a booking exists is left to the page it opens.
 */
function ReferenceLookup() {
  const router = useRouter();
  const [reference, setReference] = useState('');

  function handleLookupReference() {
    // " bk-9824x " becomes "BK-9824X". The field's autoCapitalize merely steers the on-screen
    // keyboard, so pasted text or a hardware keyboard can still bring lower case.
    const ref = reference.trim().toUpperCase();
    // A blank field does nothing, since the route needs a value for its [ref] segment.
    if (ref) router.navigate({ pathname: '/(guest)/bookings/[ref]', params: { ref } });
  }

  return (
    <Card title="Have a Booking Reference?">
      <View style={styles.lookupRow}>
        <TextInput
          {...named('Booking reference')}
          placeholder="e.g. BK-9824X"
          placeholderTextColor={THEME.colors.textMuted}
          value={reference}
          onChangeText={setReference}
          autoCapitalize="characters"
          autoCorrect={false}
          returnKeyType="go"
          onSubmitEditing={handleLookupReference}
          style={[opsStyles.input, styles.lookupField]}
        />
        <Button title="Track" size="sm" onPress={handleLookupReference} style={styles.track} />
      </View>
    </Card>
  );
}

interface InvitationProps {
  /**
   * Becomes the aria-label, which screen readers announce in place of the title and the text. It
   * should therefore say by itself what a press does.
   */
  name: string;
  title: string;
  text: string;
  onPress: () => void;
}

/**
 * The whole box is one button. Its style is a function, so the pressed background follows the
 * touch without any state here.
 */
function Invitation({ name, title, text, onPress }: InvitationProps) {
  return (
    <Pressable
      role="button"
      aria-label={name}
      onPress={onPress}
      style={({ pressed }) => [styles.invitation, pressed && styles.pressed]}
    >
      <Text style={THEME.typography.h3}>{title}</Text>
      <Text style={styles.invitationText}>{text}</Text>
    </Pressable>
  );
}

/**
 * The hero picture's right edge lies 64 points outside: in a window 390 wide it measures 454, and
 * the hero's overflow hidden cuts off the rest. The lookup field's minWidth of 0 lets it shrink so
 * that Track keeps its 80 points in the row. Browse All is 48 high to give its small text a
 * comfortable touch area. The featured heading's negative margin brings it closer to the first
 * card, against the list's own gap.
 */
const styles = StyleSheet.create({
  list: { gap: THEME.spacing.md, paddingBottom: THEME.spacing.xxl },
  sections: { gap: THEME.spacing.lg, paddingTop: THEME.spacing.lg },
  topBar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: THEME.spacing.sm,
    paddingVertical: 10,
    paddingHorizontal: THEME.spacing.md,
    backgroundColor: THEME.colors.surface,
  },
  // With large type the buttons move below the name.
  brand: { flexGrow: 1, flexShrink: 1 },
  topButtons: { flexDirection: 'row', gap: THEME.spacing.sm },
  brandName: { fontSize: 15, fontWeight: '800', letterSpacing: 0.5, color: THEME.colors.primary },
  tagline: { fontSize: 11, lineHeight: 15, color: THEME.colors.textSecondary },
  // Reaches beyond the window, so that its moon stands at the edge and never behind the title.
  heroPicture: { position: 'absolute', top: 0, bottom: 0, left: 0, right: -64 },
  hero: { overflow: 'hidden', paddingVertical: THEME.spacing.xl, backgroundColor: THEME.colors.primary },
  heroContent: { gap: 12 },
  heroTitle: { ...THEME.typography.title, color: THEME.colors.textInverse },
  heroText: { ...THEME.typography.body, color: THEME.colors.borderDark, marginBottom: THEME.spacing.xs },
  heroField: { minHeight: 52, fontSize: 16 },
  invitation: {
    ...CARD_LOOK,
    gap: THEME.spacing.xs,
    padding: THEME.spacing.md,
  },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  lookupRow: { flexDirection: 'row', gap: THEME.spacing.sm },
  lookupField: { flex: 1, minWidth: 0 },
  track: { minWidth: 80 },
  invitations: { gap: 12 },
  invitationText: { ...THEME.typography.body, fontSize: 13, color: THEME.colors.textSecondary },
  featuredHead: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: THEME.spacing.sm,
    marginBottom: -THEME.spacing.sm,
  },
  featuredTitle: { ...THEME.typography.h2, flexShrink: 1, fontWeight: '700' },
  browseAll: { minHeight: 48, justifyContent: 'center' },
  browseAllText: { fontSize: 14, fontWeight: '600', color: THEME.colors.accentHover },
  noHotels: { alignItems: 'center', gap: THEME.spacing.md, paddingVertical: THEME.spacing.lg },
});
