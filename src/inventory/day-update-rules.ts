import type { CalendarDay, CalendarRoom } from '@/core/domain/hotels/hotel';
import type { BulkInventoryUpdate } from '@/core/domain/hotels/inventory';
import { convertCurrency } from '@/core/format/currency';
import { addDaysToDateString } from '@/core/format/dates';
import { numberOf } from '@/core/format/number-text';
import {
  OCCUPANCY_RATE_FIELDS,
  dateRateFields,
  planEditKey,
  type CalendarDayEdit,
} from './calendar-edit-rules';
import { leadingCountOf, refuse, type BulkResult } from './bulk-edit-rules';

// What was typed for one day of one room category, as one change of that night.

export function nightUpdate(hotelId: string, roomId: string, date: string): BulkInventoryUpdate {
  return { hotelId, roomId, startDate: date, endDate: addDaysToDateString(date, 1) };
}

/** A count of 0 or more as a whole; undefined for a blank text, null for any other. */
function strictCount(text: string | undefined): number | null | undefined {
  if (!text?.trim()) return undefined;
  const count = numberOf(text);
  return count !== null && Number.isInteger(count) && count >= 0 ? count : null;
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

/** Whether a night holds every number that was typed for it. An emptied field can't be told. */
export function holdsEdit({ currency }: CalendarRoom, day: CalendarDay, edit: CalendarDayEdit): boolean {
  const stored: Record<string, number | string | null | undefined> = {
    price: day.price,
    totalRooms: day.totalRooms,
    maintenanceRooms: day.maintenanceRooms,
    ...Object.fromEntries(OCCUPANCY_RATE_FIELDS.map(({ key }) => [key, day.occupancyRates?.[key]?.rate])),
    ...Object.fromEntries(day.planPrices?.map((plan) => [planEditKey(plan.ratePlanId), plan.price]) ?? []),
  };
  return Object.entries(edit).every(([key, typed]) => {
    const amount = numberOf(typed.text);
    const isCount = key === 'totalRooms' || key === 'maintenanceRooms';
    if (amount === null || stored[key] == null) return false;
    const wanted = isCount ? amount : convertCurrency(amount, typed.currency, currency);
    return Math.abs(wanted - Number(stored[key])) < 0.01;
  });
}
