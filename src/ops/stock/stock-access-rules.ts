import { can, canAny, PERMS, type OpsScope, type Permission } from '@/core/domain/operations/ops-permissions';

type Scope = OpsScope | null | undefined;

export function stockAccess(scope: Scope) {
  const view = can(scope, PERMS.STOCK_VIEW);
  return {
    itemDetail: view || can(scope, PERMS.PURCHASE_MANAGE),
    /** Items, adjustments, transfers, wastage and stock takes. */
    manage: can(scope, PERMS.STOCK_MANAGE),
    /** Orders and suppliers. */
    purchase: can(scope, PERMS.PURCHASE_MANAGE),
    receive: can(scope, PERMS.PURCHASE_RECEIVE),
    counts: view,
    movements: view,
  };
}
export type StockAccess = ReturnType<typeof stockAccess>;

type StockTab = 'items' | 'orders' | 'receipts' | 'suppliers' | 'report';

const ANY_STOCK: Permission[] = [PERMS.STOCK_VIEW, PERMS.PURCHASE_MANAGE, PERMS.PURCHASE_RECEIVE];

/** Each is open to whoever holds one of its permissions. */
export const STOCK_TABS: readonly { key: StockTab; label: string; anyOf: Permission[] }[] = [
  { key: 'items', label: 'Stock', anyOf: ANY_STOCK },
  { key: 'orders', label: 'Orders', anyOf: ANY_STOCK },
  { key: 'receipts', label: 'Received', anyOf: ANY_STOCK },
  { key: 'suppliers', label: 'Suppliers', anyOf: ANY_STOCK },
  { key: 'report', label: 'Report', anyOf: [PERMS.STOCK_VIEW, PERMS.REPORTS_VIEW] },
];

export function stockTabs(scope: Scope): StockTab[] {
  return STOCK_TABS.filter(({ anyOf }) => canAny(scope, ...anyOf)).map(({ key }) => key);
}
