import { useState } from 'react';
import { View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { inventoryService } from '@/core/domain/inventory-service';
import { SubmitButton } from '@/core/form/submit-button';
import { utcDateText } from '@/core/format/calendar';
import { getDefaultCheckInDate } from '@/core/format/dates';
import { readableError } from '@/core/format/readable-error';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { Loaded } from '@/core/query/loaded';
import { Card } from '@/core/ui/card';
import { FieldRow } from '@/core/ui/field-row';
import { TextField } from '@/core/ui/text-field';
import { Toggle } from '@/core/ui/toggle';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { adminBulkUpdate, newBulkForm, type BulkForm } from '../bulk-edit-rules';
import { RoomChips } from '../room-chips';
import type { AdminHotel } from './use-admin-hotel';

const IN_A_MONTH = 30 * 86_400_000;

/** The form, and its update under way, outlast a look at another tab. */
export function useBulkRates(hotel: AdminHotel) {
  const [typed, setTyped] = useState(() => ({
    ...newBulkForm(getDefaultCheckInDate(), utcDateText(Date.now() + IN_A_MONTH)),
    hotelId: hotel.id,
  }));
  if (typed.hotelId !== hotel.id) setTyped({ ...typed, hotelId: hotel.id, roomId: '' });
  const change = (part: Partial<BulkForm>) => setTyped((now) => ({ ...now, ...part }));

  const rooms = hotel.rooms.data ?? [];
  const roomId = (rooms.find(({ id }) => id === typed.roomId) ?? rooms[0])?.id ?? '';
  const form: BulkForm = { ...typed, roomId };
  const write = useRecordWrites(hotel.rooms, hotel.refresh)('');
  useStayWhile(write.isSending);

  function submit() {
    const update = adminBulkUpdate(hotel.id, form);
    if (!update.ok) return showAlert(update.title, update.error);
    write.run(() => inventoryService.bulkUpdate(update.value), {
      failed: (failure) => readableError(failure, 'Bulk update failed.'),
      onDone: (reply) => showAlert('Success', `Updated ${reply?.updated || 0} inventory records.`),
    });
  }

  return { form, change, write, submit };
}

const KEEP = 'Leave blank to keep unchanged';

interface BulkRatesProps {
  hotel: AdminHotel;
  state: ReturnType<typeof useBulkRates>;
}

export function BulkRatesTab({ hotel, state: { form, change, write, submit } }: BulkRatesProps) {
  const isLocked = write.isBusy;
  const text = (name: 'startDate' | 'endDate' | 'totalRooms' | 'maintenanceRooms' | 'price') => ({
    value: form[name],
    onChangeText: (value: string) => change({ [name]: value }),
    editable: !isLocked,
  });
  const rate = (key: keyof BulkForm['extraGuestRates']) => ({
    value: form.extraGuestRates[key],
    onChangeText: (value: string) => change({ extraGuestRates: { ...form.extraGuestRates, [key]: value } }),
    editable: !isLocked,
    keyboardType: 'decimal-pad' as const,
    placeholder: 'Plan rate (0 = free)',
  });

  return (
    <Card title="Bulk Inventory & Pricing Update">
      <Loaded query={hotel.rooms} failed="Could not load the room categories" quiet>
        {(rooms) => (
          <View>
            <RoomChips
              label="Select Room"
              rooms={rooms}
              chosenId={form.roomId}
              onChoose={(roomId) => !isLocked && change({ roomId })}
            />
            <FieldRow>
              <TextField flex label="Start Date" placeholder="YYYY-MM-DD" {...text('startDate')} />
              <TextField flex label="End Date (included)" placeholder="YYYY-MM-DD" {...text('endDate')} />
            </FieldRow>
            <TextField
              label="Physical Capacity Override"
              hint="Changes the daily inventory capacity for the selected dates. For rooms temporarily unavailable, use Maintenance / Out-of-Order instead."
              placeholder={KEEP}
              keyboardType="number-pad"
              {...text('totalRooms')}
            />
            <TextField
              label="Maintenance / Out-of-Order Rooms"
              hint="Rooms temporarily unavailable due to maintenance or out-of-order status."
              placeholder={KEEP}
              keyboardType="number-pad"
              {...text('maintenanceRooms')}
            />
            <TextField
              label="Price Override (room currency / night)"
              placeholder={KEEP}
              keyboardType="decimal-pad"
              {...text('price')}
            />
            <TextField label="Extra Adult / night" {...rate('extraAdult')} />
            <TextField label="Child With Bed (CWB) / night" {...rate('childWithBed')} />
            <TextField label="Child No Bed (CNB) / night" {...rate('childNoBed')} />
            <Toggle
              label="Clear Date Prices (back to plan rates)"
              value={form.clearDatePrices}
              onChange={(clearDatePrices) => change({ clearDatePrices })}
              disabled={isLocked}
              warns
            />
            <Toggle
              label="Close Inventory for Date Range"
              value={form.stopSell}
              onChange={(stopSell) => change({ stopSell })}
              disabled={isLocked}
              warns
            />
            <SubmitButton
              form={{ submission: { ...write, unanswered: null } }}
              title="Apply Bulk Updates"
              onPress={submit}
            />
          </View>
        )}
      </Loaded>
    </Card>
  );
}
