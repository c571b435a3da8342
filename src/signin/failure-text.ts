import { isAxiosError } from 'axios';
import { memberOf } from '@/core/domain/look-up';
import { apiError } from '@/core/format/api-error';

const textOf = (part: unknown) => (typeof part === 'string' ? part : JSON.stringify(part));

/** What the server says about a failed request; absent when it says nothing, be it an empty text or list. */
function serverMessage(failure: unknown): unknown {
  const message = memberOf(memberOf(memberOf(failure, 'response'), 'data'), 'message');
  return message === null || String(message) === '' ? undefined : message;
}

/** All that the server says, for a refusal that can have several reasons. */
function refusal(failure: unknown): string | undefined {
  const message = serverMessage(failure);
  if (message === undefined) return undefined;
  return Array.isArray(message) ? message.map(textOf).join(', ') : textOf(message);
}

/** For signing in and registering, where the app can also fail by itself. */
export function signInFailure(failure: unknown, fallback: string): string {
  const said = refusal(failure);
  if (said !== undefined) return said;
  // The HTTP client's own words are for developers.
  if (isAxiosError(failure)) return apiError(failure, fallback);
  return (failure instanceof Error && failure.message) || fallback;
}

export function deletionFailure(failure: unknown): string {
  return refusal(failure) ?? 'Could not delete your account. Please try again.';
}

/** For asking for and using codes and tokens: the server's words as they came, or else the screen's. */
export function codeFailure(failure: unknown, fallback: string): string {
  const message = serverMessage(failure);
  return message === undefined ? fallback : textOf(message);
}
