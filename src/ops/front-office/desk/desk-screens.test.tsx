import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { AppState, Share } from 'react-native';
import { queryClient } from '@/core/api/query-client';
import { guestBalance, money } from '@/core/format/display';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { alert, answer, button, press, type } from '@/core/testing/user';
import { GUEST_QR_VISIBLE_MS } from '@/links/app-link-rules';
import { stayWithId } from '../../../../platform/bookings/stays';
import { folioRecords, foliosOf, post } from '../../../../platform/desk/folios/folios';
import { sampleId } from '../../../../platform/sample-id';
import type { Stay } from '../../core/records/stay';

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;

let platform: ReturnType<typeof startPlatform>;
beforeEach(() => {
  platform = startPlatform();
});

const stayId = (number: number) => sampleId('stay', number);
const openStay = (number: number, as: 'staff' | 'accountant' | 'deskSupervisor' = 'staff') =>
  renderApp(`/(ops)/front-desk/${stayId(number)}`, { as, platform });
const GROUP = `/(ops)/front-desk/group?bookingId=${sampleId('booking', 66)}&stayIds=${[66, 6601, 6602].map(stayId).join(',')}`;
const openGroup = () => renderApp(GROUP, { as: 'staff', platform });
const stayNow = async (number: number): Promise<Stay> =>
  (await platform.act('staff', `GET ${HAVELI}/front-desk/stays/${stayId(number)}`)).data;
const makeClean = (room: number) =>
  platform.act('housekeeper', `PUT ${HAVELI}/rooms/${sampleId('room unit', room)}/housekeeping-status`, {
    status: 'clean',
  });

const readAgain = () => act(() => queryClient.refetchQueries({ type: 'active' }));

test('a payment whose reply is lost is repeated as it was, though its bill looks settled and the panel was closed', async () => {
  await openStay(56);
  await press('Take payment');
  await waitFor(() => screen.getByLabelText('Amount'));
  const [first, second] = (await stayNow(56)).folios ?? [];
  expect(screen.getByLabelText('Amount')).toHaveProp('value', String(first?.balance));

  fireEvent.press(screen.getByRole('radio', { name: new RegExp(`^${second?.folioNumber}`) }));
  expect(screen.getByLabelText('Amount')).toHaveProp('value', String(second?.balance));
  fireEvent.press(screen.getByRole('radio', { name: 'UPI' }));
  await type(/^Reference/, 'UTR 771');
  platform.fault({ path: '*/payments', lose: 'reply' });
  await press('Record payment');
  await answer('Record payment?', 'Record');
  await seen(/may have been done/);

  await press('Take payment');
  expect(screen.queryByLabelText('Amount')).toBeNull();
  await press('Take payment');
  await waitFor(() => expect(screen.getByLabelText('Amount')).toHaveProp('editable', false));
  expect(screen.getByLabelText(/^Reference/)).toHaveProp('value', 'UTR 771');
  await press('Record payment');
  expect(await answer('Done')).toBe('Payment recorded');

  const paid = folioRecords(platform.world).folios.find(({ id }) => id === second?.id);
  expect(paid?.lines.filter(({ kind }) => kind === 'payment')).toHaveLength(1);
  expect((await stayNow(56)).folios?.map(({ balance }) => balance)).toEqual([first?.balance, 0]);
});

