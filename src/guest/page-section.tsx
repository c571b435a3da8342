/*
 * Puts a level-two heading above whatever content it is given, with an even gap between them.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';

export function PageSection({ title, children }: { title: string; children: ReactNode }) {
  // The style stands after the spread, so it replaces one that heading(2) might bring.
  return (
    <View style={styles.section}>
      <Text {...heading(2)} style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 12 },
  title: { ...THEME.typography.h2, fontWeight: '700' },
});
