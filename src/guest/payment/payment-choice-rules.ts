import { givenAmount, type Amount } from '@/core/domain/amount';
import type { OfferedPaymentOption, PaymentPolicy, StayPricing } from '@/core/domain/bookings/booking';
import { priceTotal } from '@/core/domain/bookings/order-rules';
import { formatCurrency } from '@/core/format/currency';

export interface PaymentEntry {
  option: OfferedPaymentOption;
  title: string;
  description: string;
  /** Formatted; nothing when no amount is known to be due now. */
  dueNow?: string;
}

/** An offer can cover the whole price. */
export const isFree = (price: StayPricing) =>
  priceTotal(price) === 0 && [price.finalTotal, price.grandTotal].some((total) => givenAmount(total) === 0);

/** Nobody can pay for what is free, so a booking that waits for a payment would never be confirmed. */
export const optionToBook = <Option extends OfferedPaymentOption | null>(
  price: StayPricing,
  chosen: Option,
) =>
  isFree(price) && price.paymentPolicy.availableOptions.includes('pay_at_hotel') ? 'pay_at_hotel' : chosen;

/** The ways to pay that the platform offers for this price, always in the same order. */
export function paymentEntries(price: StayPricing | null): PaymentEntry[] {
  if (!price) return [];
  const { availableOptions, advancePaymentPercent, options } = price.paymentPolicy;
  const money = (amount: Amount | null | undefined) => formatCurrency(amount ?? 0, price.currency || 'INR');
  const total = priceTotal(price);
  const deposit = options?.partial_deposit;

  const entries: PaymentEntry[] = [
    {
      option: 'full_prepayment',
      title: 'Pay full amount now',
      description: 'UPI, cards or net banking. Instant confirmation.',
      dueNow: money(options?.full_prepayment?.dueNow ?? total),
    },
    {
      option: 'partial_deposit',
      title: advancePaymentPercent ? `Pay ${advancePaymentPercent}% now` : 'Pay a deposit now',
      description: `Advance ${money(deposit?.dueNow)} now online. Balance ${money(deposit?.remainingBalance)} payable at the hotel.`,
      ...(deposit?.dueNow != null && { dueNow: money(deposit.dueNow) }),
    },
    {
      option: 'pay_at_hotel',
      title: 'Pay at hotel',
      description: `Nothing to pay today. ${money(options?.pay_at_hotel?.remainingBalance ?? total)} due at the property, by cash, card or UPI at check-in.`,
    },
  ];
  return entries.filter(({ option }) => availableOptions.includes(option));
}

/** The choice once a new price has come: what the guest has chosen stands as long as it is offered. */
export function nextPaymentChoice(
  { availableOptions, defaultOption }: PaymentPolicy,
  current: OfferedPaymentOption | null,
  guestChose: boolean,
): OfferedPaymentOption | null {
  const isOffered = (option: OfferedPaymentOption) => availableOptions.includes(option);
  if (guestChose && current && isOffered(current)) return current;
  if (defaultOption && isOffered(defaultOption)) return defaultOption;
  const order: OfferedPaymentOption[] = ['full_prepayment', 'partial_deposit', 'pay_at_hotel'];
  return order.find(isOffered) ?? null;
}

export function bookButtonLabel(
  choice: OfferedPaymentOption | null,
  holdExpired: boolean,
  nothingDue = false,
): string {
  if (holdExpired) return 'Hold Expired — Re-lock to Book';
  if (nothingDue) return 'Confirm booking';
  if (choice === 'pay_at_hotel') return 'Confirm booking · Pay at hotel';
  return choice === 'partial_deposit' ? 'Pay deposit & book' : 'Pay & book';
}
