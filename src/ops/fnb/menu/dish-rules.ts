import type { PickedAsset } from '@/core/device/photo-library';
import { amountOf } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import type { MenuBadge, MenuCourse, MenuItem } from '@/core/domain/operations/food';
import { wholeNumber } from '@/core/format/number-text';
import { checkPickedImage, type PickedImage } from '@/core/photos/photo-rules';
import type { MenuItemInput, Outlet } from '../../core/records/menu';
import { parseAmount } from '../money/settlement-rules';
import { buildGroups, type OptionGroupRow } from './option-group-rules';
import { outletStations } from './outlet-rules';

export const MENU_COURSES: readonly { value: MenuCourse; label: string }[] = [
  { value: 'starter', label: 'Starter' },
  { value: 'main', label: 'Main' },
  { value: 'side', label: 'Side' },
  { value: 'drink', label: 'Drink' },
  { value: 'dessert', label: 'Dessert' },
  { value: 'combo', label: 'Combo' },
];

export const MENU_BADGES: readonly { tag: MenuBadge; label: string }[] = [
  { tag: 'bestseller', label: 'Bestseller' },
  { tag: 'chefs_special', label: "Chef's special" },
  { tag: 'spicy', label: 'Spicy' },
  { tag: 'featured', label: 'Featured' },
  { tag: 'new', label: 'New' },
];

export const MENU_PHOTO_TYPES: readonly string[] = [
  'image/jpeg',
  'image/png',
  'image/webp',
  'image/gif',
  'image/avif',
];
export const MENU_PHOTO_MAX_BYTES = 15 * 1024 * 1024;
export const MAX_PAIRED_ITEMS = 10;

const UPLOADED_PHOTO = /^\/uploads\/menu\/[0-9a-f-]{36}\/[0-9a-f-]{36}\.(jpg|png|webp|gif|avif)$/i;

export interface MenuItemForm {
  name: string;
  description: string;
  price: string;
  /** Empty for a dish without a category. */
  categoryId: string;
  isVeg: boolean;
  /** Empty for the outlet's rate. */
  taxOverride: string;
  /** Empty for the outlet's time. */
  prepMinutes: string;
  station: string;
  imageUrl: string;
  /** Free ones, joined by commas. */
  tags: string;
  badges: MenuBadge[];
  course: MenuCourse | '';
  pairedItemIds: string[];
  groups: OptionGroupRow[];
}

const badgeOf = (text: string): MenuBadge | undefined =>
  MENU_BADGES.find(({ tag }) => tag === text.trim().toLowerCase())?.tag;

export function isBadge(text: string): boolean {
  return badgeOf(text) !== undefined;
}

export function isUploadedPhoto(text: string | null | undefined): boolean {
  return UPLOADED_PHOTO.test((text ?? '').trim());
}

/** The stations to choose from, or none when there is no choice to make. */
export function stationChoices(outlet: Pick<Outlet, 'stations'>, station: string): string[] {
  const stations = outletStations(outlet);
  // A dish of a station that the outlet has given up must move to the one that is left.
  return stations.length > 1 || !stations.includes(station.trim().toLowerCase()) ? stations : [];
}

/** `dishes` is the outlet's whole menu; dishes that have left it are no longer paired. */
export function itemForm(
  outlet: Pick<Outlet, 'stations'>,
  item: MenuItem | null | undefined,
  categoryId: string | null | undefined,
  dishes: readonly Pick<MenuItem, 'id'>[],
): MenuItemForm {
  const tags = item?.tags ?? [];
  return {
    name: item?.name ?? '',
    description: item?.description ?? '',
    price: item ? String(amountOf(item.price)) : '',
    categoryId: item?.categoryId || categoryId || '',
    isVeg: item?.isVeg ?? true,
    taxOverride: item?.taxPercent == null ? '' : String(amountOf(item.taxPercent)),
    prepMinutes: item?.prepMinutes ? String(item.prepMinutes) : '',
    station: item?.station || (outletStations(outlet)[0] ?? ''),
    imageUrl: item?.imageUrl ?? '',
    tags: tags.filter((tag) => !isBadge(tag)).join(', '),
    badges: tags.flatMap((tag) => badgeOf(tag) ?? []),
    course: item?.course ?? '',
    pairedItemIds: (item?.pairedItemIds ?? []).filter((id) => dishes.some((dish) => dish.id === id)),
    groups: (item?.modifierGroups ?? []).map((group) => ({
      id: group.id,
      name: group.name,
      minSelect: String(group.minSelect),
      maxSelect: String(group.maxSelect),
      options: group.options.map(({ id, name, price }) => ({ id, name, price: String(amountOf(price)) })),
    })),
  };
}

function gatherTags({ badges, tags }: Pick<MenuItemForm, 'badges' | 'tags'>): string[] {
  const free = tags.split(',').map((tag) => tag.trim());
  return [...new Set([...badges.filter(isBadge), ...free.filter((tag) => tag && !isBadge(tag))])];
}

/** Whether a dish can have this as its picture. */
export function isImageLink(text: string): boolean {
  return isUploadedPhoto(text) || /^https:\/\/\S+$/i.test(text.trim());
}

