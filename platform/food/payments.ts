import type { Tender } from '../../src/ops/core/records/till';
import { inHouse, type BookedStay } from '../bookings/stays';
import type { FolioRecord } from '../desk/folios/folio-types';
import { foliosOf, post } from '../desk/folios/folios';
import { businessDate } from '../hotels/business-day';
import { Failure, withId } from '../http';
import { sumOf } from '../money';
import type { World } from '../world';
import { foodRecords } from './food';
import type { ClaimRecord, OrderRecord, OutletRecord, TillShiftRecord } from './food-types';
import { pendingClaim, settlementOf, totalsOf } from './order-state';
import { checkOpen, fire } from './orders';
import { paymentLine, roomBillLines } from './room-bill';

export function openTill(world: World, outletId: string): TillShiftRecord | undefined {
  return foodRecords(world).tillShifts.find((shift) => shift.outletId === outletId && !shift.closedAt);
}

export function startTill(world: World, outletId: string, openingFloat: number): TillShiftRecord {
  if (openTill(world, outletId)) throw new Failure(409, 'This till is open already.');
  const outlet = withId(foodRecords(world).outlets, outletId, 'Outlet');
  const shift: TillShiftRecord = {
    id: world.id(),
    outletId,
    businessDate: businessDate(world, outlet.hotelId),
    openedAt: world.now().toISOString(),
    openingFloat,
    closedAt: null,
    countedCash: null,
    notes: null,
  };
  foodRecords(world).tillShifts.push(shift);
  return shift;
}

/** What was settled while the till was open, by tender. */
export function takingsOf(world: World, shift: TillShiftRecord): Partial<Record<Tender, number>> {
  const takings: Partial<Record<Tender, number>> = {};
  for (const order of foodRecords(world).orders) {
    if (order.settled?.tillShiftId !== shift.id) continue;
    const { method } = order.settled;
    takings[method] = sumOf([takings[method] ?? 0, totalsOf(order).total]);
  }
  return takings;
}

/** The open bill of a guest who is in house. */
function openBill(world: World, hotelId: string, stayId: string | null): FolioRecord | undefined {
  const isHere = inHouse(world, hotelId).some(({ stay }) => stay.id === stayId);
  return isHere && stayId
    ? foliosOf(world, stayId).find(({ type, status }) => type === 'guest' && status === 'open')
    : undefined;
}

/**
 * Settles the whole bill. "room" puts it on the bill of the guest, who must be in house; an order that stands there
 * can still be paid otherwise. One that is paid first then goes to the kitchen.
 */
export function settle(
  world: World,
  order: OrderRecord,
  { method, guest, reference }: { method: Tender; guest?: BookedStay; reference?: string },
): void {
  const isPosted = settlementOf(order) === 'room_posted';
  if (!isPosted || method === 'room') checkOpen(order);
  if (order.lines.some(({ status }) => status === 'pending') && !order.payFirst) {
    throw new Failure(
      409,
      'Some dishes are still held back. Send them to the kitchen or take them off first.',
    );
  }
  const folio = openBill(world, order.hotelId, guest?.stay.id ?? order.stayId);
  if ((isPosted || method === 'room') && (!folio || (method === 'room' && !guest))) {
    throw new Failure(409, 'Nobody with an open bill is in that room.');
  }
  if (method === 'room' && guest) {
    order.stayId = guest.stay.id;
    order.roomUnitId = guest.stay.roomUnitId;
  }
  order.settled = {
    at: world.now().toISOString(),
    businessDate: businessDate(world, order.hotelId),
    method,
    reference: reference ?? null,
    tillShiftId: openTill(world, order.outletId)?.id ?? null,
  };
  const lines = isPosted ? [paymentLine(order, method)] : roomBillLines(order);
  if (folio) for (const line of lines) post(world, folio, line);
  if (order.payFirst && order.lines.some(({ status }) => status === 'pending')) fire(world, order);
}

/** Food that a guest had brought to the room is charged there, unless it is paid or the guest has left. */
export function putOnRoomBill(world: World, order: OrderRecord): void {
  const guest = inHouse(world, order.hotelId).find(({ stay }) => stay.id === order.stayId);
  if (!order.settled && guest && openBill(world, order.hotelId, guest.stay.id)) {
    settle(world, order, { method: 'room', guest });
  }
}

export const takesUpi = ({ upiId, paymentQrUrl }: OutletRecord) => Boolean(upiId || paymentQrUrl);

/** The payment's reference as it is kept; refuses one that another payment has. */
export function readUtr(world: World, typed: string): string {
  const utr = typed.replace(/[\s-]/g, '').toUpperCase();
  if (!/^[A-Z0-9]{6,30}$/.test(utr)) {
    throw new Failure(400, 'Enter the UPI transaction reference (UTR) from your UPI app.');
  }
  if (foodRecords(world).orders.some(({ claims }) => claims.some((claim) => claim.utr === utr))) {
    throw new Failure(400, 'This payment reference has already been used.');
  }
  return utr;
}

/** Keeps a guest's word that they have paid, until somebody has looked for the money. */
export function claimPayment(
  world: World,
  order: OrderRecord,
  { utr, amount, proof }: { utr: string; amount: number; proof?: Blob },
): ClaimRecord {
  if (order.cancelled) throw new Failure(400, 'This order was cancelled.');
  if (settlementOf(order) === 'paid') throw new Failure(400, 'This order is already paid.');
  if (pendingClaim(order)) throw new Failure(409, 'Your payment is already being checked by the staff.');
  const { total } = totalsOf(order);
  if (total <= 0) throw new Failure(400, 'There is nothing to pay on this order.');
  const outlet = withId(foodRecords(world).outlets, order.outletId, 'Outlet');
  if (!takesUpi(outlet)) throw new Failure(400, `${outlet.name} does not take UPI payments.`);
  const claim: ClaimRecord = {
    id: world.id(),
    amount,
    utr: readUtr(world, utr),
    proof: proof ?? null,
    status: 'pending',
    createdAt: world.now().toISOString(),
    upiId: outlet.upiId,
    rejectReason: null,
    reviewedAt: null,
  };
  if (amount !== total) throw new Failure(409, 'The bill has changed. Please check the new total.');
  order.claims.push(claim);
  return claim;
}

/** The money was found: the order is paid. */
export function approveClaim(world: World, order: OrderRecord, claim: ClaimRecord): void {
  if (claim.status !== 'pending') throw new Failure(409, `This payment is ${claim.status} already.`);
  if (claim.amount !== totalsOf(order).total) {
    throw new Failure(
      409,
      'The guest paid another amount. Reject the payment and settle the bill another way.',
    );
  }
  settle(world, order, { method: 'upi', reference: claim.utr });
  Object.assign(claim, { status: 'approved', reviewedAt: world.now().toISOString() });
}

export function rejectClaim(world: World, claim: ClaimRecord, rejectReason: string): void {
  if (claim.status !== 'pending') throw new Failure(409, `This payment is ${claim.status} already.`);
  Object.assign(claim, { status: 'rejected', rejectReason, reviewedAt: world.now().toISOString() });
}
