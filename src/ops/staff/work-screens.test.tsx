import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { answer, press } from '@/core/testing/user';
import { sampleAccounts } from '../../../platform/accounts/sample-accounts';
import { sampleId } from '../../../platform/sample-id';
import { addTask } from '../../../platform/staff/tasks';
import type { TimeOffRequest } from '../core/records/attendance';
import type { MyTasks, OpsTask } from '../core/records/task';

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;

let platform: ReturnType<typeof startPlatform>;
beforeEach(() => {
  platform = startPlatform();
});

async function ask<Reply>(who: string, line: string, body?: object): Promise<Reply> {
  const [method, path] = line.split(' ');
  return (await platform.act(who, `${method} ${HAVELI}${path}`, body)).data;
}

async function openApp(path: string, as: keyof typeof sampleAccounts) {
  await renderApp('/(ops)', { as, platform });
  await seen(/^(Choose property|Business date \d.*)$/);
  if (screen.queryByText('Choose property')) await press('Open Rathore Haveli');
  await seen(/^Business date \d/);
  act(() => router.push(path as never));
}

describe('the tasks board', () => {
  /** The button of the sheet: the alert about a guest's request, which lies over the screen, has the same one. */
  async function assign() {
    const button = () => screen.getAllByRole('button', { name: 'Assign' })[0] ?? screen.root;
    await waitFor(() => expect(button()).toBeEnabled());
    await act(async () => void fireEvent.press(button()));
  }

  test('each card keeps its own failure, and a lost reply is no failure once the task is done', async () => {
    await openApp('/(ops)/tasks', 'housekeeper');
    platform.fault({ method: 'POST', path: '*/start', status: 500, times: 9 });
    await press('Start, Room 104 · Clean for a late arrival');
    const failure = await screen.findByRole('alert');
    platform.clearFaults();

    platform.fault({ method: 'POST', path: '*/complete', lose: 'reply' });
    await press('Done, Room 114 · Clean after check-out');
    fireEvent.changeText(
      await screen.findByLabelText('Notes, Room 114 · Clean after check-out'),
      ' Minibar ',
    );
    await press('Mark done, Room 114 · Clean after check-out');
    await seen(/Saved · Room 114 · Clean after check-out: done/);
    expect(failure).toBeVisible();

    const { done } = await ask<MyTasks>('housekeeper', 'GET /me/tasks');
    expect(done[0]).toMatchObject({ roomNumber: '114', status: 'done', completionNotes: 'Minibar' });
  });

  test('a task that somebody else has finished leaves, and the refusal stays in sight', async () => {
    await openApp('/(ops)/tasks', 'housekeeper');
    await screen.findByLabelText('Done, Room 114 · Clean after check-out');
    await ask('manager', `POST /tasks/${sampleId('task', 2)}/complete`, {});
    await press('Done, Room 114 · Clean after check-out');
    await press('Mark done, Room 114 · Clean after check-out');
    await seen('This task is done already.');
    await waitFor(() =>
      expect(screen.queryByLabelText('Mark done, Room 114 · Clean after check-out')).not.toBeOnTheScreen(),
    );
    expect(screen.getByText('This task is done already.')).toBeVisible();
  });

  test('a finished task is not told as failed when its reply and the reading after it are lost', async () => {
    await openApp('/(ops)/tasks', 'housekeeper');
    await press('Done, Room 114 · Clean after check-out');
    platform.fault({ method: 'POST', path: '*/complete', lose: 'reply' });
    platform.fault({ method: 'GET', path: '*/tasks', status: 503, times: 3 });
    await press('Mark done, Room 114 · Clean after check-out');
    await seen(/may have been done/);
    await press('Mark done, Room 114 · Clean after check-out');
    await seen(/Saved · Room 114 · Clean after check-out: done/);
    expect(screen.queryByText('This task is done already.')).toBeNull();
  });

  test('a finished task is found again beside months of verified ones', async () => {
    for (let count = 0; count < 100; count += 1) {
      addTask(platform.world, {
        hotelId: sampleId('hotel', 2),
        title: 'Clean',
        type: 'housekeeping',
        source: 'staff',
        status: 'verified',
        priority: 'urgent',
      });
    }
    await openApp('/(ops)/tasks', 'housekeeper');
    platform.fault({ method: 'POST', path: '*/complete', lose: 'reply' });
    await press('Done, Room 114 · Clean after check-out');
    await press('Mark done, Room 114 · Clean after check-out');
    await seen(/Saved · Room 114 · Clean after check-out: done/);
  });

  test('a task is not taken from whoever has been given it meanwhile', async () => {
    const { data } = await ask<{ data: OpsTask[] }>('manager', 'GET /tasks?status=open');
    const task = data.find(({ roomNumber }) => roomNumber === '104');
    const giveTo = (who: 'manager' | 'housekeeper') =>
      ask('manager', `POST /tasks/${task?.id}/assign`, { assignedToUserId: sampleAccounts[who].id });
    await giveTo('manager');
    await openApp('/(ops)/tasks', 'manager');
    await press('Reassign, Room 104 · Clean for a late arrival');
    fireEvent.press(await screen.findByRole('radio', { name: 'Mohan Lal · Maintenance' }));
    // It leaves the list of the manager's own tasks.
    await giveTo('housekeeper');
    await assign();
    await screen.findAllByText(/has been given this task meanwhile\.$/);
    await assign();
    await seen(/Room 104 · Clean for a late arrival: given to Mohan/);
  });

  test('a manager verifies, and gives a task to somebody once the staff have loaded', async () => {
    await openApp('/(ops)/tasks', 'manager');
    await press('Done (to verify)', 'tab');
    await press('Verify, Room 202 · Bedside lamp flickers');
    expect(await answer('Verify task?', 'Verify')).toBe('Room 202 passed inspection.');
    await seen(/Saved · Room 202 · Bedside lamp flickers: verified/);

    await press('All open', 'tab');
    platform.fault({ path: '*/tasks/assignees', status: 500, times: 9 });
    await press('Reassign, Room 104 · Clean for a late arrival');
    await seen('Could not load the staff');
    expect(screen.queryByText('No other active staff')).toBeNull();
    platform.clearFaults();
    await press('Retry');
    fireEvent.press(await screen.findByRole('radio', { name: 'Mohan Lal · Maintenance' }));
    await assign();
    await seen(/Room 104 · Clean for a late arrival: given to Mohan/);
    const { data } = await ask<{ data: OpsTask[] }>('manager', 'GET /tasks?status=open');
    expect(data.find(({ roomNumber }) => roomNumber === '104')?.assignedToName).toBe('Mohan Lal');
  });
});

