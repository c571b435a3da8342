/*
 * Builds the starting night settings and booking rules of one hotel, with dates counted in days
 * from the hotel date on which the world started. Because both functions count from
 * `world.startedAt` and not from the current time, calling them again later for the same world
 * gives the same dates. Entries for a single plan take its id from the hotel records.
 */
import type { PolicyRule } from '../../src/core/domain/hotels/inventory';
import { addDays, hotelDate } from '../dates';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import type { NightSetting } from './hotel-types';
import { hotelRecords } from './hotels';

// The fort house in Galle has set something for most of the next two weeks.
const hotelId = sampleId('hotel', 14);
const rampartRoom = sampleId('room', 140);
const oceanSuite = sampleId('room', 141);

const planOf = (world: World, roomId: string, code: string) =>
  hotelRecords(world).plans.find((plan) => plan.roomId === roomId && plan.code === code)?.id ?? '';

/**
 * A night carries just what is set for it. `planPrices` is keyed by the plan's id, not by its
 * code.
 */
export function sampleNights(world: World): [roomId: string, date: string, night: NightSetting][] {
  const day = (days: number) => addDays(hotelDate(world.startedAt), days);
  return [
    [rampartRoom, day(3), { isClosed: true }],
    [rampartRoom, day(5), { price: 110 }],
    [rampartRoom, day(6), { planPrices: { [planOf(world, rampartRoom, 'CP')]: 120 } }],
    [rampartRoom, day(9), { maintenanceRooms: 3 }],
    [oceanSuite, day(8), { extraAdultRate: 0 }],
    [oceanSuite, day(11), { minStayNights: 2 }],
  ];
}

export function sampleRules(world: World): PolicyRule[] {
  const day = (days: number) => addDays(hotelDate(world.startedAt), days);
  const rules: Omit<PolicyRule, 'id' | 'hotelId'>[] = [
    {
      startDate: day(20),
      endDate: day(27),
      cancellationPolicy: 'non_refundable',
      cancellationHours: null,
      refundPercent: 0,
      cancellationDescription: 'The literary festival fills the fort, so rooms can’t be given back.',
      minStayNights: 3,
    },
    {
      roomId: oceanSuite,
      startDate: day(1),
      endDate: day(10),
      cancellationPolicy: 'partial_refund',
      cancellationHours: 72,
      refundPercent: 50,
    },
    {
      roomId: rampartRoom,
      ratePlanId: planOf(world, rampartRoom, 'CP'),
      startDate: day(14),
      endDate: day(15),
      cancellationPolicy: 'free_cancellation',
      cancellationHours: 24,
      refundPercent: 100,
      closedToArrival: true,
    },
    {
      startDate: day(40),
      endDate: day(46),
      cancellationPolicy: 'free_cancellation',
      cancellationHours: 48,
      refundPercent: 100,
      minAdvanceBookingDays: 7,
      isActive: false,
    },
  ];
  // The order of the spreads matters: a rule that names no room or plan gets null for both, while
  // the last rule's `isActive: false` survives the default. Ids follow the position, so inserting
  // a rule anywhere but at the end changes the ids after it.
  return rules.map((rule, index) => ({
    roomId: null,
    ratePlanId: null,
    isActive: true,
    ...rule,
    id: sampleId('policy rule', index + 1),
    hotelId,
  }));
}
