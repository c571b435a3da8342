import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { Stay } from '../../core/records/stay';
import { useRefreshProperty } from '../../core/use-refresh-property';
import { otherRoom } from './check-in-rules';
import { Panel, type PanelProps } from './panel';
import { RoomPicker } from './room-picker';

const roomOf = ({ roomUnitId }: Stay) => ({ roomUnitId: roomUnitId ?? '' });

export function AssignPanel({ query, stay, onDone }: PanelProps) {
  const { propertyId } = useOpenProperty();
  const refresh = useRefreshProperty();
  const form = useRecordForm(query, stay, roomOf, (value) => ({ ok: true, value }), {
    failed: 'Could not assign the room',
    objection: otherRoom,
    refresh,
    onDone,
  });
  const { roomUnitId } = form.entries;
  return (
    <Panel title="Assign a room">
      <RoomPicker
        stayId={stay.id}
        chosenId={roomUnitId}
        onChoose={({ id }) => !form.isLocked && form.edit({ roomUnitId: id })}
      />
      <SubmitButton
        form={form}
        title="Assign"
        variant="accent"
        disabled={!form.edited.roomUnitId}
        onPress={() => form.send((room) => opsService.assignRoom(propertyId, stay.id, room.roomUnitId))}
      />
    </Panel>
  );
}
