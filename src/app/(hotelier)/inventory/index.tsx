import { useRouter } from 'expo-router';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { InventoryWorkspace } from '@/inventory/workspace/inventory-workspace';
import { myPropertiesQuery } from '@/properties/property-queries';
import { useChosenHotel } from '@/properties/use-chosen-hotel';

export default function HotelierInventoryScreen() {
  const router = useRouter();
  const route = useRouteTexts();
  const hotels = useCurrentQuery(myPropertiesQuery);
  const { hotelId, choose } = useChosenHotel(hotels.data, route.hotelId);
  return (
    <InventoryWorkspace
      hotels={hotels.data}
      selectedHotelId={hotelId ?? ''}
      onHotelChange={choose}
      notice={
        (!hotelId || hotels.isError) && (
          <Loaded query={hotels} failed="Could not load the properties">
            {(list) =>
              list.length === 0 && (
                <Notice
                  title="You have no property yet"
                  actionLabel="+ Add Property"
                  onAction={() => router.navigate('/(hotelier)/properties/create')}
                />
              )
            }
          </Loaded>
        )
      }
    />
  );
}
