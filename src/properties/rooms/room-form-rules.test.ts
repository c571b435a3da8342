import { roomCategoryOf } from '@/core/testing/records';
import {
  editedRoomPayload,
  formOfRoom,
  NEW_ROOM,
  newRoomForm,
  newRoomPayload,
  type RoomForm,
} from './room-form-rules';

const named: RoomForm = { ...NEW_ROOM, roomType: ' Sea Suite ', roomCode: ' sea ' };
const json = (value: unknown): unknown => JSON.parse(JSON.stringify(value));

test('a new category needs no more than a name and a code', () => {
  expect(json(newRoomPayload(named, 'h1'))).toEqual({
    ok: true,
    value: {
      hotelId: 'h1',
      roomType: 'Sea Suite',
      roomCode: 'SEA',
      maxOccupancy: 3,
      maxAdults: 2,
      maxChildren: 1,
      bedType: 'King Bed',
      totalRooms: 10,
      basePrice: 120,
      currency: 'USD',
      extraBedAvailable: false,
      childrenAllowed: true,
      extraAdultCharge: null,
      childWithBedCharge: null,
      childNoBedCharge: null,
    },
  });
});

test.each([
  [[], 'USD', '120'],
  [['USD'], 'USD', '120'],
  [[null, 'inr'], 'INR', ''],
])('beside rooms priced in %j a new one starts in %s at %p', (others, currency, basePrice) => {
  const rooms = others.map((one) => roomCategoryOf({ id: 'r', currency: one }));
  expect(newRoomForm(rooms)).toMatchObject({ currency, basePrice });
});

const NAMES = 'Please fill in Room Category Name and Code.';
const TOTAL = 'Maximum occupancy must be a positive integer.';
const ADULTS = 'Max adults must be a positive integer.';
const ROOMS = 'Total rooms must be at least 1.';
const PRICE = 'Base price must be a valid non-negative number.';
const BED = 'Extra bed price must be a valid non-negative number, or blank if not set.';
const COMMAS = 'Enter the amount without commas or blanks, for example 4500 or 249.50.';
const CHARGE = 'Extra Adult must be a non-negative number, or blank if not set.';

test.each<[Partial<RoomForm>, string | object]>([
  [{ roomCode: ' ', maxOccupancy: '0' }, NAMES],
  [{ maxOccupancy: '0' }, TOTAL],
  [{ maxOccupancy: '3.7', maxChildren: '-2' }, { maxOccupancy: 3 }],
  [{ maxAdults: 'two' }, ADULTS],
  [{ maxChildren: '2' }, 'Max adults + max children cannot exceed total maximum occupancy.'],
  [{ maxAdults: '3', maxChildren: '' }, { maxAdults: 3 }],
  [{ totalRooms: '0' }, ROOMS],
  [{ totalRooms: '1,000' }, ROOMS],
  [{ basePrice: '1,200' }, { basePrice: 1200 }],
  [{ basePrice: '' }, PRICE],
  [{ basePrice: '249,50' }, COMMAS],
  [
    { basePrice: '0', currency: ' inr ' },
    { basePrice: 0, currency: 'inr' },
  ],
  [{ extraBedAvailable: true, extraBedPrice: '1,200' }, { extraBedPrice: 1200 }],
  [{ extraBedAvailable: true, extraBedPrice: '49,50' }, COMMAS],
  [{ extraBedAvailable: true }, { extraBedPrice: null }],
  [{ extraBedPrice: '-5' }, { extraBedAvailable: false }],
  [{ extraAdultCharge: '-1' }, CHARGE],
])('a new category with %j', (change, result) => {
  const body = newRoomPayload({ ...named, ...change }, 'h1');
  if (typeof result === 'string') expect(body).toMatchObject({ ok: false, error: result });
  else expect(body).toMatchObject({ ok: true, value: result });
});

test.each<[Partial<RoomForm>, string | object]>([
  [
    { roomType: ' ', maxOccupancy: '', maxChildren: '' },
    { roomType: '', maxOccupancy: null, maxChildren: 0 },
  ],
  [{ basePrice: '4,500' }, { basePrice: 4500 }],
  [{ basePrice: '249,50' }, COMMAS],
  [{ maxChildren: '2' }, 'Max adults + max children cannot exceed total occupancy.'],
  [{ extraBedAvailable: true, extraBedPrice: '-5', maxChildren: '2' }, BED],
  [{ status: 'under_maintenance' }, { status: 'under_maintenance' }],
])('a stored category changed by %j', (change, result) => {
  const stored = { maxOccupancy: 3, maxAdults: 2, totalRooms: 10, basePrice: 120, currency: 'USD' };
  const room = roomCategoryOf({ id: 'r', roomType: 'Sea Suite', status: 'active', ...stored });
  const body = editedRoomPayload({ ...named, ...change }, room);
  if (typeof result === 'string') expect(body).toMatchObject({ ok: false, error: result });
  else expect(json(body)).toMatchObject({ ok: true, value: result });
});

test('the form shows a stored 0, and stand-ins only for what is missing', () => {
  const room = roomCategoryOf({ id: 'r', roomType: 'Driver’s Room' });
  expect(formOfRoom({ ...room, basePrice: 0, totalRooms: 0, extraBedPrice: '0.00' })).toMatchObject({
    basePrice: '0',
    totalRooms: '0',
    extraBedPrice: '0',
    maxOccupancy: '2',
  });
  expect(formOfRoom(room)).toMatchObject({
    basePrice: '100',
    totalRooms: '1',
    currency: 'USD',
    status: 'active',
    childrenAllowed: true,
    extraBedPrice: '',
  });
});

test('a stand-in that nobody has typed is not sent', () => {
  const room = roomCategoryOf({ id: 'r', roomType: 'Driver’s Room', maxOccupancy: 4 });
  const form = { ...formOfRoom(room), description: 'By the gate', totalRooms: '3' };
  const { value } = json(editedRoomPayload(form, room)) as { value: object };
  expect(value).toMatchObject({ description: 'By the gate', maxOccupancy: 4, totalRooms: 3 });
  for (const name of ['basePrice', 'currency', 'maxAdults', 'status']) expect(value).not.toHaveProperty(name);
});
