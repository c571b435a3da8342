import { api } from '@/core/api/api-client';
import { memoryStore } from '@/core/testing/memory-secure-store';
import { authService } from './auth-service';

const request = jest.fn();
beforeEach(() => {
  memoryStore.items.clear();
  request.mockReset().mockResolvedValue({ data: { revoked: 2 } });
  jest.spyOn(api, 'post').mockImplementation(request);
  jest.spyOn(api, 'put').mockImplementation(request);
  jest.spyOn(api, 'delete').mockImplementation(request);
});

it('signs out the other devices only when it knows which one this is', async () => {
  await expect(authService.revokeOtherSessions()).rejects.toThrow(
    'This device has no session id; sign in again first.',
  );
  expect(request).not.toHaveBeenCalled();

  memoryStore.items.set('talvor_session_id', 's1');
  expect(await authService.revokeOtherSessions()).toEqual({ revoked: 2 });
  expect(request).toHaveBeenCalledWith('/auth/sessions', { headers: { 'x-session-id': 's1' } });
});

it('keeps an id within its own part of the path', async () => {
  await authService.updateProfile('a/b', { firstName: 'Ada' });
  expect(request).toHaveBeenLastCalledWith('/users/a%2Fb', { firstName: 'Ada' });
  await authService.revokeSession('a/../b');
  expect(request).toHaveBeenLastCalledWith('/auth/sessions/a%2F..%2Fb');
});
