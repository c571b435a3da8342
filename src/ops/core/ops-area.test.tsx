import { focusManager } from '@tanstack/react-query';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { useState } from 'react';
import { Text, TextInput } from 'react-native';
import { queryClient } from '@/core/api/query-client';
import { shortDate } from '@/core/format/display';
import { propertyStorageKey } from '@/core/session/storage';
import { memoryStore } from '@/core/testing/memory-secure-store';
import { renderApp, seen } from '@/core/testing/render-app';
import { alert, press } from '@/core/testing/user';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { SAMPLE_PASSWORD, sampleAccounts } from '../../../platform/accounts/sample-accounts';
import { businessDate, openNextDay } from '../../../platform/hotels/business-day';
import { sampleId } from '../../../platform/sample-id';
import { OpsGate } from './ops-gate';
import { useOpenProperty } from './ops-provider';
import { opsService } from './ops-service';

const CONTEXT = '/ops/properties/*/context';
const CAMP = 'Dune & Lantern Camp';
const campId = sampleId('hotel', 10);
const coralHouse = sampleId('hotel', 6);

const note = () => screen.getByLabelText('Note', { includeHiddenElements: true });

function Note() {
  const { property, refresh } = useOpenProperty();
  const [text, setText] = useState('');
  return (
    // As on boards, whose notice is made of several that mostly say nothing.
    <OpsScreen title="Note" notice={<>{[]}</>}>
      <Text onPress={() => void refresh()}>Note for {property.name}</Text>
      <TextInput aria-label="Note" value={text} onChangeText={setText} />
    </OpsScreen>
  );
}

const screens = {
  './(ops)/note.tsx': () => (
    <OpsGate screen="settings">
      <Note />
    </OpsGate>
  ),
};

test('what is being typed survives a failed reading of the rights, but not the loss of them', async () => {
  const { platform } = await renderApp('/(ops)/note', { as: 'smallHotelier', screens });
  await seen('Note for Coral House');
  fireEvent.changeText(note(), 'Two more pillows');

  platform.fault({ path: CONTEXT, status: 500, times: 3 });
  fireEvent.press(screen.getByText('Note for Coral House'));
  await seen('Could not load your property');
  expect(note()).toBeVisible();
  await press('Try again');
  await waitFor(() =>
    expect(screen.queryByText(/^(Could not load|Opening) your property/)).not.toBeOnTheScreen(),
  );
  expect(note().props.value).toBe('Two more pillows');

  platform.fault({ path: CONTEXT, status: 403 });
  fireEvent.press(screen.getByText('Note for Coral House'));
  await seen('Choose a property');
  expect(screen.queryByLabelText('Note', { includeHiddenElements: true })).toBeNull();
  await press('Open property list');
  await press('Open Coral House');
  await seen(/^Business date \d/);
  expect(router.canGoBack()).toBe(false);
});

test('a screen outside the role leads home', async () => {
  await renderApp('/(ops)/note', { as: 'housekeeper', screens });
  await seen('No access');
  await press('Back to dashboard');
  await seen(/^Business date \d/);
  expect(router.canGoBack()).toBe(false);
});

test('a refused reading closes what the role no longer includes, and rights that stay are asked for once', async () => {
  const { platform } = await renderApp('/(ops)/front-desk', { as: 'staff' });
  await seen(/^Arrivals/);
  const rights = jest.spyOn(opsService, 'context');
  const readDesk = () =>
    act(() => queryClient.refetchQueries({ predicate: ({ queryKey }) => queryKey.includes('desk') }));
  platform.fault({ path: '/ops/properties/*/front-desk/*', status: 403, times: 2 });
  await readDesk();
  await readDesk();
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(rights).toHaveBeenCalledTimes(1);
  await readDesk();

  const member = `/ops/properties/${sampleId('hotel', 2)}/staff/${sampleId('member', 1)}`;
  await platform.act('hotelier', `PATCH ${member}`, { role: 'kitchen' });
  await readDesk();
  await seen('No access');
  rights.mockRestore();
});

