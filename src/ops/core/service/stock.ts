import { listOf, recordOf, type Gaps } from '@/core/api/replies';
import { pathId } from '@/core/domain/uuid';
import { movementParams, type MovementFilter } from '../movement-params';
import {
  goodsReceiptGaps,
  purchaseOrderGaps,
  type GoodsReceipt,
  type GoodsReceiptPayload,
  type GoodsReceiptSummary,
  type PurchaseOrder,
  type PurchaseOrderPayload,
  type PurchaseOrderSummary,
  type Supplier,
  type SupplierPayload,
} from '../records/purchasing';
import {
  countGaps,
  itemDetailGaps,
  itemGaps,
  locationGaps,
  movementGaps,
  recipeGaps,
  summaryGaps,
  type Recipe,
  type RecipeInput,
  type StockAdjustment,
  type StockCount,
  type StockCountInput,
  type StockItem,
  type StockItemDetail,
  type StockItemPayload,
  type StockLocation,
  type StockLocationChanges,
  type StockLocationInput,
  type StockMovement,
  type StockSummary,
  type StockTransfer,
  type WastageRecord,
} from '../records/stock';
import {
  PURCHASE_ORDER_ACTIONS,
  PURCHASE_ORDER_STATUSES,
  type PurchaseOrderAction,
  type PurchaseOrderStatus,
} from './closed-values';
import { checkDates, checkListed, checkOptionalId, opsApi } from './frame';

interface StockItemFilter {
  search?: string;
  category?: string;
  /** Only what is to be reordered. */
  low?: boolean;
  includeInactive?: boolean;
}

const searchText = (text: string | undefined) => text?.trim().slice(0, 60) || undefined;

/** What a write replies with. It is done also when that is nothing: only a reading can miss its record. */
const written = <Data>(data: Data, gaps: Gaps<Data>): Data | null => listOf([data], gaps)[0] ?? null;

function checkItems(lines: readonly { stockItemId: string }[]): void {
  lines.forEach((line) => pathId(line.stockItemId));
}

function checkPurchaseOrder(order: PurchaseOrderPayload): void {
  pathId(order.supplierId);
  checkOptionalId(order.locationId);
  checkItems(order.lines);
}

