import { givenAmount, paiseOf } from '@/core/domain/amount';
import { MealPlan } from '@/core/domain/enums';
import type { CalendarMatrixDay, CalendarMatrixRoom } from '@/core/domain/hotels/hotel';
import { MEAL_PLANS } from '@/core/domain/hotels/meal-plans';
import { MONTHS } from '@/core/format/calendar';
import { addDaysToDateString, calculateNights, parseLocalDate, toLocalDateString } from '@/core/format/dates';
import type { Tone } from '@/core/ui/tones';

export const PRESETS = [
  { value: '14', label: '14 Days' },
  { value: '30', label: '30 Days' },
  { value: '60', label: '60 Days' },
  { value: 'month', label: 'This Month' },
] as const;
export type Preset = (typeof PRESETS)[number]['value'];

/** What a day shows. */
export const VIEWS = [
  { value: 'both', label: 'Both' },
  { value: 'rates', label: 'Rates' },
  { value: 'units', label: 'Units' },
] as const;
export type View = (typeof VIEWS)[number]['value'];

interface CalendarWindow {
  firstDay: string;
  lastDay: string;
  label: string;
}

const monthOf = (day: Date, later = 0) => new Date(day.getFullYear(), day.getMonth() + later, 1);

export function calendarWindow(anchor: string, preset: Preset): CalendarWindow {
  const day = parseLocalDate(anchor) ?? new Date();
  if (preset === 'month') {
    return {
      firstDay: toLocalDateString(monthOf(day)),
      lastDay: addDaysToDateString(toLocalDateString(monthOf(day, 1)), -1),
      label: `${MONTHS[day.getMonth()]} ${day.getFullYear()}`,
    };
  }
  const lastDay = addDaysToDateString(anchor, Number(preset) - 1);
  const last = parseLocalDate(lastDay) ?? day;
  const shown = (date: Date) => `${MONTHS[date.getMonth()]} ${date.getDate()}`;
  return { firstDay: anchor, lastDay, label: `${shown(day)} – ${shown(last)}, ${last.getFullYear()}` };
}

export function movedAnchor(anchor: string, preset: Preset, steps: 1 | -1): string {
  // A month is not 30 days: from 31 January they would lead past February.
  return preset === 'month'
    ? toLocalDateString(monthOf(parseLocalDate(anchor) ?? new Date(), steps))
    : addDaysToDateString(anchor, steps * Number(preset));
}

/** How many days of the window are over. */
export const daysPast = ({ firstDay, lastDay }: CalendarWindow, today: string) =>
  firstDay < today && today <= lastDay ? calculateNights(firstDay, today) : 0;

export const roomIdOf = ({ id, roomId }: CalendarMatrixRoom) => id || roomId || '';

const hasNoPlans = ({ ratePlans }: CalendarMatrixRoom) => ratePlans.length === 0;

export const planForMealPlan = ({ ratePlans }: CalendarMatrixRoom, mealPlan: string) =>
  ratePlans.find((plan) => plan.mealPlan === mealPlan);

/** A room without rate plans is sold without meals. */
export function roomSellsMealPlan(room: CalendarMatrixRoom, mealPlan: string): boolean {
  if (hasNoPlans(room)) return mealPlan === '' || mealPlan === MealPlan.ROOM_ONLY;
  return planForMealPlan(room, mealPlan) !== undefined;
}

export function calendarCellPrice(
  room: CalendarMatrixRoom,
  day: CalendarMatrixDay,
  mealPlan: string,
): number | null {
  if (!roomSellsMealPlan(room, mealPlan)) return null;
  if (hasNoPlans(room)) return givenAmount(day.price);
  const plan = planForMealPlan(room, mealPlan);
  return givenAmount(day.planPrices.find(({ ratePlanId }) => ratePlanId === plan?.id)?.price);
}

const isBookable = ({ status }: CalendarMatrixDay) => status === 'AVAILABLE' || status === 'FEW_LEFT';

/** Of the nights that can be had, or of all when none can. */
export function pricedCellPrices(room: CalendarMatrixRoom, mealPlan: string): number[] {
  const days = room.dailyMatrix;
  const pricesOf = (some: CalendarMatrixDay[]) =>
    some.map((day) => calendarCellPrice(room, day, mealPlan) ?? 0).filter((price) => price > 0);
  const bookable = pricesOf(days.filter(isBookable));
  return bookable.length > 0 ? bookable : pricesOf(days);
}

