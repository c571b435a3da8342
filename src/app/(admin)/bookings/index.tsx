import { useRouter } from 'expo-router';
import { useState } from 'react';
import { AuditCard } from '@/admin/audit-card';
import {
  guestLine,
  hotelOf,
  matchingBookings,
  roomOf,
  STATUS_TABS,
  totalOf,
  type StatusTab,
} from '@/admin/bookings/platform-booking-rules';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { formatCurrency } from '@/core/format/currency';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Hint } from '@/core/ui/fields/hint';
import { SearchField } from '@/core/ui/fields/search-field';
import { Segmented } from '@/core/ui/fields/segmented';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { overviewTone } from '@/reservations/bookings/booking-rules';

export default function AdminBookingsListScreen() {
  const router = useRouter();
  const [tab, setTab] = useState<StatusTab>('all');
  const [search, setSearch] = useState('');
  const status = tab === 'all' ? undefined : tab;
  const bookings = useCurrentQuery({
    queryKey: ['admin', 'bookings', status],
    queryFn: () => bookingsService.findAll({ status, limit: 100 }),
  });

  return (
    <LoadedList
      query={bookings}
      failed="Could not load the bookings"
      refreshFailed="Could not refresh the bookings"
      loading="Loading platform bookings..."
      title="All Platform Bookings"
      subtitle="Global reservation management & oversight"
      top={
        <>
          <SearchField
            label="Search bookings"
            placeholder="Filter by reference, guest or hotel..."
            value={search}
            onChangeText={setSearch}
          />
          <Segmented options={STATUS_TABS} value={tab} onChange={setTab} />
        </>
      }
      listKey={`${tab} ${search}`}
      items={bookings.data && matchingBookings(bookings.data.data, search)}
      keyOf={({ id }) => id}
      renderItem={(booking) => (
        <AuditCard
          reference={booking.bookingReference}
          hotel={hotelOf(booking) || 'Hotel Reservation'}
          status={booking.status}
          tone={overviewTone(booking.status)}
          facts={[
            ['Guest:', guestLine(booking)],
            ['Room:', `${roomOf(booking)} (${booking.numRooms ?? 1} rm)`],
            ['Dates:', `${booking.checkInDate} → ${booking.checkOutDate}`],
          ]}
          total={['Total Authoritative:', formatCurrency(totalOf(booking), booking.currency)]}
          action="Manage Reservation & Status →"
          onPress={() => router.navigate(`/(admin)/bookings/${booking.id}`)}
        />
      )}
      foot={
        bookings.data &&
        bookings.data.total > bookings.data.data.length && (
          <Hint>{`Only ${bookings.data.data.length} of ${bookings.data.total} bookings are listed and searched.`}</Hint>
        )
      }
      empty={
        <EmptyState
          title="No Bookings Found"
          description={
            search ? 'No reservations matched your search query.' : 'No reservations found in this category.'
          }
        />
      }
    />
  );
}
