/*
 * Holds the rules behind the account screens as functions that change none of their inputs. A
 * profile goes through profileForm for editing, profileIssue for the first broken rule and
 * profilePatch for the fields to send. Sessions get a title, a place and an order, and
 * notifications get a category, a read state and a plain text. timeAgo reads the clock unless the
 * caller passes now.
 */
import { UserRole } from '@/core/domain/enums';
import { lookUp } from '@/core/domain/look-up';
import type { InboxNotification } from '@/core/domain/notifications-service';
import type { User, UserSession } from '@/core/domain/user';
import { instantOf, utcDateText } from '@/core/format/calendar';
import { counted } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';

const ROLE_TITLES: Record<UserRole, string> = {
  [UserRole.SUPER_ADMIN]: 'Platform admin',
  [UserRole.HOTELIER]: 'Hotel partner',
  [UserRole.TRAVEL_AGENT]: 'Travel agent',
  [UserRole.STAFF]: 'Hotel staff',
  [UserRole.GUEST]: 'Guest',
};

export function roleTitle(role: string): string {
  // A role missing from the table is shown by its raw name.
  return lookUp(ROLE_TITLES, role) ?? role;
}

export interface ProfileForm {
  firstName: string;
  lastName: string;
  companyName: string;
  phoneNumber: string;
}

const PROFILE_FIELDS = ['firstName', 'lastName', 'companyName', 'phoneNumber'] as const;

export type ProfilePatch = Partial<ProfileForm>;

/**
 * An empty phoneNumber falls back to phone. profilePatch compares against this same form, so
 * showing the fallback number does not count as a change.
 */
export function profileForm(user: User): ProfileForm {
  return {
    firstName: user.firstName,
    lastName: user.lastName,
    companyName: user.companyName,
    phoneNumber: user.phoneNumber || user.phone,
  };
}

export interface ProfileIssue {
  field: keyof ProfileForm;
  message: string;
}

/**
 * Returns only the first broken rule, so the order of the checks decides what the user sees.
 * Lengths are taken after trimming, just as profilePatch trims what it sends.
 */
export function profileIssue(form: ProfileForm): ProfileIssue | null {
  const firstName = form.firstName.trim();
  const lastName = form.lastName.trim();
  const phone = form.phoneNumber.trim();
  const issue = (field: keyof ProfileForm, message: string) => ({ field, message });

  if (firstName.length < 2) return issue('firstName', 'First name must be at least 2 characters.');
  if (lastName.length < 2) return issue('lastName', 'Last name must be at least 2 characters.');
  if (firstName.length > 100) return issue('firstName', 'Names must be at most 100 characters.');
  if (lastName.length > 100) return issue('lastName', 'Names must be at most 100 characters.');
  if (form.companyName.trim().length > 255) {
    return issue('companyName', 'Company name must be at most 255 characters.');
  }
  // An empty number passes. Otherwise 7 to 20 characters may follow an optional plus, with spaces,
  // brackets and hyphens counted: +91 98765 43210 has 14 after the plus.
  if (phone && !/^\+?[0-9 ()-]{7,20}$/.test(phone)) {
    return issue('phoneNumber', 'Enter a valid phone number, e.g. +91 98765 43210.');
  }
  return null;
}

/** Only what was changed. A field that was emptied is sent as the empty text. */
export function profilePatch(user: User, form: ProfileForm): ProfilePatch {
  const held = profileForm(user);
  const patch: ProfilePatch = {};
  for (const field of PROFILE_FIELDS) {
    const value = form[field].trim();
    if (value !== held[field].trim()) patch[field] = value;
  }
  return patch;
}

/**
 * An emptied number counts too, since the patch then holds the empty text and not undefined.
 */
export function phoneWillNeedVerification(patch: ProfilePatch): boolean {
  return patch.phoneNumber !== undefined;
}

export function sessionTitle({ deviceName, browser, os, deviceType }: UserSession): string {
  if (deviceName) return deviceName;
  // Empty and unknown parts drop out in any letter case, so Chrome with UnKnown gives just Chrome.
  const known = [browser, os].filter((name) => name && name.toLowerCase() !== 'unknown');
  if (known.length > 0) return known.join(' on ');
  if (deviceType) return `${deviceType.charAt(0).toUpperCase()}${deviceType.slice(1)} device`;
  return 'Unknown device';
}

