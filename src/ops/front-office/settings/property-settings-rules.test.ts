import type { PropertySettings, PropertySettingsPayload } from '../../core/records/settings';
import {
  buildSettings,
  changedSettings,
  riskyChanges,
  settingsForm,
  type SettingsForm,
} from './property-settings-rules';

const saved: PropertySettings = {
  timezone: 'Asia/Kolkata',
  invoicePrefix: 'TH',
  gstin: null,
  googleReviewUrl: null,
  guestPortalEnabled: true,
  guestPortalPostCheckoutHours: 72,
  roomServiceDeliveryMinutes: 10,
  checkoutRequiresZeroBalance: true,
  allowDirtyCheckIn: false,
  businessDate: '2026-01-11',
};

function bodyOf(
  record: Partial<PropertySettings>,
  typed: Partial<SettingsForm> = {},
): PropertySettingsPayload {
  const result = buildSettings({ ...settingsForm(record), ...typed });
  if (!result.ok) throw new Error(result.error);
  return result.value;
}

test('saved unchanged, a record stays as it is', () => {
  const { businessDate, ...sent } = saved;
  expect(businessDate).toBeDefined();
  expect(bodyOf(saved)).toEqual({ ...sent, legalName: '', guestInfo: {} });
  expect(changedSettings(saved, bodyOf(saved))).toEqual([]);
  expect(riskyChanges(saved, bodyOf(saved))).toEqual([]);
  // A property that has never saved its settings starts from the defaults.
  expect(changedSettings({ invoicePrefix: 'TH' }, bodyOf({ invoicePrefix: 'TH' }))).toContain('Time zone');
});

test('the automatic night audit, where the server offers it', () => {
  const absent = { ...saved, autoNightAuditTime: '04:00' };
  expect(bodyOf(absent)).not.toHaveProperty('autoNightAuditTime');
  expect(changedSettings(absent, bodyOf(absent))).toEqual([]);

  const offered = { ...saved, autoNightAuditEnabled: null };
  expect(settingsForm(offered).autoNightAuditEnabled).toBe(false);
  const off = bodyOf(offered, { autoNightAuditTime: '25:00' });
  expect(off).toHaveProperty('autoNightAuditEnabled', false);
  expect(off).not.toHaveProperty('autoNightAuditTime');
});

test.each<[Partial<SettingsForm>, string]>([
  [{ timezone: 'Asia Kolkata' }, 'Enter a time zone such as Asia/Kolkata.'],
  [{ timezone: 'x'.repeat(51) }, 'Enter a time zone such as Asia/Kolkata.'],
  [{ invoicePrefix: '' }, 'The invoice prefix is 1-6 capital letters or digits.'],
  [{ invoicePrefix: 'ABCDEFG' }, 'The invoice prefix is 1-6 capital letters or digits.'],
  [{ legalName: 'x'.repeat(256) }, 'Keep the legal name under 255 characters.'],
  [{ gstin: '27ABCDE1234F0Z5' }, 'The GSTIN must be 15 characters, e.g. 27ABCDE1234F1Z5.'],
  [{ googleReviewUrl: 'http://g.page/r' }, 'The review link must be a full https:// address.'],
  [{ googleReviewUrl: 'https://localhost/r' }, 'The review link must be a full https:// address.'],
  [{ googleReviewUrl: 'https://a@g.page/r' }, 'The review link must be a full https:// address.'],
  [{ googleReviewUrl: `https://g.page/${'x'.repeat(500)}` }, 'Keep the review link under 500 characters.'],
  [{ guestPortalPostCheckoutHours: '721' }, 'Hours after check-out: a whole number from 0 to 720.'],
  [{ guestPortalPostCheckoutHours: '1.5' }, 'Hours after check-out: a whole number from 0 to 720.'],
  [{ roomServiceDeliveryMinutes: '181' }, 'Room-service delivery: a whole number of minutes from 0 to 180.'],
  [
    { autoNightAuditEnabled: true, autoNightAuditTime: '4:00' },
    'Automatic night audit time: HH:MM on a 24-hour clock, e.g. 04:00.',
  ],
  [
    { guestInfo: Array.from({ length: 21 }, (_, i) => ({ key: `k${i}`, value: 'v' })) },
    'At most 20 guest information lines.',
  ],
  [{ guestInfo: [{ key: 'Wi-Fi', value: ' ' }] }, 'Each guest information line needs a label and a value.'],
  [{ guestInfo: [{ key: 'x'.repeat(41), value: 'v' }] }, 'Labels up to 40 and values up to 200 characters.'],
  [
    {
      guestInfo: [
        { key: 'Wi-Fi', value: 'a' },
        { key: ' Wi-Fi', value: 'b' },
      ],
    },
    '“Wi-Fi” is listed twice.',
  ],
])('settings with %j are refused', (typed, error) => {
  const result = buildSettings({ ...settingsForm(saved), ...typed });
  expect(result).toMatchObject({ ok: false, error });
  // The form leads to the field that is to blame; the lines of the guest information are none.
  expect(result).toHaveProperty('field', typed.guestInfo ? undefined : Object.keys(typed).at(-1));
});

test('texts are tidied, and no label of the guest information is lost', () => {
  const body = bodyOf(saved, {
    timezone: ' America/Argentina/Buenos_Aires ',
    invoicePrefix: ' ab12 ',
    gstin: '27abcde1234f1z5',
    googleReviewUrl: 'HTTPS://g.page:443/r?x=1',
    guestPortalPostCheckoutHours: '0',
    guestInfo: [
      { key: '__proto__', value: 'x' },
      { key: ' ', value: '' },
      { key: 'wi-fi', value: 'a' },
      { key: 'Wi-Fi', value: 'b' },
    ],
  });
  expect(body).toMatchObject({
    timezone: 'America/Argentina/Buenos_Aires',
    invoicePrefix: 'AB12',
    gstin: '27ABCDE1234F1Z5',
    guestPortalPostCheckoutHours: 0,
  });
  expect(Object.entries(body.guestInfo ?? {})).toEqual([
    ['__proto__', 'x'],
    ['wi-fi', 'a'],
    ['Wi-Fi', 'b'],
  ]);
});

test('what a save changes, and what of it needs a warning', () => {
  const before = { ...saved, autoNightAuditEnabled: false };
  const after = bodyOf(before, {
    invoicePrefix: 'RH',
    guestPortalEnabled: false,
    checkoutRequiresZeroBalance: false,
    allowDirtyCheckIn: true,
    autoNightAuditEnabled: true,
  });
  expect(changedSettings(before, after)).toEqual([
    'Invoice prefix',
    'Guest app',
    'Settle before check-out',
    'Check-in to dirty rooms',
    'Automatic night audit',
    'Automatic night audit time',
  ]);
  expect(riskyChanges(before, after).map((text) => text.split(' ').slice(0, 4).join(' '))).toEqual([
    'Guests can check out',
    'Guests can be checked',
    'Every guest app link',
    'The night audit runs',
    'New invoices use the',
  ]);
  expect(riskyChanges(before, after)[3]).toContain('every day at 04:00:');
});
