import type { DeskPaymentMethod } from '../../core/records/folio';
import type { Stay } from '../../core/records/stay';
import {
  buildCheckIn,
  buildRoomGuest,
  emptyRoomGuest,
  initialCheckInForm,
  withRoomState,
  type CheckInForm,
} from './check-in-rules';
import { buildCheckOut, newBalance } from './check-out-rules';
import { amountDueText, buildPayment, showsReference } from './payment-rules';

// The rules read only these fields of a stay.
const stay = {
  status: 'reserved',
  guestName: ' Asha  Rani Rao ',
  adults: 2,
  children: 0,
  roomUnitId: 'r101',
  room: { number: '101', housekeepingStatus: 'clean' },
  booking: { checkInAllowed: true, guestPhone: '+91 98765 43210', guestEmail: null },
} as Stay;

const outcome = <Value>(result: { ok: true; value: Value } | { ok: false; error: string }) =>
  result.ok ? result.value : result.error;

test('a check-in as it stands when the form opens', () => {
  const form = initialCheckInForm(stay);
  expect(form).toMatchObject({ firstName: 'Asha', lastName: 'Rani Rao', adults: '2', children: '0' });
  expect(outcome(buildCheckIn(stay, form, false))).toEqual({
    roomUnitId: 'r101',
    adults: 2,
    children: 0,
    guest: {
      firstName: 'Asha',
      lastName: 'Rani Rao',
      phone: '+91 98765 43210',
      email: null,
      nationality: 'IN',
    },
  });
});

test('a guest known as a foreigner stays one', () => {
  const form = initialCheckInForm({ ...stay, guestProfile: { nationality: 'JP' } } as Stay);
  expect(outcome(buildCheckIn(stay, form, false))).toMatch(/passport number is required/);
});

test('a guest who booked by phone keeps the e-mail address that the hotel knows', () => {
  const guestProfile = { phone: '98000 00000', email: 'asha@example.com' };
  expect(initialCheckInForm({ ...stay, guestProfile } as Stay)).toMatchObject({
    phone: '+91 98765 43210',
    email: 'asha@example.com',
  });
});

test('a foreign guest shows a passport, whatever document is chosen', () => {
  const form = { ...initialCheckInForm(stay), nationality: ' us', idNumber: ' X123 ', visaNumber: 'V-99' };
  const passport = { nationality: 'US', idType: 'passport', idNumber: 'X123' };
  expect(outcome(buildCheckIn(stay, form, false))).toMatchObject({
    guest: { ...passport, visaNumber: 'V-99' },
  });
  expect(outcome(buildRoomGuest(form))).toEqual({
    firstName: 'Asha',
    lastName: 'Rani Rao',
    phone: '+91 98765 43210',
    ...passport,
  });
});

const DIRTY = { roomIsDirty: true };
const TICKED = { ...DIRTY, overrideDirtyRoom: true };

test.each<[Partial<CheckInForm>, Partial<Stay>, boolean, unknown]>([
  [{ roomUnitId: '' }, { status: 'checked_out' }, true, 'This stay is checked out.'],
  [
    { roomUnitId: '' },
    { booking: null },
    true,
    'The booking must be confirmed (or pay at hotel) before check-in.',
  ],
  [{ roomUnitId: '' }, {}, true, 'Choose a room first.'],
  [TICKED, {}, false, 'The room is dirty. Pick a clean room or ask a supervisor.'],
  [DIRTY, {}, true, 'The room is dirty. Tick the supervisor override to check in anyway.'],
  [TICKED, {}, true, expect.objectContaining({ overrideDirtyRoom: true })],
  [{ adults: '' }, {}, false, 'Adults must be between 1 and 20.'],
  [{ adults: '21' }, {}, false, 'Adults must be between 1 and 20.'],
  [{ children: '' }, {}, false, expect.objectContaining({ children: 0 })],
  [{ children: '21' }, {}, false, 'Children must be between 0 and 20.'],
  [{ firstName: ' ' }, {}, false, 'Enter the guest’s first name.'],
  [{ phone: '12345' }, {}, false, 'The mobile number does not look right.'],
  [{ email: 'a@b' }, {}, false, 'The email address does not look right.'],
  [{ nationality: 'I' }, {}, false, 'Nationality must be a 2-letter country code (IN for India).'],
  [{ nationality: 'GB' }, {}, false, 'A passport number is required for a foreign national (Form C).'],
  [{ idNumber: 'A1' }, {}, false, 'The ID number may only contain letters, digits, spaces and dashes.'],
  [
    { nationality: 'GB', idNumber: 'A123', visaNumber: '#1' },
    {},
    false,
    'The visa number may only contain letters, digits, spaces and dashes.',
  ],
  [
    { nationality: '', visaNumber: '#1' },
    {},
    false,
    expect.objectContaining({ guest: expect.objectContaining({ nationality: null }) }),
  ],
])('a check-in with %j for a stay with %j, override %p', (typed, changed, mayOverride, expected) => {
  const form = { ...initialCheckInForm(stay), ...typed };
  expect(outcome(buildCheckIn({ ...stay, ...changed }, form, mayOverride))).toEqual(expected);
});

