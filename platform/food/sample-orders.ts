/*
 * Builds the food orders and till shifts of a sample hotel: a day in full swing and the six days
 * before it. The lists describe orders in brief, and build turns one of them into a record by
 * replaying its life: lines, payment claim, kitchen tickets, voids, cancellation, delivery,
 * settlement and the waiter's task. Those steps must keep their order, as later ones overwrite or
 * read what earlier ones set. Earlier days are built first, then today; one ticket counter runs
 * through both. Links between orders are set after building, and order numbers last, once
 * everything is sorted by time.
 */
import { sampleAccounts, type SampleAccount } from '../accounts/sample-accounts';
import { staysOf } from '../bookings/stays';
import { addDays, hotelTime } from '../dates';
import { businessDate } from '../hotels/business-day';
import { sumOf } from '../money';
import { sampleId } from '../sample-id';
import type { World } from '../world';
import type { ClaimRecord, DishRecord, OrderRecord, OutletRecord, TillShiftRecord } from './food-types';
import { newLine, newOrder, writeTickets } from './new-order';
import { totalsOf } from './order-state';
import { samplePicture } from './sample-pictures';

const HAVELI = sampleId('hotel', 2);
/**
 * The numbers are those that sampleOutlets gives its outlets, and must change with them.
 */
const [COURTYARD, ROOM_SERVICE, TEA] = [1, 2, 5].map((number) => sampleId('outlet', number));
/**
 * The shift that is open today. Earlier shifts are numbered from 2.
 */
const TILL = sampleId('till', 1);

/** Who sleeps in which sample stay. */
const STAYS = { Meenakshi: 50, Oliver: 52, Farida: 54 };

/** How far an order has come; "held" is not with the kitchen yet. */
const PROGRESS = ['held', 'new', 'preparing', 'ready', 'picked up', 'on the way', 'served'] as const;
type Progress = (typeof PROGRESS)[number];

/**
 * A bare string is one portion without options. The text in taken voids the line and becomes the
 * reason.
 */
type SampleLine =
  string | [dish: string, quantity: number, more?: { options?: string[]; notes?: string; taken?: string }];

/**
 * The picked fields go to the order as they stand. The time in cancelled or receipt is only a
 * filler, which build replaces.
 */
interface SampleOrder extends Partial<
  Pick<OrderRecord, 'covers' | 'notes' | 'tableNumber' | 'guestName' | 'cancelled' | 'receipt'>
> {
  /**
   * The courtyard restaurant when left out.
   */
  outlet?: string;
  /**
   * Counted back from the platform's start, so the orders look equally fresh whenever it starts.
   */
  minutesAgo: number;
  is: Progress;
  dishes: SampleLine[];
  /** Ordered by a guest: by QR code from this account, or from the stay link. */
  by?: SampleAccount | 'stay link';
  /** For a delivery. */
  to?: keyof typeof STAYS;
  /**
   * Cash without a till is settled as plain cash, but belongs to no till shift.
   */
  paid?: 'cash' | 'card' | 'upi' | 'room' | 'cash without a till';
  /**
   * Pending unless a status is given.
   */
  claim?: Partial<Pick<ClaimRecord, 'status' | 'rejectReason'>> & {
    utr: string;
    screenshot?: 'payment-1.png' | 'payment-2.png';
  };
  /**
   * These minutes also count back from the platform's start, not from the order: a task given 410
   * minutes ago on an order of 420 minutes ago came ten minutes after it.
   */
  staff?: [
    who: SampleAccount,
    answer: 'assigned' | 'accepted' | 'declined' | 'completed',
    minutesAgo: number,
  ];
  /** Adds to the order before it. */
  isAddOn?: boolean;
}

/**
 * Option names must match the menu's spelling, since an unknown one is left out without an error.
 */
const MEDIUM = { options: ['Medium'] };
const MILD = { options: ['Mild'] };

