import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Text, View } from 'react-native';
import { label, shortDate } from '@/core/format/display';
import { counted } from '@/core/format/words';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePager } from '@/core/query/use-pager';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { SearchLine } from '@/core/ui/fields/search-line';
import { Segmented } from '@/core/ui/fields/segmented';
import { Loading } from '@/core/ui/screen/loading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Pager } from '@/core/ui/screen/pager';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import {
  BOOKING_STATUS,
  BOOKING_STATUS_FILTERS,
  partyLabel,
  type BookingStatusFilter,
} from '@/ops/core/property-bookings-rules';
import type { DeskBookingEntry } from '@/ops/core/records/desk-booking';
import { Balance } from '@/ops/front-office/balance';
import { roomsLabel, statusOf } from '@/ops/front-office/bookings/booking-rules';
import { CaptionRow } from '@/ops/front-office/caption-row';

const PAGE = 20;

const FILTERS = BOOKING_STATUS_FILTERS.map((status) => ({
  value: status || ('all' as const),
  label: status ? BOOKING_STATUS[status].label : 'All',
}));

export default function BookingsScreen() {
  return (
    <OpsGate screen="bookings">
      <Bookings />
    </OpsGate>
  );
}

/** Every booking that the property has received, wherever it came from. */
function Bookings() {
  const { propertyId, property, keyFor } = useOpenProperty();
  const router = useRouter();
  const [status, setStatus] = useState<BookingStatusFilter>('');
  const [search, setSearch] = useState('');
  const [page, setPage] = useState(1);
  const bookings = useCurrentQuery({
    queryKey: keyFor('bookings', status, search, page),
    queryFn: () => opsService.propertyBookings(propertyId, { status, search, page, limit: PAGE }),
  });
  const { data: list } = bookings;
  const pager = usePager(page, setPage, list?.total, list?.limit || PAGE);

  function searchFor(text: string) {
    const next = text.trim();
    // The same search again is a question too: a colleague may have recorded the booking since.
    if (next === search && page === 1) void bookings.refetch();
    setSearch(next);
    setPage(1);
  }

  return (
    <LoadedList
      query={bookings}
      failed="Could not load bookings"
      title="Bookings"
      subtitle={list ? counted(list.total, 'booking') : property.name}
      top={
        <>
          <SearchLine
            label="Search bookings"
            placeholder="Reference, guest, phone or email"
            maxLength={60}
            onSearch={searchFor}
          />
          <Segmented
            options={FILTERS}
            value={status || 'all'}
            onChange={(next) => {
              setStatus(next === 'all' ? '' : next);
              setPage(1);
            }}
          />
        </>
      }
      items={list?.data}
      keyOf={({ id }) => id}
      listKey={`${status} ${search} ${page}`}
      renderItem={(booking) => (
        <BookingCard
          booking={booking}
          onPress={() =>
            router.navigate({ pathname: '/(ops)/bookings/[bookingId]', params: { bookingId: booking.id } })
          }
        />
      )}
      empty={
        bookings.isFetching ? (
          <Loading />
        ) : (
          <Notice
            title="No bookings found"
            message={
              search || status
                ? 'Try another search or status.'
                : 'New bookings for this property will show here.'
            }
          />
        )
      }
      foot={pager && <Pager {...pager} />}
    />
  );
}

function BookingCard({ booking, onPress }: { booking: DeskBookingEntry; onPress: () => void }) {
  const { reference, nights, adults, children, balance } = booking;
  const dates = `${shortDate(booking.checkInDate)} → ${shortDate(booking.checkOutDate)}`;
  const state = statusOf(booking.status);
  return (
    <RecordCard
      title={booking.guestName || 'Guest'}
      right={
        balance == null ? (
          <Text style={opsStyles.caption}>Agent booking</Text>
        ) : (
          <Balance amount={balance} currency={booking.currency} />
        )
      }
      spokenLabel={`Booking ${reference}`}
      onPress={onPress}
    >
      <CaptionRow
        text={`${reference || '—'} · ${roomsLabel(booking, 'Room')}`}
        right={balance == null ? null : 'balance'}
      />
      <Text style={opsStyles.line}>
        {`${dates} · ${counted(nights, 'night')} · ${partyLabel(adults, children)}`}
      </Text>
      <View style={opsStyles.wrap}>
        <Pill text={state.label} tone={state.tone} />
        <Pill text={label(booking.source)} />
        <Pill text={`Received ${shortDate(booking.createdAt)}`} />
      </View>
    </RecordCard>
  );
}
