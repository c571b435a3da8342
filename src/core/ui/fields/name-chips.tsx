import { StyleSheet, View } from 'react-native';
import { Chip } from '@/core/ui/fields/chip';
import { FieldLabel } from '@/core/ui/fields/field-frame';
import { SidewaysRow } from '@/core/ui/screen/sideways-row';

interface NameChipsProps<One> {
  label?: string;
  of: readonly One[];
  chosenId: string | null;
  onChoose: (id: string) => void;
  nameOf?: (one: One) => string;
  /** A second line. */
  detailOf?: (one: One) => string;
  disabled?: boolean;
}

/** Chooses one of any number of hotels, rooms or plans by its name. */
export function NameChips<One extends { id: string; name: string }>({
  label,
  of: choices,
  chosenId,
  onChoose,
  nameOf = ({ name }) => name,
  detailOf,
  disabled = false,
}: NameChipsProps<One>) {
  return (
    <View style={styles.block}>
      {!!label && <FieldLabel>{label}</FieldLabel>}
      <View style={styles.row}>
        <SidewaysRow shown={choices.findIndex(({ id }) => id === chosenId)}>
          {choices.map((one) => (
            <Chip
              key={one.id}
              oneLine
              label={nameOf(one)}
              detail={detailOf?.(one)}
              active={one.id === chosenId}
              disabled={disabled}
              onPress={() => one.id !== chosenId && onChoose(one.id)}
            />
          ))}
        </SidewaysRow>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { marginBottom: 12 },
  // What follows must not move when the choices arrive.
  row: { minHeight: 40 },
});
