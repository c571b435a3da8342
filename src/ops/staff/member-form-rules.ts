import { NOTHING_CHANGED, refused, type BuildResult } from '@/core/domain/build-result';
import { PERMS, roleLabel, StaffRole } from '@/core/domain/operations/ops-permissions';
import type { StaffCreatePayload, StaffMember, StaffStatus, StaffUpdatePayload } from '../core/records/staff';
import { assignableRoles, editBlock, permLabel, tidyOverrides } from './access-rules';
import { normalizeAadhaar, staffPasswordIssue } from './identity-rules';

export interface StaffForm {
  email: string;
  loginId: string;
  /** Always empty at first: a stored number never comes back in full. */
  aadhaarNumber: string;
  firstName: string;
  lastName: string;
  phoneNumber: string;
  jobTitle: string;
  password: string;
  role: StaffRole;
  allProperties: boolean;
  status: StaffStatus;
  grants: string[];
  revokes: string[];
}

/** Who adds or changes a member. */
export interface StaffActor {
  userId: string;
  myRole: string;
  myPermissions: readonly string[];
  propertyId: string;
}

export function staffForm(member?: StaffMember | null): StaffForm {
  return {
    email: member?.email ?? '',
    loginId: member?.loginId ?? '',
    aadhaarNumber: '',
    firstName: member?.firstName ?? '',
    lastName: member?.lastName ?? '',
    phoneNumber: member?.phoneNumber ?? '',
    jobTitle: member?.jobTitle ?? '',
    password: '',
    role: member?.role ?? StaffRole.FRONT_DESK,
    allProperties: !!member && !member.propertyIds,
    status: member?.status ?? 'active',
    grants: [...(member?.grants ?? [])],
    revokes: [...(member?.revokes ?? [])],
  };
}

export const cleanPhone = (text: string) => text.replace(/[\s()-]/g, '');

const isPhone = (cleaned: string) => /^\+?[0-9]{7,15}$/.test(cleaned);
export const digitsOf = (text: string | null) => (text ?? '').replace(/\D/g, '');

const PHONE_ISSUE = 'Enter a valid mobile number with 7-15 digits.';
const AADHAAR_ISSUE = 'Enter a valid 12-digit Aadhaar number.';
const JOB_TITLE_ISSUE = 'Keep the job title under 100 characters.';

function roleAndOverrides(
  form: StaffForm,
  actor: StaffActor,
): BuildResult<Pick<StaffCreatePayload, 'grants' | 'revokes'>> {
  if (!assignableRoles(actor.myRole).includes(form.role)) {
    return refused(`You can’t give the ${roleLabel(form.role)} role.`);
  }
  const overrides = tidyOverrides(form.role, form.grants, form.revokes);
  const known: string[] = Object.values(PERMS);
  const codes = [...overrides.grants, ...overrides.revokes];
  if (!codes.every((code) => known.includes(code))) return refused('Unknown permission.');
  return { ok: true, value: overrides };
}

function escalation(grants: readonly string[], actor: StaffActor): string | null {
  const lacking = grants.filter((code) => !actor.myPermissions.includes(code));
  if (lacking.length === 0) return null;
  return `You can’t give permissions you don’t have: ${lacking.map(permLabel).join(', ')}.`;
}

export function buildCreateStaff(form: StaffForm, actor: StaffActor): BuildResult<StaffCreatePayload> {
  const firstName = form.firstName.trim();
  if (!firstName || firstName.length > 100) return refused('Enter the first name.', 'firstName');
  const lastName = form.lastName.trim();
  if (!lastName || lastName.length > 100) return refused('Enter the last name.', 'lastName');
  const phoneNumber = cleanPhone(form.phoneNumber);
  if (!isPhone(phoneNumber)) return refused(PHONE_ISSUE, 'phoneNumber');
  const aadhaarNumber = normalizeAadhaar(form.aadhaarNumber);
  if (!aadhaarNumber) return refused(AADHAAR_ISSUE, 'aadhaarNumber');
  if (!form.password) return refused('An initial password is required.', 'password');
  const passwordIssue = staffPasswordIssue(form.password);
  if (passwordIssue) return refused(passwordIssue, 'password');
  const jobTitle = form.jobTitle.trim();
  if (jobTitle.length > 100) return refused(JOB_TITLE_ISSUE, 'jobTitle');
  const overrides = roleAndOverrides(form, actor);
  if (!overrides.ok) return overrides;
  const tooMuch = escalation(overrides.value.grants, actor);
  if (tooMuch) return refused(tooMuch);

  const everywhere = form.allProperties && actor.myRole === StaffRole.OWNER;
  return {
    ok: true,
    value: {
      aadhaarNumber,
      firstName,
      lastName,
      phoneNumber,
      password: form.password,
      role: form.role,
      ...(jobTitle && { jobTitle }),
      ...(!everywhere && { propertyIds: [actor.propertyId] }),
      ...overrides.value,
    },
  };
}

const sameCodes = (one: readonly string[], other: readonly string[]) =>
  one.length === other.length && one.every((code) => other.includes(code));

/** Only what the form changes of the member. */
export function buildUpdateStaff(
  member: StaffMember,
  form: StaffForm,
  actor: StaffActor,
): BuildResult<StaffUpdatePayload> {
  const blocked = editBlock(member, { userId: actor.userId, role: actor.myRole });
  if (blocked) return refused(blocked);
  const changes: StaffUpdatePayload = {};

  const phoneNumber = cleanPhone(form.phoneNumber);
  if (digitsOf(phoneNumber) !== digitsOf(member.phoneNumber)) {
    if (!isPhone(phoneNumber)) return refused(PHONE_ISSUE, 'phoneNumber');
    changes.phoneNumber = phoneNumber;
  }
  if (form.aadhaarNumber.trim()) {
    const aadhaarNumber = normalizeAadhaar(form.aadhaarNumber);
    if (!aadhaarNumber) return refused(AADHAAR_ISSUE, 'aadhaarNumber');
    changes.aadhaarNumber = aadhaarNumber;
  }

  if (form.role !== member.role) changes.role = form.role;
  const overrides = roleAndOverrides(form, actor);
  if (!overrides.ok) return overrides;
  const { grants, revokes } = overrides.value;
  if (!sameCodes(grants, member.grants)) {
    const tooMuch = escalation(grants, actor);
    if (tooMuch) return refused(tooMuch);
    changes.grants = grants;
  }
  if (!sameCodes(revokes, member.revokes)) changes.revokes = revokes;

  const jobTitle = form.jobTitle.trim();
  if (jobTitle.length > 100) return refused(JOB_TITLE_ISSUE, 'jobTitle');
  if (jobTitle !== (member.jobTitle ?? '')) changes.jobTitle = jobTitle;
  if (form.status !== member.status) changes.status = form.status;
  if (actor.myRole === StaffRole.OWNER && form.allProperties !== !member.propertyIds) {
    changes.propertyIds = form.allProperties ? null : [actor.propertyId];
  }

  if (Object.keys(changes).length === 0) return refused(NOTHING_CHANGED);
  return { ok: true, value: changes };
}
