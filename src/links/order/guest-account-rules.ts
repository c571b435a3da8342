/*
 * Checks the sign-up and sign-in forms and turns them into the values that are sent. Both send the
 * mobile number through the same normalisation, so an account made with one spelling of a number
 * can be entered with another. The first problem found is returned with the name of its field, in
 * the order of the form.
 */
import { refused, type BuildResult } from '@/core/domain/build-result';
import { PASSWORD } from '@/core/domain/patterns';
import type { GuestCredentials, GuestRegistration } from '@/core/session/auth-service';

// The light account of guests who order by a QR code: a name, a mobile number and a password.

const INVALID_MOBILE = 'Enter a valid mobile number, e.g. 98765 43210.';

/** In international form; a number without a country is Indian. */
export function normalizeMobile(text: string | null | undefined): string | null {
  const number = (text ?? '').replace(/[\s()-]/g, '');
  // An optional 0 or 91, then ten digits from 6-9 on: 09876543210 gives 9876543210. A bare
  // 9198765432 is kept whole, as too few digits would remain after 91.
  const indian = /^(?:0|91)?([6-9]\d{9})$/.exec(number)?.[1];
  if (indian) return `+91${indian}`;
  // Anything else needs its plus sign and 8 to 15 digits, the first not 0.
  return /^\+[1-9]\d{7,14}$/.test(number) ? number : null;
}

const isName = (text: string) => text.length > 0 && text.length <= 100;

export interface GuestSignUpForm {
  firstName: string;
  lastName: string;
  mobile: string;
  password: string;
  confirm: string;
}

export function guestSignUpIssue(form: GuestSignUpForm): BuildResult<GuestRegistration> {
  // Taken as typed; only the names are trimmed.
  const { password } = form;
  const firstName = form.firstName.trim();
  const lastName = form.lastName.trim();
  const phoneNumber = normalizeMobile(form.mobile);
  if (!isName(firstName)) return refused('Enter your first name.', 'firstName');
  if (!isName(lastName)) return refused('Enter your last name.', 'lastName');
  if (!phoneNumber) return refused(INVALID_MOBILE, 'mobile');
  if (!PASSWORD.test(password) || password.length > 72) {
    return refused('Use 8+ characters with upper and lower case, a number and one of @$!%*?&.', 'password');
  }
  if (password !== form.confirm) return refused('The passwords do not match.', 'confirm');
  return { ok: true, value: { firstName, lastName, phoneNumber, password } };
}

export function guestSignInIssue(
  form: Pick<GuestSignUpForm, 'mobile' | 'password'>,
): BuildResult<GuestCredentials> {
  const { password } = form;
  const phoneNumber = normalizeMobile(form.mobile);
  if (!phoneNumber) return refused(INVALID_MOBILE, 'mobile');
  // Length only, so that a password which fails the sign-up pattern can still be used.
  if (password.length < 8 || password.length > 72) {
    return refused('Enter your password (at least 8 characters).', 'password');
  }
  return { ok: true, value: { phoneNumber, password } };
}
