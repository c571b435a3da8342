import { UserRole } from '@/core/domain/enums';

const BOOKING_CHECKOUT = '/(guest)/booking';

type CheckoutParams = Record<string, string | number | null | undefined>;

export function bookingCheckoutPath(params: CheckoutParams): string {
  const query = Object.entries(params)
    .map(([name, value]) => [name, String(value ?? '')] as const)
    .filter(([, value]) => value !== '')
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`)
    .join('&');
  return query ? `${BOOKING_CHECKOUT}?${query}` : BOOKING_CHECKOUT;
}

export function loginToBookHref(returnTo: string) {
  return { pathname: '/(auth)/login', params: { returnTo } } as const;
}

/**
 * Where to go on after signing in. The route parameter can come from any link, so nothing but the guest
 * checkout is accepted. It must be the parameter as it was sent: see `useBookingReturn`.
 */
export function safeBookingReturn(param: unknown): string | undefined {
  const target: unknown = Array.isArray(param) ? param[0] : param;
  if (typeof target !== 'string') return undefined;
  if (target !== BOOKING_CHECKOUT && !target.startsWith(`${BOOKING_CHECKOUT}?`)) return undefined;
  return target.includes('//') ? undefined : target;
}

/** Only guests book for themselves: everyone else goes to the entry route, which knows their area. */
export function afterLoginTarget(
  role: UserRole | '' | null | undefined,
  returnTo: string | undefined,
): string {
  return returnTo && (!role || role === UserRole.GUEST) ? returnTo : '/';
}
