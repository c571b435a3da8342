/*
 * Builds the guest links that a world starts with, one for each situation that the portal can
 * show. Each fixed token is matched with a stay from the sample bookings, chosen by number or by
 * its state, and becomes a link to it.
 */
import { bookingRecords } from '../../bookings/bookings';
import { inHouse, staysOf, stayStatus, type BookedStay } from '../../bookings/stays';
import { sampleId } from '../../sample-id';
import { organizedHotels } from '../../staff/members';
import type { World } from '../../world';
import type { GuestLink } from './link-types';

/** They last from start to start, so that a bookmark does too. */
export const SAMPLE_STAY_TOKENS = {
  /** With everything that the hotel offers. */
  inHouse: 'guest-in-house-at-rathore-haveli',
  otherRoom: 'guest-in-another-room-at-rathore-haveli',
  /** No room, no bill. */
  beforeArrival: 'guest-who-arrives-in-some-weeks',
  /** At a hotel that doesn't number its rooms. */
  billOnly: 'guest-who-can-only-read-the-bill',
  /** Asked for a review. */
  afterStay: 'guest-who-has-just-checked-out',
  revoked: 'guest-whose-link-was-taken-back',
};

export function sampleLinks(world: World): GuestLink[] {
  const haveli = sampleId('hotel', 2);
  const all = bookingRecords(world).reservations.flatMap((reservation) =>
    reservation.stays.map((stay) => ({ reservation, stay })),
  );
  // An unknown number gives undefined, and the token then gets no link.
  const stay = (number: number) => all.find((one) => one.stay.id === sampleId('stay', number));
  // The latest check-out comes first, so `left[0]` has the most hours left before its link ends.
  const left = staysOf(world, haveli)
    .filter((one) => stayStatus(one) === 'checked_out')
    .sort((one, other) => (other.stay.checkedOutAt ?? '').localeCompare(one.stay.checkedOutAt ?? ''));

  // The type asks for an entry for each token, so a token can't be added above without choosing
  // its stay here.
  const guests: Record<keyof typeof SAMPLE_STAY_TOKENS, BookedStay | undefined> = {
    inHouse: stay(50),
    otherRoom: stay(52),
    beforeArrival: stay(4),
    billOnly: organizedHotels(world)
      .flatMap((hotelId) => inHouse(world, hotelId))
      .find((one) => !one.stay.roomUnitId),
    afterStay: left[0],
    revoked: stay(51),
  };
  const issuedAt = world.startedAt.toISOString();
  return Object.entries(SAMPLE_STAY_TOKENS).flatMap(([key, token]) => {
    const guest = guests[key as keyof typeof SAMPLE_STAY_TOKENS];
    // The empty list makes `flatMap` drop this token and keep the others.
    if (!guest) return [];
    return {
      token,
      hotelId: guest.reservation.hotelId,
      stayId: guest.stay.id,
      issuedAt,
      revokedAt: key === 'revoked' ? issuedAt : null,
      lastUsedAt: null,
    };
  });
}
