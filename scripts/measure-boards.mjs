// How smoothly the big boards scroll and take typing on a slow phone: Chromium with its CPU slowed four times.
// `npm run boards` builds the app first; `npm run boards -- --built` measures what the last run has built.
import { execFileSync } from 'node:child_process';
import path from 'node:path';
import { test } from 'node:test';
import { program, root, setup } from './setup.mjs';

setup();
process.env.WEB_APP = path.join(root, 'build/boards');
const { openApp, platform, startJourneys } = await import('../e2e/journey.ts');
const { SAMPLE_PASSWORD, sampleAccounts } = await import('../platform/accounts/sample-accounts.ts');
const { sampleId } = await import('../platform/sample-id.ts');

const SLOWDOWN = 4;
const DIGITS = '123456789012345';

/**
 * `prepare` leaves the board in sight. It is then swiped at `at` by `swipe` points, and `text` typed into `field` or each of
 * `buttons` pressed. `item` is what has to be there wherever one looks: a swipe must not run into empty space.
 */
const BOARDS = [
  {
    name: 'A year of one room category in the inventory calendar',
    as: 'hotelier',
    path: '/inventory',
    async prepare(page) {
      await page.getByRole('tab', { name: 'Calendar' }).click();
      await showYear(page);
      await page
        .getByLabel(/^Price on/)
        .first()
        .waitFor();
      await page.getByText('OPEN').first().scrollIntoViewIfNeeded();
    },
    at: { x: 200, y: 500 },
    swipe: { xDistance: -6000 },
    item: '[aria-label^="Price on"]',
    field: (page) => page.getByLabel(/^Price on/).nth(1),
  },
  {
    name: 'A year of all room categories in the administrator’s calendar',
    as: 'admin',
    path: `/inventory?hotelId=${sampleId('hotel', 2)}`,
    async prepare(page) {
      const end = new Date(Date.now() + 360 * 86_400_000);
      await page.getByLabel('End Date').fill(end.toISOString().slice(0, 10));
      await page.getByPlaceholder('Price').nth(20).waitFor();
      await page.getByPlaceholder('Price').first().scrollIntoViewIfNeeded();
    },
    at: { x: 200, y: 700 },
    swipe: { xDistance: -6000 },
    item: '[placeholder="Price"]',
    field: (page) => page.getByPlaceholder('Price').nth(1),
  },
  {
    name: 'A month of 200 rooms in the room rack, up and down',
    as: 'staff',
    path: '/rack',
    prepare: showMonthOf200Rooms,
    at: { x: 250, y: 600 },
    swipe: { yDistance: -6000 },
    item: '[aria-label*=" available "]',
    buttons: freeNights,
  },
  {
    name: 'The same from day to day',
    as: 'staff',
    path: '/rack',
    prepare: showMonthOf200Rooms,
    at: { x: 350, y: 600 },
    swipe: { xDistance: -1200 },
    item: '[aria-label*=" available "]',
    buttons: freeNights,
  },
  {
    name: 'Sixty days of a hotel in an agent’s calendar',
    as: 'agent',
    path: '/calendar',
    async prepare(page) {
      await page.getByRole('tab', { name: '60 Days' }).click();
      await page.getByRole('button', { name: /left$/ }).first().waitFor();
    },
    at: { x: 200, y: 520 },
    swipe: { xDistance: -3000 },
    item: '[aria-label$=" left"]',
    buttons: (page) =>
      page.evaluate(() =>
        [...document.querySelectorAll('[aria-label$=" left"]:not([aria-disabled="true"])')]
          .map((one) => one.getBoundingClientRect())
          .filter(({ left, right, top }) => left > 0 && right < innerWidth && top < 600)
          .map(({ left, top }) => ({ x: left + 20, y: top + 20 })),
      ),
  },
  {
    name: 'A stock take of 500 items',
    as: 'buyer',
    path: '/stock/count',
    prepare: show500StockItems,
    at: { x: 100, y: 600 },
    swipe: { yDistance: -6000 },
    item: '[aria-label^="Counted"]',
    field: (page) =>
      page
        .getByLabel(/^Counted/)
        .filter({ visible: true })
        .nth(20),
  },
  {
    name: 'A menu of 300 dishes',
    as: 'cook',
    path: `/menu?outletId=${sampleId('outlet', 1)}`,
    async prepare(page) {
      await add300Dishes();
      await page.reload();
      await page.getByLabel('Vegetable Pulao 0 available').waitFor();
    },
    at: { x: 150, y: 600 },
    swipe: { yDistance: -6000 },
    item: ':has(> [aria-label="Vegetarian"]) + [dir="auto"]',
    field: (page) => page.getByLabel('Find a dish'),
    text: 'vegetable pulao',
  },
  {
    name: 'The same as the dishes of a new order',
    as: 'staff',
    path: `/pos/new?outletId=${sampleId('outlet', 1)}`,
    async prepare(page) {
      await add300Dishes();
      await page.reload();
      await page
        .getByRole('button', { name: /^Vegetable Pulao/ })
        .first()
        .waitFor();
    },
    at: { x: 150, y: 600 },
    swipe: { yDistance: -6000 },
    item: '[aria-label*="veg, ₹"]',
    field: (page) => page.getByLabel('Search menu'),
    text: 'vegetable pulao',
  },
];

