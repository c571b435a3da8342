/*
 * Drives the agent's screens through the rendered app against a test platform, and checks both
 * what is shown and what the platform holds afterwards. Faults are set just before the action they
 * should hit, to lose a request or a reply or to refuse access. Many tests then ask the platform
 * directly, since a message on the screen doesn't prove that a record was made once or kept.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Share } from 'react-native';
import type { Booking } from '@/core/domain/bookings/booking';
import type { Quotation } from '@/core/domain/bookings/quotation';
import { startPlatform } from '@/core/testing/platform';
import { renderApp, seen, thinkAWhile } from '@/core/testing/render-app';
import { answer, button, press, ready, type } from '@/core/testing/user';
import type { Platform } from '../../platform/platform';

let platform: Platform;
// Started anew for each test, because the tests convert, delete and share the sample's quotations.
beforeEach(() => {
  platform = startPlatform();
});

/**
 * These two read the platform past the app, as a check independent of what its screens show.
 */
const quotations = async (): Promise<Quotation[]> => (await platform.act('agent', 'GET /quotations')).data;
const bookings = async (search: string): Promise<Booking[]> =>
  (await platform.act('agent', `GET /bookings?search=${search}`)).data.data;

test('a quotation becomes one booking, though the reply is lost and the button pressed twice', async () => {
  await renderApp('/(agent)/quotations', { as: 'agent', platform });
  await seen('Amit Sathe');
  fireEvent.press(screen.getByText('Amit Sathe'));
  await ready('Convert to Live Booking');
  // Losing the reply means that the conversion is carried out but the app doesn't hear of it.
  platform.fault({ path: '/quotations/*/convert', lose: 'reply' });
  fireEvent.press(button('Convert to Live Booking'));
  // Pressed again without waiting, while the first conversion is still under way. Deleting must be
  // barred for that time too.
  fireEvent.press(button('Convert to Live Booking'));
  expect(button('Delete Quotation')).toBeDisabled();
  await answer('Quotation Converted');
  await seen('✓ Live Booking Made');
  expect(screen.queryByRole('button', { name: /Share|Delete|Convert/ })).toBeNull();
  // The rest must be empty: a second booking would show up in others.
  const [booking, ...others] = await bookings('sathe');
  expect(others).toEqual([]);
  await press('View booking');
  await seen(`REF: ${booking?.bookingReference}`);
});

test('a conversion of unknown outcome is still known of when the quotation is opened again', async () => {
  // Used twice: the second time, after going back, shows that the open question outlives the
  // screen.
  const open = async () => {
    fireEvent.press(await waitFor(() => screen.getByText('Amit Sathe')));
    await press('Convert to Live Booking');
  };
  await renderApp('/(agent)/quotations', { as: 'agent', platform });
  // Here the request itself is lost, so nothing was done. The app can't tell this from a lost
  // reply, hence the careful wording it shows.
  platform.fault({ path: '/quotations/*/convert', lose: 'request' });
  await open();
  await seen(/may have been done all the same/);
  await press('Back');
  await open();
  // The second press asks before it sends, as the first may have worked.
  await answer('Send again?', 'Send again');
  await answer('Quotation Converted');
  expect(await bookings('sathe')).toHaveLength(1);
});

test('a refusal leaves with the next action; what is deleted is gone from the list', async () => {
  await renderApp('/(agent)/quotations', { as: 'agent', platform });
  await seen('Harish Rao');
  fireEvent.press(screen.getByText('Harish Rao'));
  await press('Convert to Live Booking');
  await seen(/^Sold out/);
  // The sold-out message belongs to the conversion, and this next action is what clears it.
  await press('Delete Quotation');
  // The deletion goes through though its reply is lost, and must still end in "Deleted" and a list
  // without the client.
  platform.fault({ method: 'DELETE', path: '/quotations/*', lose: 'reply' });
  await answer('Delete Quotation', 'Delete');
  await answer('Deleted');
  await seen('Client Quotations');
  await waitFor(() => expect(screen.queryByText('Harish Rao')).not.toBeOnTheScreen());
});

test('a quotation that the client has accepted meanwhile is not deleted unawares', async () => {
  const sent = (await quotations()).find(({ status }) => status === 'sent');
  await renderApp(`/(agent)/quotations/${sent?.id}`, { as: 'agent', platform });
  await press('Delete Quotation');
  // The acceptance arrives while the question is still open, so the agent's answer rests on an
  // outdated status.
  await platform.act('agent', `POST /quotations/${sent?.id}/accept`);
  thinkAWhile();
  await answer('Delete Quotation', 'Delete');
  await seen('Nothing was deleted: the quotation has been accepted meanwhile.');
  expect((await quotations()).some(({ id }) => id === sent?.id)).toBe(true);
  // Asked again, now with the acceptance known, the same answer does delete.
  await press('Delete Quotation');
  await answer('Delete Quotation', 'Delete');
  await answer('Deleted');
});

