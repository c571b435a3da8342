import { StyleSheet, Text, View } from 'react-native';
import type { PriceMode, RoomLine } from '@/core/domain/bookings/offline-booking';
import type { RoomCategory } from '@/core/domain/hotels/hotel';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { ChildAgesInput } from '@/core/ui/fields/child-ages-input';
import { resizeChildLists } from '@/core/ui/fields/child-ages-rules';
import { Field } from '@/core/ui/fields/field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { FormCard } from '@/core/ui/fields/form-card';
import { Hint } from '@/core/ui/fields/hint';
import { NumberTextInput } from '@/core/ui/fields/number-text-input';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { LoadError } from '@/core/ui/screen/load-error';
import { THEME } from '@/core/ui/theme';
import { AgreedPriceFields } from './agreed-price-fields';
import { personsText } from './offline-form-rules';
import { offlinePlansQuery } from './offline-queries';
import { TextAction } from './text-action';

const PRICE_MODES: { value: PriceMode; label: string }[] = [
  { value: 'rate', label: 'Hotel rate' },
  { value: 'room', label: 'Agreed room price' },
  { value: 'per_person', label: 'Per person' },
  { value: 'stay_total', label: 'Total for stay' },
];

interface RoomLineCardProps {
  /** Its place among all lines, from 0, and their number. */
  index: number;
  count: number;
  line: RoomLine;
  /** The categories that the hotel sells. */
  rooms: Reading<RoomCategory[]>;
  categoryName: string;
  onChange: (change: Partial<RoomLine>) => void;
  onRemove: () => void;
  /** 0 while the dates make no stay. */
  nights: number;
  ratesIncludeTax: boolean;
  currency: string;
  isLocked: boolean;
}

/** One room category of the booking: how many rooms, for whom, at what price. */
export function RoomLineCard({
  index,
  count,
  line,
  rooms,
  categoryName,
  onChange,
  onRemove,
  nights,
  ratesIncludeTax,
  currency,
  isLocked,
}: RoomLineCardProps) {
  const { roomNumbers = [] } = line;
  const isFromRack = !!line.roomUnitIds?.length;
  const title = count > 1 ? `Room category ${index + 1}` : 'Room category';
  const children = line.childAges.length;
  const persons = personsText(line);

  function resize(number: number) {
    const { ages, beds } = resizeChildLists(number, line.childAges, line.childBeds);
    onChange({ childAges: ages, childBeds: beds });
  }

  return (
    <FormCard
      title={title}
      right={
        count > 1 &&
        !isFromRack && (
          <TextAction
            title="Remove"
            spokenLabel={`Remove room category ${index + 1}`}
            removes
            disabled={isLocked}
            onPress={onRemove}
          />
        )
      }
    >
      {isFromRack ? (
        <Text style={styles.rooms}>
          {`${categoryName} · ${roomNumbers.length > 1 ? 'rooms' : 'room'} ${roomNumbers.filter(Boolean).join(', ')}`}
        </Text>
      ) : (
        <Loaded query={rooms} failed="Could not load the room categories" loading="">
          {(list) =>
            list.length > 0 ? (
              <RadioChips
                label={title}
                isTitled
                options={list.map(({ id, roomType }) => ({ value: id, label: roomType }))}
                value={line.roomId}
                onChange={(roomId) => onChange({ roomId, ratePlanId: '' })}
                disabled={isLocked}
              />
            ) : (
              <Text style={styles.none}>No active room categories for this property.</Text>
            )
          }
        </Loaded>
      )}
      <PlanChoice line={line} onChange={onChange} isLocked={isLocked} />
      <FieldRow>
        {!isFromRack && (
          <Field label="Rooms" flex>
            <NumberTextInput
              min={1}
              max={50}
              value={line.numRooms}
              onValueChange={(numRooms) => onChange({ numRooms })}
              editable={!isLocked}
            />
          </Field>
        )}
        <Field label="Adults" flex>
          <NumberTextInput
            min={1}
            max={200}
            value={line.numAdults}
            onValueChange={(numAdults) => onChange({ numAdults })}
            editable={!isLocked}
          />
        </Field>
        <Field label="Children" flex>
          <NumberTextInput max={10} value={children} onValueChange={resize} editable={!isLocked} />
        </Field>
      </FieldRow>
      <Hint>
        Total persons: <Text style={styles.strong}>{persons.total}</Text>
        {persons.detail}
      </Hint>
      {children > 0 && (
        <View style={styles.field}>
          <ChildAgesInput
            count={children}
            ages={line.childAges}
            beds={line.childBeds}
            onChange={(childAges, childBeds) => onChange({ childAges, childBeds })}
            disabled={isLocked}
          />
        </View>
      )}
      <RadioChips
        label="Price"
        options={PRICE_MODES}
        value={line.priceMode}
        onChange={(priceMode) => onChange({ priceMode })}
        disabled={isLocked}
      />
      <AgreedPriceFields
        line={line}
        onChange={onChange}
        nights={nights}
        ratesIncludeTax={ratesIncludeTax}
        currency={currency}
        isLocked={isLocked}
      />
    </FormCard>
  );
}

function PlanChoice({ line, onChange, isLocked }: Pick<RoomLineCardProps, 'line' | 'onChange' | 'isLocked'>) {
  const plans = useCurrentQuery(offlinePlansQuery(line.roomId));
  if (plans.isError && !plans.data) {
    return <LoadError title="Could not load the rate plans" error={plans.error} onRetry={plans.refetch} />;
  }
  if (!plans.data?.length) return null;
  return (
    <RadioChips
      label="Rate plan"
      options={[
        { value: '', label: 'Default' },
        ...plans.data.map(({ id, name }) => ({ value: id, label: name })),
      ]}
      value={line.ratePlanId}
      onChange={(ratePlanId) => onChange({ ratePlanId })}
      disabled={isLocked}
    />
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: 12 },
  rooms: { fontSize: 15, lineHeight: 21, fontWeight: '700', color: THEME.colors.text, marginBottom: 12 },
  none: { ...THEME.typography.body, color: THEME.colors.textSecondary, marginBottom: 12 },
  strong: { fontWeight: '700', color: THEME.colors.text },
});
