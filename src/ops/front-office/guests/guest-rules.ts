import { refused, type BuildResult } from '@/core/domain/build-result';
import { can, PERMS, type OpsScope } from '@/core/domain/operations/ops-permissions';
import { EMAIL, EXACT_GSTIN, PHONE } from '@/core/domain/patterns';
import { label } from '@/core/format/display';
import type { Tone } from '@/core/ui/tones';
import type { GuestPatch, GuestProfile } from '../../core/records/guest';
import type { StayStatus } from '../../core/records/stay';

type Flag = 'isVip' | 'isBlacklisted' | 'marketingConsent';
export type GuestProfileForm = Record<Exclude<keyof GuestPatch, Flag>, string> & Record<Flag, boolean>;

export const GUESTS_PAGE_SIZE = 30;

export function canEditGuests(scope: OpsScope | null | undefined): boolean {
  return can(scope, PERMS.GUESTS_MANAGE);
}

/** Empty, which finds everybody, for a text too short to search for. */
export function guestSearchTerm(text: string): string {
  const term = text.trim().slice(0, 100);
  return term.length >= 2 ? term : '';
}

export function guestBadges(guest: GuestProfile, foreign: string): { text: string; tone: Tone }[] {
  const badges: [boolean, string, Tone][] = [
    [guest.isVip, 'VIP', 'warning'],
    [guest.isBlacklisted, 'Flagged', 'danger'],
    [guest.requiresFormC, foreign, 'info'],
  ];
  return badges.filter(([applies]) => applies).map(([, text, tone]) => ({ text, tone }));
}

export const idDocument = ({ idType, idNumber }: GuestProfile): string =>
  idNumber ? `${label(idType)} ${idNumber}` : '—';

/** In a guest's history; unlike on a single stay, what fell through stands out. */
export function pastStayTone(status: StayStatus): Tone {
  const tones: Partial<Record<StayStatus, Tone>> = {
    reserved: 'info',
    checked_in: 'success',
    cancelled: 'danger',
    no_show: 'danger',
  };
  return tones[status] ?? 'neutral';
}

export function guestForm(profile: GuestProfile): GuestProfileForm {
  const text = (value: unknown) => (typeof value === 'string' ? value : '');
  return {
    firstName: text(profile.firstName),
    lastName: text(profile.lastName),
    email: text(profile.email),
    phone: text(profile.phone),
    nationality: text(profile.nationality),
    company: text(profile.company),
    gstin: text(profile.gstin),
    preferences: text(profile.preferences),
    notes: text(profile.notes),
    isVip: profile.isVip === true,
    isBlacklisted: profile.isBlacklisted === true,
    marketingConsent: profile.marketingConsent === true,
  };
}

/** The first thing that is wrong with the form, and where. */
function firstWrong(form: GuestProfileForm) {
  const firstName = form.firstName.trim();
  const email = form.email.trim();
  const phone = form.phone.trim();
  const nationality = form.nationality.trim();
  const gstin = form.gstin.trim().toUpperCase();
  const rules: [boolean, string, keyof GuestProfileForm][] = [
    [!firstName, 'First name is required.', 'firstName'],
    [
      firstName.length > 100 || form.lastName.trim().length > 100,
      'Names must be at most 100 characters.',
      firstName.length > 100 ? 'firstName' : 'lastName',
    ],
    [!!email && (!EMAIL.test(email) || email.length > 255), 'Enter a valid email address.', 'email'],
    [!!phone && !PHONE.test(phone), 'Enter a valid phone number.', 'phone'],
    [
      !!nationality && !/^[A-Za-z]{2}$/.test(nationality),
      'Nationality is a 2-letter country code, e.g. IN or GB.',
      'nationality',
    ],
    [form.company.trim().length > 255, 'Company must be at most 255 characters.', 'company'],
    [!!gstin && !EXACT_GSTIN.test(gstin), 'Enter a valid 15-character GSTIN.', 'gstin'],
    [
      form.preferences.length > 2000 || form.notes.length > 2000,
      'Preferences and notes must be at most 2000 characters each.',
      form.preferences.length > 2000 ? 'preferences' : 'notes',
    ],
  ];
  return rules.find(([isBroken]) => isBroken);
}

export const guestIssue = (form: GuestProfileForm): string | null => firstWrong(form)?.[1] ?? null;

/** The whole profile, but for the identity document, which is recorded at check-in. */
export function guestPatch(form: GuestProfileForm): Required<GuestPatch> {
  return {
    firstName: form.firstName.trim(),
    lastName: form.lastName.trim(),
    email: form.email.trim() || null,
    phone: form.phone.trim() || null,
    nationality: form.nationality.trim().toUpperCase() || null,
    company: form.company.trim() || null,
    gstin: form.gstin.trim().toUpperCase() || null,
    preferences: form.preferences.trim() || null,
    notes: form.notes.trim() || null,
    isVip: form.isVip,
    isBlacklisted: form.isBlacklisted,
    marketingConsent: form.marketingConsent,
  };
}

export function buildGuest(form: GuestProfileForm): BuildResult<Required<GuestPatch>> {
  const wrong = firstWrong(form);
  return wrong ? refused(wrong[1], wrong[2]) : { ok: true, value: guestPatch(form) };
}
