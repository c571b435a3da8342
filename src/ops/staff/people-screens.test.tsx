import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { router } from 'expo-router';
import { deletePickedCopy } from '@/core/device/delete-picked-copy';
import { openPhotoLibrary } from '@/core/device/photo-library';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { alert, answer, press, type } from '@/core/testing/user';
import { sampleAccounts } from '../../../platform/accounts/sample-accounts';
import { sampleId } from '../../../platform/sample-id';
import type { AttendanceShift, TimeOffRequest } from '../core/records/attendance';
import type { StaffMember } from '../core/records/staff';

jest.mock('@/core/device/photo-library', () => ({ openPhotoLibrary: jest.fn() }));
jest.mock('@/core/device/delete-picked-copy', () => ({ deletePickedCopy: jest.fn() }));

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;
const KAVITA = sampleId('member', 1);

let platform: ReturnType<typeof startPlatform>;
beforeEach(() => {
  platform = startPlatform();
});

async function ask<Reply>(who: string, line: string, body?: object): Promise<Reply> {
  const [method, path] = line.split(' ');
  return (await platform.act(who, `${method} ${HAVELI}${path}`, body)).data;
}
const memberNow = async (id = KAVITA) =>
  (await ask<StaffMember[]>('hotelier', 'GET /staff')).find(({ memberId }) => memberId === id);

/** Some work at several properties, and choose one first. */
async function openApp(path: string, as: keyof typeof sampleAccounts) {
  await renderApp('/(ops)', { as, platform });
  await seen(/^(Choose property|Business date \d.*)$/);
  if (screen.queryByText('Choose property')) await press('Open Rathore Haveli');
  await seen(/^Business date \d/);
  act(() => router.push(path as never));
}

