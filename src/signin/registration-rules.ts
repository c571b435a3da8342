/*
 * Holds what registration needs besides its screen: the roles open to sign-up, the checks on the
 * form and the shape that is sent. A role from the route is narrowed to an allowed one, the rules
 * return a message or undefined for a value, and the accepted form is then tidied into the
 * request.
 */
import { UserRole } from '@/core/domain/enums';
import { PASSWORD } from '@/core/domain/patterns';
import type { Registration } from '@/core/session/auth-service';
import type { FieldRules } from './form-rules';

/**
 * The type below is derived from this list, so adding a role here widens both the type and what
 * the route parameter may choose.
 */
export const SIGNUP_ROLES = [UserRole.GUEST, UserRole.TRAVEL_AGENT, UserRole.HOTELIER] as const;
export type SignupRole = (typeof SIGNUP_ROLES)[number];

/**
 * Of a repeated parameter the first value counts. A value that is not in the list, including a
 * missing one or a role closed to sign-up, becomes guest.
 */
export function signupRoleFromParam(value: unknown): SignupRole {
  const wanted: unknown = Array.isArray(value) ? value[0] : value;
  return SIGNUP_ROLES.find((role) => role === wanted) ?? UserRole.GUEST;
}

const NEXT_STEPS: Partial<Record<UserRole, string>> = {
  [UserRole.HOTELIER]:
    'Next: verify your email and sign in, then add your property. The Talvor team reviews new properties before they go live. Hotel operations (front desk, housekeeping, billing) are set up on the website.',
  [UserRole.TRAVEL_AGENT]:
    'Next: verify your email and sign in to search hotels at agent rates, send quotations and book for your clients.',
};

/**
 * Undefined for a role without an entry, such as guest.
 */
export function partnerNextSteps(role: UserRole): string | undefined {
  return NEXT_STEPS[role];
}

// The form of an address as browsers check it.
const EMAIL =
  /^[\w.!#$%&'*+/=?^`{|}~-]+@[a-z\d](?:[a-z\d-]{0,61}[a-z\d])?(?:\.[a-z\d](?:[a-z\d-]{0,61}[a-z\d])?)+$/i;

export interface RegistrationForm {
  firstName: string;
  lastName: string;
  email: string;
  password: string;
  phoneNumber: string;
  role: SignupRole;
  companyName: string;
}

/**
 * The limit itself is allowed: with 100, a text of 100 characters passes and one of 101 does not.
 */
const tooLong = (text: string, limit: number) =>
  text.length > limit ? `Use at most ${limit} characters` : undefined;

/**
 * Phone number, role and company name have no rule, so they cannot hold up the form.
 */
export const registrationRules: FieldRules<RegistrationForm> = {
  firstName: (text) => (text ? tooLong(text, 100) : 'First name is required'),
  lastName: (text) => (text ? tooLong(text, 100) : 'Last name is required'),
  email: (text) => (EMAIL.test(text) ? tooLong(text, 255) : 'Please provide a valid email address'),
  // Length comes first, so a short password gets that message even if it also lacks a kind of
  // character.
  password(text) {
    if (text.length < 8) return 'Password must be at least 8 characters long';
    if (!PASSWORD.test(text))
      return 'Must contain uppercase, lowercase, number, and special character (@$!%*?&)';
  },
};

/**
 * The password goes as typed, since trimming would change it. A blank phone number or company name
 * becomes undefined instead of an empty string.
 */
export function registrationToSend(form: RegistrationForm): Registration {
  return {
    firstName: form.firstName.trim(),
    lastName: form.lastName.trim(),
    email: form.email.toLowerCase().trim(),
    password: form.password,
    phoneNumber: form.phoneNumber.trim() || undefined,
    role: form.role,
    companyName: form.companyName.trim() || undefined,
  };
}
