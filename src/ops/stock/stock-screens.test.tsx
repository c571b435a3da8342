import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { FlatList, ScrollView, TextInput } from 'react-native';
import { queryClient } from '@/core/api/query-client';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, reopenApp, seen, thinkAWhile } from '@/core/testing/render-app';
import { answer, button, press, type } from '@/core/testing/user';
import { sampleId } from '../../../platform/sample-id';
import { itemId } from '../../../platform/stock/sample-catalogue';
import { opsService } from '../core/ops-service';
import type {
  Recipe,
  StockCount,
  StockItemDetail,
  StockLocation,
  StockMovement,
} from '../core/records/stock';

const STOCK = `/ops/properties/${sampleId('hotel', 2)}/stock`;

let platform: ReturnType<typeof startPlatform>;
beforeEach(() => {
  platform = startPlatform();
});

const open = (path: string, as: 'buyer' | 'storekeeper' = 'buyer') =>
  renderApp(`/(ops)/stock${path}`, { as, platform });
const detailOf = async (name: string): Promise<StockItemDetail> =>
  (await platform.act('buyer', `GET ${STOCK}/items/${itemId(name)}`)).data;

const field = (label: string) => waitFor(() => screen.getByLabelText(label));

test('an adjustment whose reply is lost is booked once, though its sheet was closed and opened again', async () => {
  const before = await detailOf('Toor dal');
  await open(`/item?itemId=${itemId('Toor dal')}`);
  await press('Adjust');
  await type('Quantity (kg)', '25');
  await type('Reason', 'Found behind the flour');
  platform.fault({ path: '*/adjustments', lose: 'reply' });
  await press('Save adjustment');
  await seen(/may have been done/);

  await press('Close');
  expect(screen.queryByLabelText('Reason')).toBeNull();
  await press('Adjust');
  expect(await field('Quantity (kg)')).toHaveProp('editable', false);
  expect(screen.getByLabelText('Quantity (kg)')).toHaveProp('value', '25');
  await press('Save adjustment');
  await answer('Stock adjusted');

  const { item } = await detailOf('Toor dal');
  expect(Number(item.onHand)).toBe(Number(before.item.onHand) + 25);
});

test('saving an item keeps what a colleague has changed since it was opened', async () => {
  await open(`/item-edit?itemId=${itemId('Ghee')}`);
  await type('Name', 'Desi ghee');
  await platform.act('foodManager', `PATCH ${STOCK}/items/${itemId('Ghee')}`, { reorderLevel: 7 });
  await press('Save item');
  await answer('Item saved');
  expect((await detailOf('Ghee')).item).toMatchObject({ name: 'Desi ghee', reorderLevel: 7, unit: 'kg' });
});

test('an item whose creation got no answer is not made twice from the screen opened again', async () => {
  await open('');
  await seen('Basmati rice');
  await press('New item');
  await type('Name', 'Saffron');
  platform.fault({ path: '*/stock/items', method: 'POST', lose: 'reply' });
  platform.fault({ path: '*/stock/items', method: 'GET', status: 503, times: 99 });
  await press('Create item');
  await seen(/may have been done/);
  await seen('What is shown here is older: it could not be read again.');
  act(() => router.back());
  await answer('Leave without saving?', 'Leave');
  await press('New item');
  await type('Name', 'Saffron');
  platform.clearFaults();
  await press('Create item');
  await seen(/^The attempt before has arrived/);
  const { data } = await platform.act('buyer', `GET ${STOCK}/items?search=saffron`);
  expect(data).toHaveLength(1);
});

