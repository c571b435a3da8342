import { showAlert } from '@/core/device/alert';
import { useNewRecordForm } from '@/core/form/use-record-form';
import { counted } from '@/core/format/words';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { RoomCategorySummary, RoomUnit } from '../../core/records/room';
import { useRefreshProperty } from '../../core/use-refresh-property';
import { roomUnitsQuery } from './room-queries';
import { RoomSheet } from './room-sheet';
import {
  addRoomsIssue,
  addRoomsPayload,
  areRoomsAdded,
  expandRoomNumbers,
  type AddRoomsForm,
} from './room-unit-rules';

interface AddRoomsSheetProps {
  types: readonly RoomCategorySummary[];
  onClose: () => void;
}

export function AddRoomsSheet({ types, onClose }: AddRoomsSheetProps) {
  const open = useOpenProperty();
  const units = useCurrentQuery(roomUnitsQuery(open));
  const form = useNewRecordForm<RoomUnit[], AddRoomsForm, RoomUnit[]>(
    units,
    { roomId: types[0]?.id ?? '', number: '', floor: '', wing: '' },
    {
      target: ['property', open.propertyId, 'new rooms'],
      failed: 'Could not add rooms',
      refresh: useRefreshProperty(),
      isDone: areRoomsAdded,
      onDone(created) {
        onClose();
        showAlert('Rooms added', `${counted(created?.length ?? list.numbers.length, 'room')} added.`);
      },
    },
  );
  const { entries } = form;
  const list = expandRoomNumbers(entries.number);

  function add() {
    const issue = addRoomsIssue(entries);
    if (issue) return form.refuse(issue, 'number');
    form.send(() => opsService.createRoomUnits(open.propertyId, addRoomsPayload(entries)));
  }

  return (
    <RoomSheet
      title="Add rooms"
      subtitle="Use a range like 101-120 or a list like 101,102,105"
      onClose={onClose}
      query={units}
      submit={{ form, title: 'Add', onPress: add }}
    >
      <RadioChips
        label="Room type"
        options={types.map(({ id, name }) => ({ value: id, label: name }))}
        {...form.choice('roomId')}
      />
      <TextField
        label="Room numbers"
        placeholder="101-110"
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={500}
        {...form.text('number')}
      />
      {list.numbers.length > 0 && (
        <Hint>
          {counted(list.numbers.length, 'room')}: {list.numbers.slice(0, 8).join(', ')}
          {list.numbers.length > 8 && '…'}
        </Hint>
      )}
      <FieldRow>
        <TextField flex label="Floor" maxLength={20} {...form.text('floor')} />
        <TextField flex label="Wing / block" maxLength={50} {...form.text('wing')} />
      </FieldRow>
    </RoomSheet>
  );
}
