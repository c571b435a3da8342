import type { QuotationPayload } from '../../src/core/domain/bookings/quotation';
import type { StayRequest } from '../bookings/stay-request';

/** A client's price before tax, with the agent's margin in it. */
export interface QuotedPrice {
  /** What the stay costs the agent. */
  netRate: number;
  markup: number;
  /** By the nights, as the tax goes by the price of each. */
  gstPercent: number;
  gst: number;
  room: number;
  extraAdults: number;
  extraChildren: number;
  total: number;
}

export interface QuotationRecord {
  id: string;
  quotationRef: string;
  agentId: string;
  hotelId: string;
  roomId: string;
  ratePlanId: string | null;
  stay: StayRequest;
  client: { name: string; email: string; phone: string | null };
  markup: Pick<QuotationPayload, 'markupType' | 'markupPercent' | 'fixedMarkupAmount'>;
  price: QuotedPrice;
  notes: string | null;
  createdAt: string;
  /** The last day on which it holds. */
  validUntil: string;
  /** The link shared last. */
  invitation: { token: string; expiresAt: string } | null;
  viewedAt: string | null;
  answer: 'accepted' | 'rejected' | null;
  convertedBookingId: string | null;
  claimedCustomerId: string | null;
}
