import { useRouter } from 'expo-router';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { PropertyCard } from '@/properties/property-card';
import { myPropertiesQuery } from '@/properties/property-queries';

export default function HotelierPropertiesListScreen() {
  const router = useRouter();
  const properties = useCurrentQuery(myPropertiesQuery);
  const create = () => router.navigate('/(hotelier)/properties/create');

  return (
    <LoadedList
      query={properties}
      failed="Could not load your properties"
      refreshFailed="Could not refresh your properties"
      title="My Properties"
      subtitle="Manage hotel portfolio & assets"
      rightAction={<Button title="+ Add" size="sm" onPress={create} />}
      items={properties.data}
      keyOf={({ id }) => id}
      renderItem={(hotel) => <PropertyCard hotel={hotel} />}
      empty={
        <EmptyState
          title="No Properties Found"
          description="Your hotelier account does not have any assigned properties yet. Create your first hotel property to get started."
          actionLabel="+ Add Property"
          onAction={create}
        />
      }
    />
  );
}
