import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import type { Platform } from '../../../platform/platform';
import type { PricingSettings } from './pricing-rules';

const alert = jest.spyOn(Alert, 'alert').mockImplementation();
let platform: Platform;
beforeEach(() => {
  alert.mockClear();
  platform = startPlatform();
});

const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
const ready = (name: string | RegExp) =>
  waitFor(() => expect(screen.getByRole('button', { name })).toBeEnabled());

async function answer(title: string, choice = 'OK') {
  await waitFor(() => expect(alert.mock.lastCall?.[0]).toBe(title));
  const [, message, buttons] = alert.mock.lastCall ?? [];
  alert.mockClear();
  await act(async () => buttons?.find(({ text }) => text === choice)?.onPress?.());
  return message;
}

const settings = async (): Promise<PricingSettings> =>
  (await platform.act('admin', 'GET /pricing-settings')).data;
const overrideOf = async (name: string) =>
  (await settings()).hotels.find(({ hotelName }) => hotelName === name)?.override;

/** The field of the sheet stands behind that of the platform. */
function lastField(label: string) {
  const field = screen.getAllByLabelText(label).at(-1);
  if (!field) throw new Error(`No field ${label}`);
  return field;
}
const type = (label: string, text: string) => fireEvent.changeText(lastField(label), text);

test('a comma is a point, a colleague’s other value stays, and a lost reply counts as saved', async () => {
  platform.fault({ path: '/pricing-settings', status: 403, message: 'Not now.' });
  await renderApp('/pricing', { as: 'admin', platform });
  await seen('Could not load the markup');
  expect(screen.queryByLabelText('Markup')).toBeNull();
  press('Retry');
  await seen('Hotel overrides');

  type('Markup', '7,5');
  expect(lastField('Markup')).toHaveProp('value', '7.5');
  await platform.act('admin', 'PUT /pricing-settings/platform', {
    publicMarkupPercent: 1,
    publicMinMarginPercent: 4,
  });
  platform.fault({ method: 'PUT', path: '/pricing-settings/platform', lose: 'reply' });
  press('Save platform defaults');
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
    type(label, value);
    press('Save override');
    expect(await answer('Saved')).toBe('Hotel override saved.');
  }
  expect(await overrideOf(name)).toEqual({ publicMarkupPercent: 12, publicMinMarginPercent: 5 });

  await ready(`Reset ${name} to platform`);
  press(`Reset ${name} to platform`);
  await answer('Use platform defaults?', 'Reset');
  await waitFor(() => expect(screen.queryByText('OVERRIDE')).not.toBeOnTheScreen());
});

test('hotels that a search hides stay chosen', async () => {
  await renderApp('/pricing', { as: 'admin', platform });
  await seen('Hotel overrides');
  press('Bulk edit');
  for (const name of ['Lakeside Manor', 'Rathore Haveli']) {
    fireEvent.changeText(screen.getByLabelText('Search hotels'), name);
    fireEvent.press(screen.getByRole('checkbox', { name: new RegExp(name) }));
  }
  await seen('2 selected');
  press('Set markup');
  await ready('Save override');
  type('Markup', '9');
  press('Save override');
  expect(await answer('Saved')).toBe('Override saved for 2 hotels.');
  expect(await overrideOf('Lakeside Manor')).toEqual({
    publicMarkupPercent: 9,
    publicMinMarginPercent: null,
  });
  expect(screen.queryByRole('checkbox')).toBeNull();
});
