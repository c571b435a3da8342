import { act, screen, waitFor } from '@testing-library/react-native';
import { router, type Href } from 'expo-router';
import { queryClient } from '@/core/api/query-client';
import { renderApp, seen, thinkAWhile } from '@/core/testing/render-app';
import { answer, asked, button, press, ready, type } from '@/core/testing/user';
import { arrivals, stayStatus } from '../../../../platform/bookings/stays';
import { runsOf } from '../../../../platform/desk/folios/night-audit';
import { businessDate } from '../../../../platform/hotels/business-day';
import { settingsOf } from '../../../../platform/hotels/settings';
import type { Platform } from '../../../../platform/platform';
import { sampleId } from '../../../../platform/sample-id';

const haveli = sampleId('hotel', 2);
const HAVELI = `/ops/properties/${haveli}`;
const RUN = { method: 'POST', path: '/ops/properties/*/night-audit/run' };

/** A manager of two hotels has chosen the Haveli, which is one day behind, and opens a screen. */
async function openAt(path: Href) {
  const { platform } = await renderApp('/(ops)', { as: 'manager' });
  await seen('Choose property');
  await press('Open Rathore Haveli');
  await seen('Modules');
  act(() => router.push(path));
  return platform;
}
const closedDays = ({ world }: Platform) =>
  runsOf(world, haveli).filter((run) => run.status === 'completed').length;

describe('the night audit', () => {
  test('closes nothing when a colleague has closed the day while the question stood open', async () => {
    const platform = await openAt('/(ops)/night-audit');
    await ready(/^Close \d/);
    const before = closedDays(platform);
    await press(/^Close \d/);
    await asked(/^Close \d\d \w+\?$/);
    await platform.act('hotelier', `POST ${HAVELI}/night-audit/run`, {});
    thinkAWhile();
    await answer(/^Close /, 'Close the day');
    await seen(/^Nothing was closed\. The business date is now/);
    expect(closedDays(platform)).toBe(before + 1);

    // Now it is today's turn, and that is another question.
    await press(/^Close \d/);
    await answer(/is still today$/, 'Cancel');
    expect(closedDays(platform)).toBe(before + 1);
  });

  test('closes nothing over the head of a guest who has been booked meanwhile', async () => {
    const platform = await openAt('/(ops)/night-audit');
    const day = businessDate(platform.world, haveli);
    const [late] = arrivals(platform.world, haveli).filter(
      (one) => stayStatus(one) === 'reserved' && one.reservation.booking.checkInDate === day,
    );
    if (!late) throw new Error('Nobody arrives');
    const { booking } = late.reservation;
    const status = booking.status;
    booking.status = 'no_show';
    await act(() => queryClient.refetchQueries({ type: 'active' }));
    await press(/^Close \d/);
    await asked(/^Close \d\d \w+\?$/);

    booking.status = status;
    thinkAWhile();
    await answer(/^Close /, 'Close the day');
    await seen(`Nothing was closed. New among the arrivals not checked in: ${booking.guestName}.`);
    expect(businessDate(platform.world, haveli)).toBe(day);
    await press(/^Close \d/);
    expect(await answer(/^Close /, 'Close the day')).toMatch(/arrival\(s\) not checked in/);
    await answer('Day closed');
  });

  test('says whether a day is closed whose reply was lost, and closes it once', async () => {
    const platform = await openAt('/(ops)/night-audit');
    await ready(/^Close \d/);
    const before = closedDays(platform);
    platform.fault({ ...RUN, lose: 'reply' });
    await press(/^Close \d/);
    await answer(/^Close /, 'Close the day');
    expect(await answer('Day closed')).toMatch(/^Business date \d\d \w+ is closed\.$/);
    expect(closedDays(platform)).toBe(before + 1);
  });

  test('after a run that never arrived shows that the day is still open', async () => {
    const platform = await openAt('/(ops)/night-audit');
    await ready(/^Close \d/);
    const day = businessDate(platform.world, haveli);
    platform.fault({ ...RUN, lose: 'request' });
    await press(/^Close \d/);
    await answer(/^Close /, 'Close the day');
    await seen(/The night audit may still be running/);
    await ready(/^Close \d/);
    expect(businessDate(platform.world, haveli)).toBe(day);

    platform.fault({ path: '/ops/properties/*/night-audit', status: 500, times: 9 });
    await press(/^Close \d/);
    await seen(/^Not sent again/);
    expect(button(/^Close \d/)).toBeDisabled();
    expect(businessDate(platform.world, haveli)).toBe(day);
  });

  test('a run without an answer is remembered when the user leaves and comes back', async () => {
    const platform = await openAt('/(ops)/night-audit');
    await ready(/^Close \d/);
    const before = closedDays(platform);
    platform.fault({ ...RUN, lose: 'request' });
    await press(/^Close \d/);
    await answer(/^Close /, 'Close the day');
    await seen(/The night audit may still be running/);
    const comeBack = async () => {
      act(() => router.back());
      await seen('Modules');
      act(() => router.push('/(ops)/night-audit'));
      await ready(/^Close \d/);
    };

    await comeBack();
    await seen(/The night audit may still be running/);
    await press(/^Close \d/);
    await answer('Send again?', 'Send again');
    expect(await answer(/^Close /, 'Cancel')).toMatch(/could close the next day as well/);
    expect(closedDays(platform)).toBe(before);

    // Now it arrives.
    await platform.act('hotelier', `POST ${HAVELI}/night-audit/run`, {});
    await comeBack();
    await seen(/^The attempt before has arrived/);
    expect(closedDays(platform)).toBe(before + 1);
  });
});

