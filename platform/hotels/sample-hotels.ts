/*
 * Turns one compact table of sample hotels into three flat lists of records: hotels, room
 * categories and rate plans, linked by their ids. Each entry of the table becomes a hotel, each of
 * its rooms a category, and each price of a room a plan that takes its terms from PLANS. Whatever
 * an entry leaves out gets a usual value, and its own extra fields are laid on top at the end. Ids
 * are made from positions in the table, so the order of hotels, rooms and plans is part of the
 * data.
 */
import type { Sent } from '../../src/core/api/replies';
import type { TaxInfo } from '../../src/core/domain/bookings/booking';
import { sampleAccounts } from '../accounts/sample-accounts';
import { sampleId } from '../sample-id';
import type { HotelRecord, PlanRecord, RoomRecord } from './hotel-types';

/**
 * Shared by the four plans that refund in full. The deadline is left out because it differs among
 * them: 1, 2, 7 and 3 days. The const assertion keeps the policy a literal type instead of a plain
 * string.
 */
const free = { cancellationPolicy: 'free_cancellation', refundPercent: 100 } as const;

/**
 * The keys do three jobs: they are the names under which a room lists its prices, they become the
 * plan codes in upper case, and their order decides the order and the ids of the plans. A key
 * added in the middle would shift the ids of plans made after it. The deadlines here may differ
 * from those a policy gets in rate-plan-api.ts, and a change there that keeps the policy leaves
 * them alone.
 */
const PLANS = {
  ep: {
    name: 'Room Only',
    description: 'Just the room, with free Wi-Fi.',
    mealPlan: 'room_only',
    ...free,
    cancellationDays: 1,
  },
  cp: {
    name: 'Bed & Breakfast',
    description: 'Breakfast buffet for everyone in the room.',
    mealPlan: 'bed_and_breakfast',
    ...free,
    cancellationDays: 2,
  },
  map: {
    name: 'Half Board',
    description: 'Breakfast and a set dinner.',
    mealPlan: 'half_board',
    cancellationPolicy: 'partial_refund',
    refundPercent: 50,
    cancellationDays: 3,
  },
  ap: {
    name: 'Full Board',
    description: 'All three meals, with tea in the afternoon.',
    mealPlan: 'full_board',
    cancellationPolicy: 'partial_refund',
    refundPercent: 50,
    cancellationDays: 7,
  },
  ai: {
    name: 'All Inclusive',
    description: 'Meals, drinks, snacks and the evening programme.',
    mealPlan: 'all_inclusive',
    ...free,
    cancellationDays: 7,
  },
  saver: {
    name: 'Advance Saver',
    description: 'Our lowest price with breakfast, paid in full today.',
    mealPlan: 'bed_and_breakfast',
    cancellationPolicy: 'non_refundable',
    refundPercent: 0,
    cancellationDays: 0,
  },
  long: {
    name: 'Long Stay',
    description: 'For five nights or more, with breakfast and laundry.',
    mealPlan: 'bed_and_breakfast',
    ...free,
    cancellationDays: 3,
    minNights: 5,
    maxNights: 28,
  },
} as const;

/**
 * Holds just what differs from one category to the next. The room code, the base price, the extra
 * charges and the occupancy are worked out from these fields in roomRecord.
 */
interface SampleRoom {
  /**
   * Also the source of the room code, so two categories of one hotel should differ within the
   * first two letters of their first three words.
   */
  type: string;
  about: string;
  beds: string;
  /**
   * In square feet, the unit that roomRecord writes beside it.
   */
  size: number;
  /**
   * How many rooms of this category the hotel has. For the second hotel, room-units.ts numbers
   * them one by one, so its totals and the floors there belong together.
   */
  total: number;
  /** Adults and children that fit, 2 and 1 when left out. */
  fits?: [number, number];
  /** Nightly price by plan. */
  prices: Partial<Record<keyof typeof PLANS, number>>;
  /** A plan that is not sold at the moment. */
  resting?: keyof typeof PLANS;
  /** Whatever differs from the usual. */
  more?: Partial<RoomRecord>;
}

