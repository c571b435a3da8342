import { queryOptions } from '@tanstack/react-query';
import { opsService } from '../../core/ops-service';
import type { OpenProperty } from '../../core/records/property';

type Open = Pick<OpenProperty, 'propertyId' | 'keyFor'>;

export const stayQuery = ({ propertyId, keyFor }: Open, stayId: string) =>
  queryOptions({
    queryKey: keyFor('stay', stayId),
    queryFn: () => opsService.stay(propertyId, stayId),
  });

/** The physical rooms that the stay could have, its own among them. */
export const freeRoomsQuery = ({ propertyId, keyFor }: Open, stayId: string) =>
  queryOptions({
    queryKey: keyFor('available-rooms', stayId),
    queryFn: () => opsService.availableRooms(propertyId, stayId),
  });

/** The rooms of one booking that the desk checks in together: all of them or none. */
export const groupQuery = ({ propertyId, keyFor }: Open, bookingId: string, stayIds: readonly string[]) =>
  queryOptions({
    queryKey: keyFor('booking-group-stays', bookingId, stayIds.join(',')),
    queryFn: () => Promise.all(stayIds.map((stayId) => opsService.stay(propertyId, stayId))),
  });

/** Unlike the lists it forgets what it found: a colleague may have recorded the guest since. */
export const staySearchQuery = ({ propertyId, keyFor }: Open, search: string) =>
  queryOptions({
    queryKey: keyFor('desk', 'search', search),
    queryFn: () => opsService.searchStays(propertyId, search),
    enabled: search.length >= 2,
    gcTime: 0,
  });

export const guestAccessQuery = ({ propertyId, keyFor }: Open, stayId: string) =>
  queryOptions({
    queryKey: keyFor('guest-access', stayId),
    queryFn: () => opsService.guestAccessStatus(propertyId, stayId),
  });
