import { StyleSheet, Text, View } from 'react-native';
import { CancellationPolicy, MealPlan } from '@/core/domain/enums';
import type { RoomCategory } from '@/core/domain/hotels/hotel';
import type { Form } from '@/core/form/use-write-form';
import { formatCurrency } from '@/core/format/currency';
import { Chip } from '@/core/ui/fields/chip';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { changedRoom, PLAN_CHARGES, planRate, type PlanForm } from './plan-form-rules';

const MEAL_PLANS = Object.values(MealPlan).map((value) => ({ value, label: value }));
const POLICIES = [
  CancellationPolicy.FREE_CANCELLATION,
  CancellationPolicy.PARTIAL_REFUND,
  CancellationPolicy.NON_REFUNDABLE,
].map((value) => ({ value, label: value }));
const ADJUSTMENTS = [
  { value: 'percentage', label: '% Percentage' },
  { value: 'fixed', label: 'Fixed Amount' },
] as const;

interface PlanFieldsProps {
  form: Form<PlanForm, never>;
  rooms: RoomCategory[];
  /** A stored plan keeps its room category. */
  isStored: boolean;
}

export function PlanFields({ form, rooms, isStored }: PlanFieldsProps) {
  const { entries, edit, text, choice, isLocked } = form;
  const room = rooms.find(({ id }) => id === entries.roomId);
  return (
    <>
      <TextField label="Plan Name *" placeholder="e.g. Bed & Breakfast Rate" {...text('name')} />
      <TextField
        label="Description"
        placeholder="Buffet breakfast included for all guests..."
        multiline
        numberOfLines={2}
        style={styles.description}
        {...text('description')}
      />
      <RadioChips label="Meal Plan" options={MEAL_PLANS} {...choice('mealPlan')} />
      <RadioChips label="Cancellation Policy" options={POLICIES} {...choice('cancellationPolicy')} />
      <RadioChips
        label="Room Type *"
        options={rooms.map(({ id, roomType, basePrice, currency }) => ({
          value: id,
          label: `${roomType} · ${formatCurrency(basePrice, currency)}`,
          disabled: isStored && id !== entries.roomId,
        }))}
        value={entries.roomId}
        onChange={(roomId) => edit(changedRoom(entries, roomId, rooms))}
        disabled={isLocked}
      />
      {rooms.length === 0 && <Hint>There is none yet. Add it under Room Categories first.</Hint>}
      <RadioChips
        label="Rate Adjustment Relative to Room Base Price"
        options={ADJUSTMENTS}
        {...choice('adjustmentMode')}
      />
      <TextField
        label="Adjustment"
        placeholder="e.g. 15 for +15%, -10 for -10%"
        // The other number pads have no minus sign.
        keyboardType="numeric"
        {...text('adjustment')}
      />
      {room && (
        <View style={styles.rate}>
          <Text style={styles.rateLabel}>Plan rate: </Text>
          <Text accessibilityLiveRegion="polite" style={styles.rateValue}>
            {formatCurrency(planRate(entries, rooms), room.currency)}/night
          </Text>
        </View>
      )}
      <Text style={styles.title}>Guests included in the plan rate (per room)</Text>
      <FieldRow>
        <TextField
          label="Adults"
          placeholder="default 2"
          keyboardType="number-pad"
          flex
          {...text('baseOccupancy')}
        />
        <TextField
          label="Children"
          placeholder="default 0"
          keyboardType="number-pad"
          flex
          {...text('includedChildren')}
        />
      </FieldRow>
      <Text style={styles.title}>Extra guest charges (per person / night)</Text>
      {PLAN_CHARGES.map(({ key, roomKey, label }) => (
        <TextField
          key={key}
          label={label}
          placeholder={room?.[roomKey] == null ? 'blank = not set' : `blank = room default ${room[roomKey]}`}
          keyboardType="decimal-pad"
          {...text(key)}
        />
      ))}
      <Text style={styles.hint}>
        Blank = use the room category default (none = parties needing it cannot book). Enter 0 to make it
        free.
      </Text>
      {isStored && (
        <View style={styles.active}>
          <Chip
            label={entries.isActive ? 'Active (tap to deactivate)' : 'Inactive (tap to activate)'}
            active={entries.isActive}
            disabled={isLocked}
            onPress={() => edit({ isActive: !entries.isActive })}
          />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  description: { minHeight: 64, textAlignVertical: 'top' },
  rate: {
    padding: 12,
    marginBottom: THEME.spacing.md,
    borderWidth: 1,
    borderColor: TONE_COLORS.accent.border,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: TONE_COLORS.accent.background,
  },
  rateLabel: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: THEME.colors.textSecondary },
  rateValue: { fontSize: 26, lineHeight: 34, fontWeight: '800', color: THEME.colors.text },
  title: { ...THEME.typography.bodyMedium, fontWeight: '700', marginTop: 4, marginBottom: 8 },
  hint: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary, marginBottom: 12 },
  active: { flexDirection: 'row' },
});
