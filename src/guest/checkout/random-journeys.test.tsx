/*
 * Drives the whole app through random bookings and collects each contradiction it meets in
 * `faults`. A journey starts a test platform, wraps its fetch, replaces the payment gateway and
 * the alerts, and then presses what the current page offers. `promised` and `paidOrders` carry the
 * amount from the page to the moment when the platform reports a charge. The stages follow one
 * another: reach the confirmation, perhaps finish the payment, perhaps cancel, and at last count
 * the bookings.
 */
import { router } from 'expo-router';
import { store } from 'expo-router/build/global-state/router-store';
import { act, fireEvent, screen } from 'expo-router/testing-library';
import { Alert } from 'react-native';
import type { ReactTestInstance } from 'react-test-renderer';
import { CONFIG } from '@/core/api/config';
import { setCheckoutCallbacks, startWebCheckout } from '@/core/device/payment-gateway';
import { startPlatform } from '@/core/testing/platform';
import { randomUser, testJourneys } from '@/core/testing/random-journey';
import { renderApp, reopenApp } from '@/core/testing/render-app';
import { sampleAccounts } from '../../../platform/accounts/sample-accounts';
import { sampleHotels } from '../../../platform/hotels/sample-hotels';
import { sampleId } from '../../../platform/sample-id';

// Guests who book one stay over a network where anything can happen. Whatever they do, they must end up with one
// booking, charged as the page said, and never be told what isn't so.

const { email } = sampleAccounts.guest;
const plan = sampleHotels().plans.find(
  ({ hotelId, name }) => hotelId === sampleId('hotel', 6) && name === 'Bed & Breakfast',
);
const CHECKOUT = `/booking?${new URLSearchParams({
  hotelId: plan?.hotelId ?? '',
  roomId: plan?.roomId ?? '',
  ratePlanId: plan?.id ?? '',
  checkInDate: '2028-03-05',
  checkOutDate: '2028-03-08',
})}`;

const BOOK = /^(Pay & book|Pay deposit & book|Confirm booking · Pay at hotel)$/;
const COMPLETE = /^Complete payment/;
const PAY_DUE = /^Pay .+ online$/;

/**
 * 'Pay ₹6,000.00 online' gives 6000. The match must end in a digit, so a full stop after the
 * amount isn't taken along. A text without an amount gives undefined, which callers keep apart
 * from 0.
 */
const amountIn = (text: string) => {
  const amount = /₹([\d,.]*\d)/.exec(text)?.[1];
  return amount === undefined ? undefined : Number(amount.replaceAll(',', ''));
};

/**
 * The first two keys are payment statuses as the platform names them; 'balance' and 'due' are
 * worked out further down from a pending payment.
 */
const TITLES = {
  paid: 'Payment successful',
  partially_paid: 'Deposit received',
  balance: 'Booking received',
  due: 'Payment not completed',
};

const WAY_TO_PAY = /^Pay (full|\d+%|at hotel).*, /;
const labelOf = (element?: ReactTestInstance) => String(element?.props.accessibilityLabel);

type Json = Record<string, unknown>;

