import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { answer, press, type } from '@/core/testing/user';

test('half-typed policies survive a visit to the account, and another device’s changes', async () => {
  const platform = startPlatform();
  await renderApp('/(agent)/settings', { as: 'agent', platform });
  await seen('Client policies');
  const field = (label: string) => screen.getByLabelText(label);
  await type('Payment terms', 'All of it at');
  await press(/^My account & security/);
  await seen('Save profile');

  const { data: me } = await platform.act('agent', 'GET /auth/me');
  await platform.act('agent', `PUT /users/${me.id}`, { companyName: 'Sahyadri Tours' });
  act(() => router.back());
  await waitFor(() => expect(field('Agency name')).toHaveProp('value', 'Sahyadri Tours'));
  expect(field('Payment terms')).toHaveProp('value', 'All of it at');

  await type('Contact number', '+91 98200 11111');
  await press('Save agency profile');
  await answer('Change contact number?', 'Save');
  await answer('Saved');
  expect((await platform.act('agent', 'GET /auth/me')).data).toMatchObject({
    companyName: 'Sahyadri Tours',
    phoneNumber: '+91 98200 11111',
    metadata: { paymentPolicy: 'All of it at' },
  });
});