test('sharing can’t be left half done, says what became of the e-mail, and hands on the link', async () => {
  // The share sheet fails on purpose: the link must still be handed to it, and the dialog must
  // still close with Done.
  const share = jest.spyOn(Share, 'share').mockRejectedValue(new Error('No share sheet'));
  const [draft] = await quotations();
  await renderApp(`/(agent)/quotations/${draft?.id}`, { as: 'agent', platform });
  await press('Share Proposal with Client');
  await type('Recipient Email', 'meghna@bounce.example');
  // The delay keeps the request open long enough to see Cancel disabled.
  platform.fault({ path: '/quotations/*/share', lose: 'reply', delay: 200 });
  await press('Generate Link');
  await waitFor(() => expect(button('Cancel')).toBeDisabled());
  await seen(/A link that you shared earlier may no longer work/);

  // The reply was lost, so the link has to be generated again. This time the outcome of the e-mail
  // is known, and its failure doesn't hold back the link.
  await press('Generate Link');
  await seen('Email NOT sent: The mailbox does not exist. Share the link below instead.');
  await press(/^Share link/);
  expect(share.mock.lastCall?.[0]).toMatchObject({
    message: expect.stringMatching(/^Your quotation QT-\d+ for .*: http\S+\/quote\/[0-9a-f]{64}$/),
  });
  await press('Done');
  await seen('sent');
});

test('the party and dates of a search are those of the quotation', async () => {
  await renderApp('/(agent)/search', { as: 'agent', platform });
  await seen('Lakeside Manor');
  await press('Edit Dates');
  await type('Adults', '4');
  await type('Number of Rooms', '2');
  // Day first is not an accepted form. While the dates are invalid, the old results must be gone
  // too, lest they be taken for an answer.
  await type(/^Check-in Date/, '05/10/2026');
  await seen('Enter the dates as YYYY-MM-DD.');
  expect(screen.queryByText('Lakeside Manor')).toBeNull();
  await press('Reset');
  await press('Edit Dates');
  await type('Adults', '4');
  await type('Number of Rooms', '2');
  await press('Apply Search');
  await seen('Lakeside Manor');
  // The first result's button; the hotel and party of the search should go along with it.
  const [quote] = screen.getAllByText('📝 Create Quotation');
  if (quote) fireEvent.press(quote);

  await seen('👥 4 Adults • 🚪 2 Rooms');
  await seen('Heritage Room');
  // Pressed too early on purpose: the hotel has come along from the search, but no room is chosen
  // yet.
  await press('Generate Official Quotation');
  await seen('Please select a hotel and room category.');
  fireEvent.press(screen.getByText('Heritage Room'));
  // It is chosen already, so its room stays.
  await press(/^Lakeside Manor/);
  await type(/^Client Full Name/, 'Zarine Wadia');
  await type(/^Client Email/, 'zarine@mail.example');
  platform.fault({ method: 'POST', path: '/quotations', lose: 'reply' });
  await press('Generate Official Quotation');
  await seen('Proposal Status');
  const made = (await quotations()).filter(({ clientName }) => clientName === 'Zarine Wadia');
  // The array must match in length as well, so the lost reply has led to no second quotation.
  expect(made).toMatchObject([{ numAdults: 4, numRooms: 2 }]);
});

test('nights chosen in the calendar are marked, added up and taken along', async () => {
  await renderApp('/(agent)/calendar', { as: 'agent', platform });
  await seen('Heritage Room');
  // A function, so that the buttons are looked up when needed. It takes those still enabled whose
  // label ends in "left".
  const nights = () => screen.getAllByRole('button', { name: /left$/, disabled: false });
  // The second and fourth free nights are picked. The last one pressed counts as a night of the
  // stay, which makes 3 and not 2.
  const [, first, , third] = nights();
  if (!first || !third) throw new Error('The sample has too few free nights');
  fireEvent.press(first);
  fireEvent.press(third);
  await seen(/\(3 Nights\)/);
  // A refused refresh must leave the old calendar in place, with a warning that its prices may be
  // outdated.
  platform.fault({ path: '/inventory/*', status: 403 });
  await press('Sync');
  await seen('Could not refresh the calendar. Its prices may be old.');
  expect(screen.getByText('Lake View Suite')).toBeVisible();
  fireEvent.press(screen.getByRole('tab', { name: /Half Board/ }));
  // A change of meal plan drops the chosen nights.
  expect(screen.queryByText(/Nights\)/)).toBeNull();
});

test('invoices are searched for and paged; a failed load is no empty list', async () => {
  // The refusal has to show as an error with a retry, not as an agent without invoices.
  platform.fault({ path: '/bookings', status: 403 });
  await renderApp('/(agent)/invoices', { as: 'agent', platform });
  await seen('Could not load invoices');
  await press('Retry');
  await seen(/^Page 1 of/);
  await press('Next');
  await seen(/^Page 2 of/);
  await type('Search bookings', 'nobody at all');
  await press('Search');
  await seen('No bookings match');
  // A blank search brings back the full list from page 1.
  await type('Search bookings', ' ');
  await press('Search');
  await seen(/^Page 1 of/);
  const [first] = screen.getAllByRole('button', { name: /^Invoice for/ });
  if (first) fireEvent.press(first);
  await seen('Billed to');
  // Either label will do, as the first invoice may be for a stay within a state or between states.
  expect(screen.getByText(/^(CGST|IGST)/)).toBeVisible();
});
