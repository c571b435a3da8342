import { Pressable, StyleSheet, Text, View } from 'react-native';
import { apiError } from '@/core/api/api-error';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm } from '@/core/form/use-record-form';
import { counted } from '@/core/format/words';
import type { Reading } from '@/core/query/reading';
import { Field } from '@/core/ui/fields/field';
import { Hint } from '@/core/ui/fields/hint';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { refreshReviews } from '../admin-queries';
import { reviewIssue, reviewPayload, type Review, type ReviewForm } from './review-rules';
import { reviewsService } from './reviews-service';

const EMPTY: ReviewForm = {
  name: '',
  role: '',
  rating: 5,
  comment: '',
  hotelName: '',
  hotelId: null,
  isFeatured: true,
};

/** Lives as long as the screen, so that a closed sheet keeps what was typed. */
export function useAddedReview(reviews: Reading<Review[]>, onDone: () => void) {
  return useNewRecordForm(reviews, EMPTY, {
    target: ['new review'],
    failed: (failure) => apiError(failure, 'Could not add the review'),
    refresh: refreshReviews,
    isDone(list, before, entries) {
      const { name, comment } = reviewPayload(entries);
      const isTyped = (review: Review) => review.name === name && review.comment === comment;
      return list.filter(isTyped).length > before.filter(isTyped).length;
    },
    onDone,
  });
}

interface AddReviewSheetProps {
  form: ReturnType<typeof useAddedReview>;
  visible: boolean;
  onClose: () => void;
}

export function AddReviewSheet({ form, visible, onClose }: AddReviewSheetProps) {
  const { entries, edit, text, choice, isLocked } = form;

  function publish() {
    const issue = reviewIssue(entries);
    if (issue) form.refuse(...issue);
    else form.send(() => reviewsService.adminCreate(reviewPayload(entries)));
  }

  return (
    <Sheet
      visible={visible}
      title="Add a review"
      subtitle="For feedback collected outside the website"
      onClose={onClose}
      footer={<SubmitButton form={form} title="Publish review" onPress={publish} />}
    >
      <TextField label="Reviewer name" maxLength={100} autoCapitalize="words" {...text('name')} />
      <TextField
        label="Role (optional)"
        aria-label="Reviewer role"
        placeholder="e.g. Stayed in March"
        maxLength={100}
        {...text('role')}
      />
      <Field label="Rating">
        <View role="radiogroup" aria-label="Rating" style={styles.stars}>
          {[1, 2, 3, 4, 5].map((count) => (
            <Pressable
              key={count}
              role="radio"
              aria-label={counted(count, 'star')}
              aria-checked={count === entries.rating}
              disabled={isLocked}
              onPress={() => edit({ rating: count })}
              style={styles.star}
            >
              <Text style={[styles.glyph, count <= entries.rating && styles.chosen]}>★</Text>
            </Pressable>
          ))}
        </View>
      </Field>
      <TextField
        label="Review"
        aria-label="Review text"
        multiline
        maxLength={2000}
        style={styles.comment}
        {...text('comment')}
      />
      <TextField
        label="Hotel name (optional)"
        aria-label="Hotel name"
        maxLength={150}
        autoCapitalize="words"
        {...text('hotelName')}
      />
      <Toggle
        label="Show on the website"
        hint="Featured reviews appear on the home page"
        {...choice('isFeatured')}
      />
      <Hint>Only publish genuine feedback, in the guest’s own words and with their permission.</Hint>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  stars: { flexDirection: 'row', marginLeft: -8 },
  star: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  glyph: { fontSize: 32, lineHeight: 40, color: THEME.colors.borderDark },
  chosen: { color: TONE_COLORS.warning.text },
  comment: { minHeight: 90, textAlignVertical: 'top' },
});
