/*
 * Builds order lines and orders as plain records, and sends waiting dishes to the kitchen.
 * `newLine` copies what a bill needs from the menu and marks the line 'pending', the status that
 * `writeTickets` looks for and turns into 'fired'. Ids, numbers and the time come from the caller.
 */
import type { DishRecord, OrderLineRecord, OrderRecord, OutletRecord } from './food-types';

/** A dish with some of its options, as it goes onto a bill. */
export function newLine(
  id: string,
  outlet: OutletRecord,
  dish: DishRecord,
  { quantity = 1, optionIds = [], notes }: { quantity?: number; optionIds?: string[]; notes?: string },
): OrderLineRecord {
  // Options follow the menu's order, not that of `optionIds`.
  const options = dish.modifierGroups.flatMap((group) =>
    group.options.filter((option) => optionIds.includes(option.id)),
  );
  // Values are copied, so a later price change leaves the bill alone. The unit price includes
  // options but not the quantity: 250 with options at 40 and 30 gives 320.
  return {
    id,
    menuItemId: dish.id,
    name: dish.name,
    quantity,
    unitPrice: options.reduce((sum, { price }) => sum + Number(price), dish.price),
    taxPercent: dish.taxPercent ?? outlet.taxPercent,
    prepMinutes: dish.prepMinutes ?? outlet.defaultPrepMinutes,
    station: outlet.stations.includes(dish.station) ? dish.station : (outlet.stations[0] ?? 'kitchen'),
    options: options.map(({ name }) => name),
    notes: notes?.trim() || null,
    status: 'pending',
    voidReason: null,
  };
}

/**
 * `newOrder` has no defaults for these, so the caller must give them. The name hides TypeScript's
 * own `Required` in this file.
 */
type Required = 'id' | 'orderNumber' | 'businessDate' | 'createdAt' | 'channel' | 'source';

export function newOrder(
  outlet: OutletRecord,
  given: Pick<OrderRecord, Required> & Partial<OrderRecord>,
): OrderRecord {
  // `given` comes last and wins over each default.
  return {
    hotelId: outlet.hotelId,
    outletId: outlet.id,
    promisedAt: null,
    guestName: null,
    covers: null,
    notes: null,
    currency: 'INR',
    serviceChargePercent: outlet.serviceChargePercent,
    tableNumber: null,
    stayId: null,
    roomUnitId: null,
    customerId: null,
    parentOrderId: null,
    payFirst: false,
    lines: [],
    tickets: [],
    acceptedAt: null,
    pickedUpAt: null,
    dispatchedAt: null,
    servedAt: null,
    cancelled: null,
    settled: null,
    claims: [],
    assignments: [],
    receipt: null,
    ...given,
  };
}

/** Writes a ticket for each station that has something held back among `from`, and gives the dishes on them. */
export function writeTickets(
  order: OrderRecord,
  {
    from = order.lines,
    now,
    newId,
    firstNumber,
    deliveryMinutes,
  }: {
    from?: readonly OrderLineRecord[];
    now: Date;
    newId: () => string;
    firstNumber: number;
    deliveryMinutes: number;
  },
): OrderLineRecord[] {
  // Lines already fired or void are skipped, so dishes added later get tickets of their own.
  const held = from.filter(({ status }) => status === 'pending');
  const inMinutes = (minutes: number) => new Date(now.getTime() + minutes * 60_000).toISOString();
  // Needs at least one line, as the maximum of nothing is -Infinity, which makes no valid date.
  const longest = (lines: OrderLineRecord[]) => Math.max(...lines.map(({ prepMinutes }) => prepMinutes));
  // Stations are numbered by first appearance: two of them from 12 get KOT-12 and KOT-13.
  [...new Set(held.map(({ station }) => station))].forEach((station, index) => {
    const lines = held.filter((line) => line.station === station);
    order.tickets.push({
      id: newId(),
      kotNumber: `KOT-${firstNumber + index}`,
      station,
      status: 'new',
      lineIds: lines.map(({ id }) => id),
      createdAt: now.toISOString(),
      dueAt: inMinutes(longest(lines)),
    });
  });
  for (const line of held) line.status = 'fired';
  // The slowest dish decides: 25 and 5 minutes with 10 for delivery promise 35. An earlier promise
  // is overwritten.
  order.promisedAt = inMinutes(longest(held) + deliveryMinutes);
  return held;
}
