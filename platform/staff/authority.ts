import type { Permission, StaffRole } from '../../src/core/domain/operations/ops-permissions';
import { Failure } from '../http';
import type { Access, Member } from './member-types';

// Who may change whom. Only an owner stands above owners and general managers.

const isTop = (role: StaffRole) => role === 'owner' || role === 'general_manager';

/** Why somebody may not change a member, or decide about them. */
export function authorityIssue({ role, member: own }: Access, member: Member): string | null {
  if (own?.id === member.id) return 'You can’t change your own access. Ask another manager or the owner.';
  if (role === 'owner' || !isTop(member.role)) return null;
  return member.role === 'owner'
    ? 'Only an owner can change another owner.'
    : 'Only an owner can change a general manager.';
}

/** Refuses a role or permissions that the sender could not hold or give. */
export function checkMayGive(access: Access, role: StaffRole, grants: readonly Permission[]): void {
  if (access.role !== 'owner' && isTop(role)) throw new Failure(403, 'Only an owner can give this role.');
  if (!grants.every((code) => access.permissions.includes(code))) {
    throw new Failure(403, 'You can’t give permissions you don’t have.');
  }
}
