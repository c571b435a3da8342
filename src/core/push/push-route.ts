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

type Route = { id: 'assignmentId' | 'orderId' | 'taskId' | 'stayId'; pathname: string };

const FNB_TASKS: Route = { id: 'assignmentId', pathname: '/(ops)/fnb-tasks' };
const GUEST_ORDERS: Route = { id: 'orderId', pathname: '/(ops)/guest-orders' };

const ROUTES = new Map<unknown, Route>([
  ['fnb_task_assigned', FNB_TASKS],
  ['fnb_task_reassigned', FNB_TASKS],
  ['fnb_task_declined', GUEST_ORDERS],
  ['fnb_delivery_disputed', GUEST_ORDERS],
  ['fnb_order_delivered', { id: 'orderId', pathname: '/account/food-orders' }],
  ['fnb_new_order', { id: 'orderId', pathname: '/(ops)/pos/[orderId]' }],
  ['guest_request', { id: 'taskId', pathname: '/(ops)/tasks' }],
  ['express_checkout', { id: 'stayId', pathname: '/(ops)/front-desk/[stayId]' }],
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
  const { id, pathname } = route;
  const value = pushed[id];
  if (typeof value !== 'string' || !UUID.test(value)) return null;
  return pathname.includes(`[${id}]`) ? { pathname, params: { [id]: value } } : { pathname };
}

export function isPushToken(value: unknown): value is string {
  return typeof value === 'string' && /^(?:ExponentPushToken|ExpoPushToken)\[[\w-]{10,180}\]$/.test(value);
}
