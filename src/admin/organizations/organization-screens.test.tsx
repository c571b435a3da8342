import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { alert, answer, press, type } from '@/core/testing/user';
import { sampleAccounts } from '../../../platform/accounts/sample-accounts';
import { sampleId } from '../../../platform/sample-id';
import type { Organization } from './organization';

const PATH = '/ops/admin/organizations';
const HERITAGE = sampleId('organization', 1);
const HILL_STATIONS = sampleId('organization', 3);
const TEA_COTTAGES = sampleId('hotel', 15);
const FORT_HOUSE = sampleId('hotel', 14);

let platform: ReturnType<typeof startPlatform>;
beforeEach(() => {
  platform = startPlatform();
});

const organizationNow = async (id: string): Promise<Organization> =>
  (await platform.act('admin', `GET ${PATH}`)).data.data.find((one: Organization) => one.id === id);
const open = (path: string) => renderApp(`/(admin)/${path}`, { as: 'admin', platform });

test('each organization changes its status by itself, and says why it could not', async () => {
  await open('organizations');
  await press('Suspend: Coral House');
  platform.fault({ method: 'PATCH', path: `${PATH}/*`, delay: 1500 });
  await answer('Suspend Coral House?', 'Suspend');
  expect(screen.getByRole('button', { name: 'Suspend: Coral House' })).toBeDisabled();
  platform.fault({ method: 'PATCH', path: `${PATH}/*`, status: 409, message: 'Not now' });
  await press('Reactivate: Rathore Hill Stations');
  await answer('Reactivate Rathore Hill Stations?', 'Reactivate');
  expect(await answer('Could not change status')).toBe('Not now');
  await answer('Organization suspended');
  await waitFor(() => expect(screen.getAllByText('Suspended').length).toBe(2));
});

test('a rename whose reply is lost is there all the same, and closes its sheet', async () => {
  await open('organizations');
  await press('Rename: Coral House');
  await press('Save name');
  await seen('That is already the name.');
  await type('Organization name', ' Coral Stays ');
  platform.fault({ method: 'PATCH', path: `${PATH}/*`, lose: 'reply' });
  await press('Save name');
  await answer('Organization renamed');
  await seen('Coral Stays');
  expect(screen.queryByText('Rename organization')).toBeNull();
});

test('a new owner stays the owner when a hotel is corrected from a form seen before', async () => {
  await open(`hotels/edit?id=${TEA_COTTAGES}`);
  await waitFor(() => screen.getByLabelText('Phone Number'));
  act(() => router.replace(`/(admin)/organizations/transfer?id=${HILL_STATIONS}`));
  await seen(/^Still missing: the new owner, a reason/);
  expect(screen.queryByRole('radio', { name: /Vikram Rathore/ })).toBeNull();
  await press(/^Maria Fernandes/, 'radio');
  await type('Reason (audit log)', 'Sold');
  await type(/^Type “Rathore Hill Stations”/, 'Rathore Hill Stations');
  // One hotel more would change hands than the administrator has read of.
  await platform.act('admin', `POST ${PATH}/${HILL_STATIONS}/properties`, { propertyIds: [FORT_HOUSE] });
  await press('Transfer ownership');
  await answer('Transfer failed');
  await seen(/Rathore Tea Cottages, Rathore Fort House/);
  platform.fault({ path: '*/transfer-ownership', lose: 'reply' });
  await press('Transfer ownership');
  await answer('Ownership transferred');
  expect((await organizationNow(HILL_STATIONS)).owner?.name).toBe('Maria Fernandes');

  act(() => router.replace(`/(admin)/hotels/edit?id=${TEA_COTTAGES}`));
  await waitFor(() => screen.getByLabelText('Phone Number'));
  await type('Phone Number', '+91 90000 12345');
  await press('Save Changes');
  await answer('Success');
  const hotel = (await platform.act('admin', `GET /hotels/${TEA_COTTAGES}`)).data;
  expect(hotel).toMatchObject({
    phoneNumber: '+91 90000 12345',
    ownerId: sampleAccounts.smallHotelier.id,
  });
});