test('a typed note outlives changes to the guest, and saving it undoes none of them', async () => {
  const platform = await openAt('/(ops)/guests');
  await seen(/profiles$/);
  await type('Search guests', 'oliver grant');
  await press('Search');
  await waitFor(() => press('Oliver Grant'));
  await seen('Internal notes');
  await type('Internal notes', 'Late riser ');

  const guests = await platform.act('manager', `GET ${HAVELI}/guests?q=oliver`);
  const [{ id }] = guests.data.data;
  const flag = (change: object) => platform.act('hotelier', `PATCH ${HAVELI}/guests/${id}`, change);
  await flag({ company: 'Grant & Sons' });
  await act(() => queryClient.invalidateQueries({ queryKey: ['ops'] }));
  await waitFor(() => expect(screen.getByLabelText('Company').props.value).toBe('Grant & Sons'));
  expect(screen.getByLabelText('Internal notes').props.value).toBe('Late riser ');

  await flag({ isBlacklisted: true });
  platform.fault({ method: 'PATCH', path: '/ops/properties/*/guests/*', lose: 'reply' });
  await press('Save guest');
  await answer('Saved');
  const { data } = await platform.act('manager', `GET ${HAVELI}/guests/${id}`);
  expect(data.profile).toMatchObject({
    notes: 'Late riser',
    isBlacklisted: true,
    company: 'Grant & Sons',
  });
});

test('of two managers who change the settings neither loses a change', async () => {
  const platform = await openAt('/(ops)/settings');
  await seen('Billing and invoices');
  await type('Legal name', 'Rathore Hotels LLP');
  await type('Guest information 2 value', 'Dial 0');

  const now = settingsOf(platform.world, haveli);
  await platform.act('hotelier', `PUT ${HAVELI}/settings`, {
    ...now,
    allowDirtyCheckIn: true,
    guestInfo: { ...now.guestInfo, 'Wi-Fi': 'Guest / diwali2026' },
  });
  await press('Save settings');
  expect(await answer('Save these changes?', 'Save')).toBe('Changing: Legal name, Guest information.');
  await answer('Settings saved');
  expect(settingsOf(platform.world, haveli)).toMatchObject({
    legalName: 'Rathore Hotels LLP',
    allowDirtyCheckIn: true,
    guestInfo: { 'Wi-Fi': 'Guest / diwali2026', Reception: 'Dial 0' },
  });

  await press('Save settings');
  await seen('Nothing has changed.');
});

test('the same search again finds whom a colleague has recorded since', async () => {
  const platform = await openAt('/(ops)/guests');
  await seen(/profiles$/);
  await type('Search guests', 'Daruwala');
  await press('Search');
  await seen('No guests match');

  const [guest] = (await platform.act('manager', `GET ${HAVELI}/guests`)).data.data;
  await platform.act('hotelier', `PATCH ${HAVELI}/guests/${guest.id}`, { lastName: 'Daruwala' });
  await press('Search');
  await seen(/Daruwala/);
});
