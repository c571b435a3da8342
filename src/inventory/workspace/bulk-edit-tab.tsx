import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { mealPlanCode } from '@/core/domain/meal-plans';
import { SubmitButton } from '@/core/form/submit-button';
import { addDaysToDateString, getDefaultCheckInDate } from '@/core/format/dates';
import { readableError } from '@/core/format/readable-error';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { Loaded } from '@/core/query/loaded';
import { Card } from '@/core/ui/card';
import { Chip } from '@/core/ui/chip';
import { FieldRow } from '@/core/ui/field-row';
import { opsStyles } from '@/core/ui/ops-styles';
import { TextField } from '@/core/ui/text-field';
import { THEME } from '@/core/ui/theme';
import { Toggle } from '@/core/ui/toggle';
import { useRecordWrites } from '@/core/write/use-record-writes';
import {
  newWorkspaceBulkForm,
  roomPlanSplit,
  toggleDayOfWeek,
  workspaceBulkUpdate,
  type WorkspaceBulkForm,
} from '../bulk-edit-rules';
import { planTitle } from '../calendar-edit-rules';
import { RoomChips } from '../room-chips';
import type { WorkspaceHotel } from './use-workspace-hotel';

const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

/** The form, and its update under way, outlast a look at another tab. */
export function useBulkEdit(hotel: WorkspaceHotel) {
  const [typed, setTyped] = useState(() => {
    const start = getDefaultCheckInDate();
    return { ...newWorkspaceBulkForm(start, addDaysToDateString(start, 29)), hotelId: hotel.id };
  });
  if (typed.hotelId !== hotel.id) setTyped({ ...typed, hotelId: hotel.id, roomId: '', planPrices: {} });
  const change = (part: Partial<WorkspaceBulkForm>) => setTyped((now) => ({ ...now, ...part }));

  const rooms = hotel.rooms.data ?? [];
  const room = rooms.find(({ id }) => id === typed.roomId) ?? rooms[0];
  const form: WorkspaceBulkForm = { ...typed, roomId: room?.id ?? '' };
  const plans = roomPlanSplit(hotel.plans.data ?? [], form.roomId);
  const write = useRecordWrites(hotel.plans, hotel.refresh)('');
  useStayWhile(write.isSending);

  function submit() {
    const update = workspaceBulkUpdate(hotel.id, form, plans.others);
    if (!update.ok) return showAlert(update.title, update.error);
    write.run(() => hotel.api.bulkUpdate(update.value), {
      failed: (failure) => readableError(failure, 'Failed to apply bulk update'),
      onDone(reply) {
        change({ planPrices: {} });
        showAlert(
          'Bulk Update Complete',
          `Successfully updated ${reply?.updated || 'inventory'} records for the selected period.`,
        );
      },
    });
  }

  return { form, change, room, plans, write, submit };
}

interface BulkEditTabProps {
  hotel: WorkspaceHotel;
  state: ReturnType<typeof useBulkEdit>;
}

export function BulkEditTab({ hotel, state }: BulkEditTabProps) {
  return (
    <Card title="Batch Inventory Adjustment">
      <Loaded query={hotel.rooms} failed="Could not load the room categories" quiet>
        {() => (
          <Loaded query={hotel.plans} failed="Could not load the rate plans" quiet>
            {() => <BulkForm hotel={hotel} state={state} />}
          </Loaded>
        )}
      </Loaded>
    </Card>
  );
}

function BulkForm({ hotel, state }: BulkEditTabProps) {
  const { form, change, room, plans, write, submit } = state;
  const isLocked = write.isBusy;
  const text = (
    name: 'totalRooms' | 'maintenanceRooms' | 'price' | 'minStayNights' | 'startDate' | 'endDate',
  ) => ({
    value: form[name],
    onChangeText: (value: string) => change({ [name]: value }),
    editable: !isLocked,
  });
  const rate = (key: keyof WorkspaceBulkForm['extraGuestRates']) => ({
    value: form.extraGuestRates[key],
    onChangeText: (value: string) => change({ extraGuestRates: { ...form.extraGuestRates, [key]: value } }),
    editable: !isLocked,
    keyboardType: 'decimal-pad' as const,
    placeholder: 'Plan rate',
  });
  const code = mealPlanCode(plans.reference?.mealPlan);
  const all = plans.reference ? [plans.reference, ...plans.others] : plans.others;

  return (
    <View>
      <RoomChips
        label="Target Room Category *"
        rooms={hotel.rooms.data ?? []}
        chosenId={form.roomId}
        onChoose={(roomId) => !isLocked && change({ roomId, planPrices: {} })}
      />
      <FieldRow>
        <TextField flex label="Start Date *" placeholder="YYYY-MM-DD" {...text('startDate')} />
        <TextField flex label="End Date (included) *" placeholder="YYYY-MM-DD" {...text('endDate')} />
      </FieldRow>
      <Text style={opsStyles.label}>Apply to Days of Week</Text>
      <View style={styles.days}>
        {WEEKDAYS.map((label, day) => (
          <Chip
            key={label}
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
        <TextField flex label="Extra adult / night" {...rate('extraAdult')} />
        <TextField flex label="Child w/ bed / night" {...rate('childWithBed')} />
        <TextField flex label="Child no bed / night" {...rate('childNoBed')} />
      </FieldRow>
      <Toggle
        label="Clear Date Prices"
        hint="Back to the rate plans' own prices for these dates"
        value={form.clearDatePrices}
        onChange={(clearDatePrices) => change({ clearDatePrices })}
        disabled={isLocked}
        warns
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
        hint="Block all reservations across the period"
        value={form.stopSell}
        onChange={(stopSell) => change({ stopSell })}
        disabled={isLocked}
        warns
      />
      <SubmitButton
        form={{ submission: { ...write, unanswered: null } }}
        title="Apply Bulk Inventory Update"
        onPress={submit}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  days: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginBottom: 12 },
  hint: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary, marginBottom: 12 },
  // Two to a line; the gap between them is the first one's own.
  pairs: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  pair: { flexGrow: 1, flexBasis: '45%' },
});
