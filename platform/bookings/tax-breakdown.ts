import type { Sent } from '../../src/core/api/replies';
import type { TaxBreakdown } from '../../src/core/domain/bookings/booking';
import type { HotelRecord } from '../hotels/hotel-types';
import { sumOf, toPaise } from '../money';
import type { StayPrice } from './stay-price';

/** A stay's tax by its rates. Indian tax goes to the hotel's state and the union, or whole to the union. */
export function taxBreakdown(
  hotel: HotelRecord,
  { taxed, taxAmount }: Pick<StayPrice, 'taxed' | 'taxAmount'>,
  buyerGstin: string | undefined,
): Sent<TaxBreakdown> {
  const isDomestic = hotel.country === 'India';
  const percents = [...new Set(taxed.map(({ percent }) => percent))].sort((one, other) => one - other);
  const gstSlabs = percents.map((ratePercent) => {
    const taxableAmount = sumOf(
      taxed.filter(({ percent }) => percent === ratePercent).map(({ paid }) => paid),
    );
    return { ratePercent, taxableAmount, taxAmount: toPaise((taxableAmount * ratePercent) / 100) };
  });
  const isInterState = buyerGstin !== undefined && buyerGstin.slice(0, 2) !== hotel.taxInfo?.stateCode;
  const half = toPaise(taxAmount / 2);
  return {
    isDomestic,
    ...(isDomestic && {
      isInterState,
      ...(isInterState
        ? { igstAmount: taxAmount }
        : { cgstAmount: half, sgstAmount: toPaise(taxAmount - half) }),
      sacCode: hotel.taxInfo?.sacCode,
    }),
    gstSlabs,
  };
}
