import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { RatePlan } from '@/core/domain/hotels/hotel';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { alert, answer, button, press, type } from '@/core/testing/user';
import type { Platform } from '../../../platform/platform';
import { sampleId } from '../../../platform/sample-id';

const HAVELI = sampleId('hotel', 2);

const present = (label: string) => waitFor(() => screen.getByLabelText(label));
const plansOf = async (platform: Platform): Promise<RatePlan[]> =>
  (await platform.act('hotelier', `GET /rate-plans/manage?hotelId=${HAVELI}`)).data;

test('a changed description leaves the rate alone, be it a colleague’s new one, however late the room categories come', async () => {
  const platform = startPlatform();
  const { fetch } = platform;
  let bringRooms = () => {};
  const rooms = new Promise<void>((resolve) => (bringRooms = resolve));
  platform.fetch = async (request) => {
    if (request.url.includes('/rooms/hotel/')) await rooms;
    return fetch(request);
  };
  await renderApp(`/rate-plans?hotelId=${HAVELI}`, { as: 'hotelier', platform });
  await seen('Advance Saver');
  const before = await plansOf(platform);

  await press('Edit Advance Saver');
  expect(screen.queryByText('Edit Rate Plan')).toBeNull();
  bringRooms();
  await present('Description');
  const edited = before.find(({ name }) => name === 'Advance Saver');
  await platform.act('hotelier', `PUT /rooms/${edited?.roomId}`, { basePrice: 6000 });
  await platform.act('hotelier', `PUT /rate-plans/${edited?.id}`, { basePrice: 5150 });
  await type('Description', 'Served in the courtyard.');
  await press('Save Changes');
  await answer('Success');
  const after = (await plansOf(platform)).find(({ id }) => id === edited?.id);
  expect(after).toMatchObject({ basePrice: 5150, description: 'Served in the courtyard.' });
});

test('a new plan whose reply is lost is there once, and can be deleted', async () => {
  const { platform } = await renderApp(`/rate-plans?hotelId=${HAVELI}`, { as: 'hotelier' });
  await seen('Advance Saver');
  await press('+ New Plan');
  await type('Plan Name *', 'Winter Tea');
  await press('Create Plan');
  await seen('Please select the room type this plan prices.');
  fireEvent.press(screen.getByRole('radio', { name: /^Courtyard Room/ }));
  await type('Adjustment', '-10');
  await seen('₹3,780.00/night');
  platform.fault({ method: 'POST', path: '/rate-plans', lose: 'reply' });
  platform.fault({ path: '/rate-plans/manage', status: 403, message: 'Not now.' });
  await press('Create Plan');
  await seen(/may have been done/);
  await press('Retry');
  await answer('Success');
  expect((await plansOf(platform)).filter(({ name }) => name === 'Winter Tea')).toMatchObject([
    { basePrice: 3780, isActive: true },
  ]);

  await press('Delete Winter Tea');
  await answer('Delete Rate Plan', 'Delete');
  await answer('Deleted');
  expect((await plansOf(platform)).some(({ name }) => name === 'Winter Tea')).toBe(false);
});

test('a plan that is still there is not told as deleted because another hotel is looked at', async () => {
  const { platform } = await renderApp(`/rate-plans?hotelId=${HAVELI}`, { as: 'hotelier' });
  await seen('Advance Saver');
  await press('Delete Advance Saver');
  platform.fault({ method: 'DELETE', lose: 'request', delay: 300 });
  await answer('Delete Rate Plan', 'Delete');
  fireEvent.press(button('Dune & Lantern Camp'));
  await seen(/^Network error/);
  expect(alert.mock.lastCall?.[0]).not.toBe('Deleted');
});
