/*
 * Checks staff accounts, attendance and leave through the platform's API, from the request to the
 * status and data that come back. Each test gets a new platform and a clock that it can move by
 * assigning `now`. `act` sends a request as a given person, while `signIn` goes through the real
 * login to get a token whose life can be followed. Steps within a test build on one another, so
 * their order matters.
 */
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';

/**
 * The hotel whose staff all these tests use.
 */
const path = `/ops/properties/${sampleId('hotel', 2)}`;

let platform: Platform;
/**
 * The platform reads this through a function, so a new value takes effect at its next look at the
 * clock.
 */
let now: Date;

// Puts the clock back as well, since some tests move it on.
beforeEach(() => {
  now = new Date('2026-03-02T09:00:00Z');
  platform = createPlatform({ now: () => now });
});

/**
 * Only the first ' /' is replaced, so 'GET /staff' becomes a GET of the hotel's path followed by
 * '/staff'. `who` can be an account key such as 'manager' or a login such as a mobile number.
 */
const act = (who: string | null, line: string, body?: object) =>
  platform.act(who, line.replace(' /', ` ${path}/`), body);

/** As on the phone: with a token that a manager can end. */
async function signIn(email: string, password: string) {
  // Calls the platform directly, because login doesn't lie under the hotel's path. After a refused
  // login there may be no data, so the token is read with `?.` and the caller can still look at
  // the status.
  const reply = await platform.act(null, 'POST /auth/login', { email, password });
  const headers = { authorization: `Bearer ${reply.data?.accessToken}` };
  return {
    ...reply,
    // Asks again at each call with the same token, so one session can be tested before and after a
    // change.
    isSignedIn: async () =>
      (await platform.fetch(new Request('http://x/api/v1/auth/me', { headers }))).status === 200,
  };
}

/**
 * Reads the list afresh as the hotelier, so it shows the latest state. The first match counts; an
 * unknown name gives undefined.
 */
const memberNamed = async (name: string) => {
  const { data } = await act('hotelier', 'GET /staff');
  return data.find(({ firstName }: { firstName: string }) => firstName === name);
};

const RAVINA = {
  firstName: 'Ravina',
  lastName: 'Rao',
  phoneNumber: '+919811122233',
  aadhaarNumber: '284615903741',
  password: 'welcome2026',
  role: 'housekeeping',
  propertyIds: [sampleId('hotel', 2)],
  grants: [],
  revokes: [],
};

// Also covers who may add whom, and with which role.
test('a new colleague signs in by mobile number and must choose a password', async () => {
  const added = await act('manager', 'POST /staff', RAVINA);
  // The login is the number without +91, and only the last four digits of the identity number are
  // shown.
  expect(added.data).toMatchObject({ loginId: '9811122233', aadhaarMasked: 'XXXX XXXX 3741' });
  // The space in the number must not matter.
  const { data } = await signIn('98111 22233', 'welcome2026');
  expect(data.user.metadata.mustChangePassword).toBe(true);
  expect((await act('9811122233', 'GET /context')).data.role).toBe('housekeeping');

  // The same number can't be used for a second person.
  expect((await act('manager', 'POST /staff', RAVINA)).status).toBe(409);
  // A free number, so that the refusals below can't come from the duplicate.
  const other = { ...RAVINA, phoneNumber: '9811122244' };
  // A manager can't hand out their own role.
  expect((await act('manager', 'POST /staff', { ...other, role: 'general_manager' })).status).toBe(403);
  // Nor may a manager leave open which hotels the person works at.
  expect((await act('manager', 'POST /staff', { ...other, propertyIds: undefined })).status).toBe(403);
  // The front desk has 'staff.view' by default, but not 'staff.manage'.
  expect((await act('staff', 'POST /staff', other)).status).toBe(403);
});

test('suspending, a new number and a new password each end all sessions', async () => {
  const { memberId } = await memberNamed('Ramesh');
  const number = { phoneNumber: '9811122255' };
  // Each step signs in with what the one before has left: the new password in the second, the new
  // number as login in the third.
  const steps = [
    ['rathore.ramesh', 'Talvor@2026', `POST /staff/${memberId}/password`, { password: 'kitchen2026' }],
    ['rathore.ramesh', 'kitchen2026', `PATCH /staff/${memberId}`, number],
    ['9811122255', 'kitchen2026', `PATCH /staff/${memberId}`, { status: 'suspended' }],
  ] as const;
  for (const [login, password, line, body] of steps) {
    // A new session for each step, since the step before has ended the last one.
    const session = await signIn(login, password);
    expect(await session.isSignedIn()).toBe(true);
    expect((await act('manager', line, body)).status).toBe(200);
    expect(await session.isSignedIn()).toBe(false);
  }
  // The old name no longer works as a login once the number has changed, and the person is
  // suspended as well.
  expect((await signIn('rathore.ramesh', 'kitchen2026')).status).toBe(401);
  // No password is involved here, so this refusal is about access to the hotel, not about a failed
  // login.
  expect((await act('cook', 'GET /context')).status).toBe(403);
});

