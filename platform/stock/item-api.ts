/*
 * Serves the stock items of a property and the locations that hold them, with routes to list, add
 * and change both. No quantity or cost is stored on an item: wireItem works them out from the
 * ledger's movements whenever an item is sent. Writes go through a zod schema and a check for
 * clashes within the property before the stored record changes, and each leaves an audit entry.
 * Items and locations are switched off through isActive, as no route here deletes them.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { StockItem, StockItemDetail, StockLocation, StockUnit } from '../../src/ops/core/records/stock';
import { body, Failure, ID, ok, read, withId } from '../http';
import { toPaise } from '../money';
import { audit } from '../staff/audit-log';
import { needs, type OpsEnv } from '../staff/ops-routes';
import type { World } from '../world';
import { balanceAt, standingOf } from './ledger';
import { newestMovements } from './movement-list';
import { stockRecords } from './stock';
import type { StockItemRecord, StockStore } from './stock-types';

const UNITS: StockUnit[] = ['g', 'kg', 'ml', 'l', 'pcs', 'pack', 'box', 'bottle', 'can', 'dozen', 'portion'];

/**
 * Blank text becomes null, so "  " counts as no value. For sku this matters because checkCode
 * ignores null, and many items may go without a code.
 */
const optional = z
  .string()
  .trim()
  .nullable()
  .transform((text) => text || null);
const amount = z.number().min(0);

const itemFields = z.object({
  name: z.string().trim().min(1, 'Enter a name.').max(150),
  sku: optional,
  category: optional,
  purchaseUnit: optional,
  purchaseFactor: z.number().positive('A purchase unit must hold something.'),
  reorderLevel: amount.nullable(),
  reorderQuantity: amount.nullable(),
  taxPercent: amount.max(100),
  defaultSupplierId: z.string().nullable(),
});
/**
 * The unit is given only when an item is added. Movements store bare numbers counted in it, so a
 * later change would alter the meaning of everything already booked, and itemChanges leaves it
 * out.
 */
const newItem = itemFields.extend({ unit: z.enum(UNITS, 'Choose a unit.') });
/**
 * With partial, a field that is not sent stays absent, and Object.assign then leaves the stored
 * value alone.
 */
const itemChanges = itemFields.extend({ isActive: z.boolean() }).partial();

const locationFields = z.object({
  name: z.string().trim().min(1, 'Enter a name.').max(100),
  type: z.enum(['store', 'kitchen', 'bar', 'other']),
  outletId: z.string().nullable(),
});
/**
 * Upper case is applied before the comparison, so "bar" and "BAR" are the same code. Like an
 * item's unit, the code is not among the fields that can be changed later.
 */
const newLocation = locationFields.extend({ code: z.string().trim().toUpperCase().min(1, 'Enter a code.') });
const locationChanges = locationFields.extend({ isActive: z.boolean() }).partial();

export function wireItem(store: StockStore, item: StockItemRecord): StockItem {
  const { hotelId: _, ...stored } = item;
  // This walks through all movements in the store, once for each item sent.
  const { onHand, balances, averageCost, lastCost } = standingOf(store, item.id);
  // Reaching the level exactly already counts as low. An item without a level is never low, even
  // below zero.
  const low = item.reorderLevel !== null && onHand <= item.reorderLevel;
  // With a level of 10 and 4 on hand, 6 are missing; a reorder quantity of 5 is then raised to a
  // suggested order of 6. At exactly 10 on hand nothing is missing and the suggestion is the full
  // 5. Stock below zero adds to the gap: -2 on hand makes it 12.
  const missing = Math.max(0, (item.reorderLevel ?? 0) - onHand);
  // Only the average shown is rounded, to four decimals; the stock value uses the unrounded one,
  // so multiplying the sent figures can give a slightly different amount. Locations whose balance
  // has returned to zero are left out.
  return {
    ...stored,
    onHand,
    balances: [...balances]
      .filter(([, quantity]) => quantity !== 0)
      .map(([locationId, quantity]) => ({ locationId, quantity })),
    avgCost: Math.round(averageCost * 10_000) / 10_000,
    lastCost,
    stockValue: toPaise(onHand * averageCost),
    low,
    negative: onHand < 0,
    suggestedOrder: low ? Math.max(item.reorderQuantity ?? 0, missing) : null,
  };
}

