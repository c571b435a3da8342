import { UserRole } from '../enums';
import { lookUp } from '../look-up';
import { isUuid } from '../uuid';
import { can, canAny, PERMS, StaffRole, type OpsScope, type Permission } from './ops-permissions';

type Scope = OpsScope | null | undefined;

export interface ScreenRule {
  title: string;
  hint: string;
  /** One of these opens the screen; an empty list admits everyone. */
  anyOf: readonly Permission[];
  /** All of these are needed as well. */
  allOf?: readonly Permission[];
  route: string;
}

export const SCREEN_RULES = {
  'my-work': {
    title: 'My work',
    hint: 'Mark present, breaks, your tasks and rest requests',
    anyOf: [],
    route: '/(ops)/my-work',
  },
  'fnb-tasks': {
    title: 'My F&B tasks',
    hint: 'Deliveries and table service assigned to you',
    anyOf: [],
    route: '/(ops)/fnb-tasks',
  },
  'front-desk': {
    title: 'Front desk',
    hint: 'Arrivals, in-house guests and departures',
    anyOf: [PERMS.FRONTDESK_VIEW],
    route: '/(ops)/front-desk',
  },
  bookings: {
    title: 'Bookings',
    hint: 'Every booking that has come in, with details',
    anyOf: [PERMS.FRONTDESK_VIEW],
    route: '/(ops)/bookings',
  },
  'new-reservation': {
    title: 'New reservation',
    hint: 'Walk-in, phone and other offline bookings',
    anyOf: [PERMS.FRONTDESK_OPERATE],
    route: '/(ops)/front-desk/new',
  },
  stay: {
    title: 'Stay',
    hint: 'Room, guest and bill for one stay',
    anyOf: [PERMS.FRONTDESK_VIEW],
    route: '/(ops)/front-desk',
  },
  guests: {
    title: 'Guests',
    hint: 'Profiles, VIPs, preferences and stay history',
    anyOf: [PERMS.GUESTS_VIEW],
    route: '/(ops)/guests',
  },
  rack: {
    title: 'Room rack',
    hint: 'Rooms by night: stays, arrivals and blocks',
    anyOf: [PERMS.ROOMS_VIEW],
    route: '/(ops)/rack',
  },
  inventory: {
    title: 'Inventory & pricing',
    hint: 'Rooms for sale per night, stop-sell and nightly rates',
    anyOf: [PERMS.INVENTORY_VIEW, PERMS.INVENTORY_MANAGE],
    route: '/(ops)/inventory',
  },
  rooms: {
    title: 'Rooms setup',
    hint: 'Room numbers per room type, out of service and out of order',
    anyOf: [PERMS.ROOMS_MANAGE],
    allOf: [PERMS.ROOMS_VIEW],
    route: '/(ops)/rooms',
  },
  housekeeping: {
    title: 'Housekeeping board',
    hint: 'Room status at a glance',
    anyOf: [PERMS.HOUSEKEEPING_VIEW],
    route: '/(ops)/housekeeping',
  },
  tasks: {
    title: 'Tasks',
    hint: 'Cleaning, maintenance and guest requests',
    anyOf: [PERMS.TASKS_VIEW, PERMS.TASKS_WORK],
    route: '/(ops)/tasks',
  },
  'guest-orders': {
    title: 'Guest orders',
    hint: 'QR dine-in and room delivery, live',
    anyOf: [PERMS.FNB_POS, PERMS.FNB_SETTLE, PERMS.FNB_KDS],
    route: '/(ops)/guest-orders',
  },
  kds: { title: 'Kitchen display', hint: 'Tickets to prepare', anyOf: [PERMS.FNB_KDS], route: '/(ops)/kds' },
  pos: {
    title: 'POS',
    hint: 'Take orders, send KOTs and settle bills',
    anyOf: [PERMS.FNB_POS],
    route: '/(ops)/pos',
  },
  menu: {
    title: 'Menu',
    hint: 'Outlets, dishes and sold-out items',
    anyOf: [PERMS.FNB_MENU_MANAGE, PERMS.FNB_KDS],
    route: '/(ops)/menu',
  },
  'upi-payments': {
    title: 'UPI payments',
    hint: 'Guest UPI payments to check against the hotel’s account',
    anyOf: [PERMS.FNB_SETTLE, PERMS.FNB_POS],
    route: '/(ops)/upi-payments',
  },
  'fnb-day': {
    title: 'F&B day report',
    hint: 'Sales, tenders and reconciliation checks',
    anyOf: [PERMS.FNB_SETTLE, PERMS.REPORTS_VIEW],
    route: '/(ops)/fnb-day',
  },
  shifts: {
    title: 'Cashier shifts',
    hint: 'Till history with counts and variances',
    anyOf: [PERMS.FNB_SETTLE, PERMS.REPORTS_VIEW],
    route: '/(ops)/shifts',
  },
  stock: {
    title: 'Stock & purchasing',
    hint: 'Stock levels, stock takes, purchase orders and goods received',
    anyOf: [PERMS.STOCK_VIEW, PERMS.PURCHASE_MANAGE, PERMS.PURCHASE_RECEIVE],
    route: '/(ops)/stock',
  },
  recipes: {
    title: 'Recipes & food cost',
    hint: 'Ingredients per dish and what each plate costs',
    anyOf: [PERMS.STOCK_VIEW, PERMS.FNB_MENU_MANAGE],
    route: '/(ops)/stock/recipes',
  },
  staff: {
    title: 'Staff',
    hint: 'People at this property, their roles and access',
    anyOf: [PERMS.STAFF_VIEW],
    route: '/(ops)/staff',
  },
  attendance: {
    title: 'Attendance & leave',
    hint: 'Who is in, breaks, rest requests and time contributed',
    anyOf: [PERMS.STAFF_MANAGE, PERMS.AUDIT_VIEW],
    route: '/(ops)/attendance',
  },
  settings: {
    title: 'Property settings',
    hint: 'Invoices, front desk rules and the guest app',
    anyOf: [PERMS.PROPERTY_SETTINGS],
    route: '/(ops)/settings',
  },
  folios: {
    title: 'Folios',
    hint: 'Open bills and balances',
    anyOf: [PERMS.FOLIO_VIEW],
    route: '/(ops)/folios',
  },
  reports: {
    title: 'Reports',
    hint: 'Occupancy, ADR and revenue',
    anyOf: [PERMS.REPORTS_VIEW],
    route: '/(ops)/reports',
  },
  'night-audit': {
    title: 'Night audit',
    hint: 'Close the business day',
    anyOf: [PERMS.NIGHT_AUDIT_RUN],
    route: '/(ops)/night-audit',
  },
  audit: {
    title: 'Audit log',
    hint: 'Every change made in operations, newest first',
    anyOf: [PERMS.AUDIT_VIEW],
    route: '/(ops)/audit',
  },
} as const satisfies Record<string, ScreenRule>;
export type ScreenKey = keyof typeof SCREEN_RULES;