test('a recipe keeps the ingredient that a colleague adds meanwhile, also when its reply is lost', async () => {
  const recipes = async (): Promise<Recipe[]> => (await platform.act('buyer', `GET ${STOCK}/recipes`)).data;
  const dish = (await recipes()).find(({ lines }) => lines.length > 1);
  const [first, ...others] =
    dish?.lines.map(({ stockItemId, quantity }) => ({ stockItemId, quantity })) ?? [];
  const linesNow = async () =>
    (await recipes())
      .find(({ menuItemId }) => menuItemId === dish?.menuItemId)
      ?.lines.map(({ stockItemId, quantity }) => [stockItemId, quantity]);

  await open(`/recipe?menuItemId=${dish?.menuItemId}`);
  await type(`Quantity of ${dish?.lines[0]?.name} per portion`, '0.5');
  await press('Add ingredient');
  await press('Ingredient');
  await press(/^Milk/);
  await type('Quantity of Milk per portion', '0.2');
  const gin = { stockItemId: itemId('Gin'), quantity: 0.01 };
  await platform.act('foodManager', `PUT ${STOCK}/recipes/${dish?.menuItemId}`, {
    lines: [first, ...others, gin],
  });
  platform.fault({ path: '*/recipes/*', method: 'PUT', lose: 'reply' });
  await press('Save recipe');
  await answer('Recipe saved');
  expect(await linesNow()).toEqual([
    [first?.stockItemId, 0.5],
    ...others.map(({ stockItemId, quantity }) => [stockItemId, quantity]),
    [gin.stockItemId, 0.01],
    [itemId('Milk'), 0.2],
  ]);
});

test('an edited location keeps the outlet that a colleague has linked to it since', async () => {
  const places = async (): Promise<StockLocation[]> =>
    (await platform.act('buyer', `GET ${STOCK}/locations`)).data;
  const place = (await places()).find(({ outletId, isDefault }) => outletId && !isDefault);
  await platform.act('foodManager', `PATCH ${STOCK}/locations/${place?.id}`, { outletId: null });
  await open('/locations');
  await press(`Edit ${place?.name}`);
  await type('Location name', ' Back kitchen ');
  await platform.act('foodManager', `PATCH ${STOCK}/locations/${place?.id}`, { outletId: place?.outletId });
  platform.fault({ path: '*/locations/*', method: 'PATCH', lose: 'reply' });
  await press('Save');
  await answer('Location saved');
  expect((await places()).find(({ id }) => id === place?.id)).toMatchObject({
    name: 'Back kitchen',
    outletId: place?.outletId,
  });
});

test('a list of wasted items outlives a failed refresh and a step back, and is booked once', async () => {
  await open('');
  await press('Wastage');
  await press('Add item');
  await press(/^Milk/);
  await type('Quantity of Milk', '1.5');

  platform.fault({ path: '*/stock/*', status: 503, times: 20 });
  await act(() => queryClient.refetchQueries({ type: 'active' }));
  await seen('Could not load stock');
  expect(screen.getByLabelText('Quantity of Milk')).toHaveProp('value', '1.5');
  platform.clearFaults();

  act(() => router.back());
  await answer('Leave without saving?', 'Stay');
  expect(screen.getByLabelText('Quantity of Milk')).toHaveProp('value', '1.5');

  await type('Reason', 'Turned sour');
  await press('Record wastage');
  await answer('Wastage recorded');
  await seen('Basmati rice');
  const { movements } = await detailOf('Milk');
  const wasted = movements.filter(({ reason }: StockMovement) => reason === 'Turned sour');
  expect(wasted.map(({ quantity }) => quantity)).toEqual([-1.5]);
});

test('an item that a colleague switches off meanwhile is not written off unseen', async () => {
  await open('/move?kind=wastage');
  for (const name of ['Milk', 'Ghee']) {
    await press('Add item');
    await press(new RegExp(`^${name}`));
    await type(`Quantity of ${name}`, '1');
  }
  await type('Reason', 'Fridge broke down');
  const before = await detailOf('Ghee');
  await platform.act('foodManager', `PATCH ${STOCK}/items/${itemId('Ghee')}`, { isActive: false });
  await act(() => queryClient.refetchQueries({ type: 'active' }));
  await waitFor(() => expect(screen.queryByLabelText('Quantity of Ghee')).not.toBeOnTheScreen());

  await press('Record wastage');
  await answer('Wastage recorded');
  expect((await detailOf('Ghee')).item.onHand).toBe(before.item.onHand);
});

