import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { queryClient } from '@/core/api/query-client';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen } from '@/core/testing/render-app';
import { answer, press, ready, type } from '@/core/testing/user';
import { sampleQuoteToken } from '../../../platform/agent/sample-quotations';
import type { Platform } from '../../../platform/platform';

const [OPEN, ACCEPTED, OLD_PRICE] = [2, 4, 10].map(sampleQuoteToken);
const invitation = (token = '') => `/quotations/public/invitation/${token}`;

let platform: Platform;

beforeEach(() => {
  platform = startPlatform();
});

const answers = () =>
  ['Accept quotation', 'Decline'].map((name) => screen.queryByRole('button', { name }) !== null);

/** As when the app comes back to the front. */
const readAgain = () =>
  act(async () => void queryClient.invalidateQueries({ queryKey: ['shared-quote', OPEN] }));

/** "Accept quotation" or "Decline", and the same once more where the app asks. */
async function decide(name: string) {
  await press(name);
  await answer(/ this quotation\?$/, name.replace(' quotation', ''));
}

test('a pasted link opens the quotation, which a visitor accepts', async () => {
  await renderApp('/quote', { platform });
  await type('Quotation link', 'https://talvor.example/elsewhere');
  await press('Open quotation');
  await seen('Link not recognised');
  const link = `https://talvor.example/quote/${OPEN?.toUpperCase()}?from=mail`;
  await type('Quotation link', link);
  await press('Open quotation');
  await seen('Lakeside Manor');
  expect(screen.getByText(/^Valid until/)).toBeVisible();
  await decide('Accept quotation');
  await seen('Quotation accepted');
  expect(screen.getByText('Accepted')).toBeVisible();
  expect(screen.queryByText(/^Valid until|to answer/)).toBeNull();
  expect(answers()).toEqual([false, false]);
  expect((await platform.act(null, `GET ${invitation(OPEN)}`)).data.status).toBe('ACCEPTED');
});

test.each([
  ['Accept quotation', 'accept', 'Quotation accepted', 'Accepted'],
  ['Decline', 'reject', 'Quotation declined', 'Declined'],
])('"%s" counts when its reply is lost', async (button, path, outcome, state) => {
  await renderApp(`/quote/${OPEN}`, { platform });
  await seen('Awaiting your answer');
  platform.fault({ path: `${invitation(OPEN)}/${path}`, lose: 'reply' });
  await decide(button);
  await seen(outcome);
  expect(screen.getByText(state)).toBeVisible();
  expect(screen.queryByText(/^Could not/)).toBeNull();
  expect(answers()).toEqual([false, false]);
  // The link of a declined one opens nothing any more.
  expect(screen.queryAllByRole('button', { name: 'Printable version' })).toHaveLength(
    state === 'Accepted' ? 1 : 0,
  );
});

test.each([
  ['Accept quotation', 'Could not accept', 'Quotation accepted'],
  ['Decline', 'Could not decline', 'Quotation declined'],
])(
  '"%s" counts once it can be checked, when its reply and the check are lost',
  async (button, failed, outcome) => {
    await renderApp(`/quote/${OPEN}`, { platform });
    await seen('Awaiting your answer');
    platform.fault({ path: `${invitation(OPEN)}*`, lose: 'reply', times: 2 });
    await decide(button);
    await seen(failed);
    await press('Retry');
    await seen(outcome);
    expect(screen.queryByText(failed)).toBeNull();
  },
);

test('an acceptance that arrives only while it is repeated is no failure', async () => {
  await renderApp(`/quote/${OPEN}`, { platform });
  await seen('Awaiting your answer');
  platform.fault({ path: `${invitation(OPEN)}/accept`, lose: 'request' });
  await decide('Accept quotation');
  await seen('Could not accept');
  await ready('Accept quotation');
  await platform.act(null, `POST ${invitation(OPEN)}/accept`);
  platform.fault({ path: `${invitation(OPEN)}/accept`, status: 409, message: 'Already accepted.' });
  await decide('Accept quotation');
  await seen('Quotation accepted');
  expect(screen.queryByText('Could not accept')).toBeNull();
});

test('a reading that began before the answer does not bring the buttons back', async () => {
  await renderApp(`/quote/${OPEN}`, { platform });
  await seen('Awaiting your answer');
  const fetch = platform.fetch;
  let deliver = () => {};
  platform.fetch = async (request) => {
    const reply = await fetch(request);
    if (request.method === 'GET') await new Promise<void>((resolve) => (deliver = resolve));
    return reply;
  };
  await readAgain();
  await decide('Accept quotation');
  await seen('Quotation accepted');
  await act(async () => deliver());
  expect(answers()).toEqual([false, false]);
});

test('a price that has changed is told, and the next link starts afresh', async () => {
  await renderApp(`/quote/${OLD_PRICE}`, { platform });
  await seen('Awaiting your answer');
  await decide('Accept quotation');
  await seen(/^The price has changed since this quotation was made/);
  expect(answers()).toEqual([true, true]);

  await act(async () => router.navigate(`/quote/${ACCEPTED}`));
  await seen('Accepted');
  expect(screen.queryByText('Could not accept')).toBeNull();
});

test('a signed-in guest saves a quotation; others are not offered to', async () => {
  await renderApp(`/quote/${ACCEPTED}`, { as: 'guest', platform });
  await seen('Save to my account');
  await press('Save to my account');
  await seen('In your account');
  expect(screen.queryByText('Save to my account')).toBeNull();

  await renderApp(`/quote/${ACCEPTED}`, { as: 'staff', platform });
  await seen('Accepted');
  expect(screen.queryByText(/Save to my account|You don’t need an account/)).toBeNull();
});

test('a link that is none or has ended says so, and a failed refresh leaves the letter', async () => {
  await renderApp('/quote/invalid-link', { platform });
  await seen('This link is not valid');
  await press('Enter a link');
  await screen.findByLabelText('Quotation link');

  await act(async () => router.navigate(`/quote/${sampleQuoteToken(6)}`));
  await seen('This quotation has expired. Ask your travel agent for a new one.');

  await act(async () => router.navigate(`/quote/${OPEN}`));
  await seen('Awaiting your answer');
  platform.fault({ path: `${invitation()}*`, lose: 'request' });
  await readAgain();
  await seen('Could not refresh this quotation');
  await waitFor(() => expect(answers()).toEqual([true, true]));
});

test('a session that ends while a quotation is saved is no reason to say nothing', async () => {
  await renderApp(`/quote/${OPEN}`, { as: 'guest', platform });
  await seen('Save to my account');
  platform.fault({ path: '*', method: 'POST', status: 401, times: 99 });
  await press('Save to my account');
  await seen('Could not save');
});