test('no guest leaves on an older bill than today’s', async () => {
  await openStay(50);
  await seen(/\(guest\) · balance/);
  expect(screen.queryByText(/^Guest owes/)).toBeNull();

  const [folio] = foliosOf(platform.world, stayId(50));
  if (!folio) throw new Error('The guest has no bill');
  const breakfast = { kind: 'charge', category: 'food', description: 'Breakfast', amount: 40_000 } as const;
  post(platform.world, folio, breakfast);
  await press('Check out');
  await waitFor(() => screen.getByLabelText('Let the guest leave with a balance'));
  await press('Check out');
  await seen(/^The guest still owes money/);

  fireEvent(screen.getByLabelText('Let the guest leave with a balance'), 'valueChange', true);
  await type('Reason (required)', 'Company pays');
  post(platform.world, folio, { ...breakfast, description: 'Dinner' });
  await press('Check out');
  await answer('Check out?', 'Check out');
  await seen(/^Not checked out: the bill has changed/);

  // The reason is none for what has come onto the bill since, also where the screen shows that by now.
  post(platform.world, folio, { ...breakfast, description: 'Supper' });
  await readAgain();
  await press('Check out');
  await answer('Check out?', 'Check out');
  await seen(/^Not checked out: the bill has changed/);
  expect((await stayNow(50)).status).toBe('checked_in');

  platform.fault({ path: '*/check-out', lose: 'reply' });
  await press('Check out');
  await answer('Check out?', 'Check out');
  expect(await answer('Done')).toBe('Meenakshi Pillai checked out');
  // Opened by its address, the screen leaves to the board.
  await seen(/^Arrivals \(/);
  expect((await stayNow(50)).status).toBe('checked_out');
});

test('a guest in credit may leave, but the desk is told', async () => {
  const [folio] = foliosOf(platform.world, stayId(50));
  if (!folio) throw new Error('The guest has no bill');
  post(platform.world, folio, { kind: 'payment', category: 'cash', description: 'Deposit', amount: 50_000 });
  const { stay } = stayWithId(platform.world, sampleId('hotel', 2), stayId(50));
  stay.checkoutRequestedAt = platform.world.now().toISOString();
  await openStay(50);
  await press('Check out');
  const balance = guestBalance((await stayNow(50)).folios);
  expect(balance).toBeLessThan(0);
  const credit = `The guest is ${money(-balance)} in credit, not counting nights that the night audit hasn’t charged yet.`;
  await seen(credit);
  expect(screen.getByText(/^Tapped “I’m checking out”/)).toHaveTextContent(credit, { exact: false });
  await press('Check out');
  const question = await answer('Check out?', 'Check out');
  expect(question).toContain(credit);
  expect(question).toMatch(/Food orders .* not paid yet: ₹592\.20\. /);
  expect(await answer('Done')).toBe('Meenakshi Pillai checked out');
});

test('money that a colleague has recorded is not recorded again, and the amount follows what is still due', async () => {
  await openStay(56);
  await press('Take payment');
  await waitFor(() => screen.getByLabelText('Amount'));
  const [folio] = (await stayNow(56)).folios ?? [];
  const payment = { amount: 100, method: 'cash', idempotencyKey: 'desk-colleague-1' };
  await platform.act('staff', `POST ${HAVELI}/folios/${folio?.id}/payments`, payment);
  await press('Record payment');
  await answer('Record payment?', 'Record');
  await seen(/^Nothing was recorded: a payment has been taken on /);
  await waitFor(() =>
    expect(screen.getByLabelText('Amount')).toHaveProp('value', String(Number(folio?.balance) - 100)),
  );
});

test('when a colleague has taken the money of one bill, the next one is paid, with its own amount', async () => {
  await openStay(56);
  await press('Take payment');
  await type('Amount', '5');
  const [first, second] = (await stayNow(56)).folios ?? [];
  // It is chosen already, so this changes nothing.
  fireEvent.press(screen.getByRole('radio', { name: new RegExp(`^${first?.folioNumber}`) }));
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '5');
  const payment = { amount: first?.balance, method: 'cash', idempotencyKey: 'desk-colleague-2' };
  await platform.act('staff', `POST ${HAVELI}/folios/${first?.id}/payments`, payment);
  await readAgain();
  await seen(new RegExp(`^${second?.folioNumber} · balance`));
  expect(screen.getByLabelText('Amount')).toHaveProp('value', String(second?.balance));
});

test('a payment that is answered while another screen is in front closes its panel as usual', async () => {
  await openStay(56);
  await press('Take payment');
  await waitFor(() => screen.getByLabelText('Amount'));
  platform.fault({ path: '*/payments', delay: 50 });
  await press('Record payment');
  await answer('Record payment?', 'Record');
  act(() => router.push('/(ops)/housekeeping'));
  await seen('Housekeeping');
  await waitFor(async () => expect((await stayNow(56)).folios?.[0]?.balance).toBe(0));
  await readAgain();
  act(() => router.back());
  expect(await answer('Done')).toBe('Payment recorded');
  expect(screen.queryByLabelText('Amount')).toBeNull();
});

test('what is typed in a moment is left without a question', async () => {
  await openStay(61);
  await press('Check in');
  await type('Last name', 'Typed');
  await press(/^Close/);
  expect(screen.queryByLabelText('Last name')).toBeNull();
  expect(alert).not.toHaveBeenCalled();
});

