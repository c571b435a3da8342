/*
 * Holds the sample hotel's locations, suppliers, items and recipes as short tables and turns them
 * into full stock records. Ids come from a row's position in its table, so inserting or moving a
 * row changes the ids after it. Recipes and sample bookings refer to items by name, and itemId
 * translates the name into the id. Recipe amounts are in the item's counting unit: 150 of rice is
 * grams, while 0.12 of dal is kilograms. The functions build new records at each call; LOCATIONS
 * is one shared array that a caller has to copy before changing it.
 */
import type { StockUnit } from '../../src/ops/core/records/stock';
import { sampleId } from '../sample-id';
import type { StockItemRecord, StockLocationRecord, SupplierRecord } from './stock-types';

/**
 * The sample bookings build their hotel id from the same two arguments, and both must stay equal
 * for records and movements to meet.
 */
const hotelId = sampleId('hotel', 2);

/**
 * The first three rows must stay in this order, since the sample bookings reach the store, the
 * kitchen and the bar by the numbers 1, 2 and 3. Just one row is the default, where goods go when
 * nobody names a place, and the pantry is inactive, so receipts cannot choose it.
 */
export const LOCATIONS: StockLocationRecord[] = (
  [
    ['Main store', 'MAIN', 'store', null],
    ['Restaurant kitchen', 'KIT', 'kitchen', sampleId('outlet', 1)],
    ['Peacock Bar cellar', 'BAR', 'bar', null],
    ['Garden pantry', 'GARD', 'other', null],
  ] as const
).map(([name, code, type, outletId], index) => ({
  id: sampleId('stock location', index + 1),
  hotelId,
  name,
  code,
  type,
  outletId,
  isActive: code !== 'GARD',
  isDefault: code === 'MAIN',
}));

/**
 * The position in this list is what items and sample orders use to name a supplier, so a new one
 * belongs at the end. The fields left out of the type are added by sampleSuppliers.
 */
const SUPPLIERS: Omit<SupplierRecord, 'id' | 'hotelId' | 'isActive'>[] = [
  {
    name: 'Johari Provisions',
    contactName: 'Mahesh Johari',
    phone: '+911412570021',
    email: 'orders@joharipr.example',
    gstin: '08AAGFJ4410K1ZQ',
    address: '21 Johari Bazaar, Jaipur 302003',
    paymentTermsDays: 30,
    notes: 'Delivers before 11. Ring the back gate.',
  },
  {
    name: 'Amrit Dairy',
    contactName: 'Leela Yadav',
    phone: '+919414050022',
    email: null,
    gstin: '08AAJCA2207M1Z9',
    address: 'Amer Road, Jaipur 302002',
    paymentTermsDays: 7,
    notes: null,
  },
  {
    name: 'Chandpole Greens',
    contactName: 'Babulal',
    phone: '+919414050023',
    email: null,
    gstin: null,
    address: 'Stall 14, Chandpole vegetable market',
    paymentTermsDays: 0,
    notes: 'Cash on the spot.',
  },
  {
    name: 'Marwar Meats',
    contactName: 'Salim Qureshi',
    phone: '+919414050024',
    email: 'marwarmeats@mail.example',
    gstin: '08AAXFM9083R1Z2',
    address: 'Ramganj, Jaipur 302003',
    paymentTermsDays: 15,
    notes: null,
  },
  {
    name: 'Pink City Beverages',
    contactName: 'Ritu Khandelwal',
    phone: '+911412570025',
    email: 'ritu@pinkcitybev.example',
    gstin: '08AABCP5512L1ZD',
    address: 'Transport Nagar, Jaipur 302003',
    paymentTermsDays: 15,
    notes: 'Licence copy needed with each order.',
  },
  {
    name: 'Old City Traders',
    contactName: null,
    phone: null,
    email: null,
    gstin: null,
    address: null,
    paymentTermsDays: 0,
    notes: 'Closed in 2025.',
  },
];

/**
 * Positions in SUPPLIERS, given names so that the item table can be read. The sixth supplier has
 * none, because no item is bought from it.
 */
const [PROVISIONS, DAIRY, GREENS, MEATS, DRINKS] = [0, 1, 2, 3, 4];

/**
 * One row of the item table, in the units a buyer thinks in. For rice, a bag holds 25,000 g and
 * costs 2750, so the opening [3, 0.4] becomes 75,000 g in the store and 10,000 g in the kitchen,
 * at 0.11 per gram.
 */
