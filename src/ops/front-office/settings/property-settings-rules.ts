import type { Question } from '@/core/device/ask';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { can, PERMS, type OpsScope } from '@/core/domain/operations/ops-permissions';
import { EXACT_GSTIN } from '@/core/domain/patterns';
import { wholeNumber } from '@/core/format/number-text';
import type { PropertySettings, PropertySettingsPayload } from '../../core/records/settings';

type TextField =
  | 'timezone'
  | 'invoicePrefix'
  | 'legalName'
  | 'gstin'
  | 'googleReviewUrl'
  | 'guestPortalPostCheckoutHours'
  | 'roomServiceDeliveryMinutes'
  | 'autoNightAuditTime';
type SwitchField = 'guestPortalEnabled' | 'checkoutRequiresZeroBalance' | 'allowDirtyCheckIn';

export interface GuestInfoLine {
  key: string;
  value: string;
}

export interface SettingsForm extends Record<TextField, string>, Record<SwitchField, boolean> {
  /** Null where the server offers no automatic night audit. */
  autoNightAuditEnabled: boolean | null;
  guestInfo: GuestInfoLine[];
}

export const TIMEZONE = /^[A-Za-z_]+(\/[A-Za-z0-9_+-]+)*$/;
export const INVOICE_PREFIX = /^[A-Z0-9]{1,6}$/;
export const SETTINGS_GSTIN = EXACT_GSTIN;
export const AUTO_AUDIT_TIME = /^([01][0-9]|2[0-3]):[0-5][0-9]$/;
export const MAX_GUEST_INFO = 20;
export const GUEST_INFO_KEY_MAX = 40;
export const GUEST_INFO_VALUE_MAX = 200;

const DEFAULT_AUDIT_TIME = '04:00';

/** In the order in which changes are listed. */
export const SETTING_LABELS = {
  timezone: 'Time zone',
  invoicePrefix: 'Invoice prefix',
  legalName: 'Legal name',
  gstin: 'GSTIN',
  googleReviewUrl: 'Google review link',
  guestPortalEnabled: 'Guest app',
  guestPortalPostCheckoutHours: 'Guest link after check-out',
  roomServiceDeliveryMinutes: 'Room-service delivery time',
  checkoutRequiresZeroBalance: 'Settle before check-out',
  allowDirtyCheckIn: 'Check-in to dirty rooms',
  autoNightAuditEnabled: 'Automatic night audit',
  autoNightAuditTime: 'Automatic night audit time',
  guestInfo: 'Guest information',
} as const satisfies Record<keyof PropertySettingsPayload, string>;

export function canEditSettings(scope: OpsScope | null | undefined): boolean {
  return can(scope, PERMS.PROPERTY_SETTINGS);
}

/** Every value may be missing: a property that never saved its settings has none. */
export function settingsForm(record: Partial<PropertySettings>): SettingsForm {
  const { autoNightAuditEnabled } = record;
  return {
    timezone: record.timezone ?? 'Asia/Kolkata',
    invoicePrefix: record.invoicePrefix ?? '',
    legalName: record.legalName ?? '',
    gstin: record.gstin ?? '',
    googleReviewUrl: record.googleReviewUrl ?? '',
    guestPortalEnabled: Boolean(record.guestPortalEnabled),
    guestPortalPostCheckoutHours: String(record.guestPortalPostCheckoutHours ?? 72),
    roomServiceDeliveryMinutes: String(record.roomServiceDeliveryMinutes ?? 10),
    checkoutRequiresZeroBalance: Boolean(record.checkoutRequiresZeroBalance),
    allowDirtyCheckIn: Boolean(record.allowDirtyCheckIn),
    // Null here means that it is offered but was never set.
    autoNightAuditEnabled: autoNightAuditEnabled === undefined ? null : Boolean(autoNightAuditEnabled),
    autoNightAuditTime: record.autoNightAuditTime ?? DEFAULT_AUDIT_TIME,
    guestInfo: Object.entries(record.guestInfo ?? {}).map(([key, value]) => ({
      key,
      value: String(value ?? ''),
    })),
  };
}

