import { amountOf } from '@/core/domain/amount';
import type { RoomCategoryDraft } from '@/core/domain/hotels/hotel';

/** What a property without categories of its own starts with. */
export const DEFAULT_ROOM_CATEGORIES: readonly Readonly<RoomCategoryDraft>[] = [
  {
    name: 'Deluxe Room',
    code: 'DLX',
    totalRooms: 10,
    basePrice: 120,
    currency: 'INR',
    description: 'Spacious premium room with king bed and executive amenities.',
    baseOccupancy: 2,
    maxAdults: 2,
    maxChildren: 1,
    maxOccupancy: 3,
    defaultBedType: 'King Bed',
    extraBedAllowed: true,
  },
  {
    name: 'Executive Suite',
    code: 'SUI',
    totalRooms: 5,
    basePrice: 220,
    currency: 'INR',
    description: 'Luxury suite featuring dedicated living lounge and panoramic views.',
    baseOccupancy: 2,
    maxAdults: 3,
    maxChildren: 1,
    maxOccupancy: 4,
    defaultBedType: 'King Bed',
    extraBedAllowed: true,
  },
];

/** The category that "+ Add Room" appends to the others. The form shows no currency, so it is theirs. */
export function newRoomCategory(others: readonly RoomCategoryDraft[]): RoomCategoryDraft {
  const number = others.length + 1;
  return {
    name: `Room Type ${number}`,
    code: `RM${number}`,
    currency: others.at(-1)?.currency,
    totalRooms: 5,
    basePrice: 100,
    baseOccupancy: 2,
    maxAdults: 2,
    maxChildren: 1,
    maxOccupancy: 3,
    defaultBedType: 'King Bed',
  };
}

/** An example's description is not shown in the form, so it must not stay with a room of the hotel's own. */
export const changedCategory = (
  category: RoomCategoryDraft,
  change: Partial<RoomCategoryDraft>,
): RoomCategoryDraft => ({
  ...category,
  ...(DEFAULT_ROOM_CATEGORIES.includes(category) && { description: undefined }),
  ...change,
});

export const categoryTitle = ({ name, code }: RoomCategoryDraft, position: number) =>
  `${name || `Room #${position + 1}`} (${code || 'STD'})`;

/** What a field of the category at a position is known by in the form. */
export const categoryField = (position: number, name: 'name' | 'totalRooms' | 'basePrice') =>
  `category ${position} ${name}`;

/** Why the categories can't be saved as they are. */
export function categoryIssue(
  categories: readonly RoomCategoryDraft[],
): { message: string; field?: string } | null {
  if (categories.length === 0) return { message: 'At least one room category is required.' };
  for (const [position, { name, totalRooms, basePrice }] of categories.entries()) {
    if (!name.trim()) {
      return { message: 'All room categories must have a name.', field: categoryField(position, 'name') };
    }
    if (amountOf(totalRooms) < 1) {
      return {
        message: `Room category "${name}" must have at least 1 room.`,
        field: categoryField(position, 'totalRooms'),
      };
    }
    if (amountOf(basePrice) < 0) {
      return {
        message: `Room category "${name}" base price cannot be negative.`,
        field: categoryField(position, 'basePrice'),
      };
    }
  }
  return null;
}

export function draftCurrency({ currency }: { currency?: unknown }): string {
  const code = typeof currency === 'string' ? currency.trim().toUpperCase() : '';
  return code.length === 3 ? code : 'INR';
}

/** Everything goes back as it is held, fields unknown to the form included, but always with a currency. */
export const categoriesToSend = (categories: readonly RoomCategoryDraft[]): RoomCategoryDraft[] =>
  categories.map((category) => ({ ...category, currency: draftCurrency(category) }));
