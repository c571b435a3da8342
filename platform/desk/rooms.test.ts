import { createPlatform, type Platform } from '../platform';
import { sampleId } from '../sample-id';

const haveli = sampleId('hotel', 2);
const courtyardRoom = sampleId('room', 20);
const unit = (number: number) => sampleId('room unit', number);

let platform: Platform;

beforeEach(() => {
  platform = createPlatform({ now: () => new Date('2026-03-02T09:00:00Z') });
});

const at = (line: string, body?: object, who = 'manager') =>
  platform.act(who, line.replace(' ', ` /ops/properties/${haveli}`), body);

/** Of the Courtyard Rooms, for the night of 2 March. */
async function freeForGuests(): Promise<number> {
  const { data } = await platform.act(
    null,
    `GET /inventory/availability?hotelId=${haveli}&checkIn=2026-03-02&checkOut=2026-03-03`,
  );
  return data.find((one: { roomId: string }) => one.roomId === courtyardRoom).availableRooms;
}

const rackUnit = async (number: string) =>
  (await at('GET /rooms/rack?from=2026-02-26&to=2026-03-06')).data.units.find(
    (one: { number: string }) => one.number === number,
  );

test('a room out of order is gone for guests, rack and desk until it is released', async () => {
  const free = await freeForGuests();
  const block = { startDate: '2026-03-01', endDate: '2026-03-05', reason: 'Broken window' };
  const { status } = await at(`POST /rooms/${unit(107)}/blocks`, { ...block, createMaintenanceTask: true });
  expect(status).toBe(201);
  expect(await freeForGuests()).toBe(free - 1);
  expect(await rackUnit('107')).toMatchObject({ serviceStatus: 'out_of_order', nights: { length: 4 } });
  const offered = await at(`GET /front-desk/stays/${sampleId('stay', 62)}/available-rooms`);
  expect(offered.data).not.toContainEqual(expect.objectContaining({ number: '107' }));
  const tasks = await at('GET /tasks?status=open');
  expect(tasks.data.data).toContainEqual(
    expect.objectContaining({ title: 'Broken window', roomNumber: '107', type: 'maintenance' }),
  );

  expect((await at(`POST /rooms/${unit(107)}/blocks`, { ...block, endDate: '2026-03-02' })).status).toBe(409);
  expect((await at(`POST /rooms/${unit(101)}/blocks`, block)).message).toContain('taken by Meenakshi');
  expect((await at(`POST /rooms/${unit(107)}/blocks`, { ...block, endDate: '2026-02-31' })).status).toBe(400);

  const { data: blocks } = await at('GET /blocks?status=active');
  const made = blocks.find((one: { reason: string }) => one.reason === 'Broken window');
  await at(`POST /blocks/${made.id}/release`);
  expect(await freeForGuests()).toBe(free);
  expect(await rackUnit('107')).toMatchObject({ serviceStatus: 'in_service' });
});

test('who leaves early frees the room; the rack shows whoever is there', async () => {
  const free = await freeForGuests();
  const leave = await at(`POST /front-desk/stays/${sampleId('stay', 50)}/check-out`, {});
  expect(leave.status).toBe(200);
  expect(await freeForGuests()).toBe(free + 1);

  const nights = async () =>
    (await rackUnit('101')).nights.map((one: { stay: { status: string } }) => one.stay.status);
  expect(await nights()).toContain('checked_out');
  const assign = await at(`POST /front-desk/stays/${sampleId('stay', 61)}/assign`, { roomUnitId: unit(101) });
  expect(assign.status).toBe(200);
  expect((await rackUnit('101')).nights).toContainEqual({
    date: '2026-03-02',
    blockId: null,
    stay: expect.objectContaining({ status: 'reserved', guestName: 'Tanvi Deshpande' }),
  });
});

test('rooms are numbered once, and keep their guests', async () => {
  const add = (number: string) => at('POST /rooms', { roomId: sampleId('room', 22), number });
  expect((await add('304-305, 12A')).data.map(({ number }: { number: string }) => number)).toEqual([
    '304',
    '305',
    '12A',
  ]);
  expect((await add('12a')).message).toBe('There is a room 12A already.');
  expect((await add('9-1')).status).toBe(400);

  const { data: rooms } = await at('GET /rooms');
  const { id, roomId, number } = rooms.find((one: { number: string }) => one.number === '101');
  const edit = { roomId, number, isActive: false, floor: '', wing: '', notes: '' };
  expect((await at(`PATCH /rooms/${id}`, edit)).message).toContain('Meenakshi Pillai');
  expect((await at(`PATCH /rooms/${id}`, { ...edit, isActive: true })).data).toMatchObject({ floor: null });
});

test('tasks move between people', async () => {
  const mine = async (who: string) => (await at('GET /me/tasks', undefined, who)).data.counts.pending;
  const alerts = async () => (await at('GET /tasks/alerts')).data.tasks.map(({ id }: { id: string }) => id);
  const id = sampleId('task', 1);
  const [before, others] = [await mine('housekeeper'), await mine('technician')];
  expect(await alerts()).toEqual([]);

  await at(`POST /tasks/${id}/assign`, { assignedToUserId: null });
  expect(await alerts()).toEqual([id]);
  expect(await mine('housekeeper')).toBe(before - 1);
  const { data: people } = await at('GET /tasks/assignees');
  const mohan = people.find((one: { firstName: string }) => one.firstName === 'Mohan');
  await at(`POST /tasks/${id}/assign`, { assignedToUserId: mohan.userId });
  expect([await alerts(), await mine('technician')]).toEqual([[], others + 1]);

  expect((await at(`POST /me/tasks/${id}/complete`, {}, 'housekeeper')).status).toBe(409);
  const done = await at(`POST /me/tasks/${id}/complete`, { notes: 'Fresh linen too' }, 'technician');
  expect(done.data).toMatchObject({ status: 'done', completionNotes: 'Fresh linen too' });
  expect((await at(`POST /tasks/${id}/verify`, {}, 'technician')).status).toBe(403);
  expect((await at(`POST /tasks/${id}/verify`, {}, 'housekeepingSupervisor')).data.status).toBe('verified');
  expect((await at(`POST /tasks/${id}/start`, {})).message).toBe('This task is verified already.');
});