describe('my work', () => {
  test('a profile that did not load is no owner', async () => {
    platform.fault({ path: '*/me/profile', status: 500, times: 9 });
    await openApp('/(ops)/my-work', 'housekeeper');
    await seen('Could not load your profile');
    expect(screen.queryByText('Owner view')).toBeNull();
    platform.clearFaults();
    await press('Retry');
    await screen.findByRole('tab', { name: 'Rest & leave' });
  });

  test('leave whose reply is lost is requested once, and can be withdrawn', async () => {
    await openApp('/(ops)/my-work', 'cook');
    const before = await ask<TimeOffRequest[]>('cook', 'GET /me/time-off');
    await press('Rest & leave', 'tab');
    await seen(before[0]?.reason ?? 'No requests yet');
    await press('Request');
    await press('Send request');
    await screen.findByRole('alert', { name: 'Add a short reason.' });
    fireEvent.changeText(screen.getByLabelText('Reason'), 'Family visit');
    await seen('Total: 2h 00m');
    platform.fault({ method: 'POST', path: '*/me/time-off', lose: 'reply' });
    await press('Send request');
    await answer('Request sent', 'OK');
    expect(screen.queryByText('Request rest time or leave')).toBeNull();
    const added = async () =>
      (await ask<TimeOffRequest[]>('cook', 'GET /me/time-off')).filter(
        ({ id }) => !before.some((known) => known.id === id),
      );
    expect(await added()).toMatchObject([{ reason: 'Family visit', status: 'pending' }]);

    await seen('Family visit');
    await press('Withdraw');
    await answer('Withdraw this request?', 'Withdraw');
    await waitFor(async () => expect(await added()).toMatchObject([{ status: 'cancelled' }]));
  });
});
