import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { queryClient } from '@/core/api/query-client';
import type { RoomCategory } from '@/core/domain/hotels/hotel';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { answer, asked, button, press, ready, type } from '@/core/testing/user';
import type { Platform } from '../../platform/platform';
import { sampleId } from '../../platform/sample-id';
import type { Promotion } from './offers/offer-rules';

const HAVELI = sampleId('hotel', 2);
const LODGE = sampleId('hotel', 13);
const COURTYARD_ROOM = sampleId('room', 20);

const readAgain = () => act(() => queryClient.refetchQueries({ type: 'active' }));
/** A colleague's change is found at the press, or stands in the form by then. */
const FOUND = [
  ['', false],
  [', also after the form has been read again', true],
] as const;

const value = (label: string): unknown => screen.getByLabelText(label).props.value;
const present = (label: string) => waitFor(() => screen.getByLabelText(label));

const roomsOf = async (platform: Platform, hotelId: string): Promise<RoomCategory[]> =>
  (await platform.act('admin', `GET /rooms/hotel/${hotelId}`)).data;
const offersOf = async (platform: Platform): Promise<Promotion[]> =>
  (await platform.act('hotelier', 'GET /promotions/all')).data;

/** The answer is lost, and what would have told what became of it can't be read at first either. */
function loseAll(platform: Platform, path: string, list: string) {
  platform.fault({ method: 'POST', path, lose: 'reply' });
  platform.fault({ method: 'GET', path: list, status: 403, message: 'Not now.' });
}
async function retry() {
  await seen(/may have been done/);
  await press('Retry');
}

test('a price typed before a look at the photos is saved, also when the reply is lost', async () => {
  const { platform } = await renderApp('/rooms', { as: 'hotelier' });
  await seen('Courtyard Room');
  await press('Edit Courtyard Room');
  await type('Base Rate / Night', '4500,50');
  await press('Save Changes');
  await seen(/without commas/);

  await type('Base Rate / Night', '4500');
  await press(/^Photos/);
  await seen('Photo Guidelines');
  await platform.act('hotelier', `PUT /rooms/${COURTYARD_ROOM}`, { totalRooms: 15 });
  act(() => router.back());
  await waitFor(() => expect(value('Total Room Count')).toBe('15'));
  expect(value('Base Rate / Night')).toBe('4500');

  // What a colleague has changed since the last reading stays too.
  await platform.act('hotelier', `PUT /rooms/${COURTYARD_ROOM}`, { extraAdultCharge: 999 });
  platform.fault({ method: 'PUT', lose: 'reply' });
  await press('Save Changes');
  await answer('Saved');
  await seen('₹4,500.00 / night');
  const [room] = await roomsOf(platform, HAVELI);
  expect(room).toMatchObject({ basePrice: 4500, totalRooms: 15, extraAdultCharge: 999 });
});

test.each(FOUND)(
  'a price typed in rupees is not saved in dollars before the user knows%s',
  async (_, isReadAgain) => {
    const { platform } = await renderApp(`/rooms/${COURTYARD_ROOM}`, { as: 'hotelier' });
    await type('Base Rate / Night', '50');
    const stored = async () => (await roomsOf(platform, HAVELI)).find(({ id }) => id === COURTYARD_ROOM);
    const before = await stored();
    await platform.act('hotelier', `PUT /rooms/${COURTYARD_ROOM}`, { currency: 'USD' });
    if (isReadAgain) {
      await readAgain();
      await waitFor(() => expect(value('Currency')).toBe('USD'));
    }
    await press('Save Changes');
    await seen(/^Nothing was saved: this room is now priced in USD, no longer in INR/);
    expect((await stored())?.basePrice).toBe(before?.basePrice);
    await waitFor(() => expect(value('Currency')).toBe('USD'));
    await press('Save Changes');
    await answer('Saved');
    expect(await stored()).toMatchObject({ basePrice: 50, currency: 'USD' });
  },
);

test('a price typed in dollars is saved at once, though the form had opened in rupees', async () => {
  const { platform } = await renderApp(`/rooms/${COURTYARD_ROOM}`, { as: 'hotelier' });
  await present('Currency');
  await platform.act('hotelier', `PUT /rooms/${COURTYARD_ROOM}`, { currency: 'USD' });
  await readAgain();
  await waitFor(() => expect(value('Currency')).toBe('USD'));
  await type('Base Rate / Night', '50');
  await press('Save Changes');
  await answer('Saved');
});

