import type { Permission, StaffRole } from '../../src/core/domain/operations/ops-permissions';

/** The customer of operations: the hotels of one hotelier, or hotels that the platform manages itself. */
export interface Organization {
  id: string;
  name: string;
  status: 'active' | 'suspended';
  /** The hotelier's account; null when the platform manages the hotels. */
  ownerId: string | null;
  /** A hotel is in one organization at most. */
  propertyIds: string[];
}

/** What a property's records and staff links wait for: the organization that it was taken out of. */
export type FormerOrganizations = Map<string, string>;

/** Somebody who works for an organization. Name, e-mail, mobile number and login ID stand with the account alone. */
export interface Member {
  id: string;
  organizationId: string;
  accountId: string;
  staffCode: string;
  role: StaffRole;
  jobTitle: string | null;
  status: 'active' | 'suspended';
  /** Null for every property of the organization, those added later too. */
  propertyIds: string[] | null;
  grants: Permission[];
  revokes: Permission[];
}

/** What somebody may do at one property. */
export interface Access {
  organization: Organization;
  role: StaffRole;
  permissions: Permission[];
  /** Missing for the organization's owner, who needs no staff record. */
  member?: Member;
}
