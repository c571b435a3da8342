/*
 * Builds a night-by-night calendar of a hotel's room categories, and a price with the number of
 * free rooms for one stay. Both take the free rooms from the bookings side and the prices from the
 * saved nights, by way of the category's usual offer. The calendar includes its last date, while a
 * stay ends on the morning of check-out, so the two count their nights differently.
 */
import { z } from 'zod';
import type {
  CalendarMatrix,
  CalendarMatrixDay,
  CalendarMatrixRoom,
  OccupancyRates,
  PlanPrice,
} from '../../src/core/domain/hotels/hotel';
import type { RoomAvailability } from '../../src/core/domain/hotels/inventory';
import { freeRooms, nightsForSale } from '../bookings/availability';
import { readStay } from '../bookings/stay-request';
import { addDays, hotelDate, nightsOf, weekday } from '../dates';
import type { HotelRecord, RoomRecord } from '../hotels/hotel-types';
import { hotelRecords, offerOf, referencePlan, usualOffer } from '../hotels/hotels';
import { nightOf, nightPrice, nightRate } from '../hotels/nights';
import { closures } from '../hotels/policies';
import { Failure, read } from '../http';
import { sumOf, toPaise } from '../money';
import type { World } from '../world';

const MOST_DAYS = 367;
/**
 * Indexed by what weekday() returns, where 0 is Sunday.
 */
const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

const rangeInput = z.object({
  startDate: z.iso.date('Please choose the first date.'),
  endDate: z.iso.date('Please choose the last date.'),
  roomId: z.string().optional(),
});

/** What the calendar says of one night. */
interface Day extends CalendarMatrixDay {
  totalRooms: number;
  bookedRooms: number;
  maintenanceRooms: number;
  isClosed: boolean;
  /**
   * Carries the same value as isClosed.
   */
  isStopSell: boolean;
  closedToArrival: boolean;
  closedToDeparture: boolean;
  /**
   * True when the night has a price of its own, even one equal to the usual price.
   */
  priceOverridden: boolean;
  minStayNights: number;
  occupancyRates?: OccupancyRates;
  planPrices: PlanPrice[];
}

function calendarRoom(
  world: World,
  room: RoomRecord,
  from: string,
  to: string,
  isOwner: boolean,
): CalendarMatrixRoom {
  // Resting plans are left out here, so their prices don't appear in the nights either.
  const plans = hotelRecords(world).plans.filter((plan) => plan.roomId === room.id && plan.isActive);
  const offers = plans.map((plan) => offerOf(world, plan.id));
  const reference = referencePlan(world, room.id);
  const usual = usualOffer(world, room);
  // Compared below as text, which works because YYYY-MM-DD sorts in date order.
  const today = hotelDate(world.now());

  // `to` is the day after the last night shown, just as a check-out date is.
  const dailyMatrix = nightsForSale(world, room, { checkInDate: from, checkOutDate: to }).map(
    ({ date, booked, maintenance, free }): Day => {
      // Holds what was saved for this one date. Where a member is undefined, the figure of the
      // room or the plan shows instead, and the flags below say that nothing is overridden.
      const night = nightOf(world, room.id, date);
      const rate = nightRate(world, usual, date);
      const isClosed = night.isClosed ?? false;
      // The order of the status tests matters: a closed night has 0 free rooms too and would
      // otherwise read SOLD_OUT. Of the open nights, 0 free gives SOLD_OUT, 1 or 2 FEW_LEFT, and 3
      // or more AVAILABLE. For a non-owner a past night reads CLOSED, while isClosed still tells
      // what was saved.
      return {
        date,
        dayOfWeek: WEEKDAYS[weekday(date)],
        dayNumber: Number(date.slice(8)),
        isWeekend: weekday(date) === 0 || weekday(date) === 6,
        // Nobody else can do anything about a night that is over.
        status:
          isClosed || (!isOwner && date < today)
            ? 'CLOSED'
            : free === 0
              ? 'SOLD_OUT'
              : free <= 2
                ? 'FEW_LEFT'
                : 'AVAILABLE',
        availableRooms: free,
        totalRooms: night.totalRooms ?? room.totalRooms,
        bookedRooms: booked,
        maintenanceRooms: maintenance,
        isClosed,
        isStopSell: isClosed,
        ...closures(world, usual, date),
        minStayNights: night.minStayNights ?? 1,
        price: nightPrice(world, usual, date),
        priceOverridden: night.price !== undefined,
        ...(reference && {
          occupancyRates: {
            extraAdult: { rate: rate.extraAdult, overridden: night.extraAdultRate !== undefined },
            childWithBed: { rate: rate.childWithBed, overridden: night.childWithBedRate !== undefined },
            childNoBed: { rate: rate.childNoBed, overridden: night.childNoBedRate !== undefined },
          },
        }),
        planPrices: offers.map((offer) => ({
          ratePlanId: offer.plan.id,
          mealPlan: offer.plan.mealPlan,
          price: nightPrice(world, offer, date),
          source: night.planPrices?.[offer.plan.id] === undefined ? 'plan' : 'plan_date',
        })),
      };
    },
  );
  // These are the category's own figures; a single night in dailyMatrix may differ from them.
  const { id, roomType, currency, totalRooms, maxAdults, maxOccupancy, basePrice } = room;
  return {
    id,
    roomId: id,
    roomType,
    currency,
    totalRooms,
    maxAdults,
    maxOccupancy,
    basePrice,
    referencePlan: reference ?? null,
    ratePlans: plans,
    dailyMatrix,
  };
}

