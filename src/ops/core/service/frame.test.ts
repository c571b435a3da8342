import { CONFIG } from '@/core/api/config';
import { fileForm, pictureAddress, rangeParams } from './frame';

const HOTEL = '0b9f3c1e-5d7a-4c7e-9a52-0c6a3a1c8d11';

test('a range may be open at either end, and is left out without any', () => {
  expect(rangeParams('', undefined)).toBeUndefined();
  expect(rangeParams('2025-03-07', '2025-03-01')).toEqual({ from: '2025-03-07', to: '2025-03-01' });
  expect(rangeParams('', '2025-03-01')).toEqual({ to: '2025-03-01' });
  expect(() => rangeParams('2025-03-01', '2025-3-7')).toThrow('Invalid date');
});

test('an upload is one part named "file"', async () => {
  const append = jest.spyOn(FormData.prototype, 'append').mockImplementation(() => undefined);
  const photo = { uri: 'file:///1', name: 'staff.jpg', type: 'image/jpeg' };
  await fileForm(photo);
  expect(append.mock.calls).toEqual([['file', photo]]);
});

test('a picture’s address is absolute, and only for a real property', () => {
  expect(pictureAddress(HOTEL, '/x')).toBe(`${CONFIG.API_URL}/ops/properties/${HOTEL}/x`);
  expect(() => pictureAddress('../..', '/x')).toThrow('Invalid property');
});
