/*
 * Builds the outlets, menu categories and dishes that a platform starts with. The menus are
 * written as short constants that refer to dishes by name; sampleMenus walks the outlets, takes
 * the menu at the same position and turns each entry into a full record. Ids come from running
 * numbers, the lengths of the growing lists and a counter for option groups, so the order of
 * outlets, categories and dishes decides them. Inserting a dish in the middle moves the ids of
 * those after it, also in later outlets.
 */
import type { MenuBadge, ModifierGroup } from '../../src/core/domain/operations/food';
import { hotelDate } from '../dates';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import { dishPicture, type DishPicture } from './dish-pictures';
import type { CategoryRecord, DishRecord, OutletRecord } from './food-types';
import { SAMPLE_PAYMENT_QR } from './sample-pictures';

/**
 * The fields in more are spread last, so they replace the defaults above them; type has no default
 * and must be given.
 */
const outlet = (
  number: number,
  name: string,
  more: Partial<OutletRecord> & Pick<OutletRecord, 'type'>,
): OutletRecord => ({
  id: sampleId('outlet', number),
  hotelId: sampleId('hotel', 2),
  name,
  isActive: true,
  taxPercent: 5,
  serviceChargePercent: 0,
  deliversToRooms: false,
  acceptsGuestOrders: false,
  defaultPrepMinutes: 20,
  openingTime: null,
  closingTime: null,
  stations: ['kitchen'],
  upiId: null,
  upiPayeeName: null,
  paymentQrUrl: null,
  paymentDetailsUpdatedAt: null,
  ...more,
});

/** All at Rathore Haveli. */
function sampleOutlets({ startedAt }: World): OutletRecord[] {
  // The hotel's clock runs five and a half hours ahead of UTC, and the remainder wraps past
  // midnight: 20 UTC gives 25.5, so 1.5. Minutes are dropped, so the hour may lag by almost a full
  // one. That does no harm to the terrace below, as both changes of isDay lie well before its next
  // opening.
  const hour = (startedAt.getUTCHours() + 5.5) % 24;
  const isDay = hour >= 6 && hour < 17;
  // Forty days before the hotel's date at the start, at 86,400,000 milliseconds a day, so the
  // details look equally old whenever the platform starts.
  const changed = new Date(Date.parse(hotelDate(startedAt)) - 40 * 86_400_000).toISOString();
  return [
    outlet(1, 'Courtyard Restaurant', {
      type: 'restaurant',
      serviceChargePercent: 5,
      deliversToRooms: true,
      acceptsGuestOrders: true,
      stations: ['kitchen', 'bar'],
      upiId: 'rathorehaveli@okhdfcbank',
      upiPayeeName: 'Rathore Haveli',
      paymentQrUrl: SAMPLE_PAYMENT_QR,
      paymentDetailsUpdatedAt: changed,
    }),
    outlet(2, 'Room Service', { type: 'room_service', deliversToRooms: true, acceptsGuestOrders: true }),
    outlet(3, 'Peacock Bar', { type: 'bar', isActive: false, taxPercent: 18, stations: ['bar'] }),
    // Closed whenever a platform starts: by day it opens in the evening, at night for breakfast.
    outlet(4, 'Rooftop Terrace', {
      type: 'restaurant',
      deliversToRooms: true,
      acceptsGuestOrders: true,
      openingTime: isDay ? '19:00' : '07:00',
      closingTime: isDay ? '23:30' : '11:00',
      upiId: 'rathorehaveli@okhdfcbank',
      upiPayeeName: 'Rathore Haveli',
      paymentDetailsUpdatedAt: changed,
    }),
    // Its QR picture is lost, and there is no UPI ID to pay to instead.
    outlet(5, 'Tea Pavilion', {
      type: 'cafe',
      deliversToRooms: true,
      acceptsGuestOrders: true,
      defaultPrepMinutes: 10,
      paymentQrUrl: `/uploads/payment-qr/${sampleId('hotel', 2)}/${sampleId('payment qr', 5)}.png`,
      upiPayeeName: 'Rathore Haveli',
      paymentDetailsUpdatedAt: changed,
    }),
  ];
}

/**
 * A dish as it is written by hand. Fields left out get their defaults in sampleMenus; the three
 * omitted here hold ids or stricter types on the record, and are given as plain names instead.
 */
