import { amountOf, type Amount } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import type { StockItem, StockItemDetail, StockItemPayload, StockUnit } from '../../core/records/stock';
import { MAX_QTY, MIN_QTY, parseNumber, qty, STOCK_EPSILON, STOCK_UNITS } from '../quantity-rules';

const SKU = /^[A-Za-z0-9._/-]{1,40}$/;

export interface StockItemForm {
  name: string;
  unit: StockUnit;
  sku: string;
  category: string;
  purchaseUnit: string;
  purchaseFactor: string;
  reorderLevel: string;
  reorderQuantity: string;
  taxPercent: string;
  defaultSupplierId: string;
  isActive: boolean;
}

const optionalQty = (value: Amount | null | undefined) => (value == null ? '' : qty(value));

export function itemForm(item?: StockItem | null): StockItemForm {
  return {
    name: item?.name ?? '',
    unit: item?.unit ?? 'kg',
    sku: item?.sku ?? '',
    category: item?.category ?? '',
    purchaseUnit: item?.purchaseUnit ?? '',
    purchaseFactor: item ? qty(item.purchaseFactor) : '1',
    reorderLevel: optionalQty(item?.reorderLevel),
    reorderQuantity: optionalQty(item?.reorderQuantity),
    taxPercent: item ? String(amountOf(item.taxPercent)) : '5',
    defaultSupplierId: item?.defaultSupplierId ?? '',
    isActive: item?.isActive ?? true,
  };
}

export function buildItem(form: StockItemForm, isNew: boolean): BuildResult<StockItemPayload> {
  const { unit } = form;
  const name = form.name.trim();
  if (!name || name.length > 150) return refused('Enter a name (up to 150 characters).', 'name');
  if (isNew && !STOCK_UNITS.includes(unit)) return refused('Choose the unit stock is counted in.');
  const sku = form.sku.trim();
  if (sku && !SKU.test(sku)) return refused('SKU: up to 40 letters, digits, . _ / or -.', 'sku');
  const category = form.category.trim();
  if (category.length > 60) return refused('Keep the category under 60 characters.', 'category');
  const purchaseUnit = form.purchaseUnit.trim();
  if (purchaseUnit.length > 20) return refused('Keep the purchase unit under 20 characters.', 'purchaseUnit');

  const purchaseFactor = purchaseUnit
    ? parseNumber(form.purchaseFactor, 3, { min: MIN_QTY, max: MAX_QTY })
    : 1;
  if (purchaseFactor === null) {
    return refused(`Enter how many ${unit || 'units'} are in one ${purchaseUnit}.`, 'purchaseFactor');
  }

  const level = optionalNumber(form.reorderLevel);
  if (!level)
    return refused(`The reorder level must be a number of ${unit} (up to 3 decimals).`, 'reorderLevel');
  const quantity = optionalNumber(form.reorderQuantity);
  if (!quantity)
    return refused(`The reorder quantity must be a number of ${unit} (up to 3 decimals).`, 'reorderQuantity');

  const taxPercent = parseNumber(form.taxPercent || '0', 2, { min: 0, max: 40 });
  if (taxPercent === null) return refused('Purchase GST must be between 0 and 40%.', 'taxPercent');

  return {
    ok: true,
    value: {
      name,
      ...(isNew && { unit }),
      sku: sku || null,
      category: category || null,
      purchaseUnit: purchaseUnit || null,
      purchaseFactor,
      reorderLevel: level.value,
      reorderQuantity: quantity.value,
      taxPercent,
      defaultSupplierId: form.defaultSupplierId || null,
      ...(!isNew && { isActive: form.isActive }),
    },
  };
}

/** Why an item can't be switched off: its value would leave the stock, and its cost the dishes. */
export function switchOffBlock({ item, usedInRecipes }: StockItemDetail): string | null {
  const isHeld = ({ quantity }: { quantity: Amount }) => Math.abs(amountOf(quantity)) > STOCK_EPSILON;
  if (isHeld({ quantity: item.onHand }) || item.balances.some(isHeld)) {
    return `${item.name} can’t be switched off: its stock isn’t 0 (${qty(item.onHand, item.unit)} in all). Write it off or count it as 0 first.`;
  }
  if (!usedInRecipes) return null;
  return `${item.name} can’t be switched off: ${usedInRecipes} recipe line(s) use it. Take it out of them first.`;
}

/** Changes to an item as the server holds it. */
export function buildItemChange(form: StockItemForm, detail: StockItemDetail): BuildResult<StockItemPayload> {
  const block = detail.item.isActive && !form.isActive ? switchOffBlock(detail) : null;
  return block ? refused(block) : buildItem(form, false);
}

/** Nothing typed is no number, while 0 is one. */
function optionalNumber(text: string): { value: number | null } | null {
  if (!text.trim()) return { value: null };
  const value = parseNumber(text, 3, { min: 0, max: MAX_QTY });
  return value === null ? null : { value };
}
