import type { Question } from '@/core/device/ask';
import type { TaxInfo } from '@/core/domain/bookings/booking';
import type { Hotel, HotelPolicy, RoomCategoryDraft } from '@/core/domain/hotels/hotel';
import type { PropertyPayload } from '@/core/domain/hotels/hotels-service';
import type { User } from '@/core/domain/user';
import { formatCurrency } from '@/core/format/currency';
import { personName } from '@/core/format/words';
import {
  categoriesToSend,
  categoryIssue,
  DEFAULT_ROOM_CATEGORIES,
  draftCurrency,
} from './room-category-rules';
import { taxInfoOf } from './tax-info-rules';

export type PropertyTab =
  'basic' | 'location' | 'amenities' | 'rooms' | 'policies' | 'tax' | 'media' | 'admin';

export const PROPERTY_TABS: readonly { value: PropertyTab; label: string; icon: string }[] = [
  { value: 'basic', label: 'Basic', icon: '🏨' },
  { value: 'location', label: 'Location', icon: '📍' },
  { value: 'amenities', label: 'Amenities', icon: '✨' },
  { value: 'rooms', label: 'Rooms', icon: '🛏️' },
  { value: 'policies', label: 'Policies', icon: '📜' },
  { value: 'tax', label: 'Tax & GST', icon: '💼' },
  { value: 'media', label: 'Photos', icon: '📸' },
  { value: 'admin', label: 'Admin', icon: '⚙️' },
];

export const PROPERTY_AMENITIES = [
  'Free WiFi',
  'Swimming Pool',
  'Gym/Fitness Center',
  'Spa',
  'Restaurant',
  'Bar/Lounge',
  'Room Service',
  'Parking',
  'Airport Shuttle',
  'Business Center',
  'Conference Rooms',
  'Laundry Service',
  'Air Conditioning',
  '24-Hour Front Desk',
  'Concierge Service',
  'Pet Friendly',
  'Wheelchair Accessible',
];

export const PROPERTY_POLICIES = [
  {
    type: 'cancellation',
    label: 'Cancellation Policy',
    usual: 'Free cancellation up to 24 hours before check-in.',
  },
  { type: 'pets', label: 'Pet Policy', usual: 'Pets not allowed.' },
  { type: 'smoking', label: 'Smoking Policy', usual: 'Non-smoking property.' },
  { type: 'children', label: 'Children Policy', usual: 'Children of all ages are welcome.' },
  { type: 'extra_bed', label: 'Extra Bed Policy', usual: 'Extra beds available on request.' },
  { type: 'payment', label: 'Accepted Payment Methods', usual: 'Visa, Mastercard, Bank Transfer.' },
];

export interface PropertyEntries {
  name: string;
  starRating: number;
  phoneNumber: string;
  email: string;
  website: string;
  checkInTime: string;
  checkOutTime: string;
  description: string;
  addressLine1: string;
  addressLine2: string;
  city: string;
  state: string;
  country: string;
  postalCode: string;
  amenities: string[];
  /** One for each of `PROPERTY_POLICIES`, in their order. */
  policies: HotelPolicy[];
  payAtHotelEnabled: boolean;
  partialDepositEnabled: boolean;
  advancePaymentPercent: number;
  customRoomCategories: RoomCategoryDraft[];
  taxInfo: Required<TaxInfo>;
  commissionRate: number;
  ownerId: string | null;
  paymentPolicyLockedByAdmin: boolean;
}

const policyOf = (hotel: Hotel | undefined, type: string) =>
  hotel?.policies.find((policy) => policy.type === type);

const USUAL_DEPOSIT = 25;

