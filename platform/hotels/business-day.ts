import { addDays, hotelDate } from '../dates';
import { sampleId } from '../sample-id';
import { records, type World } from '../world';

/** How many days these hotels' night audits are behind when a platform starts. */
const BEHIND: Record<string, number> = { [sampleId('hotel', 2)]: 1, [sampleId('hotel', 10)]: 2 };

const businessDays = records((world) => ({
  start: hotelDate(world.startedAt),
  open: new Map<string, string>(),
}));

/** The day that a property's books are open for. It moves only when a night audit closes it. */
export function businessDate(world: World, propertyId: string): string {
  const { start, open } = businessDays(world);
  return open.get(propertyId) ?? addDays(start, -(BEHIND[propertyId] ?? 0));
}

export function openNextDay(world: World, propertyId: string): void {
  businessDays(world).open.set(propertyId, addDays(businessDate(world, propertyId), 1));
}
