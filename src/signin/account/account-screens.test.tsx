/*
 * Drives the account screens in the rendered app against a simulated platform, from typed text and
 * pressed buttons to the requests that result. Most tests wrap the platform in watchedPlatform,
 * whose changes list keeps the writing requests in order, so a double press or a cancelled
 * question can be checked there. Faults are set before the step that should meet them and refuse a
 * request, or lose it or its reply. The spy on router.replace and the memory store are shared by
 * the tests, so the hooks reset them.
 */
import { router } from 'expo-router';
import { act, fireEvent, screen, waitFor, within } from 'expo-router/testing-library';
import { memoryStore } from '@/core/testing/memory-secure-store';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { alert, answer, button, press, ready, type } from '@/core/testing/user';
import { SAMPLE_PASSWORD, sampleAccounts } from '../../../platform/accounts/sample-accounts';

const replace = jest.spyOn(router, 'replace');

beforeEach(() => {
  replace.mockClear();
});
// The last test makes the store fail and does not turn it back itself; done here, it also happens
// when a test breaks off.
afterEach(() => {
  memoryStore.failing = false;
});

/** A platform that also tells which changes it was asked for. */
function watchedPlatform() {
  const platform = startPlatform();
  const changes: string[] = [];
  const answer = platform.fetch;
  platform.fetch = async (request) => {
    const { pathname } = new URL(request.url);
    // Reads are left out, and so are the requests for signing in and out, refreshing and push, so
    // that the list holds just the changes a test is about.
    if (request.method !== 'GET' && !/login|logout|refresh|push/.test(pathname)) {
      // The body is read from a clone, because it can be read only once and the wrapped handler
      // still gets the request.
      changes.push(
        `${request.method} ${pathname.replace('/api/v1', '')} ${await request.clone().text()}`.trim(),
      );
    }
    return answer(request);
  };
  return { platform, changes };
}

const alerts = () => alert.mock.calls.map(([title]) => title);

test('the profile saves once what was changed, and asks before a new phone number', async () => {
  const { platform, changes } = watchedPlatform();
  await renderApp('/account/profile', { as: 'agent', platform });
  await seen('Travel agent');
  expect(screen.getByLabelText('Agency name').props.value).toBe('Sahyadri Travels');

  // Only spaces differ from the stored name, and they are trimmed away, so nothing is left to
  // save.
  await type('First name', ' Farah ');
  await press('Save profile');
  await seen('Nothing to save.');

  await type('First name', 'Farida');
  await ready('Save profile');
  // Two presses without waiting in between; the single PUT expected below shows that the second
  // one is ignored.
  fireEvent.press(button('Save profile'));
  fireEvent.press(button('Save profile'));
  await waitFor(() => expect(alerts()).toEqual(['Saved']));
  const path = `PUT /users/${sampleAccounts.agent.id}`;
  expect(changes).toEqual([`${path} {"firstName":"Farida"}`]);

  await waitFor(() => expect(screen.getByLabelText('Mobile number')).toHaveProp('editable', true));
  await type('Mobile number', '');
  await press('Save profile');
  await answer('Change phone number?', 'Cancel');
  expect(changes).toHaveLength(1);
  alert.mockClear();
  platform.fault({ method: 'PUT', status: 409, message: 'This number is taken.' });
  await type('Mobile number', '+91 98200 00000');
  await press('Save profile');
  await answer('Change phone number?', 'Save');
  await seen('This number is taken.');
  // The refused number must stay in the field, so that it can be corrected instead of typed again.
  expect(screen.getByLabelText('Mobile number').props.value).toBe('+91 98200 00000');
});

test('what has been saved may be left, however it was typed, and is shown though it cannot be read again', async () => {
  const { platform } = watchedPlatform();
  await renderApp('/', { as: 'guest', platform });
  const account = await seen('My account');
  // Pressed twice, yet a single step back at the end has to reach the home screen, so only one
  // account screen may have been opened.
  fireEvent.press(account);
  fireEvent.press(account);
  await seen('Devices & sessions');
  await type('First name', 'Anu ');
  await press('Save profile');
  await waitFor(() => expect(alerts()).toEqual(['Saved']));

  const twoStep = screen.getByLabelText('Two-step verification');
  // With the requests to /auth/me lost, the new state cannot be read again, and the switch still
  // has to show it.
  platform.fault({ path: '/auth/me', lose: 'request', times: 9 });
  fireEvent(twoStep, 'valueChange', true);
  await waitFor(() => expect(alerts()).toEqual(['Saved', 'Two-step verification']));
  await waitFor(() => expect(twoStep).toHaveProp('on', true));

  // Leaving must raise no further alert: the space typed after Anu is not an unsaved change once
  // the name has been saved.
  act(() => router.back());
  await seen('Find Your Sanctuary');
  expect(alerts()).toHaveLength(2);
});