test('nobody is checked in to another room than the one that the desk has named to them', async () => {
  await makeClean(104);
  await openStay(61);
  await press('Check in');
  await seen('Room 104 · Clean');
  const other = { roomUnitId: sampleId('room unit', 107) };
  await platform.act('staff', `POST ${HAVELI}/front-desk/stays/${stayId(61)}/assign`, other);
  await readAgain();
  await press('Check in');
  await seen(/^Nothing was sent: .* They have room 107 now\.$/);
  await seen('Room 107 · Clean');
  expect((await stayNow(61)).status).toBe('reserved');

  // The desk knows by now, also when the next attempt gets lost.
  platform.fault({ path: '*/check-in', lose: 'request' });
  await press('Check in');
  await seen(/^Network error/);
  await press('Check in');
  await answer('Done');
  expect(await stayNow(61)).toMatchObject({ status: 'checked_in', room: { number: '107' } });
});

test('a room that a colleague has given a guest is taken away only knowingly', async () => {
  await openStay(61);
  await press('Change room');
  fireEvent.press(await screen.findByRole('radio', { name: /^Room 107, / }));
  const other = { roomUnitId: sampleId('room unit', 115) };
  await platform.act('staff', `POST ${HAVELI}/front-desk/stays/${stayId(61)}/assign`, other);
  await press('Assign');
  await seen(/^Nothing was sent: .* They have room 115 now\.$/);
  await press('Assign');
  expect(await answer('Done')).toBe('Room assigned');
  expect((await stayNow(61)).room?.number).toBe('107');
});

test('an identity document is not lost when a colleague has checked the guest in without it', async () => {
  await makeClean(104);
  await openStay(61);
  await press('Check in');
  await type('ID number', '4821 7730');
  await platform.act('staff', `POST ${HAVELI}/front-desk/stays/${stayId(61)}/check-in`, {});
  await press('Check in');
  await seen('This stay is checked in.');
  await readAgain();
  expect(screen.getByLabelText('ID number')).toHaveProp('value', '4821 7730');
  expect(alert).not.toHaveBeenCalled();
});

test('a failed refresh and a cleaned room leave what was typed for a check-in', async () => {
  await openStay(61);
  await press('Check in');
  await type('Last name', 'Typed');
  await press('Check in');
  await seen('The room is dirty. Pick a clean room or ask a supervisor.');

  platform.fault({ path: `*/stays/${stayId(61)}`, status: 400, message: 'Not now.' });
  platform.fault({ path: `*/stays/${stayId(61)}`, status: 400, message: 'Not now.', times: 2 });
  await readAgain();
  await seen('Could not load this stay');
  await makeClean(104);
  await readAgain();
  await seen('Room 104 · Clean');
  expect(screen.queryByText(/is dirty|marked dirty/)).toBeNull();
  expect(screen.getByLabelText('Last name')).toHaveProp('value', 'Typed');

  platform.fault({ path: '*/check-in', lose: 'reply' });
  await press('Check in');
  expect(await answer('Done')).toMatch(/checked in$/);
  expect(await stayNow(61)).toMatchObject({ status: 'checked_in', guestName: 'Tanvi Typed' });
});

test('money owed on a closed folio is not called settled', async () => {
  foliosOf(platform.world, stayId(56)).forEach((folio) => (folio.status = 'closed'));
  await openStay(56);
  await press('Take payment');
  await seen('Nothing to collect');
  expect(screen.queryByText(/settled/)).toBeNull();
});

test('a walk-in who has been checked in is not offered for it again', async () => {
  await renderApp('/(ops)/front-desk/new', { as: 'staff', platform });
  await seen('Summary');
  // The hotel’s business date.
  await press(/^Yesterday/, 'radio');
  await type('First name *', 'Rohan');
  await type('Phone *', '98765 43210');
  await press(/^Record booking · /);
  await press('Room 1: assign & check in');
  await press('Check in');
  fireEvent.press(await screen.findByRole('radio', { name: /^Room 107, / }));
  await press('Check in');
  await answer('Done');
  act(() => router.back());
  await seen('Room 107: open stay');
});

test('who may not work at the desk reads only; an unpaid booking can’t arrive', async () => {
  await openStay(56, 'accountant');
  await press('Open property list');
  await press('Open Rathore Haveli');
  await waitFor(() => screen.getAllByText(/^Business date/));
  act(() => router.push(`/(ops)/front-desk/${stayId(56)}`));
  await seen(/^Guest owes/);
  expect(screen.queryByRole('button', { name: /Take payment|Check out|guest link/ })).toBeNull();

  await openStay(63);
  await seen('This booking is pending');
  expect(button('Check in')).toBeDisabled();
  expect(button('Assign room')).toBeEnabled();
});

