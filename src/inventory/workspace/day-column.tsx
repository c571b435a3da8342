import { memo, useDeferredValue } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { CalendarDay, CalendarRoom } from '@/core/domain/hotels/hotel';
import type { PolicyRule } from '@/core/domain/hotels/inventory';
import { mealPlanCode } from '@/core/domain/hotels/meal-plans';
import { lookUp } from '@/core/domain/look-up';
import { CURRENCIES } from '@/core/format/currency';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useIsUnsaved, type CalendarEdits } from '../calendar/calendar-edits';
import { DayCounts, DayHead } from '../calendar/day-head';
import { DayInput, LINE_HEIGHT } from '../calendar/day-input';
import { OccupancyInputs } from '../calendar/occupancy-inputs';
import { otherPlanRows, planEditKey, planTitle, storedPriceText } from '../calendar-edit-rules';

export const DAY_COLUMN_WIDTH = 184;

/** The buttons, and the rule below them. */
const ACTIONS_HEIGHT = 78;

/** The same for all columns of a calendar. */
export interface DayBoard {
  edits: CalendarEdits;
  /** In which prices are shown and typed. */
  currency: string;
  canManage: boolean;
  save: (room: CalendarRoom, day: CalendarDay) => void;
  setClosed: (room: CalendarRoom, day: CalendarDay, isClosed: boolean) => void;
}

interface DayColumnProps {
  board: DayBoard;
  room: CalendarRoom;
  day: CalendarDay;
  /** The one that applies to this day. */
  rule: PolicyRule | undefined;
  isBusy: boolean;
}

/** One night of one room category, with all that can be set for it. */
export const DayColumn = memo(function DayColumn(props: DayColumnProps) {
  const { board, room, day, rule } = props;
  const isUnsaved = useIsUnsaved(board.edits, room.roomId, day.date);
  // The fields follow in time that scrolling leaves over.
  const hasFields = useDeferredValue(true, false);
  return (
    <View
      style={[
        styles.column,
        day.isClosed && styles.closed,
        day.availableRooms === 0 && styles.soldOut,
        !!rule && styles.ruled,
      ]}
    >
      <DayHead day={day} isUnsaved={isUnsaved} />
      <DayCounts day={day} />
      {hasFields ? (
        <DayFields {...props} isUnsaved={isUnsaved} />
      ) : (
        <View style={{ height: fieldsHeight(room, day) }} />
      )}
    </View>
  );
});

/** What lies below must not move when the fields arrive. */
function fieldsHeight(room: CalendarRoom, { occupancyRates }: CalendarDay): number {
  const lines = 3 + otherPlanRows(room).length + (occupancyRates ? 3 : 0);
  return lines * LINE_HEIGHT + ACTIONS_HEIGHT;
}