test('a new category whose reply is lost is there once, and a deleted one leaves without a fault', async () => {
  const { platform } = await renderApp(`/rooms?hotelId=${LODGE}`, { as: 'hotelier' });
  await seen('Lake Room');
  await press('+ Add Room');
  await present('Base Price / Night *');
  await type('Room Category Name *', 'Boat House');
  await type('Room Code (Identifier) *', 'boat');
  // In the currency of the lodge's other rooms, where the usual 120 would be next to nothing.
  expect(value('Currency')).toBe('INR');
  await press('Create Room Category');
  await seen('Base price must be a valid non-negative number.');
  await type('Base Price / Night *', '3,000');
  loseAll(platform, '/rooms', `/rooms/hotel/${LODGE}`);
  await press('Create Room Category');
  await retry();
  expect(await answer('Room Created')).toMatch(/needs a rate plan before/);
  await seen('Boat House');
  expect(await roomsOf(platform, LODGE)).toMatchObject([{}, { basePrice: 3000, currency: 'INR' }]);

  await press('Edit Boat House');
  await present('Base Rate / Night');
  platform.fault({ method: 'DELETE', lose: 'reply' });
  await press('Delete Room Category');
  await answer('Delete Room Category', 'Delete');
  await asked('Deleted');
  expect(screen.queryByText('Could not load this room category')).toBeNull();
  await answer('Deleted');
  await waitFor(() => expect(screen.queryByText('Boat House')).not.toBeOnTheScreen());
});

test('rooms that could not be loaded are not said to be missing', async () => {
  const platform = startPlatform();
  platform.fault({ path: '/hotels/my-hotels', status: 403, message: 'Not now.' });
  await renderApp('/rooms', { as: 'newHotelier', platform });
  await seen('Could not load the properties');
  expect(screen.queryByText('No Rooms Added')).toBeNull();
  await press('Retry');
  await seen('No Rooms Added');
  // Without a hotel there is nothing to add a room to.
  expect(screen.queryByRole('button', { name: /Add Room|Create Room/ })).toBeNull();
});

test('bank details are saved to the hotel they were typed for, unless Talvor has locked it', async () => {
  const { platform } = await renderApp('/payment-settings', { as: 'hotelier' });
  await present('Account number');
  const bankOf = async (hotelId: string) =>
    (await platform.act('admin', `GET /payments/settings?hotelId=${hotelId}`)).data.bankDetails;
  const others = await bankOf(LODGE);

  await type('Account number', '0099');
  await platform.act('hotelier', 'PUT /payments/settings', {
    hotelId: HAVELI,
    advancePaymentPercent: 40,
    bankDetails: { ...(await bankOf(HAVELI)), upiId: 'new@arvlbank' },
  });
  platform.fault({ method: 'PUT', delay: 300 });
  await press('Save payment settings');
  fireEvent.press(button('Rathore Lake Lodge'));
  await answer('Saved');
  // With what a colleague has changed meanwhile.
  expect(await bankOf(HAVELI)).toMatchObject({ accountNumber: '0099', upiId: 'new@arvlbank' });
  const { data } = await platform.act('admin', `GET /payments/settings?hotelId=${HAVELI}`);
  expect(data.advancePaymentPercent).toBe(40);
  expect(await bankOf(LODGE)).toEqual(others);

  await press('Rathore Lake Lodge');
  await waitFor(() => expect(value('Account number')).toBe(''));
  await press('Dune & Lantern Camp');
  await seen('Locked by the Talvor team');
  expect(screen.getByLabelText('Account number')).toHaveProp('editable', false);
  expect(screen.queryByRole('button', { name: 'Save payment settings' })).toBeNull();
});

test.each(FOUND)('half of one bank account is not saved beside half of another%s', async (_, isReadAgain) => {
  const { platform } = await renderApp('/payment-settings', { as: 'hotelier' });
  await present('Account number');
  const bankNow = async () =>
    (await platform.act('admin', `GET /payments/settings?hotelId=${HAVELI}`)).data.bankDetails;
  await type('Account number', '0099');
  const other = { ...(await bankNow()), bankName: 'Other Bank', ifscSwift: 'OTHR0000001' };
  await platform.act('hotelier', 'PUT /payments/settings', { hotelId: HAVELI, bankDetails: other });
  if (isReadAgain) await readAgain();
  await press('Save payment settings');
  await seen(/^The bank account has just been changed/);
  expect(await bankNow()).toMatchObject(other);
  await waitFor(() => expect(value('Bank name')).toBe('Other Bank'));
  await press('Save payment settings');
  await answer('Saved');
  expect(await bankNow()).toMatchObject({ ...other, accountNumber: '0099' });
});