/**
 * Holds one hotel with its rooms nested inside. The nesting ends in sampleHotels, where rooms and
 * plans move to lists of their own and point back by hotelId and roomId.
 */
interface SampleHotel {
  /**
   * Feeds the e-mail address and the legal name for tax as well, so a new name changes those too.
   */
  name: string;
  /** First line of the address, city, state and postal code. */
  at: [string, string, string, string];
  stars: number;
  about: string;
  /**
   * Becomes part of the picture paths, as it stands for views of the hotel and with -room added
   * for pictures of rooms. It has to be a scene for which both kinds exist.
   */
  scene: string;
  /** No picture at all when 0. */
  pictures?: number;
  amenities: string[];
  /**
   * Can be true or left out; a hotel without it gets false.
   */
  featured?: true;
  /**
   * A hotel without an owner here is stored with null.
   */
  ownerId?: string;
  /** On sale when left out. */
  status?: HotelRecord['status'];
  /** Percent on top. Few hotels have these: elsewhere the price in the list is that of every night. */
  weekend?: number;
  /**
   * A surcharge in percent like weekend, and 0 when left out.
   */
  festive?: number;
  /** Percent of a deposit; 0 for a hotel that takes none. */
  deposit?: number;
  /**
   * Can be false or left out, since paying at the hotel is the usual case and becomes true by
   * default.
   */
  payAtHotel?: false;
  /** Of all its prices; rupees when left out. */
  currency?: string;
  /**
   * The position in this list is the last digit of the room's id number, so new categories belong
   * at the end, and a hotel can have ten at most.
   */
  rooms: SampleRoom[];
  /** Whatever differs from the usual. */
  more?: Partial<HotelRecord>;
}

/**
 * The position in this list, counted from 1, is the hotel's number, from which its ids, pictures,
 * phone number and tax numbers are made. Put new hotels at the end: an insertion renumbers those
 * below it. The second entry must stay second with its three categories in this order, because
 * room-units.ts ties its numbered rooms to hotel 2 and to rooms 20, 21 and 22.
 */
