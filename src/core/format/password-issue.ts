/*
 * Checks the entries of a password change in turn and gives the message for the first rule broken,
 * or null when none is. The repetition is compared last, once the new password itself is
 * acceptable.
 */
import { PASSWORD } from '../domain/patterns';

export function passwordIssue(current: string, next: string, again: string): string | null {
  if (!current) return 'Enter your current (temporary) password.';
  if (next.length < 8) return 'The new password must be at least 8 characters long.';
  if (!PASSWORD.test(next)) {
    return 'Use upper and lower case letters, a number and one of @$!%*?& (no other symbols).';
  }
  if (next === current) return 'The new password must be different from the current one.';
  if (next !== again) return 'The new passwords do not match.';
  return null;
}
