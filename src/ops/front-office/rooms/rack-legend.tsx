import { StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';
import { RACK_COLORS } from './rack-colors';

const solid = (color: string) => ({ backgroundColor: color, borderColor: color });

const ENTRIES = [
  { name: 'Available', swatch: RACK_COLORS.free },
  { name: 'Occupied', swatch: solid(RACK_COLORS.occupied) },
  { name: 'Reserved', swatch: solid(RACK_COLORS.reserved) },
  { name: 'Checked out', swatch: solid(RACK_COLORS.departed) },
  { name: 'Out of order', swatch: solid(RACK_COLORS.outOfOrder) },
];
const CHOSEN = { name: 'Chosen', swatch: solid(RACK_COLORS.chosen) };

export function RackLegend({ canBook }: { canBook: boolean }) {
  return (
    <View style={styles.legend}>
      {[...ENTRIES, ...(canBook ? [CHOSEN] : [])].map(({ name, swatch }) => (
        <View key={name} style={styles.entry}>
          <View style={[styles.swatch, swatch]} />
          <Text style={styles.name}>{name}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  legend: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 4 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  swatch: { width: 14, height: 14, borderWidth: 1, borderRadius: 4 },
  name: { fontSize: 12, lineHeight: 18, color: THEME.colors.textSecondary },
});
