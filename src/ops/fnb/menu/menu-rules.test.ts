import type { MenuItem } from '@/core/domain/operations/food';
import { mergeEdits } from '@/core/form/merge-edits';
import type { Outlet } from '../../core/records/menu';
import {
  buildMenuItem,
  isUploadedPhoto,
  itemForm,
  pairingGroups,
  photoUpload,
  stationChoices,
  type MenuItemForm,
} from './dish-rules';
import { newGroup, type OptionGroupRow } from './option-group-rules';
import { buildOutlet, categoryIssue, outletForm, type OutletForm } from './outlet-rules';

const outcome = <Value>(result: { ok: true; value: Value } | { ok: false; error: string }) =>
  result.ok ? result.value : result.error;

test('a new outlet needs only a name', () => {
  expect(outcome(buildOutlet({ ...outletForm(), name: ' Rooftop ' }))).toEqual({
    name: 'Rooftop',
    type: 'restaurant',
    isActive: true,
    taxPercent: 5,
    serviceChargePercent: 0,
    deliversToRooms: false,
    acceptsGuestOrders: false,
    defaultPrepMinutes: 20,
    openingTime: null,
    closingTime: null,
    stations: ['kitchen'],
  });
});

test('a stored outlet is filled in as people write it', () => {
  const outlet = {
    name: 'Bar',
    type: 'bar',
    taxPercent: '18.50',
    serviceChargePercent: '5.00',
    stations: [],
  };
  expect(outletForm(outlet as unknown as Outlet)).toMatchObject({
    isActive: true,
    taxPercent: '18.5',
    serviceChargePercent: '5',
    defaultPrepMinutes: '20',
    openingTime: '',
    stations: 'kitchen',
  });
});

const TIMES = 'Enter times as HH:MM, for example 07:30 or 23:00.';
const GST = 'GST must be between 0 and 40%.';

test.each<[Partial<OutletForm>, unknown]>([
  [{ name: 'B' }, 'The outlet name must be 2-100 characters.'],
  [{ type: 'truck' as never }, 'Choose an outlet type.'],
  [{ taxPercent: '40.01' }, GST],
  [{ taxPercent: '18.555' }, GST],
  [{ taxPercent: '.5' }, GST],
  [{ taxPercent: '' }, GST],
  [{ serviceChargePercent: '26' }, 'Service charge must be between 0 and 25%.'],
  [{ defaultPrepMinutes: '0' }, 'Default prep time must be 1-240 minutes.'],
  [{ openingTime: '7:30', closingTime: '23:00' }, TIMES],
  [{ openingTime: '07:30', closingTime: '24:00' }, TIMES],
  [{ openingTime: '07:30' }, 'Enter both opening and closing times, or leave both empty for all day.'],
  [
    { openingTime: '22:00', closingTime: ' 02:00' },
    expect.objectContaining({ openingTime: '22:00', closingTime: '02:00' }),
  ],
  [{ stations: 'Kitchen, Bar, kitchen,' }, expect.objectContaining({ stations: ['kitchen', 'bar'] })],
  [{ stations: ' ' }, expect.objectContaining({ stations: ['kitchen'] })],
  [{ stations: Array.from({ length: 11 }, (_, i) => `s${i}`).join() }, 'At most 10 kitchen stations.'],
  [{ stations: 'bar, B' }, 'Station "b" must be 2-40 letters, digits, spaces, _ or -.'],
])('an outlet with %j', (typed, expected) => {
  expect(outcome(buildOutlet({ ...outletForm(), name: 'Rooftop', ...typed }))).toEqual(expected);
});

const outlet = { stations: ['kitchen', 'bar'] };
const dish: MenuItem = {
  id: 'd1',
  name: 'Masala Dosa',
  price: '120.50',
  isVeg: true,
  isAvailable: false,
  taxPercent: '5.00',
  station: 'Bar',
  tags: ['Spicy', 'gluten free'],
  course: 'main',
  pairedItemIds: ['d2', 'gone'],
  modifierGroups: [
    {
      id: 'g1',
      name: 'Extras',
      minSelect: 0,
      maxSelect: 1,
      options: [{ id: 'x1', name: 'Ghee', price: '15.00' }],
    },
  ],
};
const menu = [{ id: 'd1' }, { id: 'd2' }];

