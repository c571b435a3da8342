import { useRouter } from 'expo-router';
import { useBookingReturn } from './use-booking-return';

/** Opens the login afresh, as the one that the user came from can still hold a refused password. Back leads out of it. */
export function useOpenLogin(): () => void {
  const router = useRouter();
  const returnTo = useBookingReturn();
  return () => {
    const login = { pathname: '/(auth)/login', params: { returnTo } } as const;
    router.dismissTo(login);
    router.replace(login);
  };
}
