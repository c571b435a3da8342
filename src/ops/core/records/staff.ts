import type { Gaps } from '@/core/api/replies';
import type { StaffRole } from '@/core/domain/operations/ops-permissions';

export type StaffStatus = 'active' | 'suspended';

/** One person's membership of the open property. */
export interface StaffMember {
  /** What requests about the member name, not `userId`. */
  memberId: string;
  userId: string;
  firstName: string;
  lastName: string;
  email: string | null;
  phoneNumber: string | null;
  loginId: string | null;
  staffCode: string | null;
  role: StaffRole;
  jobTitle: string | null;
  status: StaffStatus;
  /** Nothing means every property of the organization, later ones too. */
  propertyIds?: string[] | null;
  /** Permissions beyond the role's own. */
  grants: string[];
  /** Permissions of the role that this member lacks. */
  revokes: string[];
  aadhaarOnFile: boolean;
  aadhaarMasked: string | null;
  hasPhoto: boolean;
  hasAadhaarImage: boolean;
}

export const memberGaps: Gaps<StaffMember> = { grants: [], revokes: [] };

export interface StaffCreatePayload {
  aadhaarNumber: string;
  firstName: string;
  lastName: string;
  phoneNumber: string;
  password: string;
  role: StaffRole;
  jobTitle?: string;
  /** Left out for every property. */
  propertyIds?: string[];
  grants: string[];
  revokes: string[];
}

/** Only what changed. */
export interface StaffUpdatePayload {
  phoneNumber?: string;
  aadhaarNumber?: string;
  role?: StaffRole;
  grants?: string[];
  revokes?: string[];
  /** An empty text clears it. */
  jobTitle?: string;
  status?: StaffStatus;
  /** Null for every property. */
  propertyIds?: string[] | null;
}

/** The signed-in user's own record at the open property. */
export interface StaffProfile {
  firstName: string;
  lastName: string;
  role: StaffRole;
  jobTitle?: string | null;
  staffCode?: string | null;
  loginId?: string | null;
  aadhaarMasked?: string | null;
}
