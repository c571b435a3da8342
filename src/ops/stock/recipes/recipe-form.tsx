import { useRouter } from 'expo-router';
import { useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import { holds } from '@/core/form/use-entries';
import { useRecordForm } from '@/core/form/use-record-form';
import { money } from '@/core/format/display';
import { newKey } from '@/core/format/idempotency-key';
import { backOrAreaHome } from '@/core/navigation/back';
import { useAskBeforeLeaving } from '@/core/navigation/use-ask-before-leaving';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Hint } from '@/core/ui/fields/hint';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { Recipe, RecipeInput, StockItem } from '../../core/records/stock';
import { ItemPickerSheet } from '../item-picker-sheet';
import { leaveQuestion } from '@/core/form/leave-question';
import { useStockItemsList, useStockKeys } from '../stock-queries';
import { IngredientLine } from './ingredient-line';
import {
  buildRecipe,
  draftCost,
  foodCostPercent,
  MAX_RECIPE_LINES,
  recipeDraft,
  type RecipeFormLine,
} from './recipe-rules';
import { RecipeCost } from './recipe-view';

const blankLine = (key = newKey('rl')): RecipeFormLine => ({ key, stockItemId: '', quantity: '' });

/** Never without a line, and with the same keys at every reading. */
function linesOf(recipe: Recipe): RecipeFormLine[] {
  let number = 0;
  const lines = recipeDraft(recipe, () => `saved-${(number += 1)}`);
  return lines.length > 0 ? lines : [blankLine('first')];
}

const inputOf = ({ lines }: Recipe): RecipeInput => ({
  lines: lines.map(({ stockItemId, quantity }) => ({ stockItemId, quantity: Number(quantity) })),
});

export function RecipeForm({ query, recipe }: { query: Reading<Recipe[]>; recipe: Recipe }) {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const stock = useStockItemsList();
  const items = stock.data ?? [];
  const [pickingFor, setPickingFor] = useState<string | null>(null);
  const storedIn = (all: Recipe[]) =>
    all.find(({ menuItemId }) => menuItemId === recipe.menuItemId) ?? recipe;
  const form = useRecordForm(query, query.data ?? [], (all) => ({ lines: linesOf(storedIn(all)) }), {
    failed: 'Not saved',
    refresh: useStockKeys().refreshAll,
    isDone: isSaved,
    onDone(saved?: Recipe) {
      showAlert('Recipe saved', saved && savedText(saved));
      leave(() => backOrAreaHome(router));
    },
  });
  const leave = useAskBeforeLeaving(leaveQuestion(form));
  const { isLocked } = form;
  const { lines } = form.entries;
  const editLines = (next: (now: RecipeFormLine[]) => RecipeFormLine[]) =>
    form.edit((now) => ({ lines: next(now.lines) }));
  const change = (key: string, part: Partial<RecipeFormLine>) =>
    editLines((now) => now.map((line) => (line.key === key ? { ...line, ...part } : line)));

  function remove(key: string) {
    editLines((now) => {
      const others = now.filter((line) => line.key !== key);
      return others.length > 0 ? others : [blankLine()];
    });
  }
  function isSaved(all: Recipe[]): boolean {
    const wanted = buildRecipe(lines, items);
    return wanted.ok && holds(inputOf(storedIn(all)), wanted.value);
  }
  function save() {
    const body = buildRecipe(lines, items);
    if (!body.ok) return form.refuse(body.error);
    const isRemoved = body.value.lines.length === 0 && recipe.lines.length > 0;
    form.send(
      () => opsService.saveRecipe(propertyId, recipe.menuItemId, body.value),
      isRemoved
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
        onPick={() => setPickingFor(line.key)}
        onType={(quantity) => change(line.key, { quantity })}
        onRemove={() => remove(line.key)}
        disabled={isLocked}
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
                  onPress={() => editLines((now) => [...now, blankLine()])}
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
      <SubmitButton form={form} title="Save recipe" size="lg" disabled={!stock.data} onPress={save} />
      <ItemPickerSheet
        visible={pickingFor !== null}
        items={items}
        exclude={lines.filter(({ key }) => key !== pickingFor).map(({ stockItemId }) => stockItemId)}
        onPick={({ id }) => {
          if (pickingFor) change(pickingFor, { stockItemId: id });
          setPickingFor(null);
        }}
        onClose={() => setPickingFor(null)}
      />
    </>
  );
}

function savedText({ lines, cost, foodCostPercent: percent }: Recipe): string {
  if (lines.length === 0) return 'This dish no longer takes anything from stock.';
  return `Plate cost ${money(cost)}${percent === null ? '' : ` (${percent}% of the price)`}.`;
}
