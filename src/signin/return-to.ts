import { UserRole } from '@/core/domain/enums';

const BOOKING_CHECKOUT = '/(guest)/booking';

export const BOOKING_MOBILE_MESSAGE = 'Enter a valid mobile number, e.g. 9876543210 or +91 98765 43210.';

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

/** Ten digits are an Indian mobile number, with or without its 0 or 91; any other needs "+" and its country. */
export function isValidBookingMobile(value: unknown): boolean {
  const typed = String(value ?? '').trim();
  if (!/^\+?[\d\s().-]+$/.test(typed)) return false;

  const digits = typed.replace(/\D/g, '');
  if (digits.length < 10 || digits.length > 15) return false;

  const national = /^(?:0|91)?(\d{10})$/.exec(digits)?.[1];
  return national ? /^[6-9]/.test(national) : typed.startsWith('+') && !digits.startsWith('0');
}
