import { actionError, apiError, apiStatus } from './api-error';

const reply = (status: number, data?: unknown) => ({
  message: `Request failed with status code ${status}`,
  response: { status, data },
});

const SERVER_PROBLEM = 'The server had a problem. Try again in a moment.';
const TIMED_OUT = 'The server took too long to answer. Check your connection and try again.';
const NO_NETWORK = 'Network error. Check your connection and try again.';

test.each([
  [reply(500, { message: 'Internal Server Error' }), SERVER_PROBLEM],
  [reply(502, '<html>'), SERVER_PROBLEM],
  [reply(503, { message: 'Kitchen is closed' }), 'Kitchen is closed'],
  [reply(400, { message: ['Name is missing', 'Phone is missing'] }), 'Name is missing'],
  [reply(409, { message: { message: 'Room was taken' } }), 'Room was taken'],
  [reply(422, { error: { message: 'Too late' } }), 'Too late'],
  [reply(404, { message: 'No such stay' }), 'No such stay'],
  [reply(404, { message: [] }), 'Not found. It may have been removed; refresh and try again.'],
  [reply(403), 'You don’t have permission to do this.'],
  [reply(413, null), 'The file is too large.'],
  [reply(429, {}), 'Too many attempts. Wait a minute and try again.'],
  [reply(401), 'Could not save'],
  [reply(409, { message: '' }), 'Could not save'],
  [{ code: 'ECONNABORTED' }, TIMED_OUT],
  [{ code: 'ERR_NETWORK', message: 'Timeout of 30000ms exceeded' }, TIMED_OUT],
  [new Error('Network Error'), NO_NETWORK],
  [{ code: 'ERR_NETWORK' }, NO_NETWORK],
  [new Error('Invalid id'), 'Could not save'],
  [undefined, 'Could not save'],
])('%j shows as %s', (failure, message) => {
  expect(apiError(failure, 'Could not save')).toBe(message);
});

test('a failure without a reply has no status', () => {
  expect(apiStatus(reply(409))).toBe(409);
  expect(apiStatus(new Error('Network Error'))).toBeNull();
  expect(apiError(null)).toBe('Something went wrong');
});

test('an action’s own checks speak for themselves, the HTTP client never does', () => {
  expect(actionError(new Error('Invalid date'), 'Not saved')).toBe('Invalid date');
  expect(actionError(reply(400), 'Not saved')).toBe('Not saved');
  const timeout = Object.assign(new Error('timeout of 30000ms exceeded'), { isAxiosError: true });
  expect(actionError(timeout, 'Not saved')).toBe(TIMED_OUT);
});
