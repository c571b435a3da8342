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
}

export function useStockLocations() {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({
    queryKey: key('locations'),
    queryFn: () => opsService.stockLocations(propertyId),
  });
}

/** Without a filter, all active items: what the pickers offer. A search also finds those that are switched off. */
export function useStockItemsList({
  search = '',
  low = false,
  enabled,
}: { search?: string; low?: boolean } & Options = {}) {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({
    queryKey: key('items', search, low),
    queryFn: () => opsService.stockItems(propertyId, { search, low, includeInactive: search.trim() !== '' }),
    placeholderData: keepPreviousData,
    enabled,
  });
}

export function useStockItem(itemId: string) {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({
    queryKey: key('item', itemId),
    queryFn: () => opsService.stockItem(propertyId, itemId),
  });
}

/** Business dates, both included; not asked for while they aren't known. */
export function useStockSummary(from: string, to: string) {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({
    queryKey: key('summary', from, to),
    queryFn: () => opsService.stockSummary(propertyId, from, to),
    enabled: !!from && !!to,
  });
}

export function useStockCounts({ enabled }: Options = {}) {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({
    queryKey: key('counts'),
    queryFn: () => opsService.stockCounts(propertyId),
    enabled,
  });
}

export function useStockMovements(filter: MovementFilter, { enabled }: Options = {}) {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({
    queryKey: key('movements', filter),
    queryFn: () => opsService.stockMovements(propertyId, filter),
    enabled,
  });
}

export function useRecipes() {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({ queryKey: key('recipes'), queryFn: () => opsService.recipes(propertyId) });
}

export function useSuppliers(includeInactive = false) {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({
    queryKey: key('suppliers', includeInactive),
    queryFn: () => opsService.suppliers(propertyId, includeInactive),
  });
}

/** Without a status, the orders of all. */
export function usePurchaseOrders(status?: PurchaseOrderStatus) {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({
    queryKey: key('orders', status ?? 'all'),
    queryFn: () => opsService.purchaseOrders(propertyId, status),
  });
}

export function usePurchaseOrder(orderId: string, { enabled }: Options = {}) {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({
    queryKey: key('order', orderId),
    queryFn: () => opsService.purchaseOrder(propertyId, orderId),
    enabled,
  });
}

export function useGoodsReceipts() {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({
    queryKey: key('receipts'),
    queryFn: () => opsService.goodsReceipts(propertyId),
  });
}

export function useGoodsReceipt(receiptId: string) {
  const { propertyId } = useOpenProperty();
  const { key } = useStockKeys();
  return useCurrentQuery({
    queryKey: key('receipt', receiptId),
    queryFn: () => opsService.goodsReceipt(propertyId, receiptId),
  });
}
