/*
 * Takes photos for hotels and room categories over HTTP, keeping the files in the upload records
 * and their paths on the hotel or room. Each route looks up the owner first; uploads are then
 * checked as a whole before the first file is stored. A photo lives in two places, the record and
 * the path on its owner, so replacing or deleting one has to touch both.
 */
import { Hono, type Context } from 'hono';
import { body, Failure, ID, ok, text, withId } from '../http';
import { uploadRecords } from '../uploads';
import type { World } from '../world';
import { managedHotel } from './hotel-access';
import { hotelRecords } from './hotels';

const FOLDER = '/uploads/hotels/';
const TYPES = ['image/jpeg', 'image/png', 'image/webp', 'image/gif', 'image/avif'];
const MEGABYTE = 1024 * 1024;
const MOST_FILES = 10;
const MOST_MEGABYTES = 20;

/** iPhones call their HEIC photos JPEG at times; the file itself tells. */
const isHeic = async (file: Blob) => /^ftyp(hei|hev|mif1|msf1)/.test(await file.slice(4, 12).text());

/** The photos of a multipart form, once all of them are known to be good. */
async function photosIn(c: Context, part: 'file' | 'files'): Promise<Blob[]> {
  // A cheap test before the body is parsed, with 1 MB to spare for the multipart framing: 21 MB in
  // all. A missing header counts as 0 and passes, so the sizes of the files are added up again
  // after parsing.
  if (Number(c.req.header('content-length') ?? 0) > (MOST_MEGABYTES + 1) * MEGABYTE) throw tooMuch();
  const form = await c.req.parseBody({ all: true });
  // A field sent once comes as a single value and a repeated one as an array; flat() makes both a
  // list, and plain text entries drop out.
  const files = [form[part] ?? []].flat().filter((entry) => entry instanceof File);
  if (files.length === 0) throw new Failure(400, 'Please choose a photo.');
  if (files.length > MOST_FILES)
    throw new Failure(400, `Please send ${MOST_FILES} photos at a time at most.`);
  if (files.reduce((sum, { size }) => sum + size, 0) > MOST_MEGABYTES * MEGABYTE) throw tooMuch();
  for (const file of files) {
    if (!TYPES.includes(file.type) || (await isHeic(file))) {
      throw new Failure(400, `${file.name} is not a JPEG, PNG or WebP photo.`);
    }
  }
  return files;
}

const tooMuch = () =>
  new Failure(413, `These photos are too large. Please send ${MOST_MEGABYTES} MB at a time at most.`);

/** Photos of hotels and their rooms. */
export function photoRoutes(world: World): Hono {
  const routes = new Hono();

  function store(photo: Blob): string {
    const path = FOLDER + world.id();
    uploadRecords(world).set(path, photo);
    return path;
  }

  function forget(path: string): void {
    // Paths outside the folder are left alone, as is the empty string of a hotel without a cover.
    if (path.startsWith(FOLDER)) uploadRecords(world).delete(path);
  }

  /** The hotel or room category of the path, for whoever may change its photos. */
  const owners = {
    hotels: (c: Context) => managedHotel(world, c, c.req.param('id')),
    rooms: (c: Context) => {
      const room = withId(hotelRecords(world).rooms, c.req.param('id') ?? '', 'Room category');
      managedHotel(world, c, room.hotelId);
      return room;
    },
  };

  routes.post(`/storage/hotels/${ID}/cover`, async (c) => {
    const hotel = owners.hotels(c);
    const [photo] = await photosIn(c, 'file');
    if (!photo) throw new Failure(400, 'Please choose a photo.');
    // The old cover goes only once the new photo has passed its checks, so a refused upload leaves
    // it in place.
    forget(hotel.coverImageUrl ?? '');
    hotel.coverImageUrl = store(photo);
    return ok(c, { url: hotel.coverImageUrl }, 201);
  });

  for (const [kind, path] of [
    ['hotels', `/storage/hotels/${ID}/gallery`],
    ['rooms', `/storage/rooms/${ID}/images`],
  ] as const) {
    routes.post(path, async (c) => {
      const owner = owners[kind](c);
      const urls = (await photosIn(c, 'files')).map(store);
      owner.imageUrls = [...(owner.imageUrls ?? []), ...urls];
      return ok(c, { urls, total: owner.imageUrls.length }, 201);
    });

    routes.delete(path, async (c) => {
      const owner = owners[kind](c);
      const address = text((await body(c)).imageUrl);
      const imageUrls = owner.imageUrls ?? [];
      if (!imageUrls.includes(address)) throw new Failure(404, 'This photo has been deleted already.');
      // Takes out every copy of the address, so no entry is left pointing at the deleted file.
      owner.imageUrls = imageUrls.filter((one) => one !== address);
      forget(address);
      return ok(c);
    });
  }

  return routes;
}
