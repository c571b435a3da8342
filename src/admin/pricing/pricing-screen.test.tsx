import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { answer, press, ready, type } from '@/core/testing/user';
import type { Platform } from '../../../platform/platform';
import type { PricingSettings } from './pricing-rules';

let platform: Platform;
beforeEach(() => {
  platform = startPlatform();
});

const settings = async (): Promise<PricingSettings> =>
  (await platform.act('admin', 'GET /pricing-settings')).data;
const overrideOf = async (name: string) =>
  (await settings()).hotels.find(({ hotelName }) => hotelName === name)?.override;

test('a comma is a point, a colleague’s other value stays, and a lost reply counts as saved', async () => {
  platform.fault({ path: '/pricing-settings', status: 403, message: 'Not now.' });
  await renderApp('/pricing', { as: 'admin', platform });
  await seen('Could not load the markup');
  expect(screen.queryByLabelText('Markup')).toBeNull();
  await press('Retry');
  await seen('Hotel overrides');

  await type('Markup', '7,5');
  expect(screen.getByLabelText('Markup')).toHaveProp('value', '7.5');
  await platform.act('admin', 'PUT /pricing-settings/platform', {
    publicMarkupPercent: 1,
    publicMinMarginPercent: 4,
  });
  platform.fault({ method: 'PUT', path: '/pricing-settings/platform', lose: 'reply' });
  await press('Save platform defaults');
  await answer('Saved');
  expect((await settings()).platform).toEqual({ publicMarkupPercent: 7.5, publicMinMarginPercent: 4 });
});

test('an override changed twice in a row keeps both changes, and is reset', async () => {
  const name = 'Lakeside Manor';
  await renderApp('/pricing', { as: 'admin', platform });
  await seen('Hotel overrides');
  fireEvent.changeText(screen.getByLabelText('Search hotels'), name);
  for (const [label, value] of [
    ['Markup', '12'],
    ['Minimum margin', '5'],
  ] as const) {
    fireEvent.press(screen.getByText(name));
    await ready('Save override');
    await type(label, value);
    await press('Save override');
    expect(await answer('Saved')).toBe('Hotel override saved.');
  }
  expect(await overrideOf(name)).toEqual({ publicMarkupPercent: 12, publicMinMarginPercent: 5 });

  await press(`Reset ${name} to platform`);
  await answer('Use platform defaults?', 'Reset');
  await waitFor(() => expect(screen.queryByText('OVERRIDE')).not.toBeOnTheScreen());
});

test('hotels that a search hides stay chosen', async () => {
  await renderApp('/pricing', { as: 'admin', platform });
  await seen('Hotel overrides');
  await press('Bulk edit');
  for (const name of ['Lakeside Manor', 'Rathore Haveli']) {
    fireEvent.changeText(screen.getByLabelText('Search hotels'), name);
    fireEvent.press(screen.getByRole('checkbox', { name: new RegExp(name) }));
  }
  await seen('2 selected');
  await press('Set markup');
  await ready('Save override');
  await type('Markup', '9');
  await press('Save override');
  expect(await answer('Saved')).toBe('Override saved for 2 hotels.');
  expect(await overrideOf('Lakeside Manor')).toEqual({
    publicMarkupPercent: 9,
    publicMinMarginPercent: null,
  });
  expect(screen.queryByRole('checkbox')).toBeNull();
});
