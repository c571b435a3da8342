/*
 * Tests the administrator's side through requests, as a client would make them. A new platform
 * with a fixed clock is created before each test, and `act` sends a request in the name of a
 * sample account. The tests follow whole stories: a change is made as administrator and its effect
 * is then looked up as the hotelier, the waiter or the guest it concerns. Where requests alone
 * can't reach a state quickly, a test changes the records in `platform.world` directly.
 */
import { inHouse } from '../bookings/stays';
import { folioRecords } from '../desk/folios/folios';
import { foodRecords } from '../food/food';
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';

let platform: Platform;

beforeEach(() => {
  // Tests suspend accounts and empty records, so sharing one platform would let them disturb each
  // other. The fixed time keeps the stay of 10 March below in the future.
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

/**
 * `who` is a key of the sample accounts, or null for a request without sign-in; `line` holds
 * method and path together.
 */
const act = (who: string | null, line: string, body?: object) => platform.act(who, line, body);
const admin = (line: string, body?: object) => act('admin', line, body);
const PATH = '/ops/admin/organizations';

async function organization(name: string) {
  // 200 is the largest page the route allows, so the search by name isn't cut short by the usual
  // 50. The reply wraps a page, which has a `data` of its own, hence `data.data`.
  const { data } = await admin(`GET ${PATH}?page=1&limit=200`);
  return data.data.find((one: { name: string }) => one.name === name);
}
async function propertiesOf(who: string): Promise<string[]> {
  return (await act(who, 'GET /ops/me/properties')).data.map(({ name }: { name: string }) => name);
}

test('nobody but an administrator gets in', async () => {
  const paths = ['/users', '/pricing-settings', '/reports/admin/dashboard', '/reviews/admin/all', PATH];
  for (const who of ['hotelier', 'agent', 'guest', null]) {
    const replies = await Promise.all(paths.map((path) => act(who, `GET ${path}`)));
    // Somebody signed in with the wrong role gets 403, while a request without sign-in gets 401.
    // Both are expected on each of the paths.
    expect(replies.map(({ status }) => status)).toEqual(paths.map(() => (who ? 403 : 401)));
  }
});

test('a suspended account is signed out and stays out', async () => {
  const { data } = await admin('GET /users?search=ananya');
  const [{ id }] = data.data;
  const login = { email: 'ananya.iyer@mail.example', password: 'Talvor@2026' };
  // This sign-in also opens a session, so that the empty list below shows that suspending ended
  // something.
  expect((await act(null, 'POST /auth/login', login)).status).toBe(200);
  await admin(`PATCH /users/${id}/status`, { status: 'suspended' });
  expect(platform.world.sessions.ofAccount(id)).toEqual([]);
  expect((await act(null, 'POST /auth/login', login)).status).toBe(403);
  // Administrators can't suspend themselves, which would lock them out.
  const self = platform.world.accounts.all().find(({ role }) => role === 'super_admin');
  expect((await admin(`PATCH /users/${self?.id}/status`, { status: 'suspended' })).status).toBe(409);
});

test('suspending an organization shuts operations, a transfer changes the hotels’ owner', async () => {
  const { id } = await organization('Rathore Heritage Hotels');
  await admin(`PATCH ${PATH}/${id}`, { status: 'suspended' });
  // Owner and staff both lose the hotels, although neither of their accounts was touched.
  expect([await propertiesOf('hotelier'), await propertiesOf('waiter')]).toEqual([[], []]);
  // Made active again, so that the empty list after the transfer can't be explained by the
  // suspension.
  await admin(`PATCH ${PATH}/${id}`, { status: 'active' });

  const { data: candidates } = await admin(`GET ${PATH}/onboarding/candidates`);
  const accountOf = (name: string) =>
    candidates.hoteliers.find((one: { name: string }) => one.name === name).id;
  const transfer = (name: string, confirmName = 'Rathore Heritage Hotels') =>
    admin(`POST ${PATH}/${id}/transfer-ownership`, {
      ownership: 'hotelier',
      ownerUserId: accountOf(name),
      reason: 'The family has sold',
      confirmName,
    });
  // The name differs only in its capitals, and that is enough to be refused.
  expect((await transfer('Maria Fernandes', 'rathore heritage hotels')).status).toBe(400);
  expect((await transfer('Lotus Demo House')).status).toBe(409);
  expect((await transfer('Maria Fernandes')).status).toBe(200);
  expect(await propertiesOf('smallHotelier')).toContain('Rathore Haveli');
  expect(await propertiesOf('hotelier')).toEqual([]);
  // A transfer leaves the staff alone: the waiter keeps the hotel under its new owner.
  expect(await propertiesOf('waiter')).toEqual(['Rathore Haveli']);
  const { data: hotel } = await act('smallHotelier', `GET /hotels/${sampleId('hotel', 2)}`);
  // The hotel's own record has to follow as well, not just the organization's.
  expect(hotel.ownerId).toBe(accountOf('Maria Fernandes'));
});

test('a hotel leaves only without open work, and comes back with its staff', async () => {
  const { id } = await organization('Rathore Heritage Hotels');
  const haveli = sampleId('hotel', 2);
  const path = `${PATH}/${id}/properties/${haveli}`;
  const unlink = () => admin(`POST ${path}/unlink`, { reason: 'Renovation', confirmName: 'Rathore Haveli' });
  const { data } = await admin(`GET ${path}/move-check`);
  // Makes sure that the sample data has open work, since the 409 below would otherwise prove
  // little.
  expect(data.openWork.inHouseStays).toBeGreaterThan(0);
  expect((await unlink()).status).toBe(409);

  const { world } = platform;
  // Clears what `openWorkAt` counts, one source after the other. Emptying the orders takes care of
  // both unfinished orders and pending claims. Setting `length` to 0 empties the arrays that the
  // platform itself holds, where assigning a new array to a variable would change nothing there.
  for (const { stay } of inHouse(world, haveli)) stay.status = 'checked_out';
  for (const folio of folioRecords(world).folios) folio.status = 'closed';
  foodRecords(world).orders.length = 0;
  foodRecords(world).tillShifts.length = 0;
  expect((await unlink()).status).toBe(200);
  expect(await propertiesOf('waiter')).toEqual([]);

  const back = await admin(`POST ${PATH}/${id}/properties`, { propertyIds: [haveli] });
  // The hotel remembers the organization it left, which is how its former staff are found again.
  expect(back.data.staffRestored).toBeGreaterThan(10);
  expect(await propertiesOf('waiter')).toEqual(['Rathore Haveli']);
  expect((await admin(`POST ${PATH}/${id}/properties`, { propertyIds: [haveli] })).status).toBe(409);
});

test('a markup reprices guests at once, a hotel’s own value goes first', async () => {
  const price = async () => {
    const stay = {
      roomId: sampleId('room', 60),
      checkInDate: '2026-03-10',
      checkOutDate: '2026-03-11',
    };
    return (await act('guest', 'POST /bookings/calculate', stay)).data.roomPrice;
  };
  // The price before any markup, against which the later ones are measured.
  const rate = await price();
  // At a rate of 1,000 the markup gives 1,100. A margin of 20 percent of the selling price needs
  // 1,000 / 0.8 = 1,250, and the higher of the two applies.
  await admin('PUT /pricing-settings/platform', { publicMarkupPercent: 10, publicMinMarginPercent: 20 });
  // A fifth of the selling price is more than a tenth on top.
  expect(await price()).toBe(rate * 1.25);
  const hotelIds = [sampleId('hotel', 6)];
  // Null and 0 mean different things: null falls back to the platform's 10 percent, while 0 is a
  // value of the hotel's own and switches the minimum margin off. At 1,000 that leaves 1,100.
  await admin('PUT /pricing-settings/hotels', {
    hotelIds,
    publicMarkupPercent: null,
    publicMinMarginPercent: 0,
  });
  expect(await price()).toBeCloseTo(rate * 1.1);
  // Without values of its own the hotel follows the platform again.
  await admin(`DELETE /pricing-settings/hotels/${hotelIds[0]}`);
  expect(await price()).toBe(rate * 1.25);
});

test('reviews go on the website once they are approved', async () => {
  const list = async () => (await admin('GET /reviews/admin/all')).data;
  const [pending] = (await list()).filter(({ status }: { status: string }) => status === 'pending');
  const moderate = (change: object) => admin(`PATCH /reviews/admin/${pending.id}`, change);
  // A review has to be approved before it can be featured; the same request succeeds two lines
  // later.
  expect((await moderate({ isFeatured: true })).status).toBe(409);
  await moderate({ status: 'approved' });
  expect((await moderate({ isFeatured: true })).data).toMatchObject({ status: 'approved', isFeatured: true });
  await admin(`DELETE /reviews/${pending.id}`);
  expect((await list()).map(({ id }: { id: string }) => id)).not.toContain(pending.id);
});
