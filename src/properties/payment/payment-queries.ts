import { queryOptions } from '@tanstack/react-query';
import { paymentsService } from '@/core/domain/bookings/payments-service';
import { hotelsService } from '@/core/domain/hotels/hotels-service';

/** In the place of a hotel's id: the settings of every hotel that has none of its own. */
export const PLATFORM_DEFAULT = 'platform';

export const paymentHotelsQuery = (asAdmin: boolean) =>
  queryOptions({
    queryKey: [asAdmin ? 'admin' : 'hotelier', 'payment-hotels'],
    queryFn: () => hotelsService.getMyHotels(),
  });

export const paymentSettingsQuery = (selection: string) =>
  queryOptions({
    queryKey: ['payment-settings', selection],
    queryFn: () =>
      paymentsService.getHotelPaymentSettings(selection === PLATFORM_DEFAULT ? undefined : selection),
  });
