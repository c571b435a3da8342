import { router } from 'expo-router';
import { store } from 'expo-router/build/global-state/router-store';
import { act, fireEvent, screen, waitFor } from 'expo-router/testing-library';
import { DeviceEventEmitter } from 'react-native';
import { lateAnswer, startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { button, press, ready, type } from '@/core/testing/user';
import { SAMPLE_PASSWORD, sampleAccounts } from '../../platform/accounts/sample-accounts';
import { bookingCheckoutPath } from './return-to';

const CHECKOUT = bookingCheckoutPath({ hotelId: 'h 1', numRooms: 2 });
const WITH_CHECKOUT = `?returnTo=${encodeURIComponent(CHECKOUT)}`;
const HOME = 'Find Your Sanctuary';

const address = () => store.getRouteInfo().pathnameWithParams;

/** A platform that also tells what it was sent. */
function watchedPlatform() {
  const platform = startPlatform();
  const sent: [path: string, body: unknown][] = [];
  const answer = platform.fetch;
  platform.fetch = async (request) => {
    if (request.method === 'POST') {
      sent.push([new URL(request.url).pathname.replace('/api/v1/auth', ''), await request.clone().json()]);
    }
    return answer(request);
  };
  return { platform, sent };
}

async function signIn(identifier: string, password = SAMPLE_PASSWORD) {
  await seen('Welcome to Talvor');
  await type(/^Email or Mobile/, identifier);
  await type('Password', password);
  await press('Sign In');
}

afterEach(() => jest.useRealTimers());

test('back leads home from a first screen, and else to where the user came from', async () => {
  await renderApp('/login');
  await seen('Welcome to Talvor');
  act(() => DeviceEventEmitter.emit('hardwareBackPress'));
  await seen(HOME);

  act(() => router.push('/(auth)/register?role=hotelier'));
  await seen('Create Account');
  fireEvent.press(await seen('← Back to Login'));
  await seen(HOME);

  for (const path of ['login', 'register', 'forgot-password', 'reset-password', 'verify-email'] as const) {
    screen.unmount();
    await renderApp(`/${path}`);
    fireEvent.press(await seen(/^← Back/));
    await seen(HOME);
  }
});

test('a guest who came to book signs in once and goes on to the same checkout', async () => {
  const { platform, sent } = watchedPlatform();
  await renderApp(`/login${WITH_CHECKOUT}`, { platform });
  await seen(/^Sign in or create a free account to book this stay/);
  await press('Sign In');
  await seen('Password is required');
  expect(sent).toEqual([]);

  await signIn('+91 98290 77310', 'wrong');
  await seen('Wrong login details. Check them and try again.');
  await type('Password', SAMPLE_PASSWORD);
  await ready('Sign In');
  fireEvent.press(button('Sign In'));
  fireEvent.press(button('Sign In'));
  await waitFor(() => expect(address()).toMatch(/booking\?hotelId=h(\+|%20)1&numRooms=2$/));
  expect(sent.map(([, body]) => body)).toEqual([
    { email: '919829077310', password: 'wrong' },
    { email: '919829077310', password: SAMPLE_PASSWORD },
  ]);
});

test('a partner who signs in with a checkout to return to gets to the own area', async () => {
  await renderApp(`/login${WITH_CHECKOUT}`);
  await signIn(sampleAccounts.agent.email);
  await waitFor(() => expect(address()).not.toMatch(/login/));
  expect(address()).not.toMatch(/booking/);
});

test('who leaves while the sign-in runs is not taken away from the next screen, and enters on coming back', async () => {
  const platform = startPlatform();
  await renderApp('/login', { platform });
  const login = lateAnswer(platform, { path: '/auth/login' });
  await signIn(sampleAccounts.agent.email);
  act(() => router.push('/(auth)/forgot-password'));
  await login.comes();
  expect(platform.world.sessions.ofAccount(sampleAccounts.agent.id)).toHaveLength(1);
  expect(address()).toBe('/forgot-password');
  act(() => router.back());
  await waitFor(() => expect(address()).not.toMatch(/login|password/));
});

test('a second step asks for the code that was sent, and sends another after a minute', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask', 'performance'] });
  const { platform, sent } = watchedPlatform();
  await renderApp(`/login${WITH_CHECKOUT}`, { platform });
  await signIn(sampleAccounts.twoStepGuest.email);
  await seen('Two-Factor Verification');
  expect(screen.getByText(sampleAccounts.twoStepGuest.email)).toBeVisible();

  const field = screen.getByLabelText('6-digit security code');
  fireEvent.changeText(field, '1a2 34 5');
  expect(field.props.value).toBe('12345');
  fireEvent.press(button('Verify & Proceed'));
  expect(sent).toHaveLength(1);
  fireEvent(field, 'submitEditing');
  await seen('Please enter the full 6-digit verification code.');

  fireEvent.press(button('Resend in 60s'));
  // One step a second, each begun by the last.
  for (let second = 0; second < 60; second += 1) act(() => void jest.advanceTimersByTime(1000));
  platform.fault({ path: '/auth/resend-otp', lose: 'request' });
  await press('Resend Code');
  await seen('Failed to resend code. Please try again later.');
  await press('Resend Code');
  await seen('A new verification code has been dispatched.');
  await seen('Resend in 60s');

  fireEvent.changeText(field, ` ${platform.outbox.at(-1)?.code} 99`);
  await press('Verify & Proceed');
  await waitFor(() => expect(address()).toMatch(/booking\?hotelId/));
});

