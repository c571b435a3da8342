/*
 * Serves the client who holds a quotation's link: they can view, print, accept, reject or claim
 * it. Every route first goes through invited, which finds the quotation by its token and refuses
 * one that is over. Handlers then record the view, answer or claim on the shared quotation record.
 * The JSON replies and the page both build on commonView, and accepting or rejecting also sends
 * the agent a message.
 */
import { Hono, type Context } from 'hono';
import { html } from 'hono/html';
import type { QuotationStatus } from '../../src/core/domain/bookings/quotation';
import { Failure } from '../http';
import type { World } from '../world';
import type { QuotationRecord } from './quotation-types';
import { checkIsFree, commonView, hasNewPrice, quotationRecords, quotationStatus } from './quotations';

/**
 * The client sees fewer states than the agent: a draft reads as sent, and a rejected quotation as
 * cancelled.
 */
const PUBLIC_STATUS: Record<QuotationStatus, string> = {
  draft: 'SENT',
  sent: 'SENT',
  viewed: 'VIEWED',
  accepted: 'ACCEPTED',
  converted: 'CONVERTED',
  rejected: 'CANCELLED',
  expired: 'EXPIRED',
};

const PATH = '/quotations/public/invitation/:token{[0-9a-fA-F]{64}}';

/**
 * The order decides the message: unknown token 404, then declined, then expired, both 410. Callers
 * can therefore count on a quotation that is neither declined nor expired.
 */
function invited(world: World, c: Context): QuotationRecord {
  const token = c.req.param('token')?.toLowerCase();
  const quotation = quotationRecords(world).quotations.find(({ invitation }) => invitation?.token === token);
  if (!quotation) throw new Failure(404, 'We know no such quotation.');
  const status = quotationStatus(world, quotation);
  if (status === 'rejected') {
    throw new Failure(410, 'This quotation was declined. Ask your travel agent for a new one.');
  }
  // Compares ISO times as text, which follows time order as long as both have the same UTC form.
  // At the exact moment of expiry the link still works.
  const isOver = (quotation.invitation?.expiresAt ?? '') < world.now().toISOString();
  // The link's own expiry stops only open quotations. A client who has accepted can still open
  // theirs after that date.
  if (status === 'expired' || (isOver && !quotation.answer && !quotation.convertedBookingId)) {
    throw new Failure(410, 'This quotation has expired. Ask your travel agent for a new one.');
  }
  return quotation;
}

/** What a client does with the link from their agent, without an account. */
export function invitationRoutes(world: World): Hono {
  const routes = new Hono();

  /** Nothing of what the agent pays or earns. */
  const answer = (c: Context, quotation: QuotationRecord) =>
    c.json({
      success: true,
      data: {
        ...commonView(world, quotation),
        status: PUBLIC_STATUS[quotationStatus(world, quotation)],
        claimedCustomerId: quotation.claimedCustomerId,
      },
    });

  // The word in what goes into both subject and text, so it must fit after "has", as in "Sara
  // Pinto has declined quotation".
  function tellAgent({ agentId, client, quotationRef }: QuotationRecord, what: string): void {
    world.send({
      to: world.accounts.get(agentId)?.email ?? '',
      about: 'quotation',
      subject: `Quotation ${quotationRef} ${what}`,
      text: `${client.name} has ${what} quotation ${quotationRef}.`,
    });
  }

  routes.get(PATH, (c) => {
    const quotation = invited(world, c);
    // Keeps the time of the first view; later ones don't move it.
    quotation.viewedAt ??= world.now().toISOString();
    return answer(c, quotation);
  });

  routes.get(`${PATH}/preview`, (c) => quotationPage(world, c));

  routes.post(`${PATH}/accept`, (c) => {
    const quotation = invited(world, c);
    // A repeated acceptance gets the same reply without a second message to the agent, and before
    // the checks below, so a later price change can't turn it into an error.
    if (quotation.answer === 'accepted' || quotation.convertedBookingId) return answer(c, quotation);
    // Availability and price are checked before the answer is written, so a refusal leaves the
    // quotation open.
    checkIsFree(world, quotation);
    if (hasNewPrice(world, quotation)) {
      throw new Failure(
        409,
        'The price has changed since this quotation was made. Ask your travel agent for a new quotation.',
      );
    }
    quotation.answer = 'accepted';
    tellAgent(quotation, 'accepted');
    return answer(c, quotation);
  });

  routes.post(`${PATH}/reject`, (c) => {
    const quotation = invited(world, c);
    // invited has already turned away declined quotations, so what is left here was accepted or
    // booked.
    if (quotation.answer || quotation.convertedBookingId) {
      throw new Failure(409, 'This quotation was accepted already. Please speak to your travel agent.');
    }
    quotation.answer = 'rejected';
    tellAgent(quotation, 'declined');
    return answer(c, quotation);
  });

  routes.post(`${PATH}/claim`, (c) => {
    const account = world.signedIn(c);
    const quotation = invited(world, c);
    if (!['guest', 'travel_agent', 'super_admin'].includes(account.role)) {
      throw new Failure(403, 'Only a guest’s account can keep a quotation.');
    }
    // Claiming again from the same account is fine; only a second account is refused.
    if (quotation.claimedCustomerId && quotation.claimedCustomerId !== account.id) {
      throw new Failure(409, 'This quotation is saved in another account.');
    }
    quotation.claimedCustomerId = account.id;
    return answer(c, quotation);
  });

  return routes;
}

/** The quotation as a page to read and print, which is also where a shared link leads. */
export function quotationPage(world: World, c: Context) {
  const quotation = invited(world, c);
  // Opening the page counts as a view, just like the JSON route.
  quotation.viewedAt ??= world.now().toISOString();
  const view = commonView(world, quotation);
  // Rupees get Indian grouping: 123456.5 becomes ₹1,23,456.50, while dollars would read
  // $123,456.50.
  const money = (amount: number) =>
    amount.toLocaleString(view.currency === 'INR' ? 'en-IN' : 'en-US', {
      style: 'currency',
      currency: view.currency,
      maximumFractionDigits: 2,
    });
  const rows = [
    ['Check-in', view.checkInDate],
    ['Check-out', view.checkOutDate],
    ['Room', `${view.numRooms} × ${view.roomType}`],
    ['Accommodation', money(view.roomPrice + view.extraAdultCharges + view.extraChildCharges)],
    ['Taxes', money(view.gstAmount)],
    ['Total', money(view.grandTotal)],
  ];
  // The html helper escapes inserted texts such as names and notes. The rows use it too, because a
  // plain string would show its tags as text.
  return c.html(
    html`<!doctype html>
      <html lang="en">
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <title>Quotation ${view.quotationRef}</title>
        <style>
          body {
            font:
              17px/1.6 Georgia,
              serif;
            max-width: 34rem;
            margin: 3rem auto;
            padding: 0 1.25rem;
            color: #22303a;
          }
          td {
            padding: 0.5rem 0;
            border-bottom: 1px solid #dde3e6;
          }
          td:last-child {
            text-align: right;
          }
          table {
            width: 100%;
            border-collapse: collapse;
          }
        </style>
        <h1>${view.hotelName}</h1>
        <p>${view.hotelAddress}</p>
        <p>Prepared for ${view.clientName} by ${view.agentCompany ?? view.agentName}</p>
        <table>
          ${rows.map(
            ([label, value]) =>
              html`<tr>
                <td>${label}</td>
                <td>${value}</td>
              </tr>`,
          )}
        </table>
        <p>Valid until ${view.validUntil}. ${view.notes ?? ''}</p>
      </html>`,
  );
}