test('two-step verification is only turned off after a warning', async () => {
  const { platform, changes } = watchedPlatform();
  await renderApp('/account/profile', { as: 'guest', platform });
  await seen('Two-step verification');
  const flip = (on: boolean) => fireEvent(screen.getByLabelText('Two-step verification'), 'valueChange', on);

  flip(true);
  await waitFor(() =>
    expect(alert).toHaveBeenCalledWith('Two-step verification', expect.stringMatching(/on\.$/), undefined),
  );
  flip(false);
  await answer('Turn off two-step verification?', 'Cancel');
  // Only the turning on was sent; the cancelled question left no request behind.
  expect(changes).toEqual(['PATCH /auth/toggle-otp {"enable":true}']);

  // Off, though nobody said so.
  alert.mockClear();
  platform.fault({ path: '/auth/toggle-otp', lose: 'reply' });
  flip(false);
  await answer('Turn off two-step verification?', 'Turn off');
  await waitFor(() => expect(alerts()).toContain('Two-step verification'));
});

test('a changed password leads once to the sign-in screen, and a refused one to its reason', async () => {
  const { platform, changes } = watchedPlatform();
  await renderApp('/account/profile', { as: 'guest', platform });
  await seen('My account');
  await type('New password', 'short');
  await press('Change password');
  await seen('Enter your current password.');
  await type('Current password', 'wrong');
  await type('New password', 'Monsoon@2027');
  await press('Change password');
  await seen('The new passwords do not match.');
  // Both complaints so far came up without a changing request being sent.
  expect(changes).toEqual([]);

  await type('Confirm new password', 'Monsoon@2027');
  await press('Change password');
  await seen('Your password is not correct.');
  await type('Current password', SAMPLE_PASSWORD);
  await press('Change password');
  await seen('Welcome to Talvor');
  expect(alerts()).toEqual(['Password changed']);
  // The whole list of calls is compared, so a second replace to the same screen would fail the
  // test.
  expect(replace.mock.calls).toEqual([['/(auth)/login']]);
});

test('devices can be signed out one by one, all others, and this one', async () => {
  const { platform, changes } = watchedPlatform();
  await renderApp('/account/profile', { as: 'guest', platform });
  await seen('My account');
  await press('Devices & sessions');
  await seen('3 active');
  expect(screen.getAllByText('This phone')).toHaveLength(1);

  // The platform signs the device out but its reply is lost. The list then shows 2 active, and no
  // failure may be reported.
  platform.fault({ method: 'DELETE', lose: 'reply' });
  await press('Sign out device: Pixel 8');
  await answer('Sign out Pixel 8?', 'Sign out');
  await seen('2 active');
  expect(alerts()).not.toContain('Could not sign out that device');
  await press('Sign out all other devices');
  await answer('Sign out all other devices?', 'Sign out others');
  await seen('1 active');
  // Three devices less the Pixel 8 leave two, and one of them is this phone, so one other is
  // signed out.
  expect(alert).toHaveBeenCalledWith('Done', 'Signed out 1 other device(s).', undefined);
  expect(screen.queryByText('Sign out all other devices')).toBeNull();
  // One request for the single device and one for all others: the lost reply did not lead to a
  // second try.
  expect(changes).toHaveLength(2);

  await press('Sign out');
  await answer('Sign out of this phone?', 'Sign out');
  await seen('Welcome to Talvor');
  expect(replace.mock.calls).toEqual([['/(auth)/login']]);
  expect(router.canGoBack()).toBe(false);
});

test('without a known session of its own, no device is taken for this one', async () => {
  await renderApp('/', { as: 'guest' });
  await seen('Sign Out');
  // Removed only once the app is running and signed in, so the session goes on without its own id
  // being known.
  memoryStore.items.delete('talvor_session_id');
  act(() => router.push('/account/sessions'));
  await seen('3 active');
  // All three devices get the plain button, since none can be recognised as this phone. Signing
  // out all others is not offered, as nothing tells which one to spare.
  expect(screen.getAllByText('Sign out device')).toHaveLength(3);
  expect(screen.queryByText('This phone')).toBeNull();
  expect(screen.queryByText('Sign out all other devices')).toBeNull();
});

/**
 * Message n is dated n January 2026, so the highest number is the newest. Message 1 has the type
 * otp, whose body must stay hidden.
 */
function addUnread(platform: ReturnType<typeof startPlatform>, count: number) {
  for (let day = 1; day <= count; day += 1) {
    platform.world.inboxes.add(sampleAccounts.hotelier.id, {
      id: platform.world.id(),
      subject: `Message ${day}`,
      body: `Text ${day}`,
      type: 'email',
      referenceType: day === 1 ? 'otp' : 'booking',
      metadata: { read: false },
      createdAt: new Date(Date.UTC(2026, 0, day)).toISOString(),
    });
  }
}