test('the room’s mark follows housekeeping while the form is typed in', () => {
  const typed = { ...initialCheckInForm(stay), firstName: 'Typed' };
  const room = { number: '101', housekeepingStatus: 'dirty' } as const;
  const dirty = withRoomState(typed, { roomUnitId: 'r101', room });
  expect(dirty).toEqual({ ...typed, roomIsDirty: true });
  expect(withRoomState(dirty, stay)).toEqual(typed);

  const other = { ...typed, roomUnitId: 'r102' };
  const free = [{ id: 'r102', housekeepingStatus: 'dirty' }] as const;
  expect(withRoomState(other, stay, free).roomIsDirty).toBe(true);
  expect(withRoomState({ ...other, roomIsDirty: true }, stay).roomIsDirty).toBe(true);
});

test('a room whose guest is left blank is checked in under the booking’s guest', () => {
  const blank = emptyRoomGuest();
  expect(outcome(buildRoomGuest())).toBeUndefined();
  expect(outcome(buildRoomGuest({ ...blank, nationality: 'US', idType: 'pan' }))).toBeUndefined();
  expect(outcome(buildRoomGuest({ ...blank, lastName: 'Rao' }))).toBe(
    'Enter the guest’s first name, or clear the guest fields to use the booking guest.',
  );
});

const OWES =
  'The guest still owes money. Take the payment, or let them leave with a balance and give a reason.';
const LONG = 'x'.repeat(600);

test.each<[Stay['status'], number, boolean, string, unknown]>([
  ['reserved', 0, false, '', 'Only an in-house guest can be checked out.'],
  ['checked_in', 0, true, 'reason', {}],
  ['checked_in', -20, false, '', {}],
  ['checked_in', 0.01, false, 'reason', OWES],
  ['checked_in', 0.01, true, ' ab ', 'Give a reason for leaving a balance open.'],
  ['checked_in', 50, true, LONG, { allowBalance: true, reason: LONG.slice(0, 500) }],
])('check-out of a %s guest who owes %p', (status, balance, leaves, reason, expected) => {
  const folios = [{ id: 'f', folioNumber: '1', type: 'guest', status: 'open', balance }];
  expect(outcome(buildCheckOut({ status, folios }, leaves, reason))).toEqual(expected);
});

test('a guest who has paid since the desk looked at the bill may go, one with another balance may not', () => {
  const bill = (balance: number) => ({
    folios: [{ id: 'f', folioNumber: '1', type: 'guest' as const, status: 'open' as const, balance }],
    booking: null,
  });
  expect(newBalance(bill(0), bill(500))).toBeNull();
  expect(newBalance(bill(900), bill(500))).toMatch(/^Not checked out: .* ₹900/);
  // The desk would pay out again what a colleague has.
  expect(newBalance(bill(0), bill(-500))).toMatch(/^Not checked out: .* ₹0/);
});

const FORMAT = 'Enter an amount like 1500 or 1500.50.';
const PATTERN = 'The reference may only contain letters, digits, spaces, / _ and -.';

test.each<[string, string, string, unknown]>([
  ['1,500.50', 'cash', ' ', { amount: 1500.5, method: 'cash', idempotencyKey: 'k' }],
  ['2000', 'upi', ' AX/12 ', { amount: 2000, method: 'upi', reference: 'AX/12', idempotencyKey: 'k' }],
  ['1500.505', 'cash', '', FORMAT],
  ['12,50', 'cash', '', FORMAT],
  ['-5', 'cash', '', FORMAT],
  ['0.00', 'cash', '', 'The amount must be more than zero.'],
  ['2000.01', 'cash', '', 'The amount is more than the balance due.'],
  ['10', 'cheque', '', 'Choose how the guest paid.'],
  ['10', 'card', ' ', 'Enter the card slip, UPI or bank reference.'],
  ['10', 'cash', 'ab', PATTERN],
  ['10', 'card', 'slip#1', PATTERN],
])('a payment of %p by %s with reference %p', (amount, method, reference, expected) => {
  expect(outcome(buildPayment(amount, method as DeskPaymentMethod, reference, '2000.00', 'k'))).toEqual(
    expected,
  );
});

test('the balance is filled in as the form accepts it, and a reference that counts is in sight', () => {
  expect([0.1 + 0.2, '1180.00'].map(amountDueText)).toEqual(['0.3', '1180']);
  expect([showsReference('upi', ''), showsReference('cash', ''), showsReference('cash', '12')]).toEqual([
    true,
    false,
    true,
  ]);
});
