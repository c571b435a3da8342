/*
 * Books the stock movements people enter by hand, which are adjustments, transfers, wastage and
 * stock takes, and serves the ledger and past counts. Each booking route parses its body, then
 * runs its checks, audit entry and bookings inside onceHere under the key the client sent.
 * Balances are worked out from the ledger on demand, so a booked movement counts in the next check
 * without any total to update. The handlers then answer with the movements or the count in wire
 * form.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { StockCount, StockMovement } from '../../src/ops/core/records/stock';
import { body, Failure, ok, read, withId } from '../http';
import { sumOf } from '../money';
import { once } from '../once';
import { audit } from '../staff/audit-log';
import { needs, type OpsCall, type OpsEnv } from '../staff/ops-routes';
import type { World } from '../world';
import { balanceAt, book, toQuantity, valueOf } from './ledger';
import { newestMovements } from './movement-list';
import { occasionAt, stockRecords } from './stock';
import type { CountRecord, MovementRecord, StockItemRecord, StockLocationRecord } from './stock-types';

const key = z.string().min(1, 'A key is required.');
const reason = z.string().trim().min(1, 'Give a reason.').max(500);
const notes = z.string().trim().max(500).optional();
/**
 * Amounts are positive here and the route decides the direction, negating what leaves. Only an
 * adjustment carries its own sign.
 */
const quantity = z.number().positive('Enter a quantity above 0.');
/**
 * The same item may appear on several lines; checkHeld adds them up.
 */
const moveLines = z.array(z.object({ stockItemId: z.string(), quantity })).min(1, 'Add at least one item.');

const adjustment = z.object({
  stockItemId: z.string(),
  locationId: z.string(),
  quantity: z.number().refine((value) => value !== 0, 'Enter a quantity other than 0.'),
  unitCost: z.number().min(0).optional(),
  reason,
  idempotencyKey: key,
});
const transfer = z.object({
  fromLocationId: z.string(),
  toLocationId: z.string(),
  lines: moveLines,
  notes,
  idempotencyKey: key,
});
const wastage = z.object({ locationId: z.string(), lines: moveLines, reason, idempotencyKey: key });
/**
 * A counted quantity of 0 is allowed, since finding nothing on the shelf is a result too.
 */
const stockTake = z.object({
  locationId: z.string(),
  lines: z
    .array(z.object({ stockItemId: z.string(), countedQuantity: z.number().min(0) }))
    .min(1, 'Count at least one item.'),
  notes: z.string().trim().max(1000).optional(),
  idempotencyKey: key,
});

