import type { CashierShift, UpiClaim } from '../../src/ops/core/records/till';
import { sumOf } from '../money';
import type { World } from '../world';
import type { ClaimRecord, OrderRecord, TillShiftRecord } from './food-types';
import { orderStatus, settlementOf, totalsOf } from './order-state';
import { roomNumberOf } from './order-views';
import { takingsOf } from './payments';

export function shiftView(world: World, shift: TillShiftRecord): CashierShift {
  const tenders = takingsOf(world, shift);
  const cashTaken = tenders.cash ?? 0;
  const expectedCash = sumOf([shift.openingFloat, cashTaken]);
  return {
    ...shift,
    status: shift.closedAt ? 'closed' : 'open',
    cashTaken,
    expectedCash,
    variance: shift.countedCash === null ? null : sumOf([shift.countedCash, -expectedCash]),
    tenders,
  };
}

export function claimView(world: World, order: OrderRecord, claim: ClaimRecord): UpiClaim {
  const { id, status, amount, utr, proof, createdAt, upiId, rejectReason, reviewedAt } = claim;
  return {
    id,
    status,
    amount,
    utr,
    hasProof: proof !== null,
    createdAt,
    payeeSnapshot: { upiId },
    rejectReason,
    reviewedAt,
    order: {
      orderNumber: order.orderNumber,
      status: orderStatus(order),
      settlement: settlementOf(order),
      total: totalsOf(order).total,
      roomNumber: roomNumberOf(world, order),
      guestName: order.guestName,
    },
  };
}
