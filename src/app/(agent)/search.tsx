import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import { hotelSearchQuery } from '@/agent/agent-queries';
import { SearchSheet } from '@/agent/search/search-sheet';
import { newSearch, searchParams, stayParams } from '@/agent/search/stay-search-rules';
import { areDates } from '@/core/format/calendar';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { SearchField } from '@/core/ui/fields/search-field';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { Loading } from '@/core/ui/screen/loading';
import { OpsList } from '@/core/ui/screen/ops-list';
import { THEME } from '@/core/ui/theme';
import { HotelCard } from '@/guest/search/hotel-card';
import { useLongWait } from '@/guest/use-long-wait';

export default function AgentSearchScreen() {
  const router = useRouter();
  const [search, setSearch] = useState(newSearch);
  const edit = (change: Partial<typeof search>) => setSearch((current) => ({ ...current, ...change }));
  const [isSheetOpen, setIsSheetOpen] = useState(false);

  const { checkIn, checkOut, adults, children, rooms } = search;
  const isDated = areDates(checkIn, checkOut);
  const hotels = useCurrentQuery({
    ...hotelSearchQuery(searchParams(search)),
    enabled: isDated,
    // A search that is answered at once replaces its results in place, one that takes longer says so. That one found
    // nothing isn't said of the next.
    placeholderData: (shown) => (shown?.length ? shown : undefined),
  });
  const isSearching = useLongWait(hotels.isPlaceholderData);
  const isShown = isDated && !isSearching;

  function searchAgain() {
    Keyboard.dismiss();
    if (isDated) void hotels.refetch();
  }
  function reset() {
    setSearch(newSearch());
    setIsSheetOpen(false);
  }
  const quote = (hotelId: string) =>
    router.navigate({ pathname: '/(agent)/quotations/create', params: stayParams(hotelId, search) });
  const book = (hotelId: string) =>
    router.navigate({ pathname: '/(agent)/bookings/create', params: stayParams(hotelId, search) });

  return (
    <OpsList
      title="B2B Hotel Inventory"
      subtitle="Wholesale properties & agent margins"
      rightAction={
        <Button title="Filter" variant="secondary" size="sm" onPress={() => setIsSheetOpen(true)} />
      }
      top={
        <>
          <SearchField
            label="Search by hotel name, city or location"
            placeholder="Search by hotel name, city or location..."
            value={search.text}
            onChangeText={(text) => edit({ text })}
            onSubmitEditing={searchAgain}
          />
          <View style={styles.stay}>
            <Text style={styles.summary}>
              {`📅 ${checkIn} → ${checkOut} • 👥 ${adults} Ad, ${children} Ch • 🚪 ${rooms} Rm`}
            </Text>
            <Button title="Edit Dates" variant="secondary" size="sm" onPress={() => setIsSheetOpen(true)} />
          </View>
          {isSheetOpen && (
            <SearchSheet
              search={search}
              edit={edit}
              onClose={() => setIsSheetOpen(false)}
              onReset={reset}
              onApply={() => {
                setIsSheetOpen(false);
                searchAgain();
              }}
            />
          )}
        </>
      }
      notice={isShown && refreshFailure(hotels, 'Could not refresh these hotels')}
      {...usePull(async () => isDated && hotels.refetch())}
      listKey={JSON.stringify(search)}
      items={isShown ? hotels.data : []}
      keyOf={({ id }) => id}
      renderItem={(hotel) => (
        <View style={styles.hotel}>
          <HotelCard hotel={hotel} onPress={({ id }) => book(id)} />
          <View style={styles.ways}>
            <Button
              title="📝 Create Quotation"
              variant="outline"
              size="sm"
              onPress={() => quote(hotel.id)}
              style={styles.way}
            />
            <Button
              title="💼 Book for Client"
              variant="accent"
              size="sm"
              onPress={() => book(hotel.id)}
              style={styles.way}
            />
          </View>
        </View>
      )}
      empty={
        !isDated ? (
          <Notice
            title="Enter the dates as YYYY-MM-DD."
            actionLabel="Edit Dates"
            onAction={() => setIsSheetOpen(true)}
          />
        ) : isSearching ? (
          <Loading label="Fetching available properties..." />
        ) : (
          <Loaded
            query={hotels}
            failed="Could not search the hotels"
            loading="Fetching available properties..."
            quiet
          >
            {() => (
              <EmptyState
                title="No Available Properties"
                description="No hotels matched your destination and dates. Try adjusting filters."
                actionLabel="Reset Search"
                onAction={reset}
              />
            )}
          </Loaded>
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  stay: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 6 },
  summary: { ...THEME.typography.bodyMedium, flex: 1, lineHeight: 20 },
  hotel: { gap: 8, marginBottom: THEME.spacing.lg },
  ways: { flexDirection: 'row', gap: 8 },
  way: { flex: 1, paddingHorizontal: 6 },
});
