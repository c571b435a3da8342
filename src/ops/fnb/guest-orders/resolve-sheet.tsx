import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '@/core/ui/button';
import { FormError } from '@/core/ui/fields/form-error';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Sheet } from '@/core/ui/screen/sheet';
import type { RecordWrite } from '@/core/write/use-record-writes';
import type { GuestBoardOrder } from '../../core/records/guest-orders';
import { CONFIRMATION_RESOLUTIONS, type ConfirmationResolution } from '../../core/service/closed-values';
import { RESOLUTION_LABEL } from './guest-board-rules';

interface ResolveSheetProps {
  order: GuestBoardOrder;
  write: RecordWrite<unknown>;
  onResolve: (resolution: ConfirmationResolution, note: string) => void;
  onClose: () => void;
}

/** Says how it ended when the guest has not confirmed a delivery. */
export function ResolveSheet({ order, write, onResolve, onClose }: ResolveSheetProps) {
  // Stays when the guest reports a problem meanwhile: the note is about what stood there.
  const [resolution, setResolution] = useState<ConfirmationResolution>(
    order.confirmation?.status === 'disputed' ? 'not_received' : 'customer_unavailable',
  );
  const [note, setNote] = useState('');
  return (
    <Sheet
      visible
      title={`Resolve #${order.orderNumber}`}
      subtitle="The guest has not confirmed receiving this order."
      onClose={onClose}
      footer={
        <>
          <FormError>{write.failure}</FormError>
          <Button
            title="Record resolution"
            variant="accent"
            loading={write.isBusy}
            disabled={note.trim().length < 5}
            onPress={() => onResolve(resolution, note)}
          />
        </>
      }
    >
      <RadioChips
        label="Resolution"
        options={CONFIRMATION_RESOLUTIONS.map((value) => ({ value, label: RESOLUTION_LABEL[value] }))}
        value={resolution}
        onChange={setResolution}
        disabled={write.isBusy}
      />
      <TextField
        label="Note"
        hint={
          resolution === 'not_received'
            ? 'If the room was charged, post the correction on the guest folio.'
            : null
        }
        multiline
        placeholder="What happened? (at least 5 characters)"
        maxLength={500}
        value={note}
        onChangeText={setNote}
        editable={!write.isBusy}
        style={styles.note}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({ note: { minHeight: 88, textAlignVertical: 'top' } });
