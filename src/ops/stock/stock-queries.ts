import { keepPreviousData, useQueryClient } from '@tanstack/react-query';
import { useCurrentQuery } from '@/core/query/use-current-query';
import type { MovementFilter } from '../core/movement-params';
import { useOpenProperty } from '../core/ops-provider';
import { opsService } from '../core/ops-service';
import type { OpsKeyPart } from '../core/records/property';
import type { PurchaseOrderStatus } from '../core/service/closed-values';

// All that the stock screens read, each defined once: sales and colleagues change it while a screen is open.

export function useStockKeys() {
  const queryClient = useQueryClient();
  const { keyFor } = useOpenProperty();
  const key = (...parts: OpsKeyPart[]) => keyFor('stock', ...parts);
  return {
    key,
    /** The one refresh after every write of stock and purchasing: each shows in most lists, details and reports. */
    refreshAll: () => queryClient.invalidateQueries({ queryKey: key() }),
  };
}

interface Options {
  /** False while the user may not read it, or needn't. */
  enabled?: boolean;
  placeholderData?: typeof keepPreviousData;
}

function useStockQuery<Data>(
  key: OpsKeyPart[],
  read: (propertyId: string) => Promise<Data>,
  options?: Options,
) {
  const { propertyId } = useOpenProperty();
  return useCurrentQuery({
    queryKey: useStockKeys().key(...key),
    queryFn: () => read(propertyId),
    ...options,
  });
}

export const useStockLocations = () => useStockQuery(['locations'], opsService.stockLocations);

/** Without a filter, all active items: what the pickers offer. A search also finds those that are switched off. */
export const useStockItemsList = ({
  search = '',
  low = false,
  enabled,
}: { search?: string; low?: boolean; enabled?: boolean } = {}) =>
  useStockQuery(
    ['items', search, low],
    (propertyId) => opsService.stockItems(propertyId, { search, low, includeInactive: search.trim() !== '' }),
    { placeholderData: keepPreviousData, enabled },
  );

export const useStockItem = (itemId: string) =>
  useStockQuery(['item', itemId], (propertyId) => opsService.stockItem(propertyId, itemId));

/** Business dates, both included; not asked for while they aren't known. */
export const useStockSummary = (from: string, to: string) =>
  useStockQuery(['summary', from, to], (propertyId) => opsService.stockSummary(propertyId, from, to), {
    enabled: !!from && !!to,
  });

export const useStockCounts = (options?: Options) =>
  useStockQuery(['counts'], opsService.stockCounts, options);

export const useStockMovements = (filter: MovementFilter, options?: Options) =>
  useStockQuery(
    ['movements', filter],
    (propertyId) => opsService.stockMovements(propertyId, filter),
    options,
  );

export const useRecipes = () => useStockQuery(['recipes'], opsService.recipes);

export const useSuppliers = (includeInactive = false) =>
  useStockQuery(['suppliers', includeInactive], (propertyId) =>
    opsService.suppliers(propertyId, includeInactive),
  );

/** Without a status, the orders of all. */
export const usePurchaseOrders = (status?: PurchaseOrderStatus) =>
  useStockQuery(['orders', status ?? 'all'], (propertyId) => opsService.purchaseOrders(propertyId, status));

export const usePurchaseOrder = (orderId: string) =>
  useStockQuery(['order', orderId], (propertyId) => opsService.purchaseOrder(propertyId, orderId));

export const useGoodsReceipts = () => useStockQuery(['receipts'], opsService.goodsReceipts);

export const useGoodsReceipt = (receiptId: string) =>
  useStockQuery(['receipt', receiptId], (propertyId) => opsService.goodsReceipt(propertyId, receiptId));
