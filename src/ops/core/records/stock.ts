import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';
import type { MovementType } from '../movement-params';

// Quantities are in the item's counting unit, and costs are before tax. Both may arrive as texts.

export type StockUnit =
  'g' | 'kg' | 'ml' | 'l' | 'pcs' | 'pack' | 'box' | 'bottle' | 'can' | 'dozen' | 'portion';

export interface StockItem {
  id: string;
  name: string;
  sku: string | null;
  category: string | null;
  /** What stock is counted in; never changes. */
  unit: StockUnit;
  /** What it is bought in, such as "bag", when that is another unit. */
  purchaseUnit: string | null;
  /** Counting units in one purchase unit. */
  purchaseFactor: Amount;
  reorderLevel?: Amount | null;
  reorderQuantity?: Amount | null;
  taxPercent: Amount;
  defaultSupplierId: string | null;
  isActive: boolean;
  /** At all locations together; below zero when sales used more than was booked in. */
  onHand: Amount;
  balances: { locationId: string; quantity: Amount }[];
  avgCost: Amount;
  /** Nothing when it was never bought. */
  lastCost?: Amount | null;
  stockValue: Amount;
  low: boolean;
  negative: boolean;
  suggestedOrder?: Amount | null;
}

export const itemGaps: Gaps<StockItem> = { unit: '', balances: [{}] };

export interface StockItemPayload {
  name: string;
  /** For new items only. */
  unit?: StockUnit;
  sku: string | null;
  category: string | null;
  purchaseUnit: string | null;
  purchaseFactor: number;
  reorderLevel: number | null;
  reorderQuantity: number | null;
  taxPercent: number;
  defaultSupplierId: string | null;
  /** For stored items only. */
  isActive?: boolean;
}

export type StockLocationType = 'store' | 'kitchen' | 'bar' | 'other';

export interface StockLocation {
  id: string;
  name: string;
  /** Never changes. */
  code: string;
  type: StockLocationType;
  /** The outlet whose sales take their ingredients from here. */
  outletId: string | null;
  isActive: boolean;
  /** The main store. */
  isDefault: boolean;
}

export const locationGaps: Gaps<StockLocation> = { code: '' };

export type StockLocationInput = Pick<StockLocation, 'name' | 'code' | 'type' | 'outletId'>;
export type StockLocationChanges = Partial<Pick<StockLocation, 'name' | 'type' | 'outletId' | 'isActive'>>;

/** A line of the stock ledger. Quantity and value are below zero when stock goes out. */
export interface StockMovement {
  id: string;
  type: MovementType;
  itemName: string;
  unit: StockUnit;
  quantity: Amount;
  value: Amount;
  unitCost: Amount;
  /** At this location. */
  balanceAfter: Amount;
  locationId: string;
  businessDate: string;
  createdAt: string;
  reason: string | null;
  /** The kind of record that caused it. */
  refType: string | null;
}

export const movementGaps: Gaps<StockMovement> = { unit: '' };

export interface StockItemDetail {
  item: StockItem;
  movements: StockMovement[];
  /** Recipe lines. */
  usedInRecipes?: number | null;
}

export const itemDetailGaps: Gaps<StockItemDetail> = { item: itemGaps, movements: [movementGaps] };

export interface StockAdjustment {
  stockItemId: string;
  locationId: string;
  /** Below zero removes stock. */
  quantity: number;
  reason: string;
  idempotencyKey: string;
  unitCost?: number;
}

export interface StockMoveLine {
  stockItemId: string;
  quantity: number;
}

export interface StockTransfer {
  fromLocationId: string;
  toLocationId: string;
  lines: StockMoveLine[];
  idempotencyKey: string;
  notes?: string;
}

export interface WastageRecord {
  locationId: string;
  lines: StockMoveLine[];
  reason: string;
  idempotencyKey: string;
}

export interface StockCountInput {
  locationId: string;
  lines: { stockItemId: string; countedQuantity: number }[];
  idempotencyKey: string;
  notes?: string;
}

/** A posted stock take. */
export interface StockCount {
  id: string;
  countNumber: string;
  businessDate: string;
  locationId: string;
  varianceValue: Amount;
  notes: string | null;
  lines: {
    stockItemId: string;
    name: string;
    unit: StockUnit;
    systemQuantity: Amount;
    countedQuantity: Amount;
    variance: Amount;
    varianceValue: Amount;
  }[];
}

export const countGaps: Gaps<StockCount> = { lines: [{}] };

export interface StockSummary {
  totals: {
    foodCostPercent?: Amount | null;
    consumption: Amount;
    fnbSalesNet: Amount;
    stockValue: Amount;
    purchases: Amount;
    wastage: Amount;
    countVariance: Amount;
    adjustments: Amount;
  };
  lowStock: StockItem[];
  items: {
    name: string;
    unit: StockUnit;
    movements: Partial<Record<MovementType, { quantity: Amount; value: Amount } | null>>;
  }[];
}

export const summaryGaps: Gaps<StockSummary> = {
  totals: {},
  lowStock: [itemGaps],
  items: [{ movements: {} }],
};

/** A dish with what one portion of it uses; without lines it has no recipe. */
export interface Recipe {
  menuItemId: string;
  name: string;
  price: Amount;
  cost: Amount;
  foodCostPercent?: Amount | null;
  /** False while the dish is sold out. */
  isAvailable: boolean;
  lines: { stockItemId: string; name: string; unit: StockUnit; quantity: Amount; cost: Amount }[];
}

export const recipeGaps: Gaps<Recipe> = { lines: [{}] };

export interface RecipeInput {
  lines: StockMoveLine[];
}