test('the code screen without a sign-in says so', async () => {
  await renderApp('/verify-otp');
  await seen('your email');
  await type('6-digit security code', '123456');
  await press('Verify & Proceed');
  await seen('No pending OTP verification session found.');
});

test('a new partner is told the next steps and keeps the checkout', async () => {
  const { platform, sent } = watchedPlatform();
  await renderApp(`/register${WITH_CHECKOUT}&role=travel_agent`, { platform });
  await seen('Create Account');
  await type('First Name', 'Isha');
  await type('Last Name', 'Rao');
  await type('Email Address', sampleAccounts.guest.email);
  await type('Password', 'Abcdef1!');
  await type('Company / Agency Name', 'Rao Travels');
  await press('Register Account');
  await seen('An account with this email address already exists.');

  await type('Email Address', 'Isha@mail.example');
  await press('Guest', 'tab');
  expect(screen.queryByLabelText('Company / Agency Name')).toBeNull();
  await press('Hotelier', 'tab');
  await ready('Register Account');
  fireEvent.press(button('Register Account'));
  fireEvent.press(button('Register Account'));
  await seen('Registration successful! Please check your email to verify.');
  expect(sent).toHaveLength(2);
  expect(sent[1]).toEqual([
    '/register',
    {
      firstName: 'Isha',
      lastName: 'Rao',
      email: 'isha@mail.example',
      password: 'Abcdef1!',
      role: 'hotelier',
      companyName: 'Rao Travels',
    },
  ]);
  expect(screen.getByText(/add your property/)).toBeVisible();
  expect(screen.getByText(/finish your booking/)).toBeVisible();

  fireEvent.press(screen.getByRole('link', { name: 'Enter It' }));
  await type('Verification Code or Link Token', platform.outbox.at(-1)?.code ?? '');
  await press('Verify Email');
  await seen('Email verified successfully! You can now log in.');
  act(() => router.back());
  await press('Go to Login');
  await seen(/to book this stay/);
});

test('who signs in before the email is verified gets to where its code is typed', async () => {
  const { platform } = watchedPlatform();
  await renderApp('/login', { platform });
  await signIn(sampleAccounts.unverifiedAgent.email);
  fireEvent.press(await seen('Enter Code'));
  await type('Verification Code or Link Token', platform.outbox.at(-1)?.code ?? '');
  await press('Verify Email');
  await press('Proceed to Login');
  await signIn(sampleAccounts.unverifiedAgent.email);
  await seen('Agent Workspace');
});

