import { store } from 'expo-router/build/global-state/router-store';
import { act, fireEvent, screen } from 'expo-router/testing-library';
import { queryClient } from '@/core/api/query-client';
import { SAMPLE_PASSWORD } from '../../../platform/accounts/sample-accounts';
import type { Platform } from '../../../platform/platform';
import { badNetwork, seededRandom } from './bad-network';

const JOURNEYS = Number(process.env.JOURNEYS ?? 10);
const FIRST_SEED = Number(process.env.SEED ?? 1);

/** What went wrong, and all that had happened. */
interface Outcome {
  faults: Iterable<string>;
  log: string[];
}

/**
 * Tests as many journeys as are asked for, each different but the same for the same seed:
 * JOURNEYS=150 SEED=1000 npx jest random
 */
export function testJourneys(
  name: string,
  journey: (random: () => number, seed: number) => Promise<Outcome>,
) {
  beforeAll(() => {
    const { queries } = queryClient.getDefaultOptions();
    queryClient.setDefaultOptions({ queries: { ...queries, retryDelay: 5 } });
  });
  const seeds = Array.from({ length: JOURNEYS }, (_, index) => FIRST_SEED + index);
  test.each(seeds)(name, async (seed) => {
    const outcome = await journey(seededRandom(seed), seed);
    const faults = [...outcome.faults];
    expect({ faults, log: faults.length > 0 ? outcome.log : [] }).toEqual({ faults: [], log: [] });
  });
}

/** Somebody with the app in hand, over a network where anything can happen: they press what they see, some of it twice. */
export function randomUser(platform: Platform, random: () => number, badShare = 0.3) {
  const network = badNetwork(platform, random, badShare);
  const { log } = network;
  const faults = new Set<string>();
  const chance = (share: number) => random() < share;

  const shown = (text: string | RegExp) => screen.queryAllByText(text)[0];
  const buttons = (name: string | RegExp) =>
    screen.queryAllByLabelText(name).filter(({ props }) => props.role === 'button');
  /** The last one stands in front of the others. */
  const button = (name: string | RegExp) =>
    buttons(name).findLast(({ props }) => !props.accessibilityState?.disabled);

  /** Gives the label of what was pressed, if there was anything to press. */
  function press(name: string | RegExp): string | undefined {
    const found = button(name);
    if (!found) return undefined;
    const label = String(found.props.accessibilityLabel);
    log.push(`presses "${label}"`);
    const isDoubled = label !== 'Back' && chance(0.2);
    act(() => {
      fireEvent.press(found);
      if (isDoubled) fireEvent.press(found);
    });
    return label;
  }

  return {
    network,
    log,
    faults,
    chance,
    shown,
    buttons,
    button,
    press,
    path: () => store.getRouteInfo().pathname,

    signIn(email: string) {
      if (!button('Sign In')) return;
      fireEvent.changeText(screen.getByLabelText(/^Email or Mobile/), email);
      fireEvent.changeText(screen.getByLabelText('Password'), SAMPLE_PASSWORD);
      press('Sign In');
    },

    /** Until the next look at the screen. */
    async wait() {
      await act(() => new Promise((resolve) => setTimeout(resolve, 10 + random() * 40)));
      if (shown(/Cannot read|undefined|NaN|status code/)) faults.add('a developer’s words on the screen');
    },
  };
}