test.each([
  ['gets the keyboard as soon as it is drawn', false, 1],
  ['takes the keyboard from nobody who has tapped another line meanwhile', true, 0],
])('the next line of a stock take %s', async (_, isTyping, times) => {
  await open('/count');
  await seen('Count what is physically there');
  const lines = () => screen.getAllByLabelText(/^Counted /);
  const drawn = lines().length;
  const focus = jest.spyOn(TextInput.prototype, 'focus').mockClear();
  const isFocused = jest.spyOn(TextInput.prototype, 'isFocused').mockReturnValue(isTyping);
  fireEvent(lines().at(-1) as never, 'submitEditing');
  expect(focus).not.toHaveBeenCalled();

  const size = { width: 390, height: 600 };
  const { props: list } = screen.UNSAFE_getByType(FlatList).findByType(ScrollView);
  act(() => {
    list.onLayout({ nativeEvent: { layout: { x: 0, y: 0, ...size } } });
    list.onContentSizeChange(size.width, 1500);
  });
  await waitFor(() => expect(lines().length).toBeGreaterThan(drawn));
  expect(focus).toHaveBeenCalledTimes(times);
  focus.mockRestore();
  isFocused.mockRestore();
});

test('figures whose post got no answer stay at the shelf where they were counted', async () => {
  const places = await platform.act('buyer', `GET ${STOCK}/locations`);
  const kitchen = places.data.find(({ isDefault, isActive }: StockLocation) => isActive && !isDefault);
  const onShelf = async () =>
    (await detailOf('Milk')).item.balances.map(({ locationId, quantity }) => [locationId, Number(quantity)]);
  const before = await onShelf();
  await open('');
  await press('Stock take');
  fireEvent.press(await screen.findByRole('radio', { name: kitchen.name }));
  fireEvent.press(await screen.findByRole('button', { name: 'All items' }));
  fireEvent.changeText(await screen.findByLabelText('Find an item'), 'Milk');
  await type('Counted Milk in l', '3.5');
  platform.fault({ path: '*/counts', method: 'POST', lose: 'request' });
  await press('Review 1 counted item(s)');
  await press('Post');
  await seen(/may have been done/);
  await press('Keep counting');
  act(() => router.back());

  await press('Stock take');
  await press('Open');
  await press('Start again');
  await answer('Start again?', 'Start again');
  await press('Post');
  await answer(/^Stock take .* posted$/);
  const others = before.filter(([id]) => id !== kitchen.id);
  expect(await onShelf()).toEqual(expect.arrayContaining([...others, [kitchen.id, 3.5]]));
});

/** Opens a stock take and counts the milk. */
async function countMilk(litres: string) {
  await open('/count');
  fireEvent.press(await screen.findByRole('button', { name: 'All items' }));
  fireEvent.changeText(await screen.findByLabelText('Find an item'), 'Milk');
  await type('Counted Milk in l', litres);
}
const milkCounted = () => screen.queryByLabelText('Counted Milk in l')?.props.value;
const stockTakes = async (): Promise<StockCount[]> =>
  (await platform.act('buyer', `GET ${STOCK}/counts`)).data;

test('a stock take is posted on the stock of the moment, and writes off no delivery unseen', async () => {
  const places: StockLocation[] = (await platform.act('buyer', `GET ${STOCK}/locations`)).data;
  const store = places.find(({ isDefault }) => isDefault);
  const change = (quantity: number) =>
    platform.act('foodManager', `POST ${STOCK}/adjustments`, {
      stockItemId: itemId('Milk'),
      locationId: store?.id,
      quantity,
      reason: 'A colleague',
      idempotencyKey: `colleague ${quantity}`,
    });
  const inStore = async () =>
    Number(
      (await detailOf('Milk')).item.balances.find(({ locationId }) => locationId === store?.id)?.quantity,
    );

  await countMilk('3.5');
  const before = await inStore();
  await change(-2);
  await press('Review 1 counted item(s)');
  await seen(`Milk: ${before - 2} → 3.5 l`);

  await change(7);
  thinkAWhile();
  await press('Post');
  await seen(
    `Nothing was posted: stock has come in meanwhile. Milk ${before - 2} → ${before + 5} l. Check these figures first.`,
  );
  await seen(`Milk: ${before + 5} → 3.5 l`);
  await change(-1);
  thinkAWhile();
  await press('Post');
  await answer(/^Stock take .* posted$/);
  expect(await inStore()).toBe(3.5);
});

