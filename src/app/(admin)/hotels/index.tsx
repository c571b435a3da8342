import { useRouter } from 'expo-router';
import { useState } from 'react';
import { HotelCard } from '@/admin/hotels/hotel-card';
import { hotelListQuery } from '@/admin/hotels/hotel-queries';
import { HOTEL_TABS, type HotelTab } from '@/admin/hotels/moderation-rules';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { SearchField } from '@/core/ui/fields/search-field';
import { Segmented } from '@/core/ui/fields/segmented';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { OpsList } from '@/core/ui/screen/ops-list';

export default function AdminHotelsListScreen() {
  const router = useRouter();
  const [tab, setTab] = useState<HotelTab>('all');
  const [search, setSearch] = useState('');
  const hotels = useCurrentQuery(hotelListQuery(tab, search));

  return (
    <OpsList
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
      notice={refreshFailure(hotels, 'Could not refresh the hotels')}
      {...usePull(hotels.refetch)}
      listKey={`${tab} ${search}`}
      items={hotels.data}
      keyOf={({ id }) => id}
      renderItem={(hotel) => (
        <HotelCard hotel={hotel} onPress={() => router.navigate(`/(admin)/hotels/${hotel.id}`)} />
      )}
      empty={
        <Loaded query={hotels} failed="Could not load the hotels" quiet>
          {() => (
            <EmptyState
              title="No Razedo Found"
              description="No hotels match the selected status or search query."
            />
          )}
        </Loaded>
      }
    />
  );
}
