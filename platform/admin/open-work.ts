import type { OpenWork } from '../../src/admin/organizations/organization';
import { inHouse } from '../bookings/stays';
import { folioRecords } from '../desk/folios/folios';
import { foodRecords, outletsOf } from '../food/food';
import { pendingClaim } from '../food/order-state';
import type { World } from '../world';

/** What has to be finished at a hotel before it can leave its organization. */
export function openWorkAt(world: World, hotelId: string): OpenWork {
  const { orders, tillShifts } = foodRecords(world);
  const outlets = outletsOf(world, hotelId).map(({ id }) => id);
  const own = orders.filter((order) => order.hotelId === hotelId && !order.cancelled);
  return {
    inHouseStays: inHouse(world, hotelId).length,
    openFolios: folioRecords(world).folios.filter(
      (folio) => folio.hotelId === hotelId && folio.status === 'open',
    ).length,
    unfinishedFnbOrders: own.filter(({ servedAt, settled }) => !servedAt || !settled).length,
    openCashierShifts: tillShifts.filter(({ outletId, closedAt }) => outlets.includes(outletId) && !closedAt)
      .length,
    pendingUpiClaims: own.filter(pendingClaim).length,
    // A night audit is done in one go here.
    runningNightAudits: 0,
  };
}
