import { amountOf, type Amount } from '@/core/domain/amount';
import { money } from '@/core/format/display';
import { moneyText } from '@/core/format/money-text';
import { ungrouped } from '@/core/format/number-text';
import type { StockItem, StockUnit } from '../core/records/stock';

// Stock is counted in an item's own unit; orders and receipts are in the unit that it is bought in.

/** In the order in which they are offered. */
export const STOCK_UNITS: readonly StockUnit[] = [
  'g',
  'kg',
  'ml',
  'l',
  'pcs',
  'pack',
  'box',
  'bottle',
  'can',
  'dozen',
  'portion',
];

export const MAX_QTY = 1_000_000;
/** The smallest quantity that can be moved. */
export const MIN_QTY = 0.001;
/** Of an order or a goods receipt. */
export const MAX_PO_LINES = 100;
/** By how much a quantity may exceed what there is: half of the last decimal. */
export const STOCK_EPSILON = 0.0005;

interface NumberRules {
  signed?: boolean;
  min?: number;
  max?: number;
}

/** A typed number, or null for anything else. */
export function parseNumber(
  text: string | null | undefined,
  decimals = 3,
  { signed = false, min = -Infinity, max = Infinity }: NumberRules = {},
): number | null {
  const typed = ungrouped(text ?? '');
  const match = /^(-?)\d+(?:\.(\d+))?$/.exec(typed);
  if (!match) return null;
  const [, sign, fraction = ''] = match;
  if ((sign && !signed) || fraction.length > decimals) return null;
  const number = Number(typed);
  return number >= min && number <= max ? number : null;
}

/** Fifteen digits lift what a double holds just below the half, such as 1.0005 or 0.5 × 20.15. */
const rounded = (value: Amount | null | undefined, scale: number) =>
  Math.round(Number((amountOf(value) * scale).toPrecision(15))) / scale;

export const round2 = (value: Amount | null | undefined) => rounded(value, 100);
export const round3 = (value: Amount | null | undefined) => rounded(value, 1000);

/** Two decimals would take all value from what costs less than a rupee, such as a napkin or a millilitre. */
export function roundUnitCost(cost: Amount): number {
  return amountOf(cost) < 1 ? rounded(cost, 10_000) : round2(cost);
}

export function unitCostText(cost: Amount): string {
  const value = roundUnitCost(cost);
  return value < 1 ? moneyText('en-IN', value, 'INR', { maximumFractionDigits: 4 }) : money(value);
}

export const costPerUnit = (cost: Amount, unit: string) => `${unitCostText(cost)}/${unit || 'unit'}`;

/** As the server sends it. */
export const percentText = (percent: Amount | null | undefined) => (percent == null ? '—' : `${percent}%`);

export function qty(value: Amount | null | undefined, unit?: string | null): string {
  const text = round3(value)
    .toFixed(3)
    .replace(/\.?0+$/, '');
  return unit ? `${text} ${unit}` : text;
}

export function availableAt(item: Pick<StockItem, 'balances'>, locationId: string): number {
  return round3(item.balances.find((balance) => balance.locationId === locationId)?.quantity);
}

type BoughtItem = Pick<StockItem, 'unit' | 'purchaseUnit' | 'purchaseFactor'>;

export function buyUnit({ purchaseUnit, unit }: Pick<BoughtItem, 'purchaseUnit' | 'unit'>): string {
  return purchaseUnit || unit;
}

export function purchaseHint({ purchaseUnit, purchaseFactor, unit }: BoughtItem): string {
  return purchaseUnit ? `1 ${purchaseUnit} = ${qty(purchaseFactor, unit)}` : `bought in ${unit}`;
}
