import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { heading } from '../screen/heading';
import { THEME } from '../theme';

interface SectionProps {
  title?: string;
  right?: ReactNode;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export function Section({ title, right, style, children }: SectionProps) {
  return (
    <View style={[styles.section, style]}>
      {(!!title || !!right) && (
        <View style={styles.head}>
          {title ? (
            <Text {...heading(2)} style={styles.title}>
              {title}
            </Text>
          ) : (
            <View style={styles.spacer} />
          )}
          {right}
        </View>
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { marginBottom: THEME.spacing.lg },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: THEME.spacing.sm,
    marginBottom: THEME.spacing.sm,
  },
  title: { ...THEME.typography.h3, flex: 1 },
  spacer: { flex: 1 },
});
