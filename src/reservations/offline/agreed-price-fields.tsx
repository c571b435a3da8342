import { StyleSheet, Text } from 'react-native';
import type { RoomLine } from '@/core/domain/bookings/offline-booking';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { TextField } from '@/core/ui/fields/text-field';
import { TONE_COLORS } from '@/core/ui/tones';
import { estimateText, stayTotalLabel } from './offline-form-rules';

type PriceName =
  'nightlyRate' | 'extraAdultRate' | 'extraChildRate' | 'perPersonRate' | 'perChildRate' | 'stayTotal';

interface AgreedPriceFieldsProps {
  line: RoomLine;
  onChange: (change: Partial<RoomLine>) => void;
  nights: number;
  ratesIncludeTax: boolean;
  currency: string;
  isLocked: boolean;
}

/** The amounts that the line's way of pricing asks for, and what they come to. */
export function AgreedPriceFields({
  line,
  onChange,
  nights,
  ratesIncludeTax,
  currency,
  isLocked,
}: AgreedPriceFieldsProps) {
  const price = (name: PriceName) => ({
    value: line[name],
    onChangeText: (text: string) => onChange({ [name]: text }),
    editable: !isLocked,
    keyboardType: 'decimal-pad' as const,
  });
  const estimate = estimateText(line, nights, ratesIncludeTax, currency);
  return (
    <>
      {line.priceMode === 'room' && (
        <>
          <TextField label="Room / night" {...price('nightlyRate')} />
          <FieldRow>
            <TextField label="Extra adult / night" placeholder="0" flex {...price('extraAdultRate')} />
            <TextField label="Child / night" placeholder="0" flex {...price('extraChildRate')} />
          </FieldRow>
          <Hint>
            Room price covers the included adults (usually 2); extra adults and children (5–11) are added per
            person per night.
          </Hint>
        </>
      )}
      {line.priceMode === 'per_person' && (
        <>
          <FieldRow>
            <TextField label="Per adult / night" flex {...price('perPersonRate')} />
            <TextField
              label="Per child / night"
              placeholder="Same as adult"
              flex
              {...price('perChildRate')}
            />
          </FieldRow>
          <Hint>Every adult and child is charged per night; there is no room price. Good for groups.</Hint>
        </>
      )}
      {line.priceMode === 'stay_total' && (
        <>
          <TextField label={stayTotalLabel(line, nights)} {...price('stayTotal')} />
          <Hint>
            One agreed amount for the whole stay.{ratesIncludeTax && ' It is charged exactly as typed.'}
          </Hint>
        </>
      )}
      {!!estimate && <Text style={styles.estimate}>{estimate}</Text>}
    </>
  );
}

const styles = StyleSheet.create({
  estimate: {
    fontSize: 14,
    lineHeight: 20,
    fontWeight: '700',
    color: TONE_COLORS.warning.text,
    marginBottom: 12,
  },
});
