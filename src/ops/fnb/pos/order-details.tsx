import { View } from 'react-native';
import type { Form } from '@/core/form/use-form';
import { FieldRow } from '@/core/ui/fields/field-row';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import type { Reading } from '@/core/query/reading';
import type { Outlet } from '../../core/records/menu';
import type { InHouseRoom } from '../../core/records/orders';
import { channelsFor, type PosOrderDraft } from './order-rules';
import { RoomChoice } from './room-choice';

interface OrderDetailsProps {
  outlet: Outlet;
  rooms: Reading<InHouseRoom[]>;
  form: Pick<Form<PosOrderDraft, never>, 'entries' | 'edit' | 'text' | 'isLocked'>;
}

/** Whom a new order is for. */
export function OrderDetails({ outlet, rooms, form }: OrderDetailsProps) {
  const { entries, edit, text, isLocked } = form;
  const { channel } = entries;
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
        <RoomChoice rooms={rooms} value={entries} disabled={isLocked} onChange={edit} />
      )}
      {channel === 'takeaway' && (
        <TextField label="Customer name" maxLength={200} autoCapitalize="words" {...text('guestName')} />
      )}
    </View>
  );
}
