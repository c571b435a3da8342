import { amountOf } from '@/core/domain/amount';
import { NOTHING_CHANGED, refused, type BuildResult } from '@/core/domain/build-result';
import { can, canAny, PERMS, type OpsScope } from '@/core/domain/operations/ops-permissions';
import { isUuid } from '@/core/domain/uuid';
import { byText } from '@/core/format/words';
import type { Outlet } from '../../core/records/menu';
import type {
  StockItem,
  StockLocation,
  StockLocationChanges,
  StockLocationInput,
  StockLocationType,
} from '../../core/records/stock';
import { STOCK_EPSILON } from '../quantity-rules';

export const LOCATION_TYPES: readonly { value: StockLocationType; label: string }[] = [
  { value: 'store', label: 'Store' },
  { value: 'kitchen', label: 'Kitchen' },
  { value: 'bar', label: 'Bar' },
  { value: 'other', label: 'Other' },
];

const LOCATION_CODE = /^[A-Z0-9_-]{2,20}$/;

export type LocationForm = StockLocationInput;

export function locationForm(location?: StockLocation | null): LocationForm {
  const { name = '', code = '', type = 'kitchen', outletId = null } = location ?? {};
  return { name, code, type, outletId };
}

export function locationAccess(scope: OpsScope | null | undefined) {
  const manage = can(scope, PERMS.STOCK_MANAGE);
  return {
    manage,
    linkOutlets: manage && canAny(scope, PERMS.FNB_POS, PERMS.FNB_MENU_MANAGE, PERMS.FNB_KDS),
  };
}

export function locationTypeLabel(type: string): string {
  return LOCATION_TYPES.find(({ value }) => value === type)?.label ?? type;
}

/** The main store first, what is switched off last. */
export function sortLocations(locations: readonly StockLocation[]): StockLocation[] {
  return [...locations].sort(
    (one, other) =>
      Number(other.isDefault) - Number(one.isDefault) ||
      Number(other.isActive) - Number(one.isActive) ||
      byText(one.name, other.name),
  );
}

/** "Main kitchen" becomes "MAIN-KITCHEN". */
export function suggestCode(name: string): string {
  return name
    .toUpperCase()
    .replace(/[^A-Z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
    .slice(0, 20);
}

/** The location that the outlet's sales draw from already, other than the one being edited. */
export function outletTakenBy(
  outletId: string | null,
  locations: readonly StockLocation[],
  ownId?: string,
): StockLocation | null {
  if (!outletId) return null;
  return (
    locations.find(
      (location) => location.isActive && location.outletId === outletId && location.id !== ownId,
    ) ?? null
  );
}

type Places = [locations: readonly StockLocation[], outlets: readonly Pick<Outlet, 'id' | 'name'>[]];

/** All of a new location, or what changes of the edited one. */
export function buildLocation(
  form: LocationForm,
  edited: null,
  ...places: Places
): BuildResult<StockLocationInput>;
export function buildLocation(
  form: LocationForm,
  edited: StockLocation,
  ...places: Places
): BuildResult<StockLocationChanges>;
export function buildLocation(
  form: LocationForm,
  edited: StockLocation | null,
  ...[locations, outlets]: Places
): BuildResult<StockLocationInput | StockLocationChanges> {
  const name = form.name.trim();
  const { type, outletId } = form;
  if (name.length < 2 || name.length > 100) return refused('The name is 2-100 characters.', 'name');
  if (outletId && !isUuid(outletId)) return refused('Choose an outlet from the list.');
  if (!LOCATION_TYPES.some(({ value }) => value === type)) return refused('Choose a type.');

  const taken = outletTakenBy(outletId, locations, edited?.id);
  if (taken && outletId !== edited?.outletId) {
    const outlet = outlets.find(({ id }) => id === outletId)?.name ?? 'This outlet';
    return refused(`${outlet} already draws stock from ${taken.name}. Unlink it there first.`);
  }

  if (edited) {
    const changes: StockLocationChanges = {
      ...(name !== edited.name && { name }),
      ...(type !== edited.type && { type }),
      ...((outletId || null) !== (edited.outletId || null) && { outletId: outletId || null }),
    };
    if (Object.keys(changes).length === 0) return refused(NOTHING_CHANGED);
    return { ok: true, value: changes };
  }

  const code = form.code.trim().toUpperCase();
  if (!LOCATION_CODE.test(code)) return refused('The code is 2-20 capital letters, digits, - or _.', 'code');
  if (locations.some((location) => location.code.toUpperCase() === code)) {
    return refused(`Code ${code} is already used.`, 'code');
  }
  return { ok: true, value: { name, code, type, outletId: outletId || null } };
}

/** How many items it holds, or has sold more of than it held. */
export function stockAtLocation(items: readonly Pick<StockItem, 'balances'>[], locationId: string): number {
  return items.filter(({ balances }) =>
    balances.some(
      (balance) => balance.locationId === locationId && Math.abs(amountOf(balance.quantity)) > STOCK_EPSILON,
    ),
  ).length;
}

/** Why a location can't be switched off. Without a list of items its stock isn't known, and blocks nothing. */
export function deactivateBlock(
  location: Pick<StockLocation, 'id' | 'isDefault'>,
  items: readonly Pick<StockItem, 'balances'>[] | null | undefined,
): string | null {
  if (location.isDefault) return 'The main store can’t be switched off.';
  const held = stockAtLocation(items ?? [], location.id);
  return held > 0 ? `${held} item(s) still have stock here. Transfer or write them off first.` : null;
}
