import { api } from '@/core/api/api-client';
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import { movementParams, type MovementFilter } from '../movement-params';
import type {
  GoodsReceipt,
  GoodsReceiptPayload,
  GoodsReceiptSummary,
  PurchaseOrder,
  PurchaseOrderPayload,
  PurchaseOrderSummary,
  Supplier,
  SupplierPayload,
} from '../records/purchasing';
import type {
  Recipe,
  RecipeInput,
  StockAdjustment,
  StockCount,
  StockCountInput,
  StockItem,
  StockItemDetail,
  StockItemPayload,
  StockLocation,
  StockLocationChanges,
  StockLocationInput,
  StockMovement,
  StockSummary,
  StockTransfer,
  WastageRecord,
} from '../records/stock';
import {
  PURCHASE_ORDER_ACTIONS,
  PURCHASE_ORDER_STATUSES,
  type PurchaseOrderAction,
  type PurchaseOrderStatus,
} from './closed-values';
import { checkDates, checkListed, checkOptionalId, dataOrEmpty } from './frame';

interface StockItemFilter {
  search?: string;
  category?: string;
  /** Only what is to be reordered. */
  low?: boolean;
  includeInactive?: boolean;
}

const searchText = (text: string | undefined) => text?.trim().slice(0, 60) || undefined;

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
    return dataOrEmpty((await api.get<StockLocation[]>(opsUrl(propertyId, '/stock/locations'))).data);
  },

  async createStockLocation(propertyId: string, location: StockLocationInput): Promise<StockLocation> {
    checkOptionalId(location.outletId);
    return (await api.post<StockLocation>(opsUrl(propertyId, '/stock/locations'), location)).data;
  },

  /** Never sends the code, which stays as it was created. */
  async updateStockLocation(
    propertyId: string,
    locationId: string,
    changes: StockLocationChanges,
  ): Promise<StockLocation> {
    checkOptionalId(changes.outletId);
    const path = opsUrl(propertyId, `/stock/locations/${pathId(locationId)}`);
    return (await api.patch<StockLocation>(path, { ...changes, code: undefined })).data;
  },

  async stockItems(propertyId: string, filter: StockItemFilter = {}): Promise<StockItem[]> {
    const params = {
      search: searchText(filter.search),
      category: searchText(filter.category),
      low: filter.low ? 'true' : undefined,
      includeInactive: filter.includeInactive ? 'true' : undefined,
    };
    return dataOrEmpty((await api.get<StockItem[]>(opsUrl(propertyId, '/stock/items'), { params })).data);
  },

  async stockItem(propertyId: string, itemId: string): Promise<StockItemDetail> {
    return (await api.get<StockItemDetail>(opsUrl(propertyId, `/stock/items/${pathId(itemId)}`))).data;
  },

  async createStockItem(propertyId: string, item: StockItemPayload): Promise<StockItem> {
    checkOptionalId(item.defaultSupplierId);
    return (await api.post<StockItem>(opsUrl(propertyId, '/stock/items'), item)).data;
  },

  /** Never sends the unit: another one would rescale all that has been booked. */
  async updateStockItem(
    propertyId: string,
    itemId: string,
    changes: Partial<StockItemPayload>,
  ): Promise<StockItem> {
    checkOptionalId(changes.defaultSupplierId);
    const path = opsUrl(propertyId, `/stock/items/${pathId(itemId)}`);
    return (await api.patch<StockItem>(path, { ...changes, unit: undefined })).data;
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
    return dataOrEmpty(
      (await api.post<StockMovement[]>(opsUrl(propertyId, '/stock/transfers'), transfer)).data,
    );
  },

  async recordWastage(propertyId: string, wastage: WastageRecord): Promise<StockMovement[]> {
    pathId(wastage.locationId);
    checkItems(wastage.lines);
    return dataOrEmpty((await api.post<StockMovement[]>(opsUrl(propertyId, '/stock/wastage'), wastage)).data);
  },

  async stockCounts(propertyId: string): Promise<StockCount[]> {
    return dataOrEmpty((await api.get<StockCount[]>(opsUrl(propertyId, '/stock/counts'))).data);
  },

  async postStockCount(propertyId: string, count: StockCountInput): Promise<StockCount> {
    pathId(count.locationId);
    checkItems(count.lines);
    return (await api.post<StockCount>(opsUrl(propertyId, '/stock/counts'), count)).data;
  },

  async stockMovements(propertyId: string, filter: MovementFilter = {}): Promise<StockMovement[]> {
    const params = movementParams(filter);
    if (!params.ok) throw new Error(params.error);
    const path = opsUrl(propertyId, '/stock/movements');
    return dataOrEmpty((await api.get<StockMovement[]>(path, { params: params.value })).data);
  },

  async stockSummary(propertyId: string, from: string, to: string): Promise<StockSummary> {
    checkDates('Invalid date range', from, to);
    if (from > to) throw new Error('Invalid date range');
    const params = { from, to };
    return (await api.get<StockSummary>(opsUrl(propertyId, '/stock/reports/summary'), { params })).data;
  },

  /** Every dish, with a recipe or without. */
  async recipes(propertyId: string): Promise<Recipe[]> {
    return dataOrEmpty((await api.get<Recipe[]>(opsUrl(propertyId, '/stock/recipes'))).data);
  },

  async saveRecipe(propertyId: string, menuItemId: string, recipe: RecipeInput): Promise<Recipe> {
    checkItems(recipe.lines);
    return (await api.put<Recipe>(opsUrl(propertyId, `/stock/recipes/${pathId(menuItemId)}`), recipe)).data;
  },

  async suppliers(propertyId: string, includeInactive = false): Promise<Supplier[]> {
    const params = includeInactive ? { includeInactive: 'true' } : undefined;
    return dataOrEmpty(
      (await api.get<Supplier[]>(opsUrl(propertyId, '/purchasing/suppliers'), { params })).data,
    );
  },

  async createSupplier(propertyId: string, supplier: SupplierPayload): Promise<Supplier> {
    return (await api.post<Supplier>(opsUrl(propertyId, '/purchasing/suppliers'), supplier)).data;
  },

  async updateSupplier(
    propertyId: string,
    supplierId: string,
    changes: Partial<SupplierPayload>,
  ): Promise<Supplier> {
    const path = opsUrl(propertyId, `/purchasing/suppliers/${pathId(supplierId)}`);
    return (await api.patch<Supplier>(path, changes)).data;
  },

  async purchaseOrders(propertyId: string, status?: PurchaseOrderStatus): Promise<PurchaseOrderSummary[]> {
    if (status) checkListed(PURCHASE_ORDER_STATUSES, status, 'Invalid status');
    const params = { status: status || undefined };
    const path = opsUrl(propertyId, '/purchasing/orders');
    return dataOrEmpty((await api.get<PurchaseOrderSummary[]>(path, { params })).data);
  },

  async purchaseOrder(propertyId: string, orderId: string): Promise<PurchaseOrder> {
    return (await api.get<PurchaseOrder>(opsUrl(propertyId, `/purchasing/orders/${pathId(orderId)}`))).data;
  },

  async createPurchaseOrder(propertyId: string, order: PurchaseOrderPayload): Promise<PurchaseOrder> {
    checkPurchaseOrder(order);
    return (await api.post<PurchaseOrder>(opsUrl(propertyId, '/purchasing/orders'), order)).data;
  },

  async updatePurchaseOrder(
    propertyId: string,
    orderId: string,
    order: PurchaseOrderPayload,
  ): Promise<PurchaseOrder> {
    checkPurchaseOrder(order);
    const path = opsUrl(propertyId, `/purchasing/orders/${pathId(orderId)}`);
    return (await api.put<PurchaseOrder>(path, order)).data;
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
    return dataOrEmpty(
      (await api.get<GoodsReceiptSummary[]>(opsUrl(propertyId, '/purchasing/receipts'))).data,
    );
  },

  async goodsReceipt(propertyId: string, receiptId: string): Promise<GoodsReceipt> {
    return (await api.get<GoodsReceipt>(opsUrl(propertyId, `/purchasing/receipts/${pathId(receiptId)}`)))
      .data;
  },

  async receiveGoods(propertyId: string, receipt: GoodsReceiptPayload): Promise<GoodsReceipt> {
    checkOptionalId(receipt.purchaseOrderId);
    checkOptionalId(receipt.supplierId);
    checkOptionalId(receipt.locationId);
    checkItems(receipt.lines);
    receipt.lines.forEach((line) => checkOptionalId(line.purchaseOrderLineId));
    return (await api.post<GoodsReceipt>(opsUrl(propertyId, '/purchasing/receipts'), receipt)).data;
  },
};
