/*
 * Keeps each hotel's settings as one complete record, reached through the world. Reading falls
 * back to shared defaults and saving replaces the whole record.
 */
import type { PropertySettingsPayload } from '../../src/ops/core/records/settings';
import { sampleId } from '../sample-id';
import { records, type World } from '../world';

export type SettingsRecord = Required<PropertySettingsPayload>;

const USUAL: SettingsRecord = {
  timezone: 'Asia/Kolkata',
  invoicePrefix: 'TH',
  legalName: null,
  gstin: null,
  googleReviewUrl: 'https://reviews.example/write',
  guestPortalEnabled: true,
  guestPortalPostCheckoutHours: 72,
  roomServiceDeliveryMinutes: 10,
  checkoutRequiresZeroBalance: true,
  allowDirtyCheckIn: false,
  autoNightAuditEnabled: false,
  autoNightAuditTime: '03:00',
  guestInfo: { 'Wi-Fi': 'Guest / namaste1874', Reception: 'Dial 9', Breakfast: '7:30 to 10:30' },
};

const settingsRecords = records(
  () =>
    new Map<string, SettingsRecord>([
      [
        sampleId('hotel', 2),
        {
          ...USUAL,
          invoicePrefix: 'RH',
          legalName: 'Rathore Heritage Hotels LLP',
          gstin: '08AAXFR4127K1Z3',
        },
      ],
    ]),
);

/**
 * A hotel without a record gets the `USUAL` object itself, not a copy, so changing the result in
 * place would change the defaults of other hotels too.
 */
export function settingsOf(world: World, hotelId: string): SettingsRecord {
  return settingsRecords(world).get(hotelId) ?? USUAL;
}

/**
 * Nothing is merged here, so pass every setting.
 */
export function saveSettings(world: World, hotelId: string, settings: SettingsRecord): void {
  settingsRecords(world).set(hotelId, settings);
}
