// The values that operations put into paths and queries, each list as the server spells it.

export const TICKET_ACTIONS = ['start', 'ready', 'bump', 'recall'] as const;
export type TicketAction = (typeof TICKET_ACTIONS)[number];

/** What a manager does with a task; `MY_TASK_ACTIONS` is for the one it was given to. */
export const TASK_ACTIONS = ['start', 'complete', 'verify'] as const;
export type TaskAction = (typeof TASK_ACTIONS)[number];

export const MY_TASK_ACTIONS = ['start', 'complete'] as const;
export type MyTaskAction = (typeof MY_TASK_ACTIONS)[number];

export const ORDER_SCOPES = ['active', 'unpaid', 'today'] as const;
export type OrderScope = (typeof ORDER_SCOPES)[number];

/** Steps of an order at the point of sale: "pick-up" here is "pick_up" in the tasks of those who deliver. */
export const ORDER_STEPS = ['fire', 'pick-up', 'dispatch', 'serve'] as const;
export type OrderStep = (typeof ORDER_STEPS)[number];

export const FNB_TASK_STEPS = ['pick_up', 'dispatch', 'deliver', 'serve'] as const;
export type FnbTaskStep = (typeof FNB_TASK_STEPS)[number];

export const CONFIRMATION_RESOLUTIONS = [
  'handover_verified',
  'customer_unavailable',
  'not_received',
] as const;
export type ConfirmationResolution = (typeof CONFIRMATION_RESOLUTIONS)[number];

export const UPI_CLAIM_STATUSES = ['pending', 'approved', 'rejected'] as const;
export type UpiClaimStatus = (typeof UPI_CLAIM_STATUSES)[number];

export const PURCHASE_ORDER_STATUSES = [
  'draft',
  'approved',
  'partially_received',
  'received',
  'closed',
  'cancelled',
] as const;
export type PurchaseOrderStatus = (typeof PURCHASE_ORDER_STATUSES)[number];

export const PURCHASE_ORDER_ACTIONS = ['approve', 'cancel', 'close'] as const;
export type PurchaseOrderAction = (typeof PURCHASE_ORDER_ACTIONS)[number];

export const ATTENDANCE_ACTION_PATHS = {
  'check-in': 'check-in',
  'check-out': 'check-out',
  'start-break': 'breaks/start',
  'end-break': 'breaks/end',
} as const;
export type AttendanceAction = keyof typeof ATTENDANCE_ACTION_PATHS;

export const TIME_OFF_REQUEST_TYPES = ['rest', 'leave', 'sick'] as const;
export type TimeOffRequestType = (typeof TIME_OFF_REQUEST_TYPES)[number];

export const TIME_OFF_STATUSES = ['pending', 'approved', 'rejected', 'cancelled'] as const;
export type TimeOffStatus = (typeof TIME_OFF_STATUSES)[number];

export const STAFF_DOCUMENT_KINDS = ['photo', 'aadhaar'] as const;
export type StaffDocumentKind = (typeof STAFF_DOCUMENT_KINDS)[number];
