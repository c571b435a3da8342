import {
  formFromSettings,
  paymentSettingsIssue,
  paymentSettingsPayload,
  toggleMethod,
  withAdvance,
  type BankDetails,
  type PaymentSettingsForm,
} from './payment-settings-rules';

test.each([
  [{}, ['bank_transfer', 'cashfree', 'upi', 'pay_at_hotel']],
  [{ configuredMethods: [] }, ['cashfree']],
  [{ enabledMethods: ['upi', 'barter', 'bank_transfer'] }, ['cashfree', 'upi', 'bank_transfer']],
  [{ configuredMethods: ['upi', 'cashfree'], enabledMethods: [] }, ['upi', 'cashfree']],
])('the settings %j accept %j', (settings, methods) => {
  expect(formFromSettings(settings).enabledMethods).toEqual(methods);
});

test('what was never set is on, and other names of bank details count', () => {
  expect(formFromSettings(null)).toMatchObject({
    payAtHotelEnabled: true,
    partialDepositEnabled: true,
    advancePaymentPercent: '50',
    lockedByAdmin: false,
  });
  const bankDetails = {
    accountNumber: '00123',
    ifscSwift: '',
    ifscCode: 'HDFC0001234',
    bankAddress: 'MI Road',
  };
  expect(formFromSettings({ bankDetails, partialDepositEnabled: false })).toMatchObject({
    partialDepositEnabled: false,
    bankDetails: { accountNumber: '00123', ifscSwift: 'HDFC0001234', branchName: 'MI Road', upiId: '' },
  });
});

test('an advance that is switched on is one that can be saved', () => {
  const none = { ...formFromSettings({}), advancePaymentPercent: '0' };
  expect(withAdvance(true, none).advancePaymentPercent).toBe('50');
  expect(withAdvance(true, { ...none, advancePaymentPercent: '30' }).advancePaymentPercent).toBe('30');
});

test('online payment stays', () => {
  expect(toggleMethod(['cashfree', 'upi'], 'cashfree')).toEqual(['cashfree', 'upi']);
  expect(toggleMethod(['upi', 'cashfree', 'upi'], 'upi')).toEqual(['cashfree']);
  expect(toggleMethod(['cashfree'], 'upi')).toEqual(['cashfree', 'upi']);
});

const form = formFromSettings({});
const withBank = (change: Partial<BankDetails>) => ({ bankDetails: { ...form.bankDetails, ...change } });
const INVALID_PERCENT = 'The advance must be between 1% and 99%.';
const INVALID_CODE = 'Enter a valid IFSC (e.g. HDFC0001234) or SWIFT code.';
const INVALID_UPI = 'Enter a valid UPI ID (e.g. hotel@okhdfc).';

test.each<[Partial<PaymentSettingsForm>, string | null]>([
  [{}, null],
  [{ advancePaymentPercent: '1' }, null],
  [{ advancePaymentPercent: '0' }, INVALID_PERCENT],
  [{ advancePaymentPercent: '100' }, INVALID_PERCENT],
  [{ advancePaymentPercent: ' ' }, INVALID_PERCENT],
  [{ advancePaymentPercent: '', partialDepositEnabled: false }, null],
  [withBank({ bankName: 'x'.repeat(121) }), 'Bank name must be at most 120 characters.'],
  [withBank({ ifscSwift: ' hdfc0001234 ' }), null],
  [withBank({ ifscSwift: 'HDFCINBB' }), null],
  [withBank({ ifscSwift: 'HDFC00012' }), INVALID_CODE],
  [withBank({ upiId: 'hotel@okhdfc' }), null],
  [withBank({ upiId: 'hotel@1bank' }), INVALID_UPI],
  [withBank({ upiId: 'h@ok' }), INVALID_UPI],
  [{ instructions: ' '.repeat(2001) }, 'Instructions must be at most 2000 characters.'],
])('the settings %# give %p', (change, issue) => {
  expect(paymentSettingsIssue({ ...form, ...change })?.error ?? null).toBe(issue);
});

test('locked settings are the administrator’s', () => {
  const locked = { ...form, lockedByAdmin: true, advancePaymentPercent: '0' };
  expect(paymentSettingsIssue(locked)?.error).toMatch(/locked by the Talvor team/);
  expect(paymentSettingsIssue(locked, true)?.error).toBe(INVALID_PERCENT);
});

test('the body names the hotel, and the lock only for the administrator', () => {
  const typed = { ...form, advancePaymentPercent: '30.5', ...withBank({ ifscSwift: ' hdfc0001234 ' }) };
  const body = paymentSettingsPayload('h1', typed);
  expect(body).toMatchObject({
    hotelId: 'h1',
    advancePaymentPercent: 31,
    bankDetails: { ifscSwift: 'HDFC0001234' },
  });
  expect(body).not.toHaveProperty('paymentPolicyLockedByAdmin');
  expect(paymentSettingsPayload('h1', typed, true)).toHaveProperty('paymentPolicyLockedByAdmin', false);

  const platform = paymentSettingsPayload(null, { ...typed, partialDepositEnabled: false }, true);
  expect(Object.keys(platform)).toEqual([
    'payAtHotelEnabled',
    'partialDepositEnabled',
    'configuredMethods',
    'enabledMethods',
    'bankDetails',
    'instructions',
  ]);
});
