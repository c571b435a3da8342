import type { Permission } from '@/core/domain/operations/ops-permissions';
import type { StaffMember } from '../../core/records/staff';
import { ALL_PERMISSIONS, permState, setPermState, type PermState } from '../access-rules';
import { digitsOf, staffForm, type StaffForm } from '../member-form-rules';

/**
 * The editor's form with an entry for each permission. As one list, a change to one permission would carry the others
 * along as they were when the form was opened, and so give back a right that somebody has taken away since.
 */
export type MemberEntries = Omit<StaffForm, 'grants' | 'revokes'> & Record<Permission, PermState>;

export function memberEntries(member?: StaffMember | null): MemberEntries {
  const { grants, revokes, ...fields } = staffForm(member);
  const states = ALL_PERMISSIONS.map((code) => [code, permState({ grants, revokes }, code)]);
  return { ...fields, ...(Object.fromEntries(states) as Record<Permission, PermState>) };
}

/** The member as the form changes them. What another role makes pointless stays in it, for when the old one returns. */
export function editedForm(
  member: StaffMember | null | undefined,
  edited: Partial<MemberEntries>,
): StaffForm {
  const { grants, revokes, ...fields } = staffForm(member);
  const form = ALL_PERMISSIONS.reduce(
    (changed, code) => {
      const state = edited[code];
      return state && state !== permState(changed, code) ? setPermState(changed, code, state) : changed;
    },
    { grants, revokes },
  );
  return { ...fields, ...edited, ...form };
}

/** The member whom an attempt without an answer has added all the same. */
export function addedMember(
  before: readonly StaffMember[],
  now: readonly StaffMember[],
  { firstName, lastName, phoneNumber }: Pick<StaffForm, 'firstName' | 'lastName' | 'phoneNumber'>,
): StaffMember | undefined {
  return now.find(
    (member) =>
      !before.some(({ memberId }) => memberId === member.memberId) &&
      digitsOf(member.phoneNumber) === digitsOf(phoneNumber) &&
      member.firstName === firstName.trim() &&
      member.lastName === lastName.trim(),
  );
}
