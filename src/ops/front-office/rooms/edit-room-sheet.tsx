import { useRecordForm } from '@/core/form/use-record-form';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { FieldRow } from '@/core/ui/fields/field-row';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { RoomCategorySummary, RoomUnit } from '../../core/records/room';
import { useRefreshProperty } from '../../core/use-refresh-property';
import { roomUnitsQuery } from './room-queries';
import { RoomSheet } from './room-sheet';
import { buildRoomEdit, editFormFor, type RoomEditForm } from './room-unit-rules';

interface EditRoomSheetProps {
  /** As it was when the sheet opened. */
  room: RoomUnit;
  types: readonly RoomCategorySummary[];
  onClose: () => void;
}

export function EditRoomSheet({ room, types, onClose }: EditRoomSheetProps) {
  const open = useOpenProperty();
  const { propertyId } = open;
  const units = useCurrentQuery(roomUnitsQuery(open));
  const latestOf = (now: RoomUnit[]) => now.find(({ id }) => id === room.id) ?? room;
  const latest = latestOf(units.data ?? []);
  const isOutOfOrder = latest.serviceStatus === 'out_of_order';
  const formOf = (now: RoomUnit[]) => editFormFor(latestOf(now));
  const bodyOf = (typed: RoomEditForm, now: RoomUnit[]) => buildRoomEdit(latestOf(now), typed);
  const form = useRecordForm(units, units.data ?? [], formOf, bodyOf, {
    failed: 'Could not update the room',
    refresh: useRefreshProperty(),
    onDone: onClose,
  });
  const { entries } = form;

  const save = () =>
    form.send(async ({ change, serviceStatus }) => {
      await opsService.updateRoomUnit(propertyId, room.id, change);
      if (serviceStatus) await opsService.setServiceStatus(propertyId, room.id, serviceStatus);
    });

  return (
    <RoomSheet
      title={`Room ${room.number}`}
      onClose={onClose}
      query={units}
      submit={{ form, title: 'Save', onPress: save }}
    >
      <FieldRow>
        <TextField
          flex
          label="Number"
          autoCapitalize="characters"
          autoCorrect={false}
          maxLength={20}
          {...form.text('number')}
        />
        <TextField flex label="Floor" maxLength={20} {...form.text('floor')} />
      </FieldRow>
      <RadioChips
        label="Room type"
        options={types.map(({ id, name }) => ({ value: id, label: name }))}
        {...form.choice('roomId')}
      />
      <TextField label="Wing" maxLength={50} {...form.text('wing')} />
      <TextField label="Notes" multiline maxLength={1000} {...form.text('notes')} />
      <Toggle
        label="Out of service"
        hint={
          isOutOfOrder
            ? 'Out of order: release the block instead'
            : 'Not given to guests; still counted for sale'
        }
        warns
        value={entries.outOfService}
        onChange={(outOfService) => form.edit({ outOfService })}
        disabled={form.isLocked || isOutOfOrder}
      />
      <Toggle
        label="Active"
        hint="Inactive rooms are hidden from the rack and room assignment"
        {...form.choice('isActive')}
      />
    </RoomSheet>
  );
}
