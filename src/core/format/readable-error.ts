import { isAxiosError } from 'axios';
import { memberOf } from '@/core/domain/look-up';
import { apiError } from './api-error';

/** What the server says about a failed request, or nothing. */
export function serverMessage(failure: unknown, separator: string): string | undefined {
  const message = memberOf(memberOf(memberOf(failure, 'response'), 'data'), 'message');
  const text = Array.isArray(message) ? message.join(separator) : message;
  return typeof text === 'string' && text ? text : undefined;
}

export function readableError(failure: unknown, fallback: string, separator = '\n'): string {
  const message = serverMessage(failure, separator);
  if (message) return message;
  // The HTTP client's own words are for developers.
  if (isAxiosError(failure)) return apiError(failure, fallback);
  return (failure instanceof Error && failure.message) || fallback;
}
