import { amountOf, paiseOf, type Amount } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { canAny, PERMS, type OpsScope } from '@/core/domain/operations/ops-permissions';
import { isFound } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';
import type { Recipe, RecipeInput, StockItem } from '../../core/records/stock';
import { editedLines, type LineEdits } from '../purchasing/line-edits';
import { MIN_QTY, parseNumber, qty, round2, round3 } from '../quantity-rules';

export const MAX_RECIPE_LINES = 50;
/** Of one ingredient in one portion. */
export const MAX_RECIPE_QTY = 100_000;

export interface RecipeFormLine {
  /** Tells the lines apart on the screen. */
  key: string;
  /** Empty while no ingredient is chosen. */
  stockItemId: string;
  quantity: string;
}

export type RecipeFilter = 'all' | 'missing' | 'high';

export function recipeAccess(scope: OpsScope | null | undefined) {
  return {
    edit: canAny(scope, PERMS.STOCK_MANAGE, PERMS.FNB_MENU_MANAGE),
    pickIngredients: canAny(scope, PERMS.STOCK_VIEW, PERMS.PURCHASE_MANAGE, PERMS.PURCHASE_RECEIVE),
  };
}

export function foodCostPercent(cost: Amount, price: Amount): number | null {
  return amountOf(price) > 0 ? round2((amountOf(cost) / amountOf(price)) * 100) : null;
}

export function costTone(percent: Amount | null | undefined): Tone {
  if (percent == null) return 'neutral';
  const value = amountOf(percent);
  if (value > 40) return 'danger';
  return value > 30 ? 'warning' : 'success';
}

export function filterRecipes(recipes: readonly Recipe[], search: string, filter: RecipeFilter): Recipe[] {
  return recipes.filter((recipe) => {
    if (!isFound(search.trim(), [recipe.name])) return false;
    if (filter === 'missing') return recipe.lines.length === 0;
    return filter !== 'high' || amountOf(recipe.foodCostPercent) > 35;
  });
}

export function recipeSummary(recipes: readonly Pick<Recipe, 'foodCostPercent'>[]) {
  const percents = recipes.flatMap(({ foodCostPercent: percent }) =>
    percent == null ? [] : [amountOf(percent)],
  );
  const sum = percents.reduce((total, percent) => total + percent, 0);
  return {
    total: recipes.length,
    costed: percents.length,
    averagePercent: percents.length > 0 ? round2(sum / percents.length) : null,
  };
}

export function recipeText({ lines }: Pick<Recipe, 'lines'>): string {
  return lines.map(({ quantity, unit, name }) => `${qty(quantity, unit)} ${name}`).join(', ');
}

export function recipeDraft(
  { lines }: Pick<Recipe, 'lines'>,
  makeKey: (stockItemId: string) => string,
): RecipeFormLine[] {
  return lines.map(({ stockItemId, quantity }) => ({
    key: makeKey(stockItemId),
    stockItemId,
    quantity: String(amountOf(quantity)),
  }));
}

export const blankLine = (key: string): RecipeFormLine => ({ key, stockItemId: '', quantity: '' });

/** The lines on the form, never none: what the server holds by now, with each line that was typed in the place of its own. */
export function recipeLines(
  recipe: Pick<Recipe, 'lines'>,
  edits: LineEdits<RecipeFormLine>,
): RecipeFormLine[] {
  // An ingredient that was chosen on another line, or on a new one, stands there under that line's key.
  const keyOf = (stockItemId: string) =>
    Object.keys(edits).find((key) => edits[key]?.stockItemId === stockItemId) ?? stockItemId;
  const stored = new Map(recipeDraft(recipe, keyOf).map((line) => [line.key, line]));
  const lines = editedLines([...stored.values()], edits);
  return lines.length > 0 ? lines : [blankLine('first')];
}

const portionOf = (line: RecipeFormLine) =>
  parseNumber(line.quantity, 3, { min: MIN_QTY, max: MAX_RECIPE_QTY });

/** Without lines, it takes the dish's recipe away. */
export function buildRecipe(
  lines: readonly RecipeFormLine[],
  items: readonly Pick<StockItem, 'id' | 'name' | 'unit'>[],
): BuildResult<RecipeInput> {
  const sums = new Map<string, { name: string; quantity: number }>();
  for (const line of lines) {
    if (!line.stockItemId && !line.quantity.trim()) continue;
    const item = items.find(({ id }) => id === line.stockItemId);
    if (!item) return refused('Choose an ingredient for every line, or remove the line.', line.key);
    const quantity = portionOf(line);
    if (quantity === null) {
      return refused(
        `${item.name}: enter how many ${item.unit} one portion uses (up to 3 decimals).`,
        line.key,
      );
    }
    const before = sums.get(item.id)?.quantity ?? 0;
    sums.set(item.id, { name: item.name, quantity: round3(before + quantity) });
  }
  if (sums.size > MAX_RECIPE_LINES) return refused(`At most ${MAX_RECIPE_LINES} ingredients per dish.`);
  const tooMuch = [...sums.values()].find(({ quantity }) => quantity > MAX_RECIPE_QTY);
  if (tooMuch) return refused(`${tooMuch.name}: at most ${MAX_RECIPE_QTY} per portion.`);
  return {
    ok: true,
    value: { lines: [...sums].map(([stockItemId, { quantity }]) => ({ stockItemId, quantity })) },
  };
}

/** What one portion costs with the lines as typed; those that can't be read yet add nothing. */
export function draftCost(
  lines: readonly RecipeFormLine[],
  items: readonly Pick<StockItem, 'id' | 'avgCost'>[],
): number {
  const paise = lines.map((line) => {
    const cost = items.find(({ id }) => id === line.stockItemId)?.avgCost;
    return paiseOf(round2((portionOf(line) ?? 0) * amountOf(cost)));
  });
  return paise.reduce((sum, value) => sum + value, 0) / 100;
}
