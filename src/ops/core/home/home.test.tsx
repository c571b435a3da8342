import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { queryClient } from '@/core/api/query-client';
import { lateAnswer } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { answer, button, press, ready } from '@/core/testing/user';
import type { SampleAccount } from '../../../../platform/accounts/sample-accounts';
import { sampleAccounts } from '../../../../platform/accounts/sample-accounts';
import { sampleId } from '../../../../platform/sample-id';
import { attendanceRecords, shiftsOf } from '../../../../platform/staff/attendance';

const haveli = sampleId('hotel', 2);
const TODAY = '/ops/properties/*/me/attendance/today';
const ATTENDANCE = '/ops/properties/*/me/attendance/*';

const reread = () => act(() => queryClient.invalidateQueries({ queryKey: ['ops'] }));

test.each<[SampleAccount, (string | RegExp)[]]>([
  ['smallHotelier', [/^Arrivals: \d+/, 'Last 7 days', 'Modules']],
  ['staff', [/^Arrivals: \d+/, /^To check in \(\d+\)$/, /^Due out \(\d+\)$/, 'More']],
  ['housekeeper', [/^Dirty: \d+, To clean$/, /^My tasks \(\d+\)$/, 'More']],
  ['cook', ['Courtyard Restaurant', /^Late: \d+$/, 'More']],
  ['buyer', ['Your work']],
])('the dashboard of %s', async (as, texts) => {
  await renderApp('/(ops)', { as });
  for (const text of texts) {
    await waitFor(() =>
      expect(screen.queryAllByText(text).concat(screen.queryAllByLabelText(text))).not.toEqual([]),
    );
  }
  expect(screen.queryByText(/^Could not load/)).toBeNull();
});

test('figures stay while they, or the user’s rights, can’t be read again', async () => {
  const { platform } = await renderApp('/(ops)', { as: 'staff' });
  await seen(/^To check in \(/);
  platform.fault({ path: '/ops/properties/*/front-desk/arrivals', status: 500 });
  await reread();
  await seen('Could not load “To check in”');
  expect(screen.getByText(/^To check in \(/)).toBeVisible();

  platform.fault({ path: '/ops/properties/*/context', status: 500, times: 3 });
  await reread();
  await seen('Could not load your property');
  expect(screen.getByText(/^To check in \(/)).toBeVisible();
  await press('Try again');
  await waitFor(() => expect(screen.queryByText('Could not load your property')).not.toBeOnTheScreen());

  // The last one stands beside who is due out.
  await press('See all ›');
  await waitFor(() => expect(button(/^Departures/, 'tab')).toBeSelected());
});

test('a day at work, with replies that come late or never', async () => {
  const { platform } = await renderApp('/(ops)', { as: 'staff' });
  await seen('Not marked');
  const shift = () => {
    const [latest] = shiftsOf(platform.world, haveli, sampleAccounts.staff.id);
    return latest;
  };

  // A reading that began before the press brings the old day after it.
  const oldDay = lateAnswer(platform, { path: TODAY });
  void queryClient.invalidateQueries({ queryKey: ['ops'] });
  await press('Mark present');
  await ready('Check out');
  await oldDay.comes();
  expect(screen.queryByRole('button', { name: 'Mark present' })).toBeNull();

  await ready('Start break');
  fireEvent.changeText(screen.getByLabelText('Break reason'), ' Lunch ');
  platform.fault({ method: 'POST', path: ATTENDANCE, status: 409, message: 'Ask the desk first.' });
  await press('Start break');
  await seen('Not saved. Ask the desk first.');
  expect(screen.getByLabelText('Break reason').props.value).toBe(' Lunch ');
  await press('Start break');
  await seen(/^On break \(Lunch\) since/);
  await press('End break');
  await ready('Start break');
  expect(screen.getByLabelText('Break reason').props.value).toBe('');

  // The reply is lost, the checkout is not.
  platform.fault({ method: 'POST', path: ATTENDANCE, lose: 'reply' });
  await press('Check out');
  expect(shift()?.checkOutAt).toBeNull();
  await answer('Check out?', 'Check out');
  await seen('Checked out');
  expect(screen.queryByRole('alert', { name: /Network/ })).toBeNull();
  expect(shift()?.breaks).toHaveLength(1);
});

test('who was marked present on another phone is told of no failure', async () => {
  const { platform } = await renderApp('/(ops)', { as: 'staff' });
  await seen('Not marked');
  await platform.act('staff', `POST /ops/properties/${haveli}/me/attendance/check-in`, {});
  await press('Mark present');
  await ready('Check out');
  await waitFor(() => expect(screen.queryByText(/Not saved/)).not.toBeOnTheScreen());
});

test('a shift belongs to the property at which it was started, also when another is opened meanwhile', async () => {
  const { platform } = await renderApp('/(ops)', { as: 'accountant' });
  await seen('Choose property');
  await press('Open Rathore Haveli');
  await seen('Not marked');
  const before = attendanceRecords(platform.world).shifts.length;

  const shift = lateAnswer(platform, { method: 'POST', path: ATTENDANCE });
  await press('Mark present');
  await press('Switch');
  await seen('Open now');
  await press('Open Dune & Lantern Camp');
  await seen('Not marked');
  await shift.comes();
  expect(attendanceRecords(platform.world).shifts).toHaveLength(before + 1);
  expect(attendanceRecords(platform.world).shifts.at(-1)?.hotelId).toBe(haveli);
  expect(screen.getByRole('button', { name: 'Mark present' })).toBeVisible();
});

test('the audit log opens from the home and goes through its pages', async () => {
  const { platform } = await renderApp('/(ops)', { as: 'accountant' });
  await seen('Choose property');
  await press('Open Rathore Haveli');
  await seen('Audit log');
  await press('Audit log');
  const pages = await seen(/^Page 1 of \d+$/);
  expect(screen.getByRole('button', { name: '‹ Previous' })).toBeDisabled();
  await press('Next ›');
  await waitFor(() => expect(pages).toHaveTextContent(/^Page 2 of/));
  await waitFor(() => expect(screen.queryByText('Loading…')).not.toBeOnTheScreen());

  // A page that was read already is there at once, whatever the network does.
  platform.fault({ path: '/ops/properties/*/audit-logs', lose: 'request', times: 9 });
  await press('‹ Previous');
  expect(screen.queryByText('Loading…')).toBeNull();
  expect(pages).toHaveTextContent(/^Page 1 of/);
});
