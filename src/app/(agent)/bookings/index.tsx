import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, TextInput } from 'react-native';
import { bookingListQuery } from '@/agent/agent-queries';
import { BookingCard } from '@/agent/bookings/booking-card';
import { BOOKING_STATUS_CHIPS, matchingBookings, type StatusChip } from '@/agent/bookings/booking-rules';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Segmented } from '@/core/ui/fields/segmented';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';

export default function AgentBookingsListScreen() {
  const router = useRouter();
  const [chip, setChip] = useState<StatusChip>('all');
  const [filter, setFilter] = useState('');
  const bookings = useCurrentQuery(bookingListQuery(chip === 'all' ? undefined : chip));
  const loaded = bookings.data?.data;
  const total = bookings.data?.total ?? 0;
  const book = () => router.navigate('/(agent)/search');

  return (
    <LoadedList
      query={bookings}
      failed="Could not load the bookings"
      refreshFailed="Could not refresh the bookings"
      loading="Loading client bookings..."
      title="Agent Bookings"
      subtitle="Manage client reservations & vouchers"
      rightAction={<Button title="+ New Booking" size="sm" onPress={book} />}
      top={
        <>
          <TextInput
            aria-label="Filter bookings"
            placeholder="Filter by reference, guest name or hotel..."
            placeholderTextColor={THEME.colors.textLight}
            // It would add blanks, which count.
            autoCorrect={false}
            value={filter}
            onChangeText={setFilter}
            style={[opsStyles.input, styles.filter]}
          />
          <Segmented options={BOOKING_STATUS_CHIPS} value={chip} onChange={setChip} />
        </>
      }
      listKey={chip}
      items={loaded && matchingBookings(loaded, filter)}
      keyOf={({ id }) => id}
      head={
        loaded &&
        total > loaded.length && <Text style={styles.part}>{`Showing ${loaded.length} of ${total}`}</Text>
      }
      renderItem={(booking) => (
        <BookingCard booking={booking} onPress={() => router.navigate(`/(agent)/bookings/${booking.id}`)} />
      )}
      empty={
        <EmptyState
          title="No Bookings Found"
          message={
            filter
              ? 'No bookings match your search query.'
              : 'You have not made any bookings in this status category.'
          }
          actionLabel="Book a Hotel"
          onAction={book}
        />
      }
    />
  );
}

const styles = StyleSheet.create({
  filter: { marginBottom: THEME.spacing.sm },
  part: { ...THEME.typography.body, marginBottom: THEME.spacing.sm },
});
