import type { Stay } from '../../core/records/stay';
import { emptyRoomGuest } from '../desk/check-in-rules';
import { buildGroupCheckIn, isArriving, NOTHING_ENTERED, parseGroupLink, toggled } from './group-rules';

const id = (number: number) => `3f2a9c1e-1111-4111-8111-${String(number).padStart(12, '0')}`;
const ids = (count: number) => Array.from({ length: count }, (_, index) => id(index));

test.each([
  [id(1), ids(2).join(','), 2],
  [id(1), `${ids(50).join(',')},`, 50],
  [id(1), ids(51).join(','), undefined],
  [id(1), id(2), undefined],
  [id(1), `${id(2)},${id(2)}`, undefined],
  [id(1), `${id(2)},x`, undefined],
  ['x', ids(2).join(','), undefined],
  [undefined, undefined, undefined],
])('the link to booking %s with stays %s', (bookingId, stayIds, count) => {
  expect(parseGroupLink(bookingId, stayIds)?.stayIds.length).toBe(count);
});

const stay = (number: number, room?: string) =>
  ({ id: `s${number}`, roomIndex: number, status: 'reserved', roomUnitId: room ?? null }) as Stay;

test('a stay’s own room wins over the one assigned here before', () => {
  const entries = { ...NOTHING_ENTERED, assigned: { s1: 'r101', s2: 'r102' }, overrides: new Set(['r105']) };
  expect(buildGroupCheckIn([stay(1, 'r105'), stay(2)], entries)).toEqual({
    ok: true,
    rooms: [
      { stayId: 's1', roomUnitId: 'r105', overrideDirtyRoom: true },
      { stayId: 's2', roomUnitId: 'r102' },
    ],
  });
  // What a supervisor allowed for one dirty room holds for no other.
  expect(buildGroupCheckIn([stay(1, 'r106')], entries)).toEqual({
    ok: true,
    rooms: [{ stayId: 's1', roomUnitId: 'r106' }],
  });
});

test('what is missing is named by room', () => {
  expect(buildGroupCheckIn([stay(1, 'r1'), stay(2), stay(3)], NOTHING_ENTERED)).toMatchObject({
    title: 'Room assignment required',
    message: 'Assign a physical room to room(s) 2, 3 before check-in.',
  });
  const guests = { s2: { ...emptyRoomGuest(), lastName: 'Rao' } };
  expect(buildGroupCheckIn([stay(1, 'r1'), stay(2, 'r2')], { ...NOTHING_ENTERED, guests })).toMatchObject({
    title: 'Room 2: guest details',
  });
});

test('a room taken out by hand stays out until it is put back', () => {
  const staysOut = toggled(new Set(), 's1');
  expect(isArriving(stay(1), { ...NOTHING_ENTERED, staysOut })).toBe(false);
  expect(isArriving(stay(1), { ...NOTHING_ENTERED, staysOut: toggled(staysOut, 's1') })).toBe(true);
});