test('a dish saved as it was filled in', () => {
  expect(outcome(buildMenuItem(itemForm(outlet, dish, 'mains', menu), outlet, menu, 'd1'))).toEqual({
    name: 'Masala Dosa',
    price: 120.5,
    description: null,
    categoryId: 'mains',
    isVeg: true,
    taxPercent: 5,
    prepMinutes: null,
    station: 'bar',
    imageUrl: null,
    tags: ['spicy', 'gluten free'],
    course: 'main',
    pairedItemIds: ['d2'],
    modifierGroups: [
      {
        id: 'g1',
        name: 'Extras',
        minSelect: 0,
        maxSelect: 1,
        options: [{ id: 'x1', name: 'Ghee', price: 15 }],
      },
    ],
  });
});

test('what was typed into the lists of a dish leaves a colleague’s changes in them', () => {
  const shown = itemForm(outlet, dish, null, menu);
  const [extras] = shown.groups;
  if (!extras) throw new Error('The dish has no options');
  const [ghee] = extras.options;
  const size = { ...newGroup(), name: 'Size', options: [{ name: 'Large', price: '40' }] };
  const typed = {
    ...shown,
    badges: [...shown.badges, 'new' as const],
    pairedItemIds: [],
    groups: [{ ...extras, options: [{ ...ghee, name: 'Pure ghee', price: '15' }] }, size],
  };
  const butter = { id: 'x2', name: 'Butter', price: '10' };
  const spice = { ...newGroup(), id: 'g2', name: 'Spice level' };
  const stored = {
    ...shown,
    badges: ['featured' as const],
    pairedItemIds: ['d2', 'd3'],
    groups: [
      { ...extras, maxSelect: '2', options: [{ id: 'x1', name: 'Ghee', price: '20' }, butter] },
      spice,
    ],
  };
  const merged = mergeEdits(shown, typed, stored) as MenuItemForm;
  expect(merged).toMatchObject({ badges: ['featured', 'new'], pairedItemIds: ['d3'] });
  const extrasNow = {
    ...extras,
    maxSelect: '2',
    options: [{ id: 'x1', name: 'Pure ghee', price: '20' }, butter],
  };
  expect(merged.groups).toEqual([extrasNow, spice, size]);

  // Sent again after a lost reply, it changes nothing more.
  const saved = {
    ...merged,
    groups: [extrasNow, spice, { ...size, id: 'g3', options: [{ id: 'x3', name: 'Large', price: '40' }] }],
  };
  expect(mergeEdits(shown, typed, saved)).toEqual(saved);
});

test('a dish whose station is gone can be moved to the only one left', () => {
  const left = { stations: ['kitchen'] };
  const form = itemForm(left, dish, null, menu);
  expect(outcome(buildMenuItem(form, left))).toBe('Station must be one of: kitchen.');
  expect(stationChoices(left, form.station)).toEqual(['kitchen']);
  expect(stationChoices(left, 'kitchen')).toEqual([]);
  expect(stationChoices(outlet, 'kitchen')).toEqual(['kitchen', 'bar']);
});

const group = (changed: Partial<OptionGroupRow> = {}): { groups: OptionGroupRow[] } => ({
  groups: [{ ...newGroup(), name: 'Size', options: [{ name: 'Large', price: '' }], ...changed }],
});
const ids = (count: number) => Array.from({ length: count }, (_, i) => `d${i}`);
const TAGS = 'Use at most 10 tags of up to 30 characters.';

