import { StyleSheet, Text, View } from 'react-native';
import { dateWithYear } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { TONE_COLORS } from '@/core/ui/tones';
import type { RecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { isLive, moderationActions, stars, type ModerationAction, type Review } from './review-rules';

interface ReviewCardProps {
  review: Review;
  write: RecordWrite<Review[]>;
  isResting: boolean;
  onModerate: (change: ModerationAction['change']) => void;
  onDelete: () => void;
}

export function ReviewCard({ review, write, isResting, onModerate, onDelete }: ReviewCardProps) {
  const { name, role, hotelName, rating, comment, status, userId, createdAt } = review;
  const disabled = isResting || write.isBusy;
  return (
    <RecordCard
      title={name}
      caption={[role, hotelName].filter(Boolean).join(' · ') || 'No hotel'}
      right={
        <Text aria-label={`${rating} out of 5`} style={styles.stars}>
          {stars(rating)}
        </Text>
      }
      actions={
        <>
          {moderationActions(review).map(({ key, label, change }) => (
            <Button
              key={key}
              title={label}
              accessibilityLabel={`${label} review by ${name}`}
              variant="secondary"
              size="sm"
              disabled={disabled}
              onPress={() => onModerate(change)}
              textStyle={styles.moderate}
            />
          ))}
          <Button
            title="Delete"
            accessibilityLabel={`Delete review by ${name}`}
            variant="dangerOutline"
            size="sm"
            disabled={disabled}
            onPress={onDelete}
            style={styles.apart}
          />
        </>
      }
    >
      <Text style={opsStyles.line}>{comment}</Text>
      <View style={[opsStyles.wrap, styles.pills]}>
        {status === 'pending' && <Pill text="Pending" tone="warning" />}
        {status === 'rejected' && <Pill text="Rejected" />}
        {isLive(review) && <Pill text="On website" tone="success" />}
        <Pill text={userId ? 'Signed-in user' : 'Visitor / admin'} />
        {!!createdAt && <Text style={styles.date}>{dateWithYear(createdAt)}</Text>}
      </View>
      <WriteNotice write={write} />
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  stars: { fontSize: 15, lineHeight: 21, color: TONE_COLORS.warning.text },
  pills: { alignItems: 'center', marginBottom: 4 },
  date: { ...opsStyles.caption, marginTop: 0 },
  moderate: { color: TONE_COLORS.info.text },
  apart: { marginLeft: 'auto' },
});
