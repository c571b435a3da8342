import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { refreshReviews } from '@/admin/admin-queries';
import { AddReviewSheet, useAddedReview } from '@/admin/reviews/add-review-sheet';
import { ReviewCard } from '@/admin/reviews/review-card';
import { reviewsQuery } from '@/admin/reviews/review-queries';
import {
  filterReviews,
  isLive,
  reviewStats,
  type ModerationAction,
  type Review,
  type ReviewFilter,
} from '@/admin/reviews/review-rules';
import { reviewsService } from '@/admin/reviews/reviews-service';
import { apiError } from '@/core/api/api-error';
import { holds } from '@/core/form/use-entries';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Figure, FigureRow } from '@/core/ui/cards/kpi';
import { Notice } from '@/core/ui/cards/notice';
import { SearchField } from '@/core/ui/fields/search-field';
import { Segmented } from '@/core/ui/fields/segmented';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites } from '@/core/write/use-record-writes';

const FILTERS: { value: ReviewFilter; label: string }[] = [
  { value: 'all', label: 'All' },
  { value: 'pending', label: 'Pending' },
  { value: 'featured', label: 'Featured' },
  { value: 'low', label: 'Low rated' },
];

export default function AdminReviewsScreen() {
  const reviews = useCurrentQuery(reviewsQuery);
  const [filter, setFilter] = useState<ReviewFilter>('all');
  const [search, setSearch] = useState('');
  const [isAdding, setIsAdding] = useState(false);
  const form = useAddedReview(reviews, () => setIsAdding(false));
  const writeTo = useRecordWrites(reviews, refreshReviews);
  const shown = reviews.data && filterReviews(reviews.data, filter, search);
  const isResting = useJustChanged(shown?.map(({ id, status, isFeatured }) => [id, status, isFeatured]));

  const moderate = ({ id }: Review, change: ModerationAction['change']) =>
    writeTo(id).run(() => reviewsService.moderate(id, change), {
      failed: (failure) => apiError(failure, 'Could not update the review'),
      isDone: (now) => now.some((review) => review.id === id && holds<Partial<Review>>(review, change)),
    });
  const remove = ({ id, name, ...shownAs }: Review) =>
    writeTo(id).run(() => reviewsService.remove(id), {
      question: {
        title: `Delete ${name}’s review?`,
        message: `${isLive(shownAs) ? 'It disappears from the website at once. ' : ''}This cannot be undone.`,
        confirmLabel: 'Delete',
        destructive: true,
      },
      failed: (failure) => apiError(failure, 'Could not delete the review'),
      isDone: (now) => !now.some((review) => review.id === id),
    });

  return (
    <>
      <LoadedList
        query={reviews}
        failed="Could not load reviews"
        title="Reviews"
        subtitle="Guest reviews and website testimonials"
        rightAction={
          <Button
            title="+ Add"
            size="sm"
            onPress={() => {
              form.refuse(null);
              setIsAdding(true);
            }}
          />
        }
        head={
          <>
            <View style={styles.figures}>
              <Figures reviews={reviews.data} />
            </View>
            <Segmented options={FILTERS} value={filter} onChange={setFilter} />
            <SearchField
              label="Search reviews"
              placeholder="Search name, hotel or text"
              value={search}
              onChangeText={setSearch}
            />
          </>
        }
        items={shown}
        keyOf={({ id }) => id}
        renderItem={(review) => (
          <ReviewCard
            review={review}
            write={writeTo(review.id)}
            isResting={isResting}
            onModerate={(change) => moderate(review, change)}
            onDelete={() => remove(review)}
          />
        )}
        empty={({ length }) => <Notice title={length > 0 ? 'No reviews match' : 'No reviews yet'} />}
      />
      <AddReviewSheet form={form} visible={isAdding} onClose={() => setIsAdding(false)} />
    </>
  );
}

function Figures({ reviews }: { reviews: Review[] | undefined }) {
  const stats = reviews && reviewStats(reviews);
  return (
    <FigureRow>
      <Figure label="Reviews" value={stats?.total ?? '—'} />
      <Figure label="Pending" value={stats?.pending ?? '—'} tone={stats?.pending ? 'warning' : 'neutral'} />
      <Figure label="Average" value={stats?.average || '—'} tone="info" />
      <Figure label="Featured" value={stats?.featured ?? '—'} tone="success" />
      <Figure label="1–2 ★" value={stats?.low ?? '—'} tone={stats?.low ? 'warning' : 'neutral'} />
    </FigureRow>
  );
}

const styles = StyleSheet.create({ figures: { marginBottom: 12 } });
