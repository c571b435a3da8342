import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { openPhotoLibrary, type PickedAsset } from '@/core/device/photo-library';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { HEIC_HINT } from '@/core/photos/photo-rules';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { alert, answer, button, press, ready, type } from '@/core/testing/user';
import type { Platform } from '../../platform/platform';

jest.mock('@/core/device/photo-library', () => ({ openPhotoLibrary: jest.fn() }));
const library = jest.mocked(openPhotoLibrary);

beforeEach(() => {
  library.mockReset();
});

const MEGABYTE = 1024 * 1024;
const photo = (name: string, more: Partial<PickedAsset> = {}): PickedAsset => ({
  uri: `file:///${name}`,
  fileName: `${name}.jpg`,
  mimeType: 'image/jpeg',
  fileSize: MEGABYTE,
  ...more,
});

const open = (tab: string) => fireEvent.press(screen.getByRole('tab', { name: new RegExp(tab) }));
const field = (label: string) => screen.getByLabelText(label).props;

const EXAMPLES = 'Are these your rooms?';
/** With the example rooms. */
async function create() {
  await press('Create Property');
  await answer(EXAMPLES, 'Create Property');
}

/** What the platform was asked to change, in order. */
function watch(platform: Platform): string[] {
  const changes: string[] = [];
  const reply = platform.fetch;
  platform.fetch = (request) => {
    const path = new URL(request.url).pathname.replace('/api/v1', '').replace(/[0-9a-f-]{36}/g, ':id');
    if (request.method !== 'GET' && /^.(hotels|storage)/.test(path))
      changes.push(`${request.method} ${path}`);
    return reply(request);
  };
  return changes;
}

const hotelsOf = async (platform: Platform, who: string): Promise<Hotel[]> =>
  (await platform.act(who, 'GET /hotels/my-hotels')).data;

async function openNewProperty() {
  const platform = startPlatform();
  const changes = watch(platform);
  await renderApp('/properties/create', { as: 'newHotelier', platform });
  await seen('Add New Property');
  await type('Hotel Name *', 'Juniper Homestay');
  open('Location');
  await type('Address Line 1 *', '2 Sankar Road');
  await type('City *', 'Leh');
  await type('State / Province *', 'Ladakh');
  await type('Country *', 'India');
  return { platform, changes };
}

async function openEdited(name: string) {
  const platform = startPlatform();
  const hotel = (await hotelsOf(platform, 'hotelier')).find((one) => one.name === name);
  if (!hotel) throw new Error(`no ${name}`);
  await renderApp(`/properties/edit?id=${hotel.id}`, { as: 'hotelier', platform });
  await seen('Basic Property Information');
  const now = async () => (await hotelsOf(platform, 'hotelier')).find(({ id }) => id === hotel.id);
  return { platform, hotel, now };
}

test('a refused property says on which tab it has to be mended, and keeps what was typed', async () => {
  const { changes } = await openNewProperty();
  await type('City *', ' ');
  open('Policies');
  await press('Create Property');
  expect(await answer('Validation Error')).toBe('City is required.');
  expect(screen.getByText('⚠️ City is required.')).toBeVisible();
  expect(screen.getByLabelText('Pet Policy')).toBeVisible();
  await press('Go to Location');
  expect(field('Address Line 1 *').value).toBe('2 Sankar Road');
  expect(changes).toEqual([]);
});

test('the back arrow asks before a new property is lost, and “Cancel” means it', async () => {
  await openNewProperty();
  await press('Back');
  await answer('Leave without saving?', 'Stay');
  expect(field('Address Line 1 *').value).toBe('2 Sankar Road');
  await press('Cancel');
  await seen('Hotelier Portal');
});

test('the example rooms of a new hotel are sold only by somebody who means it', async () => {
  const { platform, changes } = await openNewProperty();
  await press('Create Property');
  const rooms = 'Deluxe Room: ₹120.00 a night\nExecutive Suite: ₹220.00 a night';
  expect(await answer(EXAMPLES, 'Change rooms')).toContain(rooms);
  expect(changes).toEqual([]);
  const [price] = screen.getAllByLabelText('Base Nightly Price *');
  expect(screen.getAllByText('In INR')).toHaveLength(2);
  fireEvent.changeText(price ?? screen.root, '2,400');
  await press('Create Property');
  expect(await answer(EXAMPLES, 'Create Property')).not.toContain('Deluxe Room');
  await answer('Success');
  const [hotel] = await hotelsOf(platform, 'newHotelier');
  const [own, example] = hotel?.customRoomCategories ?? [];
  expect(own).toMatchObject({ basePrice: 2400 });
  expect([own?.description, example?.description]).toEqual([undefined, expect.stringMatching(/suite/)]);
  await press('Edit Details');
  await seen('Basic Property Information');
  open('Rooms');
  await seen('Rooms on sale are not changed here');
});

/** The platform looks into a file and sees that it is none it takes. */
const badPhoto = photo('bad', { uri: '0000ftypheic' });

