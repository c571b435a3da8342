import { recordOf, type Gaps, type Sent } from '../api/replies';
import { bookingGaps, stayPricingGaps, type Booking, type StayPricing } from '../domain/bookings/booking';
import { quotationGaps, type Quotation } from '../domain/bookings/quotation';
import {
  hotelGaps,
  ratePlanGaps,
  roomCategoryGaps,
  type Hotel,
  type RatePlan,
  type RoomCategory,
} from '../domain/hotels/hotel';
import { userGaps, userSessionGaps, type User, type UserSession } from '../domain/user';

const completing =
  <Data extends object>(gaps: Gaps<Data>) =>
  (sent: Sent<Data>): Data =>
    recordOf(sent as Data, gaps);

// Records as services give them, made of what matters to a test.
export const bookingOf = completing<Booking>(bookingGaps);
export const quotationOf = completing<Quotation>(quotationGaps);
export const hotelOf = completing<Hotel>(hotelGaps);
export const roomCategoryOf = completing<RoomCategory>(roomCategoryGaps);
export const ratePlanOf = completing<RatePlan>(ratePlanGaps);
export const stayPricingOf = completing<StayPricing>(stayPricingGaps);
export const userOf = completing<User>(userGaps);
export const userSessionOf = completing<UserSession>(userSessionGaps);