describe('a member of staff', () => {
  const open = async (as: 'manager' | 'staff' | 'hotelier') => {
    await openApp(`/(ops)/staff/member?memberId=${KAVITA}`, as);
    await screen.findByLabelText('Job title (optional)');
  };

  test('a save keeps what the owner has taken away since the editor was opened', async () => {
    await open('manager');
    await ask('hotelier', `PATCH /staff/${KAVITA}`, {
      status: 'suspended',
      revokes: ['folio.post', 'guests.pii'],
    });
    await type('Job title (optional)', 'Night clerk');
    await press('Fine-tune');
    const post = screen.getByLabelText('Take orders (POS)');
    fireEvent.press(await waitFor(() => within(post).getByText('Remove')));
    await press('Save changes');
    await answer('Saved');
    expect(await memberNow()).toMatchObject({
      jobTitle: 'Night clerk',
      status: 'suspended',
      revokes: ['folio.post', 'guests.pii', 'fnb.pos'],
    });
  });

  test('a new Aadhaar number is known to be saved though the reply is lost', async () => {
    await open('manager');
    await type(/^Aadhaar/, '2341 2341 2346');
    platform.fault({ method: 'PATCH', path: '*/staff/*', lose: 'reply' });
    await press('Save changes');
    await answer('Saved');
    expect((await memberNow())?.aadhaarMasked).toMatch(/2346$/);
  });

  test('is suspended only after a question, and a save without a change sends nothing', async () => {
    await open('manager');
    await press('Save changes');
    await seen('Nothing has changed.');
    fireEvent(screen.getByLabelText('Active'), 'valueChange', false);
    await press('Save changes');
    await answer(/^Suspend Kavita .*\?$/, 'Cancel');
    expect((await memberNow())?.status).toBe('active');
    await press('Save changes');
    await answer(/^Suspend Kavita/, 'Suspend');
    await answer('Saved');
    expect((await memberNow())?.status).toBe('suspended');
  });

  test('is only shown to whoever may not change them', async () => {
    await open('staff');
    await seen('Changing staff needs the staff management permission.');
    expect(screen.queryByText('Sign-in & identity')).toBeNull();
    expect(screen.getByRole('radio', { name: 'Housekeeping' })).toBeDisabled();
    await press('Show');
    expect(screen.queryByText('Role default')).toBeNull();
    expect(screen.queryByText(/You can add a permission/)).toBeNull();
    expect(screen.queryByRole('button', { name: 'Save changes' })).toBeNull();
    expect(screen.getByText('Change my password')).toBeVisible();
  });

  test('is added once though the reply is lost', async () => {
    await openApp('/(ops)/staff/member', 'hotelier');
    await screen.findByLabelText('First name');
    await type('First name', 'Leela');
    await type('Last name', 'Bai');
    await type('Mobile number *', '98111 22333');
    await type('Initial password *', 'Haveli2027x');
    await type('Aadhaar number *', '2341 2341 2346x');
    platform.fault({ method: 'POST', path: '*/staff', lose: 'reply' });
    await press('Add staff member');
    await answer(/^Added: staff ID RH\S*, login ID “9811122333”$/);
    const added = (await ask<StaffMember[]>('hotelier', 'GET /staff')).filter(
      ({ firstName }) => firstName === 'Leela',
    );
    expect(added).toHaveLength(1);
  });

  test('gets a photo that is drawn at once and leaves no copy on the phone', async () => {
    const picture = (name: string) => [{ uri: `file:///cache/${name}.jpg`, mimeType: 'image/jpeg' }];
    const drawn = () => {
      const [{ uri }] = screen.getByLabelText('Photo of Kavita').props.source;
      return atob(uri.split(',')[1]);
    };
    await open('manager');
    if ((await memberNow())?.hasPhoto) {
      await press('Delete photo');
      await answer('Delete the photo?', 'Delete');
    }
    for (const [name, title] of [
      ['first', 'Add photo'],
      ['second', 'Change photo'],
    ] as const) {
      jest.mocked(openPhotoLibrary).mockResolvedValueOnce(picture(name));
      await press(title);
      await waitFor(() => expect(drawn()).toBe(`file:///cache/${name}.jpg`));
      expect(deletePickedCopy).toHaveBeenLastCalledWith(`file:///cache/${name}.jpg`);
    }
  });

  test('gets a temporary password; after a lost reply it may be in force already', async () => {
    await open('manager');
    await press('Reset password');
    await press('Reset');
    await seen('Use 10 to 72 characters.');
    await type('Temporary password', 'Haveli2027x');
    platform.fault({ path: '*/password', lose: 'reply' });
    await press('Reset');
    await seen(/may already be in force/);
    await press('Reset');
    expect(await answer('Password reset')).toMatch(/^Kavita is signed out everywhere/);
  });
});

