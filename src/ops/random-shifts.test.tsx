import { router, type Href } from 'expo-router';
import { act, fireEvent, screen } from 'expo-router/testing-library';
import { Alert } from 'react-native';
import { queryClient } from '@/core/api/query-client';
import { shortDate } from '@/core/format/display';
import { startPlatform } from '@/core/testing/platform';
import { randomUser, testJourneys } from '@/core/testing/random-journey';
import { renderApp } from '@/core/testing/render-app';
import { sampleAccounts, type SampleAccount } from '../../platform/accounts/sample-accounts';
import { stayStatus, stayWithId } from '../../platform/bookings/stays';
import { foliosOf } from '../../platform/desk/folios/folios';
import { runsOf } from '../../platform/desk/folios/night-audit';
import { foodRecords } from '../../platform/food/food';
import { guestStage } from '../../platform/food/order-state';
import { businessDate } from '../../platform/hotels/business-day';
import { hotelRecords } from '../../platform/hotels/hotels';
import type { Platform } from '../../platform/platform';
import { sampleId } from '../../platform/sample-id';
import { itemId } from '../../platform/stock/sample-catalogue';
import { stockRecords } from '../../platform/stock/stock';

// Hotel staff who do one thing over a network where anything can happen, while a colleague works at the same record.
// It must end up done once or not at all, and twice only after a question; the colleague's work must stay; and nobody
// may be told what isn't so.

const haveli = sampleId('hotel', 2);
const OPS = `/ops/properties/${haveli}`;
const COURTYARD = sampleId('outlet', 1);

interface Moment {
  as: SampleAccount;
  path: string;
  /** What is typed, by the field's label. */
  texts?: Record<string, string>;
  /** From the last step to the first. */
  buttons: (string | RegExp)[];
  /** Says that it is done. */
  done?: RegExp;
  colleague: [request: string, body?: object];
  /** How often the records show it. */
  times: () => number;
  /** Of an edit, whether the colleague's is still there. */
  isKept?: () => boolean;
  /** Says that the colleague has decided otherwise. */
  beaten?: RegExp;
}

