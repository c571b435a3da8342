import { amountOf } from '@/core/domain/amount';
import { memberOf } from '@/core/domain/look-up';
import { isFound } from '@/core/format/words';

// Guests' reviews and website testimonials, as the administrator moderates them.

export interface Review {
  id: string;
  name: string;
  /** A short line about the reviewer. */
  role: string | null;
  /** 0 for none. */
  rating: number;
  comment: string;
  hotelName: string | null;
  hotelId: string | null;
  /** Set when a signed-in user wrote it. */
  userId: string | null;
  isFeatured: boolean;
  /** "pending", "approved" or "rejected". */
  status: string;
  /** An instant. */
  createdAt: string | null;
}

const textOf = (value: unknown) => (typeof value === 'string' && value ? value : null);
const ratingOf = (value: unknown) => Math.min(5, Math.max(0, Math.round(Number(value)) || 0));

function reviewOf(record: unknown): Review | null {
  const id = memberOf(record, 'id');
  if (typeof id !== 'string') return null;
  const text = (name: string) => textOf(memberOf(record, name));
  return {
    id,
    name: text('name') ?? 'Anonymous',
    role: text('role'),
    rating: ratingOf(memberOf(record, 'rating')),
    comment: text('comment') ?? '',
    hotelName: text('hotelName') ?? textOf(memberOf(memberOf(record, 'hotel'), 'name')),
    hotelId: text('hotelId'),
    userId: text('userId'),
    isFeatured: memberOf(record, 'isFeatured') === true,
    status: text('status') ?? 'approved',
    createdAt: text('createdAt'),
  };
}

/** The newest first; what is no review is left out. */
export function normalizeReviews(reply: unknown): Review[] {
  const list = [reply, memberOf(reply, 'data')].find((part) => Array.isArray(part)) ?? [];
  const newestFirst = (a: Review, b: Review) => {
    const [first, second] = [a.createdAt ?? '', b.createdAt ?? ''];
    return first === second ? 0 : first < second ? 1 : -1;
  };
  return list.flatMap((record: unknown) => reviewOf(record) ?? []).sort(newestFirst);
}

/** Shown on the website. */
export function isLive({ status, isFeatured }: Pick<Review, 'status' | 'isFeatured'>): boolean {
  return status === 'approved' && isFeatured;
}

export interface ModerationAction {
  key: 'approve' | 'feature' | 'reject';
  label: string;
  change: { status: 'approved' | 'rejected' } | { isFeatured: boolean };
}

export function moderationActions({
  status,
  isFeatured,
}: Pick<Review, 'status' | 'isFeatured'>): ModerationAction[] {
  const approve: ModerationAction = { key: 'approve', label: 'Approve', change: { status: 'approved' } };
  const reject: ModerationAction = { key: 'reject', label: 'Reject', change: { status: 'rejected' } };
  const feature: ModerationAction = {
    key: 'feature',
    label: isFeatured ? 'Unfeature' : 'Feature',
    change: { isFeatured: !isFeatured },
  };
  if (status === 'rejected') return [approve];
  return [status === 'approved' ? feature : approve, reject];
}

export type ReviewFilter = 'all' | 'pending' | 'featured' | 'low';

const PASSES: Record<ReviewFilter, (review: Review) => boolean> = {
  all: () => true,
  pending: ({ status }) => status === 'pending',
  featured: isLive,
  low: ({ rating }) => rating <= 2,
};

export function filterReviews(reviews: readonly Review[], filter: ReviewFilter, query: string): Review[] {
  return reviews.filter(
    (review) =>
      PASSES[filter](review) &&
      isFound(query.trim(), [review.name, review.comment, review.hotelName, review.role]),
  );
}

export interface ReviewStats {
  total: number;
  featured: number;
  pending: number;
  /** 0 when nobody has rated. */
  average: number;
  /** Rated 1 or 2. */
  low: number;
}

export function reviewStats(reviews: readonly Review[]): ReviewStats {
  const ratings = reviews.map(({ rating }) => rating).filter((rating) => rating > 0);
  const sum = ratings.reduce((total, rating) => total + rating, 0);
  return {
    total: reviews.length,
    featured: reviews.filter(isLive).length,
    pending: reviews.filter(({ status }) => status === 'pending').length,
    average: amountOf(Math.round((sum / ratings.length) * 10) / 10),
    low: ratings.filter((rating) => rating <= 2).length,
  };
}

export function stars(rating: number): string {
  const filled = Math.min(5, Math.max(0, rating));
  return '★'.repeat(filled).padEnd(5, '☆');
}

export interface ReviewForm {
  name: string;
  role: string;
  rating: number;
  comment: string;
  hotelName: string;
  hotelId: string | null;
  isFeatured: boolean;
}

export interface ReviewPayload {
  name: string;
  role?: string;
  rating: number;
  comment: string;
  hotelName?: string;
  hotelId?: string;
  isFeatured: boolean;
}

/** What is wrong first, and with which entry. */
export function reviewIssue(form: ReviewForm): [string, (keyof ReviewForm)?] | null {
  const name = form.name.trim();
  if (!name) return ['Enter the reviewer’s name.', 'name'];
  if (!form.comment.trim()) return ['Enter the review text.', 'comment'];
  if (!Number.isInteger(form.rating) || form.rating < 1 || form.rating > 5) {
    return ['Choose a rating from 1 to 5.'];
  }
  if (name.length > 100 || form.role.trim().length > 100 || form.hotelName.trim().length > 150) {
    return ['Name, role and hotel must be shorter.'];
  }
  return form.comment.length > 2000 ? ['Review text must be at most 2000 characters.', 'comment'] : null;
}

export function reviewPayload(form: ReviewForm): ReviewPayload {
  const role = form.role.trim();
  const hotelName = form.hotelName.trim();
  return {
    name: form.name.trim(),
    ...(role && { role }),
    rating: form.rating,
    comment: form.comment.trim(),
    ...(hotelName && { hotelName }),
    ...(form.hotelId && { hotelId: form.hotelId }),
    isFeatured: form.isFeatured,
  };
}
