import { amountOf } from '@/core/domain/amount';
import type { MenuItem } from '@/core/domain/operations/food';
import { label, money } from '@/core/format/display';
import { isFound } from '@/core/format/words';
import type { MenuCategory, Outlet, OutletMenu } from '../../core/records/menu';

/** All dishes of an outlet, in the menu's order. */
export function dishesOf({
  categories,
  uncategorized,
}: Pick<OutletMenu, 'categories' | 'uncategorized'>): MenuItem[] {
  return [...categories.flatMap(({ items }) => items), ...uncategorized];
}

type MenuLine =
  | { kind: 'head'; key: string; title: string; category: MenuCategory | null; isEmpty: boolean }
  | { kind: 'dish'; key: string; dish: MenuItem; isFirst: boolean; isLast: boolean }
  | { kind: 'end'; key: string; categoryId: string | null };

/** The menu as one list: each section's head, its dishes and its end. A search leaves only the dishes it names. */
export function menuLines(menu: OutletMenu, wanted: string): MenuLine[] {
  const sections = [
    ...menu.categories.map((category) => ({ category, items: category.items })),
    ...(menu.uncategorized.length > 0 ? [{ category: null, items: menu.uncategorized }] : []),
  ];
  return sections.flatMap(({ category, items }): MenuLine[] => {
    const shown = items.filter(({ name }) => isFound(wanted, [name]));
    if (wanted && shown.length === 0) return [];
    const id = category?.id ?? 'uncategorized';
    const name = category ? `${category.name}${category.isActive ? '' : ' (hidden)'}` : 'Uncategorized';
    return [
      {
        kind: 'head',
        key: `head ${id}`,
        title: `${name} · ${shown.length}`,
        category,
        isEmpty: shown.length === 0,
      },
      ...shown.map((dish, position) => ({
        kind: 'dish' as const,
        key: dish.id,
        dish,
        isFirst: position === 0,
        isLast: position === shown.length - 1,
      })),
      { kind: 'end', key: `end ${id}`, categoryId: category?.id ?? null },
    ];
  });
}

export function dishFacts({ price, station, prepMinutes, modifierGroups, taxPercent }: MenuItem): string {
  return [
    money(price),
    station,
    prepMinutes && `${prepMinutes} min`,
    modifierGroups.length > 0 && `${modifierGroups.length} option group(s)`,
    taxPercent != null && `GST ${amountOf(taxPercent)}%`,
  ]
    .filter(Boolean)
    .join(' · ');
}

export function outletFacts(outlet: Outlet): string {
  const { type, taxPercent, serviceChargePercent, openingTime, closingTime } = outlet;
  const hours = openingTime && closingTime ? `${openingTime}–${closingTime}` : 'open all day';
  return `${label(type)} · GST ${amountOf(taxPercent)}% · service ${amountOf(serviceChargePercent)}% · ${hours}`;
}
