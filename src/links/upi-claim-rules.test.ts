/*
 * Covers a payment claim from typing to aftermath: the check of the UTR, the sorting of a failed
 * send into a kind and a message, the search for a claim whose answer was lost, and the
 * screenshot. Failures are bare objects shaped like axios errors, so nothing is sent.
 */
import { claimFailure, claimLanded, normalizeUtr, proofFile, utrIssue } from './upi-claim-rules';

// Two limits are at work, one on the typed text and one on what is left without spaces and
// hyphens. The second row is 40 characters long and passes the first, but its 32 digits exceed 30;
// 'a-b c-d' passes with 7 and leaves only 4.
test.each([
  ['12345', /^Enter the UPI/],
  ['12345678901234567890123456789012--------', /^The UTR is 6-30/],
  ['a-b c-d', /^The UTR is 6-30/],
  ['UTR#123456', /^Enter the UPI/],
  [' 4012 8888-ab ', null],
])('the UTR %p', (text, issue) => {
  if (issue) expect(utrIssue(text)).toMatch(issue);
  else expect(utrIssue(text)).toBeNull();
});

const reply = (status: number, message?: unknown) => ({ response: { status, data: { message } } });

// A 409 is sorted by its status, as 'Conflict' matches no wording. Of a list only the first entry
// is read, and an empty list counts as no text. The 502 hides the server's words, while the 422
// shows them. The plain Error at the end is no axios error, so its outcome is not in doubt.
test.each([
  [reply(401), 'link', /stay link is not valid/],
  [{ isAxiosError: true, code: 'ECONNABORTED' }, 'unknown_outcome', /may still have arrived/],
  [reply(409, 'Conflict'), 'checking', /already with staff/],
  [reply(400, 'A payment is ALREADY BEING CHECKED'), 'checking', /already with staff/],
  [reply(400, 'Order already paid'), 'closed', /already paid/],
  [reply(400, 'Order was cancelled'), 'closed', /Don’t pay for it/],
  [reply(400, ['This UTR has already been used', 'x']), 'utr_used', /already recorded/],
  [reply(413), 'too_large', /too large/],
  [reply(400, 'This hotel does not take UPI'), 'unavailable', /^This hotel does not take UPI$/],
  [reply(422, 'utr must be a string'), 'retry', /^utr must be a string$/],
  [reply(400, []), 'retry', /^Could not send/],
  [reply(502, 'Bad gateway'), 'retry', /had a problem/],
  [new Error('The photo could not be read'), 'retry', /^Could not send/],
])('%j is %s', (failure, kind, message) => {
  expect(claimFailure(failure)).toEqual({ kind, message: expect.stringMatching(message) });
});

test('a guest at a table hears of their sign-in, not of a stay link', () => {
  // The same 401 is of kind 'link' in the table above, where the second argument is left to its
  // default.
  expect(claimFailure(reply(401), 'signed_in')).toEqual({
    kind: 'sign_in',
    message: 'Your sign-in has ended. Sign in again.',
  });
});

test('a claim without an answer has landed when the order shows it', () => {
  // The stored UTR keeps its space, hyphen and small letters, so a match depends on normalising
  // both sides.
  const payment = { status: 'pending' as const, utr: '4012 8888-ab' };
  const order = { settlement: 'unpaid' as const, payment };
  expect(normalizeUtr(' 4012-8888 AB ')).toBe('40128888AB');
  expect(claimLanded(order, '40128888AB')).toBe(true);
  // A rejected claim does not count as landed, even with the same UTR.
  expect(claimLanded({ ...order, payment: { ...payment, status: 'rejected' } }, '40128888AB')).toBe(false);
  expect(claimLanded(order, '40128888AC')).toBe(false);
  // A paid order settles it whatever the UTR, even with no payment on it.
  expect(claimLanded({ settlement: 'paid' }, 'any')).toBe(true);
  expect(claimLanded(null, 'any')).toBe(false);
});

test('a screenshot is taken as it comes from the gallery', () => {
  const uri = 'file:///shot';
  // With no type given, JPEG is assumed, and the name gets the matching ending.
  expect(proofFile({ uri })).toEqual({ ok: true, value: { uri, name: 'payment.jpg', type: 'image/jpeg' } });
  expect(proofFile({ uri, mimeType: 'application/pdf' })).toMatchObject({ ok: false });
  // One byte over the limit, with the type left out, so only the size can refuse it.
  expect(proofFile({ uri, fileSize: 8 * 1024 * 1024 + 1 })).toMatchObject({
    error: 'The screenshot is larger than 8 MB.',
  });
});
