/*
 * Builds a stock store with a believable past by replaying events through the booking functions.
 * Openings, morning transfers, waste, deliveries, a stock count and kitchen orders are first
 * collected as events with a time, in no particular order. They are then sorted and run one by
 * one, so each sees only what was booked before it. Code that reads balances or the number of
 * receipts must therefore stay inside an event's callback; run during collection, it would find an
 * empty store.
 */
import { addDays, hotelTime } from '../dates';
import type { OrderRecord } from '../food/food-types';
import { sampleId } from '../sample-id';
import { bookIngredients } from './kitchen-use';
import { balanceAt, book, toQuantity, type Occasion } from './ledger';
import { receive } from './purchases';
import {
  itemId,
  ITEMS,
  LOCATIONS,
  RECIPES,
  sampleItems,
  sampleSuppliers,
  supplierId,
} from './sample-catalogue';
import type { PurchaseOrderRecord, ReceiptRecord, StockStore } from './stock-types';

const hotelId = sampleId('hotel', 2);
/**
 * These numbers are the positions of the first three rows of LOCATIONS, counted from 1.
 */
const [store, kitchen, bar] = [1, 2, 3].map((number) => sampleId('stock location', number)) as [
  string,
  string,
  string,
];

/** In purchase units, at each item's usual price. */
type Wanted = [name: string, quantity: number];

/**
 * Days count from the open business day, so -12 is twelve days before it and the sample never
 * grows old.
 */
interface SampleOrder {
  /**
   * A position in the supplier table, counted from 0.
   */
  supplier: number;
  /**
   * The stored status. Orders that have arrived in part or in full stay 'approved' here, and their
   * receipts make the difference.
   */
  status: PurchaseOrderRecord['status'];
  /** Days from the open business day. */
  ordered: number;
  expected: number | null;
  /**
   * The lists in arrived follow the order of these lines: [2, 0, 5] brings 2 of the first, none of
   * the second and 5 of the third.
   */
  lines: Wanted[];
  closeReason?: string;
  notes?: string;
  /** What has come of each line, by the day it came. */
  arrived?: Record<number, number[]>;
}

/** One in each status: received, partly, approved, draft, cancelled, closed. */
const ORDERS: SampleOrder[] = [
  {
    supplier: 0,
    status: 'approved',
    ordered: -12,
    expected: -10,
    lines: [
      ['Basmati rice', 2],
      ['Cooking oil', 1],
      ['Paper napkins', 5],
    ],
    arrived: { [-10]: [2, 0, 5], [-9]: [0, 1, 0] },
  },
  {
    supplier: 1,
    status: 'approved',
    ordered: -2,
    expected: 0,
    lines: [
      ['Paneer', 10],
      ['Butter', 12],
      ['Milk', 2],
    ],
    arrived: { 0: [0, 12, 1] },
    notes: 'Paneer only if made today.',
  },
  {
    supplier: 3,
    status: 'approved',
    ordered: -1,
    expected: 2,
    lines: [['Mutton', 12]],
  },
  {
    supplier: 4,
    status: 'draft',
    ordered: 0,
    expected: 4,
    lines: [
      ['Gin', 3],
      ['Tonic water', 2],
    ],
  },
  {
    supplier: 0,
    status: 'cancelled',
    ordered: -6,
    expected: -3,
    lines: [['Assam tea', 10]],
    closeReason: 'Ordered twice',
  },
  {
    supplier: 2,
    status: 'closed',
    ordered: -5,
    expected: -4,
    lines: [
      ['Tomatoes', 20],
      ['Onions', 25],
    ],
    arrived: { [-4]: [20, 10] },
    closeReason: 'No good onions on the market this week',
  },
];

/** From the main store to the kitchen each morning, in counting units. */
const MORNING: Wanted[] = [
  ['Tomatoes', 1.5],
  ['Onions', 2],
  ['Milk', 2],
  ['Yoghurt', 0.8],
  ['Wheat flour', 3],
  ['Assam tea', 50],
  ['Paper napkins', 100],
];

/**
 * Amounts are in counting units and leave the kitchen. The day also makes the id of the entry, so
 * two rows for the same day would share one.
 */
const WASTE: [day: number, name: string, quantity: number, reason: string][] = [
  [-9, 'Tomatoes', 1.2, 'Crushed in the crate'],
  [-6, 'Yoghurt', 1, 'Past its date'],
  [-3, 'Milk', 1.5, 'Fridge left open'],
  [-1, 'Paneer', 0.6, 'Past its date'],
];

