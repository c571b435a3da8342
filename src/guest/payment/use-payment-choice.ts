/*
 * Holds the chosen payment option and checks it again whenever the price brings another policy
 * object.
 */
import { useState } from 'react';
import type { OfferedPaymentOption, PaymentPolicy, StayPricing } from '@/core/domain/bookings/booking';
import { nextPaymentChoice, optionToBook } from './payment-choice-rules';

interface Choice {
  option: OfferedPaymentOption | null;
  guestChose: boolean;
  /** The policy that the choice was last checked against: each price brings a new one. */
  policy?: PaymentPolicy;
}

export function usePaymentChoice(price: StayPricing | null) {
  const [choice, setChoice] = useState<Choice>({ option: null, guestChose: false });
  const policy = price?.paymentPolicy;
  // Setting state while rendering makes React render again at once; the stored policy then
  // matches, which ends the loop.
  if (policy && policy !== choice.policy) {
    const option = nextPaymentChoice(policy, choice.option, choice.guestChose);
    setChoice({ ...choice, option, policy });
  }
  // The option for a free price is worked out on return and not stored, so the choice itself
  // survives.
  return {
    paymentOption: price ? optionToBook(price, choice.option) : choice.option,
    choosePayment: (option: OfferedPaymentOption) => setChoice({ ...choice, option, guestChose: true }),
  };
}
