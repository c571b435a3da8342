import { withId } from '../http';
import { records, type World } from '../world';
import type { Offer, PlanRecord, RoomRecord } from './hotel-types';
import { sampleHotels } from './sample-hotels';

/** Every property, its room categories and its rate plans. */
export const hotelRecords = records(sampleHotels);

export function offerOf(world: World, planId: string): Offer {
  const { hotels, rooms, plans } = hotelRecords(world);
  const plan = withId(plans, planId, 'Rate plan');
  return {
    plan,
    room: withId(rooms, plan.roomId, 'Room'),
    hotel: withId(hotels, plan.hotelId, 'Hotel'),
  };
}

/** What somebody asks for: a plan, or a room category as it is usually sold. */
export function offerFor(world: World, roomId: string, planId: string | undefined): Offer {
  return planId
    ? offerOf(world, planId)
    : usualOffer(world, withId(hotelRecords(world).rooms, roomId, 'Room'));
}

/** The plan whose price counts as the room category's own: the default one, else the cheapest. */
export function referencePlan(world: World, roomId: string): PlanRecord | undefined {
  return hotelRecords(world)
    .plans.filter((plan) => plan.roomId === roomId && plan.isActive)
    .sort(
      (one, other) =>
        Number(other.isDefault ?? false) - Number(one.isDefault ?? false) || one.basePrice - other.basePrice,
    )[0];
}

/** What a room category is sold as when nobody names a plan. Without any plan its own price counts. */
export function usualOffer(world: World, room: RoomRecord): Offer {
  const plan = referencePlan(world, room.id) ?? {
    id: '',
    hotelId: room.hotelId,
    roomId: room.id,
    name: 'Room rate',
    mealPlan: 'room_only',
    cancellationPolicy: 'free_cancellation',
    cancellationDays: 1,
    refundPercent: 100,
    basePrice: room.basePrice,
    baseOccupancy: 2,
    isActive: true,
  };
  return { plan, room, hotel: withId(hotelRecords(world).hotels, room.hotelId, 'Hotel') };
}