/** A fortnight of a hotel's stock: each entry is booked as the app would, so all figures follow from it. */
export function sampleStock(
  businessDay: string,
  now: Date,
  dishes: readonly { id: string; name: string }[],
  orders: readonly OrderRecord[],
): StockStore {
  // The locations are cloned because LOCATIONS is shared by the module, and a change in one store
  // would otherwise show up in the next.
  const stock: StockStore = {
    items: sampleItems(),
    locations: structuredClone(LOCATIONS),
    movements: [],
    counts: [],
    recipes: new Map(
      dishes.flatMap(({ id, name }) => {
        // A dish without a sample recipe gets no entry in the map, just as when its recipe is
        // emptied in the app.
        const uses = Object.entries(RECIPES[name] ?? {});
        return uses.length > 0
          ? [[id, uses.map(([item, quantity]) => ({ stockItemId: itemId(item), quantity }))]]
          : [];
      }),
    ),
    suppliers: sampleSuppliers(),
    purchaseOrders: [],
    receipts: [],
  };
  const day = (from: number) => addDays(businessDay, from);
  const events: { occasion: Occasion; happens: (occasion: Occasion) => void }[] = [];
  // Only notes down the event; nothing is booked until the loop at the end.
  const at = (from: number, time: string, happens: (occasion: Occasion) => void) => {
    // An event that would lie in the future is stamped with the present. If it is 09:00 on the
    // open day, the delivery planned for 10:20 gets 09:00.
    const instant = Math.min(hotelTime(day(from), time).getTime(), now.getTime());
    const createdAt = new Date(instant).toISOString();
    events.push({ occasion: { hotelId, businessDate: day(from), createdAt }, happens });
  };
  // Both halves carry the same ref and opposite quantities, so a transfer leaves the hotel's total
  // unchanged.
  const move = (occasion: Occasion, from: string, to: string, [name, quantity]: Wanted, id: string) => {
    const ref = { type: 'transfer', id };
    const moved = { stockItemId: itemId(name), ref };
    book(stock, occasion, { ...moved, type: 'transfer_out', locationId: from, quantity: -quantity });
    book(stock, occasion, { ...moved, type: 'transfer_in', locationId: to, quantity });
  };

  // Dated well before the other events written here, so that transfers and waste have something to
  // draw on.
  at(-31, '07:00', (occasion) => {
    for (const { name, bought, opening } of ITEMS) {
      const [, holds, price] = bought;
      opening.forEach((packs, index) => {
        // Mint and peas open at 0 in both places and get no movement at all.
        if (packs === 0) return;
        book(stock, occasion, {
          stockItemId: itemId(name),
          locationId: index === 0 ? store : kitchen,
          type: 'adjustment',
          quantity: packs * holds,
          unitCost: price / holds,
          reason: 'Opening stock',
          ref: { type: 'adjustment', id: sampleId('opening', 1) },
        });
      });
    }
    // One bottle and one tray go to the bar. This has to follow the openings in the same event, as
    // the store is empty before them.
    move(occasion, store, bar, ['Gin', 0.7], sampleId('transfer', 100));
    move(occasion, store, bar, ['Tonic water', 24], sampleId('transfer', 101));
  });

  for (let from = -12; from <= 0; from += 1) {
    at(from, '07:30', (occasion) => {
      // The thirteen mornings get the numbers 8 to 20, clear of 100 and 101 used above. What moves
      // on one morning shares one id.
      const id = sampleId('transfer', 20 + from);
      for (const wanted of MORNING) {
        // An item is left out for the day when the store holds less than the full amount, so these
        // transfers never push the store below zero.
        if (balanceAt(stock, itemId(wanted[0]), store) >= wanted[1])
          move(occasion, store, kitchen, wanted, id);
      }
    });
  }

  for (const [from, name, quantity, reason] of WASTE) {
    at(from, '22:40', (occasion) =>
      book(stock, occasion, {
        stockItemId: itemId(name),
        locationId: kitchen,
        type: 'wastage',
        quantity: -quantity,
        reason,
        ref: { type: 'wastage', id: sampleId('wastage', -from) },
      }),
    );
  }

  ORDERS.forEach((order, index) => {
    const { supplier, status, ordered, expected, arrived = {} } = order;
    // Ten numbers are set aside per order: the third line of the second order is 22. An eleventh
    // line would run into the next order's numbers.
    const lines = order.lines.map(([name, quantity], line) => {
      // The price is the one per purchase unit from the item table, matching the quantity, which
      // is also in purchase units.
      const item = ITEMS.find((one) => one.name === name);
      return {
        id: sampleId('purchase line', (index + 1) * 10 + line),
        stockItemId: itemId(name),
        quantity,
        unitPrice: item?.bought[2] ?? 0,
        taxPercent: item?.tax ?? 5,
      };
    });
    const purchaseOrderId = sampleId('purchase order', index + 1);
    stock.purchaseOrders.push({
      id: purchaseOrderId,
      hotelId,
      poNumber: `PO-${1001 + index}`,
      status,
      supplierId: supplierId(supplier),
      locationId: store,
      orderDate: day(ordered),
      expectedDate: expected === null ? null : day(expected),
      notes: order.notes ?? null,
      closeReason: order.closeReason ?? null,
      lines,
    });
    for (const [from, quantities] of Object.entries(arrived)) {
      // Object keys are text, so the day is turned back into a number. The callback reads the
      // number of receipts when it runs, which numbers them by time of arrival and not by order.
      // Lines with a quantity of 0 are left out, and inside flatMap the name at means the line's
      // position, not the function.
      at(Number(from), '10:20', (occasion) =>
        receive(stock, occasion, {
          ...receiptOf(stock, occasion, supplier, `INV/${2200 + index * 17}`),
          purchaseOrderId,
          lines: lines.flatMap((line, at) =>
            quantities[at]
              ? [
                  {
                    ...line,
                    id: sampleId('receipt line', stock.receipts.length * 10 + at),
                    quantity: quantities[at],
                    purchaseOrderLineId: line.id,
                    batchNumber: null,
                    expiryDate: null,
                  },
                ]
              : [],
          ),
        }),
      );
    }
  });

  // A purchase without an order or an invoice. Its line number 900 stays clear of the others,
  // which grow by ten per receipt.
  at(-2, '08:10', (occasion) =>
    receive(stock, occasion, {
      ...receiptOf(stock, occasion, 2, null),
      notes: 'From the market, for the wedding lunch',
      lines: [
        {
          id: sampleId('receipt line', 900),
          stockItemId: itemId('Tomatoes'),
          quantity: 8,
          unitPrice: 34,
          taxPercent: 0,
          purchaseOrderLineId: null,
          batchNumber: null,
          expiryDate: null,
        },
      ],
    }),
  );

  at(-5, '23:15', (occasion) => {
    const id = sampleId('stock count', 1);
    // Only items that the main store holds at that moment are counted, so the result depends on
    // the events before it.
    const lines = stock.items
      .filter((item) => balanceAt(stock, item.id, store) > 0)
      .map((item, index) => {
        const systemQuantity = balanceAt(stock, item.id, store);
        // Differences appear on the second, fifth, eighth item and so on, if at least 20 units are
        // there. A balance of 130 misses 3, as 2.6 is rounded up, and 127 are counted.
        const missing = systemQuantity >= 20 && index % 3 === 1 ? Math.ceil(systemQuantity * 0.02) : 0;
        return {
          stockItemId: item.id,
          systemQuantity,
          countedQuantity: toQuantity(systemQuantity - missing),
        };
      });
    for (const { stockItemId, systemQuantity, countedQuantity } of lines) {
      // A line that agrees needs no movement but stays in the count record.
      if (countedQuantity === systemQuantity) continue;
      book(stock, occasion, {
        stockItemId,
        locationId: store,
        type: 'count_variance',
        quantity: countedQuantity - systemQuantity,
        ref: { type: 'stock_count', id },
      });
    }
    const { businessDate } = occasion;
    stock.counts.push({
      id,
      hotelId,
      countNumber: 'SC-1001',
      businessDate,
      locationId: store,
      notes: null,
      lines,
    });
  });

  for (const order of orders) {
    if (order.hotelId !== hotelId || order.cancelled) continue;
    // Only lines that were fired or are ready have used ingredients.
    const lines = order.lines.filter(({ status }) => status === 'fired' || status === 'ready');
    const { businessDate, createdAt } = order;
    // These keep the order's own day and time, so kitchen use falls between the deliveries and
    // transfers where it belongs.
    events.push({
      occasion: { hotelId, businessDate, createdAt },
      happens: (occasion) => bookIngredients(stock, occasion, { kind: 'fired', order, lines }),
    });
  }

  // ISO times in one format sort as text in the order of time. The sort is stable, so events with
  // the same stamp run in the order they were added.
  events.sort((one, other) => one.occasion.createdAt.localeCompare(other.occasion.createdAt));
  for (const { occasion, happens } of events) happens(occasion);
  return stock;
}

/**
 * Gives the fields that sample receipts have in common; callers put the lines, and where needed
 * the order or notes, on top. It must be called before receive adds the receipt, since the number
 * is the list's length plus 1: the first is GRN-1001, the same series the app continues.
 */
function receiptOf(
  { receipts }: StockStore,
  { businessDate }: Occasion,
  supplier: number,
  invoice: string | null,
): Omit<ReceiptRecord, 'lines'> {
  const number = receipts.length + 1;
  return {
    id: sampleId('receipt', number),
    hotelId,
    grnNumber: `GRN-${1000 + number}`,
    businessDate,
    purchaseOrderId: null,
    supplierId: supplierId(supplier),
    locationId: store,
    supplierInvoiceNumber: invoice,
    supplierInvoiceDate: invoice && businessDate,
    notes: null,
  };
}
