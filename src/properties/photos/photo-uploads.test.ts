/*
 * Runs one table of cases through `uploadRoomPhotos`, with the upload and the later read of the
 * room both replaced by spies. A row gives the upload's answer, the photos that the room then
 * holds beside its old one, and the count and failure expected for three files.
 */
import { AxiosError } from 'axios';
import { roomsService } from '@/core/domain/hotels/rooms-service';
import { roomCategoryOf } from '@/core/testing/records';
import { uploadRoomPhotos } from './photo-uploads';
import { storageService } from './storage-service';

const lost = new AxiosError('Network Error', AxiosError.ERR_NETWORK);
const files = ['a', 'b', 'c'].map((uri) => ({ uri }));

test.each([
  ['all told of', { urls: ['1', '2', '3'] }, [], 3, undefined],
  ['all stored, the last answer lost', { urls: ['1', '2'], error: lost }, ['1', '2', '3'], 3, /^Network/],
  ['a part stored, the rest unknown', { urls: ['1', '2'], error: lost }, ['1', '2'], 2, /may have arrived/],
  ['an answer without the addresses', { urls: [] }, ['1', '2', '3'], 3, undefined],
  ['an answer without any photo stored', { urls: [] }, [], 0, /did not save any photo/],
])('%s', async (_, result, stored, count, failure) => {
  const room = roomCategoryOf({ id: 'r', imageUrls: ['old'] });
  jest.spyOn(storageService, 'uploadRoomImages').mockResolvedValue({ total: 0, ...result });
  // 'old' is in the record before and after, so it must not be counted: with '1' and '2' stored, 2
  // is expected and not 3.
  jest.spyOn(roomsService, 'findOne').mockResolvedValue({ ...room, imageUrls: ['old', ...stored] });
  const uploaded = await uploadRoomPhotos(room, files);
  expect(uploaded.urls).toHaveLength(count);
  if (failure) expect(uploaded.failure).toMatch(failure);
  else expect(uploaded.failure).toBeUndefined();
});
