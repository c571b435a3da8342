import type { Gaps } from '@/core/api/replies';
import type { HotelStatus } from '@/core/domain/enums';

// An organization groups the hotels of one owner, or hotels that the platform runs itself. Only a hotel that is linked to
// one has Operations.

export type OrganizationStatus = 'active' | 'suspended';
export type Ownership = 'hotelier' | 'platform';

export interface Organization {
  id: string;
  name: string;
  /** While it is suspended, neither its owner nor its staff get into Operations. */
  status: OrganizationStatus;
  /** Null when the platform manages it. */
  owner: { id: string; name: string; email: string } | null;
  properties: { id: string; name: string; city: string }[];
  staffCount?: number | null;
}

export const organizationGaps: Gaps<Organization> = { properties: [{ city: '' }] };

export interface CandidateProperty {
  id: string;
  name: string;
  city: string;
  status: HotelStatus;
  /** Empty while it is in none. */
  organizationId?: string | null;
  /** Whose organization it may join; empty when its owner's account can't own one. */
  eligibleOwnership?: Ownership | '' | null;
  owner?: { id: string; name: string } | null;
  /** The organization whose records it still carries from an earlier link. */
  history?: { organizationId: string; organizationName: string } | null;
}

export interface HotelierAccount {
  id: string;
  name: string;
  email: string;
  /** Its password is shared with the reviewers of app stores. */
  isDemoReviewAccount?: boolean | null;
  unlinkedPropertyCount?: number | null;
}

export interface OnboardingCandidates {
  /** Linked or not. */
  properties: CandidateProperty[];
  hoteliers: HotelierAccount[];
  maxPropertiesPerRequest: number;
}

export const candidatesGaps: Gaps<OnboardingCandidates> = {
  properties: [{ city: '' }],
  hoteliers: [{ email: '' }],
};

/** What has to be closed before a hotel can leave its organization. */
export interface OpenWork {
  inHouseStays: number;
  openFolios: number;
  unfinishedFnbOrders: number;
  openCashierShifts: number;
  pendingUpiClaims: number;
  runningNightAudits: number;
}