/** What the form starts with: the hotel's values, or those of a new one. */
export function propertyEntries(hotel?: Hotel): PropertyEntries {
  const stored = hotel?.customRoomCategories;
  return {
    name: hotel?.name ?? '',
    starRating: hotel?.starRating || 4,
    phoneNumber: hotel?.phoneNumber || hotel?.phone || '',
    email: hotel?.email || hotel?.contactEmail || '',
    website: hotel?.website ?? '',
    checkInTime: hotel?.checkInTime || '14:00',
    checkOutTime: hotel?.checkOutTime || '12:00',
    description: hotel?.description ?? '',
    addressLine1: hotel?.addressLine1 ?? '',
    addressLine2: hotel?.addressLine2 ?? '',
    city: hotel?.city ?? '',
    state: hotel?.state ?? '',
    country: hotel?.country ?? '',
    postalCode: hotel?.postalCode ?? '',
    amenities: hotel?.amenities ?? [],
    policies: PROPERTY_POLICIES.map(({ type, usual }) => ({
      type,
      // An emptied policy stays empty: the hotel must not promise what nobody wrote.
      description: policyOf(hotel, type)?.description ?? usual,
    })),
    payAtHotelEnabled: hotel?.payAtHotelEnabled ?? true,
    partialDepositEnabled: hotel?.partialDepositEnabled ?? true,
    advancePaymentPercent: hotel?.advancePaymentPercent ?? USUAL_DEPOSIT,
    customRoomCategories: [...(stored?.length ? stored : DEFAULT_ROOM_CATEGORIES)],
    taxInfo: taxInfoOf(hotel),
    commissionRate: hotel?.commissionRate ?? 10,
    ownerId: hotel?.ownerId || null,
    paymentPolicyLockedByAdmin: hotel?.paymentPolicyLockedByAdmin ?? false,
  };
}

/** A hotel that has none of its own shows examples, which are nothing that it has to sell. */
export const showsExampleRooms = (hotel: Hotel | undefined, { customRoomCategories }: PropertyEntries) =>
  !!hotel &&
  customRoomCategories.length === DEFAULT_ROOM_CATEGORIES.length &&
  customRoomCategories.every((category, position) => category === DEFAULT_ROOM_CATEGORIES[position]);

/** Those that nobody has changed. */
export const exampleRooms = ({ customRoomCategories }: PropertyEntries) =>
  customRoomCategories.filter((category) => DEFAULT_ROOM_CATEGORIES.includes(category));

/** For a new hotel, which would sell them. */
export function exampleRoomsQuestion(entries: PropertyEntries): Question {
  const rooms = exampleRooms(entries).map(
    (category) => `${category.name}: ${formatCurrency(category.basePrice, draftCurrency(category))} a night`,
  );
  return {
    title: 'Are these your rooms?',
    message: `The Rooms tab still holds examples:\n\n${rooms.join('\n')}`,
    confirmLabel: 'Create Property',
    cancelLabel: 'Change rooms',
  };
}

/** A deposit of 0 % is none: switched on, it starts with a usual one. */
export const withDeposit = (isOn: boolean, { advancePaymentPercent }: PropertyEntries) => ({
  partialDepositEnabled: isOn,
  advancePaymentPercent: isOn && !advancePaymentPercent ? USUAL_DEPOSIT : advancePaymentPercent,
});

export function toggleAmenity(amenities: readonly string[], name: string): string[] {
  return amenities.includes(name) ? amenities.filter((held) => held !== name) : [...amenities, name];
}

export interface PropertyIssue {
  message: string;
  /** Where it can be mended. */
  tab: PropertyTab;
  field?: string;
}

/** The first thing that keeps the property from being saved. */
export function validate(entries: PropertyEntries): PropertyIssue | null {
  const isShort = (text: string, least: number) => text.trim().length < least;
  if (isShort(entries.name, 3)) {
    return {
      tab: 'basic',
      field: 'name',
      message: 'Property name is required and must be at least 3 characters.',
    };
  }
  if (isShort(entries.addressLine1, 5)) {
    return {
      tab: 'location',
      field: 'addressLine1',
      message: 'Address Line 1 is required and must be at least 5 characters.',
    };
  }
  for (const [field, label] of PLACE_PARTS) {
    if (isShort(entries[field], 2)) return { tab: 'location', field, message: `${label} is required.` };
  }
  const issue = categoryIssue(entries.customRoomCategories);
  return issue && { tab: 'rooms', ...issue };
}

