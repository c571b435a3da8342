import { Hono, type Context } from 'hono';
import { drawDishes } from './food/dish-pictures';
import { SAMPLE_PAYMENT_QR, samplePicture } from './food/sample-pictures';
import { Failure } from './http';
import { records, type World } from './world';

/** Pictures that anybody may see, by their path below the platform's address. */
export const uploadRecords = records(
  () => new Map<string, Blob>([...drawDishes(), [SAMPLE_PAYMENT_QR, samplePicture('payment-qr.png')]]),
);

const EXTENSIONS: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/webp': 'webp',
  'image/gif': 'gif',
  'image/avif': 'avif',
};

/** A picture out of a multipart form. */
export function pictureIn(form: FormData, field: string, megabytes: number): Blob | undefined {
  const file = form.get(field);
  if (file === null) return undefined;
  if (typeof file === 'string' || !EXTENSIONS[file.type]) {
    throw new Failure(400, 'Choose a JPEG, PNG, WebP, GIF or AVIF picture.');
  }
  if (file.size > megabytes * 1024 * 1024) {
    throw new Failure(413, `The picture is too large: at most ${megabytes} MB.`);
  }
  return file;
}

/** Keeps the picture that a request brings as "file", and gives its path. */
export async function keepPicture(
  c: Context,
  world: World,
  folder: 'menu' | 'payment-qr',
  ownerId: string,
): Promise<string> {
  const form = await c.req.formData().catch(() => new FormData());
  const picture = pictureIn(form, 'file', 15);
  if (!picture) throw new Failure(400, 'Choose a picture.');
  const path = `/uploads/${folder}/${ownerId}/${world.id()}.${EXTENSIONS[picture.type]}`;
  uploadRecords(world).set(path, picture);
  return path;
}

export function uploadRoutes(world: World): Hono {
  const routes = new Hono();
  routes.get('/uploads/*', async (c) => {
    const picture = uploadRecords(world).get(c.req.path);
    if (!picture) throw new Failure(404, 'Picture not found.');
    return c.body(await picture.arrayBuffer(), 200, {
      'content-type': picture.type,
      'cache-control': 'public, max-age=86400',
      'x-content-type-options': 'nosniff',
    });
  });
  return routes;
}
