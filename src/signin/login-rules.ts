import { EMAIL } from '@/core/domain/patterns';
import type { FieldRules } from './form-rules';

const PHONE_CHARACTERS = /^[+\d\s()-]+$/;
const STAFF_LOGIN_ID = /^[A-Za-z0-9][A-Za-z0-9._-]{3,39}$/;

const digitsOf = (text: string) => text.replace(/\D/g, '');

// Wider than the rule for a booking's mobile number: an account may have been opened with any number.
function isPhone(text: string): boolean {
  const { length } = digitsOf(text);
  return PHONE_CHARACTERS.test(text) && length >= 7 && length <= 15;
}

const isIdentifier = (text: string) => EMAIL.test(text) || isPhone(text) || STAFF_LOGIN_ID.test(text);

interface LoginForm {
  email: string;
  password: string;
}

export const loginRules: FieldRules<LoginForm> = {
  email: (text) =>
    isIdentifier(text.trim()) ? undefined : 'Enter your email, mobile number or staff login ID',
  password: (text) => (text ? undefined : 'Password is required'),
};

/** The server knows a mobile number by its digits; an address or a login ID goes as it was typed. */
export function identifierToSend(typed: string): string {
  const identifier = typed.trim();
  return PHONE_CHARACTERS.test(identifier) ? digitsOf(identifier) : identifier;
}
