/*
 * Turns calendar replies of uncertain shape into typed data, without throwing on members that are
 * missing or of the wrong type. Both exported functions first take off one optional `data` layer.
 * One then rebuilds each room, night and plan member by member into uniform values; the other
 * keeps the platform's own layout and only builds a matrix when the reply is not a whole one. The
 * small readers at the top decide what a bad value becomes.
 */
import { recordOf } from '../../api/replies';
import { amountOf } from '../amount';
import {
  calendarMatrixGaps,
  type CalendarDay,
  type CalendarMatrix,
  type CalendarMatrixRoom,
  type CalendarRatePlan,
  type CalendarReferencePlan,
  type CalendarRoom,
  type OccupancyRates,
  type PlanPrice,
} from './hotel';

type Fields = Record<string, unknown>;

/**
 * Arrays pass this check too, so callers that must tell a list from a plain object need
 * Array.isArray as well.
 */
function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null;
}

function records(value: unknown): Fields[] {
  return Array.isArray(value) ? value.filter(isRecord) : [];
}

/**
 * Numeric ids become strings, so 9 gives '9'; null, objects and booleans give '', which callers
 * use as the sign of a missing value.
 */
function text(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

/**
 * Null and other types give 0 without reaching amountOf, so a missing price and a price of 0 look
 * the same afterwards.
 */
function number(value: unknown): number {
  return typeof value === 'string' || typeof value === 'number' ? amountOf(value) : 0;
}

// Every member of these is optional and read as such, so being an object is all they need.
const isOccupancyRates = (value: unknown): value is OccupancyRates => isRecord(value);
const isMatrixRoom = (value: unknown): value is CalendarMatrixRoom => isRecord(value);
const isMatrixHotel = (value: unknown): value is CalendarMatrix['hotel'] => isRecord(value);
const isMatrix = (value: unknown): value is CalendarMatrix =>
  isRecord(value) && isMatrixHotel(value.hotel) && Array.isArray(value.rooms);

/** Some calendar replies come wrapped once more in `data`. */
function unwrapped(reply: unknown): unknown {
  // Only one layer is removed. A `data` of null or undefined leaves the reply itself in place, and
  // so does a bare list, which has no such member.
  return isRecord(reply) ? (reply.data ?? reply) : reply;
}

function planPrice(entry: Fields): PlanPrice {
  return {
    ratePlanId: text(entry.ratePlanId),
    mealPlan: text(entry.mealPlan),
    price: number(entry.price),
    ...(typeof entry.source === 'string' && { source: entry.source }),
  };
}

/**
 * The date is passed apart because the caller has already proved it a string. Counts and flags
 * always get a value, while occupancyRates and planPrices are left out altogether when the reply
 * has none; spreading false adds no key.
 */
function calendarDay(entry: Fields, date: string): CalendarDay {
  return {
    date,
    availableRooms: number(entry.availableRooms),
    totalRooms: number(entry.totalRooms),
    bookedRooms: number(entry.bookedRooms),
    maintenanceRooms: number(entry.maintenanceRooms),
    price: number(entry.price),
    isStopSell: Boolean(entry.isStopSell),
    isClosed: Boolean(entry.isClosed),
    isClosedToArrival: Boolean(entry.closedToArrival),
    isClosedToDeparture: Boolean(entry.closedToDeparture),
    priceOverridden: entry.priceOverridden,
    ...(isOccupancyRates(entry.occupancyRates) && { occupancyRates: entry.occupancyRates }),
    ...(Array.isArray(entry.planPrices) && { planPrices: records(entry.planPrices).map(planPrice) }),
  };
}

/**
 * Null tells the caller that the room has no reference plan. Because of `||`, a baseOccupancy of 0
 * counts as missing and becomes 2, just like an absent one.
 */
function referencePlan(plan: unknown): CalendarReferencePlan | null {
  if (!isRecord(plan)) return null;
  return {
    id: text(plan.id),
    name: text(plan.name) || 'Rate plan',
    code: typeof plan.code === 'string' ? plan.code : null,
    basePrice: number(plan.basePrice),
    baseOccupancy: number(plan.baseOccupancy) || 2,
  };
}

function calendarRatePlan(plan: Fields): CalendarRatePlan {
  return {
    id: text(plan.id),
    name: text(plan.name),
    mealPlan: text(plan.mealPlan),
    basePrice: number(plan.basePrice),
  };
}

function calendarRoom(room: Fields): CalendarRoom {
  // The first member that is an array wins, in this order, and the lists are never merged: an
  // empty dailyMatrix hides a filled days. Entries whose date is not a string are dropped.
  const days = records([room.dailyMatrix, room.days, room.dates].find(Array.isArray)).flatMap((entry) =>
    typeof entry.date === 'string' ? [calendarDay(entry, entry.date)] : [],
  );
  // `dates` and `days` share one array, so a change made through either name shows in both.
  return {
    roomId: text(room.id) || text(room.roomId),
    roomType: text(room.roomType) || 'Room',
    basePrice: number(room.basePrice),
    referencePlan: referencePlan(room.referencePlan),
    ...(Array.isArray(room.ratePlans) && { ratePlans: records(room.ratePlans).map(calendarRatePlan) }),
    currency: (text(room.currency) || 'INR').toUpperCase(),
    dates: days,
    days,
  };
}

/** Any of the platform's calendar replies as one list of rooms; anything else gives an empty list. */
export function normalizeHotelCalendar(reply: unknown): CalendarRoom[] {
  const calendar = unwrapped(reply);
  // A list is also a record, so without the Array.isArray check its absent `rooms` member would be
  // read and [{ id: 'r1' }] would give no rooms.
  const rooms = isRecord(calendar) && !Array.isArray(calendar) ? calendar.rooms : calendar;
  return records(rooms)
    .map(calendarRoom)
    .filter((room) => room.roomId !== '');
}

/** The calendar as the platform sent it, or one made of the parts that it did send. */
export function calendarMatrixOf(
  reply: unknown,
  asked: { hotelId: string; startDate: string; endDate: string },
): CalendarMatrix {
  const calendar = unwrapped(reply);
  // With a hotel object and a rooms array the reply counts as whole: its own dates stay and
  // `asked` is not used.
  if (isMatrix(calendar)) return recordOf(calendar, calendarMatrixGaps);

  const parts: Fields = isRecord(calendar) ? calendar : {};
  // When there is no rooms array the calendar itself is tried, which serves a bare list; if that
  // is no array either, the rooms end up empty.
  const rooms = Array.isArray(parts.rooms) ? parts.rooms : calendar;
  const matrix: CalendarMatrix = {
    hotel: isMatrixHotel(parts.hotel)
      ? parts.hotel
      : { id: asked.hotelId, name: 'Hotel', city: '', country: '', currency: 'USD' },
    startDate: asked.startDate,
    endDate: asked.endDate,
    dates: Array.isArray(parts.dates) ? parts.dates : [],
    rooms: Array.isArray(rooms) ? rooms.filter(isMatrixRoom) : [],
    summary: parts.summary,
  };
  return recordOf(matrix, calendarMatrixGaps);
}
