import type { Amount } from '@/core/domain/amount';
import type { OfferedPaymentOption, StayPricing } from '@/core/domain/bookings/booking';

export interface PaymentWay {
  option: OfferedPaymentOption;
  label: string;
  dueNow?: Amount;
}

export function paymentWays(price: StayPricing | null): PaymentWay[] {
  const { availableOptions, advancePaymentPercent, options } = price?.paymentPolicy ?? {};
  const ways: PaymentWay[] = [
    {
      option: 'full_prepayment',
      label: 'Pay in full now',
      dueNow: options?.full_prepayment?.dueNow,
    },
    {
      option: 'partial_deposit',
      label: advancePaymentPercent ? `Pay ${advancePaymentPercent}% now` : 'Pay deposit now',
      dueNow: options?.partial_deposit?.dueNow,
    },
    { option: 'pay_at_hotel', label: 'Guest pays at hotel' },
  ];
  return ways.filter(({ option }) => availableOptions?.includes(option));
}
