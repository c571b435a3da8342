import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { opsStyles } from '../screen/ops-styles';

/** Goes directly under the field that it explains. */
export function Hint({ children }: { children?: ReactNode }) {
  return <Text style={[opsStyles.caption, styles.hint]}>{children}</Text>;
}

const styles = StyleSheet.create({
  hint: { marginTop: -6, marginBottom: 12 },
});
