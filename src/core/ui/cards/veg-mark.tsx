import { StyleSheet, View } from 'react-native';

/** The mark that every dish on an Indian menu carries. */
export function VegMark({ isVeg, size = 14 }: { isVeg: boolean; size?: number }) {
  const color = isVeg ? '#059669' : '#DC2626';
  return (
    <View
      accessible
      role="img"
      aria-label={isVeg ? 'Vegetarian' : 'Non-vegetarian'}
      style={[styles.square, { width: size, height: size, borderColor: color }]}
    >
      <View style={{ width: size / 2, height: size / 2, borderRadius: size / 4, backgroundColor: color }} />
    </View>
  );
}

const styles = StyleSheet.create({
  square: { alignItems: 'center', justifyContent: 'center', borderWidth: 1.5, borderRadius: 2 },
});
