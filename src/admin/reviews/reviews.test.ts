import { captured } from '@/core/testing/captured-requests';
import { ID } from '@/core/testing/ops-requests';
import {
  filterReviews,
  moderationActions,
  normalizeReviews,
  reviewIssue,
  reviewPayload,
  reviewStats,
  stars,
} from './review-rules';
import { reviewsService } from './reviews-service';

const records = [
  { id: 'a', rating: 5, createdAt: '2026-01-01T00:00:00Z', status: 'pending', comment: 'Lovely rooftop' },
  { id: 'b', rating: '4', isFeatured: true, hotel: { name: 'The Haveli' } },
  { id: 'c', rating: 2, createdAt: '2026-03-01T00:00:00Z', status: 'rejected', isFeatured: true },
  { id: 'd', createdAt: '2026-02-01T00:00:00Z', name: 'Ravi' },
  { id: 5, name: 'No id' },
  null,
];
const reviews = normalizeReviews({ data: records });

test('reviews are read into one shape, the newest first', () => {
  expect(reviews.map(({ id }) => id)).toEqual(['c', 'd', 'a', 'b']);
  expect(reviews[3]).toEqual({
    id: 'b',
    name: 'Anonymous',
    role: null,
    rating: 4,
    comment: '',
    hotelName: 'The Haveli',
    hotelId: null,
    userId: null,
    isFeatured: true,
    status: 'approved',
    createdAt: null,
  });
  expect(normalizeReviews(records)).toEqual(reviews);
  expect(normalizeReviews('none')).toEqual([]);
  const ratings = [4.5, 7, -3, 'good', null].map((rating) => ({ id: 'x', rating }));
  expect(normalizeReviews(ratings).map(({ rating }) => rating)).toEqual([5, 5, 0, 0, 0]);
});

test('the figures leave out reviews without a rating, the filter does not', () => {
  expect(reviewStats(reviews)).toEqual({ total: 4, featured: 1, pending: 1, average: 3.7, low: 1 });
  expect(reviewStats([]).average).toBe(0);
  const found = (...filter: ['all' | 'pending' | 'featured' | 'low', string]) =>
    filterReviews(reviews, ...filter).map(({ id }) => id);
  expect(found('low', '')).toEqual(['c', 'd']);
  expect(found('featured', '')).toEqual(['b']);
  expect(found('pending', ' ROOFTOP ')).toEqual(['a']);
  expect(found('all', 'haveli')).toEqual(['b']);
  expect(found('all', 'nobody')).toEqual([]);
});

test.each([
  ['pending', false, ['Approve', 'Reject']],
  ['approved', false, ['Feature', 'Reject']],
  ['approved', true, ['Unfeature', 'Reject']],
  ['rejected', true, ['Approve']],
  ['spam', false, ['Approve', 'Reject']],
])('a review that is %s, featured %p, offers %j', (status, isFeatured, labels) => {
  expect(moderationActions({ status, isFeatured }).map(({ label }) => label)).toEqual(labels);
});

const form = {
  name: ' Ravi ',
  role: ' ',
  rating: 5,
  comment: ' Lovely. ',
  hotelName: '',
  hotelId: null,
  isFeatured: true,
};

test.each([
  [{}, null],
  [{ name: ' ', comment: '' }, 'Enter the reviewer’s name.'],
  [{ comment: ' ' }, 'Enter the review text.'],
  [{ rating: 0 }, 'Choose a rating from 1 to 5.'],
  [{ hotelName: 'x'.repeat(151) }, 'Name, role and hotel must be shorter.'],
  [{ comment: `${'x'.repeat(1999)}  ` }, 'Review text must be at most 2000 characters.'],
])('a review with %j: %p', (change, issue) => {
  expect(reviewIssue({ ...form, ...change })?.[0] ?? null).toBe(issue);
});

test('an added review carries what was filled in', () => {
  expect(reviewPayload(form)).toEqual({ name: 'Ravi', rating: 5, comment: 'Lovely.', isFeatured: true });
  expect([0, 3, 9].map(stars)).toEqual(['☆☆☆☆☆', '★★★☆☆', '★★★★★']);
});

test('the service sends each change to its own path, and nothing for a malformed id', async () => {
  captured.requests = [];
  await reviewsService.moderate(ID.toUpperCase(), { isFeatured: false });
  await reviewsService.remove(ID);
  await reviewsService.adminCreate(reviewPayload(form));
  await expect(reviewsService.moderate(ID.slice(1), { status: 'approved' })).rejects.toThrow(
    'Invalid review',
  );
  await expect(reviewsService.remove(`../${ID.slice(3)}`)).rejects.toThrow('Invalid review');
  expect(captured.requests).toEqual([
    `PATCH /reviews/admin/${ID.toUpperCase()} {"isFeatured":false}`,
    `DELETE /reviews/${ID}`,
    'POST /reviews/admin {"name":"Ravi","rating":5,"comment":"Lovely.","isFeatured":true}',
  ]);
});
