/*
 * Lets staff read and change a property's outlets, categories, dishes and payment details. A
 * request passes a permission check, then its record is looked up among the property's own
 * outlets, and its body is parsed by a schema before anything is written. Rules that span several
 * records, such as a dish's station or pairings, are checked separately in `checkDish`. Records
 * are changed in place in the shared food records, and each change is followed by an audit entry.
 * Payment details have their own routes, which need a further permission.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { ModifierGroup } from '../../src/core/domain/operations/food';
import type { MenuCategory, MenuItemInput, Outlet, OutletMenu } from '../../src/ops/core/records/menu';
import { body, Failure, ID, ok, read, withId } from '../http';
import { audit } from '../staff/audit-log';
import { needs, type OpsCall, type OpsEnv } from '../staff/ops-routes';
import { keepPicture } from '../uploads';
import type { World } from '../world';
import { foodRecords, outletsOf } from './food';
import type { CategoryRecord, DishRecord, OutletRecord } from './food-types';

/**
 * Takes 00:00 to 23:59 with two digits each, so "9:30" and "24:00" are refused. Null stands for no
 * set time.
 */
const clockTime = z
  .string()
  .regex(/^([01]\d|2[0-3]):[0-5]\d$/, 'Enter times as HH:MM.')
  .nullable();
/**
 * Both ends are allowed: `percent(40)` takes 0 and 40.
 */
const percent = (most: number) => z.number().min(0).max(most);

/**
 * Holds no payment fields. Zod drops unknown keys, so a `upiId` sent to the outlet routes never
 * reaches the record.
 */
const outletInput = z.object({
  name: z.string().trim().min(2, 'The outlet name is too short.').max(100, 'The outlet name is too long.'),
  type: z.enum(['restaurant', 'room_service', 'bar', 'cafe', 'banquet']),
  isActive: z.boolean(),
  taxPercent: percent(40),
  serviceChargePercent: percent(25),
  deliversToRooms: z.boolean(),
  acceptsGuestOrders: z.boolean(),
  defaultPrepMinutes: z.number().int().min(1).max(240),
  openingTime: clockTime,
  closingTime: clockTime,
  stations: z.array(z.string().min(2).max(40)).min(1, 'An outlet needs a kitchen station.').max(10),
});

const categoryName = z
  .string()
  .trim()
  .min(1, 'Enter a category name.')
  .max(100, 'The category name is too long.');

/**
 * Ids are optional because a new group or option has none yet; `withIds` fills them in. How
 * `minSelect`, `maxSelect` and the number of options fit together is left to `checkDish`.
 */
const optionGroup = z.object({
  id: z.string().optional(),
  name: z.string().trim().min(1).max(60),
  minSelect: z.number().int().min(0).max(30),
  maxSelect: z.number().int().min(1).max(30),
  options: z
    .array(
      z.object({
        id: z.string().optional(),
        name: z.string().trim().min(1).max(60),
        price: z.number().min(0).max(100_000),
      }),
    )
    .min(1)
    .max(30),
});

/**
 * `satisfies` makes compilation fail when the schema's output no longer fits `MenuItemInput`. Null
 * for `taxPercent` or `prepMinutes` means that the outlet's value applies when a line is made.
 */
const dishInput = z.object({
  name: z.string().trim().min(1, 'Enter the dish’s name.').max(150, 'The dish’s name is too long.'),
  price: z.number().min(0).max(1_000_000),
  description: z.string().max(1000).nullable(),
  categoryId: z.string().nullable(),
  isVeg: z.boolean(),
  taxPercent: percent(40).nullable(),
  prepMinutes: z.number().int().min(1).max(240).nullable(),
  station: z.string(),
  imageUrl: z
    .string()
    .max(500)
    .regex(/^(https:\/\/|\/uploads\/menu\/)\S+$/, 'The image link must start with https://')
    .nullable(),
  tags: z.array(z.string()).max(10),
  course: z.enum(['starter', 'main', 'side', 'drink', 'dessert', 'combo']).nullable(),
  pairedItemIds: z.array(z.string()).max(10),
  modifierGroups: z.array(optionGroup).max(10),
}) satisfies z.ZodType<MenuItemInput>;

