import { StyleSheet, View } from 'react-native';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { Chip } from '@/core/ui/fields/chip';
import { FieldLabel } from '@/core/ui/fields/field-frame';
import { SidewaysRow } from '@/core/ui/screen/sideways-row';

interface HotelChipsProps {
  label?: string;
  hotels: readonly Hotel[];
  chosenId: string | null;
  onChoose: (id: string) => void;
  nameOf?: (hotel: Hotel) => string;
  disabled?: boolean;
}

/** Chooses one of any number of hotels. */
export function HotelChips({
  label,
  hotels,
  chosenId,
  onChoose,
  nameOf = ({ name }) => name,
  disabled = false,
}: HotelChipsProps) {
  return (
    <View style={styles.block}>
      {!!label && <FieldLabel>{label}</FieldLabel>}
      <SidewaysRow shown={hotels.findIndex(({ id }) => id === chosenId)}>
        {hotels.map((hotel) => (
          <Chip
            key={hotel.id}
            oneLine
            label={nameOf(hotel)}
            active={hotel.id === chosenId}
            disabled={disabled}
            onPress={() => onChoose(hotel.id)}
          />
        ))}
      </SidewaysRow>
    </View>
  );
}

const styles = StyleSheet.create({ block: { marginBottom: 12 } });
