/*
 * Works out what one person may do from their role and from what was added or taken away for them
 * alone. `permissionsOf` goes through `ALL` and keeps the codes that are granted, or that
 * `ROLE_DEFAULTS` gives the role and no revoke removes. `ALL` is therefore the full set of the two
 * highest roles and also the limit and the order of each result.
 */
import type { Permission, StaffRole } from '../../src/core/domain/operations/ops-permissions';

/**
 * A code left out here can't come out of `permissionsOf`, even if a role or a grant names it.
 */
const ALL: readonly Permission[] = [
  'property.settings',
  'staff.view',
  'staff.manage',
  'audit.view',
  'rooms.view',
  'rooms.manage',
  'frontdesk.view',
  'frontdesk.operate',
  'frontdesk.override',
  'guests.view',
  'guests.manage',
  'guests.pii',
  'folio.view',
  'folio.post',
  'folio.adjust',
  'invoice.issue',
  'night_audit.run',
  'reports.view',
  'housekeeping.view',
  'housekeeping.update',
  'tasks.view',
  'tasks.manage',
  'tasks.work',
  'maintenance.manage',
  'fnb.menu.manage',
  'fnb.pos',
  'fnb.kds',
  'fnb.settle',
  'fnb.dispatch',
  'stock.view',
  'stock.manage',
  'purchase.manage',
  'purchase.receive',
  'inventory.view',
  'inventory.manage',
  'channels.view',
  'channels.manage',
];

/** What each role may do before anything is added or taken away for one person. */
export const ROLE_DEFAULTS: Readonly<Record<StaffRole, readonly Permission[]>> = {
  owner: ALL,
  general_manager: ALL,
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

/**
 * The lists hold differences from the role: granting a code that the role has, or revoking one
 * that it lacks, changes nothing.
 */
interface Overrides {
  role: StaffRole;
  grants: readonly Permission[];
  revokes: readonly Permission[];
}

/** In one fixed order. Nothing can be taken away from an owner. */
export function permissionsOf({ role, grants, revokes }: Overrides): Permission[] {
  // Grants are tested first, so a code in both lists stays. For `fnb_staff` with 'fnb.settle'
  // revoked, the result is 'rooms.view', 'fnb.pos' and 'fnb.kds'. A general manager starts with
  // the same codes as an owner but can lose them. Duplicates in the lists don't repeat a code.
  return ALL.filter(
    (code) =>
      grants.includes(code) ||
      (ROLE_DEFAULTS[role].includes(code) && (role === 'owner' || !revokes.includes(code))),
  );
}