interface SampleDish extends Partial<Omit<DishRecord, 'modifierGroups' | 'tags' | 'pairedItemIds'>> {
  name: string;
  price: number;
  picture?: DishPicture;
  tags?: (MenuBadge | 'jain' | 'contains nuts' | 'gluten free')[];
  /**
   * Names of dishes in the same outlet. A name that its menu lacks is dropped without an error, so
   * a typing mistake shows only as a missing pairing.
   */
  goesWith?: string[];
  /**
   * The pair in pick is the least and the most that may be chosen: [1, 1] asks for exactly one,
   * [0, 2] allows none. Each choice maps its name to its price, with 0 for no extra.
   */
  options?: { name: string; pick: [number, number]; choices: Record<string, number> }[];
}

/**
 * Shared by several dishes, but each of them gets a group of its own with new ids. The cast is
 * needed because the bare array would be typed as number[], which does not fit the pair.
 */
const SPICE = {
  name: 'Spice level',
  pick: [1, 1] as [number, number],
  choices: { Mild: 0, Medium: 0, Hot: 0 },
};
/**
 * Spread into a dish to replace the default, which is vegetarian.
 */
const MEAT = { isVeg: false };

/**
 * Dishes sold in more than one outlet are constants such as this one. They become a separate
 * record, with its own id, for each menu that lists them.
 */
const DAL_BAATI: SampleDish = {
  name: 'Dal Baati Bites',
  price: 220,
  description: 'Wheat dumplings baked in the tandoor, with five-lentil dal and ghee.',
  tags: ['bestseller'],
  course: 'starter',
  picture: 'dumplings',
  goesWith: ['Masala Chai', 'Sweet Lassi'],
};
/**
 * On the room service menu, which has no Jeera Rice, only the Butter Naan remains as a pairing.
 */
const PANEER: SampleDish = {
  name: 'Paneer Butter Masala',
  price: 340,
  description: 'Cottage cheese in a mild gravy of tomato, butter and cashew.',
  tags: ['bestseller', 'contains nuts'],
  course: 'main',
  prepMinutes: 25,
  picture: 'paneer',
  goesWith: ['Butter Naan', 'Jeera Rice'],
  options: [SPICE, { name: 'Extras', pick: [0, 2], choices: { 'Extra paneer': 80, 'Extra butter': 20 } }],
};
const THALI: SampleDish = {
  name: 'Rajasthani Thali',
  price: 520,
  description: 'Gatte ki sabzi, ker sangri, dal, kadhi, rice, bajra roti and a sweet.',
  course: 'main',
  tags: ['chefs_special', 'featured'],
  picture: 'thali',
  goesWith: ['Sweet Lassi'],
};
/**
 * Sold out on both menus that list it, since the flag is part of the shared constant.
 */
const BIRYANI: SampleDish = {
  name: 'Mutton Biryani',
  price: 460,
  ...MEAT,
  description: 'Slow-cooked under a crust of dough, with raita.',
  course: 'main',
  isAvailable: false,
  picture: 'biryani',
};
const NAAN: SampleDish = { name: 'Butter Naan', price: 60, prepMinutes: 10, course: 'side', picture: 'naan' };
const RICE: SampleDish = { name: 'Jeera Rice', price: 150, prepMinutes: 15, course: 'side' };
const CHAI: SampleDish = {
  name: 'Masala Chai',
  price: 60,
  description: 'With ginger and cardamom.',
  course: 'drink',
  prepMinutes: 5,
  picture: 'chai',
};
/**
 * Made at the bar, which of the outlets selling it only the restaurant in the courtyard has. The
 * other menus spread it with the kitchen as its station.
 */
const LASSI: SampleDish = {
  name: 'Sweet Lassi',
  price: 120,
  course: 'drink',
  prepMinutes: 5,
  station: 'bar',
  picture: 'lassi',
};
const JAMUN: SampleDish = {
  name: 'Gulab Jamun',
  price: 140,
  description: 'Two, warm, in rose syrup.',
  course: 'dessert',
  prepMinutes: 5,
  picture: 'jamun',
};
const SOUP: SampleDish = {
  name: 'Roasted Tomato Soup',
  price: 190,
  description: 'With basil and garlic croutons.',
  course: 'starter',
  prepMinutes: 12,
  picture: 'soup',
};
const PASTA: SampleDish = {
  name: 'Penne Arrabbiata',
  price: 390,
  description: 'Tomato, garlic and red chilli.',
  course: 'main',
  tags: ['spicy'],
  picture: 'pasta',
  options: [{ name: 'Add', pick: [0, 2], choices: { 'Grilled chicken': 120, Parmesan: 60 } }],
};
/**
 * One bread must be picked, so sample orders for this dish name one.
 */
