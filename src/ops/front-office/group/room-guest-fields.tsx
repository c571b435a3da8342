import { StyleSheet, Text, TextInput, View, type TextInputProps } from 'react-native';
import { isForeignNational } from '@/core/format/display';
import { named } from '@/core/ui/fields/input-kinds';
import { Segmented } from '@/core/ui/fields/segmented';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { Stay } from '../../core/records/stay';
import { emptyRoomGuest, ID_TYPES, type RoomGuestForm } from '../desk/check-in-rules';
import { roomPlace } from '../desk/stay-rules';

interface RoomGuestFieldsProps {
  stay: Stay;
  guest: RoomGuestForm | undefined;
  disabled: boolean;
  onChange: (guest: RoomGuestForm) => void;
}

/** Who stays in one room of the group, where it isn't the guest of the booking. */
export function RoomGuestFields({
  stay,
  guest = emptyRoomGuest(stay),
  disabled,
  onChange,
}: RoomGuestFieldsProps) {
  const place = roomPlace(stay.roomIndex);
  const isForeign = isForeignNational(guest.nationality);
  const field = (name: keyof RoomGuestForm, spoken: string, input: TextInputProps) => (
    <TextInput
      {...named(`${place} guest ${spoken}`)}
      placeholderTextColor={THEME.colors.textLight}
      // The phone would offer the details of the staff member who holds it.
      autoComplete="off"
      editable={!disabled}
      value={guest[name]}
      onChangeText={(typed) => onChange({ ...guest, [name]: typed })}
      {...input}
      style={[opsStyles.input, styles.field, input.style]}
    />
  );
  return (
    <View style={styles.fields}>
      <View>
        <Text style={opsStyles.title}>{`Guest in ${place.toLowerCase()} (optional)`}</Text>
        <Text style={opsStyles.caption}>
          {`Leave empty to check in under ${stay.guestName || 'the booking guest'}.`}
        </Text>
      </View>
      <View style={styles.row}>
        {field('firstName', 'first name', {
          placeholder: 'First name',
          maxLength: 100,
          autoCapitalize: 'words',
        })}
        {field('lastName', 'last name', {
          placeholder: 'Last name',
          maxLength: 100,
          autoCapitalize: 'words',
        })}
      </View>
      <View style={styles.row}>
        {field('phone', 'mobile', { placeholder: 'Mobile', maxLength: 20, keyboardType: 'phone-pad' })}
        {field('nationality', 'nationality code', {
          placeholder: 'IN',
          maxLength: 2,
          autoCapitalize: 'characters',
          autoCorrect: false,
          selectTextOnFocus: true,
          style: styles.nationality,
        })}
      </View>
      {isForeign ? (
        <Text style={opsStyles.caption}>Foreign national: passport number required (Form C).</Text>
      ) : (
        <Segmented
          options={ID_TYPES}
          value={guest.idType}
          onChange={(idType) => !disabled && onChange({ ...guest, idType })}
        />
      )}
      <View style={styles.row}>
        {field('idNumber', 'ID number', {
          placeholder: isForeign ? 'Passport number' : 'ID number',
          maxLength: 50,
          autoCapitalize: 'characters',
          autoCorrect: false,
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fields: { gap: 8 },
  row: { flexDirection: 'row', gap: 8 },
  field: { flex: 1, minWidth: 0 },
  nationality: { flexGrow: 0, flexShrink: 0, flexBasis: 64, textAlign: 'center' },
});
