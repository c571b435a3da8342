import { useRouter } from 'expo-router';
import { useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { money } from '@/core/format/display';
import { backOrAreaHome } from '@/core/navigation/back';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { Hint } from '@/core/ui/fields/hint';
import { newKey } from '@/core/write/idempotency-key';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { Recipe, StockItem } from '../../core/records/stock';
import { ItemPickerSheet } from '../item-picker-sheet';
import { withLine, type LineEdits } from '../purchasing/line-edits';
import { useStockItemsList, useStockKeys } from '../stock-queries';
import { IngredientLine } from './ingredient-line';
import {
  blankLine,
  buildRecipe,
  draftCost,
  foodCostPercent,
  MAX_RECIPE_LINES,
  recipeLines,
  type RecipeFormLine,
} from './recipe-rules';
import { RecipeCost } from './recipe-view';

interface RecipeEntries {
  lineEdits: LineEdits<RecipeFormLine>;
}

export function RecipeForm({ query, recipe }: { query: Reading<Recipe[]>; recipe: Recipe }) {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const stock = useStockItemsList();
  const items = stock.data ?? [];
  const [pickingFor, setPickingFor] = useState<RecipeFormLine | null>(null);
  const storedIn = (all: Recipe[]) =>
    all.find(({ menuItemId }) => menuItemId === recipe.menuItemId) ?? recipe;
  const form = useRecordForm(
    query,
    [recipe],
    (): RecipeEntries => ({ lineEdits: {} }),
    ({ lineEdits }, all) => buildRecipe(recipeLines(storedIn(all), lineEdits), items),
    {
      failed: 'Not saved',
      isLong: true,
      refresh: useStockKeys().refreshAll,
      onDone(saved?: Recipe | null, now?: Recipe[]) {
        showAlert('Recipe saved', savedText(saved ?? storedIn(now ?? [])));
        backOrAreaHome(router);
      },
    },
  );
  const { isLocked } = form;
  const lines = recipeLines(recipe, form.entries.lineEdits);

  const put = (...changed: RecipeFormLine[]) =>
    form.edit(({ lineEdits }) => ({
      lineEdits: changed.reduce((edits, line) => withLine(edits, line.key, line), lineEdits),
    }));
  const remove = ({ key }: RecipeFormLine) =>
    form.edit(({ lineEdits }) => ({ lineEdits: withLine(lineEdits, key, null) }));
  /** Lines without an ingredient stand only here: the first of them is kept beside the new one. */
  const add = () => put(...lines.filter(({ stockItemId }) => !stockItemId), blankLine(newKey('rl')));

  function save() {
    form.send(
      (body) => opsService.saveRecipe(propertyId, recipe.menuItemId, body),
      (body) =>
        body.lines.length === 0 && recipe.lines.length > 0
          ? {
              title: 'Stop tracking this dish?',
              message: 'Sales of it will no longer take anything from stock.',
              confirmLabel: 'Remove recipe',
              destructive: true,
            }
          : null,
    );
  }

  function itemLines(list: StockItem[]) {
    return lines.map((line) => (
      <IngredientLine
        key={line.key}
        line={line}
        item={list.find(({ id }) => id === line.stockItemId)}
        formerName={recipe.lines.find(({ stockItemId }) => stockItemId === line.stockItemId)?.name}
        onPick={() => setPickingFor(line)}
        onType={(quantity) => put({ ...line, quantity })}
        onRemove={() => remove(line)}
        disabled={isLocked}
        ref={form.fieldRef(line.key)}
      />
    ));
  }

  const cost = draftCost(lines, items);
  return (
    <>
      <RecipeCost cost={cost} percent={foodCostPercent(cost, recipe.price)} />
      <Section title="Per portion">
        <Loaded query={stock} failed="Could not load stock items" loading="Loading stock items…">
          {(list) => (
            <>
              {list.length === 0 && (
                <Notice
                  tone="warning"
                  title="No stock items yet"
                  message="Add the ingredients under Stock & purchasing first."
                />
              )}
              {itemLines(list)}
              {lines.length < MAX_RECIPE_LINES && (
                <Button
                  title="Add ingredient"
                  variant="outline"
                  size="sm"
                  disabled={isLocked}
                  onPress={add}
                  style={{ alignSelf: 'flex-start', marginBottom: 14 }}
                />
              )}
            </>
          )}
        </Loaded>
        <Hint>
          Quantities are in each item’s base unit (g, ml, pcs…). The same ingredient twice is added up.
        </Hint>
      </Section>
      <SubmitButton atFoot form={form} title="Save recipe" size="lg" disabled={!stock.data} onPress={save} />
      <ItemPickerSheet
        visible={pickingFor !== null}
        items={items}
        exclude={lines.filter(({ key }) => key !== pickingFor?.key).map(({ stockItemId }) => stockItemId)}
        onPick={({ id }) => {
          if (pickingFor) put({ ...pickingFor, stockItemId: id });
          setPickingFor(null);
        }}
        onClose={() => setPickingFor(null)}
      />
    </>
  );
}

function savedText({ lines, cost, foodCostPercent: percent }: Recipe): string {
  if (lines.length === 0) return 'This dish no longer takes anything from stock.';
  return `Plate cost ${money(cost)}${percent == null ? '' : ` (${percent}% of the price)`}.`;
}
