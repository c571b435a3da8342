/*
 * Renders the app as an administrator and works through the approval, user and review screens by
 * what they show. Each test renders anew on a platform of its own, either started beforehand and
 * passed in or taken from what renderApp returns. Faults set on that platform make matching
 * requests fail, wait, or lose their request or reply. Where the screen alone is not proof enough,
 * a test asks the platform itself through act.
 */
import { fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { answer, button, press, ready, type } from '@/core/testing/user';

/**
 * A text that never appeared passes at once, so this proves something only after the text has been
 * seen.
 */
const gone = (text: string) => waitFor(() => expect(screen.queryByText(text)).not.toBeOnTheScreen());

test('an approval whose reply is lost counts, and the dashboard knows of it', async () => {
  const platform = startPlatform();
  await renderApp('/', { as: 'admin', platform });
  await seen('Rathore Lake Lodge');
  await screen.findByLabelText(/^Razedo Managed.* 1 pending$/);
  await press(/Rathore Lake Lodge/);
  await seen('Super Admin Authority');
  await ready('✓ Approve & Publish Hotel');
  // Set only when the page is ready, so the approval takes effect on the platform while the app
  // gets no answer to it.
  platform.fault({ path: '/hotels/*/approve', lose: 'reply' });
  await press('✓ Approve & Publish Hotel');
  // The other decision has to wait.
  fireEvent.press(button('✕ Reject Hotel Application'));
  expect(await answer('Approve Hotel', 'Approve')).toMatch(/^Approve "Rathore Lake Lodge"/);
  await answer('Approved');
  expect(await screen.findByRole('button', { name: '⏸ Suspend Hotel Operations' })).toBeVisible();
  await press('Back');
  // The hotel has left the waiting list and the count falls from 1 to 0, although no reply ever
  // confirmed the approval.
  await seen('No hotels currently waiting for approval.');
  await screen.findByLabelText(/^Razedo Managed.* 0 pending$/);
});

test('without a connection nothing is said to be empty or missing', async () => {
  const platform = startPlatform();
  // Both faults have to be in place before the app renders, as the dashboard loads on opening.
  // Nine refusals leave room for repeated requests.
  platform.fault({ path: '/reports/admin/dashboard', status: 400, times: 9 });
  platform.fault({ path: '/hotels', status: 400, times: 9 });
  await renderApp('/', { as: 'admin', platform });
  await seen('Could not load the figures');
  await seen('Could not load the hotels waiting for approval');
  // Checked only after both error texts have appeared; before that the figures would be absent
  // simply because nothing had loaded.
  expect(screen.queryByLabelText(/^Total Revenue/)).toBeNull();
  expect(screen.queryByText('No hotels currently waiting for approval.')).toBeNull();
});

test('that one search found nobody is not said of the next', async () => {
  const { platform } = await renderApp('/users', { as: 'admin' });
  await seen('Zubin Daruwala');
  await type('Search users', 'nobody');
  await seen('No Users Found');
  // The delay keeps the second search unanswered while the next check runs, which is when the old
  // result could wrongly remain on screen.
  platform.fault({ path: '/users', delay: 300 });
  await type('Search users', 'ananya');
  expect(screen.queryByText('No Users Found')).toBeNull();
  await seen('Ananya Iyer');
});

test('somebody is found by name and suspended; the own account can’t be', async () => {
  const { platform } = await renderApp('/users', { as: 'admin' });
  await seen('Zubin Daruwala');
  // The blanks around the name must not keep the search from finding her.
  await type('Search users', ' ananya ');
  await gone('Zubin Daruwala');
  await press(/Ananya Iyer/);
  await seen('Account Status Authority');
  await press('Suspend User Access');
  expect(await answer('Change User Status', 'Confirm')).toMatch(/to suspended\?$/);
  expect(await answer('Status Updated')).toBe('User status changed to suspended.');
  // Read from the platform, so the suspension is known to be stored and not just displayed.
  const { data } = await platform.act('admin', 'GET /users?search=ananya');
  expect(data.data[0].status).toBe('suspended');
  await press('Back');
  await waitFor(() =>
    expect(within(screen.getByRole('button', { name: /Ananya/ })).getByText('suspended')).toBeVisible(),
  );

  // Meera is the account signed in here, as the refusal below shows. The question is still asked
  // and confirmed first; the refusal comes after it.
  await type('Search users', 'meera');
  fireEvent.press(await screen.findByRole('button', { name: /Meera/ }));
  await seen('Account Status Authority');
  await press('Suspend User Access');
  await answer('Change User Status', 'Confirm');
  await seen('You can’t change the status of your own account.');
});

test('a review is approved, featured and deleted', async () => {
  await renderApp('/reviews', { as: 'admin' });
  await seen('Ananya Iyer');
  expect(screen.getByLabelText('Pending: 3')).toBeVisible();
  // Approving takes the pending count from 3 to 2. Featuring and unfeaturing leave it there, so
  // the review ends up approved but not featured.
  for (const step of ['Approve', 'Feature', 'Unfeature']) {
    await press(`${step} review by Ananya Iyer`);
  }
  await ready('Feature review by Ananya Iyer');
  expect(screen.getByLabelText('Pending: 2')).toBeVisible();
  await press('Delete review by Ananya Iyer');
  expect(await answer('Delete Ananya Iyer’s review?', 'Delete')).toBe('This cannot be undone.');
  await gone('Ananya Iyer');
});

test('a review whose reply is lost goes on the website once, and a closed sheet keeps what was typed', async () => {
  const { platform } = await renderApp('/reviews', { as: 'admin' });
  await seen('Ananya Iyer');
  await press('+ Add');
  // Publishing the empty form brings up the message that must be gone when the sheet is opened
  // again, while the typed name must still be there.
  await press('Publish review');
  await seen('Enter the reviewer’s name.');
  await type('Reviewer name', 'Lata Rao');
  await type('Review text', 'Quiet rooms.');
  fireEvent.press(screen.getByRole('radio', { name: '4 stars' }));
  await press('Close');
  await gone('Add a review');
  await press('+ Add');
  expect(screen.queryByText('Enter the reviewer’s name.')).toBeNull();
  expect(screen.getByLabelText('Reviewer name').props.value).toBe('Lata Rao');

  platform.fault({ method: 'POST', path: '/reviews/admin', lose: 'reply' });
  await press('Publish review');
  await gone('Add a review');
  await seen('Lata Rao');
  const { data } = await platform.act('admin', 'GET /reviews/admin/all');
  // Matching against a list of one also checks the length, so a review sent twice would fail here.
  expect(data.filter(({ name }: { name: string }) => name === 'Lata Rao')).toMatchObject([
    { rating: 4, isFeatured: true },
  ]);
  // After a successful publication the sheet starts empty, unlike after a mere Close.
  await press('+ Add');
  expect(screen.getByLabelText('Reviewer name').props.value).toBe('');

  // The one that is there already proves nothing.
  await type('Reviewer name', 'Lata Rao');
  await type('Review text', 'Quiet rooms.');
  // This time the platform never receives the request. A review with the same name and text exists
  // from before, so finding it must not count as success.
  platform.fault({ method: 'POST', path: '/reviews/admin', lose: 'request' });
  await press('Publish review');
  await seen(/may have been done all the same/);
});
