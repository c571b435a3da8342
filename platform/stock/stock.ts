import { foodRecords } from '../food/food';
import { businessDate } from '../hotels/business-day';
import { sampleId } from '../sample-id';
import { records, type World } from '../world';
import type { Occasion } from './ledger';
import { sampleStock } from './sample-stock';

/** Items, where they are kept, the ledger and purchasing. At the start only Rathore Haveli uses them. */
export const stockRecords = records((world) => {
  const { dishes, orders } = foodRecords(world);
  return sampleStock(businessDate(world, sampleId('hotel', 2)), world.startedAt, dishes, orders);
});

/** What is booked now counts for the open business day. */
export const occasionAt = (world: World, hotelId: string): Occasion => ({
  hotelId,
  businessDate: businessDate(world, hotelId),
  createdAt: world.now().toISOString(),
});
