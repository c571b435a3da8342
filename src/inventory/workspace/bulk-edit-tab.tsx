import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { mealPlanCode } from '@/core/domain/hotels/meal-plans';
import { SubmitButton } from '@/core/form/submit-button';
import { WEEKDAYS } from '@/core/format/calendar';
import { addDaysToDateString, getDefaultCheckInDate } from '@/core/format/dates';
import { Loaded } from '@/core/query/loaded';
import { together } from '@/core/query/reading';
import { Card } from '@/core/ui/cards/card';
import { Chip } from '@/core/ui/fields/chip';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { FieldLabel } from '@/core/ui/fields/field-frame';
import { FieldRow } from '@/core/ui/fields/field-row';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { THEME } from '@/core/ui/theme';
import {
  newWorkspaceBulkForm,
  roomPlanSplit,
  toggleDayOfWeek,
  workspaceBulkUpdate,
} from '../bulk-edit-rules';
import { planTitle } from '../calendar-edit-rules';
import { RoomChips } from '../room-chips';
import { useBulkForm } from '../use-bulk-form';
import type { WorkspaceHotel } from './use-workspace-hotel';

function newForm() {
  const start = getDefaultCheckInDate();
  return newWorkspaceBulkForm(start, addDaysToDateString(start, 29));
}

export function useBulkEdit(hotel: WorkspaceHotel) {
  const bulk = useBulkForm(hotel, newForm, { planPrices: {} });
  const plans = roomPlanSplit(hotel.plans.data ?? [], bulk.form.roomId);
  const apply = () =>
    bulk.submit(workspaceBulkUpdate(hotel.id, bulk.form, plans.others), {
      send: hotel.api.bulkUpdate,
      failed: 'Failed to apply bulk update',
      onDone(reply) {
        // Those of another hotel may have been typed by now.
        bulk.change(({ planPrices }) => (planPrices === bulk.form.planPrices ? { planPrices: {} } : {}));
        showAlert(
          'Bulk Update Complete',
          `Successfully updated ${reply?.updated || 'inventory'} records for the selected period.`,
        );
      },
    });
  return { ...bulk, plans, apply };
}

interface BulkEditTabProps {
  hotel: WorkspaceHotel;
  state: ReturnType<typeof useBulkEdit>;
}

export function BulkEditTab({ hotel, state }: BulkEditTabProps) {
  const fields = <BulkFields state={state} />;
  return (
    <Card title="Batch Inventory Adjustment">
      {hotel.id ? (
        <Loaded
          query={together(hotel.rooms, hotel.plans)}
          failed="Could not load the room categories and rate plans"
          quiet
        >
          {() => fields}
        </Loaded>
      ) : (
        fields
      )}
    </Card>
  );
}

function BulkFields({ state }: Pick<BulkEditTabProps, 'state'>) {
  const { form, room, change, plans, isLocked, text, rate, toggle } = state;
  const code = mealPlanCode(plans.reference?.mealPlan);
  const all = plans.reference ? [plans.reference, ...plans.others] : plans.others;

  return (
    <View>
      <RoomChips label="Target Room Category *" {...state.rooms} />
      <FieldRow>
        <DateTextField flex label="Start Date *" {...text('startDate')} />
        <DateTextField flex label="End Date (included) *" {...text('endDate')} />
      </FieldRow>
      <FieldLabel>Apply to Days of Week</FieldLabel>
      <View style={styles.days}>
        {WEEKDAYS.map((label, day) => (
          <Chip
            key={label}
            fills
            label={label}
            active={form.daysOfWeek.includes(day)}
            disabled={isLocked}
            onPress={() => change({ daysOfWeek: toggleDayOfWeek(form.daysOfWeek, day) })}
          />
        ))}
      </View>
      <TextField
        label="Total Room Count"
        placeholder="Leave blank to keep"
        keyboardType="numeric"
        {...text('totalRooms')}
      />
      <TextField
        label={`Price Override (${room?.currency || 'INR'})`}
        placeholder="e.g. 150"
        keyboardType="decimal-pad"
        {...text('price')}
      />
      <Text style={styles.hint}>
        {plans.others.length > 0
          ? `Price Override is the ${code} price. A meal plan given its own price below is charged exactly that; blank = ${code} price + its usual difference.`
          : "Date prices set the room's default rate plan; other plans keep their usual difference."}
      </Text>
      <View style={styles.pairs}>
        {plans.others.map((plan) => (
          <View key={plan.id} style={styles.pair}>
            <TextField
              ref={state.refOf(plan.id)}
              label={`${planTitle(plan, all)} / night`}
              aria-label={`${planTitle(plan, all)} price per night`}
              placeholder="Auto"
              keyboardType="decimal-pad"
              value={form.planPrices[plan.id] ?? ''}
              onChangeText={(value) => change({ planPrices: { ...form.planPrices, [plan.id]: value } })}
              editable={!isLocked}
            />
          </View>
        ))}
      </View>
      <FieldRow>
        <TextField flex label="Extra adult / night" placeholder="Plan rate" {...rate('extraAdult')} />
        <TextField flex label="Child w/ bed / night" placeholder="Plan rate" {...rate('childWithBed')} />
        <TextField flex label="Child no bed / night" placeholder="Plan rate" {...rate('childNoBed')} />
      </FieldRow>
      <Toggle
        label="Clear Date Prices"
        hint="Back to the rate plans' own prices for these dates"
        {...toggle('clearDatePrices')}
      />
      <TextField
        label="Maintenance / OOO Rooms"
        placeholder="Leave blank to keep (e.g. 0 or 2)"
        keyboardType="numeric"
        {...text('maintenanceRooms')}
      />
      <TextField
        label="Minimum Stay (Nights)"
        placeholder="Leave blank to keep"
        keyboardType="numeric"
        {...text('minStayNights')}
      />
      <Toggle
        label="Stop Sell (Close Category)"
        hint="Block all reservations across the period. Dates are opened again in the calendar."
        {...toggle('stopSell')}
      />
      <SubmitButton atFoot form={state} title="Apply Bulk Inventory Update" onPress={state.apply} />
    </View>
  );
}

const styles = StyleSheet.create({
  days: { flexDirection: 'row', gap: 4, marginBottom: 12 },
  hint: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary, marginBottom: 12 },
  // Two to a line; the gap between them is the first one's own.
  pairs: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', columnGap: 8 },
  pair: { flexGrow: 1, flexBasis: '45%' },
});
