import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { safeBookingReturn } from './return-to';

/** The checkout that the visitor came from. */
export function useBookingReturn(): string | undefined {
  return safeBookingReturn(useRouteTexts().returnTo);
}
