import { amountOf } from '@/core/domain/amount';
import type { OpenWork, Organization } from './organization';
import { isReason, isTypedName } from './typed-confirmation';

// A property leaves its organization, with its records for another one of the same owner, or unlinked, for none.

export interface UnlinkForm {
  propertyId: string;
  reason: string;
  confirmName: string;
}

export interface MoveForm extends UnlinkForm {
  targetOrganizationId: string;
}

export interface UnlinkPayload {
  reason: string;
  confirmName: string;
}

export interface MovePayload extends UnlinkPayload {
  targetOrganizationId: string;
}

export function emptyUnlinkForm(): UnlinkForm {
  return { propertyId: '', reason: '', confirmName: '' };
}

export function emptyMoveForm(): MoveForm {
  return { ...emptyUnlinkForm(), targetOrganizationId: '' };
}

const OPEN_WORK_LABELS: [keyof OpenWork, string][] = [
  ['inHouseStays', 'guests in house'],
  ['openFolios', 'open folios (check out and issue the invoice)'],
  ['unfinishedFnbOrders', 'F&B orders not served or not settled'],
  ['openCashierShifts', 'open cashier shifts'],
  ['pendingUpiClaims', 'UPI payment claims awaiting review'],
  ['runningNightAudits', 'a night audit in progress'],
];

/** Null, here and below, while there is no result; also when the last check failed, whatever an earlier one said. */
type CheckResult = OpenWork | null;

export function openWorkLines(openWork: CheckResult): string[] {
  if (!openWork) return [];
  return OPEN_WORK_LABELS.filter(([kind]) => amountOf(openWork[kind]) > 0).map(
    ([kind, label]) => `${openWork[kind]} ${label}`,
  );
}

/** The other organizations of the same owner. */
export function moveTargets(
  organizations: readonly Organization[],
  { id, owner }: Pick<Organization, 'id' | 'owner'>,
): Organization[] {
  return organizations.filter((other) => other.id !== id && other.owner?.id === owner?.id);
}

const propertyOf = (form: UnlinkForm, { properties }: Pick<Organization, 'properties'>) =>
  properties.find(({ id }) => id === form.propertyId);

const NO_REASON = 'Give a reason (3 to 500 characters).';
const notConfirmed = (name: string) => `Type “${name}” exactly to confirm.`;

/** The text field that an error is about; everything else is chosen. */
export function fieldOf(error: string | null, name: string | undefined): keyof UnlinkForm | undefined {
  if (error === NO_REASON) return 'reason';
  return name !== undefined && error === notConfirmed(name) ? 'confirmName' : undefined;
}

function leavingError(
  form: UnlinkForm,
  name: string,
  openWork: CheckResult,
  checkFailure = 'Checking the property…',
): string | null {
  if (!openWork) return checkFailure;
  if (openWorkLines(openWork).length > 0) return 'Close the property’s open work first.';
  if (!isReason(form.reason)) return NO_REASON;
  return isTypedName(form.confirmName, name) ? null : notConfirmed(name);
}

export function moveError(
  form: MoveForm,
  organization: Organization,
  targets: readonly Organization[],
  openWork: CheckResult,
  /** Why there is no result, once the check has failed. */
  checkFailure?: string,
): string | null {
  const property = propertyOf(form, organization);
  if (!property) return 'Choose the property to move.';
  if (!targets.some(({ id }) => id === form.targetOrganizationId)) {
    return 'Choose the organization to move it to.';
  }
  return leavingError(form, property.name, openWork, checkFailure);
}

export function unlinkError(
  form: UnlinkForm,
  organization: Organization,
  openWork: CheckResult,
  checkFailure?: string,
): string | null {
  const property = propertyOf(form, organization);
  return property
    ? leavingError(form, property.name, openWork, checkFailure)
    : 'Choose the property to unlink.';
}

export function unlinkPayload({ reason, confirmName }: UnlinkForm): UnlinkPayload {
  return { reason: reason.trim(), confirmName: confirmName.trim() };
}

export function movePayload(form: MoveForm): MovePayload {
  return { targetOrganizationId: form.targetOrganizationId, ...unlinkPayload(form) };
}

export function moveWarning({ name }: Pick<Organization, 'name'>): string {
  return `Stays, folios, invoices (numbering continues), F&B, stock and settings move to the new organization. Guest profiles used only by this hotel move; profiles shared with ${name}'s other hotels are copied. Staff of ${name} lose access to it; staff of the new organization with access to all properties gain it. Booking-side ownership does not change.`;
}

export function unlinkWarning({ name }: Pick<Organization, 'name'>): string {
  return `The owner and staff lose access to its Operations screens; staff limited to it lose it from their list and get it back if the hotel is restored to ${name}. The booking site, bookings and payments are not affected. Nothing is deleted: onboarding the hotel back into ${name} restores its history; onboarding it into another organization moves the history there.`;
}
