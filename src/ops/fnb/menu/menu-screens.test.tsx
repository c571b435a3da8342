import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { openPhotoLibrary } from '@/core/device/photo-library';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen, thinkAWhile } from '@/core/testing/render-app';
import { alert, answer, asked, press, type } from '@/core/testing/user';
import { sampleId } from '../../../../platform/sample-id';
import type { Outlet, OutletMenu } from '../../core/records/menu';
import { dishesOf } from './menu-rules';

jest.mock('@/core/device/photo-library', () => ({ openPhotoLibrary: jest.fn() }));

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;
const COURTYARD = sampleId('outlet', 1);

let platform: ReturnType<typeof startPlatform>;
beforeEach(() => {
  platform = startPlatform();
});

const as = (who: 'foodManager' | 'cook' | 'hotelier', request: string, body?: object) =>
  platform.act(who, request.replace(' ', ` ${HAVELI}/fnb`), body);
const outletNow = async (id = COURTYARD): Promise<Outlet> =>
  (await as('cook', 'GET /outlets')).data.find((outlet: Outlet) => outlet.id === id);
const menuNow = async (): Promise<OutletMenu> => (await as('cook', `GET /outlets/${COURTYARD}/menu`)).data;
const dishNow = async (name: string) => {
  const dish = dishesOf(await menuNow()).find((one) => one.name === name);
  if (!dish) throw new Error(`${name} is not on the menu`);
  return dish;
};

/** The general manager works at two properties. */
async function openAsManager(path: string) {
  await renderApp(path, { as: 'manager', platform });
  await press('Open property list');
  await press('Open Rathore Haveli');
  await seen(/^Business date \d/);
  act(() => router.push(path as never));
}

test('the kitchen finds a dish and marks it as sold out; a lost reply is no failure, a lost request is told', async () => {
  await renderApp('/(ops)/menu', { as: 'cook', platform });
  await seen('Dal Baati Bites');
  expect(screen.queryByText(/Peacock Bar/)).toBeNull();
  expect(screen.queryByText('Add dish')).toBeNull();
  await type('Find a dish', 'naan');
  await waitFor(() => expect(screen.queryByText('Dal Baati Bites')).not.toBeOnTheScreen());

  platform.fault({ path: '*/fnb/items/*', lose: 'reply' });
  fireEvent(screen.getByLabelText('Butter Naan available'), 'valueChange', false);
  await seen('Sold out');
  expect(screen.queryByText(/^Butter Naan: /)).toBeNull();
  expect((await dishNow('Butter Naan')).isAvailable).toBe(false);

  platform.fault({ path: '*/fnb/items/*', lose: 'request' });
  fireEvent(screen.getByLabelText('Butter Naan available'), 'valueChange', true);
  await seen(/^Butter Naan: Network error/);
  await seen('Sold out');
});

test('a lost reply about a dish is not judged by the menu of another outlet', async () => {
  await renderApp('/(ops)/menu', { as: 'foodManager', platform });
  await seen('Dal Baati Bites');
  platform.fault({ path: '*/fnb/items/*', delay: 50, lose: 'reply' });
  fireEvent(screen.getByLabelText('Dal Baati Bites available'), 'valueChange', false);
  const [courtyard, other] = screen.getAllByRole('tab');
  fireEvent.press(other as never);
  await seen(/^Dal Baati Bites: Network error.* may have been done/);
  fireEvent.press(courtyard as never);
  await waitFor(() => expect(screen.queryByText(/^Dal Baati Bites: /)).not.toBeOnTheScreen());
});

test('a category that is hidden while its name is being changed keeps what was typed', async () => {
  await renderApp('/(ops)/menu', { as: 'foodManager', platform });
  await seen('Dal Baati Bites');
  await press(/^Edit category Starters/);
  await type('Name', 'Small plates');
  fireEvent(screen.getByLabelText('Hide category'), 'valueChange', true);
  await seen('Starters (hidden) · 4');
  expect(screen.getByLabelText('Name')).toHaveProp('value', 'Small plates');
  await press('Save');
  await seen('Small plates (hidden) · 4');
  expect(screen.queryByLabelText('Name')).toBeNull();
});

test('a new outlet whose reply is lost opens on its own menu, and no second one is made unasked', async () => {
  await renderApp('/(ops)/menu', { as: 'foodManager', platform });
  await press('+ Outlet');
  await seen('Create outlet');
  await type('Name', 'Sunset Deck');
  platform.fault({ method: 'POST', path: '*/fnb/outlets', lose: 'request' });
  await press('Create outlet');
  await seen(/may have been done/);
  await type('Name', 'Moonrise Deck');
  platform.fault({ method: 'POST', path: '*/fnb/outlets', lose: 'reply' });
  await press('Create outlet');
  await answer('Send again?', 'Send again');
  await answer('Outlet created');
  await seen('The menu is empty');
  // Below the tab and the card, the header too.
  expect(screen.getAllByText('Moonrise Deck').length).toBeGreaterThan(1);
  expect(screen.queryByLabelText('Default prep time (min)')).toBeNull();
});

