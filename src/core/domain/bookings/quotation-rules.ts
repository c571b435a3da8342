import { givenAmount } from '../amount';
import { memberOf } from '../look-up';
import type { Quotation } from './quotation';

type MaybeQuotation = Partial<Quotation> | null | undefined;

/** What the client pays. */
export function quoteTotal(quotation: MaybeQuotation): number | null {
  return givenAmount(quotation?.clientPrice) ?? givenAmount(quotation?.grandTotal);
}

export function agentQuoteAmounts(quotation: MaybeQuotation) {
  return {
    b2bBase: givenAmount(quotation?.netRate),
    markup: givenAmount(quotation?.markupAmount),
    subtotal: givenAmount(quotation?.subtotalWithMarkup),
    gstPercent: givenAmount(quotation?.gstPercent),
    gst: givenAmount(quotation?.gstAmount),
    discount: givenAmount(quotation?.discountAmount),
    total: quoteTotal(quotation),
  };
}

export function quoteRef(quotation: MaybeQuotation): string {
  return quotation?.quotationRef?.trim() || (quotation?.id ?? '').slice(0, 8).toUpperCase();
}

const DELIVERY_STATUSES = ['sent', 'failed', 'not_requested', 'not_configured'] as const;

/** What became of a message to the client. */
export interface ShareDelivery {
  status: (typeof DELIVERY_STATUSES)[number];
  message?: string;
}

export interface QuotationShare {
  token: string;
  /** For the client. */
  url: string;
  expiresAt: string | null;
  email: ShareDelivery;
  phone: ShareDelivery;
}

function deliveryOf(record: unknown): ShareDelivery {
  const status = DELIVERY_STATUSES.find((known) => known === memberOf(record, 'status'));
  const message = memberOf(record, 'message');
  return {
    status: status ?? 'not_requested',
    ...(typeof message === 'string' && message && { message }),
  };
}

const trimmed = (value: unknown) => (typeof value === 'string' ? value.trim() : '');

/** Null when the reply holds no link that would open this very quotation. */
export function parseShareResult(reply: unknown): QuotationShare | null {
  const token = trimmed(memberOf(reply, 'token'));
  const url = trimmed(memberOf(reply, 'publicUrl'));
  const isLink = /^https?:\/\/[^/]+\/quote\/[^/?#]+$/.test(url) && url.endsWith(`/quote/${token}`);
  if (!token || !isLink) return null;
  const expiry = memberOf(reply, 'invitationExpiry');
  const delivery = memberOf(reply, 'delivery');
  return {
    token,
    url,
    expiresAt: expiry ? String(expiry) : null,
    email: deliveryOf(memberOf(delivery, 'email')),
    phone: deliveryOf(memberOf(delivery, 'phone')),
  };
}

export function emailDeliveryText({ status, message }: ShareDelivery, recipient: string): string {
  switch (status) {
    case 'sent':
      return `Emailed to ${recipient || 'the client'}.`;
    case 'failed':
      return `Email NOT sent${message ? `: ${message}` : ''}. Share the link below instead.`;
    default:
      return 'No email entered, so nothing was emailed. Share the link below.';
  }
}

/** Null when there is nothing to say. */
export function phoneDeliveryText({ status }: ShareDelivery): string | null {
  switch (status) {
    case 'not_requested':
      return null;
    case 'sent':
      return 'Sent to the phone number.';
    default:
      return 'SMS/WhatsApp is not sent automatically. Tap Share link to send it by WhatsApp or SMS.';
  }
}

export function shareMessage(quotation: Partial<Quotation>, link: string): string {
  const { hotelName, checkInDate, checkOutDate } = quotation;
  const hotel = hotelName ? ` for ${hotelName}` : '';
  const dates = checkInDate && checkOutDate ? ` (${checkInDate} to ${checkOutDate})` : '';
  return `Your quotation ${quoteRef(quotation)}${hotel}${dates}: ${link}`;
}