const PLACE_PARTS = [
  ['city', 'City'],
  ['state', 'State / Province'],
  ['country', 'Country'],
] as const;

interface PayloadContext {
  isAdmin: boolean;
  /** The hotel that is edited. */
  hotel?: Hotel;
}

/** What is left out because it is empty is absent from the request. */
export function propertyPayload(
  entries: PropertyEntries,
  { isAdmin, hotel }: PayloadContext,
): PropertyPayload {
  const typed = (text: string) => text.trim() || undefined;
  return {
    name: entries.name.trim(),
    description: typed(entries.description),
    starRating: entries.starRating,
    phoneNumber: typed(entries.phoneNumber),
    email: typed(entries.email)?.toLowerCase(),
    website: typed(entries.website),
    checkInTime: typed(entries.checkInTime) ?? '14:00',
    checkOutTime: typed(entries.checkOutTime) ?? '12:00',
    addressLine1: entries.addressLine1.trim(),
    addressLine2: typed(entries.addressLine2),
    city: entries.city.trim(),
    state: entries.state.trim(),
    country: entries.country.trim(),
    postalCode: typed(entries.postalCode),
    amenities: entries.amenities,
    policies: [...entries.policies, ...otherPolicies(hotel)],
    customRoomCategories: showsExampleRooms(hotel, entries)
      ? undefined
      : categoriesToSend(entries.customRoomCategories),
    taxInfo: entries.taxInfo,
    payAtHotelEnabled: entries.payAtHotelEnabled,
    partialDepositEnabled: entries.partialDepositEnabled,
    advancePaymentPercent: entries.advancePaymentPercent,
    ...(isAdmin && {
      commissionRate: entries.commissionRate,
      ownerId: entries.ownerId ?? undefined,
      paymentPolicyLockedByAdmin: entries.paymentPolicyLockedByAdmin,
    }),
    ...untypedSettings(entries, hotel),
  };
}

/** What belongs together is sent together. */
const PLATFORM_SETTINGS = [
  ['payAtHotelEnabled', 'partialDepositEnabled', 'advancePaymentPercent'],
  ['commissionRate'],
] as const;

/** Left out, as the hotel leaves them to the platform: a new phone number must not give it a commission of its own. */
function untypedSettings(entries: PropertyEntries, hotel?: Hotel): Partial<PropertyPayload> {
  if (!hotel) return {};
  const shown = propertyEntries(hotel);
  const untyped = PLATFORM_SETTINGS.filter((names) => names.every((name) => entries[name] === shown[name]));
  return Object.fromEntries(
    untyped
      .flat()
      .filter((name) => hotel[name] == null)
      .map((name) => [name, undefined]),
  );
}

/** The hotel's policies that the form doesn't show. Without them in the request they would be lost. */
function otherPolicies(hotel?: Hotel): HotelPolicy[] {
  const shown = PROPERTY_POLICIES.map(({ type }) => policyOf(hotel, type));
  return (hotel?.policies ?? []).filter((policy) => !shown.includes(policy));
}

const REMOVABLE = {
  description: 'Property Description',
  phoneNumber: 'Phone Number',
  email: 'Email Address',
  website: 'Website URL',
  addressLine2: 'Address Line 2',
  postalCode: 'Postal / ZIP Code',
  ownerId: 'Hotelier Owner',
} as const;

/** What was emptied and is there all the same: a platform may keep what a request leaves out. */
export function keptDespiteRemoval(edited: Partial<PropertyEntries>, saved: Hotel): string[] {
  const now = propertyEntries(saved);
  return (Object.keys(REMOVABLE) as (keyof typeof REMOVABLE)[])
    .filter((name) => name in edited && !edited[name]?.trim() && now[name])
    .map((name) => REMOVABLE[name]);
}

export const ownerLabel = (owner: User) => `${personName(owner)} (${owner.companyName || owner.email})`;
