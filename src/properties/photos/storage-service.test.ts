/*
 * Checks which requests `storageService` makes and what it does with their answers, without a
 * network. The spy on `api.post` notes each path and its form parts in `sent` and takes the next
 * answer from `replies`: an `Error` is thrown, anything else comes back as `data`. Both lists are
 * emptied before each test, so a test fills `replies` before it uploads.
 */
import { api } from '@/core/api/api-client';
import { storageService } from './storage-service';

const MB = 1024 * 1024;
const photo = (size?: number) => ({ uri: 'data:image/jpeg;base64,AAAA', size });

let sent: { path: string; names: string[] }[];
let replies: (object | null | Error)[];

// The web helper puts `File` objects into the form, whose name and type the spy can read back.
jest.mock('@/core/device/form-file', () => jest.requireActual('@/core/device/form-file.web'));

beforeEach(() => {
  sent = [];
  replies = [];
  jest.spyOn(api, 'post').mockImplementation(async (path, form) => {
    const parts = form instanceof FormData ? [...form.entries()] : [];
    const names = parts.map(
      ([part, file]) => `${part} ${file instanceof File ? `${file.name} ${file.type}` : file}`,
    );
    sent.push({ path, names });
    // Once `replies` has run out the answer is null, which the upload has to bear as well.
    const reply = replies.shift() ?? null;
    if (reply instanceof Error) throw reply;
    return { data: reply as never };
  });
});

test('photos go in requests that the server takes, numbered over all of them', async () => {
  // Eleven photos go as 10 and 1. The second answer has no `total`, so the 10 of the first stays.
  // The last photo is number 10, as counting starts at 0 and runs on from batch to batch.
  replies = [{ urls: ['a'], total: 10 }, { urls: ['b'] }];
  const result = await storageService.uploadRoomImages(
    'r/1',
    Array.from({ length: 11 }, () => photo(MB)),
  );
  expect(result).toEqual({ urls: ['a', 'b'], total: 10 });
  expect(sent.map(({ path, names }) => [path, names.length])).toEqual([
    ['/storage/rooms/r%2F1/images', 10],
    ['/storage/rooms/r%2F1/images', 1],
  ]);
  expect(sent[1]?.names).toEqual(['files room_photo_10.jpg image/jpeg']);

  sent = [];
  expect(await storageService.uploadHotelGallery('h1', [])).toEqual({ urls: [], total: 0 });
  expect(sent).toEqual([]);
});

const lost = new Error('Network Error');

// An error is thrown on only if no address came back before it. `{}` is an answer without `urls`,
// so a loss after it still rejects, though two requests were made.
test.each([
  ['the first request fails', [lost], null, 1],
  ['a later one fails', [{ urls: ['a'], total: 1 }, lost], { urls: ['a'], total: 1, error: lost }, 2],
  ['nothing was stored before it', [{}, lost], null, 2],
])('when %s', async (_, answers, result, requests) => {
  replies = answers;
  const upload = storageService.uploadHotelGallery('h1', [photo(), photo(), photo()]);
  if (result) expect(await upload).toEqual(result);
  else await expect(upload).rejects.toBe(lost);
  expect(sent).toHaveLength(requests);
});

test('a cover needs no name; a photo is deleted by its stored address', async () => {
  await storageService.uploadHotelCover('h1', photo().uri);
  expect(sent).toEqual([{ path: '/storage/hotels/h1/cover', names: ['file cover.jpg image/jpeg'] }]);

  const remove = jest.spyOn(api, 'delete').mockResolvedValue({ data: null });
  await storageService.deleteHotelGalleryImage('h1', 'uploads/a.jpg');
  expect(remove).toHaveBeenCalledWith('/storage/hotels/h1/gallery', { data: { imageUrl: 'uploads/a.jpg' } });
});
