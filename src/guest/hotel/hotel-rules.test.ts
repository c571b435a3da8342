import { galleryPictures, hotelAddress, hotelPicture, hotelStars, startingPrice } from './hotel-rules';

test.each([
  [{ image: '/a.jpg', coverImageUrl: '/b.jpg', imageUrls: [] }, 'http://platform.test/a.jpg'],
  [{ image: '', coverImageUrl: '', imageUrls: ['c.jpg', 'd.jpg'] }, 'http://platform.test/c.jpg'],
  [{ image: '', coverImageUrl: '', imageUrls: [] }, undefined],
])('the picture of %j is %s', (hotel, picture) => {
  expect(hotelPicture(hotel)).toBe(picture);
});

test.each([
  [{ stars: 4, starRating: 5 }, 4],
  [{ stars: null, starRating: 3 }, 3],
  [{ stars: 0, starRating: 3 }, 0],
  [{}, 'N/A'],
])('the stars of %j are %s', (hotel, stars) => {
  expect(hotelStars(hotel)).toBe(stars);
});

test.each([
  [{ price: 0, startingPrice: 3500 }, 3500],
  [{ price: '0.00', startingPrice: '3500.00' }, 3500],
  [{ price: 2000, startingPrice: 3500 }, 2000],
  [{}, 0],
])('the price of %j starts from %s', (hotel, price) => {
  expect(startingPrice(hotel)).toBe(price);
});

test('the gallery begins with the cover and holds addresses that can be loaded', () => {
  const hotel = {
    coverImageUrl: '/cover.jpg',
    imageUrls: ['', 'https://cdn.test/1.jpg'],
  };
  expect(galleryPictures(hotel)).toEqual(['http://platform.test/cover.jpg', 'https://cdn.test/1.jpg']);
});

test('an address leaves no gap for a missing line', () => {
  const hotel = { addressLine1: '3 Boat Club Lane', addressLine2: '', city: 'Pune', state: '', country: '' };
  expect(hotelAddress(hotel)).toBe('3 Boat Club Lane, Pune');
});
