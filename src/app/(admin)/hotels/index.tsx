import { useRouter } from 'expo-router';
import { useState } from 'react';
import { HotelCard } from '@/admin/hotels/hotel-card';
import { hotelListQuery } from '@/admin/hotels/hotel-queries';
import { HOTEL_TABS, type HotelTab } from '@/admin/hotels/moderation-rules';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { SearchField } from '@/core/ui/fields/search-field';
import { Segmented } from '@/core/ui/fields/segmented';
import { EmptyState } from '@/core/ui/screen/empty-state';

export default function AdminHotelsListScreen() {
  const router = useRouter();
  const [tab, setTab] = useState<HotelTab>('all');
  const [search, setSearch] = useState('');
  const hotels = useCurrentQuery(hotelListQuery(tab, search));

  return (
    <LoadedList
      query={hotels}
      failed="Could not load the hotels"
      refreshFailed="Could not refresh the hotels"
      title="Razedo Management"
      subtitle="Platform properties & approvals"
      rightAction={
        <Button title="+ Create" size="sm" onPress={() => router.navigate('/(admin)/hotels/create')} />
      }
      top={
        <>
          <SearchField
            label="Search hotels"
            placeholder="Search by hotel name or city..."
            value={search}
            onChangeText={setSearch}
            isSearching={hotels.isPlaceholderData}
          />
          <Segmented options={HOTEL_TABS} value={tab} onChange={setTab} />
        </>
      }
      listKey={`${tab} ${search}`}
      items={hotels.data}
      keyOf={({ id }) => id}
      renderItem={(hotel) => (
        <HotelCard hotel={hotel} onPress={() => router.navigate(`/(admin)/hotels/${hotel.id}`)} />
      )}
      empty={
        <EmptyState
          title="No Razedo Found"
          description="No hotels match the selected status or search query."
        />
      }
    />
  );
}
