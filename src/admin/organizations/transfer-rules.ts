import type { HotelierAccount, Organization, Ownership } from './organization';
import { isReason, isTypedName } from './typed-confirmation';

export interface TransferForm {
  ownership: Ownership;
  ownerUserId: string;
  reason: string;
  confirmName: string;
}

export interface TransferPayload {
  ownership: Ownership;
  ownerUserId?: string;
  reason: string;
  confirmName: string;
}

export function emptyTransferForm(): TransferForm {
  return { ownership: 'hotelier', ownerUserId: '', reason: '', confirmName: '' };
}

/** Who may become the new owner. */
export function transferTargets(
  hoteliers: readonly HotelierAccount[],
  { owner }: Pick<Organization, 'owner'>,
): HotelierAccount[] {
  return hoteliers.filter(({ id, isDemoReviewAccount }) => !isDemoReviewAccount && id !== owner?.id);
}

/** What the platform manages already can only go to a hotelier. */
export function canChooseOwnership({ owner }: Pick<Organization, 'owner'>, ownership: Ownership): boolean {
  return ownership === 'hotelier' || !!owner;
}

const chosenOwner = (form: TransferForm, targets: readonly HotelierAccount[]) =>
  targets.find(({ id }) => id === form.ownerUserId);

/** What is still to be chosen or typed, in the order of the form. */
export function missingForTransfer(
  organization: Organization,
  form: TransferForm,
  targets: readonly HotelierAccount[],
): string[] {
  const isChosen =
    form.ownership === 'platform'
      ? canChooseOwnership(organization, 'platform')
      : !!chosenOwner(form, targets);
  return [
    ...(isChosen ? [] : ['the new owner']),
    ...(isReason(form.reason) ? [] : ['a reason (3 to 500 characters)']),
    ...(isTypedName(form.confirmName, organization.name) ? [] : ['the organization’s exact name']),
  ];
}

export function canSubmitTransfer(
  organization: Organization,
  form: TransferForm,
  targets: readonly HotelierAccount[],
): boolean {
  return missingForTransfer(organization, form, targets).length === 0;
}

export function transferPayload(form: TransferForm): TransferPayload {
  return {
    ownership: form.ownership,
    ...(form.ownership === 'hotelier' && { ownerUserId: form.ownerUserId }),
    reason: form.reason.trim(),
    confirmName: form.confirmName.trim(),
  };
}

export function transferWarning(
  { properties }: Pick<Organization, 'properties'>,
  form: TransferForm,
  targets: readonly HotelierAccount[],
): string {
  const owner = chosenOwner(form, targets);
  const hotelier = owner
    ? [owner.name, owner.email && `(${owner.email})`].filter(Boolean).join(' ')
    : 'the new owner';
  const destination =
    form.ownership === 'platform' ? 'the platform (hotels go to the platform super admin)' : hotelier;
  const moves =
    properties.length > 0
      ? `These hotels move to ${destination}: ${properties.map(({ name }) => name).join(', ')}.`
      : 'This organization has no hotels yet; only the organization changes owner.';
  return `${moves} The new owner gets their booking dashboard (bookings, payments, rates, reports) and Operations. The current owner loses both. Staff accounts keep their access.`;
}

export function ownerLine({ owner }: Pick<Organization, 'owner'>): string {
  return owner ? [owner.name, owner.email].filter(Boolean).join(' · ') : 'Platform-managed';
}