/** What moves stock by hand, and the ledger of all that has moved. */
export function movementRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  const sees = needs('stock.view');
  const manages = needs('stock.manage');

  // Finds items of the current property only. Unlike openLocation it does not ask whether the item
  // is active, so what is left of a switched-off item can still be moved or written off.
  const itemHere = (c: OpsCall, id: string): StockItemRecord =>
    withId(
      stockRecords(world).items.filter(({ hotelId }) => hotelId === c.var.property.id),
      id,
      'Item',
    );

  function openLocation(c: OpsCall, id: string): StockLocationRecord {
    const here = stockRecords(world).locations.filter(({ hotelId }) => hotelId === c.var.property.id);
    const location = withId(here, id, 'Location');
    if (!location.isActive) throw new Failure(409, `${location.name} is switched off.`);
    return location;
  }

  /** Refuses the whole request unless the location holds everything that is to leave it. */
  function checkHeld(
    c: OpsCall,
    { id: locationId, name }: StockLocationRecord,
    lines: { stockItemId: string; quantity: number }[],
  ): void {
    // Each item is checked once against the sum of its lines. With 5 held, lines of 3 and 4 would
    // each pass alone but together ask for 7 and are refused.
    for (const stockItemId of new Set(lines.map((line) => line.stockItemId))) {
      const item = itemHere(c, stockItemId);
      const wanted = lines
        .filter((line) => line.stockItemId === stockItemId)
        .reduce((sum, line) => sum + line.quantity, 0);
      const held = balanceAt(stockRecords(world), stockItemId, locationId);
      // The sum is rounded to three decimals, as balances are. Otherwise 0.1 + 0.2 would come to
      // slightly more than 0.3 and be refused where exactly 0.3 is held.
      if (toQuantity(wanted) > held) {
        // A balance below zero is reported as 0.
        throw new Failure(409, `${name} has only ${Math.max(0, held)} ${item.unit} of ${item.name}.`);
      }
    }
  }

  /** The movements of one request, as the ledger shows them. */
  function shown(c: OpsCall, booked: MovementRecord[]): StockMovement[] {
    const ids = booked.map(({ id }) => id);
    // Going back through newestMovements gives these lines the same form as the ledger list. Their
    // order is that of the ledger, not of the request.
    return newestMovements(stockRecords(world), c.var.property.id)
      .map(({ movement }) => movement)
      .filter(({ id }) => ids.includes(id));
  }

  // The key is tied to the kind of booking, the property and the account, so it need only be
  // unique within those. The work passed in must stay synchronous: with no await between checking
  // the stock and booking it, two requests cannot both spend the same balance.
  const onceHere = <Result>(c: OpsCall, kind: string, sent: string, work: () => Result) =>
    once(world, [kind, c.var.property.id, c.var.account.id], sent, work);

  routes.post('/stock/adjustments', manages, async (c) => {
    const given = read(adjustment, await body(c));
    const booked = onceHere(c, 'adjustment', given.idempotencyKey, () => {
      const location = openLocation(c, given.locationId);
      const { stockItemId, unitCost } = given;
      const item = itemHere(c, stockItemId);
      // The sign is flipped because checkHeld expects the amount that is to leave. Additions need
      // no check.
      if (given.quantity < 0) checkHeld(c, location, [{ stockItemId, quantity: -given.quantity }]);
      audit(c, 'stock.adjusted', { item: item.name, quantity: given.quantity, reason: given.reason });
      // A cost is passed on only for stock that comes in, and 0 is a valid one. In all other cases
      // the field is left out, and book fills in the item's current average.
      return book(stockRecords(world), occasionAt(world, location.hotelId), {
        stockItemId,
        locationId: location.id,
        type: 'adjustment',
        quantity: given.quantity,
        ...(given.quantity > 0 && unitCost !== undefined && { unitCost }),
        reason: given.reason,
        ref: { type: 'adjustment', id: world.id() },
      });
    });
    return ok(c, shown(c, [booked])[0], 201);
  });

  routes.post('/stock/transfers', manages, async (c) => {
    const given = read(transfer, await body(c));
    const booked = onceHere(c, 'transfer', given.idempotencyKey, () => {
      const from = openLocation(c, given.fromLocationId);
      const to = openLocation(c, given.toLocationId);
      // Both are records from the same store, so comparing them by identity is enough.
      if (from === to) throw new Failure(400, 'Choose two different locations.');
      checkHeld(c, from, given.lines);
      // All lines of the transfer share this ref, which ties the two halves of each move together.
      const ref = { type: 'transfer', id: world.id() };
      audit(c, 'stock.transferred', { from: from.name, to: to.name, items: given.lines.length });
      return given.lines.flatMap((line) => {
        const moved = { stockItemId: line.stockItemId, reason: given.notes || null, ref };
        const occasion = occasionAt(world, from.hotelId);
        const store = stockRecords(world);
        // Neither half brings a cost, so both use the average, and a transfer leaves the item's
        // total and average unchanged. With 10 on hand at 5, moving 4 books -4 at 5, then 4 at 5:
        // (6 × 5 + 4 × 5) / 10 is 5 again.
        return [
          book(store, occasion, {
            ...moved,
            type: 'transfer_out',
            locationId: from.id,
            quantity: -line.quantity,
          }),
          book(store, occasion, {
            ...moved,
            type: 'transfer_in',
            locationId: to.id,
            quantity: line.quantity,
          }),
        ];
      });
    });
    return ok(c, shown(c, booked), 201);
  });

  routes.post('/stock/wastage', manages, async (c) => {
    const given = read(wastage, await body(c));
    const booked = onceHere(c, 'wastage', given.idempotencyKey, () => {
      const location = openLocation(c, given.locationId);
      // All lines are checked before the first is booked, so a shortage on the last one leaves
      // nothing half done.
      checkHeld(c, location, given.lines);
      const ref = { type: 'wastage', id: world.id() };
      audit(c, 'stock.wasted', { location: location.name, items: given.lines.length, reason: given.reason });
      return given.lines.map((line) =>
        book(stockRecords(world), occasionAt(world, location.hotelId), {
          stockItemId: line.stockItemId,
          locationId: location.id,
          type: 'wastage',
          quantity: -line.quantity,
          reason: given.reason,
          ref,
        }),
      );
    });
    return ok(c, shown(c, booked), 201);
  });

  function wireCount({ hotelId: _, lines, ...count }: CountRecord): StockCount {
    const { items, movements } = stockRecords(world);
    const wired = lines.map((line) => {
      const item = items.find(({ id }) => id === line.stockItemId);
      // The value comes from the movement the count booked, so it keeps the cost of that moment
      // even if the average moves later. A line that matched the system has no movement and is
      // worth 0. For 12 in the system and 10 counted, the variance is -2, valued at the booked
      // unit cost.
      const booked = movements.find(
        ({ ref, stockItemId }) => ref?.id === count.id && stockItemId === line.stockItemId,
      );
      return {
        ...line,
        name: item?.name ?? '',
        unit: item?.unit ?? 'pcs',
        variance: toQuantity(line.countedQuantity - line.systemQuantity),
        varianceValue: booked ? valueOf(booked) : 0,
      };
    });
    return { ...count, varianceValue: sumOf(wired.map(({ varianceValue }) => varianceValue)), lines: wired };
  }

  // Counts are stored in the order they were taken, so reversing puts the latest first. The
  // reversal works on the new array made by filter and map, not on the store.
  routes.get('/stock/counts', sees, (c) =>
    ok(
      c,
      stockRecords(world)
        .counts.filter(({ hotelId }) => hotelId === c.var.property.id)
        .map(wireCount)
        .reverse(),
    ),
  );

  routes.post('/stock/counts', manages, async (c) => {
    const given = read(stockTake, await body(c));
    const count = onceHere(c, 'count', given.idempotencyKey, (): CountRecord => {
      const store = stockRecords(world);
      const location = openLocation(c, given.locationId);
      const occasion = occasionAt(world, location.hotelId);
      // The difference is to what the system holds now, not when the counting began.
      const lines = given.lines.map(({ stockItemId, countedQuantity }) => ({
        stockItemId: itemHere(c, stockItemId).id,
        systemQuantity: balanceAt(store, stockItemId, location.id),
        countedQuantity,
      }));
      // The number follows from how many counts the store holds for all hotels together: with four
      // stored, the next is SC-1005. It stays unique only as long as counts are never removed.
      const counted: CountRecord = {
        id: world.id(),
        hotelId: location.hotelId,
        countNumber: `SC-${1001 + store.counts.length}`,
        businessDate: occasion.businessDate,
        locationId: location.id,
        notes: given.notes || null,
        lines,
      };
      store.counts.push(counted);
      for (const { stockItemId, systemQuantity, countedQuantity } of lines) {
        // An item that matches gets no movement, but its line remains in the count as a record
        // that it was checked.
        if (countedQuantity === systemQuantity) continue;
        // No cost is given, so shortages and surpluses alike are booked at the average, and a
        // surplus does not shift it.
        book(store, occasion, {
          stockItemId,
          locationId: location.id,
          type: 'count_variance',
          quantity: countedQuantity - systemQuantity,
          ref: { type: 'stock_count', id: counted.id },
        });
      }
      audit(c, 'stock.counted', { countNumber: counted.countNumber, location: location.name });
      return counted;
    });
    return ok(c, wireCount(count), 201);
  });

  routes.get('/stock/movements', sees, (c) => {
    // The defaults stand below and above any ISO date, so an open end needs no case of its own.
    // Both ends are inclusive.
    const { stockItemId, locationId, type, from = '', to = '9999', limit } = c.req.query();
    // The item is filtered before the map, while the entry around each movement is still there to
    // carry stockItemId. The cut comes last, so the limit counts matching movements only, with 100
    // when it is absent, 0 or not a number.
    return ok(
      c,
      newestMovements(stockRecords(world), c.var.property.id)
        .filter((one) => !stockItemId || one.stockItemId === stockItemId)
        .map(({ movement }) => movement)
        .filter((one) => (!locationId || one.locationId === locationId) && (!type || one.type === type))
        .filter(({ businessDate }) => businessDate >= from && businessDate <= to)
        .slice(0, Number(limit) || 100),
    );
  });

  return routes;
}