const SANDWICH: SampleDish = {
  name: 'Club Sandwich',
  price: 320,
  ...MEAT,
  description: 'Chicken, egg, lettuce and tomato on toast, with fries.',
  course: 'main',
  prepMinutes: 15,
  picture: 'sandwich',
  options: [{ name: 'Bread', pick: [1, 1], choices: { White: 0, Brown: 0, Multigrain: 20 } }],
};

/**
 * Category names with their dishes. The order of the keys is the order in which categories and
 * dishes are numbered.
 */
type Menu = Record<string, SampleDish[]>;

/**
 * Its 24 dishes take the dish numbers 1 to 24, so the room service menu begins at 25. Sample
 * orders find these dishes by name; renaming one here without changing them there makes building
 * the orders throw.
 */
const COURTYARD: Menu = {
  Starters: [
    DAL_BAATI,
    {
      name: 'Laal Maas Tikka',
      price: 380,
      ...MEAT,
      description: 'Lamb in Mathania chilli, from the charcoal grill.',
      tags: ['spicy'],
      course: 'starter',
      // The tandoor station was given up.
      station: 'tandoor',
      picture: 'tikka',
      options: [SPICE],
      goesWith: ['Butter Naan'],
    },
    SOUP,
    { name: 'Mirchi Vada', price: 160, course: 'starter', tags: ['spicy'], prepMinutes: 12 },
  ],
  'Main course': [
    PANEER,
    THALI,
    BIRYANI,
    {
      name: 'Ker Sangri',
      price: 310,
      description: 'Desert beans and berries, pickled with dried mango.',
      course: 'main',
      tags: ['chefs_special', 'jain'],
      goesWith: ['Butter Naan'],
    },
    {
      name: 'Dal Makhani',
      price: 290,
      description: 'Black lentils, simmered overnight.',
      course: 'main',
      picture: 'dal',
      goesWith: ['Butter Naan', 'Jeera Rice'],
    },
    {
      name: 'Jungli Murgh',
      price: 430,
      ...MEAT,
      description: 'Country chicken with ghee, salt and whole red chillies.',
      course: 'main',
      prepMinutes: 30,
      goesWith: ['Butter Naan'],
      options: [SPICE],
    },
  ],
  Continental: [
    PASTA,
    {
      name: 'Grilled Vegetable Pizza',
      price: 420,
      description: 'Ten inches, with peppers, olives and mozzarella.',
      course: 'main',
      tags: ['new'],
      picture: 'pizza',
    },
    SANDWICH,
    {
      name: 'Herb-crusted Fish',
      price: 560,
      ...MEAT,
      description: 'River sole with lemon butter and mashed potato.',
      course: 'main',
      prepMinutes: 25,
    },
  ],
  Desserts: [
    JAMUN,
    { name: 'Kesar Kulfi', price: 160, course: 'dessert', prepMinutes: 5, tags: ['featured'] },
    { name: 'Warm Chocolate Brownie', price: 220, course: 'dessert', tags: ['contains nuts'] },
  ],
  Drinks: [
    CHAI,
    LASSI,
    { name: 'Fresh Lime Soda', price: 110, course: 'drink', prepMinutes: 5, station: 'bar' },
    { name: 'Jaljeera', price: 90, course: 'drink', prepMinutes: 5, station: 'bar', tags: ['new'] },
  ],
  'Festive specials': [{ name: 'Ghevar', price: 180, course: 'dessert' }],
  '': [NAAN, RICE],
};

const ROOM_SERVICE: Menu = {
  Breakfast: [
    {
      name: 'Masala Omelette',
      price: 210,
      ...MEAT,
      description: 'Three eggs, onion, green chilli and toast.',
      course: 'main',
      prepMinutes: 12,
    },
    {
      name: 'Poha',
      price: 150,
      description: 'Flattened rice with peanuts and lemon.',
      course: 'main',
      prepMinutes: 12,
    },
  ],
  Starters: [DAL_BAATI, SOUP],
  'Main course': [PANEER, THALI, BIRYANI, SANDWICH],
  Desserts: [JAMUN],
  Drinks: [CHAI, { ...LASSI, station: 'kitchen' }],
  '': [NAAN],
};

