import { isAxiosError } from 'axios';
import { apiError, sentMessage } from './api-error';

export const messageText = (message: unknown) =>
  typeof message === 'string' ? message : JSON.stringify(message);

/** The same as a text, with all reasons of a refusal that has several. */
export function serverMessage(failure: unknown, separator: string): string | undefined {
  const message = sentMessage(failure);
  if (message === undefined) return undefined;
  return Array.isArray(message) ? message.map(messageText).join(separator) : messageText(message);
}

/** Why anything failed, on the screens of guests, agents, hoteliers and the administrator. */
export function readableError(failure: unknown, fallback: string, separator = '\n'): string {
  const message = serverMessage(failure, separator);
  if (message) return message;
  // The HTTP client's own words are for developers.
  if (isAxiosError(failure)) return apiError(failure, fallback);
  return (failure instanceof Error && failure.message) || fallback;
}