const upiInput = z.object({
  upiId: z
    .string()
    .regex(/^[A-Za-z0-9._-]{2,256}@[A-Za-z]{2,64}$/, 'This is no UPI ID.')
    .nullable(),
  upiPayeeName: z.string().max(100, 'The payee name is too long.').nullable(),
});

/** Everybody who sells, cooks, serves or keeps the stock needs to know the outlets. */
const anybody = needs('fnb.pos', 'fnb.kds', 'fnb.settle', 'fnb.dispatch', 'fnb.menu.manage', 'stock.view');
const menuManager = needs('fnb.menu.manage');

export function menuRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();

  // The id comes from the path unless a caller gives one, as the dish route does with the dish's
  // `outletId`. An outlet of another property is not found.
  const outletOf = (c: OpsCall, id = c.req.param('id') ?? ''): OutletRecord =>
    withId(outletsOf(world, c.var.property.id), id, 'Outlet');

  /** A category or dish with the path's id, of this property. */
  function ownRecord<Item extends CategoryRecord | DishRecord>(
    c: OpsCall,
    items: Item[],
    what: string,
  ): Item {
    // Categories and dishes are tied to a property only through their outlet, so ownership is
    // settled by the outlet ids.
    const own = outletsOf(world, c.var.property.id).map(({ id }) => id);
    return withId(
      items.filter(({ outletId }) => own.includes(outletId)),
      c.req.param('id') ?? '',
      what,
    );
  }
  const categoryOf = (c: OpsCall) => ownRecord(c, foodRecords(world).categories, 'Category');
  const dishOf = (c: OpsCall) => ownRecord(c, foodRecords(world).dishes, 'Dish');

  // Must run before a dish is stored or changed, as it only throws and undoes nothing. `ownId` is
  // left out for a new dish, which can't be paired with itself yet.
  function checkDish({ id: outletId, stations }: OutletRecord, dish: MenuItemInput, ownId?: string): void {
    const { categories, dishes } = foodRecords(world);
    // The outlet has to match as well, so a dish can't use a category or a pairing from another
    // outlet of the same property.
    const has = (items: { id: string; outletId: string }[], id: string) =>
      items.some((one) => one.id === id && one.outletId === outletId);
    if (!stations.includes(dish.station)) {
      throw new Failure(400, `Station must be one of: ${stations.join(', ')}.`);
    }
    if (dish.categoryId && !has(categories, dish.categoryId)) {
      throw new Failure(409, 'This category is no longer on the menu. Choose another one.');
    }
    if (dish.pairedItemIds.some((id) => id === ownId || !has(dishes, id))) {
      throw new Failure(409, 'A paired dish is no longer on the menu.');
    }
    // With two options, a group from 1 to 2 passes, from 2 to 1 fails on the first test, and from
    // 1 to 3 fails on the second.
    if (
      dish.modifierGroups.some(
        ({ minSelect, maxSelect, options }) => minSelect > maxSelect || maxSelect > options.length,
      )
    ) {
      throw new Failure(400, 'An option group asks for more choices than it has.');
    }
  }

  // Ids that were sent are kept, because orders pick options by id and a new id would break those
  // picks. Only a missing id gets a fresh one.
  const withIds = (groups: MenuItemInput['modifierGroups']): ModifierGroup[] =>
    groups.map(({ id = world.id(), options, ...group }) => ({
      ...group,
      id,
      options: options.map(({ id: optionId = world.id(), ...option }) => ({ ...option, id: optionId })),
    }));

  routes.get('/fnb/outlets', anybody, (c) => ok(c, outletsOf(world, c.var.property.id) satisfies Outlet[]));

  routes.post('/fnb/outlets', menuManager, async (c) => {
    // The payment details start out as null and are filled in later through `changePayment`.
    const outlet: OutletRecord = {
      ...read(outletInput, await body(c)),
      id: world.id(),
      hotelId: c.var.property.id,
      upiId: null,
      upiPayeeName: null,
      paymentQrUrl: null,
      paymentDetailsUpdatedAt: null,
    };
    foodRecords(world).outlets.push(outlet);
    audit(c, 'fnb.outlet_created', { outlet: outlet.name });
    return ok(c, outlet, 201);
  });

  routes.patch(`/fnb/outlets/${ID}`, menuManager, async (c) => {
    const outlet = outletOf(c);
    // Only the members that were sent are in the parsed result, so a body with just `name` leaves
    // the rest alone. Reading comes first, so a refused body changes nothing.
    Object.assign(outlet, read(outletInput.partial(), await body(c)));
    audit(c, 'fnb.outlet_updated', { outlet: outlet.name });
    return ok(c, outlet);
  });

  routes.get(`/fnb/outlets/${ID}/menu`, anybody, (c) => {
    const outlet = outletOf(c);
    const { categories, dishes } = foodRecords(world);
    // Only the exact text 'true' hides sold-out dishes; `available=false` lists them all, as does
    // leaving it out.
    const isAsked = ({ isAvailable }: DishRecord) => isAvailable || c.req.query('available') !== 'true';
    const own = dishes.filter((dish) => dish.outletId === outlet.id && isAsked(dish));
    // Inactive categories are listed too, with their flag. Dishes whose category is null go into
    // `uncategorized`, so they don't vanish from the menu.
    return ok(c, {
      outlet,
      categories: categories
        .filter(({ outletId }) => outletId === outlet.id)
        .map(({ id, name, isActive }): MenuCategory => ({
          id,
          name,
          isActive,
          items: own.filter(({ categoryId }) => categoryId === id),
        })),
      uncategorized: own.filter(({ categoryId }) => categoryId === null),
    } satisfies OutletMenu);
  });

  routes.post(`/fnb/outlets/${ID}/categories`, menuManager, async (c) => {
    const outlet = outletOf(c);
    const { name, sortOrder } = read(
      z.object({ name: categoryName, sortOrder: z.number().int().min(0).optional() }),
      await body(c),
    );
    const { categories } = foodRecords(world);
    const category: CategoryRecord = { id: world.id(), outletId: outlet.id, name, isActive: true };
    // `sortOrder` counts within this outlet only. Without it, or past the end, the lookup gives
    // undefined and the category goes last.
    const after = categories.filter(({ outletId }) => outletId === outlet.id)[sortOrder ?? Infinity];
    // The list is shared by all outlets, so the place has to be translated. With A1, B1, A2
    // stored, position 1 in outlet A finds A2 at index 2, and the result is A1, B1, new, A2.
    categories.splice(after ? categories.indexOf(after) : categories.length, 0, category);
    audit(c, 'fnb.category_created', { category: name, outlet: outlet.name });
    return ok(c, category, 201);
  });

  routes.patch(`/fnb/categories/${ID}`, menuManager, async (c) => {
    const category = categoryOf(c);
    const changes = z.object({ name: categoryName, isActive: z.boolean() }).partial();
    Object.assign(category, read(changes, await body(c)));
    audit(c, 'fnb.category_updated', { category: category.name, isActive: category.isActive });
    return ok(c, category);
  });

  routes.post(`/fnb/outlets/${ID}/items`, menuManager, async (c) => {
    const outlet = outletOf(c);
    const input = read(dishInput, await body(c));
    checkDish(outlet, input);
    const dish: DishRecord = {
      ...input,
      id: world.id(),
      outletId: outlet.id,
      isAvailable: true,
      modifierGroups: withIds(input.modifierGroups),
    };
    foodRecords(world).dishes.push(dish);
    audit(c, 'fnb.dish_created', { dish: dish.name, outlet: outlet.name });
    return ok(c, dish, 201);
  });

  // The kitchen marks dishes as sold out; all else is for whoever keeps the menu.
  routes.patch(`/fnb/items/${ID}`, needs('fnb.menu.manage', 'fnb.kds'), async (c) => {
    const dish = dishOf(c);
    const input = await body(c);
    // True only when `isAvailable` is the sole member. With anything else beside it, the request
    // counts as a full edit and needs the manager's permission.
    if (Object.keys(input).join() === 'isAvailable') {
      dish.isAvailable = read(z.boolean(), input.isAvailable);
      audit(c, dish.isAvailable ? 'fnb.dish_on_sale' : 'fnb.dish_sold_out', { dish: dish.name });
      return ok(c, dish);
    }
    if (!c.var.access.permissions.includes('fnb.menu.manage')) {
      throw new Failure(403, 'Only a manager can change a dish.');
    }
    // A full edit needs every member, not just the changed ones. The schema has no `isAvailable`,
    // so a sold-out dish stays sold out.
    const changes = read(dishInput, input);
    // The dish's own id is passed along so that it can't be paired with itself.
    checkDish(outletOf(c, dish.outletId), changes, dish.id);
    Object.assign(dish, changes, { modifierGroups: withIds(changes.modifierGroups) });
    audit(c, 'fnb.dish_updated', { dish: dish.name });
    return ok(c, dish);
  });

  routes.post(`/fnb/items/${ID}/image`, menuManager, async (c) => {
    const dish = dishOf(c);
    // The link is set only once the picture is kept, so a failed upload leaves the old one in
    // place.
    dish.imageUrl = await keepPicture(c, world, 'menu', c.var.property.id);
    audit(c, 'fnb.dish_photo_changed', { dish: dish.name });
    return ok(c, dish);
  });

  routes.delete(`/fnb/items/${ID}/image`, menuManager, (c) => {
    const dish = dishOf(c);
    dish.imageUrl = null;
    audit(c, 'fnb.dish_photo_removed', { dish: dish.name });
    return ok(c, dish);
  });

  routes.get(`/fnb/outlets/${ID}/recommendation-stats`, menuManager, (c) => {
    const { id } = outletOf(c);
    return ok(
      c,
      foodRecords(world).suggestions.filter(({ outletId }) => outletId === id),
    );
  });

  /** Changes where guests pay to, which takes more than keeping the menu. */
  function changePayment(c: OpsCall, outlet: OutletRecord, changes: Partial<OutletRecord>) {
    // The time is set on each call, also when details are cleared. It comes last in the merge, so
    // `changes` can't override it.
    Object.assign(outlet, changes, { paymentDetailsUpdatedAt: world.now().toISOString() });
    audit(c, 'fnb.payment_details_changed', { outlet: outlet.name, ...changes });
    return ok(c, outlet);
  }
  // Both checks stand in a row, so both permissions are needed. Put into a single `needs` call,
  // either one would do, as on the dish route.
  const owner = [needs('property.settings'), menuManager] as const;

  routes.put(`/fnb/outlets/${ID}/upi`, ...owner, async (c) =>
    changePayment(c, outletOf(c), read(upiInput, await body(c))),
  );
  routes.post(`/fnb/outlets/${ID}/payment-qr`, ...owner, async (c) => {
    const outlet = outletOf(c);
    return changePayment(c, outlet, {
      paymentQrUrl: await keepPicture(c, world, 'payment-qr', c.var.property.id),
    });
  });
  // Removes the picture only; the UPI ID and payee name stay.
  routes.delete(`/fnb/outlets/${ID}/payment-qr`, ...owner, (c) =>
    changePayment(c, outletOf(c), { paymentQrUrl: null }),
  );

  return routes;
}
