import type { RoomCategory } from '@/core/domain/hotels/hotel';
import { leadingMoneyOf, moneyOf, numberOf, separatorIssue } from '@/core/format/number-text';

// A room category's nightly charges for guests whom its price doesn't cover. Rate plans may have their own.

export const ROOM_OCCUPANCY_FIELDS = [
  { key: 'extraAdultCharge', label: 'Extra Adult', hint: 'Includes the extra bed' },
  { key: 'childWithBedCharge', label: 'Child With Bed (CWB)', hint: 'Child given an extra bed' },
  { key: 'childNoBedCharge', label: 'Child No Bed (CNB)', hint: 'Child sharing existing beds' },
] as const;

type ChargeKey = (typeof ROOM_OCCUPANCY_FIELDS)[number]['key'];

/** Null is not set: who would need the charge can't book. 0 is free. */
export type ExtraGuestCharges = Record<ChargeKey, number | null>;
export type ExtraGuestChargeTexts = Record<ChargeKey, string>;

export const EMPTY_ROOM_OCCUPANCY_DEFAULTS: ExtraGuestChargeTexts = {
  extraAdultCharge: '',
  childWithBedCharge: '',
  childNoBedCharge: '',
};

/** Adults that a room's price covers unless the hotel says otherwise. */
export const DEFAULT_INCLUDED_ADULTS = 2;

export function roomOccupancyDefaultsFromRoom(room: Pick<RoomCategory, ChargeKey>): ExtraGuestChargeTexts {
  const text = (key: ChargeKey) => String(room[key] ?? '');
  return {
    extraAdultCharge: text('extraAdultCharge'),
    childWithBedCharge: text('childWithBedCharge'),
    childNoBedCharge: text('childNoBedCharge'),
  };
}

export function parseRoomOccupancyDefaults(
  texts: ExtraGuestChargeTexts,
):
  { values: ExtraGuestCharges; error?: undefined } | { values?: undefined; error: string; field: ChargeKey } {
  const values: ExtraGuestCharges = {
    extraAdultCharge: null,
    childWithBedCharge: null,
    childNoBedCharge: null,
  };
  for (const { key, label } of ROOM_OCCUPANCY_FIELDS) {
    if (!texts[key].trim()) continue;
    const charge = leadingMoneyOf(texts[key]);
    if (charge === null || charge < 0) {
      const error = `${label} must be a non-negative number, or blank if not set.`;
      return { error: separatorIssue(texts[key]) ?? error, field: key };
    }
    values[key] = charge;
  }
  return { values };
}

/** Any charge changes how a room without a rate plan is priced. */
export function hasExtraGuestCharge(texts: ExtraGuestChargeTexts): boolean {
  return ROOM_OCCUPANCY_FIELDS.some(({ key }) => moneyOf(texts[key]) !== null);
}

/** How many adults the room's price covers, and who says so. */
export function includedAdults(
  hotelSetting: number | string | null | undefined,
  maxAdults: string,
): { count: number; source: string } {
  const hotels = Number(hotelSetting) || 0;
  const included = hotels || DEFAULT_INCLUDED_ADULTS;
  return {
    count: Math.max(1, Math.min(included, numberOf(maxAdults) || included)),
    source: hotels ? "this hotel's included-adults setting" : 'platform default',
  };
}
