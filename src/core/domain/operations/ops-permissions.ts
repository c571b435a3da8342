import { UserRole } from '../enums';
import { lookUp } from '../look-up';
import type { User } from '../user';

/** What a person may do at a property. Rights are tested by these codes, never by the staff role. */
export const PERMS = {
  PROPERTY_SETTINGS: 'property.settings',
  STAFF_VIEW: 'staff.view',
  STAFF_MANAGE: 'staff.manage',
  AUDIT_VIEW: 'audit.view',
  ROOMS_VIEW: 'rooms.view',
  ROOMS_MANAGE: 'rooms.manage',
  FRONTDESK_VIEW: 'frontdesk.view',
  FRONTDESK_OPERATE: 'frontdesk.operate',
  FRONTDESK_OVERRIDE: 'frontdesk.override',
  GUESTS_VIEW: 'guests.view',
  GUESTS_MANAGE: 'guests.manage',
  GUESTS_PII: 'guests.pii',
  FOLIO_VIEW: 'folio.view',
  FOLIO_POST: 'folio.post',
  FOLIO_ADJUST: 'folio.adjust',
  INVOICE_ISSUE: 'invoice.issue',
  NIGHT_AUDIT_RUN: 'night_audit.run',
  REPORTS_VIEW: 'reports.view',
  HOUSEKEEPING_VIEW: 'housekeeping.view',
  HOUSEKEEPING_UPDATE: 'housekeeping.update',
  TASKS_VIEW: 'tasks.view',
  TASKS_MANAGE: 'tasks.manage',
  TASKS_WORK: 'tasks.work',
  MAINTENANCE_MANAGE: 'maintenance.manage',
  FNB_MENU_MANAGE: 'fnb.menu.manage',
  FNB_POS: 'fnb.pos',
  FNB_KDS: 'fnb.kds',
  FNB_SETTLE: 'fnb.settle',
  FNB_DISPATCH: 'fnb.dispatch',
  STOCK_VIEW: 'stock.view',
  STOCK_MANAGE: 'stock.manage',
  PURCHASE_MANAGE: 'purchase.manage',
  PURCHASE_RECEIVE: 'purchase.receive',
  INVENTORY_VIEW: 'inventory.view',
  INVENTORY_MANAGE: 'inventory.manage',
  CHANNELS_VIEW: 'channels.view',
  CHANNELS_MANAGE: 'channels.manage',
} as const;
export type Permission = (typeof PERMS)[keyof typeof PERMS];

export const StaffRole = {
  OWNER: 'owner',
  GENERAL_MANAGER: 'general_manager',
  FRONT_DESK: 'front_desk',
  HOUSEKEEPING: 'housekeeping',
  HOUSEKEEPING_SUPERVISOR: 'housekeeping_supervisor',
  MAINTENANCE: 'maintenance',
  FNB_MANAGER: 'fnb_manager',
  FNB_STAFF: 'fnb_staff',
  KITCHEN: 'kitchen',
  ACCOUNTANT: 'accountant',
  PURCHASE_MANAGER: 'purchase_manager',
} as const;
export type StaffRole = (typeof StaffRole)[keyof typeof StaffRole];

export const STAFF_ROLE_LABELS: Readonly<Record<StaffRole, string>> = {
  owner: 'Owner',
  general_manager: 'General Manager',
  front_desk: 'Front Desk',
  housekeeping: 'Housekeeping',
  housekeeping_supervisor: 'Housekeeping Supervisor',
  maintenance: 'Maintenance',
  fnb_manager: 'F&B Manager',
  fnb_staff: 'F&B Staff',
  kitchen: 'Kitchen',
  accountant: 'Accountant',
  purchase_manager: 'Purchase Manager',
};

/** The signed-in user's access at the open property. */
export interface OpsScope {
  role: string;
  permissions: readonly string[];
}
type Scope = OpsScope | null | undefined;

export const OPS_APP_ROLES: readonly string[] = [UserRole.STAFF, UserRole.HOTELIER];

export function can(scope: Scope, code: Permission): boolean {
  return scope?.permissions.includes(code) ?? false;
}

export function canAny(scope: Scope, ...codes: Permission[]): boolean {
  return codes.some((code) => can(scope, code));
}

export function roleLabel(role: string | null | undefined): string {
  return role ? (lookUp(STAFF_ROLE_LABELS, role) ?? role) : 'Staff';
}

export function canEnterOps(role: string | null | undefined): boolean {
  return !!role && OPS_APP_ROLES.includes(role);
}

export function mustChangePassword(user: Pick<User, 'role' | 'metadata'> | null | undefined): boolean {
  return user?.role === UserRole.STAFF && user.metadata.mustChangePassword === true;
}

export function canSeeGuestAccess(scope: Scope): boolean {
  return can(scope, PERMS.FRONTDESK_VIEW);
}

export function canIssueGuestAccess(scope: Scope): boolean {
  return can(scope, PERMS.FRONTDESK_VIEW) && can(scope, PERMS.FRONTDESK_OPERATE);
}

export function canSetOutletPayments(scope: Scope): boolean {
  return can(scope, PERMS.PROPERTY_SETTINGS) && can(scope, PERMS.FNB_MENU_MANAGE);
}