const HOTELS: SampleHotel[] = [
  {
    name: 'Lakeside Manor',
    at: ['12 Ambamata Ghat Road', 'Udaipur', 'Rajasthan', '313001'],
    stars: 5,
    about:
      'A white marble palace on its own island. Boats cross from the jetty day and night, and dinner is served on the roof above the water.',
    scene: 'palace',
    amenities: ['Lake view', 'Boat transfer', 'Spa', 'Rooftop dining', 'Swimming Pool', 'Free WiFi'],
    featured: true,
    deposit: 30,
    rooms: [
      {
        type: 'Heritage Room',
        about: 'Carved jharokha window over the courtyard.',
        beds: '1 king bed',
        size: 340,
        total: 6,
        prices: { cp: 9800, map: 11000, saver: 8600 },
      },
      {
        type: 'Lake View Suite',
        about: 'Sitting room, balcony and a marble bath with a view of the lake.',
        beds: '1 king bed',
        size: 620,
        total: 3,
        fits: [3, 2],
        prices: { cp: 18500, map: 20500 },
      },
    ],
  },
  {
    name: 'Rathore Haveli',
    at: ['7 Chandpole Bazaar', 'Jaipur', 'Rajasthan', '302001'],
    stars: 4,
    about:
      'The family home of the Rathores since 1874, with frescoed halls around two courtyards. Five minutes on foot from the old market.',
    scene: 'palace',
    amenities: ['Restaurant', 'Parking', 'Folk music evenings', 'Free WiFi'],
    ownerId: sampleAccounts.hotelier.id,
    deposit: 25,
    rooms: [
      {
        type: 'Courtyard Room',
        about: 'Quiet, on the ground floor, with hand-block prints.',
        beds: '1 queen bed',
        size: 240,
        total: 16,
        prices: { ep: 4200, cp: 4900, saver: 4300 },
      },
      {
        type: 'Royal Chamber',
        about: 'Painted ceiling, four-poster bed and a daybed for a third guest.',
        beds: '1 king bed, 1 daybed',
        size: 380,
        total: 6,
        fits: [3, 1],
        prices: { cp: 7400, map: 8900 },
      },
      {
        type: 'Family Suite',
        about: 'Two rooms with a door between them.',
        beds: '1 king bed, 2 single beds',
        size: 520,
        total: 4,
        fits: [4, 3],
        prices: { cp: 10800, map: 13200 },
      },
    ],
  },
  {
    name: 'The Backwater Courtyard',
    at: ['Punnamada Jetty', 'Alappuzha', 'Kerala', '688006'],
    stars: 4,
    about:
      'Thatched houseboats with their own crew, and a few rooms on the bank for those who like firm ground. The kitchen cooks what the morning boats bring.',
    scene: 'backwater',
    amenities: ['Private deck', 'Meals on board', 'Canoe trips', 'Ayurveda', 'Fishing'],
    featured: true,
    deposit: 50,
    payAtHotel: false,
    rooms: [
      {
        type: 'One-Bedroom Houseboat',
        about: 'A boat to yourselves: bedroom, upper deck and a crew of three.',
        beds: '1 king bed',
        size: 420,
        total: 4,
        prices: { ap: 11500, ai: 13900 },
      },
      {
        type: 'Canal Room',
        about: 'On the bank, with a veranda over the canal.',
        beds: '1 queen bed',
        size: 260,
        total: 5,
        prices: { cp: 5200, map: 6400 },
      },
    ],
  },
  {
    name: 'Cedar Ridge Retreat',
    at: ['Upper Chaura Maidan', 'Shimla', 'Himachal Pradesh', '171004'],
    stars: 4,
    about: 'Wood fires, deep armchairs and a forest path that begins at the back door.',
    scene: 'mountains',
    amenities: ['Mountain view', 'Fireplace', 'Guided walks', 'Library', 'Parking'],
    featured: true,
    weekend: 15,
    deposit: 30,
    rooms: [
      {
        type: 'Forest Room',
        about: 'Looks into the cedars.',
        beds: '1 queen bed',
        size: 250,
        total: 7,
        prices: { cp: 5600, map: 6900, saver: 4900 },
      },
      {
        type: 'Ridge Cottage',
        about: 'Your own cottage with a fireplace and a loft for the children.',
        beds: '1 king bed, 2 loft beds',
        size: 560,
        total: 3,
        fits: [4, 2],
        prices: { cp: 9900, map: 11900 },
      },
    ],
  },
  {
    name: 'Ghat View Residency',
    at: ['Lane 4, Chausatti Ghat', 'Varanasi', 'Uttar Pradesh', '221001'],
    stars: 3,
    about: 'Simple, bright rooms above the river. The terrace has the best seats for the evening lamps.',
    scene: 'ghats',
    amenities: ['River view', 'Vegetarian kitchen', 'Sunrise boat ride'],
    rooms: [
      {
        type: 'Standard Room',
        about: 'Cool and quiet, on the lane.',
        beds: '2 single beds',
        size: 160,
        total: 6,
        prices: { ep: 1900, cp: 2300 },
      },
      {
        type: 'River Room',
        about: 'A window seat over the ghats.',
        beds: '1 queen bed',
        size: 210,
        total: 4,
        prices: { ep: 3100, cp: 3500, saver: 2900 },
      },
    ],
  },
  {
    name: 'Coral House',
    ownerId: sampleAccounts.smallHotelier.id,
    at: ['Dando Beach Lane', 'Candolim', 'Goa', '403515'],
    stars: 3,
    about: 'A Goan villa with red oyster-shell windows, three minutes from the sand.',
    scene: 'beach',
    amenities: ['Garden', 'Swimming Pool', 'Scooter hire', 'Free WiFi'],
    weekend: 20,
    festive: 50,
    deposit: 20,
    rooms: [
      {
        type: 'Garden Room',
        about: 'Opens on the garden and the pool.',
        beds: '1 queen bed',
        size: 220,
        total: 6,
        prices: { ep: 3400, cp: 3900, long: 3200 },
      },
      {
        type: 'Balcony Room',
        about: 'Upstairs, with a breeze from the sea.',
        beds: '1 king bed',
        size: 260,
        total: 4,
        fits: [3, 1],
        prices: { cp: 4800, saver: 4200 },
      },
    ],
  },
  {
    name: 'Deccan Gate',
    at: ['Tower 2, Kharadi Bypass', 'Pune', 'Maharashtra', '411014'],
    stars: 4,
    about: 'Next to the IT parks, with early breakfast, quiet desks and cars to the airport at any hour.',
    scene: 'city',
    amenities: [
      'Airport Shuttle',
      'Conference Rooms',
      'Gym/Fitness Center',
      'Laundry Service',
      'Free WiFi',
      'Bar/Lounge',
    ],
    featured: true,
    deposit: 20,
    rooms: [
      {
        type: 'Executive Room',
        about: 'Large desk, ergonomic chair and blackout curtains.',
        beds: '1 king bed',
        size: 290,
        total: 12,
        prices: { ep: 5400, cp: 6100, saver: 5300, long: 4900 },
      },
      {
        type: 'Club Room',
        about: 'High floor, with the lounge and evening drinks included.',
        beds: '1 king bed',
        size: 320,
        total: 6,
        prices: { cp: 8200, map: 9400 },
      },
      {
        type: 'Studio Apartment',
        about: 'With a kitchenette and a washing machine.',
        beds: '1 king bed, 1 sofa bed',
        size: 480,
        total: 4,
        fits: [3, 2],
        prices: { ep: 7300, long: 6200 },
      },
    ],
  },
  {
    name: 'Ira',
    ownerId: sampleAccounts.inactiveHotelier.id,
    at: ['3 Boat Club Lane', 'Pune', 'Maharashtra', '411001'],
    stars: 3,
    about: 'Nine rooms above a bakery.',
    scene: 'city',
    pictures: 0,
    amenities: ['Bakery'],
    rooms: [
      {
        type: 'Double',
        about: 'Everything you need, and the smell of fresh bread.',
        beds: '1 double bed',
        size: 150,
        total: 9,
        fits: [2, 0],
        prices: { ep: 2400, cp: 2700 },
      },
    ],
  },
  {
    name: 'The Grand Arabian Sea Promenade Hotel, Residences & Convention Centre',
    at: ['88 Seaface Boulevard', 'Mumbai', 'Maharashtra', '400020'],
    stars: 5,
    about:
      'Sea-facing rooms on the curve of the bay, four restaurants and the largest ballroom in the south of the city.',
    scene: 'city',
    amenities: [
      'Sea view',
      'Four restaurants',
      'Spa',
      'Swimming Pool',
      'Gym/Fitness Center',
      'Ballroom',
      'Valet parking',
    ],
    featured: true,
    deposit: 20,
    rooms: [
      {
        type: 'Deluxe City View Room',
        about: 'Looks over the lights of the city.',
        beds: '1 king bed',
        size: 330,
        total: 14,
        prices: { ep: 10500, cp: 11900, saver: 9900 },
      },
      {
        type: 'Premier Sea View Room with Bay Window',
        about: 'A window seat over the whole bay.',
        beds: '1 king bed',
        size: 390,
        total: 8,
        fits: [3, 1],
        prices: { cp: 15800, map: 18600 },
      },
      {
        type: 'Two-Bedroom Residence',
        about: 'A flat with kitchen, dining table and hotel service.',
        beds: '2 king beds',
        size: 1150,
        total: 2,
        fits: [5, 3],
        prices: { cp: 34000 },
      },
    ],
  },
  {
    name: 'Dune & Lantern Camp',
    at: ['Khuri Road, km 38', 'Jaisalmer', 'Rajasthan', '345001'],
    ownerId: sampleAccounts.hotelier.id,
    stars: 4,
    about: 'Canvas suites under a very large sky. Camels at sunset, music by the fire, silence after ten.',
    scene: 'desert',
    amenities: ['Camel ride', 'Camp fire', 'Stargazing', 'All meals'],
    deposit: 40,
    payAtHotel: false,
    more: { paymentPolicyLockedByAdmin: true },
    rooms: [
      {
        type: 'Desert Tent',
        about: 'Real beds, rugs and a bathroom with hot water.',
        beds: '2 single beds',
        size: 280,
        total: 5,
        fits: [3, 1],
        prices: { map: 6200, ai: 7900 },
      },
    ],
  },
  {
    name: 'Silver Mist Tea Bungalow',
    at: ['Lockhart Gap Estate', 'Munnar', 'Kerala', '685612'],
    stars: 4,
    about:
      'A planter’s bungalow of 1926 in the middle of a working tea garden. Pluck in the morning, taste in the afternoon.',
    scene: 'tea',
    amenities: ['Tea tasting', 'Garden walks', 'Home cooking', 'Fireplace'],
    deposit: 30,
    rooms: [
      {
        type: 'Planter’s Room',
        about: 'Teak floor, high bed and a veranda on the slopes.',
        beds: '1 king bed',
        size: 310,
        total: 5,
        prices: { cp: 6800, ap: 8900 },
      },
    ],
  },
  {
    name: 'Sea Almond Beach Resort & Spa',
    at: ['Fort Aguada Road', 'Candolim', 'Goa', '403515'],
    stars: 5,
    about: 'Low houses among almond trees, a long pool and the beach right behind it.',
    scene: 'beach',
    amenities: ['Private beach', 'Swimming Pool', 'Kids’ club', 'Spa', 'Water sports', 'Three restaurants'],
    deposit: 30,
    payAtHotel: false,
    rooms: [
      {
        type: 'Garden Villa',
        about: 'With an outdoor shower under the trees.',
        beds: '1 king bed',
        size: 440,
        total: 8,
        fits: [3, 2],
        prices: { cp: 12400, map: 14800, ai: 19500 },
      },
      {
        type: 'Pool Villa',
        about: 'Your own plunge pool and breakfast beside it.',
        beds: '1 king bed',
        size: 640,
        total: 4,
        fits: [3, 2],
        prices: { cp: 21000, ai: 28500 },
      },
    ],
  },
  {
    name: 'Rathore Lake Lodge',
    status: 'pending_approval',
    ownerId: sampleAccounts.hotelier.id,
    at: ['Jait Sagar Road', 'Bundi', 'Rajasthan', '323001'],
    stars: 3,
    about: 'Eight rooms in a hunting lodge on the lake, opening this season.',
    scene: 'palace',
    pictures: 0,
    amenities: ['Lake view', 'Boat ride'],
    rooms: [
      {
        type: 'Lake Room',
        about: 'With a veranda on the water.',
        beds: '1 queen bed',
        size: 230,
        total: 8,
        prices: { cp: 3600 },
      },
    ],
  },
  {
    name: 'Rathore Fort House',
    at: ['27 Leyn Baan Street', 'Galle', 'Southern Province', '80000'],
    ownerId: sampleAccounts.hotelier.id,
    stars: 4,
    about:
      'A merchant’s house inside the old sea fort, with a long veranda and a plunge pool under the frangipani.',
    scene: 'beach',
    amenities: ['Sea view', 'Restaurant', 'Airport Shuttle', 'Laundry Service', 'Free WiFi'],
    deposit: 25,
    currency: 'USD',
    more: {
      country: 'Sri Lanka',
      phoneNumber: '+94 91 555 1214',
      taxInfo: {
        legalName: 'Rathore Fort House (Private) Limited',
        taxType: 'vat',
        taxId: '114882093-7000',
        taxPercent: 18,
      },
      policies: [
        { type: 'cancellation', description: 'Free cancellation up to 48 hours before check-in.' },
        { type: 'pets', description: 'Small dogs are welcome in the garden rooms.' },
        { type: 'smoking', description: 'Smoking on the veranda only.' },
        { type: 'children', description: 'Children of all ages are welcome.' },
        { type: 'extra_bed', description: 'Extra beds in the Ocean Suites.' },
        { type: 'payment', description: 'Visa, Mastercard, cash in rupees or dollars.' },
        { type: 'quiet_hours', description: 'The courtyard is quiet from 10 at night to 7 in the morning.' },
      ],
      customRoomCategories: [
        {
          name: 'Rampart Room',
          code: 'RAMP',
          totalRooms: 12,
          basePrice: '85.00',
          currency: 'USD',
          maxAdults: 2,
          maxChildren: 1,
        },
        {
          name: 'Ocean Suite',
          code: 'OCEAN',
          totalRooms: 6,
          basePrice: '165.00',
          currency: 'USD',
          maxAdults: 3,
          maxChildren: 1,
        },
      ],
    },
    rooms: [
      {
        type: 'Rampart Room',
        about: 'Looks over the fort’s wall; best at sunset, when everybody walks on it.',
        beds: '1 queen bed',
        size: 230,
        total: 12,
        prices: { ep: 85, cp: 98, long: 79 },
        resting: 'long',
      },
      {
        type: 'Ocean Suite',
        about: 'Upstairs, with a daybed and the sound of the reef.',
        beds: '1 king bed, 1 daybed',
        size: 410,
        total: 6,
        fits: [3, 1],
        prices: { cp: 165, map: 195 },
      },
      {
        type: 'Garden Studio',
        about: 'Closed while the roof gets new tiles.',
        beds: '2 single beds',
        size: 260,
        total: 3,
        prices: { cp: 78 },
        more: { status: 'under_maintenance' },
      },
      {
        type: 'Driver’s Room',
        about: 'Free for the driver who brings you.',
        beds: '1 single bed',
        size: 90,
        total: 2,
        fits: [1, 0],
        prices: {},
        more: { basePrice: 0, imageUrls: [] },
      },
    ],
  },
  {
    name: 'Rathore Tea Cottages',
    status: 'suspended',
    at: ['Black Pool Road', 'Nuwara Eliya', 'Central Province', '22200'],
    ownerId: sampleAccounts.hotelier.id,
    stars: 3,
    about: 'Five stone cottages between tea and cloud.',
    scene: 'tea',
    amenities: ['Fireplace', 'Garden walks'],
    currency: 'LKR',
    more: { country: 'Sri Lanka', phoneNumber: '+94 52 555 1215' },
    rooms: [
      {
        type: 'Stone Cottage',
        about: 'With a stove, two armchairs and a kettle that whistles.',
        beds: '1 queen bed',
        size: 300,
        total: 5,
        prices: { ep: 28500, cp: 32000 },
      },
    ],
  },
];

