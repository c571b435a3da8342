import { View } from 'react-native';
import { FieldRow } from '@/core/ui/fields/field-row';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import type { Outlet } from '../../core/records/menu';
import { channelsFor, type PosOrderDraft } from './order-rules';
import { RoomChoice } from './room-choice';

interface OrderDetailsProps {
  outlet: Outlet;
  draft: PosOrderDraft;
  onEdit: (change: Partial<PosOrderDraft>) => void;
  isLocked: boolean;
}

/** Whom a new order is for. */
export function OrderDetails({ outlet, draft, onEdit, isLocked }: OrderDetailsProps) {
  const { channel, tableNumber, covers, roomUnitId, guestName } = draft;
  return (
    <View>
      <RadioChips
        isTitled
        label="Order type"
        options={channelsFor(outlet)}
        value={channel}
        disabled={isLocked}
        onChange={(chosen) => onEdit({ channel: chosen })}
      />
      {channel === 'dine_in' && (
        <FieldRow>
          <TextField
            flex
            label="Table"
            maxLength={20}
            autoCapitalize="characters"
            autoCorrect={false}
            editable={!isLocked}
            value={tableNumber}
            onChangeText={(text) => onEdit({ tableNumber: text })}
          />
          <TextField
            flex
            label="Covers"
            maxLength={3}
            keyboardType="number-pad"
            editable={!isLocked}
            value={covers}
            onChangeText={(text) => onEdit({ covers: text.replace(/\D/g, '') })}
          />
        </FieldRow>
      )}
      {channel === 'room_service' && (
        <RoomChoice
          value={roomUnitId}
          disabled={isLocked}
          onChange={(chosen) => onEdit({ roomUnitId: chosen })}
        />
      )}
      {channel === 'takeaway' && (
        <TextField
          label="Customer name"
          maxLength={200}
          autoCapitalize="words"
          editable={!isLocked}
          value={guestName}
          onChangeText={(text) => onEdit({ guestName: text })}
        />
      )}
    </View>
  );
}
