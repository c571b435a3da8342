/*
 * Pins down the staff rules: who may change whom, which permissions a role and its overrides add
 * up to, what is sent for a new or changed member, and how the list is filtered. The form tests
 * lay a few typed fields over a valid base, so that a row's result comes from those fields alone.
 * The two actors, a manager with one permission and an owner with all of them, show where the
 * result depends on who is acting.
 */
import { PERMS, type StaffRole } from '@/core/domain/operations/ops-permissions';
import type { StaffMember } from '../core/records/staff';
import {
  assignableRoles,
  editBlock,
  effectivePermissions,
  permChoices,
  PERMISSION_GROUPS,
  permState,
  ROLE_DEFAULTS,
  setPermState,
  tidyOverrides,
} from './access-rules';
import {
  buildCreateStaff,
  buildUpdateStaff,
  staffForm,
  type StaffActor,
  type StaffForm,
} from './member-form-rules';
import { filterStaff } from './staff-list-rules';

const ALL = Object.values(PERMS);

test('every permission is in one group, and roles begin with their own', () => {
  // Compares the order too, so the groups must list the permissions in the order of `PERMS`. One
  // that is missing or stands in two groups fails as well.
  expect(PERMISSION_GROUPS.flatMap((group) => group.perms)).toEqual(ALL);
  // These add up to 37, the number that the first two roles below begin with.
  expect(PERMISSION_GROUPS.map((group) => group.perms.length)).toEqual([4, 8, 6, 6, 5, 4, 2, 2]);
  expect(Object.values(ROLE_DEFAULTS).map((codes) => codes.length)).toEqual([
    37, 37, 17, 5, 7, 5, 14, 4, 1, 11, 5,
  ]);
});

// The columns are the member's user id, their role, the viewer's role and the reason for refusing,
// or null if the change is allowed. The viewer is always "me", so the first row shows that even an
// owner can't change their own access.
test.each<[string, StaffRole, StaffRole, string | null]>([
  ['me', 'owner', 'owner', 'You can’t change your own access. Ask another manager or the owner.'],
  ['you', 'owner', 'owner', null],
  ['you', 'owner', 'general_manager', 'Only an owner can change another owner.'],
  ['you', 'general_manager', 'general_manager', 'You can’t change a General Manager.'],
  ['you', 'front_desk', 'general_manager', null],
])('changing %s, a %s, as %s', (userId, role, viewer, issue) => {
  expect(editBlock({ userId, role }, { userId: 'me', role: viewer })).toBe(issue);
});

test('what a member may do', () => {
  expect(assignableRoles('general_manager')).toHaveLength(9);
  // Taking a permission from an owner has no effect.
  expect(effectivePermissions('owner', [], ['staff.view'])).toEqual(ALL);
  // `fnb.kds` is taken from the kitchen role and `fnb.pos` added, while the unknown `fnb.cook` is
  // dropped.
  expect(effectivePermissions('kitchen', ['fnb.pos', 'fnb.cook'], ['fnb.kds'])).toEqual(['fnb.pos']);
  // Overrides that do nothing fall away: housekeeping has `rooms.view` without the grant, and
  // never had the `fnb.pos` that is revoked.
  expect(tidyOverrides('housekeeping', ['rooms.view', 'tasks.manage'], ['tasks.work', 'fnb.pos'])).toEqual({
    grants: ['tasks.manage'],
    revokes: ['tasks.work'],
  });
  expect(tidyOverrides('owner', [], ['staff.view']).revokes).toEqual([]);
});

test('adding and taking away permissions', () => {
  const form = { grants: ['fnb.pos'], revokes: ['fnb.kds'] };
  expect(['fnb.pos', 'fnb.kds', 'rooms.view'].map((code) => permState(form, code))).toEqual([
    'add',
    'remove',
    'default',
  ]);
  // Moving a code to "remove" also takes it out of the grants, so it doesn't stand in both lists.
  expect(setPermState(form, 'fnb.pos', 'remove')).toEqual({ grants: [], revokes: ['fnb.kds', 'fnb.pos'] });
  expect(setPermState(form, 'fnb.kds', 'default')).toEqual({ grants: ['fnb.pos'], revokes: [] });
  // An owner's permissions can't be altered, so only the default is offered.
  expect(permChoices('owner', 'fnb.pos', ALL)).toEqual(['default']);
  // The third argument is what the viewer holds. Something the role has can be removed even by a
  // viewer without it, while adding needs the viewer to hold it, as the next two lines show.
  expect(permChoices('kitchen', 'fnb.kds', [])).toEqual(['default', 'remove']);
  expect(permChoices('kitchen', 'fnb.pos', ['fnb.pos'])).toEqual(['default', 'add']);
  expect(permChoices('kitchen', 'fnb.pos', [])).toEqual(['default']);
});

/**
 * Holds only `fnb.pos`, so that granting anything else comes up against the manager's own limits.
 */
const manager: StaffActor = {
  userId: 'me',
  myRole: 'general_manager',
  myPermissions: ['fnb.pos'],
  propertyId: 'p1',
};
const owner: StaffActor = { ...manager, myRole: 'owner', myPermissions: ALL };

/**
 * Untidy on purpose, with spaces, brackets and dashes, to show what is cleaned before sending. The
 * space at the start of the password has to survive.
 */
const newcomer: StaffForm = {
  ...staffForm(),
  firstName: ' Ravi ',
  lastName: 'Kumar',
  phoneNumber: '+91 (98765) 432-10',
  aadhaarNumber: '2345 6789 0124',
  password: ' secret 1234',
};