test('guests typed for a group are not lost at “back” without a question', async () => {
  await renderApp('/(ops)/front-desk', { as: 'staff', platform });
  await press(/^Open booking room check-in/);
  await type('Room 2 guest first name', 'Kamala');
  act(() => router.back());
  await answer('Leave without saving?', 'Stay');
  expect(screen.getByLabelText('Room 2 guest first name')).toHaveProp('value', 'Kamala');
  await type('Room 2 guest first name', '');
  act(() => router.back());
  await seen(/^Arrivals \(/);
});

test('a group’s guest who is known as a foreigner stays one', async () => {
  const guests = `${HAVELI}/guests`;
  const name = (await stayNow(66)).guestName ?? '';
  const [guest] = (await platform.act('manager', `GET ${guests}?q=${encodeURIComponent(name)}`)).data.data;
  await platform.act('manager', `PATCH ${guests}/${guest.id}`, { nationality: 'DE' });
  await openGroup();
  await seen('Check in 2 selected room(s)');
  fireEvent.press(screen.getByRole('checkbox', { name: /^Room 3, / }));
  await type('Room 2 guest first name', guest.firstName);
  await press(/^Check in \d/);
  expect(await answer('Room 2: guest details')).toMatch(/passport number is required/);
});

test('a group arrives in the rooms that the desk sees, without those taken out', async () => {
  await openGroup();
  await seen('Check in 2 selected room(s)');
  fireEvent.press(screen.getByRole('checkbox', { name: /^Room 2, / }));
  await seen('Check in 1 selected room(s)');

  // Assigned here, then changed by a colleague.
  fireEvent.press(await screen.findByRole('radio', { name: /^Select room 107, / }));
  await press('Assign selected room');
  await seen(/Room 3 · 107/);
  const other = { roomUnitId: sampleId('room unit', 115) };
  await platform.act('staff', `POST ${HAVELI}/front-desk/stays/${stayId(6602)}/assign`, other);
  await readAgain();
  await seen(/Room 3 · 115/);
  expect(screen.getByRole('checkbox', { name: /^Room 2, / })).not.toBeChecked();

  platform.fault({ path: '*/group-check-in', lose: 'reply' });
  await press(/^Check in 1 /);
  await answer('Check in selected rooms?', 'Check in');
  await seen('1 successful');
  expect([await stayNow(6601), await stayNow(6602)]).toMatchObject([
    { status: 'reserved' },
    { status: 'checked_in', room: { number: '115' } },
  ]);

  // It was clean when it was last read.
  await makeClean(110);
  await readAgain();
  const dirty = { status: 'dirty' };
  await platform.act(
    'housekeeper',
    `PUT ${HAVELI}/rooms/${sampleId('room unit', 110)}/housekeeping-status`,
    dirty,
  );
  fireEvent.press(screen.getByRole('checkbox', { name: /^Room 2, / }));
  await press(/^Check in 1 /);
  await answer('Check in selected rooms?', 'Check in');
  await seen(/^Failed: Room 110 is dirty/);

  fireEvent.press(screen.getByRole('link', { name: 'Open room 3 details' }));
  await seen('Check out');
  act(() => router.back());
  await seen(/^Failed: Room 110 is dirty/);
  fireEvent.press(screen.getByRole('link', { name: 'Open room 2 details' }));
  await press('Change room');
  fireEvent.press(await screen.findByRole('radio', { name: /^Room 107, / }));
  await press('Assign');
  await answer('Done');
  act(() => router.back());
  await seen(/Room 2 · 107/);
  expect(screen.queryByText(/is dirty/)).toBeNull();
});

test('a group moves nobody out of the room that a colleague has given them', async () => {
  const assign = (stay: number, room: number) =>
    platform.act('staff', `POST ${HAVELI}/front-desk/stays/${stayId(stay)}/assign`, {
      roomUnitId: sampleId('room unit', room),
    });
  await openGroup();
  fireEvent.press(await screen.findByRole('radio', { name: /^Select room 107, / }));
  await assign(6602, 115);
  await press('Assign selected room');
  await seen(/^Nothing was sent: .* They have room 115 now\.$/);
  await seen(/Room 3 · 115/);

  await assign(6602, 107);
  await press(/^Check in 2 /);
  await answer('Check in selected rooms?', 'Check in');
  await seen(/^Nothing was sent: .*Room 3 has 107 now\.$/);
  expect(await stayNow(6602)).toMatchObject({ status: 'reserved', room: { number: '107' } });
});

test('a room that the user has just changed on its own screen is no colleague’s change to the group', async () => {
  for (const room of [107, 110, 115]) await makeClean(room);
  const room = { roomUnitId: sampleId('room unit', 115) };
  await platform.act('staff', `POST ${HAVELI}/front-desk/stays/${stayId(6602)}/assign`, room);
  await openGroup();
  await seen(/Room 3 · 115/);
  fireEvent.press(screen.getByRole('link', { name: 'Open room 3 details' }));
  await press('Change room');
  fireEvent.press(await screen.findByRole('radio', { name: /^Room 107, / }));
  await press('Assign');
  await answer('Done');
  platform.fault({ path: `*/stays/${stayId(6602)}`, delay: 300 });
  act(() => router.back());
  await press(/^Check in 2 /);
  await answer('Check in selected rooms?', 'Check in');
  await seen('2 successful');
  expect(await stayNow(6602)).toMatchObject({ status: 'checked_in', room: { number: '107' } });
});

test('of a group whose reply is lost each room is told by itself', async () => {
  const room = { roomUnitId: sampleId('room unit', 115) };
  await platform.act('staff', `POST ${HAVELI}/front-desk/stays/${stayId(6602)}/assign`, room);
  await openGroup();
  await seen('Check in 2 selected room(s)');
  platform.fault({ path: '*/group-check-in', lose: 'reply' });
  await press(/^Check in 2 /);
  await answer('Check in selected rooms?', 'Check in');
  await seen('1 successful');
  expect(screen.getByText('1 failed')).toBeVisible();
  expect(screen.getByText(/^Failed: Not checked in yet/)).toBeVisible();
  expect(screen.queryByText('Group check-in request failed')).toBeNull();

  // A colleague sees to the other one.
  await makeClean(110);
  await platform.act('staff', `POST ${HAVELI}/front-desk/stays/${stayId(6601)}/check-in`, {});
  await readAgain();
  await seen('2 successful');
  expect(screen.queryByText(/^Failed: /)).toBeNull();
});

test('a guest’s link is never ended unasked, and leaves the screen by itself', async () => {
  const listeners: ((state: string) => void)[] = [];
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    listeners.push(listener as (state: string) => void);
    return { remove: () => {} } as never;
  });
  const appIs = (state: string) => act(() => listeners.forEach((listener) => listener(state)));
  const qr = () => screen.queryByLabelText('Guest app QR code');
  await platform.act('staff', `POST ${HAVELI}/stays/${stayId(59)}/guest-access`, {});

  // Before it is known whether there is a link, the button rests.
  platform.fault({ path: '*/guest-access', delay: 300 });
  await openStay(59);
  await seen('Guest app');
  expect(button(/Issue/)).toBeDisabled();
  await press('Issue new link');
  await answer('Issue a new link?', 'Issue new link');
  await waitFor(() => expect(qr()).toBeVisible());

  // Android answers as soon as the sheet is there, and then tells that the app is in the background.
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' });
  await press('Share link');
  await waitFor(() => expect(share).toHaveBeenCalled());
  expect(share.mock.lastCall?.[0]).toMatchObject({
    message: expect.stringMatching(/^Your stay at Rathore Haveli: https:.*\nOnly for you/),
  });
  appIs('background');
  appIs('active');
  expect(qr()).toBeVisible();
  appIs('background');
  expect(qr()).toBeNull();
  appIs('active');

  platform.fault({ method: 'POST', path: '*/guest-access', lose: 'reply' });
  await press('Issue new link');
  await answer('Issue a new link?', 'Issue new link');
  expect(await answer('No link issued')).toMatch(/The earlier link may no longer work\.$/);

  const setTimer = jest.spyOn(globalThis, 'setTimeout');
  await press('Issue new link');
  await answer('Issue a new link?', 'Issue new link');
  await waitFor(() => expect(qr()).toBeVisible());
  const expire = setTimer.mock.calls.find(([, delay]) => delay === GUEST_QR_VISIBLE_MS)?.[0] as () => void;
  setTimer.mockRestore();
  act(() => expire());
  expect(qr()).toBeNull();
});

test('the same search asks again, and a list that can’t be refreshed stays', async () => {
  await renderApp('/(ops)/front-desk', { as: 'staff', platform });
  await seen(/^Arrivals \([1-9]/);
  await seen('Open booking room check-in ›');
  await type('Search reservations', ' becker ');
  platform.fault({ path: '*/front-desk/search', status: 404, message: 'Gone for a moment.' });
  await press('Search');
  await seen('Gone for a moment.');
  await press('Search');
  await seen('Thomas Becker');

  fireEvent.press(screen.getByRole('tab', { name: /^In house/ }));
  await seen('Overdue');
  platform.fault({ path: '*/front-desk/in-house', status: 404 });
  await readAgain();
  await seen('Could not load');
  expect(screen.getByText('Thomas Becker')).toBeVisible();
});
