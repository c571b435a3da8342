/*
 * Works out who belongs to a property and what they may do there. The path runs from property to
 * organization, then to its members, and accessOf turns the match into a role with permissions.
 * Suspension is judged in accessOf, not in staffOf.
 */
import type { Account } from '../accounts/accounts';
import { records, type World } from '../world';
import type { Access, Member, Organization } from './member-types';
import { permissionsOf } from './permissions';
import { sampleMembers } from './sample-members';

export const memberRecords = records(sampleMembers);

export function organizationOf(world: World, propertyId: string): Organization | undefined {
  return memberRecords(world).organizations.find(({ propertyIds }) => propertyIds.includes(propertyId));
}

/** Everybody on the staff of one property, suspended people too. */
export function staffOf(world: World, propertyId: string): Member[] {
  // Without an organization the ID compared is undefined, so nobody matches and the list is empty.
  const organization = organizationOf(world, propertyId);
  return memberRecords(world).members.filter(
    ({ organizationId, propertyIds }) =>
      organizationId === organization?.id && (propertyIds?.includes(propertyId) ?? true),
  );
}

export function accessOf(world: World, account: Account, propertyId: string): Access | undefined {
  const organization = organizationOf(world, propertyId);
  // No organization and a suspended one end alike: nobody gets access, the owner included.
  if (organization?.status !== 'active') return undefined;
  // The owner is recognized by account before the staff list is searched, so no member comes with
  // this access.
  if (organization.ownerId === account.id) {
    return {
      organization,
      role: 'owner',
      permissions: permissionsOf({ role: 'owner', grants: [], revokes: [] }),
    };
  }
  const member = staffOf(world, propertyId).find(({ accountId }) => accountId === account.id);
  return member?.status === 'active'
    ? { organization, role: member.role, permissions: permissionsOf(member), member }
    : undefined;
}

/** The hotels that use operations. */
export function organizedHotels(world: World): string[] {
  return memberRecords(world).organizations.flatMap(({ propertyIds }) => propertyIds);
}