test('photos go after the new hotel, and those that fail are named without undoing it', async () => {
  const { platform, changes } = await openNewProperty();
  open('Photos');
  library.mockResolvedValueOnce([photo('front')]);
  await press('Select Cover Photo');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Change Cover' })).toBeVisible());
  library.mockResolvedValueOnce([photo('hall'), photo('roof', { fileSize: 25 * MEGABYTE }), badPhoto]);
  await press('+ Add Photos');
  await waitFor(() => expect(screen.getAllByLabelText(/^Photo/).length).toBe(3));

  platform.fault({ method: 'POST', path: '/hotels', delay: 1000 });
  await create();
  open('Basic');
  expect(field('Hotel Name *').editable).toBe(false);
  const gallery = 'POST /storage/hotels/:id/gallery';
  expect(await answer('Hotel saved, images not uploaded')).toMatch(/upload: 1 gallery photo\(s\)\. Please/);
  expect(changes).toEqual(['POST /hotels', 'POST /storage/hotels/:id/cover', gallery, gallery, gallery]);
  await seen('Property Management');
  expect(screen.getByText('2 Images uploaded')).toBeVisible();
  expect(await hotelsOf(platform, 'newHotelier')).toHaveLength(1);
});

test('a hotel whose answer is lost is found again, and its photos go to it', async () => {
  const { platform, changes } = await openNewProperty();
  open('Photos');
  library.mockResolvedValueOnce([photo('front')]);
  await press('Select Cover Photo');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Change Cover' })).toBeVisible());
  platform.fault({ method: 'POST', path: '/hotels', lose: 'reply' });
  platform.fault({ path: '/hotels/my-hotels', status: 403 });
  platform.fault({ method: 'POST', path: '/storage/*', lose: 'reply' });
  await create();
  expect(await answer('Error')).toMatch(/may have been done/);
  expect(screen.getByRole('button', { name: 'Create Property' })).toBeDisabled();
  await press('Retry');
  expect(await answer('Success')).toMatch(/^Hotel property created successfully!/);
  expect(changes).toEqual(['POST /hotels', 'POST /storage/hotels/:id/cover']);
  expect(await hotelsOf(platform, 'newHotelier')).toHaveLength(1);
});

test('a hotel that arrives late takes what was changed since, and there is no second one', async () => {
  const { platform, changes } = await openNewProperty();
  let body = {};
  const reply = platform.fetch;
  platform.fetch = async (request) => {
    if (request.method === 'POST') body = await request.clone().json();
    return reply(request);
  };
  platform.fault({ method: 'POST', path: '/hotels', lose: 'request' });
  await create();
  expect(await answer('Error')).toMatch(/may have been done/);
  open('Basic');
  await type('Hotel Name *', 'Juniper Guest House');

  await platform.act('newHotelier', 'POST /hotels', body);
  changes.length = 0;
  await press('Create Property');
  await seen(/^“Juniper Homestay” has been saved after all/);
  await press('Create Property');
  await answer('Success');
  expect(changes).toEqual(['PUT /hotels/:id']);
  expect((await hotelsOf(platform, 'newHotelier')).map(({ name }) => name)).toEqual(['Juniper Guest House']);
});

test('a colleague’s changes stay, also beside one’s own in the tax details', async () => {
  const { platform, hotel, now } = await openEdited('Rathore Haveli');
  open('Tax');
  await type('State Code', '08');
  const taxInfo = { ...hotel.taxInfo, gstin: '08ABCDE1234F1Z5' };
  await platform.act('hotelier', `PUT /hotels/${hotel.id}`, { taxInfo, description: 'Painted anew.' });
  platform.fault({ method: 'PUT', lose: 'reply' });
  await press('Save Changes');
  await answer('Success');
  expect(await now()).toMatchObject({
    description: 'Painted anew.',
    taxInfo: { gstin: '08ABCDE1234F1Z5', stateCode: '08' },
  });
});

test('a small edit changes nothing else, and the next one undoes nothing', async () => {
  const { platform, hotel, now } = await openEdited('Rathore Haveli');
  await type('Phone Number', '+91 141 555 0101');
  await type('Website URL', 'https://haveli.example');
  await press('Save Changes');
  await answer('Success');
  await seen('Property Management');
  const { policies = [], ...saved } = (await now()) ?? { id: '' };
  const { policies: before = [], taxInfo: _, ...rest } = hotel;
  const changes = { phoneNumber: '+91 141 555 0101', website: 'https://haveli.example' };
  expect(saved).toMatchObject({ ...rest, ...changes });
  expect(saved).not.toHaveProperty('customRoomCategories');
  expect(policies).toEqual(expect.arrayContaining(before));

  await platform.act('hotelier', 'PUT /payments/settings', { hotelId: hotel.id, advancePaymentPercent: 40 });
  await press('Edit Details');
  await waitFor(() => expect(field('Website URL').value).toBe('https://haveli.example'));
  await type('Website URL', '');
  await press('Save Changes');
  expect(await answer('Hotel saved, some details kept')).toMatch(/still there: Website URL\./);
  expect(await now()).toMatchObject({ ...changes, advancePaymentPercent: 40 });
});