test('a dish keeps what a colleague has changed meanwhile, and tells when only its photo is missing', async () => {
  const paneer = await dishNow('Paneer Butter Masala');
  await renderApp('/(ops)/menu', { as: 'foodManager', platform });
  await press('Edit Paneer Butter Masala');
  await seen('Best paired with (2/10)');
  await type('Description', 'With cashew');
  const { data: sent } = await as('foodManager', `GET /outlets/${COURTYARD}/menu`);
  const stored = dishesOf(sent).find(({ id }) => id === paneer.id);
  const taps = ['New', 'Spicy'].map((name) => screen.getByRole('button', { name }));
  act(() => taps.forEach((label) => void fireEvent.press(label)));
  await as('foodManager', `PATCH /items/${paneer.id}`, { ...stored, price: 365, tags: ['featured'] });
  await as('cook', `PATCH /items/${paneer.id}`, { isAvailable: false });

  await press('Back');
  await answer('Leave without saving?', 'Stay');
  expect(screen.getByLabelText('Description')).toHaveProp('value', 'With cashew');

  jest
    .mocked(openPhotoLibrary)
    .mockResolvedValueOnce([{ uri: 'file:///paneer.jpg', mimeType: 'image/jpeg' }]);
  await press('Change photo');
  await seen('Uploads when you save the dish.');
  platform.fault({ path: '*/image', status: 413, message: 'Too large.' });
  await press('Save dish');
  expect(await answer('Dish saved')).toBe('But the photo did not upload: Too large.');
  await waitFor(() => expect(screen.queryByText('Save dish')).not.toBeOnTheScreen());
  expect(await dishNow('Paneer Butter Masala')).toMatchObject({
    price: 365,
    tags: ['featured', 'new', 'spicy'],
    description: 'With cashew',
    isAvailable: false,
    imageUrl: paneer.imageUrl,
  });
});

test('a new dish whose reply is lost is there once, and its photo is said to be missing', async () => {
  await renderApp(`/(ops)/menu/item?outletId=${COURTYARD}`, { as: 'foodManager', platform });
  await seen('Add dish');
  await type('Name', 'Kesar Lassi');
  await type('Price', '140');
  jest.mocked(openPhotoLibrary).mockResolvedValueOnce([{ uri: 'file:///lassi.jpg', mimeType: 'image/jpeg' }]);
  await press('Choose photo');
  await seen('Uploads when you save the dish.');
  platform.fault({ method: 'POST', path: '*/items', lose: 'reply' });
  await press('Add dish');
  expect(await answer('Dish added')).toBe('But the photo did not upload: the connection was lost.');
  expect(dishesOf(await menuNow()).filter(({ name }) => name === 'Kesar Lassi')).toHaveLength(1);
});

test('an outlet is switched off in the middle of service only by those who know what that hides', async () => {
  await renderApp(`/(ops)/menu/outlet?outletId=${COURTYARD}`, { as: 'foodManager', platform });
  await seen('Save outlet');
  fireEvent(screen.getByLabelText('Active'), 'valueChange', false);
  await press('Save outlet');
  expect(await answer('Switch Courtyard Restaurant off?', 'Cancel')).toMatch(
    /open orders, kitchen tickets and till are hidden/,
  );
  expect((await outletNow()).isActive).toBe(true);
  await press('Save outlet');
  await answer('Switch Courtyard Restaurant off?', 'Switch off');
  await answer('Outlet saved');
  expect((await outletNow()).isActive).toBe(false);

  alert.mockClear();
  act(() => router.push(`/(ops)/menu/outlet?outletId=${COURTYARD}` as never));
  await seen('Save outlet');
  await type('Name', 'Courtyard');
  await press('Save outlet');
  await answer('Outlet saved');
  expect(alert).toHaveBeenCalledTimes(1);
});

test('a dish of a station that was given up can be moved and saved', async () => {
  const dish = await dishNow('Laal Maas Tikka');
  await renderApp(`/(ops)/menu/item?outletId=${COURTYARD}&itemId=${dish.id}`, {
    as: 'foodManager',
    platform,
  });
  await press('Save dish');
  await seen('Station must be one of: kitchen, bar.');
  fireEvent.press(screen.getByRole('radio', { name: 'kitchen' }));
  await press('Save dish');
  await waitFor(async () => expect((await dishNow('Laal Maas Tikka')).station).toBe('kitchen'));
});

test('guests never pay an account again that the owner has just replaced', async () => {
  await openAsManager(`/(ops)/menu/payments?outletId=${COURTYARD}`);
  await seen('Save UPI details');
  const upiNow = async () => {
    const { upiId, upiPayeeName } = await outletNow();
    return [upiId, upiPayeeName];
  };
  await as('hotelier', `PUT /outlets/${COURTYARD}/upi`, {
    upiId: 'new@icici',
    upiPayeeName: 'Rathore Haveli',
  });
  await type('Payee name', 'Rathore Haveli Hotels');
  await press('Save UPI details');
  await answer('UPI details saved');
  expect(await upiNow()).toEqual(['new@icici', 'Rathore Haveli Hotels']);

  // Another account is named together with the one it replaces, and nothing else is replaced unseen.
  await waitFor(() => expect(screen.getByLabelText('UPI ID')).toHaveProp('value', 'new@icici'));
  await type('UPI ID', 'desk@okaxis ');
  await press('Save UPI details');
  const question = await asked('Use this UPI ID for payments?');
  expect(question).toMatch('will pay to desk@okaxis instead of new@icici.');
  expect(question).toMatch('The QR image stays as it is');
  await as('hotelier', `PUT /outlets/${COURTYARD}/upi`, { upiId: 'newer@icici', upiPayeeName: null });
  thinkAWhile();
  await answer('Use this UPI ID for payments?', 'Use it');
  await seen(/a colleague has just changed the UPI ID to newer@icici/);
  expect(await upiNow()).toEqual(['newer@icici', null]);

  platform.fault({ path: '*/upi', lose: 'reply' });
  await press('Save UPI details');
  await answer('Use this UPI ID for payments?', 'Use it');
  await waitFor(async () => expect(await upiNow()).toEqual(['desk@okaxis', null]));
  await answer('UPI details saved');
});
