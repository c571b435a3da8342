import { amountOf, type Amount } from '@/core/domain/amount';
import type { CalendarDay, CalendarRoom } from '@/core/domain/hotels/hotel';
import type { BulkInventoryUpdate } from '@/core/domain/hotels/inventory';
import { addDaysToDateString } from '@/core/format/dates';
import { wholeNumber } from '@/core/format/number-text';
import { leadingCountOf, refuse, type BulkResult } from './bulk-edit-rules';
import { dateRateFields, OCCUPANCY_RATE_FIELDS, type CalendarDayEdit } from './calendar-edit-rules';

// What was typed for one day of one room category, as one change of that night.

export function nightUpdate(hotelId: string, roomId: string, date: string): BulkInventoryUpdate {
  return { hotelId, roomId, startDate: date, endDate: addDaysToDateString(date, 1) };
}

/** A count of 0 or more as a whole; undefined for a blank text, null for any other. */
function strictCount(text: string | undefined): number | null | undefined {
  return text?.trim() ? wholeNumber(text) : undefined;
}

/** The count that a text begins with; undefined for a blank text, null when there is none. */
function leadingCount(text: string | undefined): number | null | undefined {
  if (!text?.trim()) return undefined;
  const count = leadingCountOf(text);
  return count >= 0 ? count : null;
}

export function workspaceDayUpdate(
  hotelId: string,
  { roomId, currency }: CalendarRoom,
  day: CalendarDay,
  edit: CalendarDayEdit,
): BulkResult {
  const { fields, error } = dateRateFields(edit, day, currency);
  if (error) return refuse('Invalid Price', error);
  const totalRooms = leadingCount(edit.totalRooms?.text);
  if (totalRooms === null) return refuse('Invalid Rooms', 'Rooms must be a whole number of 0 or more.');
  const maintenanceRooms = strictCount(edit.maintenanceRooms?.text);
  if (maintenanceRooms === null) {
    return refuse(
      'Invalid Maintenance Rooms',
      'OOO / Maintenance rooms must be a non-negative whole number.',
    );
  }
  return {
    ok: true,
    value: { ...nightUpdate(hotelId, roomId, day.date), ...fields, totalRooms, maintenanceRooms },
  };
}

/** The administrator's price field starts empty: emptied again, it leaves the price as it is. */
export function adminDayUpdate(
  hotelId: string,
  { roomId, currency }: CalendarRoom,
  day: CalendarDay,
  edit: CalendarDayEdit,
): BulkResult {
  const { price, ...rest } = edit;
  const { fields, error } = dateRateFields(price?.text.trim() ? edit : rest, day, currency);
  if (error) return refuse('Invalid Price', error);
  const maintenanceRooms = strictCount(edit.maintenanceRooms?.text);
  if (maintenanceRooms === null) {
    return refuse('Invalid Input', 'Maintenance / OOO rooms must be a non-negative integer.');
  }
  return {
    ok: true,
    value: {
      ...nightUpdate(hotelId, roomId, day.date),
      ...fields,
      totalRooms: leadingCount(edit.totalRooms?.text) ?? undefined,
      maintenanceRooms,
    },
  };
}

/** Whether a night has all that an update gives it, or takes from it. */
export function holdsUpdate(day: CalendarDay, update: BulkInventoryUpdate): boolean {
  const {
    totalRooms = day.totalRooms,
    maintenanceRooms = day.maintenanceRooms,
    isClosed = day.isClosed,
  } = update;
  const holdsRate = (wanted: number | null | undefined, stored: Amount | null | undefined, isOwn: boolean) =>
    wanted === undefined || (wanted === null ? !isOwn : isOwn && Math.abs(wanted - amountOf(stored)) < 0.01);
  return (
    totalRooms === day.totalRooms &&
    maintenanceRooms === day.maintenanceRooms &&
    isClosed === day.isClosed &&
    holdsRate(update.priceOverride, day.price, Boolean(day.priceOverridden)) &&
    OCCUPANCY_RATE_FIELDS.every(({ key, field }) => {
      const stored = day.occupancyRates?.[key];
      return holdsRate(update[field], stored?.rate, stored?.overridden === true);
    }) &&
    (update.planPrices ?? []).every(({ ratePlanId, price }) => {
      const stored = day.planPrices?.find((plan) => plan.ratePlanId === ratePlanId);
      return holdsRate(price, stored?.price, stored?.source === 'plan_date');
    })
  );
}