/**
 * A path without a host, so pictures load from wherever the page's own server is. Hotels and rooms
 * both build on it.
 */
const PICTURES = '/api/v1/pictures';

/**
 * Keys must be spelled exactly like the state in a hotel's address, or the hotel gets no GST
 * details. The codes are strings because a number would lose the leading zero of 08.
 */
const STATE_CODES: Record<string, string> = {
  Rajasthan: '08',
  Kerala: '32',
  'Himachal Pradesh': '02',
  'Uttar Pradesh': '09',
  Goa: '30',
  Maharashtra: '27',
};

/**
 * Makes GST details for a hotel in a listed state and gives undefined for any other. The two
 * hotels in Sri Lanka take that second way: one brings its own VAT details in more, the other
 * stays without.
 */
function taxInfo(name: string, state: string, number: number): Sent<TaxInfo> | undefined {
  const stateCode = STATE_CODES[state];
  // Hotel 1 gets AAHCT4237L: 4200 + 37 is 4237, and 1 % 9 picks the second letter, L. The
  // remainder stays within the nine letters. The number part keeps four digits up to hotel 156,
  // which the length of the result relies on.
  const pan = `AAHCT${4200 + number * 37}${'KLMNPQRST'.charAt(number % 9)}`;
  // The GSTIN wraps the PAN in the state code and an ending, so hotel 1 in Rajasthan gets 08, then
  // AAHCT4237L, then 1Z1. The PAN and the state code inside it must match the fields stored beside
  // it.
  return stateCode
    ? {
        legalName: `${name} Hospitality LLP`,
        taxType: 'gst',
        gstin: `${stateCode}${pan}1Z${number % 10}`,
        pan,
        sacCode: '996311',
        stateCode,
      }
    : undefined;
}

