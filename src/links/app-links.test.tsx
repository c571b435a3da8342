import { act, screen } from '@testing-library/react-native';
import * as Linking from 'expo-linking';
import { renderApp, seen } from '@/core/testing/render-app';

test('the phone opens screens by links of the app, not by those of other sites', async () => {
  const phone = jest.spyOn(Linking, 'addEventListener');
  const receive = (url: string) =>
    act(async () => phone.mock.calls.forEach(([, listener]) => listener({ url })));

  await renderApp('/');
  await seen('Find Your Sanctuary');
  await receive('https://elsewhere.example/login');
  expect(screen.getByText('Find Your Sanctuary')).toBeVisible();
  await receive('zizavazuraza://login?from=sms');
  await seen('Welcome to Talvor');
});
