/*
 * Gives staff members a name to show, tells whether their permissions depart from the role, and
 * filters and sorts the staff list.
 */
import { roleLabel } from '@/core/domain/operations/ops-permissions';
import { byText, isFound, personName } from '@/core/format/words';
import type { StaffMember, StaffStatus } from '../core/records/staff';

export function fullName(member: Pick<StaffMember, 'firstName' | 'lastName'>): string {
  return personName(member) || 'Unnamed';
}

export function hasOverrides({ grants, revokes }: Pick<StaffMember, 'grants' | 'revokes'>): boolean {
  return grants.length > 0 || revokes.length > 0;
}

/** Active members first, then by name. */
export function filterStaff(
  members: readonly StaffMember[],
  search: string,
  status: StaffStatus | 'all' = 'all',
): StaffMember[] {
  // What a search looks in. The role goes in by its label, so "front" finds the front desk.
  const texts = (member: StaffMember) => [
    fullName(member),
    member.email,
    member.phoneNumber,
    member.jobTitle,
    roleLabel(member.role),
    member.staffCode,
    member.loginId,
  ];
  // `filter` makes a new array, so the sort leaves `members` as it was. An active member against a
  // suspended one gives 1 or -1; equals give 0 and fall through to the name.
  return members
    .filter((member) => status === 'all' || member.status === status)
    .filter((member) => isFound(search.trim(), texts(member)))
    .sort(
      (a, b) =>
        Number(b.status === 'active') - Number(a.status === 'active') || byText(fullName(a), fullName(b)),
    );
}
