import { StyleSheet, View } from 'react-native';
import type { Form } from '@/core/form/use-write-form';
import type { Reading } from '@/core/query/reading';
import { FieldRow } from '@/core/ui/fields/field-row';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { THEME } from '@/core/ui/theme';
import type { Outlet } from '../../core/records/menu';
import type { InHouseRoom } from '../../core/records/orders';
import { channelsFor, type PosOrderDraft } from './order-rules';
import { RoomChoice } from './room-choice';

interface OrderDetailsProps {
  outlet: Outlet;
  rooms: Reading<InHouseRoom[]>;
  form: Pick<Form<PosOrderDraft, never>, 'entries' | 'edit' | 'text' | 'choice' | 'isLocked'>;
}

/** Whom a new order is for. */
export function OrderDetails({ outlet, rooms, form }: OrderDetailsProps) {
  const { entries, edit, text, isLocked } = form;
  const { channel } = entries;
  return (
    <View style={styles.details}>
      <View style={styles.type}>
        <RadioChips isTitled label="Order type" options={channelsFor(outlet)} {...form.choice('channel')} />
      </View>
      {channel === 'dine_in' && (
        <View style={styles.fields}>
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
        </View>
      )}
      {channel === 'room_service' && (
        <View style={styles.rooms}>
          <RoomChoice rooms={rooms} value={entries} disabled={isLocked} onChange={edit} />
        </View>
      )}
      {channel === 'takeaway' && (
        <View style={styles.fields}>
          <TextField label="Customer name" maxLength={200} autoCapitalize="words" {...text('guestName')} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // Side by side in a wide window, so that the menu starts further up.
  details: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    columnGap: THEME.spacing.lg,
  },
  type: { maxWidth: '100%' },
  fields: { flexGrow: 1, flexShrink: 1, flexBasis: 320 },
  rooms: { width: '100%' },
});