function imageIssue(imageUrl: string): string | null {
  if (imageUrl && !isImageLink(imageUrl)) {
    return 'The image link must start with https://';
  }
  return imageUrl.length > 500 ? 'The image link is too long.' : null;
}

function pairingIssue(
  pairedIds: readonly string[],
  dishes: readonly Pick<MenuItem, 'id'>[] | null | undefined,
  ownId: string | null | undefined,
): string | null {
  if (pairedIds.length > MAX_PAIRED_ITEMS) return `Pair a dish with at most ${MAX_PAIRED_ITEMS} others.`;
  if (ownId && pairedIds.includes(ownId)) return 'A dish cannot be paired with itself.';
  const onMenu = !dishes || pairedIds.every((id) => dishes.some((dish) => dish.id === id));
  return onMenu ? null : 'Paired dishes must be on this outlet’s menu.';
}

/** `dishes` is the outlet's whole menu, when it is known; `ownId` the dish that is edited. */
export function buildMenuItem(
  form: MenuItemForm,
  outlet: Pick<Outlet, 'stations'>,
  dishes?: readonly Pick<MenuItem, 'id'>[] | null,
  ownId?: string | null,
): BuildResult<MenuItemInput> {
  const name = form.name.trim();
  if (!name || name.length > 150) return refused('The item name must be 1-150 characters.', 'name');
  const price = parseAmount(form.price, 1_000_000);
  if (price === null) return refused('Enter a price like 250 or 249.50.', 'price');
  const taxPercent = form.taxOverride.trim() ? parseAmount(form.taxOverride, 40) : null;
  if (form.taxOverride.trim() && taxPercent === null) {
    return refused(
      'The GST override must be between 0 and 40%, or empty for the outlet rate.',
      'taxOverride',
    );
  }
  const prepMinutes = form.prepMinutes.trim() ? wholeNumber(form.prepMinutes, 1, 240) : null;
  if (form.prepMinutes.trim() && prepMinutes === null) {
    return refused('Prep time must be 1-240 minutes, or empty for the outlet default.', 'prepMinutes');
  }
  const stations = outletStations(outlet);
  const station = form.station.trim().toLowerCase();
  if (!stations.includes(station)) return refused(`Station must be one of: ${stations.join(', ')}.`);
  const description = form.description.trim();
  if (description.length > 1000) return refused('Keep the description under 1000 characters.', 'description');
  const imageUrl = form.imageUrl.trim();
  const wrongImage = imageIssue(imageUrl);
  if (wrongImage) return refused(wrongImage, 'imageUrl');

  if (form.course && !MENU_COURSES.some(({ value }) => value === form.course)) {
    return refused('Choose a course from the list.');
  }
  const pairedItemIds = [...new Set(form.pairedItemIds)];
  const wrongPairing = pairingIssue(pairedItemIds, dishes, ownId);
  if (wrongPairing) return refused(wrongPairing);
  const tags = gatherTags(form);
  if (tags.length > 10 || tags.some((tag) => tag.length > 30)) {
    return refused('Use at most 10 tags of up to 30 characters.', 'tags');
  }
  const groups = buildGroups(form.groups);
  if (!groups.ok) return groups;

  return {
    ok: true,
    value: {
      name,
      price,
      description: description || null,
      categoryId: form.categoryId || null,
      isVeg: form.isVeg,
      taxPercent,
      prepMinutes,
      station,
      imageUrl: imageUrl || null,
      tags,
      course: form.course || null,
      pairedItemIds,
      modifierGroups: groups.value,
    },
  };
}

const PAIRING_TITLES: readonly [MenuCourse | '', string][] = [
  ['drink', 'Drinks'],
  ['starter', 'Starters'],
  ['side', 'Sides'],
  ['dessert', 'Desserts'],
  ['combo', 'Combos'],
  ['main', 'Mains'],
  ['', 'No course set'],
];

/** With one more dish or one less; a full list takes no more. */
export function togglePaired(pairedIds: string[], id: string): string[] {
  if (pairedIds.includes(id)) return pairedIds.filter((paired) => paired !== id);
  return pairedIds.length < MAX_PAIRED_ITEMS ? [...pairedIds, id] : pairedIds;
}

/** What a dish can be paired with, what guests add most first. */
export function pairingGroups<Dish extends Pick<MenuItem, 'id' | 'course'>>(
  dishes: readonly Dish[],
  ownId?: string | null,
): { title: string; dishes: Dish[] }[] {
  return PAIRING_TITLES.map(([course, title]) => ({
    title,
    dishes: dishes.filter((dish) => dish.id !== ownId && (dish.course ?? '') === course),
  })).filter((group) => group.dishes.length > 0);
}

/** For dish photos and an outlet's payment QR alike. */
export function photoUpload(photo: PickedAsset): BuildResult<PickedImage> {
  return checkPickedImage(photo, {
    types: MENU_PHOTO_TYPES,
    maxBytes: MENU_PHOTO_MAX_BYTES,
    typeError: 'Use a JPEG, PNG, WebP, GIF or AVIF photo.',
    sizeError: 'The photo is larger than 15 MB.',
    baseName: 'dish',
  });
}