/** What waiters have taken today, oldest first. */
const POS: SampleOrder[] = [
  {
    minutesAgo: 250,
    is: 'served',
    tableNumber: '3',
    covers: 2,
    dishes: [
      ['Club Sandwich', 2, { options: ['Brown'] }],
      ['Masala Chai', 2],
    ],
    paid: 'cash',
  },
  {
    minutesAgo: 215,
    is: 'served',
    tableNumber: '6',
    covers: 1,
    to: 'Meenakshi',
    dishes: ['Rajasthani Thali', 'Sweet Lassi'],
    paid: 'room',
  },
  {
    minutesAgo: 190,
    is: 'served',
    tableNumber: '10',
    covers: 4,
    dishes: [
      ['Dal Makhani', 2],
      ['Butter Naan', 6],
      ['Gulab Jamun', 4],
    ],
    paid: 'card',
  },
  {
    outlet: TEA,
    minutesAgo: 160,
    is: 'served',
    guestName: 'Sanjay Bhandari',
    dishes: [
      ['Onion Kachori', 4],
      ['Masala Chai', 4],
    ],
    paid: 'cash without a till',
  },
  {
    minutesAgo: 85,
    is: 'served',
    tableNumber: '1',
    covers: 3,
    dishes: ['Ker Sangri', 'Dal Makhani', ['Butter Naan', 4], 'Warm Chocolate Brownie'],
  },
  {
    minutesAgo: 55,
    is: 'new',
    guestName: 'Leela Thomas',
    dishes: ['Grilled Vegetable Pizza'],
    cancelled: { at: '', reason: 'Guest had to catch a train', byRestaurant: false },
  },
  {
    minutesAgo: 44,
    is: 'preparing',
    tableNumber: '11',
    covers: 2,
    notes: 'Birthday: candle on the dessert',
    dishes: [
      ['Jungli Murgh', 1, { ...MEDIUM, notes: 'No onion' }],
      ['Butter Naan', 3],
    ],
  },
  {
    minutesAgo: 26,
    is: 'preparing',
    tableNumber: '9',
    covers: 2,
    dishes: [
      'Penne Arrabbiata',
      ['Roasted Tomato Soup', 1, { taken: 'Guest changed her mind' }],
      'Sweet Lassi',
    ],
  },
  {
    outlet: ROOM_SERVICE,
    minutesAgo: 22,
    is: 'ready',
    to: 'Farida',
    dishes: ['Masala Omelette', ['Masala Chai', 2]],
  },
  {
    minutesAgo: 12,
    is: 'preparing',
    tableNumber: '8',
    covers: 3,
    dishes: [
      ['Paneer Butter Masala', 2, { options: ['Hot', 'Extra butter'] }],
      ['Butter Naan', 4],
      ['Jeera Rice', 1, { notes: 'Little salt' }],
    ],
  },
  {
    minutesAgo: 4,
    is: 'held',
    tableNumber: '2',
    covers: 2,
    dishes: ['Roasted Tomato Soup', ['Paneer Butter Masala', 1, MEDIUM]],
  },
  {
    minutesAgo: 2,
    is: 'new',
    tableNumber: '5',
    covers: 4,
    dishes: [
      ['Rajasthani Thali', 3],
      ['Sweet Lassi', 2],
      ['Fresh Lime Soda', 2, { notes: 'One sweet, one salted' }],
    ],
  },
];

