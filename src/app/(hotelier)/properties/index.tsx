import { useRouter } from 'expo-router';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { OpsList } from '@/core/ui/screen/ops-list';
import { PropertyCard } from '@/properties/property-card';
import { myPropertiesQuery } from '@/properties/property-queries';

export default function HotelierPropertiesListScreen() {
  const router = useRouter();
  const properties = useCurrentQuery(myPropertiesQuery);
  const create = () => router.navigate('/(hotelier)/properties/create');

  return (
    <OpsList
      title="My Properties"
      subtitle="Manage hotel portfolio & assets"
      rightAction={<Button title="+ Add" size="sm" onPress={create} />}
      notice={refreshFailure(properties, 'Could not refresh your properties')}
      {...usePull(properties.refetch)}
      items={properties.data}
      keyOf={({ id }) => id}
      renderItem={(hotel) => <PropertyCard hotel={hotel} />}
      empty={
        <Loaded query={properties} failed="Could not load your properties" quiet>
          {() => (
            <EmptyState
              title="No Properties Found"
              description="Your hotelier account does not have any assigned properties yet. Create your first hotel property to get started."
              actionLabel="+ Add Property"
              onAction={create}
            />
          )}
        </Loaded>
      }
    />
  );
}