export function httpsUrlIssue(text: string): string | null {
  if (text.length > 500) return 'Keep the review link under 500 characters.';
  const host = /^https:\/\/([^\s/?#:@]+)(:\d+)?([/?#][^\s]*)?$/i.exec(text)?.[1] ?? '';
  const isFull = /^[a-z0-9-]+(\.[a-z0-9-]+)+$/i.test(host);
  return isFull ? null : 'The review link must be a full https:// address.';
}

function guestInfoIssue(lines: readonly GuestInfoLine[]): string | null {
  if (lines.length > MAX_GUEST_INFO) return `At most ${MAX_GUEST_INFO} guest information lines.`;
  const seen = new Set<string>();
  for (const { key, value } of lines) {
    if (!key || !value) return 'Each guest information line needs a label and a value.';
    if (key.length > GUEST_INFO_KEY_MAX || value.length > GUEST_INFO_VALUE_MAX) {
      return `Labels up to ${GUEST_INFO_KEY_MAX} and values up to ${GUEST_INFO_VALUE_MAX} characters.`;
    }
    if (seen.has(key)) return `“${key}” is listed twice.`;
    seen.add(key);
  }
  return null;
}

export function buildSettings(form: SettingsForm): BuildResult<PropertySettingsPayload> {
  const timezone = form.timezone.trim();
  if (timezone.length > 50 || !TIMEZONE.test(timezone)) {
    return refused('Enter a time zone such as Asia/Kolkata.', 'timezone');
  }
  const invoicePrefix = form.invoicePrefix.trim().toUpperCase();
  if (!INVOICE_PREFIX.test(invoicePrefix)) {
    return refused('The invoice prefix is 1-6 capital letters or digits.', 'invoicePrefix');
  }
  const legalName = form.legalName.trim();
  if (legalName.length > 255) return refused('Keep the legal name under 255 characters.', 'legalName');
  const gstin = form.gstin.trim().toUpperCase();
  if (gstin && !SETTINGS_GSTIN.test(gstin)) {
    return refused('The GSTIN must be 15 characters, e.g. 27ABCDE1234F1Z5.', 'gstin');
  }
  const googleReviewUrl = form.googleReviewUrl.trim();
  const linkIssue = googleReviewUrl && httpsUrlIssue(googleReviewUrl);
  if (linkIssue) return refused(linkIssue, 'googleReviewUrl');

  const guestPortalPostCheckoutHours = wholeNumber(form.guestPortalPostCheckoutHours, 0, 720);
  if (guestPortalPostCheckoutHours === null) {
    return refused('Hours after check-out: a whole number from 0 to 720.', 'guestPortalPostCheckoutHours');
  }
  const roomServiceDeliveryMinutes = wholeNumber(form.roomServiceDeliveryMinutes, 0, 180);
  if (roomServiceDeliveryMinutes === null) {
    return refused(
      'Room-service delivery: a whole number of minutes from 0 to 180.',
      'roomServiceDeliveryMinutes',
    );
  }
  const { autoNightAuditEnabled } = form;
  const autoNightAuditTime = form.autoNightAuditTime.trim();
  const timeIsValid = AUTO_AUDIT_TIME.test(autoNightAuditTime);
  if (autoNightAuditEnabled && !timeIsValid) {
    return refused('Automatic night audit time: HH:MM on a 24-hour clock, e.g. 04:00.', 'autoNightAuditTime');
  }
  const guestInfo = form.guestInfo
    .map(({ key, value }) => ({ key: key.trim(), value: value.trim() }))
    .filter(({ key, value }) => key || value);
  const infoIssue = guestInfoIssue(guestInfo);
  if (infoIssue) return refused(infoIssue);

  return {
    ok: true,
    value: {
      timezone,
      invoicePrefix,
      legalName,
      gstin: gstin || null,
      googleReviewUrl: googleReviewUrl || null,
      guestPortalEnabled: form.guestPortalEnabled,
      guestPortalPostCheckoutHours,
      roomServiceDeliveryMinutes,
      checkoutRequiresZeroBalance: form.checkoutRequiresZeroBalance,
      allowDirtyCheckIn: form.allowDirtyCheckIn,
      ...(autoNightAuditEnabled !== null && {
        autoNightAuditEnabled,
        ...(timeIsValid && { autoNightAuditTime }),
      }),
      // Unlike an assignment, this keeps a label that is spelt "__proto__".
      guestInfo: Object.fromEntries(guestInfo.map(({ key, value }) => [key, value])),
    },
  };
}

/** The labels of what a save would change. */
export function changedSettings(
  saved: Partial<PropertySettings>,
  body: Partial<PropertySettingsPayload>,
): string[] {
  const before = { ...saved, legalName: saved.legalName ?? '', guestInfo: saved.guestInfo ?? {} };
  const keys = Object.keys(SETTING_LABELS) as (keyof typeof SETTING_LABELS)[];
  return keys
    .filter(
      // What the body leaves out stays as it is.
      (key) => body[key] !== undefined && JSON.stringify(before[key] ?? null) !== JSON.stringify(body[key]),
    )
    .map((key) => SETTING_LABELS[key]);
}

/** What the user must know before the change is sent. */
export function riskyChanges(saved: Partial<PropertySettings>, body: PropertySettingsPayload): string[] {
  const auditTime = body.autoNightAuditTime ?? saved.autoNightAuditTime ?? DEFAULT_AUDIT_TIME;
  const risks: [boolean, string][] = [
    [
      saved.checkoutRequiresZeroBalance === true && !body.checkoutRequiresZeroBalance,
      'Guests can check out with an unpaid bill.',
    ],
    [
      !saved.allowDirtyCheckIn && body.allowDirtyCheckIn,
      'Guests can be checked in to rooms not yet cleaned.',
    ],
    [
      saved.guestPortalEnabled === true && !body.guestPortalEnabled,
      'Every guest app link stops working. Guests using the phone app then need a new QR code from the front desk.',
    ],
    [
      !saved.autoNightAuditEnabled && body.autoNightAuditEnabled === true,
      `The night audit runs by itself every day at ${auditTime}: room charges are posted and the business date moves on, and any missed days are closed straight away.`,
    ],
    [
      saved.invoicePrefix !== body.invoicePrefix,
      'New invoices use the new prefix; issued invoices keep their numbers.',
    ],
  ];
  return risks.filter(([holds]) => holds).map(([, text]) => text);
}

export function saveQuestion(saved: Partial<PropertySettings>, body: PropertySettingsPayload): Question {
  const risks = riskyChanges(saved, body);
  return {
    title: 'Save these changes?',
    message: [`Changing: ${changedSettings(saved, body).join(', ')}.`, ...risks].join('\n\n'),
    confirmLabel: 'Save',
    destructive: risks.length > 0,
  };
}
