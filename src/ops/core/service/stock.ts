import { api } from '@/core/api/api-client';
import { listOf, recordOf, type Gaps } from '@/core/api/replies';
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import { movementParams, type MovementFilter } from '../movement-params';
import {
  PURCHASE_ORDER_ACTIONS,
  PURCHASE_ORDER_STATUSES,
  type PurchaseOrderAction,
  type PurchaseOrderStatus,
} from './closed-values';
import { checkDates, checkListed, checkOptionalId } from './frame';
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
    return listOf(
      (await api.get<StockLocation[]>(opsUrl(propertyId, '/stock/locations'))).data,
      locationGaps,
    );
  },

  async createStockLocation(propertyId: string, location: StockLocationInput): Promise<unknown> {
    checkOptionalId(location.outletId);
    return (await api.post<unknown>(opsUrl(propertyId, '/stock/locations'), location)).data;
  },

  /** Never sends the code, which stays as it was created. */
  async updateStockLocation(
    propertyId: string,
    locationId: string,
    changes: StockLocationChanges,
  ): Promise<Pick<StockLocation, 'isActive'> | null> {
    checkOptionalId(changes.outletId);
    const path = opsUrl(propertyId, `/stock/locations/${pathId(locationId)}`);
    const body = { ...changes, code: undefined };
    return (await api.patch<Pick<StockLocation, 'isActive'> | null>(path, body)).data;
  },

  async stockItems(propertyId: string, filter: StockItemFilter = {}): Promise<StockItem[]> {
    const params = {
      search: searchText(filter.search),
      category: searchText(filter.category),
      low: filter.low ? 'true' : undefined,
      includeInactive: filter.includeInactive ? 'true' : undefined,
    };
    return listOf(
      (await api.get<StockItem[]>(opsUrl(propertyId, '/stock/items'), { params })).data,
      itemGaps,
    );
  },

  async stockItem(propertyId: string, itemId: string): Promise<StockItemDetail> {
    const path = opsUrl(propertyId, `/stock/items/${pathId(itemId)}`);
    const { data } = await api.get<StockItemDetail | null>(path);
    return recordOf(data?.item && data, itemDetailGaps);
  },

  async createStockItem(propertyId: string, item: StockItemPayload): Promise<Pick<StockItem, 'id'> | null> {
    checkOptionalId(item.defaultSupplierId);
    const path = opsUrl(propertyId, '/stock/items');
    return (await api.post<Pick<StockItem, 'id'> | null>(path, item)).data;
  },

  /** Never sends the unit: another one would rescale all that has been booked. */
  async updateStockItem(
    propertyId: string,
    itemId: string,
    changes: Partial<StockItemPayload>,
  ): Promise<unknown> {
    checkOptionalId(changes.defaultSupplierId);
    const path = opsUrl(propertyId, `/stock/items/${pathId(itemId)}`);
    return (await api.patch<unknown>(path, { ...changes, unit: undefined })).data;
  },

  async adjustStock(propertyId: string, adjustment: StockAdjustment): Promise<unknown> {
    pathId(adjustment.stockItemId);
    pathId(adjustment.locationId);
    return (await api.post<unknown>(opsUrl(propertyId, '/stock/adjustments'), adjustment)).data;
  },

  async transferStock(propertyId: string, transfer: StockTransfer): Promise<StockMovement[]> {
    pathId(transfer.fromLocationId);
    pathId(transfer.toLocationId);
    checkItems(transfer.lines);
    return listOf(
      (await api.post<StockMovement[]>(opsUrl(propertyId, '/stock/transfers'), transfer)).data,
      movementGaps,
    );
  },

  async recordWastage(propertyId: string, wastage: WastageRecord): Promise<StockMovement[]> {
    pathId(wastage.locationId);
    checkItems(wastage.lines);
    return listOf(
      (await api.post<StockMovement[]>(opsUrl(propertyId, '/stock/wastage'), wastage)).data,
      movementGaps,
    );
  },

  async stockCounts(propertyId: string): Promise<StockCount[]> {
    return listOf((await api.get<StockCount[]>(opsUrl(propertyId, '/stock/counts'))).data, countGaps);
  },

  async postStockCount(propertyId: string, count: StockCountInput): Promise<StockCount | null> {
    pathId(count.locationId);
    checkItems(count.lines);
    const { data } = await api.post<StockCount>(opsUrl(propertyId, '/stock/counts'), count);
    return written(data, countGaps);
  },

  async stockMovements(propertyId: string, filter: MovementFilter = {}): Promise<StockMovement[]> {
    const params = movementParams(filter);
    if (!params.ok) throw new Error(params.error);
    const path = opsUrl(propertyId, '/stock/movements');
    return listOf((await api.get<StockMovement[]>(path, { params: params.value })).data, movementGaps);
  },

  async stockSummary(propertyId: string, from: string, to: string): Promise<StockSummary> {
    checkDates('Invalid date range', from, to);
    if (from > to) throw new Error('Invalid date range');
    const params = { from, to };
    const path = opsUrl(propertyId, '/stock/reports/summary');
    return recordOf((await api.get<StockSummary>(path, { params })).data, summaryGaps);
  },

  /** Every dish, with a recipe or without. */
  async recipes(propertyId: string): Promise<Recipe[]> {
    return listOf((await api.get<Recipe[]>(opsUrl(propertyId, '/stock/recipes'))).data, recipeGaps);
  },

  async saveRecipe(propertyId: string, menuItemId: string, recipe: RecipeInput): Promise<Recipe | null> {
    checkItems(recipe.lines);
    const path = opsUrl(propertyId, `/stock/recipes/${pathId(menuItemId)}`);
    return written((await api.put<Recipe>(path, recipe)).data, recipeGaps);
  },

  async suppliers(propertyId: string, includeInactive = false): Promise<Supplier[]> {
    const params = includeInactive ? { includeInactive: 'true' } : undefined;
    return listOf(
      (await api.get<Supplier[]>(opsUrl(propertyId, '/purchasing/suppliers'), { params })).data,
      {},
    );
  },

  async createSupplier(propertyId: string, supplier: SupplierPayload): Promise<unknown> {
    return (await api.post<unknown>(opsUrl(propertyId, '/purchasing/suppliers'), supplier)).data;
  },

  async updateSupplier(
    propertyId: string,
    supplierId: string,
    changes: Partial<SupplierPayload>,
  ): Promise<unknown> {
    const path = opsUrl(propertyId, `/purchasing/suppliers/${pathId(supplierId)}`);
    return (await api.patch<unknown>(path, changes)).data;
  },

  async purchaseOrders(propertyId: string, status?: PurchaseOrderStatus): Promise<PurchaseOrderSummary[]> {
    if (status) checkListed(PURCHASE_ORDER_STATUSES, status, 'Invalid status');
    const params = { status: status || undefined };
    const path = opsUrl(propertyId, '/purchasing/orders');
    return listOf((await api.get<PurchaseOrderSummary[]>(path, { params })).data, {});
  },

  async purchaseOrder(propertyId: string, orderId: string): Promise<PurchaseOrder> {
    const path = opsUrl(propertyId, `/purchasing/orders/${pathId(orderId)}`);
    const { data } = await api.get<PurchaseOrder | null>(path);
    return recordOf(data?.order && data, purchaseOrderGaps);
  },

  async createPurchaseOrder(propertyId: string, order: PurchaseOrderPayload): Promise<PurchaseOrder | null> {
    checkPurchaseOrder(order);
    const { data } = await api.post<PurchaseOrder>(opsUrl(propertyId, '/purchasing/orders'), order);
    return written(data, purchaseOrderGaps);
  },

  async updatePurchaseOrder(
    propertyId: string,
    orderId: string,
    order: PurchaseOrderPayload,
  ): Promise<unknown> {
    checkPurchaseOrder(order);
    const path = opsUrl(propertyId, `/purchasing/orders/${pathId(orderId)}`);
    return (await api.put<unknown>(path, order)).data;
  },

  async purchaseOrderAction(
    propertyId: string,
    orderId: string,
    action: PurchaseOrderAction,
    reason?: string | null,
  ): Promise<unknown> {
    checkListed(PURCHASE_ORDER_ACTIONS, action, 'Invalid order action');
    const path = opsUrl(propertyId, `/purchasing/orders/${pathId(orderId)}/${action}`);
    const body = action === 'approve' ? {} : { reason: (reason ?? '').trim() };
    return (await api.post<unknown>(path, body)).data;
  },

  async goodsReceipts(propertyId: string): Promise<GoodsReceiptSummary[]> {
    return listOf(
      (await api.get<GoodsReceiptSummary[]>(opsUrl(propertyId, '/purchasing/receipts'))).data,
      {},
    );
  },

  async goodsReceipt(propertyId: string, receiptId: string): Promise<GoodsReceipt> {
    const path = opsUrl(propertyId, `/purchasing/receipts/${pathId(receiptId)}`);
    const { data } = await api.get<GoodsReceipt | null>(path);
    return recordOf(data?.receipt && data, goodsReceiptGaps);
  },

  async receiveGoods(propertyId: string, receipt: GoodsReceiptPayload): Promise<GoodsReceipt | null> {
    checkOptionalId(receipt.purchaseOrderId);
    checkOptionalId(receipt.supplierId);
    checkOptionalId(receipt.locationId);
    checkItems(receipt.lines);
    receipt.lines.forEach((line) => checkOptionalId(line.purchaseOrderLineId));
    const { data } = await api.post<GoodsReceipt>(opsUrl(propertyId, '/purchasing/receipts'), receipt);
    return written(data, goodsReceiptGaps);
  },
};