export function sessionPlace({ city, country, ipAddress }: UserSession): string {
  const place = [city, country].filter(Boolean).join(', ');
  return [place, ipAddress].filter(Boolean).join(' · ');
}

export function timeAgo(instant: string | null | undefined, now: number = Date.now()): string {
  const time = instantOf(instant ?? '');
  if (time === null) return '';
  // Each step rounds down, so 47 hours read as 1 day. A time ahead of now gives a negative number
  // and reads as just now.
  const minutes = Math.floor((now - time) / 60_000);
  if (minutes < 1) return 'just now';
  if (minutes < 60) return `${minutes} min ago`;
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return `${hours} h ago`;
  const days = Math.floor(hours / 24);
  if (days < 7) return `${counted(days, 'day')} ago`;
  return utcDateText(time);
}

/** The device in hand first, then the latest used. */
export function sortSessions(sessions: readonly UserSession[], currentId: string | null): UserSession[] {
  const isCurrent = ({ id }: UserSession) => currentId !== null && id === currentId;
  // Times are compared as text, which follows their order in time as long as they share one ISO
  // format. A missing time becomes the empty text and sorts last.
  const lastActive = ({ lastActiveAt }: UserSession) => lastActiveAt ?? '';
  // The copy matters because sort reorders an array in place, and this one belongs to the caller.
  return [...sessions].sort((a, b) => {
    if (isCurrent(a) !== isCurrent(b)) return isCurrent(a) ? -1 : 1;
    if (lastActive(a) === lastActive(b)) return 0;
    return lastActive(a) > lastActive(b) ? -1 : 1;
  });
}

export function isRead({ metadata }: Pick<InboxNotification, 'metadata'>): boolean {
  return metadata.read === true;
}

interface NotificationCategory {
  label: string;
  tone: Tone;
}

const SYSTEM: NotificationCategory = { label: 'System', tone: 'neutral' };
const SECURITY: NotificationCategory = { label: 'Security', tone: 'warning' };
const CATEGORIES: Record<string, NotificationCategory> = {
  booking: { label: 'Booking', tone: 'info' },
  cancellation: { label: 'Cancelled', tone: 'danger' },
  payment: { label: 'Payment', tone: 'success' },
  otp: SECURITY,
  password_reset: SECURITY,
  email_verification: { label: 'Verify', tone: 'info' },
};

export function notificationCategory({
  referenceType,
}: Pick<InboxNotification, 'referenceType'>): NotificationCategory {
  // A missing or unknown type finds no entry and falls back to System.
  return lookUp(CATEGORIES, referenceType ?? '') ?? SYSTEM;
}

/** Such a message holds a code or a link that lets in whoever reads it. */
export function hidesBody({ referenceType }: InboxNotification): boolean {
  return referenceType === 'otp' || referenceType === 'password_reset';
}

/** The text of a message that may be an HTML e-mail. */
export function plainText(body: string | null | undefined, limit = 280): string {
  // The order counts. Style and script blocks go first, together with their contents, because the
  // general tag rule would leave their text behind. Line ends are taken from closing tags before
  // that rule removes them. Escaped brackets are decoded only afterwards, so they stay as text
  // instead of being dropped as tags.
  const text = (body ?? '')
    .replace(/<(style|script)\b[^>]*>[\s\S]*?<\/\1\s*>/gi, ' ')
    .replace(/<br\s*\/?>/gi, '\n')
    .replace(/<\/(?:p|div|tr|li|h\d)\s*>/gi, '\n')
    .replace(/<[^>]*>/g, ' ')
    .replaceAll('&nbsp;', ' ')
    .replaceAll('&amp;', '&')
    .replaceAll('&lt;', '<')
    .replaceAll('&gt;', '>')
    .replaceAll('&quot;', '"')
    .replaceAll('&#39;', "'")
    .replace(/[ \t]+/g, ' ')
    .replace(/\s*\n\s*/g, '\n')
    .trim();
  // One character is kept free for the ellipsis: with a limit of 10, eleven characters are cut to
  // nine.
  if (text.length <= limit) return text;
  // An emoji is two characters long; half of one would be drawn as a box.
  return `${text
    .slice(0, limit - 1)
    .replace(/[\uD800-\uDBFF]$/, '')
    .trimEnd()}…`;
}

export const NOTIFICATIONS_PER_PAGE = 20;
