// Forms of what people type about themselves. A field whose server takes more or less has a pattern of its own.

export const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;
export const PHONE = /^\+?[0-9 ()-]{7,20}$/;
/** An Indian tax number, in capitals. */
export const EXACT_GSTIN = /^[0-9]{2}[A-Z]{5}[0-9]{4}[A-Z][1-9A-Z]Z[0-9A-Z]$/;
export const PASSWORD = /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)(?=.*[@$!%*?&])[A-Za-z\d@$!%*?&]{8,}$/;

export const BOOKING_MOBILE_MESSAGE = 'Enter a valid mobile number, e.g. 9876543210 or +91 98765 43210.';

/** Ten digits are an Indian mobile number, with or without its 0 or 91; any other needs "+" and its country. */
export function isValidBookingMobile(value: unknown): boolean {
  const typed = String(value ?? '').trim();
  if (!/^\+?[\d\s().-]+$/.test(typed)) return false;

  const digits = typed.replace(/\D/g, '');
  if (digits.length < 10 || digits.length > 15) return false;

  const national = /^(?:0|91)?(\d{10})$/.exec(digits)?.[1];
  return national ? /^[6-9]/.test(national) : typed.startsWith('+') && !digits.startsWith('0');
}