/**
 * Fills one hotel record from its entry and its number. The number must be the one given to
 * roomRecord for the same hotel, or the rooms would point to another hotel's id.
 */
function hotelRecord(hotel: SampleHotel, number: number): HotelRecord {
  // Taken by position, so the four parts must keep their order; all are strings, and the compiler
  // would not notice a swap.
  const [addressLine1, city, state, postalCode] = hotel.at;
  // Four pictures unless the entry says otherwise, and 0 counts as an answer. The third one shows
  // a room: hotel 1 with the scene palace gets palace/1, palace/2, palace-room/3 and palace/4. The
  // first becomes the cover and the others the gallery, so a hotel with 0 has a null cover and an
  // empty gallery.
  const pictures = Array.from(
    { length: hotel.pictures ?? 4 },
    (_, index) => `${PICTURES}/${hotel.scene}${index === 2 ? '-room' : ''}/${number + index}.svg`,
  );
  // The entry's own extra fields come last so that they replace the usual ones, such as country,
  // phone number and policies; a field moved below them could no longer be overridden. A list
  // given there replaces the usual list as a whole. The deposit sets two fields together: 30 turns
  // it on with 30 percent, while 0 or nothing turns it off with 0. The amenities are the table's
  // own array, not a copy, so changing them in place would change the table too.
  return {
    id: sampleId('hotel', number),
    name: hotel.name,
    description: hotel.about,
    starRating: hotel.stars,
    status: hotel.status ?? 'active',
    addressLine1,
    city,
    state,
    country: 'India',
    postalCode,
    phoneNumber: `+91 22 5550 ${1200 + number}`,
    email: `stay@${hotel.name
      .toLowerCase()
      .replace(/[^a-z]+/g, '')
      .slice(0, 24)}.example`,
    checkInTime: '14:00',
    checkOutTime: '11:00',
    amenities: hotel.amenities,
    policies: [{ type: 'smoking', description: 'Smoking is allowed outdoors only.' }],
    coverImageUrl: pictures[0] ?? null,
    imageUrls: pictures.slice(1),
    currency: hotel.currency ?? 'INR',
    ownerId: hotel.ownerId ?? null,
    payAtHotelEnabled: hotel.payAtHotel ?? true,
    partialDepositEnabled: Boolean(hotel.deposit),
    advancePaymentPercent: hotel.deposit ?? 0,
    featured: hotel.featured ?? false,
    weekendPercent: hotel.weekend ?? 0,
    festivePercent: hotel.festive ?? 0,
    taxInfo: taxInfo(hotel.name, state, number),
    ...hotel.more,
  };
}