/** What guests have ordered themselves, oldest first. */
const GUESTS: SampleOrder[] = [
  {
    outlet: ROOM_SERVICE,
    minutesAgo: 420,
    is: 'served',
    by: 'guest',
    to: 'Meenakshi',
    dishes: ['Poha', 'Masala Chai'],
    staff: ['waiter', 'completed', 410],
    receipt: {
      status: 'resolved',
      note: 'Nobody came to the room.',
      resolution: 'handover_verified',
      at: null,
    },
  },
  {
    outlet: ROOM_SERVICE,
    minutesAgo: 300,
    is: 'served',
    by: 'guest',
    to: 'Meenakshi',
    dishes: ['Roasted Tomato Soup', 'Butter Naan'],
    staff: ['secondWaiter', 'completed', 290],
    receipt: { status: 'confirmed', note: null, resolution: null, at: null },
  },
  {
    minutesAgo: 230,
    is: 'served',
    by: 'guest',
    tableNumber: '7',
    dishes: ['Dal Baati Bites', 'Masala Chai'],
    claim: { utr: '534911820447', status: 'approved' },
    paid: 'upi',
    staff: ['waiter', 'completed', 220],
  },
  {
    minutesAgo: 140,
    is: 'held',
    by: 'stay link',
    to: 'Oliver',
    dishes: [['Laal Maas Tikka', 1, MILD]],
    cancelled: { at: '', reason: 'The charcoal grill is being repaired', byRestaurant: true },
  },
  {
    minutesAgo: 120,
    is: 'held',
    by: 'guest',
    tableNumber: '7',
    dishes: [['Kesar Kulfi', 2]],
    claim: { utr: '534911821902' },
    cancelled: { at: '', reason: 'Guest left the restaurant', byRestaurant: false },
  },
  {
    outlet: ROOM_SERVICE,
    minutesAgo: 95,
    is: 'served',
    by: 'guest',
    to: 'Meenakshi',
    dishes: ['Dal Baati Bites', ['Masala Chai', 2]],
    staff: ['secondWaiter', 'completed', 88],
    receipt: {
      status: 'disputed',
      note: 'One chai is missing and the baati were cold.',
      resolution: null,
      at: null,
    },
  },
  {
    outlet: ROOM_SERVICE,
    minutesAgo: 58,
    is: 'served',
    by: 'guest',
    to: 'Meenakshi',
    dishes: [['Club Sandwich', 1, { options: ['Multigrain'] }]],
    staff: ['waiter', 'completed', 50],
    receipt: { status: 'awaiting', note: null, resolution: null, at: null },
  },
  {
    minutesAgo: 40,
    is: 'preparing',
    by: 'guest',
    tableNumber: '14',
    dishes: [
      ['Paneer Butter Masala', 1, MILD],
      ['Butter Naan', 2],
    ],
    claim: { utr: '534911824415', status: 'approved' },
    paid: 'upi',
    staff: ['secondWaiter', 'accepted', 30],
  },
  {
    minutesAgo: 36,
    is: 'on the way',
    by: 'stay link',
    to: 'Meenakshi',
    dishes: ['Dal Makhani', 'Jeera Rice'],
    claim: { utr: '534911824787', status: 'approved' },
    paid: 'upi',
    staff: ['waiter', 'accepted', 30],
  },
  {
    minutesAgo: 3,
    is: 'held',
    by: 'stay link',
    to: 'Meenakshi',
    isAddOn: true,
    dishes: [['Gulab Jamun', 2]],
    claim: { utr: '534911829930' },
  },
  {
    outlet: ROOM_SERVICE,
    minutesAgo: 32,
    is: 'picked up',
    by: 'guest',
    to: 'Oliver',
    dishes: ['Rajasthani Thali'],
    staff: ['secondWaiter', 'accepted', 25],
  },
  {
    minutesAgo: 24,
    is: 'ready',
    by: 'twoStepGuest',
    tableNumber: '15',
    dishes: ['Mirchi Vada', 'Fresh Lime Soda'],
    claim: { utr: '534911826013', status: 'approved' },
    paid: 'upi',
    staff: ['waiter', 'accepted', 20],
  },
  {
    minutesAgo: 19,
    is: 'held',
    by: 'guest',
    tableNumber: '7',
    dishes: ['Penne Arrabbiata'],
    claim: { utr: '534911826650', status: 'rejected', rejectReason: 'No such credit in the hotel’s account' },
  },
  {
    minutesAgo: 16,
    is: 'preparing',
    by: 'stay link',
    to: 'Oliver',
    dishes: ['Grilled Vegetable Pizza', 'Fresh Lime Soda'],
    claim: { utr: '534911827106', status: 'approved' },
    paid: 'upi',
  },
  {
    minutesAgo: 10,
    is: 'held',
    by: 'stay link',
    to: 'Oliver',
    dishes: [
      ['Club Sandwich', 1, { options: ['White'] }],
      ['Roasted Tomato Soup', 1, { taken: 'Soup is finished for today' }],
    ],
    claim: { utr: '534911828240', screenshot: 'payment-1.png' },
  },
  {
    outlet: ROOM_SERVICE,
    minutesAgo: 8,
    is: 'new',
    by: 'twoStepGuest',
    to: 'Farida',
    notes: 'Please knock, the bell is loud',
    dishes: [
      ['Paneer Butter Masala', 1, MEDIUM],
      ['Butter Naan', 2],
    ],
    staff: ['waiter', 'assigned', 3],
  },
  {
    minutesAgo: 7,
    is: 'new',
    by: 'twoStepGuest',
    tableNumber: '12',
    dishes: [['Rajasthani Thali', 2]],
    claim: { utr: '534911828871', status: 'approved' },
    paid: 'upi',
    staff: ['secondWaiter', 'declined', 4],
  },
  {
    minutesAgo: 5,
    is: 'held',
    by: 'twoStepGuest',
    tableNumber: '4',
    dishes: ['Dal Makhani', ['Butter Naan', 3], 'Sweet Lassi'],
    claim: { utr: '534911829355', screenshot: 'payment-2.png' },
  },
  {
    outlet: ROOM_SERVICE,
    minutesAgo: 2,
    is: 'held',
    by: 'guest',
    to: 'Meenakshi',
    dishes: ['Masala Omelette', 'Masala Chai'],
  },
  { minutesAgo: 1, is: 'held', by: 'guest', tableNumber: '7', dishes: ['Dal Baati Bites', 'Jaljeera'] },
];

