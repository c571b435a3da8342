import { api } from '@/core/api/api-client';
import { appendFile } from '@/core/device/form-file';
import { SAMPLE_PASSWORD, sampleAccounts } from '../../../platform/accounts/sample-accounts';
import { startPlatform } from './platform';

const credentials = { email: sampleAccounts.guest.email, password: SAMPLE_PASSWORD };

test('the app meets replies and failures as it would over a network', async () => {
  const platform = startPlatform();
  const signIn = () => api.post<{ user: { firstName: string } }>('/auth/login', credentials);
  expect((await signIn()).data.user.firstName).toBe('Ananya');

  platform.fault({ path: '/auth/*', status: 503, message: 'Down for maintenance' });
  await expect(signIn()).rejects.toMatchObject({
    code: 'ERR_BAD_RESPONSE',
    response: { status: 503, data: { message: 'Down for maintenance' } },
  });

  platform.fault({ method: 'POST', lose: 'reply' });
  const before = platform.world.sessions.ofAccount(sampleAccounts.guest.id).length;
  await expect(signIn()).rejects.toMatchObject({ code: 'ERR_NETWORK', message: 'Network Error' });
  expect(platform.world.sessions.ofAccount(sampleAccounts.guest.id)).toHaveLength(before + 1);

  platform.fault({ delay: 200 });
  await expect(api.get('/auth/me', { timeout: 20 })).rejects.toMatchObject({
    code: 'ECONNABORTED',
  });
  await expect(api.get('/auth/me')).rejects.toMatchObject({ response: { status: 401 } });
});

test('uploads arrive as forms with their files', async () => {
  const platform = startPlatform();
  const received = jest.spyOn(platform, 'fetch');
  const form = new FormData();
  form.append('caption', 'Lobby');
  await appendFile(form, 'photo', { uri: 'file:///lobby.jpg', name: 'lobby.jpg', type: 'image/jpeg' });
  received.mockImplementation(async (request) => {
    const parts = (await request.formData()) as unknown as Map<string, File>;
    const photo = parts.get('photo');
    return Response.json({ data: [parts.get('caption'), photo?.name, photo?.type] });
  });
  expect((await api.post('/photos', form)).data).toEqual(['Lobby', 'lobby.jpg', 'image/jpeg']);
});