/** Every night from the first date to the last, for one room category or all. Only the owner sees those that rest. */
export function hotelCalendar(
  world: World,
  hotel: HotelRecord,
  input: Record<string, unknown>,
  isOwner: boolean,
): CalendarMatrix {
  const { startDate, endDate, roomId } = read(rangeInput, input);
  // The last date is to be shown as well, so 13 to 16 March must give four nights, not three.
  const afterLast = addDays(endDate, 1);
  const dates = nightsOf(startDate, afterLast);
  // Equal dates pass, since they make one night; an end date one day earlier already leaves none.
  if (dates.length === 0) throw new Failure(400, 'End date must be on or after the start date.');
  if (dates.length > MOST_DAYS) throw new Failure(400, `Pick at most ${MOST_DAYS - 1} days at a time.`);
  const { id, name, city, country, currency } = hotel;
  // Names the hotel fields to hand out, so the rest of the record stays out of the reply. A roomId
  // that is unknown or belongs to another hotel gives an empty list of rooms, not an error.
  return {
    hotel: { id, name, city, country, currency },
    startDate,
    endDate,
    dates,
    rooms: hotelRecords(world)
      .rooms.filter(
        (room) =>
          room.hotelId === hotel.id &&
          (!roomId || room.id === roomId) &&
          (isOwner || room.status === 'active'),
      )
      .map((room) => calendarRoom(world, room, startDate, afterLast, isOwner)),
    summary: { nights: dates.length },
  };
}

/** What each room category costs, and how many are free, for a stay; before taxes and extra guests. */
export function roomAvailability(
  world: World,
  hotel: HotelRecord,
  { checkIn, checkOut, numRooms }: Record<string, unknown>,
): RoomAvailability[] {
  const stay = readStay(world, { checkInDate: checkIn, checkOutDate: checkOut, numRooms });
  const nights = nightsOf(stay.checkInDate, stay.checkOutDate);
  return hotelRecords(world)
    .rooms.filter((room) => room.hotelId === hotel.id && room.status === 'active')
    .map((room) => {
      // One figure for the whole stay: a single closed night brings it down to 0.
      const free = freeRooms(world, room, stay);
      // The price of one room for the whole stay, worked out even when too few are free. Two
      // nights at 4200 give 8400; two rooms then cost 16800, and the average night is 4200.
      const total = sumOf(nights.map((date) => nightPrice(world, usualOffer(world, room), date)));
      return {
        roomId: room.id,
        roomType: room.roomType,
        available: free >= stay.numRooms,
        minAvailable: free,
        availableRooms: free,
        pricePerNight: toPaise(total / nights.length),
        totalPrice: toPaise(total * stay.numRooms),
        numRooms: stay.numRooms,
        totalPricePerRoom: total,
      };
    });
}
