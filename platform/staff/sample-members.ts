/*
 * Supplies the sample organizations, the staff of one of them, and a record of a hotel tied to an
 * organization that no longer lists it. `STAFF` gives just what sets a person apart, and
 * `sampleMembers` fills in the rest. Each call returns fresh copies, so changing a result leaves
 * the constants here as they were.
 */
import { sampleAccounts, type SampleAccount } from '../accounts/sample-accounts';
import { sampleId } from '../sample-id';
import type { FormerOrganizations, Member, Organization } from './member-types';

/**
 * The organization of each member built below, whatever their role.
 */
const rathore = sampleId('organization', 1);
/**
 * Where a member works if their line in `STAFF` gives no `propertyIds`.
 */
const haveli = sampleId('hotel', 2);
/**
 * Belongs to the organization, but no line in `STAFF` names it.
 */
const camp = sampleId('hotel', 10);

/**
 * One account can own several organizations: the first and the third share an owner, though only
 * one is active. `ownerId` may be null and `propertyIds` empty, so readers have to cope with both.
 */
const ORGANIZATIONS: Organization[] = [
  {
    id: rathore,
    name: 'Rathore Heritage Hotels',
    status: 'active',
    ownerId: sampleAccounts.hotelier.id,
    propertyIds: [haveli, camp],
  },
  {
    id: sampleId('organization', 2),
    name: 'Coral House',
    status: 'active',
    ownerId: sampleAccounts.smallHotelier.id,
    propertyIds: [sampleId('hotel', 6)],
  },
  {
    id: sampleId('organization', 3),
    name: 'Rathore Hill Stations',
    status: 'suspended',
    ownerId: sampleAccounts.hotelier.id,
    propertyIds: [sampleId('hotel', 15)],
  },
  {
    id: sampleId('organization', 4),
    name: 'Talvor Managed Stays',
    status: 'active',
    ownerId: null,
    propertyIds: [sampleId('hotel', 11)],
  },
  {
    id: sampleId('organization', 5),
    name: 'Talvor Beach Collection',
    status: 'active',
    ownerId: null,
    propertyIds: [],
  },
];

/** Who works at Rathore Haveli, unless a line says more. */
const STAFF: [SampleAccount, Pick<Member, 'role' | 'jobTitle'> & Partial<Member>][] = [
  ['staff', { role: 'front_desk', jobTitle: 'Receptionist' }],
  ['manager', { role: 'general_manager', jobTitle: 'General manager', propertyIds: null }],
  ['deskSupervisor', { role: 'front_desk', jobTitle: 'Desk supervisor', grants: ['frontdesk.override'] }],
  ['housekeeper', { role: 'housekeeping', jobTitle: 'Room attendant' }],
  ['housekeepingSupervisor', { role: 'housekeeping_supervisor', jobTitle: 'Head housekeeper' }],
  ['technician', { role: 'maintenance', jobTitle: 'Electrician', propertyIds: null }],
  ['foodManager', { role: 'fnb_manager', jobTitle: 'Restaurant manager' }],
  ['waiter', { role: 'fnb_staff', jobTitle: 'Waiter' }],
  ['secondWaiter', { role: 'fnb_staff', jobTitle: 'Waitress', revokes: ['fnb.settle'] }],
  ['cook', { role: 'kitchen', jobTitle: 'Head cook' }],
  ['accountant', { role: 'accountant', jobTitle: 'Accountant', propertyIds: null }],
  ['buyer', { role: 'purchase_manager', jobTitle: 'Purchase manager' }],
  [
    'storekeeper',
    {
      role: 'purchase_manager',
      jobTitle: 'Storekeeper',
      revokes: ['purchase.manage', 'reports.view', 'stock.manage'],
    },
  ],
  ['newStaff', { role: 'housekeeping', jobTitle: null }],
  ['formerStaff', { role: 'front_desk', jobTitle: 'Receptionist', status: 'suspended' }],
];

/**
 * Member ids and staff codes come from the position in `STAFF`: the first is RH-001, the
 * storekeeper, thirteenth, is RH-013. Add new people at the end, or the codes after them shift.
 */
export function sampleMembers(): {
  organizations: Organization[];
  members: Member[];
  former: FormerOrganizations;
} {
  // In `members` the defaults stand before the spread, so a person's own line wins: the manager's
  // null replaces the list with one hotel, and 'suspended' replaces 'active'. `former` maps a
  // hotel's id to an organization's id; that organization has no hotels in its own list.
  return {
    organizations: structuredClone(ORGANIZATIONS),
    former: new Map([[sampleId('hotel', 12), sampleId('organization', 5)]]),
    members: STAFF.map(([account, person], index) => ({
      id: sampleId('member', index + 1),
      organizationId: rathore,
      accountId: sampleAccounts[account].id,
      staffCode: `RH-${String(index + 1).padStart(3, '0')}`,
      status: 'active',
      propertyIds: [haveli],
      grants: [],
      revokes: [],
      ...structuredClone(person),
    })),
  };
}
