import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { TextInput } from 'react-native';
import { queryClient } from '@/core/api/query-client';
import { money } from '@/core/format/display';
import { faultAfterChange, startPlatform } from '@/core/testing/platform';
import { renderApp, seen, thinkAWhile } from '@/core/testing/render-app';
import { answer, asked, press, type } from '@/core/testing/user';
import { sampleId } from '../../../../platform/sample-id';
import { stockRecords } from '../../../../platform/stock/stock';

const HAVELI = `/ops/properties/${sampleId('hotel', 2)}`;
const orderId = (number: number) => sampleId('purchase order', number);

let platform: ReturnType<typeof startPlatform>;
beforeEach(() => {
  platform = startPlatform();
});

const ask = async (who: string, line: string, body?: object) => {
  const [method, path] = line.split(' ');
  return (await platform.act(who, `${method} ${HAVELI}${path}`, body)).data;
};

test('an order is approved only for what the question said', async () => {
  await renderApp(`/(ops)/stock/order?orderId=${orderId(4)}`, { as: 'buyer', platform });
  await seen('PO-1004');
  const { order, lines } = await ask('manager', `GET /purchasing/orders/${orderId(4)}`);
  await ask('manager', `PUT /purchasing/orders/${orderId(4)}`, {
    ...order,
    lines: lines.map((line: object) => ({ ...line, quantity: 100, unitPrice: 1000, taxPercent: 0 })),
  });
  await press('Approve');
  await answer('Approve PO-1004?', 'Approve');
  expect(await answer('Not done')).toMatch(/^PO-1004 has been changed meanwhile/);
  expect((await ask('manager', `GET /purchasing/orders/${orderId(4)}`)).order.status).toBe('draft');
  await press('Approve');
  expect(await asked('Approve PO-1004?')).toMatch(/^₹2,00,000.* to Pink City Beverages\./);

  // Somebody else is quicker: this is no second approval.
  await ask('manager', `POST /purchasing/orders/${orderId(4)}/approve`);
  await answer('Approve PO-1004?', 'Approve');
  await answer('Order approved');

  await press('Short-close');
  await type('Reason', 'no');
  await press('Close order');
  await seen('Give a reason of at least 3 characters.');
  await type('Reason', ' Licence expired ');
  await press('Close order');
  await answer('Order closed');
  await seen('Licence expired');
});

test('an order that a colleague has changed and approved is not told as approved by the user', async () => {
  await renderApp(`/(ops)/stock/order?orderId=${orderId(4)}`, { as: 'buyer', platform });
  await press('Approve');
  await asked('Approve PO-1004?');
  const { order, lines } = await ask('manager', `GET /purchasing/orders/${orderId(4)}`);
  await ask('manager', `PUT /purchasing/orders/${orderId(4)}`, { ...order, lines: lines.slice(1) });
  await ask('manager', `POST /purchasing/orders/${orderId(4)}/approve`);
  thinkAWhile();
  await answer('Approve PO-1004?', 'Approve');
  expect(await answer('Not done')).toBe('PO-1004 is now approved.');
});

test('an order that a colleague approves meanwhile is cancelled only knowingly', async () => {
  await renderApp(`/(ops)/stock/order?orderId=${orderId(4)}`, { as: 'buyer', platform });
  const statusNow = async () => (await ask('manager', `GET /purchasing/orders/${orderId(4)}`)).order.status;
  await press('Cancel order');
  await ask('manager', `POST /purchasing/orders/${orderId(4)}/approve`);
  await type('Reason', 'Ordered twice');
  await press('Cancel order');
  expect(await answer('Not done')).toBe('Nothing was cancelled: PO-1004 is now approved.');
  expect(await statusNow()).toBe('approved');
  await press('Cancel order');
  await answer('Order cancelled');
  await seen(/^Created /);
  expect(await statusNow()).toBe('cancelled');
});

test('an order that has just been changed is approved for its new total, however slow it is read', async () => {
  await renderApp(`/(ops)/stock/order?orderId=${orderId(4)}`, { as: 'buyer', platform });
  await press('Edit');
  await type('Gin: Qty (bottle)', '50');
  faultAfterChange(platform, { path: `*/purchasing/orders/${orderId(4)}`, delay: 4000 });
  await press('Save draft');
  await answer('Order saved');
  await press('Approve');
  const { total, currency } = (await ask('manager', `GET /purchasing/orders/${orderId(4)}`)).order;
  expect(await asked('Approve PO-1004?')).toContain(money(total, currency));
});

test('an order that may exist already is not made again without a question', async () => {
  await renderApp('/(ops)/stock/order-edit?reorder=1', { as: 'buyer', platform });
  await seen(/^Lines · [1-9]/);
  await press('Create draft');
  await seen('Choose the supplier.');
  await press('Supplier');
  await press(/^Amrit Dairy/);
  const focus = jest.spyOn(TextInput.prototype, 'focus').mockClear();
  await press('Create draft');
  await seen('Gin: enter the price per bottle, before GST.');
  expect(focus.mock.contexts).toMatchObject([{ props: { 'aria-label': 'Gin: Price ex GST' } }]);
  focus.mockRestore();
  screen.getAllByLabelText(/: Price ex GST$/).forEach((price) => fireEvent.changeText(price, '910'));
  const { purchaseOrders } = stockRecords(platform.world);
  const before = purchaseOrders.length;
  platform.fault({ method: 'POST', path: '*/purchasing/orders', lose: 'request' });
  await press('Create draft');
  await seen(/It may have been done all the same/);
  await press('Create draft');
  await asked('Send again?');
  // This one arrives, and is found in the list.
  platform.fault({ method: 'POST', path: '*/purchasing/orders', lose: 'reply' });
  await answer('Send again?', 'Send again');
  await answer('Draft created');
  expect(purchaseOrders).toHaveLength(before + 1);
});