/** How the tills of the days before were counted, the latest first: too little, too much, or right. */
const EARLIER_TILLS: [variance: number, notes: string | null][] = [
  [0, null],
  [-20, 'Gave change for a taxi'],
  [50, 'Table 4 wanted no change'],
  [0, null],
  [0, null],
  [0, null],
];

/** What is ordered on such a day, as the hour and the table. */
const EARLIER_ORDERS: [
  time: string,
  table: string,
  paid: NonNullable<SampleOrder['paid']>,
  ...SampleLine[],
][] = [
  ['12:40', '4', 'cash', ['Rajasthani Thali', 2], ['Sweet Lassi', 2]],
  ['13:10', '9', 'card', 'Penne Arrabbiata', 'Grilled Vegetable Pizza', ['Fresh Lime Soda', 2]],
  ['16:20', '2', 'cash', ['Masala Chai', 3], ['Mirchi Vada', 2]],
  ['19:45', '7', 'upi', 'Ker Sangri', 'Dal Makhani', ['Butter Naan', 5], ['Kesar Kulfi', 2]],
  ['20:30', '1', 'cash', ['Jungli Murgh', 2, MEDIUM], ['Butter Naan', 6], 'Jeera Rice'],
];

interface Menus {
  outlets: OutletRecord[];
  dishes: DishRecord[];
}

