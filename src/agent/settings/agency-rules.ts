import { refused, type BuildResult } from '@/core/domain/build-result';
import { EMAIL, EXACT_GSTIN, PHONE } from '@/core/domain/patterns';
import type { User } from '@/core/domain/user';

const POLICIES = ['paymentPolicy', 'cancellationPolicy', 'amendmentPolicy'] as const;

const EXTRAS = [
  'contactNumber',
  'contactEmail',
  'website',
  'address',
  'gstin',
  'defaultGstPercent',
  ...POLICIES,
] as const;

/** What clients and hotels are told of an agency, as it stands in the fields. */
export type AgencyForm = Record<'companyName' | (typeof EXTRAS)[number], string>;

export const STANDARD_POLICIES: Pick<AgencyForm, (typeof POLICIES)[number]> = {
  paymentPolicy:
    'A 50% deposit is due when the booking is confirmed. The balance must be cleared 14 days before check-in. We accept credit cards, wire transfers and approved corporate accounts.',
  cancellationPolicy:
    'Full refund for cancellations 14 or more days before check-in. 50% refund between 7 and 14 days before check-in. No refund within 7 days of check-in or for a no-show.',
  amendmentPolicy:
    'Changes of guest name, longer stays and new dates are possible up to 72 hours before check-in, subject to availability and any difference in the room rate.',
};

function asText(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

export function agencyForm({ companyName, phoneNumber, email, metadata }: User): AgencyForm {
  const stored = (name: (typeof EXTRAS)[number]) => asText(metadata[name]);
  return {
    companyName,
    contactNumber: stored('contactNumber') || phoneNumber,
    contactEmail: stored('contactEmail') || email,
    website: stored('website'),
    address: stored('address'),
    gstin: stored('gstin'),
    defaultGstPercent: stored('defaultGstPercent') || '18',
    paymentPolicy: stored('paymentPolicy') || STANDARD_POLICIES.paymentPolicy,
    cancellationPolicy: stored('cancellationPolicy') || STANDARD_POLICIES.cancellationPolicy,
    amendmentPolicy: stored('amendmentPolicy') || STANDARD_POLICIES.amendmentPolicy,
  };
}

const OPTIONAL: [name: keyof AgencyForm, format: RegExp, message: string][] = [
  ['contactNumber', PHONE, 'Enter a valid contact number.'],
  ['contactEmail', EMAIL, 'Enter a valid contact email.'],
  ['website', /^https?:\/\/[^\s/$.?#].[^\s]*$/i, 'Website must start with http:// or https://'],
  ['gstin', EXACT_GSTIN, 'Enter a valid 15-character GSTIN.'],
];

const LONGEST_TEXT = 2000;

/** The first problem. */
export function agencyIssue(form: AgencyForm): ReturnType<typeof refused> | null {
  const name = form.companyName.trim();
  if (name.length < 2) return refused('Enter your agency name.', 'companyName');
  if (name.length > 255) return refused('Agency name must be at most 255 characters.', 'companyName');
  for (const [field, format, message] of OPTIONAL) {
    const value = cleaned(form, field);
    if (value && !format.test(value)) return refused(message, field);
  }
  const gst = Number(form.defaultGstPercent);
  if (!form.defaultGstPercent.trim() || !(gst >= 0 && gst <= 28)) {
    return refused('Default GST must be between 0% and 28%.', 'defaultGstPercent');
  }
  const tooLong = (['address', ...POLICIES] as const).find((text) => form[text].length > LONGEST_TEXT);
  return tooLong ? refused('Address and policies must be at most 2000 characters each.', tooLong) : null;
}

function cleaned(form: AgencyForm, name: keyof AgencyForm): string {
  const value = form[name].trim();
  return name === 'gstin' ? value.toUpperCase() : value;
}

type AgencyPatch = Pick<Partial<User>, 'companyName' | 'phoneNumber' | 'metadata'>;

/** Only what has changed. What the form showed in the place of a missing value stays missing. */
export function agencyPatch(initial: AgencyForm, form: AgencyForm): AgencyPatch {
  const hasChanged = (name: keyof AgencyForm) => cleaned(form, name) !== cleaned(initial, name);
  const changed = EXTRAS.filter(hasChanged);
  return {
    ...(hasChanged('companyName') && { companyName: cleaned(form, 'companyName') }),
    // The account signs in with the agency's number.
    ...(changed.includes('contactNumber') && { phoneNumber: cleaned(form, 'contactNumber') }),
    ...(changed.length > 0 && {
      metadata: Object.fromEntries(changed.map((name) => [name, cleaned(form, name)])),
    }),
  };
}

export function agencyBody(form: AgencyForm, stored: User): BuildResult<AgencyPatch> {
  return agencyIssue(form) ?? { ok: true, value: agencyPatch(agencyForm(stored), form) };
}