async function add300Dishes() {
  const food = `/ops/properties/${sampleId('hotel', 2)}/fnb/outlets/${sampleId('outlet', 1)}`;
  const manager = { email: sampleAccounts.manager.email, password: SAMPLE_PASSWORD };
  const { accessToken: token } = await platform.api('POST', '/auth/login', manager);
  const { outlet, categories } = await platform.api('GET', `${food}/menu`, undefined, token);
  if (categories.some(({ items }) => items.length > 30)) return;
  const none = { description: null, taxPercent: null, prepMinutes: null, imageUrl: null, course: null };
  const lists = { tags: [], pairedItemIds: [], modifierGroups: [] };
  for (let number = 0; number < 300; number += 1) {
    const dish = { name: `Vegetable Pulao ${number}`, price: 200 + number, isVeg: true, ...none, ...lists };
    const categoryId = categories[number % categories.length].id;
    await platform.api('POST', `${food}/items`, { ...dish, categoryId, station: outlet.stations[0] }, token);
  }
}

async function show500StockItems(page) {
  const path = `/ops/properties/${sampleId('hotel', 2)}/stock/items`;
  const buyer = { email: sampleAccounts.buyer.email, password: SAMPLE_PASSWORD };
  const { accessToken: token } = await platform.api('POST', '/auth/login', buyer);
  const known = await platform.api('GET', path, undefined, token);
  const none = { sku: null, category: null, purchaseUnit: null, defaultSupplierId: null };
  const numbers = { purchaseFactor: 1, reorderLevel: null, reorderQuantity: null, taxPercent: 5 };
  for (let number = known.length; number < 500; number += 1) {
    await platform.api('POST', path, { name: `Spice ${number}`, unit: 'kg', ...none, ...numbers }, token);
  }
  await page.reload();
  await page.getByRole('button', { name: 'All items' }).click();
  await page
    .getByLabel(/^Counted/)
    .nth(9)
    .waitFor();
}

async function showMonthOf200Rooms(page) {
  const path = `/ops/properties/${sampleId('hotel', 2)}/rooms`;
  const manager = { email: sampleAccounts.manager.email, password: SAMPLE_PASSWORD };
  const { accessToken: token } = await platform.api('POST', '/auth/login', manager);
  const [first, ...others] = await platform.api('GET', path, undefined, token);
  const missing = 199 - others.length;
  if (missing > 0) {
    const rooms = { roomId: first.roomId, number: `1001-${1000 + missing}` };
    await platform.api('POST', path, rooms, token);
    await page.reload();
  }
  await page.getByRole('tab', { name: 'Month' }).click();
  await page.getByRole('button', { name: 'Month ›' }).click();
  await page
    .getByRole('button', { name: /tap to book$/ })
    .first()
    .waitFor();
}

/** Of neighbouring rooms, one night in sight each. */
function freeNights(page) {
  return page.evaluate(() =>
    [...document.querySelectorAll('[aria-label$="tap to book"]')]
      .map((one) => one.getBoundingClientRect())
      .filter(({ left, top }) => left > 150 && left < 200 && top > 300 && top < 600)
      .map(({ left, top }) => ({ x: left + 20, y: top + 20 })),
  );
}

