/*
 * Checks who gets into a property's staff area and that changed rights count from the next request
 * on. Requests go through `platform.act` as named sample accounts, while the second test edits the
 * member and organization records directly. It signs nobody in again, so the answers must come
 * from the records as they stand.
 */
import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';
import { memberRecords } from './members';

const haveli = sampleId('hotel', 2);
const camp = sampleId('hotel', 10);

let platform: Platform;

beforeEach(() => {
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

async function propertiesOf(who: string): Promise<string[]> {
  const { data } = await platform.act(who, 'GET /ops/me/properties');
  return data.map((one: { name: string; role: string }) => `${one.name}: ${one.role}`);
}

test('everybody sees the properties they work at, and nobody else gets in', async () => {
  expect(await propertiesOf('hotelier')).toEqual(['Rathore Haveli: owner', 'Dune & Lantern Camp: owner']);
  expect(await propertiesOf('staff')).toEqual(['Rathore Haveli: front_desk']);
  expect(await propertiesOf('formerStaff')).toEqual([]);
  expect(await propertiesOf('guest')).toEqual([]);

  const context = (who: string | null, id: string) => platform.act(who, `GET /ops/properties/${id}/context`);
  // The clock shows 2 March but the business day of 1 March is still open, hence one day behind.
  expect((await context('staff', haveli)).data).toMatchObject({
    role: 'front_desk',
    businessDate: '2026-03-01',
    calendarDate: '2026-03-02',
    businessDaysBehind: 1,
  });
  // Known accounts without a place at the property get 403, an unknown property gives 404, and a
  // request without an account gives 401.
  expect((await context('staff', camp)).status).toBe(403);
  expect((await context('formerStaff', haveli)).status).toBe(403);
  expect((await context('smallHotelier', haveli)).status).toBe(403);
  expect((await context('staff', sampleId('hotel', 99))).status).toBe(404);
  expect((await context(null, haveli)).status).toBe(401);
});

test('rights and organizations take effect at once', async () => {
  const outlets = () => platform.act('cook', `GET /ops/properties/${haveli}/fnb/outlets`);
  const desk = () => platform.act('cook', `GET /ops/properties/${haveli}/front-desk/dashboard`);
  expect([(await outlets()).status, (await desk()).status]).toEqual([200, 403]);

  const { members, organizations } = memberRecords(platform.world);
  const cook = members.find(({ role }) => role === 'kitchen');
  // If no cook is found, the rights land on a throwaway object and the expectation below fails.
  // The grant and the revocation together swap the two answers.
  Object.assign(cook ?? {}, { grants: ['frontdesk.view'], revokes: ['fnb.kds'] });
  expect([(await outlets()).status, (await desk()).status]).toEqual([403, 200]);

  // Suspending the organizations overrides personal grants and even ownership: the cook is refused
  // and the owner's list is empty.
  for (const one of organizations) one.status = 'suspended';
  expect((await desk()).status).toBe(403);
  expect(await propertiesOf('hotelier')).toEqual([]);
});
