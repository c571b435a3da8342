import {
  EMPTY_ROOM_OCCUPANCY_DEFAULTS,
  hasExtraGuestCharge,
  includedAdults,
  parseRoomOccupancyDefaults,
  roomOccupancyDefaultsFromRoom,
} from './extra-guest-rules';

const blank = EMPTY_ROOM_OCCUPANCY_DEFAULTS;
const unset = { extraAdultCharge: null, childWithBedCharge: null, childNoBedCharge: null };
const refusal = (label: string) => `${label} must be a non-negative number, or blank if not set.`;

test.each([
  [{}, { values: unset }],
  [{ extraAdultCharge: '0' }, { values: { ...unset, extraAdultCharge: 0 } }],
  [{ childNoBedCharge: ' 250 ' }, { values: { ...unset, childNoBedCharge: 250 } }],
  [{ extraAdultCharge: '900', childWithBedCharge: '-1' }, { error: refusal('Child With Bed (CWB)') }],
  [{ extraAdultCharge: 'free', childNoBedCharge: 'free' }, { error: refusal('Extra Adult') }],
  [{ extraAdultCharge: '1,200' }, { values: { ...unset, extraAdultCharge: 1200 } }],
  [{ extraAdultCharge: '49,50' }, { error: expect.stringContaining('without commas') }],
])('the charges %j', (typed, result) => {
  expect(parseRoomOccupancyDefaults({ ...blank, ...typed })).toMatchObject(result);
});

test('a stored 0 is free, and not the same as none', () => {
  const texts = roomOccupancyDefaultsFromRoom({ extraAdultCharge: 0, childWithBedCharge: '12.50' });
  expect(texts).toEqual({ extraAdultCharge: '0', childWithBedCharge: '12.50', childNoBedCharge: '' });
  expect(hasExtraGuestCharge({ ...blank, extraAdultCharge: '0' })).toBe(true);
  expect(hasExtraGuestCharge({ ...blank, extraAdultCharge: ' ' })).toBe(false);
});

test.each([
  [undefined, '2', 2, 'platform default'],
  [0, '1', 1, 'platform default'],
  [3, '1', 1, "this hotel's included-adults setting"],
  [3, '', 3, "this hotel's included-adults setting"],
])('a hotel setting of %p with %p adults at most covers %i', (setting, maxAdults, count, source) => {
  expect(includedAdults(setting, maxAdults)).toEqual({ count, source });
});