/**
 * Fills one category from its entry. The hotel's number counts from 1 and the index from 0, so the
 * first room of hotel 2 has the number 20.
 */
function roomRecord(hotel: SampleHotel, hotelNumber: number, room: SampleRoom, index: number): RoomRecord {
  // Adults first, then children. Their sum becomes maxOccupancy, so 3 and 2 make 5, and maxAdults
  // can never exceed it, as checkRoom in room-api.ts demands.
  const [maxAdults, maxChildren] = room.fits ?? [2, 1];
  // The lowest price among the plans, so 9800, 11000 and 8600 give 8600. A resting plan counts as
  // well. A room without prices has to bring its own basePrice in more, because Math.min of
  // nothing is Infinity; the ?? lets a price of 0 stand.
  const price = room.more?.basePrice ?? Math.min(...Object.values(room.prices));
  // Dollar amounts are small, so they round to whole dollars; other currencies round to hundreds.
  // With steps of 100, a tenth of 85 dollars would vanish.
  const rounding = hotel.currency === 'USD' ? 1 : 100;
  // Takes a percentage of the base price and rounds it to the nearest step. For 8600 rupees, 25
  // percent is 2150, or 21.5 steps, which rounds up to 2200; 20 percent gives 1700 and 10 percent
  // gives 900. For 79 dollars the same shares are 20, 16 and 8. A share below half a step becomes
  // 0.
  const share = (percent: number) => Math.round((price * percent) / 100 / rounding) * rounding;
  // The code takes two letters of each word, six at most: Lake View Suite gives LAVISU. Marks are
  // dropped first, so a hyphen joins two words into one. Nothing here checks that codes are unique
  // within a hotel, but checkRoom does on a later change. An extra bed is offered, and priced,
  // from three adults up. The entry's extra fields come last, so a status or an empty picture list
  // given there wins.
  return {
    id: sampleId('room', hotelNumber * 10 + index),
    hotelId: sampleId('hotel', hotelNumber),
    roomType: room.type,
    roomCode: room.type
      .replace(/[^A-Za-z ]/g, '')
      .split(' ')
      .map((word) => word.slice(0, 2))
      .join('')
      .slice(0, 6)
      .toUpperCase(),
    description: room.about,
    maxAdults,
    maxChildren,
    maxOccupancy: maxAdults + maxChildren,
    childrenAllowed: maxChildren > 0,
    bedType: room.beds,
    totalRooms: room.total,
    basePrice: price,
    currency: hotel.currency ?? 'INR',
    extraBedAvailable: maxAdults > 2,
    extraBedPrice: maxAdults > 2 ? share(25) : null,
    extraAdultCharge: share(25),
    childWithBedCharge: share(20),
    childNoBedCharge: share(10),
    status: 'active',
    imageUrls: hotel.pictures === 0 ? [] : [`${PICTURES}/${hotel.scene}-room/${hotelNumber * 3 + index}.svg`],
    amenities: ['Air conditioning', 'Tea and coffee', 'Rain shower', 'Safe', 'Free Wi-Fi'],
    roomSize: room.size,
    roomSizeUnit: 'sq ft',
    ...room.more,
  };
}

