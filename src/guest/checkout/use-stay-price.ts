import { useEffect, useRef, useState } from 'react';
import { apiError, isUnanswered } from '@/core/api/api-error';
import { readableError, serverMessage } from '@/core/api/readable-error';
import type { StayPricing } from '@/core/domain/bookings/booking';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { isWholeStay, pricingRequest, type CheckoutStay, type PriceTerms } from './checkout-rules';

const PRICE_FAILED =
  'Unable to calculate stay pricing. The room may no longer be available for the selected dates.';
const COUPON_FAILED = 'This coupon cannot be applied to your stay.';

/** The platform's price of a stay, asked for anew whenever the guest changes its terms. */
export function useStayPrice(stay: CheckoutStay, firstTerms: () => PriceTerms) {
  // A new object is a new request, even with the same values: a guest who taps again wants the price again.
  const [terms, setTerms] = useState(firstTerms);
  const [price, setPrice] = useState<StayPricing | null>(null);
  const [answered, setAnswered] = useState<{ terms: PriceTerms; error: string | null } | null>(null);
  const [isApplyingCoupon, setApplyingCoupon] = useState(false);
  const [couponError, setCouponError] = useState<string | null>(null);
  const isCheckingCoupon = useRef(false);

  useEffect(() => {
    if (!isWholeStay(stay)) return;
    let isOvertaken = false;
    bookingsService.calculateStayPricing(pricingRequest(stay, terms)).then(
      (reply) => {
        if (isOvertaken) return;
        setPrice(reply);
        setAnswered({ terms, error: null });
      },
      (failure: unknown) => {
        if (!isOvertaken) setAnswered({ terms, error: readableError(failure, PRICE_FAILED) });
      },
    );
    return () => {
      isOvertaken = true;
    };
  }, [stay, terms]);

  function changeTerms(change: Partial<PriceTerms>) {
    setTerms((current) => ({ ...current, ...change }));
  }

  async function applyCoupon(typed: string): Promise<void> {
    const couponCode = typed.trim().toUpperCase();
    if (!couponCode || isCheckingCoupon.current) return;
    isCheckingCoupon.current = true;
    setApplyingCoupon(true);
    setCouponError(null);
    try {
      setPrice(await bookingsService.calculateStayPricing(pricingRequest(stay, { ...terms, couponCode })));
      changeTerms({ couponCode });
    } catch (failure) {
      setCouponError(
        serverMessage(failure, ', ') ?? (isUnanswered(failure) ? apiError(failure) : COUPON_FAILED),
      );
    } finally {
      isCheckingCoupon.current = false;
      setApplyingCoupon(false);
    }
  }

  function removeCoupon(): void {
    setCouponError(null);
    changeTerms({ couponCode: undefined });
  }

  const isPricing = answered?.terms !== terms;
  return {
    terms,
    price,
    isPricing,
    /** Why the newest request failed; the price before it stays. */
    error: isPricing ? null : answered.error,
    isApplyingCoupon,
    couponError,
    changeTerms,
    retry: () => changeTerms({}),
    applyCoupon,
    removeCoupon,
  };
}
