import type { StayPricingRequest } from '@/core/domain/bookings/bookings-service';
import { EXACT_GSTIN } from '@/core/domain/patterns';
import type { RouteTexts } from '@/core/navigation/use-route-texts';
import { resizeChildLists, type ChildBed } from '@/core/ui/fields/child-ages-rules';

/** What is booked, for whom and when. It stays the same for a whole visit of the checkout. */
export type CheckoutStay = Pick<
  StayPricingRequest,
  'hotelId' | 'roomId' | 'checkInDate' | 'checkOutDate' | 'numRooms' | 'numAdults' | 'numChildren'
> & { ratePlanId: string };

/** What the guest can change that changes the price. */
export interface PriceTerms {
  ages: number[];
  beds: ChildBed[];
  gstin?: string;
  couponCode?: string;
}

/** Any link can open the checkout, and every child has its row: a count stops at what no hotel can take. */
function countParam(params: RouteTexts, name: string, fallback: number, most = 999): number {
  const count = Number(params[name]);
  return Number.isInteger(count) && count > 0 ? Math.min(count, most) : fallback;
}

export function stayOfCheckout(params: RouteTexts): CheckoutStay {
  return {
    hotelId: params.hotelId ?? '',
    roomId: params.roomId ?? '',
    ratePlanId: params.ratePlanId ?? '',
    checkInDate: params.checkInDate ?? '',
    checkOutDate: params.checkOutDate ?? '',
    numRooms: countParam(params, 'numRooms', 1),
    numAdults: countParam(params, 'numAdults', 2),
    numChildren: countParam(params, 'numChildren', 0, 100),
  };
}

export function firstPriceTerms({ numChildren }: CheckoutStay, params: RouteTexts): PriceTerms {
  const ages = (params.childAges ?? '')
    .split(',')
    .filter((age) => age.trim())
    .map(Number)
    .filter(Number.isFinite);
  return resizeChildLists(numChildren, ages, []);
}

export function isWholeStay({ hotelId, roomId, ratePlanId, checkInDate, checkOutDate }: CheckoutStay) {
  return [hotelId, roomId, ratePlanId, checkInDate, checkOutDate].every(Boolean);
}

export function validGstin(typed: string): string | undefined {
  const gstin = typed.trim().toUpperCase();
  return EXACT_GSTIN.test(gstin) ? gstin : undefined;
}

/** The lists of children as requests carry them: only what there is to say. */
export function childrenOf({ numChildren }: CheckoutStay, { ages, beds }: PriceTerms) {
  return {
    ...(numChildren > 0 && { childAges: ages }),
    ...(beds.some((bed) => bed !== null) && { childBeds: beds }),
  };
}

export function pricingRequest(stay: CheckoutStay, terms: PriceTerms): StayPricingRequest {
  const { gstin, couponCode } = terms;
  return {
    ...stay,
    ...childrenOf(stay, terms),
    ...(gstin && { gstin }),
    ...(couponCode && { couponCode }),
  };
}

export function occupancyLines({ numAdults, numChildren, numRooms }: CheckoutStay): [string, string] {
  return [`${numAdults} Ad${numChildren > 0 ? `, ${numChildren} Ch` : ''}`, `${numRooms} Room(s)`];
}
