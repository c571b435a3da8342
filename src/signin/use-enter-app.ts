import { useRouter } from 'expo-router';
import type { UserRole } from '@/core/domain/enums';
import { useOpenStart } from '@/core/navigation/start';
import { afterLoginTarget } from './return-to';
import { useBookingReturn } from './use-booking-return';

/** Leaves the sign-in area once somebody is signed in: for the checkout they came from, or for their own area. */
export function useEnterApp(): (role: UserRole) => void {
  const router = useRouter();
  const openStart = useOpenStart();
  const returnTo = useBookingReturn();
  return (role) => {
    const target = afterLoginTarget(role, returnTo);
    // Opened anew, so that back doesn't lead to what was shown before the sign-in.
    if (target === '/') openStart();
    else router.replace(target);
  };
}
