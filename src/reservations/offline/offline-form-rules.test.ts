import {
  emptyOfflineForm,
  emptyRoomLine,
  type OfflineQuoteLine,
} from '@/core/domain/bookings/offline-booking';
import { agreedText, estimateText, firstRoomFilled, movedTo, withNights } from './offline-form-rules';

test('another check-in keeps the nights; a number of nights needs a day to count from', () => {
  const form = { ...emptyOfflineForm('h'), checkInDate: '2026-02-27', checkOutDate: '2026-03-02' };
  expect(movedTo('2026-12-30', form)).toEqual({ checkInDate: '2026-12-30', checkOutDate: '2027-01-02' });
  expect(movedTo('2026-12-30', { ...form, checkInDate: '27' }).checkOutDate).toBe('2026-12-31');
  expect(withNights(2, form)).toEqual({ checkOutDate: '2026-03-01' });
  expect(withNights(2, { ...form, checkInDate: '2026-02-3' })).toEqual({});
});

test('the first line takes the first category unless it has one of them, or rooms from the rack', () => {
  const line = { ...emptyRoomLine(), ratePlanId: 'plan' };
  expect(firstRoomFilled([line, emptyRoomLine()], ['a', 'b'])).toMatchObject([
    { roomId: 'a', ratePlanId: '' },
    { roomId: '' },
  ]);
  expect(firstRoomFilled([{ ...line, roomId: 'b' }], ['a', 'b'])).toBeNull();
  expect(firstRoomFilled([{ ...line, roomId: 'c', roomUnitIds: ['u'] }], ['a', 'b'])).toBeNull();
});

test('an estimate says what it counts', () => {
  const party = { ...emptyRoomLine(), numAdults: 3, childAges: [5, 6] };
  const perPerson = { ...party, priceMode: 'per_person', perPersonRate: '1,000' } as const;
  expect(estimateText(perPerson, 2, false, 'INR')).toBe(
    '5 persons × 2 nights = ₹10,000.00 + GST. The summary below shows the final price.',
  );
  expect(estimateText({ ...party, priceMode: 'stay_total', stayTotal: '9000' }, 2, true, 'INR')).toMatch(
    'Stay total ₹9,000.00 incl. GST.',
  );
  expect(estimateText({ ...perPerson, perPersonRate: '49,50' }, 2, false, 'INR')).toBeNull();
});

test.each<[OfflineQuoteLine['agreedPricing'], string]>([
  [{ mode: 'stay_total', enteredTotal: '8000', ratesIncludeTax: true }, '₹8,000.00 for the stay incl. GST'],
  [
    { mode: 'per_person', perPersonRate: 900, perChildRate: 400, children: 2 },
    '₹900.00/adult + ₹400.00/child per night + GST',
  ],
  [
    { mode: 'room', nightlyRate: 2000, extraAdults: 1, extraAdultRate: 500, children: 2, extraChildRate: 0 },
    '₹2,000.00/room + 1 extra adult × ₹500.00 per night + GST',
  ],
])('an agreed price beside the hotel’s own: %j', (agreedPricing, terms) => {
  expect(agreedText({ roomType: '', agreedPricing, computedRoomAmount: 9800 }, 'INR')).toBe(
    `Agreed: ${terms}. Hotel rate would be ₹9,800.00 before GST.`,
  );
});