function momentsAt({ world }: Platform): Record<string, () => Moment> {
  const { orders, dishes, outlets } = foodRecords(world);
  const { movements, receipts, purchaseOrders } = stockRecords(world);
  const dish = (name: string) => ({
    menuItemId: dishes.find((one) => one.name === name && one.outletId === COURTYARD)?.id,
    quantity: 1,
    modifierOptionIds: [],
  });
  const chaiOf = (order?: (typeof orders)[number]) =>
    order?.lines.filter(({ name }) => name === 'Masala Chai').length ?? 0;
  const placed = orders.filter((order) => order.source !== 'pos' && guestStage(order) === 'placed');
  const asked = placed.find(({ claims, payFirst }) => claims.length === 0 && !payFirst);
  for (const order of placed) if (order !== asked) order.acceptedAt = order.createdAt;

  const guestOrder = (buttons: string[], stage: string, request: string): Moment => ({
    as: 'foodManager',
    path: '/(ops)/guest-orders',
    buttons,
    colleague: [`POST ${OPS}/fnb/orders/${asked?.id}/${request}`, { reason: 'We close now' }],
    times: () => (asked && guestStage(asked) === stage ? 1 : 0),
    beaten: /meanwhile|no longer/,
  });

  return {
    'takes a payment': () => {
      const stayId = sampleId('stay', 56);
      const [folio] = foliosOf(world, stayId);
      const payments = () =>
        folio?.lines.filter(({ kind, amount }) => kind === 'payment' && amount !== 100).length ?? 0;
      const before = payments();
      return {
        as: 'staff',
        path: `/(ops)/front-desk/${stayId}`,
        buttons: ['Record payment', 'Take payment'],
        done: /Payment recorded/,
        colleague: [
          `POST ${OPS}/folios/${folio?.id}/payments`,
          { amount: 100, method: 'cash', idempotencyKey: 'desk-colleague' },
        ],
        times: () => payments() - before,
      };
    },
    'checks a guest out': () => {
      const stayId = sampleId('stay', 50);
      return {
        as: 'staff',
        path: `/(ops)/front-desk/${stayId}`,
        buttons: ['Check out'],
        done: /checked out$/,
        colleague: [`POST ${OPS}/front-desk/stays/${stayId}/check-out`, {}],
        times: () => (stayStatus(stayWithId(world, haveli, stayId)) === 'checked_out' ? 1 : 0),
      };
    },
    'closes the day': () => {
      const closed = () => runsOf(world, haveli).filter(({ status }) => status === 'completed').length;
      const before = closed();
      return {
        as: 'manager',
        path: '/(ops)/night-audit',
        buttons: [`Close ${shortDate(businessDate(world, haveli))}`],
        done: /^Day closed/,
        colleague: [`POST ${OPS}/night-audit/run`, {}],
        times: () => closed() - before,
      };
    },
    'places an order': () => ({
      as: 'foodManager',
      path: `/(ops)/pos/new?outletId=${COURTYARD}`,
      texts: { Table: 'T77' },
      buttons: ['Send KOT', /^Review order/, /^Masala Chai, /],
      done: /^Sent to the kitchen/,
      colleague: [
        `POST ${OPS}/fnb/orders`,
        {
          outletId: COURTYARD,
          channel: 'dine_in',
          tableNumber: 'T77',
          items: [dish('Gulab Jamun')],
          fire: true,
          idempotencyKey: 'pos-colleague',
        },
      ],
      times: () => orders.filter((order) => order.tableNumber === 'T77' && chaiOf(order) > 0).length,
    }),
    'adds dishes': () => {
      const order = orders.find(({ tableNumber, settled }) => tableNumber === '8' && !settled);
      const before = chaiOf(order);
      return {
        as: 'foodManager',
        path: `/(ops)/pos/new?orderId=${order?.id}`,
        buttons: ['Send KOT', /^Review order/, /^Masala Chai, /],
        done: /^Sent to the kitchen|has these dishes now/,
        colleague: [
          `POST ${OPS}/fnb/orders/${order?.id}/items`,
          { items: [dish('Gulab Jamun')], fire: true },
        ],
        times: () => chaiOf(order) - before,
      };
    },
    'accepts an order': () => guestOrder(['Accept'], 'accepted', 'reject'),
    'refuses an order': () => guestOrder(['Reject order', 'Reject'], 'rejected', 'accept'),
    'adjusts stock': () => ({
      as: 'buyer',
      path: `/(ops)/stock/item?itemId=${itemId('Paneer')}`,
      texts: { 'Quantity (kg)': '2', Reason: 'Found in the cold room' },
      buttons: ['Save adjustment', 'Adjust'],
      done: /^Stock adjusted/,
      colleague: [
        `POST ${OPS}/stock/adjustments`,
        {
          stockItemId: itemId('Paneer'),
          locationId: sampleId('stock location', 1),
          quantity: 1,
          reason: 'Opening stock',
          idempotencyKey: 'adj-colleague',
        },
      ],
      times: () => movements.filter(({ reason }) => reason === 'Found in the cold room').length,
    }),
    'receives goods': () => {
      const order = purchaseOrders.find(({ id }) => id === sampleId('purchase order', 3));
      return {
        as: 'storekeeper',
        path: `/(ops)/stock/receive?orderId=${order?.id}`,
        texts: { 'Invoice no.': 'MM/77' },
        buttons: ['Book goods received'],
        done: / booked /,
        colleague: [
          `POST ${OPS}/purchasing/receipts`,
          {
            purchaseOrderId: order?.id,
            lines: order?.lines.map((line) => ({ ...line, purchaseOrderLineId: line.id, quantity: 2 })),
            idempotencyKey: 'grn-colleague',
          },
        ],
        times: () => receipts.filter(({ supplierInvoiceNumber }) => supplierInvoiceNumber === 'MM/77').length,
      };
    },
    'changes a price': () => {
      const room = hotelRecords(world).rooms.find(({ id }) => id === sampleId('room', 20));
      return {
        as: 'hotelier',
        path: `/(hotelier)/rooms/${room?.id}`,
        texts: { 'Base Rate / Night': '4500' },
        buttons: ['Save Changes'],
        done: /^Saved/,
        colleague: [`PUT /rooms/${room?.id}`, { totalRooms: 15 }],
        times: () => (room?.basePrice === 4500 ? 1 : 0),
        isKept: () => room?.totalRooms === 15,
      };
    },
    'changes an outlet': () => {
      const outlet = outlets.find(({ id }) => id === COURTYARD);
      return {
        as: 'foodManager',
        path: `/(ops)/menu/outlet?outletId=${COURTYARD}`,
        texts: { 'Service charge %': '7' },
        buttons: ['Save outlet'],
        done: /^Outlet saved/,
        colleague: [`PATCH ${OPS}/fnb/outlets/${COURTYARD}`, { defaultPrepMinutes: 33 }],
        times: () => (outlet?.serviceChargePercent === 7 ? 1 : 0),
        isKept: () => outlet?.defaultPrepMinutes === 33,
      };
    },
  };
}

const AGAIN = ['Send again?', 'Start again?'];
const FOUND = /has arrived\. Look|has been saved after all/;
/** What only says that it isn't known, or that something couldn't be read, is no denial. */
const FAILED = /Network error|Busy|The server (had|took)|^Not |failed|was not/;
const UNSURE = /may have been|got no answer|whether it has been|^Nothing was sent|^Could not load/;

