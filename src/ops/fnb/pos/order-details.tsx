import { View } from 'react-native';
import type { Form } from '@/core/form/use-form';
import { FieldRow } from '@/core/ui/fields/field-row';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import type { Outlet } from '../../core/records/menu';
import { channelsFor, type PosOrderDraft } from './order-rules';
import { RoomChoice } from './room-choice';

interface OrderDetailsProps {
  outlet: Outlet;
  form: Pick<Form<PosOrderDraft, never>, 'entries' | 'edit' | 'text' | 'isLocked'>;
}

/** Whom a new order is for. */
export function OrderDetails({ outlet, form }: OrderDetailsProps) {
  const { entries, edit, text, isLocked } = form;
  const { channel, roomUnitId } = entries;
  return (
    <View>
      <RadioChips
        isTitled
        label="Order type"
        options={channelsFor(outlet)}
        value={channel}
        disabled={isLocked}
        onChange={(chosen) => edit({ channel: chosen })}
      />
      {channel === 'dine_in' && (
        <FieldRow>
          <TextField
            flex
            label="Table"
            maxLength={20}
            autoCapitalize="characters"
            autoCorrect={false}
            {...text('tableNumber')}
          />
          <TextField
            flex
            label="Covers"
            maxLength={3}
            keyboardType="number-pad"
            {...text('covers')}
            onChangeText={(typed) => edit({ covers: typed.replace(/\D/g, '') })}
          />
        </FieldRow>
      )}
      {channel === 'room_service' && (
        <RoomChoice
          value={roomUnitId}
          disabled={isLocked}
          onChange={(chosen) => edit({ roomUnitId: chosen })}
        />
      )}
      {channel === 'takeaway' && (
        <TextField label="Customer name" maxLength={200} autoCapitalize="words" {...text('guestName')} />
      )}
    </View>
  );
}
