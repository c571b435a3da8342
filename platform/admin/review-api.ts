/*
 * Lists, adds, moderates and deletes reviews for an administrator. The handlers work directly on
 * the world's one array of reviews, so a change shows in the next listing.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { body, Failure, ID, ok, read, withId } from '../http';
import type { World } from '../world';
import { adminOnly } from './admin-only';
import { reviewRecords, type ReviewRecord } from './reviews';

const added = z.object({
  name: z.string().trim().min(1, 'Enter the reviewer’s name.').max(100),
  role: z.string().trim().max(100).optional(),
  rating: z.number().int().min(1, 'Choose a rating from 1 to 5.').max(5),
  comment: z.string().trim().min(1, 'Enter the review text.').max(2000),
  hotelName: z.string().trim().max(150).optional(),
  hotelId: z.string().optional(),
  isFeatured: z.boolean(),
});
/**
 * Each member refuses unknown keys, so a body changes either the status or the featured flag. One
 * carrying both matches neither and is refused.
 */
const change = z.union([
  z.strictObject({ status: z.enum(['approved', 'rejected']) }),
  z.strictObject({ isFeatured: z.boolean() }),
]);

export function reviewRoutes(world: World): Hono {
  const routes = new Hono();
  const admin = adminOnly(world);

  routes.get('/reviews/admin/all', admin, (c) => ok(c, reviewRecords(world).reviews));

  routes.post('/reviews/admin', admin, async (c) => {
    // The optional fields are taken out so that a missing one is stored as null, as ReviewRecord
    // requires, and not left undefined.
    const { role, hotelName, hotelId, ...given } = read(added, await body(c));
    const review: ReviewRecord = {
      ...given,
      role: role ?? null,
      hotelName: hotelName ?? null,
      hotelId: hotelId ?? null,
      id: world.id(),
      userId: null,
      status: 'approved',
      createdAt: world.now().toISOString(),
    };
    reviewRecords(world).reviews.push(review);
    return ok(c, review, 201);
  });

  routes.patch(`/reviews/admin/${ID}`, admin, async (c) => {
    const review = withId(reviewRecords(world).reviews, c.req.param('id'), 'Review');
    const changes = read(change, await body(c));
    // Guards only switching the flag on; isFeatured false is accepted whatever the status.
    if ('isFeatured' in changes && changes.isFeatured && review.status !== 'approved') {
      throw new Failure(409, 'Approve this review before it goes on the website.');
    }
    return ok(c, Object.assign(review, changes));
  });

  routes.delete(`/reviews/${ID}`, admin, (c) => {
    const { reviews } = reviewRecords(world);
    // indexOf compares by reference, so withId has to return the element of this very array.
    reviews.splice(reviews.indexOf(withId(reviews, c.req.param('id'), 'Review')), 1);
    return ok(c);
  });

  return routes;
}
