import { Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { inventoryService } from '@/core/domain/hotels/inventory-service';
import { SubmitButton } from '@/core/form/submit-button';
import { utcDateText } from '@/core/format/calendar';
import { getDefaultCheckInDate } from '@/core/format/dates';
import { Loaded } from '@/core/query/loaded';
import { Card } from '@/core/ui/cards/card';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { adminBulkUpdate, newBulkForm } from '../bulk-edit-rules';
import { RoomChips } from '../room-chips';
import { useBulkForm } from '../use-bulk-form';
import type { AdminHotel } from './use-admin-hotel';

const IN_A_MONTH = 30 * 86_400_000;

export function useBulkRates(hotel: AdminHotel) {
  const bulk = useBulkForm(hotel, () =>
    newBulkForm(getDefaultCheckInDate(), utcDateText(Date.now() + IN_A_MONTH)),
  );
  const apply = () =>
    bulk.submit(adminBulkUpdate(hotel.id, bulk.form), {
      send: inventoryService.bulkUpdate,
      failed: 'Bulk update failed.',
      onDone: (reply) => showAlert('Success', `Updated ${reply?.updated || 0} inventory records.`),
    });
  return { ...bulk, apply };
}

const KEEP = 'Leave blank to keep unchanged';
const PLAN_RATE = 'Plan rate (0 = free)';

interface BulkRatesProps {
  hotel: AdminHotel;
  state: ReturnType<typeof useBulkRates>;
}

export function BulkRatesTab({ hotel, state }: BulkRatesProps) {
  const { text, rate, toggle } = state;
  return (
    <Card title="Bulk Inventory & Pricing Update">
      <Loaded query={hotel.rooms} failed="Could not load the room categories" quiet>
        {() => (
          <View>
            <RoomChips label="Select Room" {...state.rooms} />
            <FieldRow>
              <DateTextField flex label="Start Date" {...text('startDate')} />
              <DateTextField flex label="End Date (included)" {...text('endDate')} />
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
              labelRight={<Text style={opsStyles.caption}>{state.currency}</Text>}
              placeholder={KEEP}
              keyboardType="decimal-pad"
              {...text('price')}
            />
            <TextField label="Extra Adult / night" placeholder={PLAN_RATE} {...rate('extraAdult')} />
            <TextField
              label="Child With Bed (CWB) / night"
              placeholder={PLAN_RATE}
              {...rate('childWithBed')}
            />
            <TextField label="Child No Bed (CNB) / night" placeholder={PLAN_RATE} {...rate('childNoBed')} />
            <Toggle label="Clear Date Prices (back to plan rates)" {...toggle('clearDatePrices')} />
            <Toggle label="Close Inventory for Date Range" {...toggle('stopSell')} />
            <SubmitButton atFoot form={state} title="Apply Bulk Updates" onPress={state.apply} />
          </View>
        )}
      </Loaded>
    </Card>
  );
}