async function journey(random: () => number, seed: number) {
  const platform = startPlatform();
  const moments = Object.entries(momentsAt(platform));
  const [name, begin] = moments[(seed - 1) % moments.length] ?? [];
  if (!begin) throw new Error('There is nothing to do');
  const moment = begin();
  const { as, path, texts = {}, buttons, done, colleague, times, isKept, beaten } = moment;
  const area = path.startsWith('/(ops)') ? '/(ops)' : '/(hotelier)';
  await renderApp(area, { as, platform });

  const user = randomUser(platform, random, 0.5);
  const { network, log, faults, chance, press, wait } = user;
  log.push(`${as} ${name}`);

  let isTold = false;
  let agreed = 0;
  jest.spyOn(Alert, 'alert').mockImplementation((title, message, choices = []) => {
    const choice = choices.length > 1 && chance(0.15) ? choices[0] : choices.at(-1);
    log.push(`is told "${title} ${message ?? ''}": ${choice?.text ?? 'OK'}`);
    if (done?.test(`${title} ${message ?? ''}`)) isTold = true;
    if (AGAIN.includes(title) && choice !== choices[0]) agreed += 1;
    setTimeout(() => act(() => choice?.onPress?.()), 5);
  });

  const isThere = () => user.path() === path.replace(/^\/\(\w+\)|\?.*/g, '');

  /** False when there is nothing to press. */
  function work(): boolean {
    if (user.path() === '/login') {
      isTried = false;
      user.signIn(sampleAccounts[as].email);
      return true;
    }
    if (!isThere()) {
      if (!press('Open Rathore Haveli')) act(() => router.push(path as Href));
      return true;
    }
    if (chance(0.02)) platform.expireAccessTokens();
    if (chance(0.01)) network.endSession();
    if (chance(0.04)) {
      log.push('goes back');
      isTried = false;
      act(() => router.back());
      return true;
    }
    if (press('Open property list') || (chance(0.3) && press(/^(Retry|Try again)$/))) return true;
    if (chance(0.1) && press('Start again')) return true;
    for (const [label, text] of Object.entries(texts)) {
      const field = screen.queryAllByLabelText(label).at(-1);
      if (field && field.props.editable !== false && field.props.value !== text) {
        fireEvent.changeText(field, text);
      }
    }
    const next = buttons.find((button) => user.buttons(button).length > 0);
    if (next === undefined || press(next) === undefined) return false;
    if (next === buttons[0]) isTried = true;
    return true;
  }

  async function readAgain() {
    await act(() => queryClient.refetchQueries({ type: 'active' }));
    for (let turn = 0; turn < 5; turn++) await wait();
  }

  function check(when: string) {
    const said = user.path() === '/login' ? [] : screen.queryAllByRole('alert').map((alert) => textOf(alert));
    const count = times();
    // The one request without a key.
    const doubled = log.filter((line) => line.endsWith('/items: doubled')).length;
    if (count > 1 + agreed + doubled) faults.add(`${when}: done ${count} times, after ${agreed} questions`);
    if (isTold && count === 0) faults.add(`${when}: told as done, but it isn't`);
    const denied = said.find((text) => FAILED.test(text) && !UNSURE.test(text));
    if (count > 0 && denied) faults.add(`${when}: done, but told "${denied}"`);
    if (hasColleagueDone && isKept?.() === false) faults.add(`${when}: the colleague's change is gone`);
  }

  /** An edit is sent whole: what a colleague changes while it is on its way is lost to any app. */
  const isQuiet = () => !isKept || (network.isQuiet() && (!isThere() || !!user.button(buttons[0] ?? '')));

  let hasColleagueDone = false;
  let isTried = false;
  let colleagueComes = Math.floor(random() * 20);
  const recovers = Math.floor(random() * 40);
  let idle = 0;
  for (let turn = 0; !isTold && idle < 10; turn++) {
    if (turn > 150) {
      faults.add('never came to an end');
      break;
    }
    if (turn === colleagueComes && !isQuiet()) colleagueComes += 1;
    else if (turn === colleagueComes) {
      const { status } = await platform.act(area === '/(ops)' ? 'manager' : as, ...colleague);
      hasColleagueDone = status < 300;
      log.push(`the colleague: ${status}`);
    }
    if (turn === recovers) {
      await act(() => network.recover());
      await readAgain();
      check('once recovered');
    }
    idle = work() || turn <= recovers ? 0 : idle + 1;
    await wait();
    if (user.shown(FOUND)) isTold = true;
    if (beaten && user.shown(beaten)) break;
  }
  await act(() => network.recover());
  await readAgain();
  check('in the end');
  if (times() === 0) {
    if (!beaten || !hasColleagueDone) faults.add('never done');
    else if (isTried && isThere() && !user.shown(beaten))
      faults.add('not told that the colleague was quicker');
  }
  return { faults, log };
}

const textOf = (element: ReturnType<typeof screen.getByRole>): string =>
  element.children.map((child) => (typeof child === 'string' ? child : textOf(child))).join(' ');

testJourneys('working moment %i is done once, and told as it is', journey);