const basePriceOf = (room: CalendarMatrixRoom, mealPlan: string) =>
  givenAmount(planForMealPlan(room, mealPlan)?.basePrice) ??
  givenAmount(room.referencePlan?.basePrice) ??
  givenAmount(room.basePrice);

export function roomFromPrice(room: CalendarMatrixRoom, mealPlan: string): number | null {
  if (!roomSellsMealPlan(room, mealPlan)) return null;
  const prices = pricedCellPrices(room, mealPlan);
  return prices.length > 0 ? Math.min(...prices) : basePriceOf(room, mealPlan);
}

export function mealPlanRateRange(
  rooms: CalendarMatrixRoom[],
  mealPlan: string,
): { lowest: number; highest: number } | null {
  const prices = rooms
    .filter((room) => roomSellsMealPlan(room, mealPlan))
    .flatMap((room) => pricedCellPrices(room, mealPlan));
  return prices.length > 0 ? { lowest: Math.min(...prices), highest: Math.max(...prices) } : null;
}

export function offeredMealPlans(rooms: CalendarMatrixRoom[]): MealPlan[] {
  const sold = new Set(
    rooms.flatMap((room) =>
      hasNoPlans(room) ? [MealPlan.ROOM_ONLY] : room.ratePlans.map((plan) => plan.mealPlan),
    ),
  );
  return MEAL_PLANS.map(({ value }) => value).filter((value) => sold.has(value));
}

/** What a day of a room says, and whether a stay can begin on it. */
export function cellOf(room: CalendarMatrixRoom, day: CalendarMatrixDay, mealPlan: string) {
  const price = calendarCellPrice(room, day, mealPlan);
  const isClosed = day.status === 'CLOSED';
  const rooms = day.availableRooms ?? 0;
  const isSoldOut = day.status === 'SOLD_OUT' || rooms <= 0;
  const tone: Tone = day.status === 'FEW_LEFT' ? 'warning' : isSoldOut || isClosed ? 'danger' : 'success';
  return {
    price,
    rooms: isClosed ? 'Closed' : `${isSoldOut ? 0 : rooms} left`,
    tone,
    isOpen: price !== null && !isClosed && !isSoldOut,
  };
}

/** One room category from the first night's day to the day of leaving, as the calendar showed it at the tap. */
export interface ChosenStay {
  room: CalendarMatrixRoom;
  checkIn: string;
  checkOut: string;
}

const nightsOf = ({ room, checkIn, checkOut }: ChosenStay) =>
  room.dailyMatrix.filter(({ date }) => date >= checkIn && date < checkOut);

/** A night after the chosen ones lengthens the stay up to it, unless one between can't be had; any other starts anew. */
export function stayAfterTap(
  stay: ChosenStay | null,
  room: CalendarMatrixRoom,
  date: string,
  mealPlan: string,
): ChosenStay {
  const night = { room, checkIn: date, checkOut: addDaysToDateString(date, 1) };
  if (!stay || roomIdOf(stay.room) !== roomIdOf(room) || date < stay.checkOut) return night;
  const longer = { ...night, checkIn: stay.checkIn };
  const nights = nightsOf(longer);
  const isWhole = nights.length === calculateNights(longer.checkIn, longer.checkOut);
  return isWhole && nights.every((day) => cellOf(room, day, mealPlan).isOpen) ? longer : night;
}

/** An estimate: the platform's price, with taxes and for the party, comes with the next step. */
export function estimatedTotal(stay: ChosenStay, mealPlan: string): number | null {
  const { room, checkIn, checkOut } = stay;
  const paise = nightsOf(stay)
    .map((day) => paiseOf(calendarCellPrice(room, day, mealPlan)))
    .reduce((sum, price) => sum + price, 0);
  if (paise > 0) return paise / 100;
  const base = basePriceOf(room, mealPlan);
  return base === null ? null : (paiseOf(base) * calculateNights(checkIn, checkOut)) / 100;
}

/** What the quotation starts with. */
export function quotationParams(hotelId: string, { room, checkIn, checkOut }: ChosenStay, mealPlan: string) {
  const ratePlanId = planForMealPlan(room, mealPlan)?.id;
  return { hotelId, roomId: roomIdOf(room), checkIn, checkOut, ...(ratePlanId && { ratePlanId }) };
}

/** What the booking starts with: a party that fits any room. */
export function bookingParams(hotelId: string, stay: ChosenStay, mealPlan: string) {
  const most = Number(stay.room.maxAdults ?? stay.room.maxOccupancy) || 2;
  return {
    ...quotationParams(hotelId, stay, mealPlan),
    numRooms: '1',
    adults: String(Math.max(1, Math.min(most, 2))),
  };
}
