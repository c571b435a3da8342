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

/** The category that "+ Add Room" appends to so many. */
export function newRoomCategory(count: number): RoomCategoryDraft {
  return {
    name: `Room Type ${count + 1}`,
    code: `RM${count + 1}`,
    totalRooms: 5,
    basePrice: 100,
    baseOccupancy: 2,
    maxAdults: 2,
    maxChildren: 1,
    maxOccupancy: 3,
    defaultBedType: 'King Bed',
  };
}

export const categoryTitle = ({ name, code }: RoomCategoryDraft, position: number) =>
  `${name || `Room #${position + 1}`} (${code || 'STD'})`;

/** Why the categories can't be saved as they are. */
export function categoryIssue(categories: readonly RoomCategoryDraft[]): string | null {
  if (categories.length === 0) return 'At least one room category is required.';
  for (const { name, totalRooms, basePrice } of categories) {
    // A category from the server may have come without a name.
    if (!(name ?? '').trim()) return 'All room categories must have a name.';
    if (amountOf(totalRooms) < 1) return `Room category "${name}" must have at least 1 room.`;
    if (amountOf(basePrice) < 0) return `Room category "${name}" base price cannot be negative.`;
  }
  return null;
}

/** Everything goes back as it is held, fields unknown to the form included, but always with a currency. */
export function categoriesToSend(categories: readonly RoomCategoryDraft[]): RoomCategoryDraft[] {
  return categories.map((category) => {
    const currency: unknown = category.currency;
    const code = typeof currency === 'string' ? currency.trim().toUpperCase() : '';
    return { ...category, currency: code.length === 3 ? code : 'INR' };
  });
}