test.each<[Partial<MenuItemForm>, unknown]>([
  [{ name: ' ' }, 'The item name must be 1-150 characters.'],
  [{ price: '' }, 'Enter a price like 250 or 249.50.'],
  [{ price: '1000000.01' }, 'Enter a price like 250 or 249.50.'],
  [{ price: '0' }, expect.objectContaining({ price: 0, taxPercent: null, prepMinutes: null })],
  [{ taxOverride: '41' }, 'The GST override must be between 0 and 40%, or empty for the outlet rate.'],
  [{ taxOverride: '0' }, expect.objectContaining({ taxPercent: 0 })],
  [{ prepMinutes: '0' }, 'Prep time must be 1-240 minutes, or empty for the outlet default.'],
  [{ description: 'x'.repeat(1001) }, 'Keep the description under 1000 characters.'],
  [{ imageUrl: 'http://a.b/c.jpg' }, 'The image link must start with https://'],
  [{ imageUrl: `https://${'x'.repeat(500)}` }, 'The image link is too long.'],
  [{ course: 'soup' as never }, 'Choose a course from the list.'],
  [{ pairedItemIds: ids(11) }, 'Pair a dish with at most 10 others.'],
  [{ pairedItemIds: ['own'] }, 'A dish cannot be paired with itself.'],
  [{ pairedItemIds: ['other'] }, 'Paired dishes must be on this outlet’s menu.'],
  [{ pairedItemIds: ['d1', 'd1'] }, expect.objectContaining({ pairedItemIds: ['d1'] })],
  [
    { badges: ['spicy'], tags: 'Spicy, gluten free, gluten free,New' },
    expect.objectContaining({ tags: ['spicy', 'gluten free'] }),
  ],
  [{ tags: ids(11).join() }, TAGS],
  [{ tags: 'x'.repeat(31) }, TAGS],
  [{ groups: Array.from({ length: 11 }, newGroup) }, 'At most 10 option groups per item.'],
  [group({ name: '' }), 'Every option group needs a name (up to 60 characters).'],
  [group({ options: [{ name: ' ', price: '0' }] }), '"Size" needs 1-30 options.'],
  [
    group({ options: [{ name: 'x'.repeat(61), price: '0' }] }),
    '"Size": option names can be up to 60 characters.',
  ],
  [group({ options: [{ name: 'L', price: '-1' }] }), '"Size": extra prices must be 0-100000.'],
  [group({ maxSelect: '2' }), '"Size": min must be ≤ max, and max ≤ the number of options (1).'],
  [
    group({ minSelect: '', maxSelect: '' }),
    expect.objectContaining({
      modifierGroups: [{ name: 'Size', minSelect: 0, maxSelect: 1, options: [{ name: 'Large', price: 0 }] }],
    }),
  ],
])('a dish with %j', (typed, expected) => {
  const form = { ...itemForm(outlet, null, null, []), name: 'Soup', price: '80', ...typed };
  const dishes = [...ids(12), 'own'].map((id) => ({ id }));
  expect(outcome(buildMenuItem(form, outlet, dishes, 'own'))).toEqual(expected);
});

test('what a dish can be paired with', () => {
  const dishes = [
    { id: 'own', course: 'main' as const },
    { id: 'tea', course: 'drink' as const },
    { id: 'rice' },
    { id: 'curry', course: 'main' as const },
  ];
  const groups = pairingGroups(dishes, 'own');
  expect(groups.map(({ title, dishes: [first] }) => [title, first?.id])).toEqual([
    ['Drinks', 'tea'],
    ['Mains', 'curry'],
    ['No course set', 'rice'],
  ]);
});

test('category names and photos', () => {
  expect([' ', 'x'.repeat(101), 'Mains'].map(categoryIssue)).toEqual([
    'Enter a category name.',
    'Keep the category name under 100 characters.',
    null,
  ]);
  const id = '0'.repeat(36);
  expect([`/uploads/menu/${id}/${id}.JPG`, `/uploads/menu/${id}/../x.jpg`].map(isUploadedPhoto)).toEqual([
    true,
    false,
  ]);
  expect(outcome(photoUpload({ uri: 'file:///a.jpeg' }))).toMatchObject({ name: 'dish.jpg' });
  expect(outcome(photoUpload({ uri: 'a.png', fileSize: 15728641 }))).toBe('The photo is larger than 15 MB.');
});
