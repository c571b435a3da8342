import { Text } from 'react-native';
import type { CalendarDay, CalendarRoom } from '@/core/domain/hotels/hotel';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { OCCUPANCY_RATE_FIELDS, storedPriceText } from '../calendar-edit-rules';
import type { CalendarEdits } from './calendar-edits';
import { DayInput } from './day-input';

interface OccupancyInputsProps {
  edits: CalendarEdits;
  room: CalendarRoom;
  day: CalendarDay;
  /** In which prices are shown and typed. */
  currency: string;
  /** Of what and when, in the spoken labels: "on 2026-12-24". */
  where: string;
  editable?: boolean;
}

/** What more or fewer guests pay on one night. */
export function OccupancyInputs({ edits, room, day, currency, where, editable }: OccupancyInputsProps) {
  const { occupancyRates } = day;
  if (!occupancyRates) return <Text style={opsStyles.caption}>No rate plan</Text>;
  return OCCUPANCY_RATE_FIELDS.map(({ key, label }) => {
    const rate = occupancyRates[key];
    return (
      <DayInput
        key={key}
        edits={edits}
        night={{ room, day }}
        editable={editable}
        field={key}
        label={rate?.overridden ? `${label} •` : label}
        spokenLabel={`${label} rate ${where}`}
        stored={storedPriceText(rate?.rate, room.currency, currency)}
        currency={currency}
        tone={rate?.overridden ? 'own' : rate?.rate == null ? 'missing' : undefined}
        keyboardType="decimal-pad"
        placeholder="Not set"
      />
    );
  });
}
