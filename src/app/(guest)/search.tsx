/*
 * Searches hotels by text, stay and stars and keeps the results in step with the filters. The
 * filters are the one state everything derives from: the route fills them once, the text field and
 * the filter panel change them, and the query key follows, so a changed query fetches by itself.
 * Opening a hotel hands the current stay on to its page.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useRef, useState } from 'react';
import { FlatList, Keyboard, StyleSheet, TextInput, View } from 'react-native';
import { LIVE_PRICE_QUERY } from '@/core/api/live-prices';
import type { HotelSearchResult } from '@/core/domain/hotels/hotel';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { refreshFailure } from '@/core/query/loaded';
import { isUnread, PUBLIC_QUERY } from '@/core/query/public-reading';
import { Button } from '@/core/ui/button';
import { AboveKeyboard } from '@/core/ui/screen/above-keyboard';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { Header } from '@/core/ui/screen/header';
import { LinkLoadError, LoadErrorCard } from '@/core/ui/screen/load-error';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { LoadingCard } from '@/guest/loading-card';
import { defaultStay } from '@/guest/search/default-stay';
import { HotelCard } from '@/guest/search/hotel-card';
import { SearchFilters } from '@/guest/search/search-filters';
import { searchQuery, type HotelFilters } from '@/guest/search/search-rules';
import { stayFromParams, stayToParams } from '@/guest/search/stay-rules';
import { useLongWait } from '@/guest/use-long-wait';

export default function HotelSearchScreen() {
  const router = useRouter();
  const route = useRouteTexts();
  // The initializer runs on the first render only; from then on the filters belong to this screen.
  // A search parameter, as the home page's field sends, goes before a city, as its destinations
  // send.
  const [filters, setFilters] = useState<HotelFilters>(() => ({
    ...stayFromParams(route, defaultStay()),
    text: route.search || route.city || '',
    minStars: 0,
  }));
  const [filtersOpen, setFiltersOpen] = useState(false);

  // Built anew on each render, which costs no request: TanStack Query compares keys by content, so
  // an equal query finds the same entry.
  const query = searchQuery(filters);
  // PUBLIC_QUERY is spread last, so it wins wherever both sets name the same option.
  const hotels = useQuery({
    queryKey: ['hotels', 'search', query],
    queryFn: () => hotelsService.search(query),
    // A search that is answered at once replaces its results in place, one that takes longer says so.
    placeholderData: keepPreviousData,
    ...LIVE_PRICE_QUERY,
    ...PUBLIC_QUERY,
  });
  // Kept results count as success, so isPending is true only while there are no earlier results to
  // show, as on the first search.
  const isSearching = useLongWait(hotels.isPlaceholderData) || hotels.isPending;
  // Only for results already on screen. Without rows the list's empty component reports the
  // failure, and the two would otherwise appear together.
  const staleness =
    !!hotels.data?.data.length && refreshFailure(hotels, 'Could not refresh the results', LinkLoadError);
  const results = useRef<FlatList<HotelSearchResult>>(null);

  // Merges into the current state, so two changes made before the next render are both kept.
  function change(changes: Partial<HotelFilters>) {
    setFilters((current) => ({ ...current, ...changes }));
    // New results replace the old in the same list, whose offset would otherwise stay halfway
    // down. The ref is null while the loading card stands in for the list, hence the optional
    // call.
    results.current?.scrollToOffset({ offset: 0, animated: false });
  }

  // Changed filters already fetch through the key. This reads the same search again, for the
  // button, a pull, the retry and the keyboard's search key.
  function searchAgain() {
    Keyboard.dismiss();
    void hotels.refetch();
  }

  // Replaces the filters whole instead of merging. No refetch is needed, as the new key brings its
  // own.
  function reset() {
    setFilters({ ...defaultStay(), text: '', minStars: 0 });
    setFiltersOpen(false);
  }

  function openHotel({ id }: HotelSearchResult) {
    // Takes the stay from the filters, so dates changed here reach the hotel page, not those this
    // page was opened with.
    router.navigate({ pathname: '/(guest)/hotel/[id]', params: { id, ...stayToParams(filters) } });
  }

  // The pull indicator leaves out placeholder data, because fetching a new search over kept
  // results also counts as refetching and would make it spin at each change of the filters.
  return (
    <AboveKeyboard>
      <Header
        showBack
        title="Find Razedo"
        subtitle={`${filters.checkIn} to ${filters.checkOut} • ${filters.adults} Adults`}
        rightAction={
          <Button
            title="Filters ⚙️"
            accessibilityLabel="Filters"
            variant="secondary"
            size="sm"
            onPress={() => setFiltersOpen(true)}
          />
        }
      />
      <View style={styles.searchBar}>
        <View style={[pageStyles.column, styles.searchRow]}>
          <TextInput
            aria-label="Search city, destination, or hotel name"
            placeholder="Search city, destination, or hotel name"
            placeholderTextColor={THEME.colors.textMuted}
            value={filters.text}
            onChangeText={(text) => change({ text })}
            returnKeyType="search"
            onSubmitEditing={searchAgain}
            autoCorrect={false}
            style={[opsStyles.input, styles.searchField]}
          />
          <Button title="Search" size="sm" onPress={searchAgain} />
        </View>
      </View>
      {staleness && <View style={[pageStyles.column, styles.notice]}>{staleness}</View>}
      {isSearching ? (
        <View style={[pageStyles.body, styles.list]}>
          <LoadingCard label="Searching available properties..." />
        </View>
      ) : (
        <FlatList
          ref={results}
          data={hotels.data?.data ?? []}
          keyExtractor={(hotel) => hotel.id}
          renderItem={({ item }) => <HotelCard hotel={item} onPress={openHotel} />}
          onRefresh={searchAgain}
          refreshing={hotels.isRefetching && !hotels.isPlaceholderData}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode="on-drag"
          contentContainerStyle={[pageStyles.body, styles.list]}
          ListEmptyComponent={
            isUnread(hotels.error) ? (
              <LoadErrorCard
                title="The search did not get through"
                error={hotels.error}
                onRetry={searchAgain}
              />
            ) : (
              <EmptyState
                title="No Razedo Found"
                description="We could not find any active hotels matching your criteria. Try adjusting your dates or removing filters."
                actionLabel="Reset Search Filters"
                onAction={reset}
              />
            )
          }
        />
      )}
      <SearchFilters
        visible={filtersOpen}
        filters={filters}
        onChange={change}
        onClose={() => setFiltersOpen(false)}
        onReset={reset}
        onApply={() => {
          // The panel's changes have already reached the filters through onChange, so applying has
          // no values to carry over.
          setFiltersOpen(false);
          searchAgain();
        }}
      />
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  // It and the list below each leave room between them.
  notice: { marginTop: THEME.spacing.md, marginBottom: -THEME.spacing.md },
  searchRow: { flexDirection: 'row', gap: THEME.spacing.sm, paddingVertical: 12 },
  searchBar: {
    backgroundColor: THEME.colors.surface,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  searchField: { flex: 1, minWidth: 0, paddingHorizontal: 10, fontSize: 14 },
  list: { gap: THEME.spacing.md, paddingBottom: THEME.spacing.xxl },
});
