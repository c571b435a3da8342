import { useState } from 'react';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { FormError } from '@/core/ui/fields/form-error';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Sheet } from '@/core/ui/screen/sheet';
import { newKey } from '@/core/write/idempotency-key';
import type { RecordWrite } from '@/core/write/use-record-writes';
import { waiterChoices } from '../../core/alerts/assign-rules';
import { placeLabel } from '../../core/alerts/fnb-task-rules';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { GuestBoardOrder } from '../../core/records/guest-orders';

interface AssignSheetProps {
  order: GuestBoardOrder;
  write: RecordWrite<unknown>;
  /** Pressed again, the same person has the same key. With a reason when it is taken from who had accepted it. */
  onAssign: (staffUserId: string, key: string, reason?: string) => void;
  onClose: () => void;
}

export function AssignSheet({ order, write, onAssign, onClose }: AssignSheetProps) {
  const { propertyId, keyFor } = useOpenProperty();
  const staff = useCurrentQuery({
    queryKey: keyFor('fnb-assignable-staff'),
    queryFn: () => opsService.assignableStaff(propertyId),
  });
  const [chosenId, setChosenId] = useState<string | null>(null);
  const [reason, setReason] = useState('');
  const [key] = useState(() => newKey('assign'));

  const { assignment } = order;
  const others = (staff.data ?? []).filter(({ userId }) => userId !== assignment?.staffUserId);
  const chosen = others.find(({ userId }) => userId === chosenId);
  const takesAway = assignment?.status === 'accepted';
  return (
    <Sheet
      visible
      title={assignment ? 'Reassign this order' : 'Assign staff'}
      subtitle={`${placeLabel(order)} · #${order.orderNumber}`}
      onClose={onClose}
      footer={
        <>
          <FormError>{write.failure}</FormError>
          <Button
            title={assignment ? 'Reassign' : 'Assign'}
            variant="accent"
            loading={write.isBusy}
            disabled={!chosen || (takesAway && reason.trim().length < 3)}
            onPress={() =>
              chosen &&
              onAssign(chosen.userId, `${key}-${chosen.userId.slice(0, 8)}`, takesAway ? reason : undefined)
            }
          />
        </>
      }
    >
      <Loaded query={staff} failed="Could not load the staff" loading="Loading staff…">
        {() =>
          others.length === 0 ? (
            <Notice title="No other active staff" message="Add staff members under Staff to assign tasks." />
          ) : (
            <RadioChips
              label="Staff"
              options={waiterChoices(others).map(({ userId, label }) => ({ value: userId, label }))}
              value={chosenId}
              onChange={setChosenId}
              disabled={write.isBusy}
            />
          )
        }
      </Loaded>
      {takesAway && (
        <TextField
          label="Reason"
          hint={`${assignment.staffName || 'The staff member'} already accepted it. Why reassign?`}
          placeholder="e.g. went off shift"
          maxLength={300}
          value={reason}
          onChangeText={setReason}
          editable={!write.isBusy}
        />
      )}
    </Sheet>
  );
}
