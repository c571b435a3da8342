import { queryOptions, skipToken } from '@tanstack/react-query';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import type { OfflineForm } from '@/core/domain/bookings/offline-booking';
import { ratePlansService } from '@/core/domain/hotels/rate-plans-service';
import { roomsService } from '@/core/domain/hotels/rooms-service';
import { frontDeskOperations } from '@/ops/core/service/front-desk';
import type { OfflineMode } from './offline-form-rules';

/** The categories that the hotel sells. */
export const offlineRoomsQuery = (hotelId: string) =>
  queryOptions({
    queryKey: ['offline-booking', 'rooms', hotelId],
    queryFn: hotelId
      ? async () =>
          (await roomsService.findByHotel(hotelId)).filter(({ status }) => !status || status === 'active')
      : skipToken,
  });

export const offlinePlansQuery = (roomId: string) =>
  queryOptions({
    queryKey: ['offline-booking', 'plans', roomId],
    queryFn: roomId
      ? async () => (await ratePlansService.findByRoom(roomId)).filter(({ isActive }) => isActive !== false)
      : skipToken,
  });

/** Without a property the front desk's own check refuses, before anything is sent. */
export const quote = (mode: OfflineMode, propertyId: string | undefined, form: OfflineForm) =>
  mode === 'ops'
    ? frontDeskOperations.quoteReservation(propertyId ?? '', form)
    : bookingsService.quoteOffline(form);

export const record = (mode: OfflineMode, propertyId: string | undefined, form: OfflineForm, key: string) =>
  mode === 'ops'
    ? frontDeskOperations.createReservation(propertyId ?? '', form, key)
    : bookingsService.createOffline(form, key);
