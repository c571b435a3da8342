import { useRoute } from 'expo-router';
import { safeBookingReturn } from './return-to';

/**
 * The checkout that the visitor came from. `useLocalSearchParams` would decode the parameter a second time
 * and so break a target whose own values are escaped; the route holds it as it was sent.
 */
export function useBookingReturn(): string | undefined {
  const params: object = useRoute().params ?? {};
  return safeBookingReturn('returnTo' in params ? params.returnTo : undefined);
}
