import { apiStatus, isUnanswered } from '@/core/api/api-error';

/** Hotels are for everybody: a 401 is about a session that has ended, and says nothing about what was asked for. */
const isOfSession = (failure: unknown) => apiStatus(failure) === 401;

export const isUnread = (failure: unknown): boolean => isUnanswered(failure) || isOfSession(failure);

/** Reads again without the session that has ended, also when two renewals of it got lost before. */
export const PUBLIC_QUERY = {
  retry: (failuresBefore: number, failure: unknown) =>
    isOfSession(failure)
      ? failuresBefore < 3
      : failuresBefore < 2 && ![403, 404].includes(apiStatus(failure) ?? 0),
  retryDelay: (failuresBefore: number, failure: unknown) =>
    isOfSession(failure) ? 0 : 1000 * 2 ** failuresBefore,
};
