import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { RowLabels } from './field-frame';

export function FieldRow({ children }: { children?: ReactNode }) {
  const [height, setHeight] = useState(0);
  const report = (next: number) => setHeight((tallest) => Math.max(tallest, next));
  return (
    <RowLabels value={{ height, report }}>
      <View style={styles.row}>{children}</View>
    </RowLabels>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
});
