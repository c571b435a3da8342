import { counted } from '@/core/format/words';
import type { CandidateProperty, OnboardingCandidates, Organization, Ownership } from './organization';

export interface OnboardForm {
  /** Of a new organization. */
  name: string;
  ownership: Ownership;
  /** Empty when the platform owns it. */
  ownerUserId: string;
  /** For the audit log. */
  note: string;
  /** In the order chosen. */
  propertyIds: string[];
}

export interface AssignPayload {
  propertyIds: string[];
  note?: string;
}

export interface OnboardPayload extends AssignPayload {
  name: string;
  ownership: Ownership;
  ownerUserId?: string;
}

export function newOnboardForm(): OnboardForm {
  return { name: '', ownership: 'hotelier', ownerUserId: '', note: '', propertyIds: [] };
}

/** For adding hotels to an organization that exists. */
export function formForOrganization({ owner }: Pick<Organization, 'owner'>): OnboardForm {
  return withOwner(newOnboardForm(), owner ? 'hotelier' : 'platform', owner?.id ?? '');
}

/** A hotelier's organization takes the hotelier's own hotels, the platform's those of every administrator. */
export function eligibleProperties(
  candidates: OnboardingCandidates,
  ownership: Ownership,
  ownerUserId: string,
): CandidateProperty[] {
  return candidates.properties.filter(
    (property) =>
      !property.organizationId &&
      property.eligibleOwnership === ownership &&
      (ownership === 'platform' || (ownerUserId !== '' && property.owner?.id === ownerUserId)),
  );
}

/** Hotels whose owners' accounts can't own an organization. */
export function blockedPropertyCount(candidates: OnboardingCandidates): number {
  return candidates.properties.filter((property) => !property.organizationId && !property.eligibleOwnership)
    .length;
}

export function toggleProperty(propertyIds: readonly string[], id: string): string[] {
  return propertyIds.includes(id) ? propertyIds.filter((chosen) => chosen !== id) : [...propertyIds, id];
}

/** Other owners have other hotels, so the choice of hotels starts anew. */
export function withOwner(form: OnboardForm, ownership: Ownership, ownerUserId: string): OnboardForm {
  return {
    ...form,
    ownership,
    ownerUserId: ownership === 'hotelier' ? ownerUserId : '',
    propertyIds: [],
  };
}

/** Its hotels are then to be taken out of the choice. */
export const VANISHED = 'A selected property can no longer be linked. Refresh and choose again.';

/** As a new organization needs one. */
export const hasName = ({ name }: OnboardForm) => name.trim().length >= 2 && name.trim().length <= 255;

/** What is wrong first; `adding` to an organization that exists. */
export function onboardError(
  form: OnboardForm,
  candidates: OnboardingCandidates,
  adding: boolean,
): string | null {
  const { ownership, ownerUserId, propertyIds } = form;
  if (!adding && !hasName(form)) return 'Organization name must be 2 to 255 characters.';
  if (!adding && ownership === 'hotelier' && !candidates.hoteliers.some(({ id }) => id === ownerUserId)) {
    return 'Choose the hotelier who owns this organization.';
  }
  if (propertyIds.length === 0) return 'Select at least one property.';
  const most = candidates.maxPropertiesPerRequest;
  if (propertyIds.length > most) return `At most ${most} properties at a time.`;
  if (new Set(propertyIds).size < propertyIds.length) return 'A property is selected twice.';
  const eligible = new Set(eligibleProperties(candidates, ownership, ownerUserId).map(({ id }) => id));
  if (!propertyIds.every((id) => eligible.has(id))) return VANISHED;
  return form.note.length > 500 ? 'The note can have at most 500 characters.' : null;
}

/** The choice without hotels that have meanwhile been linked elsewhere. */
export function withoutVanished(form: OnboardForm, candidates: OnboardingCandidates): OnboardForm {
  const eligible = eligibleProperties(candidates, form.ownership, form.ownerUserId);
  return { ...form, propertyIds: form.propertyIds.filter((id) => eligible.some((one) => one.id === id)) };
}

export function assignPayload({ propertyIds, note }: OnboardForm): AssignPayload {
  return { propertyIds, ...(note.trim() && { note: note.trim() }) };
}

export function createPayload(form: OnboardForm): OnboardPayload {
  return {
    name: form.name.trim(),
    ownership: form.ownership,
    ...(form.ownership === 'hotelier' && { ownerUserId: form.ownerUserId }),
    ...assignPayload(form),
  };
}

/** With the organization's name when hotels are added to it. */
export function confirmMessage(form: OnboardForm, organizationName?: string): string {
  const count = form.propertyIds.length;
  const hotels = counted(count, 'property', 'properties');
  return organizationName === undefined
    ? `Create “${form.name.trim()}” and link ${hotels}?`
    : `Link ${hotels} to ${organizationName}?`;
}

export function isDemoOwner(candidates: OnboardingCandidates, ownerUserId: string): boolean {
  return candidates.hoteliers.some(
    ({ id, isDemoReviewAccount }) => id === ownerUserId && isDemoReviewAccount,
  );
}

/** What becomes of a hotel's earlier records; with the organization's id when it is added to one that exists. */
export function historyNote({ history }: CandidateProperty, organizationId?: string): string | null {
  if (!history) return null;
  return history.organizationId === organizationId
    ? 'Restores its earlier history'
    : `History from ${history.organizationName} moves here`;
}

export function onboardSuccessMessage(adding: boolean, staffRestored: unknown): string {
  const done = adding ? 'Properties added' : 'Organization onboarded';
  const count = Number(staffRestored) || 0;
  return count === 0 ? done : `${done} · ${counted(count, 'staff member')} got access back`;
}
