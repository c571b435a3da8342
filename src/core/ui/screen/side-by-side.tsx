import type { ReactNode } from 'react';
import { Children } from 'react';
import { StyleSheet, View } from 'react-native';
import { THEME } from '../theme';

/** Short groups of controls: one below the other on a phone, side by side in a wide window. */
export function SideBySide({ children }: { children?: ReactNode }) {
  return (
    <View style={styles.row}>
      {Children.toArray(children).map((group, index) => (
        <View key={index} style={styles.group}>
          {group}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: THEME.spacing.xxl },
  // Rows of chips in it reach to the edges of the screen, and must not reach into a neighbour.
  group: { flexGrow: 1, flexShrink: 1, flexBasis: 320, minWidth: 0 },
});