describe('attendance', () => {
  /** That of the newest record. */
  const first = (name: string) => screen.getAllByRole('button', { name })[0] ?? screen.root;
  async function pressFirst(name: string) {
    await waitFor(() => expect(first(name)).toBeEnabled());
    fireEvent.press(first(name));
  }

  const open = async (as: 'manager' | 'hotelier' | 'accountant', tab: string) => {
    await openApp('/(ops)/attendance', as);
    await screen.findByRole('tab', { name: tab });
    fireEvent.press(screen.getByRole('tab', { name: tab }));
  };

  test('quick taps approve one request, also when the reply is lost', async () => {
    await open('hotelier', 'Requests');
    const pending = await ask<TimeOffRequest[]>('hotelier', 'GET /time-off?status=pending');
    await waitFor(() => expect(first('Approve')).toBeEnabled());
    platform.fault({ path: '*/approve', lose: 'reply' });
    fireEvent.press(first('Approve'));
    fireEvent.press(first('Approve'));
    await waitFor(() => expect(screen.getAllByText('Approve').length).toBe(pending.length - 1));
    fireEvent.press(first('Approve'));
    await waitFor(() => expect(first('Approve')).toBeEnabled());
    const left = await ask<TimeOffRequest[]>('hotelier', 'GET /time-off?status=pending');
    expect(left).toHaveLength(pending.length - 1);
    expect(alert).not.toHaveBeenCalled();

    await pressFirst('Decline');
    await type('Reason', 'Two groups arrive');
    await press('Decline');
    await waitFor(() => expect(screen.getAllByText('Approve').length).toBe(pending.length - 2));
    const all = await ask<TimeOffRequest[]>('hotelier', 'GET /time-off');
    expect(all.filter(({ decisionNote }) => decisionNote === 'Two groups arrive')).toHaveLength(1);
  });

  test('the sheet of one request stays when the answer to another arrives', async () => {
    await open('hotelier', 'Requests');
    await waitFor(() => first('Approve'));
    const last = screen.getAllByRole('button', { name: 'Approve' }).length - 1;
    platform.fault({ path: '*/approve', delay: 1500 });
    await waitFor(() => expect(first('Approve')).toBeEnabled());
    await pressFirst('Approve');
    // That of the last request: the alert about a guest's order, which lies over the screen, has the same one.
    fireEvent.press(screen.getAllByRole('button', { name: 'Decline' })[last] as never);
    await type('Reason', 'Two groups');
    await waitFor(() => expect(screen.queryByText('“Family holiday”')).not.toBeOnTheScreen());
    expect(screen.getByLabelText('Reason')).toHaveProp('value', 'Two groups');
  });

  test('a forgotten check-out is found on the board and corrected with a reason', async () => {
    await openApp('/(ops)/attendance', 'manager');
    await seen('Missed checkout');
    await press(/^Anjali .* shift log$/);
    await seen(/^Shift log · Anjali/);
    await pressFirst('Correct');
    await screen.findByLabelText('Check-out time');
    const date = screen.getByLabelText('Check-in date').props.value;
    const [hour] = screen.getByLabelText('Check-in time').props.value.split(':');
    await press('Save correction');
    await seen('Give a reason; it is kept in the audit log.');
    await type('Check-out date', date);
    await type('Check-out time', `${String(Number(hour) + 1).padStart(2, '0')}:59`);
    await type('Reason', 'Forgot to check out');
    platform.fault({ method: 'PATCH', lose: 'reply' });
    await press('Save correction');
    await seen(/ · corrected$/);
    const { shifts } = await ask<{ shifts: AttendanceShift[] }>(
      'hotelier',
      `GET /attendance/records?userId=${sampleAccounts.secondWaiter.id}`,
    );
    expect(shifts[0]).toMatchObject({ status: 'checked_out', corrected: true });
  });

  test('a correction that is being typed outlasts midnight', async () => {
    const timers = jest.spyOn(global, 'setInterval');
    await open('manager', 'Shift log');
    await pressFirst('Correct');
    await screen.findByLabelText('Reason');
    await type('Reason', 'Forgot to check out');
    const tomorrow = Date.now() + 86_400_000;
    const clock = jest.spyOn(Date, 'now').mockReturnValue(tomorrow);
    await act(async () => timers.mock.calls.forEach(([tick, every]) => every === 60_000 && tick()));
    clock.mockRestore();
    timers.mockRestore();
    expect(screen.getByLabelText('Reason')).toHaveProp('value', 'Forgot to check out');
  });

  test('an accountant reads it all and decides nothing', async () => {
    await open('accountant', 'Shift log');
    await seen('Shift log · everyone');
    await waitFor(() => expect(screen.getAllByText(/^In \d/).length).toBeGreaterThan(0));
    expect(screen.queryByRole('tab', { name: 'Requests' })).toBeNull();
    expect(screen.queryByText('Correct')).toBeNull();
    fireEvent.press(screen.getByRole('tab', { name: 'Time contributed' }));
    await seen('Days present');
    fireEvent.press(screen.getByRole('tab', { name: 'Today' }));
    await seen(/on leave$/);
    expect(screen.queryByText(/to decide$/)).toBeNull();
  });
});