test('a check that failed says so and can be repeated; then the hotel is unlinked', async () => {
  platform.fault({ path: '*/move-check', status: 403, message: 'The check is closed' });
  await open(`organizations/unlink?id=${HILL_STATIONS}`);
  await waitFor(() => screen.getByRole('radio', { name: /^Rathore Tea Cottages/ }));
  await press(/^Rathore Tea Cottages/, 'radio');
  await seen('The check is closed');
  await press('Unlink property');
  await waitFor(() => expect(screen.getAllByText('The check is closed').length).toBe(2));
  await press('Check again');
  await seen('No open work: this property can be unlinked.');
  await type('Reason (audit log)', 'Renovation');
  await type(/^Type “/, 'Rathore Tea Cottages');
  await press('Unlink property');
  await answer('Unlink property?', 'Unlink');
  await answer('Property unlinked');
  expect((await organizationNow(HILL_STATIONS)).properties).toEqual([]);
});

test('after a lost request each hotel is still asked about by its own name', async () => {
  await platform.act('admin', `POST ${PATH}/${HILL_STATIONS}/properties`, { propertyIds: [FORT_HOUSE] });
  await open(`organizations/unlink?id=${HILL_STATIONS}`);
  await waitFor(() => screen.getByRole('radio', { name: /^Rathore Tea Cottages/ }));
  const unlink = async (name: string) => {
    await press(new RegExp(`^${name}`), 'radio');
    await seen('No open work: this property can be unlinked.');
    await type('Reason (audit log)', 'Renovation');
    await type(/^Type “/, name);
    await press('Unlink property');
  };
  await unlink('Rathore Tea Cottages');
  platform.fault({ path: '*/unlink', lose: 'request' });
  await answer('Unlink property?', 'Unlink');
  await seen(/may have been done all the same/);

  await unlink('Rathore Fort House');
  expect(await answer('Unlink property?', 'Cancel')).toMatch(/^Unlink Rathore Fort House from/);

  await unlink('Rathore Tea Cottages');
  await answer('Send again?', 'Send again');
  await answer('Unlink property?', 'Unlink');
  await answer('Property unlinked');
  expect((await organizationNow(HILL_STATIONS)).properties).toMatchObject([{ name: 'Rathore Fort House' }]);
});

test('a lost request does not count as done when a colleague has linked the hotel elsewhere', async () => {
  await open('organizations/onboard');
  await waitFor(() => screen.getByLabelText('Organization name'));
  await type('Organization name', 'Rathore Forts');
  await press(/^Vikram Rathore/, 'radio');
  await press(/^Rathore Fort House/, 'checkbox');
  await press('Create organization');
  await platform.act('admin', `POST ${PATH}/${HILL_STATIONS}/properties`, { propertyIds: [FORT_HOUSE] });
  platform.fault({ method: 'POST', path: PATH, lose: 'request' });
  await answer('Create organization?', 'Create');
  await waitFor(() =>
    expect(screen.queryByRole('checkbox', { name: /^Rathore Fort House/ })).not.toBeOnTheScreen(),
  );
  await seen(/may have been done all the same/);
  expect(alert.mock.calls.map(([title]) => title)).not.toContain('Organization onboarded');
});

test('a hotel that was linked elsewhere meanwhile leaves the choice', async () => {
  await open(`organizations/onboard?id=${HERITAGE}`);
  await waitFor(() => screen.getByRole('checkbox', { name: /^Rathore Fort House/ }));
  await press(/^Rathore Fort House/, 'checkbox');
  await press(/^Rathore Lake Lodge/, 'checkbox');
  await platform.act('admin', `POST ${PATH}/${HILL_STATIONS}/properties`, { propertyIds: [FORT_HOUSE] });
  await press('Add properties');
  await answer('Add properties?', 'Add');
  await seen(/^Rathore Fort House is linked to/);
  await waitFor(() =>
    expect(screen.queryByRole('checkbox', { name: /^Rathore Fort House/ })).not.toBeOnTheScreen(),
  );
  await press('Add properties');
  await seen(/can no longer be linked/);
  await seen(/^Properties \(1 selected/);
  platform.fault({ method: 'POST', path: `${PATH}/*`, lose: 'reply' });
  await press('Add properties');
  await answer('Add properties?', 'Add');
  await answer('Properties added');
  expect((await organizationNow(HERITAGE)).properties).toHaveLength(3);
});
