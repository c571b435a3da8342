import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Alert } from 'react-native';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';

const alert = jest.spyOn(Alert, 'alert').mockImplementation();

test('half-typed policies survive a visit to the account, and another device’s changes', async () => {
  const platform = startPlatform();
  await renderApp('/(agent)/settings', { as: 'agent', platform });
  await seen('Client policies');
  const field = (label: string) => screen.getByLabelText(label);
  fireEvent.changeText(field('Payment terms'), 'All of it at');
  fireEvent.press(screen.getByRole('button', { name: /^My account & security/ }));
  await seen('Save profile');

  const { data: me } = await platform.act('agent', 'GET /auth/me');
  await platform.act('agent', `PUT /users/${me.id}`, { companyName: 'Sahyadri Tours' });
  act(() => router.back());
  await waitFor(() => expect(field('Agency name')).toHaveProp('value', 'Sahyadri Tours'));
  expect(field('Payment terms')).toHaveProp('value', 'All of it at');

  fireEvent.changeText(field('Contact number'), '+91 98200 11111');
  fireEvent.press(screen.getByRole('button', { name: 'Save agency profile' }));
  const [title, , buttons] = alert.mock.lastCall ?? [];
  expect(title).toBe('Change contact number?');
  await act(async () => buttons?.find(({ text }) => text === 'Save')?.onPress?.());
  await waitFor(() => expect(alert.mock.lastCall?.[0]).toBe('Saved'));
  expect((await platform.act('agent', 'GET /auth/me')).data).toMatchObject({
    companyName: 'Sahyadri Tours',
    phoneNumber: '+91 98200 11111',
    metadata: { paymentPolicy: 'All of it at' },
  });
});