test.each([
  ['', 'Forgot Password?', /^\/$/],
  [WITH_CHECKOUT, /to book this stay/, /booking\?hotelId/],
])('a forgotten password is replaced on the way to "%s"', async (checkout, before, after) => {
  const { platform, sent } = watchedPlatform();
  await renderApp(`/login${checkout}`, { platform });
  await signIn(sampleAccounts.guest.email, 'Monsoon@2025');
  await seen(/^Wrong login details/);
  fireEvent.press(await seen('Forgot Password?'));
  fireEvent.press(await seen('Send Reset Link'));
  await seen('Please enter a valid email address.');
  await type('Email Address', ' Ananya.Iyer@Mail.Example ');
  await press('Send Reset Link');
  fireEvent.press(await seen('Enter Reset Token'));
  expect(sent.at(-1)).toEqual(['/forgot-password', { email: sampleAccounts.guest.email }]);

  await seen(/^Enter the reset token/);
  await type('Reset Token', ` ${platform.outbox.at(-1)?.token} `);
  await type('New Password', 'Monsoon@2027');
  await type('Confirm New Password', 'Monsoon@2028');
  await press('Update Password');
  await seen('Passwords do not match.');
  await type('Confirm New Password', 'Monsoon@2027');
  platform.fault({ path: '/auth/reset-password', lose: 'request' });
  await press('Update Password');
  await seen(/^Failed to reset password.*may already be in force/);
  await press('Update Password');
  fireEvent.press(await seen('Proceed to Login'));
  await seen(before);
  expect(screen.queryByText(/^Wrong login details/)).toBeNull();
  expect(router.canGoBack()).toBe(false);
  await signIn(sampleAccounts.guest.email, 'Monsoon@2027');
  await waitFor(() => expect(address()).toMatch(after));
  expect(router.canGoBack()).toBe(false);
});

test('an email address is verified with the code or with the token', async () => {
  const { platform, sent } = watchedPlatform();
  await renderApp(`/verify-email${WITH_CHECKOUT}`, { platform });
  await seen(/^Enter the verification code/);
  await press('Verify Email');
  await seen('Please enter your verification token or OTP.');
  await type('Verification Code or Link Token', '1234567');
  await press('Verify Email');
  await seen('This code or token is wrong or has expired.');
  const { code } = platform.world.codes.issue(sampleAccounts.guest.id, 'email_verification');
  await type('Verification Code or Link Token', ` ${code} `);
  await press('Verify Email');
  await seen('Email verified successfully! You can now log in.');
  expect(sent).toEqual([
    ['/verify-email', { token: '1234567' }],
    ['/verify-email-otp', { code }],
  ]);
  await press('Proceed to Login');
  await seen(/to book this stay/);
});

test('the account links show what the user can do, and ask nothing for a visitor', async () => {
  const platform = startPlatform();
  const answer = jest.spyOn(platform, 'fetch');
  await renderApp('/login', { platform });
  await seen('Privacy Policy');
  expect(screen.queryByText('My account')).toBeNull();
  expect(screen.queryByText('Delete my account')).toBeNull();
  expect(answer).not.toHaveBeenCalled();

  screen.unmount();
  await renderApp('/login', { platform, as: 'guest' });
  await seen(/^Notifications \(\d+\)$/);
  expect(screen.getByLabelText(/^Notifications, \d+ unread$/)).toBeVisible();
  expect(screen.getByText('Delete my account')).toBeVisible();

  screen.unmount();
  await renderApp('/login', { platform, as: 'admin' });
  await seen('My account');
  expect(screen.getByLabelText('Notifications')).toBeVisible();
  expect(screen.queryByText('Delete my account')).toBeNull();
});
