import type { Amount } from '../../src/core/domain/amount';
import { weekday } from '../dates';
import { toPaise } from '../money';
import { records, type World } from '../world';
import type { NightSetting, Offer, RoomRecord } from './hotel-types';
import { referencePlan } from './hotels';
import { sampleNights } from './sample-inventory';

const nightRecords = records(
  (world) => new Map(sampleNights(world).map(([roomId, date, night]) => [keyOf(roomId, date), night])),
);

const keyOf = (roomId: string, date: string) => `${roomId} ${date}`;

export function nightOf(world: World, roomId: string, date: string): NightSetting {
  return nightRecords(world).get(keyOf(roomId, date)) ?? {};
}

/** Undefined, or a member left out, leaves a value as it is; null gives it back to the category and its plans. */
export function setNight(
  world: World,
  roomId: string,
  date: string,
  changes: { [Key in keyof NightSetting]?: NightSetting[Key] | null },
): void {
  const merged = Object.entries({ ...nightOf(world, roomId, date), ...defined(changes) });
  nightRecords(world).set(
    keyOf(roomId, date),
    Object.fromEntries(merged.filter(([, value]) => value !== null)),
  );
}

const defined = (changes: object) =>
  Object.fromEntries(Object.entries(changes).filter(([, value]) => value !== undefined));

export function roomsForSale(world: World, room: RoomRecord, date: string): number {
  const night = nightOf(world, room.id, date);
  return night.isClosed ? 0 : (night.totalRooms ?? room.totalRooms);
}

/** What the hotel has set for this very night, or follows from it: other plans keep their usual difference. */
function ownPrice(world: World, { room, plan }: Offer, date: string): number | undefined {
  const { price, planPrices } = nightOf(world, room.id, date);
  const planPrice = planPrices?.[plan.id];
  if (planPrice !== undefined || price === undefined) return planPrice;
  const usual = referencePlan(world, room.id)?.basePrice ?? plan.basePrice;
  const following = toPaise(price + plan.basePrice - usual);
  // A cheaper plan must not become free when the room's price falls below its discount.
  return following > 0 ? following : price;
}

const chargeOf = (...charges: (Amount | null | undefined)[]) => {
  const charge = charges.find((one) => one !== null && one !== undefined);
  return charge === undefined ? null : Number(charge);
};

/** One room's price for the night, before extra guests and taxes, and the charges for these; null: none is set. */
export function nightRate(world: World, offer: Offer, date: string) {
  const { hotel, room, plan } = offer;
  const night = nightOf(world, room.id, date);
  const own = ownPrice(world, offer, date);
  const base = own ?? plan.basePrice;
  // A price that the hotel has set for this very night is the whole price.
  const share = (percent: number) => (own === undefined ? Math.round((base * percent) / 100) : 0);
  const isFestive = date.slice(5) >= '12-24' || date.slice(5) <= '01-01';
  return {
    base,
    festive: share(isFestive ? hotel.festivePercent : 0),
    weekend: share(weekday(date) >= 5 ? hotel.weekendPercent : 0),
    extraAdult: chargeOf(night.extraAdultRate, plan.extraAdultCharge, room.extraAdultCharge),
    childWithBed: chargeOf(night.childWithBedRate, plan.childWithBedCharge, room.childWithBedCharge),
    childNoBed: chargeOf(night.childNoBedRate, plan.extraChildCharge, room.childNoBedCharge),
  };
}

/** All that one room costs for the night under a plan. */
export function nightPrice(world: World, offer: Offer, date: string): number {
  const { base, festive, weekend } = nightRate(world, offer, date);
  return toPaise(base + festive + weekend);
}