interface SampleItem {
  /**
   * Serves as the key for recipes, orders and transfers, so it has to be unique and spelt the same
   * everywhere; itemId takes the first match.
   */
  name: string;
  /**
   * The first three letters also begin the item's sku.
   */
  category: string;
  /**
   * The counting unit: balances, reorder levels and recipes use it, whatever the item is bought
   * in.
   */
  unit: StockUnit;
  /** What it is bought in, how many counting units that holds, and its price before tax. */
  bought: [unit: string | null, holds: number, price: number];
  /**
   * A position in SUPPLIERS, counted from 0.
   */
  supplier: number;
  /**
   * Per cent on the purchase price; 5 applies when it is left out, so an untaxed item has to say
   * 0.
   */
  tax?: number;
  /** Counting units from which it is ordered again, and how many then. */
  reorder?: [level: number, quantity: number];
  /** In purchase units: at the start in the main store and in the kitchen. */
  opening: [store: number, kitchen: number];
  /**
   * Only false can be written here, as leaving it out already means active.
   */
  isActive?: false;
}

/** Gin, paneer and tea run low; mint has been sold beyond what was booked in; one item is off. */
export const ITEMS: SampleItem[] = [
  {
    name: 'Basmati rice',
    category: 'Dry goods',
    unit: 'g',
    bought: ['bag', 25_000, 2750],
    supplier: PROVISIONS,
    reorder: [20_000, 50_000],
    opening: [3, 0.4],
  },
  {
    name: 'Wheat flour',
    category: 'Dry goods',
    unit: 'kg',
    bought: ['sack', 10, 320],
    supplier: PROVISIONS,
    reorder: [20, 40],
    opening: [6, 1],
  },
  {
    name: 'Toor dal',
    category: 'Dry goods',
    unit: 'kg',
    bought: [null, 1, 130],
    supplier: PROVISIONS,
    reorder: [10, 20],
    opening: [24, 6],
  },
  {
    name: 'Sugar',
    category: 'Dry goods',
    unit: 'kg',
    bought: [null, 1, 44],
    supplier: PROVISIONS,
    reorder: [8, 20],
    opening: [20, 5],
  },
  {
    name: 'Red chilli',
    category: 'Spices',
    unit: 'g',
    bought: ['pack', 500, 150],
    supplier: PROVISIONS,
    reorder: [1000, 2000],
    opening: [5, 1],
  },
  {
    name: 'Assam tea',
    category: 'Dry goods',
    unit: 'g',
    bought: ['pack', 500, 210],
    supplier: PROVISIONS,
    reorder: [1500, 3000],
    opening: [2, 1],
  },
  {
    name: 'Cooking oil',
    category: 'Dry goods',
    unit: 'l',
    bought: ['tin', 15, 1875],
    supplier: PROVISIONS,
    reorder: [15, 30],
    opening: [3, 0.5],
  },
  {
    name: 'Ghee',
    category: 'Dairy',
    unit: 'kg',
    bought: [null, 1, 560],
    supplier: DAIRY,
    reorder: [5, 10],
    opening: [12, 4],
  },
  {
    name: 'Butter',
    category: 'Dairy',
    unit: 'kg',
    bought: ['block', 0.5, 240],
    supplier: DAIRY,
    reorder: [3, 6],
    opening: [12, 6],
  },
  {
    name: 'Paneer',
    category: 'Dairy',
    unit: 'kg',
    bought: [null, 1, 340],
    supplier: DAIRY,
    reorder: [8, 10],
    opening: [4, 5],
  },
  {
    name: 'Cream',
    category: 'Dairy',
    unit: 'l',
    bought: [null, 1, 210],
    supplier: DAIRY,
    reorder: [3, 6],
    opening: [6, 3],
  },
  {
    name: 'Milk',
    category: 'Dairy',
    unit: 'l',
    bought: ['crate', 12, 672],
    supplier: DAIRY,
    reorder: [12, 24],
    opening: [2, 1],
  },
  {
    name: 'Yoghurt',
    category: 'Dairy',
    unit: 'kg',
    bought: [null, 1, 70],
    supplier: DAIRY,
    reorder: [5, 10],
    opening: [10, 5],
  },
  {
    name: 'Tomatoes',
    category: 'Vegetables',
    unit: 'kg',
    bought: [null, 1, 30],
    supplier: GREENS,
    tax: 0,
    opening: [15, 8],
  },
  {
    name: 'Onions',
    category: 'Vegetables',
    unit: 'kg',
    bought: [null, 1, 28],
    supplier: GREENS,
    tax: 0,
    opening: [30, 10],
  },
  {
    name: 'Mint',
    category: 'Vegetables',
    unit: 'g',
    bought: ['bunch', 100, 12],
    supplier: GREENS,
    tax: 0,
    opening: [0, 0],
  },
  {
    name: 'Mutton',
    category: 'Meat and fish',
    unit: 'kg',
    bought: [null, 1, 720],
    supplier: MEATS,
    tax: 0,
    reorder: [5, 10],
    opening: [8, 6],
  },
  {
    name: 'Chicken',
    category: 'Meat and fish',
    unit: 'kg',
    bought: [null, 1, 260],
    supplier: MEATS,
    tax: 0,
    reorder: [4, 10],
    opening: [9, 6],
  },
  {
    name: 'Gin',
    category: 'Bar',
    unit: 'l',
    bought: ['bottle', 0.7, 1400],
    supplier: DRINKS,
    tax: 18,
    reorder: [2.8, 2.1],
    opening: [2, 0],
  },
  {
    name: 'Tonic water',
    category: 'Bar',
    unit: 'can',
    bought: ['tray', 24, 1080],
    supplier: DRINKS,
    tax: 18,
    reorder: [24, 48],
    opening: [3, 0],
  },
  {
    name: 'Paper napkins',
    category: 'Service',
    unit: 'pcs',
    bought: ['pack', 200, 25],
    supplier: PROVISIONS,
    tax: 18,
    reorder: [600, 2000],
    opening: [12, 2],
  },
  {
    name: 'Frozen peas',
    category: 'Vegetables',
    unit: 'kg',
    bought: [null, 1, 95],
    supplier: PROVISIONS,
    opening: [0, 0],
    isActive: false,
  },
];

