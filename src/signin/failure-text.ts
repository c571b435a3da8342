import { apiError, isUnanswered } from '@/core/format/api-error';
import { messageText, readableError, sentMessage, serverMessage } from '@/core/format/readable-error';

/** For signing in and registering. */
export const signInFailure = (failure: unknown, fallback: string) => readableError(failure, fallback, ', ');

export const deletionFailure = (failure: unknown) =>
  serverMessage(failure, ', ') ?? 'Could not delete your account. Please try again.';

/** For asking for and using codes and tokens: the server's words as they came, or else the screen's. */
export function codeFailure(failure: unknown, fallback: string): string {
  const message = sentMessage(failure);
  return message === undefined ? fallback : messageText(message);
}

export const MAY_BE_IN_FORCE =
  'The new password may already be in force: if the old one no longer works, sign in with the new one.';

/** For a change of password: after a lost reply the user must know which password to try. */
export function passwordChangeFailure(failure: unknown, fallback: string): string {
  const reason = apiError(failure, fallback);
  return isUnanswered(failure) ? `${reason} ${MAY_BE_IN_FORCE}` : reason;
}
