import { sendWithKey } from './send-with-key';

const failure = (status?: number) => ({ isAxiosError: true, response: status ? { status } : undefined });

test('a key is used again only by the same user, for the same thing, after no answer', async () => {
  const keys: string[] = [];
  const assign = async (user: string, person: string, failed?: object) => {
    const sent = sendWithKey(user, ['assign', 'order-1', person], 'assign', async (key) => {
      keys.push(key);
      if (failed) throw failed;
    });
    await sent.catch(() => {});
    return keys.indexOf(keys.at(-1) ?? '');
  };
  expect(await assign('meera', 'ravi', failure())).toBe(0);
  expect(await assign('meera', 'anita', failure(409))).toBe(1);
  expect(await assign('vikram', 'ravi')).toBe(2);
  expect(await assign('meera', 'ravi', failure(401))).toBe(0);
  expect(await assign('meera', 'ravi')).toBe(0);
  expect(await assign('meera', 'ravi')).toBe(5);
  expect(await assign('meera', 'anita')).toBe(6);
});
