import type { Fulfilment, MenuBadge, MenuCourse, MenuItem } from '@/core/domain/operations/food';
import type { Tone } from '@/core/ui/tones';
import { menuSections, type GuestCart, type MenuSection } from '../../guest-cart-rules';
import type { QrMenu, QrRecommendations } from '../order-records';

export const FULFILMENT_LABEL: Record<Fulfilment, string> = {
  dine_in: 'Dine-in',
  hotel_delivery: 'Deliver to my room',
};

export const BADGE_LABEL: Record<MenuBadge, string> = {
  bestseller: 'Bestseller',
  chefs_special: "Chef's Special",
  spicy: 'Spicy',
  featured: 'Featured',
  new: 'New',
};

export const COURSE_LABEL: Record<MenuCourse, string> = {
  starter: 'Starters',
  main: 'Mains',
  side: 'Sides',
  drink: 'Drinks',
  dessert: 'Desserts',
  combo: 'Combos',
};

type MaybeMenu = QrMenu | null | undefined;

export function qrMenuSections(menu: MaybeMenu): MenuSection[] {
  return menuSections(menu);
}

export function allQrItems(menu: MaybeMenu): MenuItem[] {
  return qrMenuSections(menu).flatMap((section) => section.items);
}

export function featuredItems(menu: MaybeMenu): MenuItem[] {
  const items = new Map(allQrItems(menu).map((item) => [item.id, item]));
  return menu ? menu.featured.flatMap((id) => items.get(id) ?? []) : [];
}

/** Every word has to occur in the dish's name, its description or the section's name. */
export function filterQrMenu(
  sections: readonly MenuSection[],
  query: string,
  vegOnly: boolean,
): MenuSection[] {
  const words = query.toLowerCase().split(/\s+/).filter(Boolean);
  return sections
    .map((section) => ({
      ...section,
      items: section.items.filter((item) => {
        const text = `${item.name} ${item.description ?? ''} ${section.name}`.toLowerCase();
        return (!vegOnly || item.isVeg) && words.every((word) => text.includes(word));
      }),
    }))
    .filter((section) => section.items.length > 0);
}

/** How many dishes may come into sight soon. */
const SOON = 12;

/** The section in sight and, on both sides, as many as a quick movement of the finger could show. */
export function nearSections(sections: readonly MenuSection[], active: string | undefined): Set<string> {
  const here = Math.max(
    0,
    sections.findIndex(({ id }) => id === active),
  );
  const near = new Set(sections.slice(here, here + 1).map(({ id }) => id));
  const add = (way: readonly MenuSection[]) => {
    let dishes = 0;
    for (const { id, items } of way) {
      if (dishes >= SOON) return;
      near.add(id);
      dishes += items.length;
    }
  };
  add(sections.slice(here + 1));
  add(sections.slice(0, here).reverse());
  return near;
}

const BADGE_TONES: [MenuBadge, Tone][] = [
  ['bestseller', 'warning'],
  ['chefs_special', 'accent'],
  ['spicy', 'danger'],
  ['new', 'accent'],
];

export function dishLabels(dish: Pick<MenuItem, 'badges'>): { text: string; tone: Tone }[] {
  return BADGE_TONES.filter(([badge]) => dish.badges?.includes(badge)).map(([badge, tone]) => ({
    text: BADGE_LABEL[badge],
    tone,
  }));
}

export function cartQuantityOf(cart: GuestCart, dishId: string): number {
  return cart.filter((line) => line.item.id === dishId).reduce((sum, line) => sum + line.quantity, 0);
}

export interface QrSuggestion {
  item: MenuItem;
  /** The dish of the cart that it goes with. */
  sourceItemId: string | null;
  reason: string;
}

/** Dishes that go with the cart, then those that complete the meal; each once, and none that is in the cart. */
export function suggestionList(
  recommendations: QrRecommendations | null | undefined,
  cart: GuestCart,
  limit = 8,
): QrSuggestion[] {
  if (!recommendations) return [];
  const paired = recommendations.pairedWith.flatMap(({ sourceItemId, sourceName, items }) =>
    items.map((item) => ({ item, sourceItemId, reason: `Best paired with ${sourceName}` })),
  );
  const completing = recommendations.completeYourMeal.flatMap(({ course, items }) =>
    items.map((item) => ({
      item,
      sourceItemId: null,
      reason: ['Complete your meal', COURSE_LABEL[course]].filter(Boolean).join(' · '),
    })),
  );

  const offered = new Set(cart.map((line) => line.item.id));
  const isNew = ({ item }: QrSuggestion) => !offered.has(item.id) && offered.add(item.id);
  return [...paired, ...completing].filter(isNew).slice(0, limit);
}
