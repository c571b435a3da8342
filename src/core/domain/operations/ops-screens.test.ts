import { isUuid, pathId } from '../uuid';
import { canOpen, chooseProperty, dashboardFor, denialReason, opsUrl, visibleModules } from './ops-screens';

const ID = '3f2504e0-4f89-41d3-9a0c-0305e82c3301';
const scope = (role: string, ...permissions: string[]) => ({ role, permissions });

test('a screen opens with one of its rights and all of its required ones', () => {
  expect(canOpen(scope('owner', 'rooms.manage'), 'rooms')).toBe(false);
  expect(canOpen(scope('owner', 'rooms.view'), 'rooms')).toBe(false);
  expect(canOpen(scope('owner', 'rooms.view', 'rooms.manage'), 'rooms')).toBe(true);
  expect(canOpen(scope('kitchen', 'tasks.work'), 'tasks')).toBe(true);
  expect(canOpen(null, 'my-work')).toBe(false);
  for (const key of ['no-such-screen', 'constructor']) {
    expect(denialReason(scope('owner', 'rooms.view'), key)).toBe('permission');
  }
});

test('the home lists what can be opened, in its own order', () => {
  expect(visibleModules(scope('kitchen'))).toEqual(['my-work']);
  expect(visibleModules(scope('kitchen', 'fnb.kds', 'frontdesk.view'))).toEqual([
    'my-work',
    'front-desk',
    'bookings',
    'guest-orders',
    'kds',
    'menu',
  ]);
  expect(visibleModules(null)).toEqual([]);
});

test.each([
  [scope('general_manager'), 'owner'],
  [scope('housekeeping_supervisor', 'fnb.kds'), 'kitchen'],
  [scope('accountant', 'folio.view', 'frontdesk.view'), 'accountant'],
  [scope('front_desk', 'folio.view'), 'accountant'],
  [scope('purchase_manager', 'stock.view'), 'general'],
  [scope('constructor', 'fnb.kds'), 'kitchen'],
  [null, 'general'],
])('%j gets the %s dashboard', (person, dashboard) => {
  expect(dashboardFor(person)).toBe(dashboard);
});

test('only a whole UUID gets into a request path', () => {
  expect(opsUrl(ID, '/front-desk/dashboard')).toBe(`/ops/properties/${ID}/front-desk/dashboard`);
  expect(opsUrl(ID)).toBe(`/ops/properties/${ID}`);
  expect(pathId(ID.toUpperCase())).toBe(ID.toUpperCase());
  const bad = [
    `${ID}\n`,
    `{${ID}}`,
    `${ID}/../x`,
    ID.replace('-', ''),
    ID.replace('-41d3', '-01d3'),
    ID.replace('-41d3', '-91d3'),
    ID.replace('-9a0c', '-ca0c'),
  ];
  for (const id of bad) {
    expect(() => opsUrl(id)).toThrow('Invalid property');
    expect(() => pathId(id)).toThrow('Invalid id');
  }
  expect(isUuid([ID])).toBe(false);
});

test('the saved property opens, or the only one, or the user chooses', () => {
  const [a, b] = [{ propertyId: 'a' }, { propertyId: 'b' }];
  expect(chooseProperty([a, b], 'b')).toBe(b);
  expect(chooseProperty([a, b], 'gone')).toBeNull();
  expect(chooseProperty([a], 'gone')).toBe(a);
  expect(chooseProperty([], null)).toBeNull();
});
