import { galleryPictures, hotelAddress, hotelPicture, hotelStars, startingPrice } from './hotel-rules';

test.each([
  [{ image: '/a.jpg', coverImageUrl: '/b.jpg' }, 'http://platform.test/a.jpg'],
  [{ image: '', coverImageUrl: '', imageUrls: ['c.jpg', 'd.jpg'] }, 'http://platform.test/c.jpg'],
  [{ image: null, imageUrls: [] }, undefined],
])('the picture of %j is %s', (hotel, picture) => {
  expect(hotelPicture({ id: 'h', ...hotel })).toBe(picture);
});

test.each([
  [{ stars: 4, starRating: 5 }, 4],
  [{ stars: null, starRating: 3 }, 3],
  [{ stars: 0, starRating: 3 }, 0],
  [{}, 'N/A'],
])('the stars of %j are %s', (hotel, stars) => {
  expect(hotelStars({ id: 'h', ...hotel })).toBe(stars);
});

test.each([
  [{ price: 0, startingPrice: 3500 }, 3500],
  [{ price: '0.00', startingPrice: '3500.00' }, 3500],
  [{ price: 2000, startingPrice: 3500 }, 2000],
  [{}, 0],
])('the price of %j starts from %s', (hotel, price) => {
  expect(startingPrice({ id: 'h', ...hotel })).toBe(price);
});

test('the gallery begins with the cover and holds addresses that can be loaded', () => {
  const hotel = {
    id: 'h',
    name: 'Ira',
    coverImageUrl: '/cover.jpg',
    imageUrls: ['', 'https://cdn.test/1.jpg'],
  };
  expect(galleryPictures(hotel)).toEqual(['http://platform.test/cover.jpg', 'https://cdn.test/1.jpg']);
  expect(galleryPictures({ imageUrls: null })).toEqual([]);
});

test('an address leaves no gap for a missing line', () => {
  const hotel = { id: 'h', name: 'Ira', addressLine1: '3 Boat Club Lane', addressLine2: '', city: 'Pune' };
  expect(hotelAddress(hotel)).toBe('3 Boat Club Lane, Pune');
});