async function showYear(page) {
  await page.getByRole('button', { name: /^End Date/ }).click();
  for (let month = 0; month < 11; month += 1) await page.getByLabel('Next month').click();
  await page.getByRole('button', { name: /, \w+ 15, / }).click();
}

if (!process.argv.includes('--built')) {
  execFileSync(...program('expo/bin/cli', 'export', '-p', 'web', '--output-dir', process.env.WEB_APP), {
    cwd: root,
    stdio: ['ignore', 'ignore', 'inherit'],
    env: {
      ...process.env,
      CI: '1',
      EXPO_OFFLINE: '1',
      EXPO_NO_TELEMETRY: '1',
      EXPO_PUBLIC_PLATFORM_URL: 'http://talvor.localhost',
    },
  });
}

startJourneys();

/** Runs in the page: notes how long each frame took, and whether the board's middle was empty in it. */
function watchFrames(item) {
  const frames = [];
  window.watchedFrames = frames;
  let last = performance.now();
  const look = (now) => {
    if (window.watchedFrames !== frames) return;
    const boxes = [...document.querySelectorAll(item)].map((one) => one.getBoundingClientRect());
    const isInSight = ({ left, right, top, bottom }) =>
      left < innerWidth * 0.75 && right > innerWidth * 0.25 && top < innerHeight && bottom > 0;
    const isEmpty = !boxes.some(isInSight);
    frames.push({ time: now - last, isEmpty });
    last = now;
    requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}

/** Runs in the page: notes the time from each press to the frame that shows what it does. */
function watchPresses(event) {
  window.watchedPresses = [];
  addEventListener(
    event,
    ({ timeStamp }) =>
      requestAnimationFrame(() =>
        setTimeout(() => window.watchedPresses.push(performance.now() - timeStamp)),
      ),
    true,
  );
}

const share = (list, part) => [...list].sort((a, b) => a - b)[Math.floor((list.length - 1) * part)] ?? 0;
const ms = (list) =>
  `${Math.round(share(list, 0.5))} ms, 95% within ${Math.round(share(list, 0.95))} ms, longest ${Math.round(share(list, 1))} ms`;

for (const board of BOARDS) {
  test(board.name, async () => {
    const page = await openApp(board.path, { as: board.as });
    await board.prepare(page);
    const browser = await page.context().newCDPSession(page);
    await browser.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    await browser.send('Performance.enable', { timeDomain: 'threadTicks' });
    /** The page's own work so far in milliseconds, whatever else the computer does. */
    const work = async () => {
      const { metrics } = await browser.send('Performance.getMetrics');
      return 1000 * metrics.find(({ name }) => name === 'TaskDuration').value;
    };

    await page.evaluate(watchFrames, board.item);
    let before = await work();
    await browser.send('Input.synthesizeScrollGesture', { ...board.at, ...board.swipe, speed: 1500 });
    const swiping = (await work()) - before;
    const frames = await page.evaluate(() => window.watchedFrames.splice(0));
    await page.evaluate(() => (window.watchedFrames = null));
    const empty = frames.filter(({ isEmpty }) => isEmpty).length / frames.length;
    console.log(`\n${board.name}`);
    console.log(`  a frame while scrolling: ${ms(frames.map(({ time }) => time))}`);
    const time = frames.reduce((sum, frame) => sum + frame.time, 0);
    console.log(`  the page works ${Math.round((100 * swiping) / time)}% of the time`);
    console.log(`  frames with nothing drawn yet: ${Math.round(empty * 100)}%`);

    const buttons = await board.buttons?.(page);
    if (!buttons) await board.field(page).click();
    await page.evaluate(watchPresses, buttons ? 'click' : 'keydown');
    before = await work();
    if (!buttons) await page.keyboard.type(board.text ?? DIGITS, { delay: 120 });
    for (const { x, y } of buttons ?? []) {
      await page.touchscreen.tap(x, y);
      await page.waitForTimeout(150);
    }
    await page.waitForTimeout(300);
    const pressing = (await work()) - before;
    const presses = await page.evaluate(() => window.watchedPresses);
    console.log(`  work for each press: ${Math.round(pressing / presses.length)} ms`);
    console.log(`  from a press to what it shows: ${ms(presses)}`);
  });
}
