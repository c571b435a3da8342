import { sentMessage } from '@/core/api/api-error';
import { messageText, readableError, serverMessage } from '@/core/api/readable-error';

/** For signing in and registering. */
export const signInFailure = (failure: unknown, fallback: string) => readableError(failure, fallback, ', ');

export const deletionFailure = (failure: unknown) =>
  serverMessage(failure, ', ') ?? 'Could not delete your account. Please try again.';

/** For asking for and using codes and tokens: the server's words as they came, or else the screen's. */
export function codeFailure(failure: unknown, fallback: string): string {
  const message = sentMessage(failure);
  return message === undefined ? fallback : messageText(message);
}