test('instructions are saved at once beside a bank account that a colleague has changed', async () => {
  const { platform } = await renderApp('/payment-settings', { as: 'hotelier' });
  await type('Payment instructions', 'Send us the slip');
  const { data } = await platform.act('admin', `GET /payments/settings?hotelId=${HAVELI}`);
  const bankDetails = { ...data.bankDetails, bankName: 'Other Bank' };
  await platform.act('hotelier', 'PUT /payments/settings', { hotelId: HAVELI, bankDetails });
  await readAgain();
  await press('Save payment settings');
  await answer('Saved');
});

test.each(FOUND)('an amount typed in rupees is no percentage%s', async (_, isReadAgain) => {
  const { platform } = await renderApp('/promotions', { as: 'hotelier' });
  await press('Edit Folk music evenings');
  await present('Title *');
  await type('Amount (₹) *', '80');
  const stored = async () => (await offersOf(platform)).find(({ code }) => code === 'COURTYARD500');
  const change = { discountType: 'PERCENTAGE', discountValue: 10 };
  const offer = await stored();
  await platform.act('hotelier', `PUT /promotions/${offer?.id}`, { ...offer, ...change });
  if (isReadAgain) await readAgain();
  await press('Save changes');
  await seen(/^Could not save offer\. The discount of this offer has just been changed/);
  expect(await stored()).toMatchObject(change);
});

test('an offer that a colleague pauses while it is edited stays paused', async () => {
  const { platform } = await renderApp('/promotions', { as: 'hotelier' });
  await seen('Folk music evenings');
  fireEvent(screen.getByLabelText('Pause Folk music evenings'), 'valueChange', false);
  expect(button('Edit Folk music evenings')).toBeDisabled();
  const switchedOn = await present('Activate Folk music evenings');
  await ready('Edit Folk music evenings');
  fireEvent(switchedOn, 'valueChange', true);
  await present('Pause Folk music evenings');
  await press('Edit Folk music evenings');
  await present('Title *');
  const stored = async () => (await offersOf(platform)).find(({ code }) => code === 'COURTYARD500');
  await platform.act('hotelier', `PATCH /promotions/${(await stored())?.id}`, { isActive: false });
  await type('Title *', 'Folk music nights');
  await press('Save changes');
  expect(await answer('Offer updated')).toBe('Changes are live.');
  expect(await stored()).toMatchObject({ title: 'Folk music nights', isActive: false });
});

test('a cap that the platform keeps is not said to be gone', async () => {
  const { platform } = await renderApp('/promotions', { as: 'hotelier' });
  await seen('From the old town to the dunes');
  const reply = platform.fetch;
  platform.fetch = async (request) =>
    request.method === 'PUT' ? Response.json({ data: {} }) : reply(request);
  await press('Edit From the old town to the dunes');
  await type('Max discount (₹)', '');
  await press('Save changes');
  expect(await answer('Offer updated, but not everything')).toMatch(/Max discount\.$/);
});

test('an offer with an amount is saved for a hotel priced in dollars, which may sell rooms in rupees too', async () => {
  await renderApp('/promotions', { as: 'hotelier' });
  await seen('Folk music evenings');
  await press('+ New');
  await press(/^Rathore Fort House/, 'checkbox');
  await type('Title *', 'Monsoon');
  await type('Coupon code *', 'RAIN20');
  await type('Min booking (₹)', '20,000');
  await seen('Amounts count only for rooms priced in rupees.');
  await press('Create offer');
  await answer('Offer created');
});

test('a new offer whose reply is lost is there once', async () => {
  const { platform } = await renderApp('/promotions', { as: 'smallHotelier' });
  await seen('Stay three nights, save 8%');
  await press('+ New');
  await seen('Select hotels * (1)');
  await type('Title *', 'Monsoon');
  await press('Create offer');
  await answer('Required');
  await type('Coupon code *', 'rain 20!');
  expect(value('Coupon code *')).toBe('RAIN20');
  loseAll(platform, '/promotions', '/promotions/all');
  await press('Create offer');
  await retry();
  await answer('Offer created');
  await seen('RAIN20');
  const { data } = await platform.act('smallHotelier', 'GET /promotions/all');
  expect(data.filter(({ code }: Promotion) => code === 'RAIN20')).toHaveLength(1);
});
