import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Hint } from '@/core/ui/fields/hint';
import { SearchField } from '@/core/ui/fields/search-field';
import { Segmented } from '@/core/ui/fields/segmented';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { BookingCard } from '@/reservations/bookings/booking-card';
import { bookingListQuery, LISTED_BOOKINGS } from '@/reservations/bookings/booking-queries';
import { STATUS_TABS, type StatusTab } from '@/reservations/bookings/booking-rules';

export default function HotelierBookingsListScreen() {
  const router = useRouter();
  const { hotelId } = useRouteTexts();
  const [tab, setTab] = useState<StatusTab>('all');
  const [search, setSearch] = useState('');
  const bookings = useCurrentQuery(bookingListQuery(tab, search));

  return (
    <LoadedList
      query={bookings}
      failed="Could not load the reservations"
      refreshFailed="Could not refresh the reservations"
      title="Guest Reservations"
      // A property leads here too, but the list is not its own.
      subtitle={hotelId ? 'Bookings of all your properties' : 'Manage bookings & guest arrivals'}
      rightAction={
        <Button
          title="+ Record"
          size="sm"
          onPress={() => router.navigate({ pathname: '/(hotelier)/bookings/create', params: { hotelId } })}
        />
      }
      top={
        <>
          <SearchField
            label="Search reservations"
            placeholder="Search by reference or guest name..."
            value={search}
            onChangeText={setSearch}
            isSearching={bookings.isPlaceholderData}
          />
          <Segmented options={STATUS_TABS} value={tab} onChange={setTab} />
        </>
      }
      listKey={`${tab} ${search}`}
      items={bookings.data}
      keyOf={({ id }) => id}
      renderItem={(booking) => (
        <BookingCard
          booking={booking}
          onPress={() => router.navigate(`/(hotelier)/bookings/${booking.id}`)}
        />
      )}
      foot={
        bookings.data?.length === LISTED_BOOKINGS && (
          <Hint>At most {LISTED_BOOKINGS} bookings are listed. Search for others by name or reference.</Hint>
        )
      }
      empty={
        <EmptyState
          title="No Reservations Found"
          description="No bookings match the selected status or query."
        />
      }
    />
  );
}
