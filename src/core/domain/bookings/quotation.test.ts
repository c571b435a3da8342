import { captured } from '../../testing/captured-requests';
import {
  agentQuoteAmounts,
  emailDeliveryText,
  parseShareResult,
  phoneDeliveryText,
  quoteRef,
  quoteTotal,
  shareMessage,
} from './quotation-rules';
import { quotationsService } from './quotations-service';

test.each([
  [{ clientPrice: '', grandTotal: '1500.50' }, 1500.5],
  [{ clientPrice: 0, grandTotal: 1500 }, 0],
  [{ clientPrice: 'soon', grandTotal: null }, null],
  [null, null],
])('the total of %j is %p', (quotation, total) => {
  expect(quoteTotal(quotation)).toBe(total);
});

test('an amount that the agent was not told is not 0', () => {
  expect(agentQuoteAmounts({ netRate: '8000.00', markupAmount: 0, clientPrice: 8400 })).toEqual({
    b2bBase: 8000,
    markup: 0,
    subtotal: null,
    gstPercent: null,
    gst: null,
    discount: null,
    total: 8400,
  });
});

test('a quotation without a reference goes by its id', () => {
  expect(quoteRef({ quotationRef: ' Q-12 ' })).toBe('Q-12');
  expect(quoteRef({ quotationRef: ' ', id: '0b9f3c1e-5d7a-4c7e' })).toBe('0B9F3C1E');
  expect(quoteRef(undefined)).toBe('');
});

const url = 'https://talvor.example/quote/Tok1';

test('a share counts only with a link that ends in its token', () => {
  expect(
    parseShareResult({
      token: ' Tok1 ',
      publicUrl: ` ${url} `,
      invitationExpiry: '2026-10-05T10:00:00Z',
      delivery: { email: { status: 'failed', message: 'Bounced' }, phone: { status: 'queued', message: '' } },
    }),
  ).toEqual({
    token: 'Tok1',
    url,
    expiresAt: '2026-10-05T10:00:00Z',
    email: { status: 'failed', message: 'Bounced' },
    phone: { status: 'not_requested' },
  });
  const links = [
    `${url}?a=1`,
    url.toLowerCase(),
    url.replace('https', 'HTTPS'),
    url.replace('/q', '/en/q'),
    5,
  ];
  expect(links.map((publicUrl) => parseShareResult({ token: 'Tok1', publicUrl }))).toEqual(
    links.map(() => null),
  );
  expect(parseShareResult({ publicUrl: url })).toBeNull();
});

test('the agent reads what became of the messages', () => {
  expect(emailDeliveryText({ status: 'sent' }, '')).toBe('Emailed to the client.');
  expect(emailDeliveryText({ status: 'failed' }, 'a@b.test')).toBe(
    'Email NOT sent. Share the link below instead.',
  );
  expect(emailDeliveryText({ status: 'failed', message: 'Bounced' }, '')).toMatch(
    /^Email NOT sent: Bounced\./,
  );
  expect(emailDeliveryText({ status: 'not_configured' }, 'a@b.test')).toMatch(/^No email entered/);
  expect(phoneDeliveryText({ status: 'not_requested' })).toBeNull();
  expect(phoneDeliveryText({ status: 'not_configured' })).toMatch(/not sent automatically/);
});

test('the shared text names the hotel, and the dates when it has both', () => {
  const quotation = { quotationRef: 'Q-12', hotelName: 'The Haveli', checkInDate: '2026-10-05' };
  expect(shareMessage(quotation, url)).toBe(`Your quotation Q-12 for The Haveli: ${url}`);
  expect(shareMessage({ ...quotation, checkOutDate: '2026-10-07' }, url)).toContain(
    'The Haveli (2026-10-05 to 2026-10-07): ',
  );
});

test.each<[string, () => Promise<unknown>]>([
  ['GET /quotations', () => quotationsService.findAll()],
  ['GET /quotations/q%2F1', () => quotationsService.findOne('q/1')],
  [
    'POST /quotations/q1/share {"recipientEmail":"a@b.test"}',
    () => quotationsService.share('q1', 'a@b.test', undefined),
  ],
  ['POST /quotations/q1/convert', () => quotationsService.convertToBooking('q1')],
  ['POST /quotations/q1/accept', () => quotationsService.accept('q1')],
  ['PATCH /quotations/q1/status {"status":"expired"}', () => quotationsService.updateStatus('q1', 'expired')],
  ['GET /quotations/public/invitation/t', () => quotationsService.getPublicInvitation('t')],
  ['POST /quotations/public/invitation/t/accept', () => quotationsService.acceptPublicInvitation('t')],
  [
    'POST /quotations/public/invitation/t/reject {"reason":"no"}',
    () => quotationsService.rejectPublicInvitation('t', 'no'),
  ],
  ['DELETE /quotations/q1', () => quotationsService.delete('q1')],
])('sends %s', async (request, call) => {
  captured.requests = [];
  captured.data = {};
  await call();
  expect(captured.requests).toEqual([request]);
});