/**
 * Builds new records from the table on each call and returns them as separate lists. Rooms and
 * plans are collected while the hotels are mapped, so they come out in the order of the table.
 */
export function sampleHotels(): { hotels: HotelRecord[]; rooms: RoomRecord[]; plans: PlanRecord[] } {
  const rooms: RoomRecord[] = [];
  const plans: PlanRecord[] = [];
  const hotels = HOTELS.map((hotel, at) => {
    hotel.rooms.forEach((sample, index) => {
      // Made before its plans, which copy the id, the hotel and the currency from the finished
      // record and so follow anything the entry overrides.
      const room = roomRecord(hotel, at + 1, sample, index);
      rooms.push(room);
      // The usual plan is one that anybody can book.
      const usual = Object.keys(PLANS).find(
        (code) => code !== 'saver' && code !== 'long' && Object.hasOwn(sample.prices, code),
      );
      // Goes through PLANS and not through the room's prices, so the order in which an entry lists
      // its prices has no effect on plan order or ids.
      for (const [code, terms] of Object.entries(PLANS)) {
        // The cast is needed because Object.entries gives its keys as plain strings.
        const basePrice = sample.prices[code as keyof typeof PLANS];
        // Skips the plans this room does not sell. A price of 0 would be skipped too, so a free
        // room has no plan at all.
        if (!basePrice) continue;
        // The id counts plans across all hotels: the first room takes 1 to 3 and the second starts
        // at 4, so a price added early shifts the later ids. Both comparisons use the key in lower
        // case, before it becomes the code. A room without a resting plan has all its plans
        // active. A room that sold just saver or long would have no default plan.
        plans.push({
          ...terms,
          id: sampleId('plan', plans.length + 1),
          hotelId: room.hotelId,
          roomId: room.id,
          code: code.toUpperCase(),
          basePrice,
          pricePerNight: basePrice,
          currency: room.currency,
          isActive: code !== sample.resting,
          isDefault: code === usual,
          baseOccupancy: 2,
          includedChildren: 0,
          extraAdultCharge: null,
          childWithBedCharge: null,
          extraChildCharge: null,
        });
      }
    });
    // Uses the same number as the rooms above, which is what makes their hotelId match this
    // hotel's id.
    return hotelRecord(hotel, at + 1);
  });
  return { hotels, rooms, plans };
}
