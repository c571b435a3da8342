import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';
import type { IdType, Stay } from './stay';

/** What the property knows of a guest. */
export interface GuestProfile {
  id: string;
  firstName: string;
  lastName?: string | null;
  email?: string | null;
  phone?: string | null;
  /** Two-letter country code. */
  nationality?: string | null;
  company?: string | null;
  gstin?: string | null;
  preferences?: string | null;
  /** For staff only. */
  notes?: string | null;
  isVip: boolean;
  /** A supervisor must approve the next check-in. */
  isBlacklisted: boolean;
  marketingConsent: boolean;
  /** Recorded at check-in, as is `idNumber`. */
  idType?: IdType | null;
  idNumber?: string | null;
  requiresFormC: boolean;
  totalStays?: number | null;
  totalSpend: Amount;
  lastStayAt?: string | null;
}

export interface GuestDetail {
  profile: GuestProfile;
  stays: Pick<Stay, 'id' | 'arrivalDate' | 'departureDate' | 'status'>[];
}

export const guestDetailGaps: Gaps<GuestDetail> = { profile: { firstName: '' }, stays: [{}] };

export type GuestPatch = Partial<
  Pick<
    GuestProfile,
    | 'firstName'
    | 'lastName'
    | 'email'
    | 'phone'
    | 'nationality'
    | 'company'
    | 'gstin'
    | 'preferences'
    | 'notes'
    | 'isVip'
    | 'isBlacklisted'
    | 'marketingConsent'
  >
>;