export const stockOperations = {
  async stockLocations(propertyId: string): Promise<StockLocation[]> {
    return listOf(await opsApi.get<StockLocation[]>(propertyId, '/stock/locations'), locationGaps);
  },

  async createStockLocation(propertyId: string, location: StockLocationInput): Promise<unknown> {
    checkOptionalId(location.outletId);
    return opsApi.post(propertyId, '/stock/locations', location);
  },

  /** Never sends the code, which stays as it was created. */
  async updateStockLocation(
    propertyId: string,
    locationId: string,
    changes: StockLocationChanges,
  ): Promise<Pick<StockLocation, 'isActive'> | null> {
    checkOptionalId(changes.outletId);
    const body = { ...changes, code: undefined };
    return opsApi.patch<Pick<StockLocation, 'isActive'> | null>(
      propertyId,
      `/stock/locations/${pathId(locationId)}`,
      body,
    );
  },

  async stockItems(propertyId: string, filter: StockItemFilter = {}): Promise<StockItem[]> {
    const params = {
      search: searchText(filter.search),
      category: searchText(filter.category),
      low: filter.low ? 'true' : undefined,
      includeInactive: filter.includeInactive ? 'true' : undefined,
    };
    return listOf(await opsApi.get<StockItem[]>(propertyId, '/stock/items', params), itemGaps);
  },

  async stockItem(propertyId: string, itemId: string): Promise<StockItemDetail> {
    const data = await opsApi.get<StockItemDetail | null>(propertyId, `/stock/items/${pathId(itemId)}`);
    return recordOf(data?.item && data, itemDetailGaps);
  },

  async createStockItem(propertyId: string, item: StockItemPayload): Promise<Pick<StockItem, 'id'> | null> {
    checkOptionalId(item.defaultSupplierId);
    return opsApi.post<Pick<StockItem, 'id'> | null>(propertyId, '/stock/items', item);
  },

  /** Never sends the unit: another one would rescale all that has been booked. */
  async updateStockItem(
    propertyId: string,
    itemId: string,
    changes: Partial<StockItemPayload>,
  ): Promise<unknown> {
    checkOptionalId(changes.defaultSupplierId);
    return opsApi.patch(propertyId, `/stock/items/${pathId(itemId)}`, { ...changes, unit: undefined });
  },

  async adjustStock(propertyId: string, adjustment: StockAdjustment): Promise<unknown> {
    pathId(adjustment.stockItemId);
    pathId(adjustment.locationId);
    return opsApi.post(propertyId, '/stock/adjustments', adjustment);
  },

  async transferStock(propertyId: string, transfer: StockTransfer): Promise<StockMovement[]> {
    pathId(transfer.fromLocationId);
    pathId(transfer.toLocationId);
    checkItems(transfer.lines);
    return listOf(await opsApi.post<StockMovement[]>(propertyId, '/stock/transfers', transfer), movementGaps);
  },

  async recordWastage(propertyId: string, wastage: WastageRecord): Promise<StockMovement[]> {
    pathId(wastage.locationId);
    checkItems(wastage.lines);
    return listOf(await opsApi.post<StockMovement[]>(propertyId, '/stock/wastage', wastage), movementGaps);
  },

  async stockCounts(propertyId: string): Promise<StockCount[]> {
    return listOf(await opsApi.get<StockCount[]>(propertyId, '/stock/counts'), countGaps);
  },

  async postStockCount(propertyId: string, count: StockCountInput): Promise<StockCount | null> {
    pathId(count.locationId);
    checkItems(count.lines);
    const data = await opsApi.post<StockCount>(propertyId, '/stock/counts', count);
    return written(data, countGaps);
  },

  async stockMovements(propertyId: string, filter: MovementFilter = {}): Promise<StockMovement[]> {
    const params = movementParams(filter);
    if (!params.ok) throw new Error(params.error);
    return listOf(
      await opsApi.get<StockMovement[]>(propertyId, '/stock/movements', params.value),
      movementGaps,
    );
  },

  async stockSummary(propertyId: string, from: string, to: string): Promise<StockSummary> {
    checkDates('Invalid date range', from, to);
    if (from > to) throw new Error('Invalid date range');
    const params = { from, to };
    return recordOf(
      await opsApi.get<StockSummary>(propertyId, '/stock/reports/summary', params),
      summaryGaps,
    );
  },

  /** Every dish, with a recipe or without. */
  async recipes(propertyId: string): Promise<Recipe[]> {
    return listOf(await opsApi.get<Recipe[]>(propertyId, '/stock/recipes'), recipeGaps);
  },

  async saveRecipe(propertyId: string, menuItemId: string, recipe: RecipeInput): Promise<Recipe | null> {
    checkItems(recipe.lines);
    return written(
      await opsApi.put<Recipe>(propertyId, `/stock/recipes/${pathId(menuItemId)}`, recipe),
      recipeGaps,
    );
  },

  async suppliers(propertyId: string, includeInactive = false): Promise<Supplier[]> {
    const params = includeInactive ? { includeInactive: 'true' } : undefined;
    return listOf(await opsApi.get<Supplier[]>(propertyId, '/purchasing/suppliers', params), {});
  },

  async createSupplier(propertyId: string, supplier: SupplierPayload): Promise<unknown> {
    return opsApi.post(propertyId, '/purchasing/suppliers', supplier);
  },

  async updateSupplier(
    propertyId: string,
    supplierId: string,
    changes: Partial<SupplierPayload>,
  ): Promise<unknown> {
    return opsApi.patch(propertyId, `/purchasing/suppliers/${pathId(supplierId)}`, changes);
  },

  async purchaseOrders(propertyId: string, status?: PurchaseOrderStatus): Promise<PurchaseOrderSummary[]> {
    if (status) checkListed(PURCHASE_ORDER_STATUSES, status, 'Invalid status');
    const params = { status: status || undefined };
    return listOf(await opsApi.get<PurchaseOrderSummary[]>(propertyId, '/purchasing/orders', params), {});
  },

  async purchaseOrder(propertyId: string, orderId: string): Promise<PurchaseOrder> {
    const data = await opsApi.get<PurchaseOrder | null>(propertyId, `/purchasing/orders/${pathId(orderId)}`);
    return recordOf(data?.order && data, purchaseOrderGaps);
  },

  async createPurchaseOrder(propertyId: string, order: PurchaseOrderPayload): Promise<PurchaseOrder | null> {
    checkPurchaseOrder(order);
    const data = await opsApi.post<PurchaseOrder>(propertyId, '/purchasing/orders', order);
    return written(data, purchaseOrderGaps);
  },

  async updatePurchaseOrder(
    propertyId: string,
    orderId: string,
    order: PurchaseOrderPayload,
  ): Promise<unknown> {
    checkPurchaseOrder(order);
    return opsApi.put(propertyId, `/purchasing/orders/${pathId(orderId)}`, order);
  },

  async purchaseOrderAction(
    propertyId: string,
    orderId: string,
    action: PurchaseOrderAction,
    reason?: string | null,
  ): Promise<unknown> {
    checkListed(PURCHASE_ORDER_ACTIONS, action, 'Invalid order action');
    const body = action === 'approve' ? {} : { reason: (reason ?? '').trim() };
    return opsApi.post(propertyId, `/purchasing/orders/${pathId(orderId)}/${action}`, body);
  },

  async goodsReceipts(propertyId: string): Promise<GoodsReceiptSummary[]> {
    return listOf(await opsApi.get<GoodsReceiptSummary[]>(propertyId, '/purchasing/receipts'), {});
  },

  async goodsReceipt(propertyId: string, receiptId: string): Promise<GoodsReceipt> {
    const data = await opsApi.get<GoodsReceipt | null>(
      propertyId,
      `/purchasing/receipts/${pathId(receiptId)}`,
    );
    return recordOf(data?.receipt && data, goodsReceiptGaps);
  },

  async receiveGoods(propertyId: string, receipt: GoodsReceiptPayload): Promise<GoodsReceipt | null> {
    checkOptionalId(receipt.purchaseOrderId);
    checkOptionalId(receipt.supplierId);
    checkOptionalId(receipt.locationId);
    checkItems(receipt.lines);
    receipt.lines.forEach((line) => checkOptionalId(line.purchaseOrderLineId));
    const data = await opsApi.post<GoodsReceipt>(propertyId, '/purchasing/receipts', receipt);
    return written(data, goodsReceiptGaps);
  },
};