test('a stock take outlives the app, until the user gives it up', async () => {
  await countMilk('3.5');
  await type('Counted Milk in l', '4');
  await reopenApp('/(ops)/stock');
  await press('Stock take');
  await waitFor(() => expect(milkCounted()).toBe('4'));
  await seen('Figures from before are still here');
  await seen('Review 1 counted item(s)');
  act(() => router.back());
  await answer('Leave without saving?', 'Leave');
  await reopenApp('/(ops)/stock/count');
  await seen('Review 0 counted item(s)');

  await countMilk('5');
  await platform.act('hotelier', `POST ${STOCK.replace('/stock', '/night-audit/run')}`, {});
  await reopenApp('/(ops)/stock/count');
  await seen('Review 0 counted item(s)');
});

test('a stock take that got no answer before the app ended is posted once, as it was sent', async () => {
  const before = await stockTakes();
  await countMilk('3.5');
  await press('Review 1 counted item(s)');
  await type('Note (optional)', 'Cold room');
  platform.fault({ path: '*/counts', method: 'POST', lose: 'reply' });
  await press('Post');
  await seen(/may have been done/);
  await reopenApp('/(ops)/stock/count');
  await press('Open');
  expect(await field('Note (optional)')).toHaveProp('value', 'Cold room');
  await press('Post');
  await answer(/^Stock take .* posted$/);
  expect(await stockTakes()).toHaveLength(before.length + 1);
  await reopenApp('/(ops)/stock/count');
  await seen('Review 0 counted item(s)');
});

test('an item is switched off only once nothing is left of it, and is found by a search', async () => {
  const edit = `/item-edit?itemId=${itemId('Ghee')}`;
  await open(edit);
  fireEvent(await field('Active'), 'valueChange', false);
  await press('Save item');
  await seen(/^Ghee can’t be switched off: its stock isn’t 0/);
  expect((await detailOf('Ghee')).item.isActive).toBe(true);

  await platform.act('foodManager', `PATCH ${STOCK}/items/${itemId('Ghee')}`, { isActive: false });
  await open('');
  await seen('Basmati rice');
  expect(screen.queryByText('Ghee')).toBeNull();
  await type('Search stock', 'ghee');
  await seen('Ghee');
  await seen('Inactive');
});

test('the ledger keeps what it shows when more of it can’t be read', async () => {
  const movement = (await detailOf('Milk')).movements[0];
  const rows = Array.from({ length: 100 }, (_, row) => ({ ...movement, id: `row ${row}`, itemName: 'Milk' }));
  const read = jest.spyOn(opsService, 'stockMovements').mockResolvedValue(rows as StockMovement[]);
  await open('/movements');
  await waitFor(() => expect(button('Show up to 250')).toBeEnabled());
  read.mockRejectedValue(new Error('No connection'));
  await press('Show up to 250');
  await seen('Could not load movements');
  expect(screen.getAllByText('Milk').length).toBeGreaterThan(1);

  read.mockResolvedValue([...rows, { ...movement, id: 'one more', itemName: 'Milk' }] as StockMovement[]);
  await press('Show up to 250');
  await seen('101 movement(s)');
  read.mockRestore();
});

test('who may only receive goods sees stock, but nothing that changes it', async () => {
  await open('', 'storekeeper');
  await seen('Basmati rice');
  expect(screen.queryByRole('button', { name: 'Stock take' })).toBeNull();
  act(() => router.push('/(ops)/stock/count'));
  await seen('Stock takes need the stock manage permission.');
});
