import type {
  DailyReportRow,
  NightAuditPreview,
  NightAuditRun,
} from '../../../src/ops/core/records/business-day';
import { arrivals, departures, inHouse, stayStatus } from '../../bookings/stays';
import { addDays, hotelDate, hotelTime, nightsOf } from '../../dates';
import { openMatters } from '../../food/day-report';
import { foodRecords } from '../../food/food';
import { orderStatus, totalsOf } from '../../food/order-state';
import { roomNumberOf } from '../../food/order-views';
import { businessDate, openNextDay } from '../../hotels/business-day';
import { hotelRecords } from '../../hotels/hotels';
import { settingsOf } from '../../hotels/settings';
import { Failure } from '../../http';
import { sumOf, toPaise } from '../../money';
import { sampleId } from '../../sample-id';
import { organizedHotels } from '../../staff/members';
import { records, type World } from '../../world';
import { fullName, guestOfStay } from '../guests/guests';
import { chargeNight, folioRecords } from './folios';

interface RunRecord extends NightAuditRun {
  hotelId: string;
}

/** Oldest first. Every hotel has closed thirty days, not all of them at the first attempt. */
const runRecords = records((world) => {
  const runs = organizedHotels(world).flatMap((hotelId) => {
    const open = businessDate(world, hotelId);
    return Array.from({ length: 30 }, (_, index) => addDays(open, index - 30)).flatMap((date, index) => {
      const run = (status: string, time: string, error: string | null = null) => ({
        hotelId,
        businessDate: date,
        status,
        completedAt: hotelTime(addDays(date, 1), time).toISOString(),
        error,
      });
      const done = run('completed', '03:10');
      if (index === 26) return [run('failed', '03:02', 'Room charges could not be posted.'), done];
      return index === 9 ? [run('rolled_back', '02:40'), done] : [done];
    });
  });
  return {
    runs: runs.map((run, index): RunRecord => ({ ...run, id: sampleId('night audit', index + 1) })),
    running: new Set<string>(),
  };
});

export function runsOf(world: World, hotelId: string): NightAuditRun[] {
  return runRecords(world)
    .runs.filter((run) => run.hotelId === hotelId)
    .reverse()
    .map(({ hotelId: _, ...run }) => run);
}

export function auditPreview(world: World, hotelId: string): NightAuditPreview {
  const day = businessDate(world, hotelId);
  const today = hotelDate(world.now());
  const settings = settingsOf(world, hotelId);
  const open = openMatters(world, hotelId, day);
  return {
    businessDate: day,
    calendarDate: today,
    canClose: day <= today,
    daysBehind: nightsOf(day, today).length,
    inHouse: inHouse(world, hotelId).length,
    automatic: {
      enabled: settings.autoNightAuditEnabled ?? false,
      time: settings.autoNightAuditTime ?? '04:00',
      timezone: settings.timezone,
    },
    pendingArrivals: arrivals(world, hotelId)
      .filter((one) => stayStatus(one) === 'reserved')
      .map((one) => ({
        id: one.stay.id,
        guestName: fullName(guestOfStay(world, one)),
        arrivalDate: one.reservation.booking.checkInDate,
      })),
    // Who leaves today is not late yet.
    overdueDepartures: departures(world, hotelId)
      .filter(({ reservation }) => reservation.booking.checkOutDate < today)
      .map((one) => ({
        id: one.stay.id,
        guestName: fullName(guestOfStay(world, one)),
        departureDate: one.reservation.booking.checkOutDate,
      })),
    fnb: {
      ...open,
      // What is paid but still on its way holds up no closing.
      unsettledOrders: open.unsettledOrders
        .filter(({ settled }) => !settled)
        .map((order) => ({
          id: order.id,
          orderNumber: order.orderNumber,
          roomNumber: roomNumberOf(world, order),
          tableNumber: order.tableNumber,
          total: totalsOf(order).total,
          status: orderStatus(order),
        })),
    },
  };
}

/** How long closing takes. Whoever asks again meanwhile is refused. */
const RUN_MS = 150;

/** Closes the open business day: charges the night to every guest in house and opens the next day. */
export async function closeDay(world: World, hotelId: string, confirmSameDay: boolean): Promise<string> {
  const { running, runs } = runRecords(world);
  const day = businessDate(world, hotelId);
  const today = hotelDate(world.now());
  if (running.has(hotelId)) throw new Failure(409, 'The night audit is already running.');
  if (day > today) throw new Failure(409, 'This business day has not begun yet.');
  if (day === today && !confirmSameDay) {
    throw new Failure(409, 'The business date is today. Confirm that you want to close it early.');
  }
  running.add(hotelId);
  try {
    await new Promise((resolve) => setTimeout(resolve, RUN_MS));
    for (const guest of inHouse(world, hotelId)) chargeNight(world, guest, day);
    openNextDay(world, hotelId);
    runs.push({
      id: world.id(),
      hotelId,
      businessDate: day,
      status: 'completed',
      completedAt: world.now().toISOString(),
      error: null,
    });
  } finally {
    running.delete(hotelId);
  }
  return day;
}

/** What closed days have brought, by what was posted on them. */
export function dailyReport(world: World, hotelId: string, from: string, to: string): DailyReportRow[] {
  const closed = new Set(
    runRecords(world)
      .runs.filter((run) => run.hotelId === hotelId && run.status === 'completed')
      .map((run) => run.businessDate),
  );
  const lines = folioRecords(world)
    .folios.filter((folio) => folio.hotelId === hotelId)
    .flatMap((folio) => folio.lines);
  const onBills = new Set(lines.map(({ ref }) => ref));
  const orders = foodRecords(world).orders.filter(
    (order) => order.hotelId === hotelId && !order.cancelled && order.settled && !onBills.has(order.id),
  );
  const forSale = hotelRecords(world)
    .rooms.filter((room) => room.hotelId === hotelId)
    .reduce((sum, room) => sum + room.totalRooms, 0);

  return nightsOf(from, addDays(to, 1))
    .filter((date) => closed.has(date))
    .map((date): DailyReportRow => {
      const revenueByCategory: Record<string, number> = {};
      const paymentsByMethod: Record<string, number> = {};
      const add = (sums: Record<string, number>, key: string, amount: number) => {
        sums[key] = toPaise((sums[key] ?? 0) + amount);
      };
      for (const line of lines.filter(({ businessDate: day }) => day === date)) {
        const { kind, category, amount, taxAmount, paymentMethod } = line;
        if (kind === 'payment') add(paymentsByMethod, paymentMethod ?? 'other', amount);
        else add(revenueByCategory, category, (amount - taxAmount) * (kind === 'charge' ? 1 : -1));
      }
      for (const order of orders.filter(({ settled }) => settled?.businessDate === date)) {
        const { total, taxAmount } = totalsOf(order);
        add(revenueByCategory, 'food', total - taxAmount);
        add(paymentsByMethod, order.settled?.method ?? 'other', total);
      }
      // Who comes late or leaves early changes no closed day.
      const occupied = lines.filter(
        ({ kind, category, ref, businessDate: day }) =>
          kind === 'charge' && category === 'room' && ref === date && day === date,
      ).length;
      return {
        businessDate: date,
        totalRevenue: sumOf(Object.values(revenueByCategory)),
        occupiedRooms: occupied,
        occupancyPercent: Math.round((occupied / Math.max(1, forSale)) * 1000) / 10,
        revenueByCategory,
        paymentsByMethod,
      };
    });
}
