import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Reading } from '@/core/query/reading';
import { Card } from '@/core/ui/cards/card';
import { THEME } from '@/core/ui/theme';
import type { Stay } from '../../core/records/stay';

/** What each panel of the stay screen takes. */
export interface PanelProps {
  query: Reading<Stay>;
  stay: Stay;
  onDone: () => void;
}

/** One step of the desk with a guest: its fields keep their own distance. */
export function Panel({ title, children }: { title: string; children: ReactNode }) {
  return (
    <Card title={title} style={styles.panel}>
      <View>{children}</View>
    </Card>
  );
}

const styles = StyleSheet.create({
  panel: { marginBottom: THEME.spacing.lg, borderColor: THEME.colors.accent },
});
