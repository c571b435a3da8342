import type { Gaps } from '../../api/replies';
import type { Amount } from '../amount';
import type { MealPlan } from '../enums';
import type { CancellationTerms, EffectivePolicy } from './booking';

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
  quotationRef: string;
  status: QuotationStatus;
  clientName: string;
  clientEmail: string;
  clientPhone: string;
  agentName: string;
  agentCompany: string;
  agentEmail: string;
  hotelName: string;
  hotelAddress: string;
  roomType: string;
  mealPlan?: MealPlan | null;
  checkInDate: string;
  checkOutDate: string;
  nightsCount?: number | null;
  numRooms?: number | null;
  numAdults?: number | null;
  numChildren?: number | null;
  /** Of every amount. */
  currency?: string | null;
  roomPrice?: Amount | null;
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
  notes: string;
  effectivePolicy?: EffectivePolicy | null;
  /** Stands in for an `effectivePolicy` that is missing. */
  metadata: { effectivePolicy?: EffectivePolicy | null };
}

export const quotationGaps: Gaps<Quotation> = {
  quotationRef: '',
  clientEmail: '',
  clientPhone: '',
  agentName: '',
  agentCompany: '',
  agentEmail: '',
  hotelName: '',
  hotelAddress: '',
  roomType: '',
  notes: '',
  metadata: {},
};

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