async function journey(random: () => number) {
  const platform = startPlatform();
  // Kept before the fetch is replaced below, so that the test's own questions don't run through
  // the wrapper.
  const direct = platform.fetch;

  async function ask(path: string, body?: Json): Promise<Json> {
    const init = body && { method: 'POST', body: JSON.stringify(body) };
    const reply = await direct(new Request(`${CONFIG.API_URL}${path}`, init));
    const { data }: { data?: Json } = await reply.json();
    return data ?? {};
  }

  /** The amount that the page named for the payment which the guest asked for last. */
  let promised: number | undefined;
  /** By order, the amount that the guest agreed to. */
  const paidOrders = new Map<string, number | undefined>();
  // Has the platform take the payment, then compares the amount in its message with the agreed
  // one. It uses `faults`, which is defined further down; that works because it runs only for
  // orders in `paidOrders`, and none gets there before the gateway opens.
  async function settle(orderId: string) {
    const amounts = () =>
      platform.outbox.filter(({ about }) => about === 'payment').map(({ text }) => amountIn(text));
    // The count before the payment is the index of the message it adds: after one earlier message,
    // the new one is at 1. If none is added, nothing is compared.
    const before = amounts().length;
    await ask('/payments/cashfree/simulate', { orderId, outcome: 'paid' });
    const charged = amounts()[before];
    const agreed = paidOrders.get(orderId);
    if (charged !== undefined && charged !== agreed)
      faults.add(`charged ${charged} where the page said ${agreed}`);
  }

  // Some platforms hear of a payment from the gateway, others only when the app has it verified.
  const hearsAtOnce = random() < 0.5;
  platform.fetch = async (request) => {
    if (!hearsAtOnce && request.url.endsWith('/cashfree/verify')) {
      // Reads a clone, because a body can be read only once and the request is still to be passed
      // on.
      const { orderId }: { orderId: string } = await request.clone().json();
      // Settled before the request goes on, so that the answer to it already knows of the payment.
      if (paidOrders.has(orderId)) await settle(orderId);
    }
    return direct(request);
  };
  await renderApp('/', { as: 'guest', platform });
  const guest = randomUser(platform, random);
  const { network, log, faults, chance, shown, button, path, wait } = guest;

  jest.mocked(startWebCheckout).mockImplementation(({ orderId }) => {
    // Looked up when the gateway opens, so that the callbacks registered last are the ones called.
    const callbacks = jest.mocked(setCheckoutCallbacks).mock.lastCall?.[0];
    const pays = chance(0.7);
    log.push(`the gateway opens, and the guest ${pays ? 'pays' : 'leaves'}`);
    // Has to come before the order is noted on the next line, or each first payment would count as
    // a second one.
    if (paidOrders.has(orderId)) faults.add('asked to pay again what was paid');
    if (pays) paidOrders.set(orderId, promised);
    if (chance(0.2)) network.endSession();
    // One paying guest in five is still reported as failed, so the app can't rely on the callback
    // to tell whether money was taken.
    const reportsSuccess = pays && chance(0.8);
    void (pays && hearsAtOnce ? settle(orderId) : Promise.resolve()).then(() =>
      reportsSuccess ? callbacks?.onFinished() : callbacks?.onFailed(),
    );
  });
  let isCancelled = false;
  jest.spyOn(Alert, 'alert').mockImplementation((title) => {
    log.push(`is told "${title}"`);
    // The screen behind it is drawn a moment later.
    if (title === 'Reservation Cancelled') setTimeout(() => (isCancelled = true), 5);
  });

  function press(name: string | RegExp): boolean {
    const label = guest.press(name);
    // A label without an amount leaves the earlier promise standing.
    promised = amountIn(label ?? '') ?? promised;
    // Tells whether there was something to press, so that calls can be chained with `||` until one
    // succeeds.
    return label !== undefined;
  }

  // Runs after each turn and looks for statements on the screen that contradict each other or what
  // the guest did.
  function look() {
    if (shown(TITLES.paid) ?? shown(TITLES.partially_paid)) {
      if (paidOrders.size === 0) faults.add('called paid, but nobody has paid');
      const texts = screen.getAllByText(/./).map(({ props }) => props.children);
      if (texts[texts.indexOf('Paid') + 1] === '₹0.00') faults.add('called paid beside a payment of nothing');
      if (button(COMPLETE)) faults.add('called paid beside a button that pays');
    }
    if (isCancelled && button('Cancel Reservation')) {
      faults.add('called cancelled beside a button that cancels');
    }
  }

  // Takes one step that fits the current page. What it returns is awaited by `until`, so a sign-in
  // or a reopened app is finished before the next turn.
  function tryToBook(): unknown {
    if (path() === '/booking' && chance(0.05)) {
      log.push('the phone ends the app');
      return reopenApp(CHECKOUT);
    }
    switch (path()) {
      case '/booking/confirmation':
        return;
      case '/login':
        return guest.signIn(email);
      case '/booking': {
        // At most one of these is pressed in a turn, and the turn ends there, since the page may
        // change after it.
        if (press('Try again') || press('Load price again') || press(/Re-lock Room/)) return;
        if (!button(BOOK)) {
          // A browser's own back button leaves whatever is under way.
          if (chance(0.04)) act(() => router.replace('/(guest)'));
          return;
        }
        if (chance(0.15)) return void press('Back');
        const ways = screen.getAllByLabelText(WAY_TO_PAY);
        const way = ways[Math.floor(random() * ways.length)];
        if (way && chance(0.4)) fireEvent.press(way);
        // Read again after the possible tap, so that it is the option now checked and not the one
        // that was meant to be.
        const chosen = screen
          .getAllByLabelText(WAY_TO_PAY)
          .find(({ props }) => props.accessibilityState?.checked);
        // The booking button names no amount, so the promise comes from the chosen way to pay. It
        // must be set before the press, which may open the gateway.
        promised = amountIn(labelOf(chosen));
        press(BOOK);
        return;
      }
      default:
        act(() => router.push(CHECKOUT));
    }
  }

  /** Repeats what a guest does until they have what they want; at first the network is bad, then it recovers. */
  async function until(isDone: () => boolean, doNext: () => unknown, what: string) {
    // Turns 0 to 24 run on the bad network, which leaves 95 of the 120 for the app to get there on
    // a good one.
    for (let turn = 0; turn < 120; turn++) {
      if (isDone()) return;
      if (turn === 25) await act(() => network.recover());
      await doNext();
      await wait();
      look();
    }
    faults.add(`never got to ${what}`);
  }

  await until(() => path() === '/booking/confirmation', tryToBook, 'the confirmation');
  const { params } = store.getRouteInfo();
  const payments = `/payments/bookings/${String(params.bookingId)}/status?guestEmail=${email}`;

  if (chance(0.8)) {
    await until(
      () => !shown(TITLES.due),
      () => void press(COMPLETE),
      'the end of the payment',
    );
    // Asks the platform itself, so that the title on the screen is compared with what is true
    // there and not with the app's own idea.
    const { paymentStatus, nextPayment } = await act(() => ask(payments));
    const stage = (nextPayment as { stage: string } | null)?.stage;
    // A pending payment whose next stage is 'balance' expects 'Booking received'; any other
    // pending one expects 'Payment not completed'. Other statuses are looked up as they are.
    const state =
      paymentStatus === 'pending' ? (stage === 'balance' ? 'balance' : 'due') : String(paymentStatus);
    if (!shown(TITLES[state as keyof typeof TITLES])) faults.add(`not told that the payment is ${state}`);
  }
  if (chance(0.5)) {
    const isOpen = () => !!shown('Financial Breakdown');
    await until(isOpen, () => void (press('Manage & Track Booking') || press('Try again')), 'the booking');
    // Sometimes starts an online payment just before cancelling, so that the two can overlap.
    if (chance(0.5)) press(PAY_DUE);
    await until(
      () => !!shown('cancelled'),
      () => {
        // The reason field shows whether the form is open. Without it the turn only presses the
        // button that opens the form, and a later turn fills it in.
        const reason = screen.queryByLabelText(/^Reason for Cancellation/);
        if (!reason) return void press('Cancel Reservation');
        if (press('Retry')) return;
        fireEvent.changeText(reason, 'Plans changed');
        press('Confirm Cancel');
      },
      'the cancellation',
    );
  }

  await act(() => network.recover());
  // Counted from the platform's messages, not from the screen. Two would mean that a repeated
  // attempt booked again, and none that the confirmation had no booking behind it.
  const bookings = platform.outbox.filter(({ about }) => about === 'booking').length;
  if (bookings !== 1) faults.add(`${bookings} bookings`);
  return { faults, log };
}

testJourneys('journey %i ends with one booking, paid as agreed', journey);