test('reading the last unread message of the last page leads to the page before', async () => {
  const { platform, changes } = watchedPlatform();
  // One more than a page holds: 21 unread messages fill a page of 20 and leave Message 1 alone on
  // the second.
  addUnread(platform, 21);
  await renderApp('/account/notifications', { as: 'hotelier', platform });
  await seen('21 unread');
  fireEvent.press(screen.getByRole('tab', { name: 'Unread' }));
  await seen('Page 1 of 2');
  await press('Next');
  await seen('Message 1');
  expect(screen.queryByText('Text 1')).toBeNull();

  fireEvent.press(button('Unread. Message 1'));
  // Found under its name without the Unread prefix, so the message is already shown as read.
  // Pressing it again must not send a second change, which the count of 1 below confirms.
  fireEvent.press(button('Message 1'));
  await seen('Message 2');
  await seen('20 unread');
  // With 20 unread left there is no second page any more, so the list has to go back to the first
  // instead of claiming to be empty.
  expect(screen.queryByText('No unread notifications')).toBeNull();
  expect(screen.queryByText(/^Page/)).toBeNull();
  expect(changes).toHaveLength(1);

  await press('Mark all read');
  await seen('All caught up');
  await seen('No unread notifications');
});

test('a message that could not be marked stays unread, and a page that fails can be tried again', async () => {
  const { platform } = watchedPlatform();
  addUnread(platform, 2);
  platform.fault({ path: '/notifications', status: 403 });
  await renderApp('/account/notifications', { as: 'hotelier', platform });
  await seen('Could not load notifications');
  await press('Retry');
  await seen('Message 2');

  // The marking does not reach the platform, so the card loses its Unread prefix at first and then
  // gets it back, without an alert.
  platform.fault({ method: 'PATCH', lose: 'request' });
  await press('Unread. Message 2');
  expect(within(await screen.findByRole('button', { name: 'Message 2' })).getByText('Booking')).toBeTruthy();
  await screen.findByRole('button', { name: 'Unread. Message 2' });
  expect(alerts()).toEqual([]);
});

test('a deletion whose reply is lost is told as one that may have been carried out', async () => {
  const { platform } = watchedPlatform();
  await renderApp('/account/delete', { as: 'newAgent', platform });
  await seen('Delete Account');
  await type('Password', SAMPLE_PASSWORD);
  platform.fault({ path: '/auth/account/delete', lose: 'reply' });
  await press('Delete my account');
  await answer('Delete account permanently?', 'Delete');
  await seen(/may already be deleted/);

  alert.mockClear();
  await press('Delete my account');
  await answer('Delete account permanently?', 'Delete');
  // The account is already gone, so the second try ends in a request to sign in again, which still
  // has to mention the possible deletion.
  await waitFor(() => expect(alerts()).toContain('Sign in again'));
  expect(alert.mock.lastCall?.[1]).toMatch(/may already be deleted/);
});

test('nothing that fails after the deletion makes it look undone', async () => {
  const { platform, changes } = watchedPlatform();
  await renderApp('/account/profile', { as: 'newAgent', platform });
  await seen('My account');
  await press('Delete my account');
  await seen('Delete Account');
  const pressDelete = () =>
    fireEvent.press(screen.getAllByText('Delete my account').slice(-1)[0] ?? screen.root);
  pressDelete();
  await seen('Please enter your password to confirm.');

  // A password is not trimmed, so the single space is sent as it is, while the blank reason is
  // left out of the request.
  await type('Password', ' ');
  await type('Reason (optional)', '  ');
  pressDelete();
  await answer('Delete account permanently?', 'Delete');
  await seen('Your password is not correct.');

  alert.mockClear();
  await type('Password', SAMPLE_PASSWORD);
  pressDelete();
  pressDelete();
  expect(alerts()).toHaveLength(1);
  platform.fault({ path: '/auth/logout', lose: 'request' });
  const accept = platform.fetch;
  platform.fetch = async (request) => {
    const reply = await accept(request);
    // The store starts to fail only after the deletion has been answered, and the logout request
    // is lost as well. The user must still be told of one success and end on the home screen.
    if (request.url.endsWith('/account/delete')) memoryStore.failing = true;
    return reply;
  };
  await answer('Delete account permanently?', 'Delete');
  await seen('Find Your Sanctuary');
  expect(alerts()).toEqual(['Delete account permanently?', 'Account deleted']);
  expect(screen.queryByText(/Could not delete/)).toBeNull();
  expect(router.canGoBack()).toBe(false);
  expect(changes).toEqual([
    'POST /auth/account/delete {"password":" "}',
    `POST /auth/account/delete {"password":"${SAMPLE_PASSWORD}"}`,
  ]);
});
