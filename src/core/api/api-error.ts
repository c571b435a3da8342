import { memberOf } from '@/core/domain/look-up';

// Why something failed, in one sentence. On operations, account and link screens: `apiError` for what couldn't be read,
// `actionError` for what couldn't be done. On those of guests, agents, hoteliers and the administrator: `readableError`.

export function apiStatus(failure: unknown): number | null {
  const status = memberOf(memberOf(failure, 'response'), 'status');
  return typeof status === 'number' ? status : null;
}

/** The server could not be asked, or could not answer. That says nothing about what was asked for. */
export function isUnanswered(failure: unknown): boolean {
  const status = apiStatus(failure);
  return status === null ? memberOf(failure, 'isAxiosError') === true : status >= 500 || status === 429;
}

/** What was asked for may have been done. A limit on attempts is as good as a refusal: it lets nothing through. */
export function mayHaveArrived(failure: unknown): boolean {
  return isUnanswered(failure) && apiStatus(failure) !== 429;
}

/** What the server says about a failed request, as it came; absent when it says nothing, be it an empty text or list. */
export function sentMessage(failure: unknown): unknown {
  const body = memberOf(memberOf(failure, 'response'), 'data');
  const message = memberOf(body, 'message') ?? memberOf(memberOf(body, 'error'), 'message');
  return message == null || String(message) === '' ? undefined : message;
}

function firstMessage(failure: unknown): string | null {
  const sent = sentMessage(failure);
  const first: unknown = Array.isArray(sent) ? sent[0] : sent;
  const text = typeof first === 'string' ? first : memberOf(first, 'message');
  return typeof text === 'string' && text !== '' ? text : null;
}

const STATUS_MESSAGES: Partial<Record<number, string>> = {
  403: 'You don’t have permission to do this.',
  404: 'Not found. It may have been removed; refresh and try again.',
  413: 'The file is too large.',
  429: 'Too many attempts. Wait a minute and try again.',
};

/** Takes whatever was caught; what is no failed request gives the fallback text. */
export function apiError(failure: unknown, fallback = 'Something went wrong'): string {
  const status = apiStatus(failure);
  const message = firstMessage(failure);
  if (status !== null) {
    if (status >= 500 && (!message || /internal server error/i.test(message))) {
      return 'The server had a problem. Try again in a moment.';
    }
    return message ?? STATUS_MESSAGES[status] ?? fallback;
  }

  const code = memberOf(failure, 'code');
  const reason = String(memberOf(failure, 'message') ?? '');
  if (code === 'ECONNABORTED' || code === 'ETIMEDOUT' || /timeout/i.test(reason)) {
    return 'The server took too long to answer. Check your connection and try again.';
  }
  if (code === 'ERR_NETWORK' || reason === 'Network Error') {
    return 'Network error. Check your connection and try again.';
  }
  return fallback;
}

/** Also lets the checks speak that an operation makes before it sends anything. */
export function actionError(failure: unknown, fallback?: string): string {
  const isRequest = apiStatus(failure) !== null || memberOf(failure, 'isAxiosError') === true;
  return (!isRequest && failure instanceof Error && failure.message) || apiError(failure, fallback);
}

/** Said of an attempt without an answer. */
export const MAY_BE_DONE = 'It may have been done all the same.';
