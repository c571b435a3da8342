import { StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';

/** Where somebody is counting: to be seen from the shelf, so that no figure lands in another place's books. */
export function LocationBand({ name, note }: { name: string; note?: string }) {
  return (
    <View style={styles.band}>
      <Text style={styles.name}>{name}</Text>
      {!!note && <Text style={styles.note}>{note}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 12,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: THEME.borderRadius.md,
    marginBottom: 8,
    backgroundColor: THEME.colors.accentHover,
  },
  name: { flex: 1, fontSize: 20, lineHeight: 26, fontWeight: '800', color: THEME.colors.textInverse },
  note: { fontSize: 14, fontWeight: '600', color: THEME.colors.textInverse, fontVariant: ['tabular-nums'] },
});