test('two people change one draft: both changes are saved', async () => {
  await renderApp(`/(ops)/stock/order-edit?orderId=${orderId(4)}`, { as: 'buyer', platform });
  await seen('Lines · 2');
  await type('Gin: Qty (bottle)', '5');
  const { order, lines } = await ask('manager', `GET /purchasing/orders/${orderId(4)}`);
  const [gin, tonic] = lines;
  await ask('manager', `PUT /purchasing/orders/${orderId(4)}`, {
    ...order,
    notes: 'Before the wedding',
    lines: [gin, { ...tonic, quantity: 9 }],
  });
  platform.fault({ method: 'PUT', path: '*/purchasing/orders/*', lose: 'reply' });
  await press('Save draft');
  await answer('Order saved');
  const saved = await ask('manager', `GET /purchasing/orders/${orderId(4)}`);
  expect(saved.order.notes).toBe('Before the wedding');
  expect(saved.lines.map(({ quantity }: { quantity: number }) => quantity)).toEqual([5, 9]);
});

test('goods whose receipt got no answer are booked once, whatever happens on the way', async () => {
  await renderApp(`/(ops)/stock/order?orderId=${orderId(3)}`, { as: 'storekeeper', platform });
  await press('Receive goods');
  await waitFor(() => screen.getByLabelText('Mutton: Qty (kg)'));
  await type('Invoice no.', 'MM/77');
  // The Wi-Fi drops while somebody else's change is read: the form stays.
  platform.fault({ method: 'GET', path: '*/purchasing/orders/*', lose: 'request', times: 9 });
  await act(() => queryClient.invalidateQueries({ queryKey: ['ops'] }));
  await seen('Could not load');
  expect(screen.getByLabelText('Invoice no.').props.value).toBe('MM/77');
  platform.clearFaults();

  platform.fault({ method: 'POST', path: '*/purchasing/receipts', lose: 'reply' });
  await press('Book goods received');
  await seen(/It may have been done all the same|got no answer/);
  // All has come by now, yet what was sent stands there unchanged.
  const quantity = screen.getByLabelText('Mutton: Qty (kg)');
  expect(quantity.props).toMatchObject({ value: '12', editable: false });
  await press('Book goods received');
  await answer(`${stockRecords(platform.world).receipts.at(-1)?.grnNumber} booked`);
  await seen('Order PO-1003');
  const { order, receipts } = await ask('manager', `GET /purchasing/orders/${orderId(3)}`);
  expect([order.status, receipts.length]).toEqual(['received', 1]);
});

test('a delivery of which a colleague has booked a part is not booked again unseen', async () => {
  await renderApp(`/(ops)/stock/receive?orderId=${orderId(3)}`, { as: 'storekeeper', platform });
  await type('Mutton: Qty (kg)', '5');
  const { lines, receipts } = await ask('manager', `GET /purchasing/orders/${orderId(3)}`);
  const [{ id, stockItemId, unitPrice, taxPercent }] = lines;
  await ask('manager', 'POST /purchasing/receipts', {
    purchaseOrderId: orderId(3),
    lines: [{ purchaseOrderLineId: id, stockItemId, quantity: 5, unitPrice, taxPercent }],
    idempotencyKey: 'grn-of-a-colleague',
  });
  const booked = async () =>
    (await ask('manager', `GET /purchasing/orders/${orderId(3)}`)).receipts.length - receipts.length;
  await press('Book goods received');
  await seen(/^Goods of PO-1003 have been booked meanwhile/);
  await seen('7 kg outstanding');
  expect(await booked()).toBe(1);
  await press('Book goods received');
  await seen('Order PO-1003');
  expect(await booked()).toBe(2);
});

test('a supplier that was changed is shown as it is now, and keeps what a colleague changed', async () => {
  await renderApp('/(ops)/stock?tab=suppliers', { as: 'buyer', platform });
  await press('Amrit Dairy');
  await type('Phone', '+91 94140 99999');
  await type('Credit days', '1a4');
  const supplierId = stockRecords(platform.world).suppliers.find(({ name }) => name === 'Amrit Dairy')?.id;
  await ask('manager', `PATCH /purchasing/suppliers/${supplierId}`, { contactName: 'Leela Yadav Rao' });
  await press('Save supplier');
  await answer('Supplier saved');
  await press('Amrit Dairy');
  await waitFor(() => expect(screen.getByLabelText('Phone').props.value).toBe('+91 94140 99999'));
  expect(screen.getByLabelText('Contact').props.value).toBe('Leela Yadav Rao');
  expect(screen.getByLabelText('Credit days').props.value).toBe('14');
});
