import { queryOptions, skipToken } from '@tanstack/react-query';
import { hotelsService } from '@/core/domain/hotels/hotels-service';

export const myPropertiesQuery = queryOptions({
  queryKey: ['hotelier', 'properties'],
  queryFn: () => hotelsService.getMyHotels(),
});

const hotelQuery = (key: readonly [string, string], id: string | undefined) =>
  queryOptions({ queryKey: [...key, id], queryFn: id ? () => hotelsService.findOne(id) : skipToken });

/** A hotelier's property as its own screens show it. Nothing is asked for without an id. */
export const propertyQuery = (id: string | undefined) => hotelQuery(['hotelier', 'property'], id);

/** The copy that the form is filled from. */
export const editedPropertyQuery = (id: string | undefined, isAdmin: boolean) =>
  hotelQuery(isAdmin ? ['admin', 'hotel-edit'] : ['hotelier', 'property-edit'], id);

/** Where a hotel is looked for that may have been created. */
export const createdPropertiesQuery = (isAdmin: boolean) =>
  isAdmin
    ? queryOptions({
        queryKey: ['admin', 'hotels', 'created'],
        queryFn: async () => (await hotelsService.findAll({ limit: 500 })).data,
      })
    : myPropertiesQuery;
