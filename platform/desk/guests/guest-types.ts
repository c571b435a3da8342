import type { GuestProfile } from '../../../src/ops/core/records/guest';

/** What a property knows of a guest. Stays and spending follow from the bookings. */
export interface GuestRecord extends Required<
  Omit<GuestProfile, 'requiresFormC' | 'totalStays' | 'totalSpend' | 'lastStayAt'>
> {
  hotelId: string;
  visaNumber: string | null;
}
