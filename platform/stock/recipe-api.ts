/*
 * Keeps the recipe of each dish, prices it from current stock costs, and has the kitchen's changes
 * booked as used ingredients. Reading and saving both end in wireRecipe, so costs are worked out
 * afresh and never stored with the recipe.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { Recipe } from '../../src/ops/core/records/stock';
import { foodRecords, kitchenWatchers, outletsOf } from '../food/food';
import type { DishRecord } from '../food/food-types';
import { body, ID, ok, read, withId } from '../http';
import { sumOf, toPaise } from '../money';
import { audit } from '../staff/audit-log';
import { needs, type OpsEnv } from '../staff/ops-routes';
import type { World } from '../world';
import { bookIngredients } from './kitchen-use';
import { standingOf } from './ledger';
import { occasionAt, stockRecords } from './stock';

const recipe = z.object({
  lines: z
    .array(z.object({ stockItemId: z.string(), quantity: z.number().positive('Enter how much is used.') }))
    .max(50, 'At most 50 ingredients per dish.'),
});

/** What dishes are made of and cost. */
export function recipeRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();

  // Building the routes also adds this watcher, so calling recipeRoutes twice for one world would
  // add a second one.
  kitchenWatchers(world).push((change) =>
    bookIngredients(stockRecords(world), occasionAt(world, change.order.hotelId), change),
  );

  // Dishes carry an outlet and no hotel, so the hotel's outlets decide which dishes belong to it.
  function dishesOf(hotelId: string): DishRecord[] {
    const outlets = outletsOf(world, hotelId).map(({ id }) => id);
    return foodRecords(world).dishes.filter(({ outletId }) => outlets.includes(outletId));
  }

  function wireRecipe({ id, name, price, isAvailable }: DishRecord): Recipe {
    const store = stockRecords(world);
    const lines = (store.recipes.get(id) ?? []).map(({ stockItemId, quantity }) => {
      const item = withId(store.items, stockItemId, 'Item');
      const cost = toPaise(quantity * standingOf(store, stockItemId).averageCost);
      return { stockItemId, name: item.name, unit: item.unit, quantity, cost };
    });
    const cost = sumOf(lines.map((line) => line.cost));
    // A cost of 60 at a price of 240 gives 25. Without ingredients or with a price of 0 there is
    // no meaningful share, and null also avoids dividing by zero.
    const foodCostPercent = lines.length > 0 && price > 0 ? toPaise((cost / price) * 100) : null;
    return { menuItemId: id, name, price, cost, foodCostPercent, isAvailable, lines };
  }

  routes.get('/stock/recipes', needs('stock.view', 'fnb.menu.manage'), (c) =>
    ok(c, dishesOf(c.var.property.id).map(wireRecipe)),
  );

  routes.put(`/stock/recipes/${ID}`, needs('stock.manage', 'fnb.menu.manage'), async (c) => {
    const hotelId = c.var.property.id;
    const dish = withId(dishesOf(hotelId), c.req.param('id'), 'Dish');
    const { lines } = read(recipe, await body(c));
    const store = stockRecords(world);
    const items = store.items.filter((item) => item.hotelId === hotelId);
    // Every ingredient is checked before the old recipe is replaced as a whole.
    for (const { stockItemId } of lines) withId(items, stockItemId, 'Ingredient');
    // An empty list removes the entry, so a dish without ingredients is the same as one that never
    // had a recipe.
    if (lines.length > 0) store.recipes.set(dish.id, lines);
    else store.recipes.delete(dish.id);
    audit(c, 'stock.recipe_saved', { dish: dish.name });
    return ok(c, wireRecipe(dish));
  });

  return routes;
}
