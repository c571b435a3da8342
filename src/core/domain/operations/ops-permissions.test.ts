import {
  can,
  canAny,
  canEnterOps,
  canIssueGuestAccess,
  canSetOutletPayments,
  mustChangePassword,
  PERMS,
  roleLabel,
} from './ops-permissions';

const scope = (...permissions: string[]) => ({ role: 'owner', permissions });

test('rights come from the permission codes alone', () => {
  expect(can(scope('staff.view'), 'staff.view')).toBe(true);
  expect(can(scope('STAFF.VIEW'), 'staff.view')).toBe(false);
  expect(canAny(scope('stock.view'), 'staff.view', 'stock.view')).toBe(true);
  expect(canAny(scope(...Object.values(PERMS)))).toBe(false);
  expect([can(null, 'staff.view'), canAny(null, 'staff.view')]).toEqual([false, false]);
});

test('guest links and outlet payments each need two rights', () => {
  expect(canIssueGuestAccess(scope('frontdesk.operate'))).toBe(false);
  expect(canIssueGuestAccess(scope('frontdesk.operate', 'frontdesk.view'))).toBe(true);
  expect(canSetOutletPayments(scope('fnb.menu.manage'))).toBe(false);
  expect(canSetOutletPayments(scope('fnb.menu.manage', 'property.settings'))).toBe(true);
});

test('roles are named, unknown ones as they come', () => {
  const roles = ['fnb_staff', 'sommelier', 'constructor', '', null];
  expect(roles.map(roleLabel)).toEqual(['F&B Staff', 'sommelier', 'constructor', 'Staff', 'Staff']);
});

test('only staff and hoteliers enter operations, and only staff have temporary passwords', () => {
  const roles = ['staff', 'hotelier', 'super_admin', 'guest', null];
  expect(roles.map(canEnterOps)).toEqual([true, true, false, false, false]);
  expect(mustChangePassword({ role: 'staff', metadata: { mustChangePassword: true } })).toBe(true);
  expect(mustChangePassword({ role: 'staff', metadata: { mustChangePassword: 'true' } })).toBe(false);
  expect(mustChangePassword({ role: 'hotelier', metadata: { mustChangePassword: true } })).toBe(false);
});
