import type { Amount } from '../amount';
import type { CancellationTerms, EffectivePolicy } from './booking';
import type { MealPlan } from '../enums';

export const QuotationStatus = {
  DRAFT: 'draft',
  SENT: 'sent',
  VIEWED: 'viewed',
  ACCEPTED: 'accepted',
  REJECTED: 'rejected',
  EXPIRED: 'expired',
  CONVERTED: 'converted',
} as const;
export type QuotationStatus = (typeof QuotationStatus)[keyof typeof QuotationStatus];

/** A travel agent's priced offer of one stay to a client. */
export interface Quotation extends CancellationTerms {
  id: string;
  quotationRef?: string | null;
  status: QuotationStatus;
  clientName: string;
  clientEmail: string;
  clientPhone?: string | null;
  agentName?: string | null;
  agentCompany?: string | null;
  agentEmail?: string | null;
  hotelName?: string;
  hotelAddress?: string | null;
  roomType?: string;
  mealPlan?: MealPlan;
  checkInDate?: string;
  checkOutDate?: string;
  nightsCount?: number;
  numRooms?: number;
  numAdults?: number;
  numChildren?: number;
  /** Of every amount. */
  currency?: string;
  roomPrice?: Amount;
  /** What the stay costs the agent. */
  netRate?: Amount | null;
  /** The agent's margin. */
  markupAmount?: Amount | null;
  /** Net rate and margin, before tax. */
  subtotalWithMarkup?: Amount | null;
  gstPercent?: Amount | null;
  gstAmount?: Amount | null;
  discountAmount?: Amount | null;
  /** What the client pays. */
  clientPrice?: Amount | null;
  grandTotal?: Amount | null;
  validUntil?: string | null;
  /** When the link shared last stops working. */
  invitationExpiry?: string | null;
  convertedBookingId?: string | null;
  notes?: string | null;
  effectivePolicy?: EffectivePolicy | null;
  /** Stands in for an `effectivePolicy` that is missing. */
  metadata?: { effectivePolicy?: EffectivePolicy | null } | null;
}

export interface QuotationPayload {
  hotelId: string;
  roomId: string;
  ratePlanId?: string;
  clientName: string;
  clientEmail: string;
  clientPhone?: string;
  checkInDate: string;
  checkOutDate: string;
  numAdults: number;
  numChildren: number;
  numRooms: number;
  markupType: 'percent' | 'fixed';
  markupPercent?: number;
  /** For the whole stay. */
  fixedMarkupAmount?: number;
  validDays: number;
  notes?: string;
}
