import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';

const alert = jest.spyOn(Alert, 'alert').mockImplementation();
beforeEach(() => alert.mockClear());

const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

/** Waits for an alert, answers it, and gives its message. */
async function answer(title: string, choice = 'OK') {
  await waitFor(() => expect(alert.mock.lastCall?.[0]).toBe(title));
  const [, message, buttons] = alert.mock.lastCall ?? [];
  alert.mockClear();
  await act(async () => buttons?.find(({ text }) => text === choice)?.onPress?.());
  return message;
}
const gone = (text: string) => waitFor(() => expect(screen.queryByText(text)).not.toBeOnTheScreen());

/** Buttons that have just changed take no presses for a moment. */
const rested = (name: string) => waitFor(() => expect(screen.getByRole('button', { name })).toBeEnabled());

test('an approval whose reply is lost counts, and the dashboard knows of it', async () => {
  const platform = startPlatform();
  await renderApp('/', { as: 'admin', platform });
  await seen('Rathore Lake Lodge');
  expect(screen.getByLabelText(/^Razedo Managed.* 1 pending$/)).toBeVisible();
  press(/Rathore Lake Lodge/);
  await seen('Super Admin Authority');
  await rested('✓ Approve & Publish Hotel');
  platform.fault({ path: '/hotels/*/approve', lose: 'reply' });
  press('✓ Approve & Publish Hotel');
  // The other decision has to wait.
  press('✕ Reject Hotel Application');
  expect(await answer('Approve Hotel', 'Approve')).toMatch(/^Approve "Rathore Lake Lodge"/);
  await answer('Approved');
  expect(await screen.findByRole('button', { name: '⏸ Suspend Hotel Operations' })).toBeVisible();
  press('Back');
  await seen('No hotels currently waiting for approval.');
  expect(screen.getByLabelText(/^Razedo Managed.* 0 pending$/)).toBeVisible();
});

test('without a connection nothing is said to be empty or missing', async () => {
  const platform = startPlatform();
  platform.fault({ path: '/reports/admin/dashboard', status: 400, times: 9 });
  platform.fault({ path: '/hotels', status: 400, times: 9 });
  await renderApp('/', { as: 'admin', platform });
  await seen('Could not load the figures');
  await seen('Could not load the hotels waiting for approval');
  expect(screen.queryByLabelText(/^Total Revenue/)).toBeNull();
  expect(screen.queryByText('No hotels currently waiting for approval.')).toBeNull();
});

test('that one search found nobody is not said of the next', async () => {
  const { platform } = await renderApp('/users', { as: 'admin' });
  await seen('Zubin Daruwala');
  type('Search users', 'nobody');
  await seen('No Users Found');
  platform.fault({ path: '/users', delay: 300 });
  type('Search users', 'ananya');
  expect(screen.queryByText('No Users Found')).toBeNull();
  await seen('Ananya Iyer');
});

test('somebody is found by name and suspended; the own account can’t be', async () => {
  const { platform } = await renderApp('/users', { as: 'admin' });
  await seen('Zubin Daruwala');
  type('Search users', ' ananya ');
  await gone('Zubin Daruwala');
  press(/Ananya Iyer/);
  await seen('Account Status Authority');
  await rested('Suspend User Access');
  press('Suspend User Access');
  expect(await answer('Change User Status', 'Confirm')).toMatch(/to suspended\?$/);
  expect(await answer('Status Updated')).toBe('User status changed to suspended.');
  const { data } = await platform.act('admin', 'GET /users?search=ananya');
  expect(data.data[0].status).toBe('suspended');
  press('Back');
  await waitFor(() =>
    expect(within(screen.getByRole('button', { name: /Ananya/ })).getByText('suspended')).toBeVisible(),
  );

  type('Search users', 'meera');
  fireEvent.press(await screen.findByRole('button', { name: /Meera/ }));
  await seen('Account Status Authority');
  await rested('Suspend User Access');
  press('Suspend User Access');
  await answer('Change User Status', 'Confirm');
  await seen('You can’t change the status of your own account.');
});

test('a review is approved, featured and deleted', async () => {
  await renderApp('/reviews', { as: 'admin' });
  await seen('Ananya Iyer');
  expect(screen.getByLabelText('Pending: 3')).toBeVisible();
  for (const step of ['Approve', 'Feature', 'Unfeature']) {
    await rested(`${step} review by Ananya Iyer`);
    press(`${step} review by Ananya Iyer`);
  }
  await rested('Feature review by Ananya Iyer');
  expect(screen.getByLabelText('Pending: 2')).toBeVisible();
  press('Delete review by Ananya Iyer');
  await answer('Delete Ananya Iyer’s review?', 'Delete');
  await gone('Ananya Iyer');
});

test('a review whose reply is lost goes on the website once, and a closed sheet keeps what was typed', async () => {
  const { platform } = await renderApp('/reviews', { as: 'admin' });
  await seen('Ananya Iyer');
  press('+ Add');
  press('Publish review');
  await seen('Enter the reviewer’s name.');
  type('Reviewer name', 'Lata Rao');
  type('Review text', 'Quiet rooms.');
  fireEvent.press(screen.getByRole('radio', { name: '4 stars' }));
  press('Close');
  await gone('Add a review');
  press('+ Add');
  expect(screen.queryByText('Enter the reviewer’s name.')).toBeNull();
  expect(screen.getByLabelText('Reviewer name').props.value).toBe('Lata Rao');

  platform.fault({ method: 'POST', path: '/reviews/admin', lose: 'reply' });
  press('Publish review');
  await gone('Add a review');
  await seen('Lata Rao');
  const { data } = await platform.act('admin', 'GET /reviews/admin/all');
  expect(data.filter(({ name }: { name: string }) => name === 'Lata Rao')).toMatchObject([
    { rating: 4, isFeatured: true },
  ]);
  press('+ Add');
  expect(screen.getByLabelText('Reviewer name').props.value).toBe('');

  // The one that is there already proves nothing.
  type('Reviewer name', 'Lata Rao');
  type('Review text', 'Quiet rooms.');
  platform.fault({ method: 'POST', path: '/reviews/admin', lose: 'request' });
  press('Publish review');
  await seen(/may have been done all the same/);
});
