import { amountOf } from '@/core/domain/amount';
import type { Hotel, HotelSearchResult } from '@/core/domain/hotels/hotel';
import { resolveImageUrl } from '@/core/domain/hotels/image-url';

/** A list row may carry the hotel's picture, stars and price under more than one name. */
export function hotelPicture(
  hotel: Pick<HotelSearchResult, 'image' | 'coverImageUrl' | 'imageUrls'>,
): string | undefined {
  return resolveImageUrl(hotel.image || hotel.coverImageUrl || hotel.imageUrls[0]);
}

export function hotelStars(hotel: Pick<HotelSearchResult, 'stars' | 'starRating'>): number | 'N/A' {
  return hotel.stars ?? hotel.starRating ?? 'N/A';
}

/** The lowest nightly price, 0 when the hotel has none to show. */
export function startingPrice(hotel: Pick<HotelSearchResult, 'price' | 'startingPrice'>): number {
  return amountOf(hotel.price) || amountOf(hotel.startingPrice);
}

export function placeOf({ city, country }: Pick<Hotel, 'city' | 'country'>): string {
  return [city, country].filter(Boolean).join(', ');
}

export function galleryPictures({
  coverImageUrl,
  imageUrls,
}: Pick<Hotel, 'coverImageUrl' | 'imageUrls'>): string[] {
  return [coverImageUrl, ...imageUrls].flatMap((path) => resolveImageUrl(path) ?? []);
}

type HotelAddress = Pick<Hotel, 'addressLine1' | 'addressLine2' | 'city' | 'state' | 'country'>;

export function hotelAddress({ addressLine1, addressLine2, city, state, country }: HotelAddress): string {
  return [addressLine1, addressLine2, city, state, country].filter(Boolean).join(', ');
}
