import { lookUp } from '@/core/domain/look-up';
import {
  can,
  PERMS,
  roleLabel,
  StaffRole,
  type OpsScope,
  type Permission,
} from '@/core/domain/operations/ops-permissions';
import type { StaffMember } from '../core/records/staff';

// Who may change whom, and what a member may do: the role's own permissions, those added for one person (grants) and
// those taken away (revokes).

export const STAFF_ROLES: readonly StaffRole[] = Object.values(StaffRole);

export const ALL_PERMISSIONS: readonly Permission[] = Object.values(PERMS);

export const ROLE_DEFAULTS: Readonly<Record<StaffRole, readonly Permission[]>> = {
  owner: ALL_PERMISSIONS,
  general_manager: ALL_PERMISSIONS,
  front_desk: [
    'staff.view',
    'rooms.view',
    'frontdesk.view',
    'frontdesk.operate',
    'guests.view',
    'guests.manage',
    'guests.pii',
    'folio.view',
    'folio.post',
    'invoice.issue',
    'housekeeping.view',
    'tasks.view',
    'tasks.manage',
    'fnb.pos',
    'fnb.settle',
    'inventory.view',
    'inventory.manage',
  ],
  housekeeping: ['rooms.view', 'housekeeping.view', 'housekeeping.update', 'tasks.view', 'tasks.work'],
  housekeeping_supervisor: [
    'staff.view',
    'rooms.view',
    'housekeeping.view',
    'housekeeping.update',
    'tasks.view',
    'tasks.manage',
    'tasks.work',
  ],
  maintenance: ['rooms.view', 'housekeeping.view', 'tasks.view', 'tasks.work', 'maintenance.manage'],
  fnb_manager: [
    'staff.view',
    'rooms.view',
    'folio.view',
    'folio.post',
    'reports.view',
    'tasks.view',
    'fnb.menu.manage',
    'fnb.pos',
    'fnb.kds',
    'fnb.settle',
    'fnb.dispatch',
    'stock.view',
    'stock.manage',
    'purchase.receive',
  ],
  fnb_staff: ['rooms.view', 'fnb.pos', 'fnb.kds', 'fnb.settle'],
  kitchen: ['fnb.kds'],
  accountant: [
    'audit.view',
    'rooms.view',
    'frontdesk.view',
    'guests.view',
    'folio.view',
    'folio.adjust',
    'invoice.issue',
    'night_audit.run',
    'reports.view',
    'stock.view',
    'channels.view',
  ],
  purchase_manager: ['reports.view', 'stock.view', 'stock.manage', 'purchase.manage', 'purchase.receive'],
};

const PERMISSION_LABELS: Readonly<Record<Permission, string>> = {
  'property.settings': 'Property settings',
  'staff.view': 'See staff',
  'staff.manage': 'Add and change staff',
  'audit.view': 'Audit log',
  'rooms.view': 'See rooms',
  'rooms.manage': 'Set up rooms',
  'frontdesk.view': 'See front desk',
  'frontdesk.operate': 'Check in and out',
  'frontdesk.override': 'Supervisor overrides',
  'guests.view': 'See guests',
  'guests.manage': 'Edit guests',
  'guests.pii': 'Guest ID and contact details',
  'folio.view': 'See bills',
  'folio.post': 'Post charges and payments',
  'folio.adjust': 'Adjust and refund bills',
  'invoice.issue': 'Issue invoices',
  'night_audit.run': 'Run the night audit',
  'reports.view': 'Reports',
  'housekeeping.view': 'See housekeeping',
  'housekeeping.update': 'Set room status',
  'tasks.view': 'See tasks',
  'tasks.manage': 'Create and assign tasks',
  'tasks.work': 'Work on tasks',
  'maintenance.manage': 'Maintenance and out of order',
  'fnb.menu.manage': 'Edit menus and outlets',
  'fnb.pos': 'Take orders (POS)',
  'fnb.kds': 'Kitchen display',
  'fnb.settle': 'Settle bills and check UPI payments',
  'fnb.dispatch': 'Assign F&B deliveries and resolve handovers',
  'stock.view': 'See stock',
  'stock.manage': 'Manage stock',
  'purchase.manage': 'Suppliers and purchase orders',
  'purchase.receive': 'Receive goods',
  'inventory.view': 'See room inventory and rates',
  'inventory.manage': 'Change availability, stop-sell and nightly rates',
  'channels.view': 'See channels',
  'channels.manage': 'Manage channels',
};