/**
 * Numbers start at 1, so the first item has number 1. A name that is not in ITEMS raises no error:
 * findIndex gives -1, the number becomes 0, and the id matches no item.
 */
export const itemId = (name: string) =>
  sampleId('stock item', ITEMS.findIndex((item) => item.name === name) + 1);
/**
 * Takes the position counted from 0 and adds 1, so supplier 0 has number 1, in step with the ids
 * in sampleSuppliers.
 */
export const supplierId = (index: number) => sampleId('supplier', index + 1);

/**
 * The closed supplier is recognised by its name alone, so renaming it in the table without
 * changing this comparison would make it active.
 */
export const sampleSuppliers = (): SupplierRecord[] =>
  SUPPLIERS.map((supplier, index) => ({
    id: supplierId(index),
    hotelId,
    isActive: supplier.name !== 'Old City Traders',
    ...supplier,
  }));

/**
 * Fills in what the short rows leave out: tax becomes 5, missing reorder figures become null and
 * the item is active. The sku joins the category's first three letters with the position, so
 * paneer, tenth in the list, gets DAI-10. Moving a row therefore changes its sku as well as its
 * id.
 */
export const sampleItems = (): StockItemRecord[] =>
  ITEMS.map(({ name, category, unit, bought, supplier, tax = 5, reorder, isActive = true }, index) => ({
    id: itemId(name),
    hotelId,
    name,
    sku: `${category.slice(0, 3).toUpperCase()}-${String(index + 1).padStart(2, '0')}`,
    category,
    unit,
    purchaseUnit: bought[0],
    purchaseFactor: bought[1],
    reorderLevel: reorder?.[0] ?? null,
    reorderQuantity: reorder?.[1] ?? null,
    taxPercent: tax,
    defaultSupplierId: supplierId(supplier),
    isActive,
  }));

/** What one portion uses, by the dish's name. All other dishes have no recipe yet. */
export const RECIPES: Record<string, Record<string, number>> = {
  'Dal Baati Bites': { 'Toor dal': 0.12, 'Wheat flour': 0.15, Ghee: 0.06, Onions: 0.04 },
  'Paneer Butter Masala': {
    Paneer: 0.22,
    Butter: 0.04,
    Cream: 0.06,
    Tomatoes: 0.25,
    Onions: 0.1,
    'Red chilli': 10,
  },
  'Laal Maas Tikka': { Mutton: 0.22, Yoghurt: 0.06, 'Red chilli': 12, Ghee: 0.01 },
  'Mutton Biryani': { Mutton: 0.2, 'Basmati rice': 150, Yoghurt: 0.05, Ghee: 0.02, Mint: 15 },
  'Dal Makhani': { 'Toor dal': 0.15, Butter: 0.05, Cream: 0.04, Tomatoes: 0.1, Onions: 0.08, Mint: 5 },
  'Jeera Rice': { 'Basmati rice': 140, Ghee: 0.015 },
  'Butter Naan': { 'Wheat flour': 0.1, Butter: 0.02 },
  'Masala Chai': { 'Assam tea': 5, Milk: 0.15, Sugar: 0.01 },
  'Sweet Lassi': { Yoghurt: 0.25, Sugar: 0.03 },
  'Rajasthani Thali': {
    'Toor dal': 0.1,
    'Basmati rice': 120,
    'Wheat flour': 0.2,
    Ghee: 0.05,
    Butter: 0.03,
    Paneer: 0.12,
    Yoghurt: 0.1,
    Tomatoes: 0.1,
    Onions: 0.1,
  },
  'Jungli Murgh': { Chicken: 0.35, Ghee: 0.03, 'Red chilli': 10 },
  'Club Sandwich': { Chicken: 0.12, Butter: 0.03, Tomatoes: 0.08 },
  'Roasted Tomato Soup': { Tomatoes: 0.35, Cream: 0.06, Butter: 0.01 },
  'Gulab Jamun': { Milk: 0.25, Sugar: 0.06, Ghee: 0.03 },
  Jaljeera: { Mint: 20, Sugar: 0.01 },
  'Rose Gin Fizz': { Gin: 0.06, 'Tonic water': 1, Sugar: 0.01 },
};