test('another property gets a fresh form, and the homes do not pile up', async () => {
  await renderApp('/(ops)', { as: 'hotelier', screens });
  await seen('Choose property');
  await press('Open Rathore Haveli');
  await seen(/^Business date \d/);
  const homes = () => screen.getAllByText(/^Business date \d/, { includeHiddenElements: true }).length;
  act(() => router.push('/(ops)/note'));
  await seen('Note for Rathore Haveli');
  fireEvent.changeText(note(), 'Two more pillows');

  act(() => router.push('/(ops)/properties'));
  await seen('Open now');
  await press(`Open ${CAMP}`);
  await seen(/^Business date \d/);
  expect(homes()).toBe(1);
  expect(memoryStore.items.get(propertyStorageKey(sampleAccounts.hotelier.id))).toBe(campId);
  act(() => router.push('/(ops)/note'));
  await seen(`Note for ${CAMP}`);
  expect(note().props.value).toBe('');
});

test('staff whose only property refuses them get in again with one tap, or can sign out', async () => {
  const { platform } = await renderApp('/(ops)', { as: 'waiter' });
  await seen(/^Business date \d/);
  platform.fault({ path: CONTEXT, status: 403 });
  await act(() => queryClient.invalidateQueries({ queryKey: ['ops'] }));
  await seen('Choose property');
  expect(screen.getByRole('button', { name: 'Sign out' })).toBeVisible();
  expect(screen.queryByRole('button', { name: 'Back' })).toBeNull();
  platform.fault({ path: CONTEXT, delay: 200 });
  await press('Open Rathore Haveli');
  await seen(/^Business date \d/);
});

test('a day that was closed elsewhere shows when the app comes back', async () => {
  const { platform } = await renderApp('/(ops)', { as: 'smallHotelier' });
  const before = businessDate(platform.world, coralHouse);
  await seen(`Business date ${shortDate(before)}`);
  openNextDay(platform.world, coralHouse);

  const key = ['ops', sampleAccounts.smallHotelier.id, coralHouse, 'context'];
  queryClient.setQueryData(key, (data) => data, { updatedAt: Date.now() - 61_000 });
  act(() => focusManager.setFocused(false));
  act(() => focusManager.setFocused(true));
  await seen(`Business date ${shortDate(businessDate(platform.world, coralHouse))}`);
});

test('a home that stays open takes the day that was closed elsewhere, with all that goes by it', async () => {
  const { platform } = await renderApp('/(ops)', { as: 'smallHotelier' });
  const key = ['ops', sampleAccounts.smallHotelier.id, coralHouse];
  await seen(`Business date ${shortDate(businessDate(platform.world, coralHouse))}`);
  await seen('Last 7 days');
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  openNextDay(platform.world, coralHouse);

  const audit = () =>
    queryClient.getQueryData<{ businessDate: string }>([...key, 'na-preview'])?.businessDate;
  const poll = () => act(() => queryClient.refetchQueries({ queryKey: [...key, 'desk-dashboard'] }));
  const contexts = jest.spyOn(opsService, 'context');
  await poll();
  expect(contexts).not.toHaveBeenCalled();
  queryClient.setQueryData([...key, 'context'], (data) => data, { updatedAt: Date.now() - 60_000 });
  await poll();
  const next = businessDate(platform.world, coralHouse);
  await seen(`Business date ${shortDate(next)}`);
  await waitFor(() => expect(audit()).toBe(next));
  expect(contexts).toHaveBeenCalledTimes(1);
  contexts.mockRestore();
});

test('back leads out of an operations area that was opened by its address', async () => {
  await renderApp('/(ops)', { as: 'smallHotelier' });
  await seen(/^Business date \d/);
  await press('Back');
  await waitFor(() => expect(screen.queryByText(/^Business date \d/)).not.toBeOnTheScreen());
});

test('a temporary password is changed before anything else opens', async () => {
  const { platform } = await renderApp('/(ops)/note', { as: 'newStaff', screens });
  await seen('Choose your own password');
  const fill = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
  fill('Current password', SAMPLE_PASSWORD);
  fill('New password', 'Haveli@2027');
  fill('Confirm new password', 'Haveli@2027');

  // Whatever else is tapped on this screen, such as an alert that lies over it, leads back here.
  act(() => router.push('/(ops)/note'));
  await seen('Choose your own password');
  fill('Current password', SAMPLE_PASSWORD);
  fill('New password', 'Haveli@2027');
  fill('Confirm new password', 'Haveli@2027');

  platform.fault({ path: '/auth/change-password', lose: 'request' });
  await press('Change password');
  await seen(/may already be in force/);
  await press('Change password');
  await seen('Sign In');
  expect(alert.mock.calls.map(([title]) => title)).toEqual(['Password changed']);
});