function DayFields({ board, room, day, rule, isBusy, isUnsaved }: DayColumnProps & { isUnsaved: boolean }) {
  const { edits, currency, canManage } = board;
  const { date, isClosed } = day;
  const symbol = lookUp<{ symbol: string }>(CURRENCIES, currency)?.symbol ?? currency;
  const roomPlan = room.ratePlans?.find(({ id }) => id === room.referencePlan?.id) ?? room.ratePlans?.[0];
  const common = { edits, night: { room, day }, editable: canManage };
  const price = (amount: number | string | null | undefined) =>
    storedPriceText(amount, room.currency, currency);

  return (
    <>
      <DayInput
        {...common}
        field="price"
        label={`${roomPlan ? `${mealPlanCode(roomPlan.mealPlan)} price` : 'Price'} ${symbol}`}
        spokenLabel={`Price on ${date}`}
        stored={price(day.price)}
        currency={currency}
        keyboardType="decimal-pad"
        placeholder="Price"
        strong
      />
      {otherPlanRows(room).map((plan) => {
        const title = planTitle(plan, room.ratePlans ?? []);
        const stored = day.planPrices?.find(({ ratePlanId }) => ratePlanId === plan.id);
        const isOwn = stored?.source === 'plan_date';
        return (
          <DayInput
            key={plan.id}
            {...common}
            field={planEditKey(plan.id)}
            label={`${title === plan.name ? title : `${title} price`}${isOwn ? ' •' : ' (auto)'}`}
            spokenLabel={`${title} price on ${date}`}
            stored={price(stored?.price)}
            currency={currency}
            tone={isOwn ? 'own' : 'derived'}
            keyboardType="decimal-pad"
            placeholder="Auto"
          />
        );
      })}
      <DayInput
        {...common}
        field="totalRooms"
        label="Total Rooms"
        spokenLabel={`Total rooms on ${date}`}
        stored={String(day.totalRooms)}
        keyboardType="number-pad"
        placeholder="Rooms"
      />
      <DayInput
        {...common}
        field="maintenanceRooms"
        label="OOO / Maint"
        spokenLabel={`Rooms out of order on ${date}`}
        stored={String(day.maintenanceRooms)}
        keyboardType="numeric"
        placeholder="0"
      />
      <OccupancyInputs
        edits={edits}
        room={room}
        day={day}
        currency={currency}
        where={`on ${date}`}
        editable={canManage}
      />
      <View style={[styles.actions, isBusy && styles.pressed]}>
        {canManage && (
          <DayButton
            title="SAVE"
            spokenLabel={`Save ${date}`}
            disabled={isBusy || !isUnsaved}
            onPress={() => board.save(room, day)}
            look={isUnsaved ? styles.save : styles.quiet}
            color={isUnsaved ? THEME.colors.textInverse : THEME.colors.textSecondary}
          />
        )}
        <DayButton
          title={isClosed ? '🔒 CLOSED' : 'OPEN'}
          spokenLabel={isClosed ? `${date} is closed. Open it` : `${date} is open. Close it`}
          disabled={isBusy || !canManage}
          onPress={() => board.setClosed(room, day, !isClosed)}
          look={isClosed ? styles.isClosed : styles.isOpen}
          color={TONE_COLORS[isClosed ? 'danger' : 'success'].text}
        />
      </View>
      {/* Its room is there on every day: columns come and go while the calendar scrolls, and must not change its height. */}
      <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.rule}>
        {rule && `🛡️ ${rule.cancellationPolicy === 'non_refundable' ? 'NON-REF' : 'OVERRIDE'}`}
      </Text>
    </>
  );
}

interface DayButtonProps {
  title: string;
  spokenLabel: string;
  disabled: boolean;
  onPress: () => void;
  look: object;
  color: string;
}

function DayButton({ title, spokenLabel, disabled, onPress, look, color }: DayButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={spokenLabel}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.button, look, pressed && styles.pressed]}
    >
      <Text maxFontSizeMultiplier={1.2} style={[styles.buttonText, { color }]}>
        {title}
      </Text>
    </Pressable>
  );
}

const toned = (tone: 'danger' | 'warning' | 'success') => ({
  backgroundColor: TONE_COLORS[tone].background,
  borderColor: TONE_COLORS[tone].border,
});

const styles = StyleSheet.create({
  column: {
    flexGrow: 1,
    paddingVertical: 10,
    paddingHorizontal: 8,
    borderWidth: 2,
    borderColor: THEME.colors.border,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surface,
  },
  closed: toned('danger'),
  soldOut: toned('warning'),
  ruled: { borderColor: '#6366F1' },
  actions: { flexDirection: 'row', gap: 6, marginTop: 8 },
  button: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: THEME.borderRadius.sm,
  },
  buttonText: { fontSize: 12, fontWeight: '700' },
  pressed: { opacity: 0.7 },
  save: { backgroundColor: THEME.colors.accentHover, borderColor: THEME.colors.accentHover },
  quiet: { borderColor: THEME.colors.border },
  isClosed: { ...toned('danger'), backgroundColor: THEME.colors.surface },
  isOpen: toned('success'),
  rule: { height: 22, marginTop: 4, fontSize: 11, lineHeight: 22, fontWeight: '700', color: '#4338CA' },
});
