import { z } from 'zod';
import { UserRole } from '@/core/domain/enums';
import type { Registration } from '@/core/session/auth-service';

export const SIGNUP_ROLES = [UserRole.GUEST, UserRole.TRAVEL_AGENT, UserRole.HOTELIER] as const;
export type SignupRole = (typeof SIGNUP_ROLES)[number];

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

export function partnerNextSteps(role: UserRole): string | undefined {
  return NEXT_STEPS[role];
}

const PASSWORD = /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)(?=.*[@$!%*?&])[A-Za-z\d@$!%*?&]{8,}$/;

const name = (missing: string) => z.string().min(1, missing).max(100, 'Use at most 100 characters');

export const registrationSchema = z.object({
  firstName: name('First name is required'),
  lastName: name('Last name is required'),
  email: z.email('Please provide a valid email address').max(255, 'Use at most 255 characters'),
  password: z
    .string()
    .min(8, 'Password must be at least 8 characters long')
    .regex(PASSWORD, 'Must contain uppercase, lowercase, number, and special character (@$!%*?&)'),
  phoneNumber: z.string(),
  role: z.enum(SIGNUP_ROLES),
  companyName: z.string(),
});

export type RegistrationForm = z.infer<typeof registrationSchema>;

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
