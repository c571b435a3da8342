import { nameOf, payerLabel, roomsLabel, statusOf } from './booking-rules';

test('who pays for the room', () => {
  const arrangement = 'bill_to_account';
  expect(payerLabel({ billTo: 'guest', partyName: 'Ananya', arrangement })).toBe('Guest');
  expect(payerLabel({ billTo: 'company', partyName: 'Meridian', arrangement })).toBe(
    'Meridian (Bill To Account)',
  );
  expect(payerLabel({ billTo: 'travel_agent', arrangement })).toBe('Travel Agent (Bill To Account)');
});

test('what a booking lacks has a name all the same', () => {
  expect(statusOf('no_show')).toEqual({ label: 'No show', tone: 'warning' });
  expect(statusOf('on_hold')).toEqual({ label: 'On Hold', tone: 'neutral' });
  expect([roomsLabel({ numRooms: 1 }, '—'), roomsLabel({ roomType: 'Suite', numRooms: 3 }, '—')]).toEqual([
    '—',
    'Suite × 3',
  ]);
  expect([nameOf({}), nameOf({ lastName: 'Iyer' })]).toEqual(['Guest', 'Iyer']);
});
