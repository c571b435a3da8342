import { useRouter } from 'expo-router';
import { useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePager } from '@/core/query/use-pager';
import { Card } from '@/core/ui/cards/card';
import { Figure, FigureRow } from '@/core/ui/cards/kpi';
import { Notice } from '@/core/ui/cards/notice';
import { Hint } from '@/core/ui/fields/hint';
import { SearchField } from '@/core/ui/fields/search-field';
import { Pager } from '@/core/ui/screen/pager';
import { GUEST_BOOKINGS, guestBookingsQuery } from '@/reservations/bookings/booking-queries';
import { GuestCard } from '@/reservations/guests/guest-card';
import { deriveGuests, filterGuests, guestStats } from '@/reservations/guests/guest-rules';
import { GuestSheet } from '@/reservations/guests/guest-sheet';

const PAGE = 15;

export default function HotelierGuestsScreen() {
  const router = useRouter();
  const bookings = useCurrentQuery(guestBookingsQuery);
  const [search, setSearch] = useState('');
  const [page, setPage] = useState(1);
  const [openKey, setOpenKey] = useState<string | null>(null);

  const guests = useMemo(() => deriveGuests(bookings.data?.data), [bookings.data]);
  const { total, repeat, international } = useMemo(() => guestStats(guests), [guests]);
  const matching = useMemo(() => filterGuests(guests, search), [guests, search]);
  const pager = usePager(page, setPage, bookings.data && matching.length, PAGE);
  const open = guests.find(({ key }) => key === openKey);
  const figure = (count: number) => (bookings.data ? count : '—');

  return (
    <>
      <LoadedList
        query={bookings}
        failed="Could not load guests"
        title="Guests"
        subtitle="Profiles from your bookings"
        top={
          <SearchField
            label="Search guests"
            placeholder="Search name, email, phone or nationality"
            value={search}
            onChangeText={(text) => {
              setSearch(text);
              setPage(1);
            }}
          />
        }
        listKey={`${page} ${search}`}
        head={
          <Card style={styles.totals}>
            <FigureRow>
              <Figure label="Guests" value={figure(total)} />
              <Figure label="Repeat" value={figure(repeat)} tone="success" />
              <Figure label="International" value={figure(international)} tone="info" />
            </FigureRow>
          </Card>
        }
        items={matching.slice((page - 1) * PAGE, page * PAGE)}
        keyOf={({ key }) => key}
        renderItem={(guest) => <GuestCard guest={guest} onPress={() => setOpenKey(guest.key)} />}
        empty={
          search ? (
            <Notice title="No guests match" />
          ) : (
            <Notice
              title="No guests yet"
              message="Guest profiles appear automatically as bookings come in."
            />
          )
        }
        foot={
          <>
            {pager && <Pager {...pager} />}
            {(bookings.data?.total ?? 0) > GUEST_BOOKINGS && (
              <Hint>Built from your {GUEST_BOOKINGS} most recent bookings.</Hint>
            )}
          </>
        }
      />
      {open && (
        <GuestSheet
          guest={open}
          onClose={() => setOpenKey(null)}
          onOpenBooking={(id) => {
            setOpenKey(null);
            router.navigate(`/(hotelier)/bookings/${id}`);
          }}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  totals: { marginBottom: 12 },
});
