import { StyleSheet, Text, TextInput, View } from 'react-native';
import {
  addDays,
  earliestCheckIn,
  emptyRoomLine,
  istToday,
  nightsBetween,
} from '@/core/domain/bookings/offline-booking';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { counted } from '@/core/format/words';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { Field } from '@/core/ui/fields/field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { FormCard } from '@/core/ui/fields/form-card';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { NameChips } from '@/core/ui/fields/name-chips';
import { NumberTextInput } from '@/core/ui/fields/number-text-input';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { OfflineFields } from './offline-fields';
import { isRackBooking, movedTo, withNights } from './offline-form-rules';

const MOST_NIGHTS = 90;

interface StayCardProps extends OfflineFields {
  /** Among which one is chosen; the front desk has none. */
  hotels: readonly Hotel[];
  /** What each rack line's category is called. */
  categoryName: (roomId: string) => string;
}

export function StayCard({ form, hotels, categoryName }: StayCardProps) {
  const { entries, edit, isLocked } = form;
  const nights = nightsBetween(entries.checkInDate, entries.checkOutDate);
  const today = istToday();
  const days = [
    { value: earliestCheckIn(), label: 'Yesterday (late night)' },
    { value: today, label: 'Today' },
    { value: addDays(today, 1) ?? '', label: 'Tomorrow' },
  ];
  const date = (name: 'checkInDate' | 'checkOutDate') => ({
    value: entries[name],
    onChangeText: (typed: string) => edit({ [name]: typed.trim() }),
    editable: !isLocked,
  });

  function chooseHotel(hotelId: string) {
    const currencyOf = (wanted: string) => hotels.find(({ id }) => id === wanted)?.currency;
    const isOtherMoney = currencyOf(hotelId) !== currencyOf(entries.hotelId);
    edit({ hotelId, rooms: [emptyRoomLine()], ...(isOtherMoney && { amountCollected: '' }) });
  }

  return (
    <FormCard title="Stay">
      {isRackBooking(entries) && (
        <View style={styles.rack}>
          {entries.rooms.map(({ key, roomId, roomNumbers = [] }) => (
            <Text key={key} style={styles.rooms}>
              {`${roomNumbers.length > 1 ? 'Rooms' : 'Room'} ${roomNumbers.filter(Boolean).join(', ')} · ${categoryName(roomId)}`}
            </Text>
          ))}
          <Text style={styles.chosen}>
            {`${entries.checkInDate} → ${entries.checkOutDate} · ${counted(nights, 'night')}. Chosen on the Room Rack; the rooms are checked again when you record.`}
          </Text>
        </View>
      )}
      {hotels.length > 1 && (
        <NameChips
          label="Property"
          of={hotels}
          chosenId={entries.hotelId}
          onChoose={chooseHotel}
          disabled={isLocked}
        />
      )}
      <Field label="Check-in">
        <RadioChips
          label="Check-in"
          isTitled
          options={days}
          value={entries.checkInDate}
          onChange={(day) => edit(movedTo(day, entries))}
          disabled={isLocked}
        />
        <TextInput aria-label="Check-in date" {...INPUT.date} {...date('checkInDate')} />
      </Field>
      <FieldRow>
        <Field label="Nights" flex>
          <NumberTextInput
            min={1}
            max={MOST_NIGHTS}
            value={nights || null}
            onValueChange={(next) => edit(withNights(next, entries))}
            editable={!isLocked}
          />
        </Field>
        <DateTextField label="Check-out" {...date('checkOutDate')} flex />
      </FieldRow>
    </FormCard>
  );
}

const styles = StyleSheet.create({
  rack: {
    gap: 4,
    padding: 12,
    marginBottom: 12,
    borderWidth: 1,
    borderColor: TONE_COLORS.accent.border,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: TONE_COLORS.accent.background,
  },
  rooms: { fontSize: 15, lineHeight: 21, fontWeight: '700', color: THEME.colors.text },
  chosen: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary },
});