test('the body of a new member', () => {
  // The blank job title is left out of the body, and `fnb.pos` is dropped from the grants because
  // the front desk role already has it.
  const form = { ...newcomer, allProperties: true, jobTitle: ' ', grants: ['fnb.pos', 'fnb.kds'] };
  const value = {
    aadhaarNumber: '234567890124',
    firstName: 'Ravi',
    lastName: 'Kumar',
    phoneNumber: '+919876543210',
    password: ' secret 1234',
    role: 'front_desk',
    grants: ['fnb.kds'],
    revokes: [],
  };
  expect(buildCreateStaff(form, owner)).toEqual({ ok: true, value });
  // The grants are emptied because this manager couldn't give `fnb.kds`. The form still asks for
  // all properties, but a manager's new member gets only the manager's own, `p1`.
  const local = { ...form, grants: [] };
  expect(buildCreateStaff(local, manager)).toEqual({
    ok: true,
    value: { ...value, grants: [], propertyIds: ['p1'] },
  });
});

// A row breaks one thing in a valid form and names the error expected. The rejected Aadhaar number
// has twelve digits and differs from the valid one only in the last. In the final row `fnb.pos`
// isn't named in the message, as the manager holds it.
test.each<[Partial<StaffForm>, string]>([
  [{ firstName: ' ' }, 'Enter the first name.'],
  [{ lastName: 'x'.repeat(101) }, 'Enter the last name.'],
  [{ phoneNumber: '123456' }, 'Enter a valid mobile number with 7-15 digits.'],
  [{ phoneNumber: '98+7654321' }, 'Enter a valid mobile number with 7-15 digits.'],
  [{ aadhaarNumber: '234567890123' }, 'Enter a valid 12-digit Aadhaar number.'],
  [{ password: '' }, 'An initial password is required.'],
  [{ password: 'secretsecret' }, 'The password needs letters and digits.'],
  [{ jobTitle: 'x'.repeat(101) }, 'Keep the job title under 100 characters.'],
  [{ role: 'owner' }, 'You can’t give the Owner role.'],
  [{ grants: ['fnb.cook'] }, 'Unknown permission.'],
  [
    { grants: ['night_audit.run', 'fnb.pos', 'reports.view'] },
    'You can’t give permissions you don’t have: Run the night audit, Reports.',
  ],
])('a new member with %j', (typed, error) => {
  expect(buildCreateStaff({ ...newcomer, ...typed }, manager)).toMatchObject({ ok: false, error });
});

/**
 * Already has `reports.view`, which the manager lacks. The rows on grants below depend on that.
 */
const member: StaffMember = {
  memberId: 'm1',
  userId: 'u1',
  firstName: 'Ravi',
  lastName: 'Kumar',
  email: null,
  phoneNumber: '+919876543210',
  loginId: null,
  staffCode: 'S7',
  role: 'kitchen',
  jobTitle: 'Chef',
  status: 'active',
  propertyIds: ['p1'],
  grants: ['reports.view'],
  revokes: [],
  aadhaarOnFile: true,
  aadhaarMasked: null,
  hasPhoto: false,
  hasAadhaarImage: false,
};

// The second column is either the error or the exact body, which holds only what changed. The same
// phone number written without its plus and with other spacing is no change. Asking for all
// properties does nothing for a manager but gives an owner null, and the third column is there for
// that case.
test.each<[Partial<StaffForm>, unknown, StaffActor?]>([
  [{}, 'Nothing has changed.'],
  [{ phoneNumber: '91-98765 43210' }, 'Nothing has changed.'],
  [{ phoneNumber: '' }, 'Enter a valid mobile number with 7-15 digits.'],
  [{ phoneNumber: '98 7654 3211' }, { phoneNumber: '9876543211' }],
  [{ aadhaarNumber: '2345 6789 0124' }, { aadhaarNumber: '234567890124' }],
  [{ jobTitle: '' }, { jobTitle: '' }],
  [
    { status: 'suspended', revokes: ['fnb.kds'] },
    { status: 'suspended', revokes: ['fnb.kds'] },
  ],
  // The member's earlier permission is tested again once the set changes.
  [{ grants: ['reports.view', 'fnb.pos'] }, 'You can’t give permissions you don’t have: Reports.'],
  [{ grants: [] }, { grants: [] }],
  // The new role gives the added permission by itself.
  [{ role: 'purchase_manager' }, { role: 'purchase_manager', grants: [] }],
  [{ allProperties: true }, 'Nothing has changed.'],
  [{ allProperties: true }, { propertyIds: null }, owner],
])('changing %j', (typed, expected, actor = manager) => {
  // Starts from the member's own form, so without the typed fields there would be no difference to
  // send.
  const result = buildUpdateStaff(member, { ...staffForm(member), ...typed }, actor);
  expect(result.ok ? result.value : result.error).toEqual(expected);
});

test('the list of staff', () => {
  // Everybody shares Ravi's kitchen role and the job title Chef unless `more` says otherwise,
  // which the searches below count on.
  const person = (firstName: string, more: Partial<StaffMember> = {}) => ({ ...member, firstName, ...more });
  const staff = [
    person('Zoya', { role: 'front_desk' }),
    person('Anil', { status: 'suspended', role: 'front_desk' }),
    person('Ravi'),
    person('', { lastName: '' }),
  ];
  const names = (list: StaffMember[]) => list.map(({ firstName }) => firstName).join(' ');
  // Anil comes last because he is suspended. The person without a name sorts as "Unnamed", between
  // Ravi and Zoya, and leaves the double space.
  expect(names(filterStaff(staff, ''))).toBe('Ravi  Zoya Anil');
  // Spaces around the search and its case don't matter; both are found by the label of their role.
  expect(names(filterStaff(staff, ' FRONT '))).toBe('Zoya Anil');
  // "chef" fits all four by job title, so only the status narrows the result.
  expect(names(filterStaff(staff, 'chef', 'suspended'))).toBe('Anil');
});