test('back from a saved property leads on, not to the same property once more', async () => {
  await renderApp('/(hotelier)/properties', { as: 'hotelier', platform: startPlatform() });
  await press('Overview & Details');
  await press('Edit Details');
  await type('Phone Number', '+91 294 555 0199');
  await press('Save Changes');
  await answer('Success');
  await seen('Property Management');
  await press('Back');
  await seen('My Properties');
});

test('an edit starts from nothing older than its opening', async () => {
  const platform = startPlatform();
  const hotel = (await hotelsOf(platform, 'hotelier')).find(({ status }) => status === 'pending_approval');
  await renderApp(`/properties/edit?id=${hotel?.id}`, { as: 'smallHotelier', platform });
  await seen('Property not found or access denied.');

  platform.fault({ path: '/hotels/*', status: 500, times: 3 });
  await renderApp(`/properties/edit?id=${hotel?.id}`, { as: 'hotelier', platform });
  await waitFor(() => screen.getByText('Could not load this property'));
  await press('Retry');
  await seen('Basic Property Information');
}, 20_000);

test('a list that did not load is not an empty one', async () => {
  const platform = startPlatform();
  platform.fault({ path: '/hotels/my-hotels', status: 500, times: 3 });
  await renderApp('/properties', { as: 'newHotelier', platform });
  await waitFor(() => screen.getByText('Could not load your properties'));
  expect(screen.queryByText('No Properties Found')).toBeNull();
  await press('Retry');
  await seen('No Properties Found');
}, 20_000);

test('the gallery tells exactly which photos arrived, and deletes one of them once', async () => {
  const platform = startPlatform();
  const changes = watch(platform);
  const [hotel] = await hotelsOf(platform, 'hotelier');
  await renderApp(`/properties/gallery?hotelId=${hotel?.id}`, { as: 'hotelier', platform });
  await seen('3 of 10 photos uploaded');

  const heavy = { fileSize: 11 * MEGABYTE };
  library.mockResolvedValueOnce([
    photo('hall', heavy),
    photo('phone', { mimeType: 'image/heic' }),
    { ...badPhoto, ...heavy },
  ]);
  await ready('+ Add Photos');
  fireEvent.press(button('+ Add Photos'));
  fireEvent.press(button('+ Add Photos'));
  const [added, skipped, missing] = String(await answer('Photos uploaded')).split('\n');
  expect([added, skipped]).toEqual(['1 photo added to the gallery.', `1 skipped: ${HEIC_HINT}`]);
  expect(missing).toMatch(/^1 not uploaded: gallery_\d+_2.jpg is not a JPEG/);
  expect(library).toHaveBeenCalledTimes(1);

  platform.fault({ method: 'POST', path: '/storage/*', lose: 'request' });
  library.mockResolvedValueOnce([photo('roof')]);
  await press('+ Add Photos');
  await seen(/^Failed to upload gallery photos: Network error\..*may have arrived/);
  platform.fault({ method: 'POST', path: '/storage/*', lose: 'reply' });
  library.mockResolvedValueOnce([photo('roof')]);
  await press('+ Add Photos');
  expect(await answer('Photos uploaded')).toBe('1 photo added to the gallery.');
  await seen('5 of 10 photos uploaded');
  platform.fault({ method: 'POST', path: '/storage/*', lose: 'reply' });
  library.mockResolvedValueOnce([photo('front')]);
  await press('Change Cover Photo');
  expect(await answer('Success')).toBe('Cover photo updated successfully!');

  changes.length = 0;
  platform.fault({ method: 'DELETE', delay: 200, lose: 'reply' });
  await press('Remove photo 2');
  await answer('Delete Image', 'Delete');
  fireEvent.press(button('Remove photo 3'));
  await answer('Success');
  await seen('4 of 10 photos uploaded');
  expect(changes).toEqual(['DELETE /storage/hotels/:id/gallery']);
});

test('a room photo that the server did not store is no success', async () => {
  const platform = startPlatform();
  const [hotel] = await hotelsOf(platform, 'hotelier');
  const [room] = (await platform.act('hotelier', `GET /rooms/hotel/${hotel?.id}`)).data;
  await renderApp(`/rooms/images?roomId=${room.id}`, { as: 'hotelier', platform });
  await seen('Photo Guidelines');

  library.mockRejectedValueOnce(new Error('Missing permission'));
  await press('+ Add Photos');
  await seen(/^Allow photo access/);

  const reply = platform.fetch;
  platform.fetch = async (request) =>
    request.method === 'POST' ? Response.json({ data: { urls: [] } }) : reply(request);
  library.mockResolvedValueOnce([photo('bed')]);
  await press('+ Add Photos');
  await seen('Failed to upload room photos: The server did not save any photo. Please try again.');
  expect(alert).not.toHaveBeenCalled();

  platform.fetch = reply;
  library.mockResolvedValueOnce([photo('bed')]);
  await press('+ Add Photos');
  expect(await answer('Photos uploaded')).toBe('1 photo saved to this room category.');
  await press(`Photo ${room.imageUrls.length + 1}`);
  await press('✕ Close');
  expect(screen.queryByText('✕ Close')).toBeNull();
});
