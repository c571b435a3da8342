import { useRouter } from 'expo-router';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { NameChips } from '@/core/ui/fields/name-chips';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { LoadError } from '@/core/ui/screen/load-error';
import { OpsList } from '@/core/ui/screen/ops-list';
import { useChosenHotel } from '../use-chosen-hotel';
import { RoomCard } from './room-card';
import { roomHotelsQuery, roomListQuery, type RoomsArea } from './room-queries';

const TEXTS = {
  admin: {
    title: 'Global Rooms Directory',
    subtitle: 'Inspect room inventory across properties',
    choose: 'Select Property to Inspect:',
    nameOf: ({ name, city }: Hotel) => (city ? `${name} (${city})` : name),
    /** The least number of hotels among which one chooses. */
    choices: 1,
    empty: {
      title: 'No Rooms Configured',
      description: 'This hotel property does not have any room categories created.',
    },
    noHotels: { title: 'No Rooms Configured', description: 'There are no hotels yet.' },
  },
  hotelier: {
    title: 'Room Categories',
    subtitle: 'Manage room inventory & types',
    choose: 'Select Property:',
    nameOf: ({ name }: Hotel) => name,
    choices: 2,
    empty: {
      title: 'No Rooms Added',
      description: 'This property does not have any room categories configured yet.',
      actionLabel: '+ Create Room Category',
    },
    noHotels: {
      title: 'No Rooms Added',
      description: 'Add a property first, then its room categories.',
      actionLabel: '+ Add Property',
    },
  },
};

/** The room categories of one hotel at a time. */
export function RoomsScreen({ area }: { area: RoomsArea }) {
  const router = useRouter();
  const route = useRouteTexts();
  const texts = TEXTS[area];
  const hotels = useCurrentQuery(roomHotelsQuery(area));
  const { hotelId, hotel, choose } = useChosenHotel(
    hotels.data,
    area === 'hotelier' ? route.hotelId : undefined,
  );
  const rooms = useCurrentQuery(roomListQuery(area, hotelId));
  const create = hotelId
    ? () => router.navigate({ pathname: `/(${area})/rooms/create`, params: { hotelId } })
    : undefined;

  return (
    <OpsList
      title={texts.title}
      subtitle={hotel?.name ?? texts.subtitle}
      rightAction={create && <Button title="+ Add Room" size="sm" onPress={create} />}
      top={
        (hotels.data?.length ?? 0) >= texts.choices && (
          <NameChips
            label={texts.choose}
            of={hotels.data ?? []}
            nameOf={texts.nameOf}
            chosenId={hotelId}
            onChoose={choose}
          />
        )
      }
      notice={
        hotelId && hotels.isError ? (
          <LoadError title="Could not load the properties" error={hotels.error} onRetry={hotels.refetch} />
        ) : (
          refreshFailure(rooms, 'Could not refresh the room categories')
        )
      }
      {...usePull(rooms.refetch)}
      items={rooms.data}
      listKey={hotelId ?? ''}
      keyOf={({ id }) => id}
      renderItem={(room) => <RoomCard room={room} hotelId={hotelId ?? ''} area={area} />}
      empty={
        hotelId ? (
          <Loaded query={rooms} failed="Could not load the room categories" quiet>
            {() => <EmptyState {...texts.empty} onAction={create} />}
          </Loaded>
        ) : (
          <Loaded query={hotels} failed="Could not load the properties" quiet>
            {() => (
              <EmptyState
                {...texts.noHotels}
                onAction={() => router.navigate('/(hotelier)/properties/create')}
              />
            )}
          </Loaded>
        )
      }
    />
  );
}