/** Rathore Haveli in the middle of a meal, with the week behind it. */
export function sampleOrders(
  world: World,
  menus: Menus,
): { orders: OrderRecord[]; tillShifts: TillShiftRecord[] } {
  const day = businessDate(world, HAVELI);
  const start = world.startedAt.getTime();
  const staying = staysOf(world, HAVELI);
  // From the guest's name to the stay found for it. A stay that is not among those of the hotel
  // leaves undefined, and the order is then built without stay or room.
  const stays = Object.fromEntries(
    Object.entries(STAYS).map(([name, number]) => [
      name,
      staying.find(({ stay }) => stay.id === sampleId('stay', number)),
    ]),
  );
  // Shared by all calls of build, so ticket numbers run on from one order and day to the next.
  let tickets = 0;

  // The number feeds the ids of the order, its lines, claim and task, so it must be unique among
  // all orders built here. What remains in given is spread into the new order, so a field added to
  // SampleOrder that is not part of an order must be taken out here too.
  function build(sample: SampleOrder, number: number, createdAt: Date, businessDay: string): OrderRecord {
    const {
      by,
      to,
      paid,
      claim,
      staff,
      is,
      isAddOn,
      dishes,
      minutesAgo,
      outlet: outletId,
      ...given
    } = sample;
    // A time so many minutes after the order, but never later than the platform's start. For an
    // order made 8 minutes ago, at(3) is 5 minutes ago, while at(24) is the start itself.
    const at = (minutes: number) => new Date(Math.min(createdAt.getTime() + minutes * 60_000, start));
    const outlet = menus.outlets.find(({ id }) => id === (outletId ?? COURTYARD));
    const guest = to && stays[to];
    // Only orders by QR code have an account. One from the stay link is known by its stay alone.
    const account = by && by !== 'stay link' ? sampleAccounts[by] : undefined;
    if (!outlet) throw new Error('A sample order is from no outlet.');

    // A table outweighs the stay: the thali at table 6 is eaten in the restaurant, yet keeps its
    // stay so that it can be charged to the room.
    const isDelivery = to !== undefined && !given.tableNumber;
    // A guest's name in the sample replaces the one worked out here, as given is spread after it.
    // Orders from the stay link are paid first, and those by QR code only when they are not
    // delivered to a room.
    const order = newOrder(outlet, {
      id: sampleId('food order', number),
      orderNumber: '',
      businessDate: businessDay,
      createdAt: createdAt.toISOString(),
      channel: isDelivery ? 'room_service' : given.tableNumber ? 'dine_in' : 'takeaway',
      source: account ? 'guest_qr' : by ? 'guest_portal' : 'pos',
      guestName:
        guest?.reservation.booking.guestName ?? (account ? `${account.firstName} ${account.lastName}` : null),
      stayId: guest?.stay.id ?? null,
      roomUnitId: guest?.stay.roomUnitId ?? null,
      customerId: account?.id ?? null,
      payFirst: by === 'stay link' || (account !== undefined && !isDelivery),
      ...given,
      lines: dishes.map((line, index) => {
        // Wrapping a bare string in an array lets both forms share the same defaults.
        const [name, quantity = 1, { options = [], notes } = {}] = typeof line === 'string' ? [line] : line;
        // The outlet must match too, because several outlets sell dishes of the same name as
        // separate records.
        const dish = menus.dishes.find((one) => one.outletId === outlet.id && one.name === name);
        if (!dish) throw new Error(`${outlet.name} has no ${name}.`);
        const offered = dish.modifierGroups.flatMap((group) => group.options);
        // The ids come in the menu's order, not in that of the sample. Nothing here checks that a
        // required choice was made.
        const optionIds = offered.filter((option) => options.includes(option.name)).map(({ id }) => id);
        // Twenty numbers are set aside for each order: order 3 has 60 to 79. A twenty-first line
        // would take the first id of the next order.
        return newLine(sampleId('order line', number * 20 + index), outlet, dish, {
          quantity,
          optionIds,
          notes,
        });
      }),
    });
    // The guest has paid for all that was ordered; what was sold out came off the bill later.
    if (claim) {
      const { screenshot, utr, status = 'pending', rejectReason = null } = claim;
      // The claim is sent a minute after the order and reviewed at three, the same moment at which
      // a guest's order goes to the kitchen and an approved payment settles it.
      order.claims.push({
        id: sampleId('payment claim', number),
        amount: totalsOf(order).total,
        utr,
        proof: screenshot ? samplePicture(screenshot) : null,
        status,
        createdAt: at(1).toISOString(),
        upiId: outlet.upiId,
        rejectReason,
        reviewedAt: status === 'pending' ? null : at(3).toISOString(),
      });
    }

    // The place in PROGRESS, from 0 for held to 6 for served. The comparisons below rest on it, so
    // a new stage in the list moves them all.
    const step = PROGRESS.indexOf(is);
    // A held order gets neither a time of acceptance nor tickets.
    if (step > 0) {
      // A waiter's order goes to the kitchen at once, a guest's after three minutes.
      const fired = by ? at(3) : createdAt;
      order.acceptedAt = fired.toISOString();
      // Read before writeTickets runs, since newId raises the counter with each call.
      const first = tickets + 1;
      writeTickets(order, {
        now: fired,
        newId: () => sampleId('kitchen ticket', (tickets += 1)),
        firstNumber: first,
        deliveryMinutes: isDelivery ? 10 : 0,
      });
      for (const ticket of order.tickets) {
        // Steps 1 to 3 pick new, preparing and ready. From picked up onwards the index runs past
        // the end, and the ticket counts as bumped.
        ticket.status = (['new', 'preparing', 'ready'] as const)[step - 1] ?? 'bumped';
      }
      // Has to come before the voids, or it would turn a line that was taken off back to ready.
      if (step > 2) for (const line of order.lines) line.status = 'ready';
    }
    // Lines were made from the dishes one for one, so the same index finds the line to void.
    dishes.forEach((line, index) => {
      const taken = typeof line === 'string' ? undefined : line[2]?.taken;
      if (taken) Object.assign(order.lines[index] ?? {}, { status: 'void', voidReason: taken });
    });
    if (order.cancelled) {
      // A new object, because the sample is a constant that serves each platform started in this
      // process. The receipt below is copied for the same reason.
      order.cancelled = { ...order.cancelled, at: at(10).toISOString() };
      // Replaces the status set from the step above, so a cancelled order leaves no open ticket.
      for (const ticket of order.tickets) ticket.status = 'cancelled';
    }
    // Picked up is step 4, on the way 5 and served 6. Only deliveries have the first two times,
    // while orders at a table or to take away can be served as well. An order on the way for 36
    // minutes in all was picked up 12 minutes ago and sent out 11 minutes ago.
    if (isDelivery && step > 3) order.pickedUpAt = at(24).toISOString();
    if (isDelivery && step > 4) order.dispatchedAt = at(25).toISOString();
    if (step > 5) order.servedAt = at(31).toISOString();
    if (order.receipt) order.receipt = { ...order.receipt, at: at(38).toISOString() };

    // Room deliveries ordered from an account go on the room once they are served, without a paid
    // entry in the sample. Those from the stay link have no account and are settled through their
    // claim.
    const isCharged = isDelivery && account && order.servedAt;
    const method = isCharged ? 'room' : paid === 'cash without a till' ? 'cash' : paid;
    // Without a method the order stays open, as the one served at table 1 does.
    if (method) {
      // A claimed payment settles with its review at three minutes, others 45 minutes after the
      // order. Card payments get a slip number, so order 3 has SLIP 4103. The shift depends on
      // paid, not on method: a delivery charged to the room without it has none, while the thali a
      // waiter put on a room bill does belong to the till.
      order.settled = {
        at: at(claim ? 3 : 45).toISOString(),
        businessDate: order.businessDate,
        method,
        reference: claim?.utr ?? (method === 'card' ? `SLIP ${4100 + number}` : null),
        tillShiftId: paid && paid !== 'cash without a till' ? TILL : null,
      };
    }
    if (staff) {
      const [who, status, ago] = staff;
      // Counts back from the platform's start, unlike at, which counts forward from the order.
      const when = (minutes: number) => new Date(start - minutes * 60_000).toISOString();
      // An order has one task at most, so the order's number can serve for its id. An answer
      // follows a minute after the task is given, and completion falls together with serving.
      order.assignments.push({
        id: sampleId('food task', number),
        staffId: sampleAccounts[who].id,
        status,
        assignedAt: when(ago),
        answeredAt: status === 'assigned' ? null : when(ago - 1),
        declineReason: status === 'declined' ? 'Busy with a large table' : null,
        completedAt: status === 'completed' ? order.servedAt : null,
      });
    }
    return order;
  }

  const tillShifts: TillShiftRecord[] = [];
  const orders: OrderRecord[] = [];
  EARLIER_TILLS.forEach(([variance, notes], index) => {
    // Index 0 is yesterday, in step with the list that begins with the latest day.
    const date = addDays(day, -index - 1);
    const id = sampleId('till', index + 2);
    // Leaves out one or two of the five orders so that the days differ: yesterday loses the
    // fourth, the day before it the third. The index in the second callback counts only those that
    // are left.
    const ofDay = EARLIER_ORDERS.filter((_, row) => (row + index) % 4 !== 3).map(
      ([time, tableNumber, paid, ...dishes], row) => {
        const sample: SampleOrder = { minutesAgo: 0, is: 'served', tableNumber, covers: 2, dishes, paid };
        // Each day has ten numbers, from 101 for yesterday and from 111 for the day before.
        // Today's orders count from 1 and must stay below 101, or their ids would meet.
        const order = build(sample, 101 + index * 10 + row, hotelTime(date, time), date);
        // Moves the payment from today's till, which build has entered, to the shift of that day.
        if (order.settled) order.settled.tillShiftId = id;
        return order;
      },
    );
    // Only cash lies in the drawer; card, UPI and room charges do not change the count.
    const cash = sumOf(
      ofDay.filter(({ settled }) => settled?.method === 'cash').map((order) => totalsOf(order).total),
    );
    // The count is the float, the day's cash and the variance. Had 3,000 been paid in cash on the
    // day with -20, it would be 2,000 + 3,000 - 20 = 4,980. The shift spans its orders: the
    // earliest comes at 12:40, and the latest, at 20:30, is settled by 21:15.
    tillShifts.push({
      id,
      outletId: sampleId('outlet', 1),
      businessDate: date,
      openedAt: hotelTime(date, '11:30').toISOString(),
      openingFloat: 2000,
      closedAt: hotelTime(date, '23:10').toISOString(),
      countedCash: sumOf([2000, cash, variance]),
      notes,
    });
    orders.push(...ofDay);
  });

  // All of these belong to the current business day, even when the minutes reach back past
  // midnight.
  const today = [...POS, ...GUESTS].map((sample, index) =>
    build(sample, index + 1, new Date(start - sample.minutesAgo * 60_000), day),
  );
  // The parent is the neighbour in the list, not in time. The add-on of 3 minutes ago must
  // therefore stay right behind the order of 36 minutes ago, though later entries are older than
  // it.
  GUESTS.forEach(({ isAddOn }, index) => {
    const [order, parent] = [today[POS.length + index], today[POS.length + index - 1]];
    if (isAddOn && order && parent) order.parentOrderId = parent.id;
  });
  // Opened 300 minutes ago, before the oldest order that is paid into it, made 250 minutes ago. It
  // has no closing time or count because it is still in use.
  tillShifts.push({
    id: TILL,
    outletId: sampleId('outlet', 1),
    businessDate: day,
    openedAt: new Date(start - 300 * 60_000).toISOString(),
    openingFloat: 2000,
    closedAt: null,
    countedCash: null,
    notes: null,
  });

  orders.push(...today);
  // ISO times in UTC sort as text in the order of time. Waiters' and guests' orders are mixed here
  // for the first time.
  orders.sort((one, other) => one.createdAt.localeCompare(other.createdAt));
  orders.forEach((order, index) => {
    // Numbered only after sorting, so that a later order has the higher number; the oldest gets
    // 1001. Ids were fixed in build, so the link from an add-on to its parent is not touched.
    order.orderNumber = String(1001 + index);
  });
  return { orders, tillShifts };
}
