export type PushData = {
  type?: unknown;
  assignmentId?: unknown;
  orderId?: unknown;
  taskId?: unknown;
  stayId?: unknown;
  source?: unknown;
  silent?: unknown;
};

export type PushTarget = { pathname: string; params?: Record<string, string> };

interface Route {
  /** The id that the notification has to carry. */
  id: 'assignmentId' | 'orderId' | 'taskId' | 'stayId';
  to: (id: string) => PushTarget;
}

const FNB_TASKS: Route = { id: 'assignmentId', to: () => ({ pathname: '/(ops)/fnb-tasks' }) };
const GUEST_ORDERS: Route = {
  id: 'orderId',
  to: (orderId) => ({ pathname: '/(ops)/guest-orders', params: { orderId } }),
};

const ROUTES = new Map<unknown, Route>([
  ['fnb_task_assigned', FNB_TASKS],
  ['fnb_task_reassigned', FNB_TASKS],
  ['fnb_task_declined', GUEST_ORDERS],
  ['fnb_delivery_disputed', GUEST_ORDERS],
  ['fnb_order_delivered', { id: 'orderId', to: () => ({ pathname: '/account/food-orders' }) }],
  [
    'fnb_new_order',
    { id: 'orderId', to: (orderId) => ({ pathname: '/(ops)/pos/[orderId]', params: { orderId } }) },
  ],
  // Nobody has been given it yet.
  ['guest_request', { id: 'taskId', to: () => ({ pathname: '/(ops)/tasks', params: { tab: 'open' } }) }],
  [
    'express_checkout',
    { id: 'stayId', to: (stayId) => ({ pathname: '/(ops)/front-desk/[stayId]', params: { stayId } }) },
  ],
]);

const UUID = /^[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}$/i;

/** The data object of a notification; an empty one when it carries none. */
export function pushData(data: unknown): PushData {
  return typeof data === 'object' && data !== null ? data : {};
}

/** The screen that a tapped notification names, or null. An id goes into a route only when it looks like one. */
export function pushRoute(data: unknown): PushTarget | null {
  const pushed = pushData(data);
  const fromGuest = pushed.type === 'fnb_new_order' && pushed.source === 'guest_qr';
  const route = fromGuest ? GUEST_ORDERS : ROUTES.get(pushed.type);
  if (!route) return null;
  const value = pushed[route.id];
  return typeof value === 'string' && UUID.test(value) ? route.to(value) : null;
}

export function isPushToken(value: unknown): value is string {
  return typeof value === 'string' && /^(?:ExponentPushToken|ExpoPushToken)\[[\w-]{10,180}\]$/.test(value);
}