test('nobody reaches above themselves, and identity documents are for managers', async () => {
  const [raghav, sunita] = [await memberNamed('Raghav'), await memberNamed('Sunita')];
  expect((await act('manager', `PATCH /staff/${raghav.memberId}`, { jobTitle: 'King' })).status).toBe(403);
  expect(sunita).toMatchObject({ hasPhoto: true, hasAadhaarImage: true });
  // Seeing the staff list, which the front desk may do, doesn't open the documents.
  expect((await act('staff', `GET /staff/${sunita.memberId}/aadhaar`)).status).toBe(403);
  expect((await act('staff', `GET /staff/${sunita.memberId}/documents/photo`)).status).toBe(403);
  const { data } = await act('manager', `GET /staff/${sunita.memberId}/aadhaar`);
  // All twelve digits, unlike the masked form in the reply to adding somebody.
  expect(data.aadhaarNumber).toMatch(/^\d{12}$/);

  const form = new FormData();
  form.append('file', new File(['new'], 'staff.png', { type: 'image/png' }));
  // The reply isn't looked at; the next line shows that nothing was stored.
  await act('manager', `POST /staff/${raghav.memberId}/documents/photo`, form);
  expect((await memberNamed('Raghav')).hasPhoto).toBe(false);
  // The same form now succeeds, so the first attempt failed because of who sent it, not because of
  // the file.
  await act('hotelier', `POST /staff/${raghav.memberId}/documents/photo`, form);
  expect((await memberNamed('Raghav')).hasPhoto).toBe(true);
});

test('a day at work, from the card to the board', async () => {
  // The body defaults to an empty object, as most steps need no details.
  const step = (name: string, body = {}) => act('waiter', `POST /me/attendance/${name}`, body);
  const onBoard = async () => {
    const { data } = await act('manager', 'GET /attendance/board');
    return data.staff.find(({ firstName }: { firstName: string }) => firstName === 'Deepak');
  };
  expect((await onBoard()).status).toBe('absent');
  // A break needs a shift that has begun.
  expect((await step('breaks/start')).status).toBe(409);
  await step('check-in');
  // Nor can somebody check in twice.
  expect((await step('check-in')).status).toBe(409);
  now = new Date('2026-03-02T10:00:00Z');
  await step('breaks/start', { reason: 'Tea' });
  expect(await onBoard()).toMatchObject({ status: 'on_break', shift: { openBreak: { reason: 'Tea' } } });
  now = new Date('2026-03-02T10:10:00Z');
  // The break is still open at this point; checking out has to end it.
  const { data } = await step('check-out');
  // From 09:00 to 10:10 is 4200 seconds; less the 600 of the break, 3600 remain.
  expect(data.shift).toMatchObject({ status: 'checked_out', breakSeconds: 600, workedSeconds: 3600 });
  // The owner keeps no attendance.
  expect((await act('hotelier', 'GET /me/attendance/today')).data.eligible).toBe(false);
});

test('a forgotten check-out is missed the next day, until a manager corrects it', async () => {
  await act('waiter', 'POST /me/attendance/check-in');
  // Nineteen hours after the check-in, on the next day.
  now = new Date('2026-03-03T04:00:00Z');
  const { data: day } = await act('waiter', 'GET /me/attendance/today');
  // Yesterday's open shift is counted as missed and is not taken for today's, so `shift` is null.
  expect(day).toMatchObject({ missedCheckouts: 1, shift: null });

  const { data } = await act('manager', 'GET /attendance/records');
  const shift = data.shifts.find(
    (one: { person: { firstName: string } }) => one.person.firstName === 'Deepak',
  );
  expect(shift.status).toBe('missed_checkout');
  // Eight hours after the check-in at 09:00 UTC, hence the 8 * 3600 seconds at the end.
  const correction = { reason: 'Forgot to check out', checkOutAt: '2026-03-02T17:00:00.000Z' };
  // Correcting takes more than a role that deals with accounts.
  expect((await act('accountant', `PATCH /attendance/${shift.id}`, correction)).status).toBe(403);
  await act('manager', `PATCH /attendance/${shift.id}`, correction);
  const history = await act('waiter', 'GET /me/attendance');
  // Index 0 expects the corrected shift to come first in the person's own history.
  expect(history.data.shifts[0]).toMatchObject({ corrected: true, workedSeconds: 8 * 3600 });
});

test('leave: asked for, decided once by somebody above, shown on the board', async () => {
  // These 24 hours include the clock's 09:00, so the leave has already begun when it is asked for.
  const today = { startAt: '2026-03-02T00:00:00.000Z', endAt: '2026-03-03T00:00:00.000Z' };
  const request = { type: 'sick', reason: 'Fever', ...today };
  const { data: own } = await act('waiter', 'POST /me/time-off', request);
  const { data: managers } = await act('manager', 'POST /me/time-off', request);
  const { data: list } = await act('manager', 'GET /time-off?status=pending');
  const canDecide = (id: string) => list.find((one: { id: string }) => one.id === id).canDecide;
  // The manager sees both requests in the list but may decide only the waiter's.
  expect([canDecide(own.id), canDecide(managers.id)]).toEqual([true, false]);
  // The refusal holds on the server too, not just in the `canDecide` flag.
  expect((await act('manager', `POST /time-off/${managers.id}/approve`)).status).toBe(403);
  expect((await act('manager', `POST /time-off/${own.id}/approve`)).status).toBe(200);
  // A decision is final: a second one is a conflict, even by the same manager.
  expect((await act('manager', `POST /time-off/${own.id}/reject`)).status).toBe(409);

  const { data: board } = await act('manager', 'GET /attendance/board');
  const row = board.staff.find(({ firstName }: { firstName: string }) => firstName === 'Deepak');
  // Approved leave takes the place of 'absent' for somebody who hasn't checked in.
  expect(row).toMatchObject({ status: 'on_leave', timeOff: [{ type: 'sick' }] });
  // It has begun.
  expect((await act('waiter', `POST /me/time-off/${own.id}/cancel`)).status).toBe(409);
});
