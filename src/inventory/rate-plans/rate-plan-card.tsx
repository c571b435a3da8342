import { StyleSheet, Text } from 'react-native';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import { ratePlansService } from '@/core/domain/hotels/rate-plans-service';
import { formatCurrency } from '@/core/format/currency';
import { Badge } from '@/core/ui/cards/badge';
import { FactRow } from '@/core/ui/cards/fact-row';
import { RecordCard } from '@/core/ui/cards/record-card';
import { EditDeleteButtons } from '@/core/ui/edit-delete-buttons';
import { THEME } from '@/core/ui/theme';
import type { RecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { extraGuestsText } from './plan-form-rules';

interface RatePlanCardProps {
  plan: RatePlan;
  /** The category that it prices, once that has been read. */
  room: RoomCategory | undefined;
  write: RecordWrite<RatePlan[]>;
  isResting: boolean;
  /** Its form is about to open. */
  isOpening: boolean;
  onEdit: () => void;
}

export function RatePlanCard({ plan, room, write, isResting, isOpening, onEdit }: RatePlanCardProps) {
  const { id, name, description, mealPlan, cancellationPolicy, basePrice, currency, isActive } = plan;
  const price = `${formatCurrency(basePrice, currency)}/night`;

  const confirmDelete = () =>
    write.run(() => ratePlansService.delete(id), {
      failed: (failure) => readableError(failure, 'Failed to delete rate plan'),
      isDone: (now) => !now.some((one) => one.id === id),
      onDone: () => showAlert('Deleted', 'Rate plan removed successfully.'),
      question: {
        title: 'Delete Rate Plan',
        message: `Are you sure you want to delete rate plan "${name}"?`,
        confirmLabel: 'Delete',
        destructive: true,
      },
    });

  return (
    <RecordCard
      title={name}
      caption={mealPlan}
      right={<Badge label={isActive ? 'Active' : 'Inactive'} variant={isActive ? 'success' : 'neutral'} />}
      actions={
        <EditDeleteButtons
          name={name}
          editTitle="Edit Plan"
          deleteTitle="Delete Plan"
          isOpening={isOpening}
          disabled={isResting || write.isBusy || isOpening}
          onEdit={onEdit}
          onDelete={confirmDelete}
        />
      }
    >
      {!!description && <Text style={styles.description}>{description}</Text>}
      <FactRow label="Cancellation:" value={cancellationPolicy ?? '—'} />
      <FactRow label="Base Rate:" value={room?.roomType ? `${price} · ${room.roomType}` : price} />
      <Text style={styles.charges}>Extra guests: {extraGuestsText(plan, room)}</Text>
      <WriteNotice write={write} />
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  description: { ...THEME.typography.body, marginVertical: 6 },
  charges: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary, marginTop: 4 },
});
