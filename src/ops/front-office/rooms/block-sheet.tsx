import { showAlert } from '@/core/device/alert';
import { useNewRecordForm } from '@/core/form/use-record-form';
import { addDaysIso, shortDate } from '@/core/format/display';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { RoomBlock, RoomUnit } from '../../core/records/room';
import { useRefreshProperty } from '../../core/use-refresh-property';
import { activeBlocksQuery } from './room-queries';
import { RoomSheet } from './room-sheet';
import { blockIssue, blockPayload, type BlockForm } from './room-unit-rules';

/** Takes a room out of order for some nights. */
export function BlockSheet({ room, onClose }: { room: RoomUnit; onClose: () => void }) {
  const open = useOpenProperty();
  const { businessDate } = open.context;
  const blocks = useCurrentQuery(activeBlocksQuery(open));
  const defaults: BlockForm = {
    startDate: businessDate,
    endDate: addDaysIso(businessDate, 1),
    reason: '',
    createMaintenanceTask: true,
  };
  const form = useNewRecordForm<RoomBlock[], BlockForm>(blocks, defaults, {
    target: ['room', room.id, 'block'],
    failed: 'Could not block the room',
    refresh: useRefreshProperty(),
    isDone: (now, before, wanted) =>
      now.some(
        ({ id, roomUnitId, startDate, endDate }) =>
          roomUnitId === room.id &&
          startDate === wanted.startDate &&
          endDate === wanted.endDate &&
          before.every((block) => block.id !== id),
      ),
    onDone() {
      onClose();
      showAlert(`Room ${room.number} is out of order`, 'It is removed from sale for these nights.');
    },
  });
  const { entries } = form;
  const datesAreFine = !blockIssue({ ...entries, reason: 'any' }, businessDate);

  function block() {
    const issue = blockIssue(entries, businessDate);
    if (issue) return form.refuse(issue, datesAreFine ? 'reason' : undefined);
    form.send(() => opsService.createBlock(open.propertyId, room.id, blockPayload(entries)));
  }

  return (
    <RoomSheet
      title={`Room ${room.number} out of order`}
      subtitle="The room can't be assigned and one room of this type is taken off sale for these nights."
      onClose={onClose}
      query={blocks}
      submit={{ form, title: 'Take out of order', variant: 'danger', onPress: block }}
    >
      <FieldRow>
        <DateTextField flex label="From (YYYY-MM-DD)" {...form.text('startDate')} />
        <DateTextField flex label="Until (exclusive)" {...form.text('endDate')} />
      </FieldRow>
      {datesAreFine && (
        <Hint>
          Last night out of order: {shortDate(addDaysIso(entries.endDate, -1))}. Back on sale from{' '}
          {shortDate(entries.endDate)}.
        </Hint>
      )}
      <TextField label="Reason" placeholder="e.g. Bathroom leak" maxLength={255} {...form.text('reason')} />
      <Toggle label="Create a maintenance task" {...form.choice('createMaintenanceTask')} />
    </RoomSheet>
  );
}
