import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import type { RatePlan } from '@/core/domain/hotels/hotel';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import type { Platform } from '../../../platform/platform';
import { sampleId } from '../../../platform/sample-id';

const alert = jest.spyOn(Alert, 'alert').mockImplementation();
beforeEach(() => alert.mockClear());

const HAVELI = sampleId('hotel', 2);

const button = (name: string) => screen.getByRole('button', { name });
/** Buttons on the cards rest for a moment after they have appeared. */
async function press(name: string) {
  await waitFor(() => expect(button(name)).toBeEnabled());
  fireEvent.press(button(name));
}
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
const present = (label: string) => waitFor(() => screen.getByLabelText(label));
const alerted = (title: string) => waitFor(() => expect(alert.mock.lastCall?.[0]).toBe(title));
const plansOf = async (platform: Platform): Promise<RatePlan[]> =>
  (await platform.act('hotelier', `GET /rate-plans/manage?hotelId=${HAVELI}`)).data;

test('a changed description leaves the rate alone, be it a colleague’s new one, however late the room categories come', async () => {
  const platform = startPlatform();
  platform.fault({ path: `/rooms/hotel/${HAVELI}`, delay: 1500 });
  await renderApp(`/rate-plans?hotelId=${HAVELI}`, { as: 'hotelier', platform });
  await seen('Advance Saver');
  const before = await plansOf(platform);

  await press('Edit Advance Saver');
  expect(screen.queryByText('Edit Rate Plan')).toBeNull();
  await present('Description');
  const edited = before.find(({ name }) => name === 'Advance Saver');
  await platform.act('hotelier', `PUT /rooms/${edited?.roomId}`, { basePrice: 6000 });
  await platform.act('hotelier', `PUT /rate-plans/${edited?.id}`, { basePrice: 5150 });
  type('Description', 'Served in the courtyard.');
  await press('Save Changes');
  await alerted('Success');
  const after = (await plansOf(platform)).find(({ id }) => id === edited?.id);
  expect(after).toMatchObject({ basePrice: 5150, description: 'Served in the courtyard.' });
});

test('a new plan whose reply is lost is there once, and can be deleted', async () => {
  const { platform } = await renderApp(`/rate-plans?hotelId=${HAVELI}`, { as: 'hotelier' });
  await seen('Advance Saver');
  await press('+ New Plan');
  await present('Plan Name *');
  type('Plan Name *', 'Winter Tea');
  await press('Create Plan');
  await seen('Please select the room type this plan prices.');
  fireEvent.press(screen.getByRole('radio', { name: /^Courtyard Room/ }));
  type('Adjustment', '-10');
  await seen('₹3,780.00/night');
  platform.fault({ method: 'POST', path: '/rate-plans', lose: 'reply' });
  platform.fault({ path: '/rate-plans/manage', status: 403, message: 'Not now.' });
  await press('Create Plan');
  await seen(/may have been done/);
  fireEvent.press(screen.getAllByRole('button', { name: 'Retry' }).slice(-1)[0] ?? screen.root);
  await alerted('Success');
  expect((await plansOf(platform)).filter(({ name }) => name === 'Winter Tea')).toMatchObject([
    { basePrice: 3780, isActive: true },
  ]);

  await press('Delete Winter Tea');
  await alerted('Delete Rate Plan');
  const buttons = alert.mock.lastCall?.[2];
  await act(async () => buttons?.find(({ text }) => text === 'Delete')?.onPress?.());
  await alerted('Deleted');
  expect((await plansOf(platform)).some(({ name }) => name === 'Winter Tea')).toBe(false);
});

test('a plan that is still there is not told as deleted because another hotel is looked at', async () => {
  const { platform } = await renderApp(`/rate-plans?hotelId=${HAVELI}`, { as: 'hotelier' });
  await seen('Advance Saver');
  await press('Delete Advance Saver');
  await alerted('Delete Rate Plan');
  platform.fault({ method: 'DELETE', lose: 'request', delay: 300 });
  const buttons = alert.mock.lastCall?.[2];
  await act(async () => buttons?.find(({ text }) => text === 'Delete')?.onPress?.());
  fireEvent.press(button('Dune & Lantern Camp'));
  await seen(/^Network error/);
  expect(alert.mock.lastCall?.[0]).not.toBe('Deleted');
});