/** What is kept in stock, and where. */
export function itemRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  const sees = needs('stock.view', 'purchase.manage', 'purchase.receive', 'fnb.menu.manage');
  const manages = needs('stock.manage');

  const itemsOf = (hotelId: string) => stockRecords(world).items.filter((item) => item.hotelId === hotelId);
  const locationsOf = (hotelId: string) =>
    stockRecords(world).locations.filter((location) => location.hotelId === hotelId);

  // The item being edited is skipped by identity, so own must be the stored record and not a copy,
  // or it would clash with itself. Items that are switched off still hold their codes.
  function checkCode(hotelId: string, sku: string | null | undefined, own?: StockItemRecord): void {
    const other = itemsOf(hotelId).find((item) => item !== own && sku && item.sku === sku);
    if (other) throw new Failure(409, `The code ${sku} belongs to ${other.name}.`);
  }

  routes.get('/stock/items', sees, (c) => {
    const { search = '', category, low, includeInactive } = c.req.query();
    const wanted = search.trim().toLowerCase();
    // An empty search matches everything, because every name includes the empty string. The filter
    // on low has to come after wireItem, which is where low is worked out.
    return ok(
      c,
      itemsOf(c.var.property.id)
        .filter((item) => item.isActive || includeInactive === 'true')
        .filter((item) => !category || item.category?.toLowerCase() === category.trim().toLowerCase())
        .filter(({ name, sku, category: group }) =>
          [name, sku, group].some((text) => text?.toLowerCase().includes(wanted)),
        )
        .map((item) => wireItem(stockRecords(world), item))
        .filter((item) => item.low || low !== 'true')
        .sort((one, other) => one.name.localeCompare(other.name)),
    );
  });

  routes.get(`/stock/items/${ID}`, needs('stock.view', 'purchase.manage'), (c) => {
    const store = stockRecords(world);
    const item = withId(itemsOf(c.var.property.id), c.req.param('id'), 'Item');
    // The movements are the newest 50 of this item. The recipe figure counts ingredient lines, so
    // a recipe that names the item twice adds two.
    return ok(c, {
      item: wireItem(store, item),
      movements: newestMovements(store, c.var.property.id)
        .filter(({ stockItemId }) => stockItemId === item.id)
        .slice(0, 50)
        .map(({ movement }) => movement),
      usedInRecipes: [...store.recipes.values()].flat().filter(({ stockItemId }) => stockItemId === item.id)
        .length,
    } satisfies StockItemDetail);
  });

  routes.post('/stock/items', manages, async (c) => {
    const hotelId = c.var.property.id;
    const given = read(newItem, await body(c));
    checkCode(hotelId, given.sku);
    // The server's own fields follow the spread, so nothing in the body can set the id, the hotel
    // or the active flag.
    const item: StockItemRecord = { ...given, id: world.id(), hotelId, isActive: true };
    stockRecords(world).items.push(item);
    audit(c, 'stock.item_added', { name: item.name });
    return ok(c, wireItem(stockRecords(world), item), 201);
  });

  routes.patch(`/stock/items/${ID}`, manages, async (c) => {
    const hotelId = c.var.property.id;
    const item = withId(itemsOf(hotelId), c.req.param('id'), 'Item');
    const changes = read(itemChanges, await body(c));
    // When the code is not among the changes it is undefined here and the check passes.
    checkCode(hotelId, changes.sku, item);
    Object.assign(item, changes);
    audit(c, 'stock.item_updated', { name: item.name });
    return ok(c, wireItem(stockRecords(world), item));
  });

  const wireLocation = ({ hotelId: _, ...location }: ReturnType<typeof locationsOf>[number]): StockLocation =>
    location;

  // Keeps at most one active location per outlet, because bookIngredients takes the first active
  // one it finds for an order's outlet. Locations without an outlet never clash, and switched-off
  // ones do not count.
  function checkOutlet(hotelId: string, outletId: string | null, own?: StockLocation): void {
    const other = locationsOf(hotelId).find(
      (one) => one.id !== own?.id && one.isActive && outletId && one.outletId === outletId,
    );
    if (other) throw new Failure(409, `This outlet already takes its stock from ${other.name}.`);
  }

  routes.get('/stock/locations', sees, (c) => ok(c, locationsOf(c.var.property.id).map(wireLocation)));

  routes.post('/stock/locations', manages, async (c) => {
    const hotelId = c.var.property.id;
    const given = read(newLocation, await body(c));
    const here = locationsOf(hotelId);
    if (here.some(({ code }) => code === given.code)) {
      throw new Failure(409, `The code ${given.code} is in use.`);
    }
    checkOutlet(hotelId, given.outletId);
    // The property's first location becomes its default. The list in here was read before the
    // push, so its length is still 0 at that point.
    const location = { ...given, id: world.id(), hotelId, isActive: true, isDefault: here.length === 0 };
    stockRecords(world).locations.push(location);
    audit(c, 'stock.location_added', { name: location.name });
    return ok(c, wireLocation(location), 201);
  });

  routes.patch(`/stock/locations/${ID}`, manages, async (c) => {
    const hotelId = c.var.property.id;
    const location = withId(locationsOf(hotelId), c.req.param('id'), 'Location');
    const changes = read(locationChanges, await body(c));
    // The checks look at the location as it would be after the change. Sending only isActive: true
    // therefore still tests the outlet it was tied to before.
    const next = { ...location, ...changes };
    if (next.isActive) checkOutlet(hotelId, next.outletId, location);
    if (location.isActive && !next.isActive) {
      // Kitchen use falls back to the default location when an outlet has none of its own, and
      // books nothing if there is no active one at all.
      if (location.isDefault) throw new Failure(409, 'The main store stays on.');
      // A balance below zero blocks the switch as well, and so does stock of items that are
      // themselves switched off.
      const held = itemsOf(hotelId).filter(({ id }) => balanceAt(stockRecords(world), id, location.id) !== 0);
      if (held.length > 0) {
        throw new Failure(409, `${location.name} still holds ${held[0]?.name}. Move its stock first.`);
      }
    }
    Object.assign(location, changes);
    audit(c, 'stock.location_updated', { name: location.name });
    return ok(c, wireLocation(location));
  });

  return routes;
}
