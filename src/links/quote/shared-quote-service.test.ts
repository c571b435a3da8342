import axios, { type InternalAxiosRequestConfig } from 'axios';
import { authStorage } from '@/core/session/storage';

const TOKEN = 'ab01'.repeat(16);
const PATH = `/quotations/public/invitation/${TOKEN}`;

let sent: InternalAxiosRequestConfig[];
let body: unknown;

// The clients take the transport as it stands when they are made.
axios.defaults.adapter = async (config) => {
  sent.push(config);
  return { status: 200, statusText: 'OK', headers: {}, config, data: body };
};
const { sharedQuoteService } =
  jest.requireActual<typeof import('./shared-quote-service')>('./shared-quote-service');

beforeEach(async () => {
  sent = [];
  body = { id: 'q1' };
  await authStorage.saveAuthData({ accessToken: 'own', refreshToken: 'r', userId: 'u' });
});

test('only saving a quotation is done in the name of the signed-in user', async () => {
  await sharedQuoteService.get(TOKEN.toUpperCase());
  await sharedQuoteService.accept(TOKEN);
  await sharedQuoteService.decline(TOKEN);
  body = { success: true, data: { success: true, data: { quotation: { id: 'q1' } } } };
  await sharedQuoteService.claim(TOKEN);
  expect(sent.map(({ method, url, data }) => [method, url, data])).toEqual([
    ['get', PATH, undefined],
    ['post', `${PATH}/accept`, '{}'],
    ['post', `${PATH}/reject`, '{"reason":"Declined by customer in the Talvor app"}'],
    ['post', `${PATH}/claim`, undefined],
  ]);
  expect(sent.map(({ headers }) => headers.get('Authorization'))).toEqual([
    undefined,
    undefined,
    undefined,
    'Bearer own',
  ]);
});

test('a malformed token sends nothing', async () => {
  const calls = [sharedQuoteService.get, sharedQuoteService.accept, sharedQuoteService.claim];
  for (const call of calls) await expect(call(TOKEN.slice(1))).rejects.toThrow('link is not valid');
  expect(() => sharedQuoteService.previewUrl('../login')).toThrow('link is not valid');
  expect(sharedQuoteService.previewUrl(TOKEN)).toBe(`http://platform.test/api/v1${PATH}/preview`);
  expect(sent).toEqual([]);
});

test.each([
  [{ success: true, data: { quotation: { id: 'q1' } } }, true],
  [{ quotation: { id: 'q1' } }, true],
  [{ data: { id: 'q1' } }, false],
  [[], false],
])('the reply %j is a quotation: %p', async (reply, isQuote) => {
  body = reply;
  const read = sharedQuoteService.get(TOKEN);
  if (isQuote) await expect(read).resolves.toMatchObject({ id: 'q1' });
  else await expect(read).rejects.toThrow('The quotation could not be read.');
});
