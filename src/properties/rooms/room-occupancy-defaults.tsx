import { skipToken, useQuery } from '@tanstack/react-query';
import { StyleSheet, Text, View } from 'react-native';
import { roomsService } from '@/core/domain/hotels/rooms-service';
import type { Form } from '@/core/form/use-write-form';
import { counted } from '@/core/format/words';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { hasExtraGuestCharge, includedAdults, ROOM_OCCUPANCY_FIELDS } from './extra-guest-rules';
import type { RoomForm } from './room-form-rules';

interface RoomOccupancyDefaultsProps {
  form: Pick<Form<RoomForm, never>, 'entries' | 'text'>;
  hotelId: string;
}

/** What guests beyond those in the room's price pay, and how that changes the price of the room itself. */
export function RoomOccupancyDefaults({ form: { entries, text }, hotelId }: RoomOccupancyDefaultsProps) {
  const { currency, maxAdults } = entries;
  const hotel = useQuery({
    queryKey: ['hotel-occupancy-defaults', hotelId],
    queryFn: hotelId ? () => roomsService.occupancyDefaults(hotelId) : skipToken,
    staleTime: 60_000,
    retry: false,
  });
  const { count, source } = includedAdults(hotel.data?.defaultIncludedAdults, maxAdults);
  const isActive = hasExtraGuestCharge(entries);
  const tone = isActive && styles.activeText;

  return (
    <View>
      <Text style={opsStyles.title}>Extra guest defaults{currency && ` (${currency} / night)`}</Text>
      <Text style={styles.text}>
        Used by rate plans of this room that leave the charge blank, and by the room when it has no rate plan.
        A plan charge or a date price overrides these. Blank = not set (party can&apos;t book); 0 = free.
      </Text>
      <View style={[styles.panel, isActive && styles.activePanel]}>
        <Text style={[styles.panelTitle, tone]}>
          Room without a rate plan: setting any of these changes how it is priced.
        </Text>
        <Text style={[styles.text, tone]}>
          The room price then covers {counted(count, 'adult')} ({source}, never more than max adults). Every
          further adult pays Extra Adult, and each child pays CWB or CNB unless it takes an adult place the
          party leaves free. A party that needs a charge left blank cannot book, even if it fits the room, and
          the extra bed fee no longer applies. Leave all three blank to keep the room price for any party that
          fits, plus the extra bed fee.
        </Text>
      </View>
      {ROOM_OCCUPANCY_FIELDS.map(({ key, label, hint }) => (
        <TextField
          key={key}
          label={label}
          labelRight={<Text style={styles.hint}>· {hint}</Text>}
          placeholder="Not set"
          keyboardType="decimal-pad"
          {...text(key)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  text: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary, marginTop: 4 },
  panel: {
    marginVertical: 12,
    padding: 12,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    borderRadius: THEME.borderRadius.md,
  },
  activePanel: { borderColor: '#FCD34D', backgroundColor: '#FFFBEB' },
  panelTitle: { fontSize: 13, lineHeight: 19, fontWeight: '700', color: THEME.colors.textSecondary },
  activeText: { color: '#92400E' },
  hint: { flexGrow: 1, fontSize: 12, color: THEME.colors.textSecondary },
});