/** Whether the operations home lists it, in this order. The others are reached from another screen. */
const IS_MODULE: Readonly<Record<ScreenKey, boolean>> = {
  'my-work': true,
  'front-desk': true,
  bookings: true,
  guests: true,
  rack: true,
  inventory: true,
  housekeeping: true,
  tasks: true,
  pos: true,
  'upi-payments': true,
  'guest-orders': true,
  kds: true,
  menu: true,
  'fnb-day': true,
  shifts: true,
  stock: true,
  recipes: true,
  folios: true,
  reports: true,
  'night-audit': true,
  rooms: true,
  staff: true,
  attendance: true,
  settings: true,
  audit: true,
  'fnb-tasks': false,
  'new-reservation': false,
  stay: false,
};

export const MODULE_ORDER = (Object.keys(IS_MODULE) as ScreenKey[]).filter((key) => IS_MODULE[key]);

export function denialReason(scope: Scope, key: string): 'permission' | 'none' {
  const rule = lookUp<ScreenRule>(SCREEN_RULES, key);
  if (!scope || !rule) return 'permission';
  const admitted =
    (rule.anyOf.length === 0 || canAny(scope, ...rule.anyOf)) &&
    (rule.allOf ?? []).every((code) => can(scope, code));
  return admitted ? 'none' : 'permission';
}

export function canOpen(scope: Scope, key: string): boolean {
  return denialReason(scope, key) === 'none';
}

export function visibleModules(scope: Scope): ScreenKey[] {
  return MODULE_ORDER.filter((key) => canOpen(scope, key));
}

export type DashboardKind = 'owner' | 'front_desk' | 'housekeeping' | 'kitchen' | 'accountant' | 'general';

export const ROLE_DASHBOARDS: Readonly<Partial<Record<StaffRole, Exclude<DashboardKind, 'general'>>>> = {
  [StaffRole.OWNER]: 'owner',
  [StaffRole.GENERAL_MANAGER]: 'owner',
  [StaffRole.FRONT_DESK]: 'front_desk',
  [StaffRole.HOUSEKEEPING]: 'housekeeping',
  [StaffRole.HOUSEKEEPING_SUPERVISOR]: 'housekeeping',
  [StaffRole.MAINTENANCE]: 'housekeeping',
  [StaffRole.KITCHEN]: 'kitchen',
  [StaffRole.FNB_STAFF]: 'kitchen',
  [StaffRole.FNB_MANAGER]: 'kitchen',
  [StaffRole.ACCOUNTANT]: 'accountant',
};

export const DASHBOARD_SCREENS = {
  owner: 'front-desk',
  front_desk: 'front-desk',
  housekeeping: 'housekeeping',
  kitchen: 'kds',
  accountant: 'folios',
} as const satisfies Record<Exclude<DashboardKind, 'general'>, ScreenKey>;

/** The dashboard of the person's role, or else the first one their permissions open. */
export function dashboardFor(scope: Scope): DashboardKind {
  if (!scope) return 'general';
  const own = lookUp(ROLE_DASHBOARDS, scope.role);
  if (own === 'owner') return own;
  const kinds = ['front_desk', 'housekeeping', 'kitchen', 'accountant'] as const;
  const candidates = own ? [own, ...kinds] : kinds;
  return candidates.find((kind) => canOpen(scope, DASHBOARD_SCREENS[kind])) ?? 'general';
}

export function noPropertiesNotice(kind: string | null | undefined): { title: string; message: string } {
  if (kind === UserRole.HOTELIER) {
    return {
      title: 'Operations is not set up yet',
      message:
        'Sign in on the Talvor website and open Operations to create your workspace and add your approved hotel. If your organization is suspended, contact Talvor support.',
    };
  }
  return {
    title: 'No property access',
    message:
      kind === UserRole.STAFF
        ? 'Your account is not linked to an onboarded property. Ask the hotel owner or manager to add you as staff. If your organization is suspended, access returns when it is reactivated.'
        : 'Your account has no property in the operations area.',
  };
}

export function opsUrl(propertyId: string, suffix = ''): string {
  if (!isUuid(propertyId)) throw new Error('Invalid property');
  return `/ops/properties/${propertyId}${suffix}`;
}

/** The property to open, or null when the user has to choose. */
export function chooseProperty<Property extends { propertyId: string }>(
  properties: readonly Property[],
  savedId: string | null | undefined,
): Property | null {
  const saved = savedId ? properties.find((property) => property.propertyId === savedId) : undefined;
  if (saved) return saved;
  return (properties.length === 1 && properties[0]) || null;
}
