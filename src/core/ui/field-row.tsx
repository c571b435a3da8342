import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

export function FieldRow({ children }: { children?: ReactNode }) {
  return <View style={styles.row}>{children}</View>;
}

const styles = StyleSheet.create({
  // The inputs stay in line when one label needs more lines than the other.
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 8 },
});
