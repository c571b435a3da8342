import type { Context } from 'hono';
import type { Account } from '../accounts/accounts';
import { Failure, text, withId } from '../http';
import type { World } from '../world';
import type { HotelRecord } from './hotel-types';
import { hotelRecords } from './hotels';

/** A hotelier manages their own hotels, an administrator every one. */
export function manages(account: Account | undefined, hotel: HotelRecord): boolean {
  return account?.role === 'super_admin' || (account?.role === 'hotelier' && hotel.ownerId === account.id);
}

/** An administrator sees every hotel, a hotelier their own, anybody else those that are on sale. */
export function visibleHotels(world: World, account: Account | undefined): HotelRecord[] {
  return hotelRecords(world).hotels.filter((hotel) =>
    account?.role === 'hotelier'
      ? manages(account, hotel)
      : hotel.status === 'active' || manages(account, hotel),
  );
}

/** The hotel that the request is about, if its sender may change it. */
export function managedHotel(world: World, c: Context, hotelId: unknown): HotelRecord {
  const account = world.signedIn(c);
  if (account.role !== 'hotelier' && account.role !== 'super_admin') {
    throw new Failure(403, 'Only the people who run this hotel can do that.');
  }
  const hotel = withId(hotelRecords(world).hotels, text(hotelId), 'Hotel');
  if (!manages(account, hotel)) throw new Failure(403, 'This hotel is not one of yours.');
  return hotel;
}
