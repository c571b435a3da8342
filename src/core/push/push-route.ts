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

const isId = (value: unknown): value is string =>
  typeof value === 'string' && /^[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}$/i.test(value);

/** The data object of a notification; an empty one when it carries none. */
export function pushData(data: unknown): PushData {
  return typeof data === 'object' && data !== null ? data : {};
}

/** The screen that a tapped notification names, or null. An id goes into a route only when it looks like one. */
export function pushRoute(data: unknown): PushTarget | null {
  const { type, source, assignmentId, orderId, taskId, stayId } = pushData(data);
  switch (type) {
    case 'fnb_task_assigned':
    case 'fnb_task_reassigned':
      return isId(assignmentId) ? { pathname: '/(ops)/fnb-tasks' } : null;
    case 'fnb_new_order':
    case 'fnb_task_declined':
    case 'fnb_delivery_disputed': {
      const opensPos = type === 'fnb_new_order' && source !== 'guest_qr';
      const pathname = opensPos ? '/(ops)/pos/[orderId]' : '/(ops)/guest-orders';
      return isId(orderId) ? { pathname, params: { orderId } } : null;
    }
    case 'fnb_order_delivered':
      return isId(orderId) ? { pathname: '/account/food-orders' } : null;
    case 'guest_request':
      // Nobody has been given it yet.
      return isId(taskId) ? { pathname: '/(ops)/tasks', params: { tab: 'open' } } : null;
    case 'express_checkout':
      return isId(stayId) ? { pathname: '/(ops)/front-desk/[stayId]', params: { stayId } } : null;
    default:
      return null;
  }
}

export function isPushToken(value: unknown): value is string {
  return typeof value === 'string' && /^(?:ExponentPushToken|ExpoPushToken)\[[\w-]{10,180}\]$/.test(value);
}