export function permLabel(code: string): string {
  return lookUp(PERMISSION_LABELS, code) ?? code;
}

/** The permissions from one to another, as `PERMS` lists them. */
const between = (first: Permission, last: Permission) =>
  ALL_PERMISSIONS.slice(ALL_PERMISSIONS.indexOf(first), ALL_PERMISSIONS.indexOf(last) + 1);

export const PERMISSION_GROUPS: readonly { title: string; perms: readonly Permission[] }[] = [
  { title: 'Property & staff', perms: between('property.settings', 'audit.view') },
  { title: 'Rooms & front desk', perms: between('rooms.view', 'guests.pii') },
  { title: 'Bills & finance', perms: between('folio.view', 'reports.view') },
  { title: 'Housekeeping & tasks', perms: between('housekeeping.view', 'maintenance.manage') },
  { title: 'Restaurant', perms: between('fnb.menu.manage', 'fnb.dispatch') },
  { title: 'Stock & purchasing', perms: between('stock.view', 'purchase.receive') },
  { title: 'Inventory & pricing', perms: between('inventory.view', 'inventory.manage') },
  { title: 'Channels', perms: between('channels.view', 'channels.manage') },
];

export function canManageStaff(scope: OpsScope | null | undefined): boolean {
  return can(scope, PERMS.STAFF_MANAGE);
}

/** The roles that somebody with this role may give. */
export function assignableRoles(role: string | null | undefined): readonly StaffRole[] {
  if (role === StaffRole.OWNER) return STAFF_ROLES;
  return STAFF_ROLES.filter((given) => given !== StaffRole.OWNER && given !== StaffRole.GENERAL_MANAGER);
}

/** Why the viewer may not change the member, or null. */
export function editBlock(
  member: Pick<StaffMember, 'userId' | 'role'>,
  viewer: { userId: string; role: string },
): string | null {
  if (member.userId === viewer.userId) {
    return 'You can’t change your own access. Ask another manager or the owner.';
  }
  if (assignableRoles(viewer.role).includes(member.role)) return null;
  if (member.role === StaffRole.OWNER) return 'Only an owner can change another owner.';
  return `You can’t change a ${roleLabel(member.role)}.`;
}

const defaultsOf = (role: string): readonly string[] => lookUp(ROLE_DEFAULTS, role) ?? [];

interface Overrides {
  grants: string[];
  revokes: string[];
}

/** Without what the role gives or lacks anyway. Nothing can be taken away from an owner. */
export function tidyOverrides(
  role: string,
  grants: readonly string[],
  revokes: readonly string[],
): Overrides {
  const defaults = defaultsOf(role);
  return {
    grants: grants.filter((code) => !defaults.includes(code)),
    revokes: role === StaffRole.OWNER ? [] : revokes.filter((code) => defaults.includes(code)),
  };
}

export function effectivePermissions(
  role: string,
  grants: readonly string[] = [],
  revokes: readonly string[] = [],
): Permission[] {
  const given = [...defaultsOf(role), ...grants];
  return ALL_PERMISSIONS.filter(
    (code) => given.includes(code) && (role === StaffRole.OWNER || !revokes.includes(code)),
  );
}

/** "default" leaves a permission to the role. */
export type PermState = 'default' | 'add' | 'remove';

export function permState({ grants, revokes }: Overrides, code: string): PermState {
  if (grants.includes(code)) return 'add';
  return revokes.includes(code) ? 'remove' : 'default';
}

export function setPermState<Form extends Overrides>(form: Form, code: string, state: PermState): Form {
  const others = (codes: string[]) => codes.filter((other) => other !== code);
  return {
    ...form,
    grants: [...others(form.grants), ...(state === 'add' ? [code] : [])],
    revokes: [...others(form.revokes), ...(state === 'remove' ? [code] : [])],
  };
}

/** Nobody gives what they don't have. */
export function permChoices(role: string, code: string, myPermissions: readonly string[]): PermState[] {
  if (!defaultsOf(role).includes(code))
    return myPermissions.includes(code) ? ['default', 'add'] : ['default'];
  return role === StaffRole.OWNER ? ['default'] : ['default', 'remove'];
}
