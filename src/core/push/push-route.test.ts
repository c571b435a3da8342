import { isPushToken, pushRoute } from './push-route';

const id = '0A1b2c3d-0000-4000-8000-1234567890EF';

test.each([
  [{ type: 'fnb_task_assigned', assignmentId: id }, { pathname: '/(ops)/fnb-tasks' }],
  [{ type: 'fnb_task_assigned', orderId: id }, null],
  [
    { type: 'fnb_delivery_disputed', orderId: id },
    { pathname: '/(ops)/guest-orders', params: { orderId: id } },
  ],
  [{ type: 'fnb_order_delivered', orderId: id }, { pathname: '/account/food-orders' }],
  [
    { type: 'fnb_new_order', orderId: id },
    { pathname: '/(ops)/pos/[orderId]', params: { orderId: id } },
  ],
  [
    { type: 'fnb_new_order', orderId: id, source: 'guest_qr' },
    { pathname: '/(ops)/guest-orders', params: { orderId: id } },
  ],
  [
    { type: 'express_checkout', stayId: id },
    { pathname: '/(ops)/front-desk/[stayId]', params: { stayId: id } },
  ],
  [{ type: 'express_checkout', stayId: `${id}/../../admin` }, null],
  [{ type: 'guest_request', taskId: 42 }, null],
  [
    { type: 'guest_request', taskId: id },
    { pathname: '/(ops)/tasks', params: { tab: 'open' } },
  ],
  [{ type: 'constructor', orderId: id }, null],
  ['fnb_new_order', null],
  [null, null],
])('%j opens %j', (data, target) => expect(pushRoute(data)).toEqual(target));

test.each([
  ['ExponentPushToken[abcdef_-12]', true],
  ['ExpoPushToken[abcdef_-12]', true],
  ['ExponentPushToken[abcdefghi]', false],
  ['ExponentPushToken[abcdefghi.j]', false],
  ['ExponentPushToken[abcdefghij]\n', false],
  [undefined, false],
])('push token %j: %s', (value, expected) => expect(isPushToken(value)).toBe(expected));
