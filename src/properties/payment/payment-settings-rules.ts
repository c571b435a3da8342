import type { PaymentSettings, PaymentSettingsPayload } from '@/core/domain/bookings/payments-service';
import { refused } from '@/core/domain/build-result';
import { numberOf } from '@/core/format/number-text';

export const PAYMENT_METHODS = [
  {
    value: 'cashfree',
    label: 'Online payment (Cashfree)',
    hint: 'Cards, UPI and net banking. Always on.',
  },
  { value: 'bank_transfer', label: 'Bank transfer', hint: 'NEFT / RTGS / IMPS with receipt upload' },
  { value: 'upi', label: 'UPI to your account', hint: 'Guest pays your UPI ID and uploads proof' },
  { value: 'pay_at_hotel', label: 'Pay at hotel', hint: 'Cash or card at check-in' },
] as const;
type AcceptedMethod = (typeof PAYMENT_METHODS)[number]['value'];

export const BANK_FIELDS = [
  { key: 'accountName', label: 'Account holder name' },
  { key: 'bankName', label: 'Bank name' },
  { key: 'accountNumber', label: 'Account number' },
  { key: 'ifscSwift', label: 'IFSC code' },
  { key: 'branchName', label: 'Branch' },
  { key: 'upiId', label: 'UPI ID' },
] as const;

/** Texts throughout: an account number may begin with zeros. */
export type BankDetails = Record<(typeof BANK_FIELDS)[number]['key'], string>;

export interface PaymentSettingsForm {
  payAtHotelEnabled: boolean;
  partialDepositEnabled: boolean;
  /** As typed. */
  advancePaymentPercent: string;
  enabledMethods: AcceptedMethod[];
  bankDetails: BankDetails;
  instructions: string;
  lockedByAdmin: boolean;
}

const USUAL_ADVANCE = '50';

const textOf = (value: unknown) => String(value ?? '');

function methodsOf({ configuredMethods, enabledMethods }: PaymentSettings): AcceptedMethod[] {
  const stored = [configuredMethods, enabledMethods].find((list) => Array.isArray(list));
  if (!stored) return ['bank_transfer', 'cashfree', 'upi', 'pay_at_hotel'];
  const known = stored.flatMap((name) => PAYMENT_METHODS.find(({ value }) => value === name)?.value ?? []);
  return known.includes('cashfree') ? known : ['cashfree', ...known];
}

export function formFromSettings(record: PaymentSettings | null | undefined): PaymentSettingsForm {
  const settings = record ?? {};
  const bank = settings.bankDetails ?? {};
  return {
    payAtHotelEnabled: settings.payAtHotelEnabled !== false,
    partialDepositEnabled: settings.partialDepositEnabled !== false,
    advancePaymentPercent: textOf(settings.advancePaymentPercent ?? USUAL_ADVANCE),
    enabledMethods: methodsOf(settings),
    bankDetails: {
      accountName: textOf(bank.accountName),
      bankName: textOf(bank.bankName),
      accountNumber: textOf(bank.accountNumber),
      ifscSwift: textOf(bank.ifscSwift || bank.ifscCode),
      branchName: textOf(bank.branchName || bank.bankAddress),
      upiId: textOf(bank.upiId),
    },
    instructions: textOf(settings.instructions),
    lockedByAdmin: Boolean(settings.paymentPolicyLockedByAdmin),
  };
}

/** Online payment can't be switched off. */
export function toggleMethod(methods: readonly AcceptedMethod[], value: AcceptedMethod): AcceptedMethod[] {
  if (value === 'cashfree') return [...methods];
  return methods.includes(value) ? methods.filter((method) => method !== value) : [...methods, value];
}

const IFSC = /^[A-Z]{4}0[A-Z0-9]{6}$/i;
const SWIFT = /^[A-Z0-9]{8}([A-Z0-9]{3})?$/i;
const UPI_ID = /^[\w.-]{2,}@[A-Z][\w.-]*$/i;

/** An advance of 0 % is none: switched on, it starts with the usual one. */
export const withAdvance = (isOn: boolean, { advancePaymentPercent }: PaymentSettingsForm) => ({
  partialDepositEnabled: isOn,
  advancePaymentPercent: isOn && !Number(advancePaymentPercent) ? USUAL_ADVANCE : advancePaymentPercent,
});

/** Why the settings can't be saved; `asAdmin` when the administrator edits. */
export function paymentSettingsIssue(
  form: PaymentSettingsForm,
  asAdmin = false,
): ReturnType<typeof refused> | null {
  if (form.lockedByAdmin && !asAdmin) {
    return refused('Payment settings for this hotel are locked by the Talvor team.');
  }

  const percent = numberOf(form.advancePaymentPercent) ?? 0;
  if (form.partialDepositEnabled && (percent < 1 || percent > 99)) {
    return refused('The advance must be between 1% and 99%.', 'advancePaymentPercent');
  }

  const long = BANK_FIELDS.find(({ key }) => form.bankDetails[key].trim().length > 120);
  if (long) return refused(`${long.label} must be at most 120 characters.`, long.key);

  const ifscSwift = form.bankDetails.ifscSwift.trim();
  if (ifscSwift && !IFSC.test(ifscSwift) && !SWIFT.test(ifscSwift)) {
    return refused('Enter a valid IFSC (e.g. HDFC0001234) or SWIFT code.', 'ifscSwift');
  }
  const upiId = form.bankDetails.upiId.trim();
  if (upiId && !UPI_ID.test(upiId)) return refused('Enter a valid UPI ID (e.g. hotel@okhdfc).', 'upiId');

  return form.instructions.length > 2000
    ? refused('Instructions must be at most 2000 characters.', 'instructions')
    : null;
}

/** What belongs to one account: half of it beside half of another would send guests' money astray. */
const ACCOUNT = ['accountName', 'bankName', 'accountNumber', 'ifscSwift', 'branchName'] as const;

/**
 * Why nothing is saved: the account was changed since it was `shown`, and `typed` changes a part of it too. What a colleague
 * has changed stands in `typed` as well once it has been read: only what differs from `stored` is the user's own.
 */
export function accountObjection(
  typed: BankDetails,
  stored: BankDetails,
  latest: BankDetails,
  shown: BankDetails,
): string | null {
  const differ = (one: BankDetails, other: BankDetails) => ACCOUNT.some((key) => one[key] !== other[key]);
  return differ(typed, stored) && differ(latest, shown)
    ? 'The bank account has just been changed by somebody else. Check all of it, then save again.'
    : null;
}

/** Without a hotel: the platform's default settings. */
export function paymentSettingsPayload(
  hotelId: string | null | undefined,
  form: PaymentSettingsForm,
  asAdmin = false,
): PaymentSettingsPayload {
  const { bankDetails: bank, enabledMethods } = form;
  return {
    ...(hotelId && { hotelId }),
    ...(hotelId && asAdmin && { paymentPolicyLockedByAdmin: form.lockedByAdmin }),
    payAtHotelEnabled: form.payAtHotelEnabled,
    partialDepositEnabled: form.partialDepositEnabled,
    ...(form.partialDepositEnabled && {
      advancePaymentPercent: Math.round(Number(form.advancePaymentPercent)),
    }),
    configuredMethods: enabledMethods,
    enabledMethods,
    bankDetails: {
      accountName: bank.accountName.trim(),
      bankName: bank.bankName.trim(),
      accountNumber: bank.accountNumber.trim(),
      ifscSwift: bank.ifscSwift.trim().toUpperCase(),
      branchName: bank.branchName.trim(),
      upiId: bank.upiId.trim(),
    },
    instructions: form.instructions.trim(),
  };
}