/** By the outlets' order. */
const MENUS: Menu[] = [
  COURTYARD,
  ROOM_SERVICE,
  {
    Cocktails: [
      { name: 'Rose Gin Fizz', price: 480, course: 'drink', station: 'bar' },
      { name: 'Smoked Old Fashioned', price: 620, course: 'drink', station: 'bar' },
    ],
  },
  {
    'From the grill': [
      { name: 'Paneer Tikka', price: 330, course: 'starter', picture: 'tikka' },
      { name: 'Seekh Kebab', price: 390, ...MEAT, course: 'starter' },
    ],
    Drinks: [{ ...LASSI, station: 'kitchen' }],
  },
  {
    Teas: [CHAI, { name: 'Darjeeling First Flush', price: 180, course: 'drink', prepMinutes: 5 }],
    Snacks: [
      { name: 'Onion Kachori', price: 90, course: 'starter', tags: ['bestseller'] },
      { name: 'Nankhatai', price: 80, description: 'Shortbread with cardamom.', course: 'dessert' },
    ],
  },
];
/**
 * Must equal the category's key in the menu. The category is made inactive, while its dish keeps
 * isAvailable as true.
 */
const HIDDEN = 'Festive specials';

/** Fresh records, so that one platform's changes never reach the next. */
export function sampleMenus(world: World): {
  outlets: OutletRecord[];
  categories: CategoryRecord[];
  dishes: DishRecord[];
} {
  const outlets = sampleOutlets(world);
  const categories: CategoryRecord[] = [];
  const dishes: DishRecord[] = [];
  // Runs on through the dishes of all outlets, so that no two groups share a number.
  let groups = 0;
  const optionGroup = ({
    name,
    pick: [minSelect, maxSelect],
    choices,
  }: NonNullable<SampleDish['options']>[0]): ModifierGroup => {
    // Raised before use, so the first group is 1 and its options are 10, 11 and 12. A group has
    // room for ten choices: an eleventh in group 1 would be number 20, which is the first option
    // of group 2.
    groups += 1;
    return {
      id: sampleId('option group', groups),
      name,
      minSelect,
      maxSelect,
      options: Object.entries(choices).map(([choice, price], at) => ({
        id: sampleId('option', groups * 10 + at),
        name: choice,
        price,
      })),
    };
  };

  outlets.forEach(({ id: outletId }, index) => {
    // Matched by position alone, so the menus must stay in step with sampleOutlets. An outlet
    // without a menu gets no categories or dishes.
    const menu = MENUS[index] ?? {};
    // The dishes made for earlier outlets. Together with a name's place in this menu it gives the
    // id of a paired dish, even one listed further down that has no record yet. For room service
    // it is 24 and Butter Naan stands at index 11, so the id is that of dish 36. This holds only
    // while names are gathered in the same order as the loop below pushes the dishes.
    const first = dishes.length;
    const names = Object.values(menu).flatMap((sold) => sold.map(({ name }) => name));
    for (const [name, sold] of Object.entries(menu)) {
      // An empty name makes no category, and its dishes get null as their category.
      const categoryId = name ? sampleId('menu category', categories.length + 1) : null;
      if (categoryId) categories.push({ id: categoryId, outletId, name, isActive: name !== HIDDEN });
      // Takes out the fields that need converting; what stays in dish already has the form of the
      // record.
      for (const { options = [], picture, goesWith = [], tags = [], ...dish } of sold) {
        // The order matters: defaults stand before the spread so that the dish can replace them,
        // and the converted fields after it. The tags are copied because a shared constant may
        // feed several records.
        dishes.push({
          id: sampleId('dish', dishes.length + 1),
          outletId,
          categoryId,
          description: null,
          isVeg: true,
          isAvailable: true,
          taxPercent: null,
          prepMinutes: null,
          station: 'kitchen',
          imageUrl: picture ? dishPicture(picture) : null,
          course: null,
          ...dish,
          tags: [...tags],
          pairedItemIds: goesWith
            .filter((other) => names.includes(other))
            .map((other) => sampleId('dish', first + names.indexOf(other) + 1)),
          modifierGroups: options.map(optionGroup),
        });
      }
    }
  });
  return { outlets, categories, dishes };
}
